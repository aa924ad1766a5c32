/*
 * Takes the artifact screen from an empty collection to a full page and on to the wheel. The steps
 * share one player, so the order matters: the screen is opened before and after the artifacts are
 * won, and the later clicks rely on it staying open.
 */
using Tarrowind.Bulwarth.World.Artifact;

namespace Tarrowind.Gallery.City;

/// <summary>The commandant's artifacts: none, new, worn, and more than fit on the page.</summary>
public sealed class ArtifactsScene : TownScene
{
    public ArtifactsScene() : base(wave: 13)
    {
        Step("no artifact yet", () => Click(City.ArtifactsButton));
        Step("win some", () =>
        {
            foreach (var id in new[] { 9, 18, 2, 8, 17, 3, 23 })
                Player.Artifacts.AddArtifact(Player.Config.collections.artifacts[id]);
        });
        Step("the helmets", () => Click(City.ArtifactsButton));
        Step("wear one", () => Click(Texts.ArtifactWear));
        Check("it is worn", () => Player.Artifacts.WornIn(ArtifactSlotType.Helmet)?.Id == 9);
        // Expects the worn helmet to be the first item, with exactly one button, which now takes
        // it off.
        Step("take it off", () => Click(Screens.Artifacts.Items[0].All<Button>().Single()));
        Check("the slot is empty", () => Player.Artifacts.WornIn(ArtifactSlotType.Helmet) == null);
        Step("scroll down", () => Screens.Artifacts.All<ScrollView>().Single().Reveal(Screens.Artifacts.Items[^1]));
        Step("a slot without any", () => Screens.Artifacts.SelectSlot(ArtifactSlotType.Body));
        Step("to the wheel", () => Click(Texts.ArtifactsToWheel));
        Check("the wheel is open", () => Screens.Current == Screens.Fortune);
    }
}
