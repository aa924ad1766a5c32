/*
 * Checks how spheres turn into clan perk points and what becomes of them after errors, restarts
 * and changes of clan. The tests run inside Play, build clans with ClanOf and go through the perks
 * storage of a sample player. What one member earns counts for the whole clan, so a test may let
 * Bob earn and read the result through Ann's storage once ValidateWithServer has run.
 */
namespace Tarrowind.Clans.Tests.Modules;

public sealed class PerkTests : ClansTest
{
    [Fact]
    public void Spheres_become_points_that_raise_a_perk_for_all_and_come_back_with_a_paid_reset() => Play(async () =>
    {
        var players = await ClanOf("Ann", "Bob");
        var ann = players[0];
        var bob = players[1];
        var perks = ann.State.PerksStorage!;
        var bobsPerks = bob.State.PerksStorage!;
        await bob.Earn(score: 1, spheres: 340);
        await Task.WhenAll(perks.ValidateWithServer(), bobsPerks.ValidateWithServer());
        // 340 spheres make three points at 100 each and leave 40.
        Assert.Equal((3, 40), (perks.State.Perks, perks.State.Spheres));
        Assert.Equal((true, false), (perks.CanSpendAnyPerk(ann.State.Clan), bobsPerks.CanSpendAnyPerk(bob.State.Clan)));

        await Succeeds(perks.LevelUpPerk(1));
        await Succeeds(perks.LevelUpPerk(1));
        // The two levels have used up the three points, so a third is refused.
        Assert.False((await perks.LevelUpPerk(1)).Succeeded);
        await bob.Refresh();
        Assert.Equal((2, 0, 3), (bobsPerks.State.PerkOf(1).level, perks.State.Perks, perks.GetResetPointsCount()));

        // A failed reset must cost nothing: Ann still has 950 crystals after it, and the repeat
        // takes 100.
        Faults.Set("/clans/clan/reset-perks", Fault.Status500, 1);
        await Fails(500, perks.ResetPerks());
        Assert.Equal((950, Texts.ClansPerksResetError.Text), (ann.Game.Crystals, ann.Told[^1]));
        await Succeeds(perks.ResetPerks());
        Assert.Equal((850, 3, 0), (ann.Game.Crystals, perks.State.Perks, perks.State.ActivePerks.Count));
    });

    [Fact]
    public void A_listener_that_throws_does_not_end_the_checks() => Play(async () =>
    {
        var perks = (await ClanOf("Ann"))[0].State.PerksStorage!;
        Block<long, long> broken = static (_, _) => throw new InvalidOperationException();
        perks.OnPerksAndSpheresLoaded += broken;
        await Assert.ThrowsAsync<InvalidOperationException>(perks.ValidateWithServer);
        perks.OnPerksAndSpheresLoaded -= broken;
        // One more call after this count shows that the exception did not leave the storage
        // waiting for a check that has ended.
        var before = CountOf("clan/get-perks");

        perks.TryToValidateWithServer(force: true);
        await Pause();

        Assert.Equal(before + 1, CountOf("clan/get-perks"));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Spheres_outlast_a_restart_but_are_not_brought_into_another_clan(bool isFounded) => Play(async () =>
    {
        var bob = (await ClanOf("Ann", "Bob"))[1];
        var cat = (await ClanOf("Cat"))[0];
        await bob.Earn(score: 1, spheres: 70);
        bob.Core.Services.Save();
        bob = await World.Restart(bob);
        await Pause();
        Assert.Equal((true, 70), (bob.State.PerksStorage!.State.IsScoreValidated, bob.Game.Spheres));

        await Succeeds(bob.Core.LeaveClan());
        if (isFounded)
            await bob.Found("Bobcats");
        else
            await bob.Join(cat.State.Clan!);
        await bob.Earn(score: 1, spheres: 5);
        // Bob's own storage shows the clan he founded, and Cat's the clan he joined. A result of
        // 75 would mean that the 70 old spheres came along.
        var perks = (isFounded ? bob : cat).State.PerksStorage!;
        await perks.ValidateWithServer();
        Assert.Equal(5, perks.State.Spheres);
    });
}
