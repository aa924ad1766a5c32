/*
 * Shows the town while money, crystals and hearts change under it, then moves it to other castles
 * and sets out for battle. The steps write to one shared WorldManagers, and the CityView placed by
 * Arrive has to follow. Setting out calls Depart, which counts departures and only plays the
 * curtain, so no battle is loaded.
 */
using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Backend;

namespace Tarrowind.Gallery.City;

/// <summary>The town between two battles, and what its counters show.</summary>
public sealed class CityScene : GalleryScene
{
    private const int HeartSeconds = 1800;

    private readonly SceneObject place = new();
    private readonly WorldManagers world = new(ConfigurationFiles.LoadBuiltIn()) { Battles = { Level = 6, CastleWave = 6 } };
    private int departures;

    public CityScene()
    {
        world.Shopping.AddMoney(12400);
        world.Shopping.AddCrystals(86);
        Lives.Hearts = 3;
        Lives.MaxHearts = 5;
        ShowGame(place);
        Arrive();

        Step("win some gold and crystals", () =>
        {
            world.Shopping.AddMoney(1480);
            world.Shopping.AddCrystals(3);
        });
        Step("look at them", static () => { });
        Step("lose all hearts", () =>
        {
            Lives.Hearts = 0;
            // Both times are absolute: the clock's present reading plus 1800, taken when the step
            // runs.
            Lives.NextHeartAvailTime = Now + HeartSeconds;
        });
        Step("need none for a while", () => Lives.ImmortalEndsTime = Now + HeartSeconds);
        Step("need them again", () =>
        {
            Lives.Hearts = 5;
            Lives.ImmortalEndsTime = 0;
        });
        Step("come home from a victory", () => place.All<CityView>().Single().Town.Welcome());
        Step("see who is glad", static () => { });
        Step("defend the second castle", () => MoveTo(2));
        Step("defend the third castle", () => MoveTo(3));
        // Two clicks follow each other without a pause; the check below expects the second to be
        // ignored.
        Step("to battle, by a double click", () =>
        {
            Click(Texts.CityToBattle);
            Click(Texts.CityToBattle);
        });
        Check("one battle begins", () => departures == 1);
    }

    private static long Now => KRGC.Features.Chronometer().TotalTime;

    private LivesState Lives => world.Lives.State;

    private void MoveTo(int castle)
    {
        // Twenty waves lie before each further castle, so castle 2 starts at Level 20 and castle 3
        // at 40.
        world.Battles.Level = 20 * (castle - 1);
        world.Battles.Castle = castle;
        // The save is changed first, because the new view is built from it; the old view is
        // removed so that only one remains.
        place.DestroyChildren();
        Arrive();
    }

    private void Arrive() => place.Add(new CityView(world, () => Depart().Forget()));

    /// <summary>Closes the curtain as on the way into battle, then opens it on the town again.</summary>
    private async Task Depart()
    {
        departures++;
        var curtain = place.Add(new Curtain());
        // The curtain must be down before it rises, or the two movements would overlap.
        await curtain.Fall();
        curtain.Rise();
    }
}
