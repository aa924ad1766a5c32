namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>A first-time player, who looks at the screen, decides, and taps.</summary>
public sealed class Newcomer
{
    private const float SecondsBetweenLooks = 0.2f, LongestBattle = 400;
    private const int LooksAtCalmTown = 10;

    private readonly HeadlessHost host;
    private readonly Eyes eyes;
    private readonly Judgement judgement;
    private readonly Shopper shopper;
    private readonly Hand hand;

    public Newcomer(HeadlessHost host, int seed = 1, Func<bool>? holdsBack = null, Func<SpriteId, Grasp>? grasp = null)
    {
        this.host = host;
        eyes = new Eyes(host.Stage);
        judgement = new Judgement(eyes, grasp);
        shopper = new Shopper(eyes, new Random(seed));
        hand = new Hand(host, new Random(seed), holdsBack);
    }

    /// <summary>Raised when the player sees how the battle has ended, before they take the bonus.</summary>
    public event Action? Decided;

    /// <summary>Spends gold in the town, then plays until a battle is decided and its last page is closed.</summary>
    /// <returns>Whether the player has won.</returns>
    public bool PlayBattle()
    {
        bool? hasWon = null;
        for (var end = host.Stage.Clock.Now + LongestBattle; host.Stage.Clock.Now < end; host.Run(SecondsBetweenLooks))
        {
            Look();
            var isVictory = eyes.Read(Texts.BattleVictoryTitle);
            if (isVictory || eyes.Read(Texts.BattleDefeatTitle))
            {
                if (hasWon == null)
                    Decided?.Invoke();
                hasWon = isVictory;
            }
            else if (hasWon is { } result && !eyes.Read(Texts.KrgcUiAdTitle))
            {
                return result;
            }

            Tap();
        }

        throw Stuck();
    }

    public void PlayUntil(Func<bool> isThere)
    {
        for (var end = host.Stage.Clock.Now + LongestBattle; !isThere(); host.Run(SecondsBetweenLooks))
        {
            if (host.Stage.Clock.Now > end)
                throw Stuck();
            Act();
        }
    }

    /// <summary>Deals with everything that opens by itself, until nothing has covered the town for a while.</summary>
    public void GoToTown()
    {
        var calmLooks = 0;
        for (var end = host.Stage.Clock.Now + LongestBattle; calmLooks < LooksAtCalmTown; host.Run(SecondsBetweenLooks))
        {
            if (host.Stage.Clock.Now > end)
                throw Stuck();
            Look();
            calmLooks = eyes.Read(Texts.CityToBattle) && judgement.Decide() == null ? calmLooks + 1 : 0;
            if (calmLooks == 0)
                Tap();
        }
    }

    /// <summary>Taps this text, even if the player would choose something else. It must be in view.</summary>
    public void Tap(Phrase words) => TapFirst(() => eyes.All(words));

    public void Tap(SpriteId picture) => TapFirst(() => eyes.All(picture));

    /// <summary>Looks at the screen once, and taps once if there is anything to do.</summary>
    public void Act()
    {
        Look();
        Tap();
    }

    /// <summary>
    /// Creates the exception for a player who can't go on. Saves a picture of the screen, and names its file in the message.
    /// </summary>
    public TimeoutException Stuck()
    {
        var picture = Path.Combine(Path.GetTempPath(), $"newcomer-{Environment.ProcessId}.png");
        host.SavePicture(picture);
        return new TimeoutException($"The player does not know how to go on: {picture}");
    }

    private void Look()
    {
        eyes.Look();
        shopper.ReadTheNews();
    }

    private void Tap()
    {
        if ((judgement.Decide() ?? shopper.Decide()) is { } place)
            hand.Tap(place, eyes.SizeAt(place));
    }

    private void TapFirst(Func<IEnumerable<Sight>> wanted)
    {
        // Waits until whatever the last tap opened has slid in.
        host.Run(1);
        Look();
        var sight = wanted().Any() ? wanted().First() : throw Stuck();
        hand.Tap(sight.Middle, sight.Place.Size);
    }
}
