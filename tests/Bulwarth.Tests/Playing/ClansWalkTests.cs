/*
 * Walks one player through the clans in a single long test, because each stage needs what the
 * earlier ones left behind: a nickname, a clan, a message, a clan of one's own. Clansman does the
 * tapping and typing, while the server is queried directly to prepare an invitation and to confirm
 * a saved change. Most stages end on the landing page, where the next one begins. The crystals
 * left at the end prove what was charged and paid on the way.
 */
using Tarrowind.Clans.Chat.Messages;
using Tarrowind.Clans.Screens.Badges;
using Tarrowind.Clans.Screens.Events;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Tops;

namespace Tarrowind.Bulwarth.Tests.Playing;

public sealed class ClansWalkTests : IDisposable
{
    /// <summary>
    /// The crystals have to last for the sticker, founding the clan and both edits, since the
    /// invitation's reward comes last.
    /// </summary>
    private const int Crystals = 100, FirstStickerPrice = 10;

    private readonly ClansGame game = new(Crystals);

    private Clansman Player => game.Player;

    [Fact]
    public void A_player_gets_through_all_of_the_clans_with_taps_and_keys()
    {
        Player.Open();
        Player.Register("Ann");
        var friend = game.Server.Services.Query<string>("SELECT * FROM sample_players").First();
        // Records that the friend installed the game through this player. The reward for it is
        // taken at the end of the walk.
        game.Server.Services.Referrals.AddInstallation(game.Clans.State.Game.PlayerId, friend);
        Player.Join("Night Owls");
        Player.Write("Good evening, owls!");
        Player.BuyAndSendSticker();
        // The sample world has chat messages of its own, so the sticker must also be marked as the
        // player's.
        Assert.Contains(Player.InReach<StickerMessage>(), static message => message.All<ChatBubble>().Single().IsOwn);
        TalkToTheWorld();
        SeeTheTops();
        SeeTheBattle();
        // Founding starts from the page of a player without a clan, so the player has to leave
        // first.
        Player.Leave();

        Player.Found("Wall Flowers");
        EditTheClan();
        EditTheProfile();
        SeeTheBadges();
        TakeAnInvitationsReward();
        Player.BackToTown();

        var prices = game.Clans.Params;
        // Adds up the whole walk: 100 less 10 for the sticker, less the prices of founding,
        // editing the clan and editing the profile, plus the reward. Registering, joining and
        // writing must therefore cost nothing.
        Assert.Equal(
            Crystals - FirstStickerPrice
            - prices.createClanCost.Value - prices.updateClanCost.Value - prices.updatePlayerCost.Value
            + game.Clans.Services.Referrals()!.InviteReward,
            (double)game.World.Shopping.State.Crystals);
    }

    public void Dispose() => game.Dispose();

    private void TalkToTheWorld()
    {
        Player.Tap(Texts.ClansLandGlobalChat);
        Player.Tap(Texts.ClansGchatIntroOk);
        Assert.NotEmpty(Player.InReach<GlobalMessage>());
        Player.Tap(Player.InReach<Field>().Single());
        Player.Type("Hello, world");
        Player.Tap(Sprites.Icons.Send);
        // Looks for the text within the messages, so that words still standing in the input field
        // don't count.
        Assert.Contains(
            Player.InReach<GlobalMessage>().SelectMany(static message => message.All<Label>()),
            static label => label.Text == "Hello, world");
        Player.BackToLanding();
    }

    private void SeeTheTops()
    {
        Player.Tap(Texts.ClansLandTops);
        Assert.True(Player.Sees("Night Owls"));
        Player.Tap(Texts.ClansTopTabPlayers);
        Player.Tap(Player.InReach<TopUserCellController>().First());
        Assert.True(Player.Sees(Texts.ClansProfileTitle));
        Player.BackToLanding();
    }

    private void SeeTheBattle()
    {
        Player.BackToTown();
        // The game starts an hour before the weekly battle, so a pause of two hours, given in
        // seconds, ends about an hour into it. The clans are closed before and opened again after.
        game.Host.Pause(2 * 60 * 60);
        Player.Settle();
        Player.Open();
        Player.Tap(Player.InReach<ClanBattleCard>().Single());
        Assert.True(Player.Sees("Night Owls"));
        Assert.True(Player.InReach<ClanCellController>().Count() > 1);
        Player.Tap(Texts.ClansBattleTabPlayers);
        Assert.NotEmpty(Player.InReach<TopUserCellController>());
        Player.BackToLanding();
    }

    private void EditTheClan()
    {
        Player.Tap(Player.InReach<ClanInfoPlate>().Single());
        Player.Tap(Sprites.Icons.Pencil);
        // The form has more than one field, and the description is the one with several lines.
        Player.Tap(Player.InReach<Field>().Single(static field => field.IsMultiline));
        Player.Type("We grow on walls.");
        Player.Tap(Texts.ClansFormPrivate);
        Player.Tap(Player.InReach<PriceButton>().Single());
        Assert.True(Player.Sees("We grow on walls."));
        // Asks the database, because the screen alone would not show that the clan was saved as
        // private.
        Assert.Equal([0], game.Server.Services.Query<long>("SELECT is_public FROM clans WHERE title = 'Wall Flowers'"));
        Player.BackToLanding();
    }

    private void EditTheProfile()
    {
        Player.Tap(Sprites.Icons.Pencil);
        Player.Tap(Player.InReach<Field>().Single());
        // Moves the cursor behind "Ann", so that typing "abel" makes "Annabel".
        Player.Press(Key.End);
        Player.Type("abel");
        Player.Tap(Player.InReach<PriceButton>().Single());
        Player.Tap(Player.InReach<ProfileIconView>().Single());
        Assert.True(Player.Sees(Texts.ClansProfileTitle));
        Assert.True(Player.Sees("Annabel"));
        Assert.True(Player.Sees("Wall Flowers"));
        Player.BackToLanding();
    }

    private void SeeTheBadges()
    {
        // Tap with a sprite searches only round and ordinary buttons, so the medallion is found as
        // a picture.
        Player.Tap(Player.InReach<Picture>().Single(static picture => picture.Sprite == Sprites.Icons.Medallion));
        // The count comes from badges earned earlier in the walk, so this stage can't be moved to
        // its beginning.
        Assert.NotEqual(0, Player.All<ActiveBadgePageController>().Single().BadgeCount);
        Player.Tap(Texts.ClansBadgesTabGet);
        Assert.NotEmpty(Player.All<BadgeInfoPageController>());
        Player.BackToLanding();
    }

    private void TakeAnInvitationsReward()
    {
        Player.Tap(Player.InReach<ClanInfoPlate>().Single());
        Player.Tap(Texts.ClansClanInvite);
        // There is something to take only because the friend's installation was recorded at the
        // start.
        Player.Tap(Texts.ClansInvTake);
        Assert.True(Player.Sees(Texts.ClansInvTaken));
    }
}
