/*
 * Shows figures on a headless host and checks the names by which they are addressed: clips, the
 * event of an attack, and the bones of the commandant's hands. Each case has a host and a figure
 * of its own, while the library is shared by the class. Time passes only when a test runs the
 * host, so poses and events are looked at after that.
 */
using Tarrowind.Engine.Figures;

namespace Tarrowind.Bulwarth.Tests;

/// <summary>Checks the figures' animation clips, which the battle plays by name.</summary>
public class FigureClipsTests
{
    /// <summary>
    /// The names are separated by spaces, so whatever is joined to these lists has to begin with
    /// one.
    /// </summary>
    private const string AnyDefender = "idle run attack damage death", AnyEnemy = "idle run damage death";

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Theory]
    [InlineData("commandant", "idle run_1 run_2 run_3 run_4 drop_2_1 drop_2_2 fire_1 fire_2 full")]
    [InlineData("commandant", "victory_1 victory_2 victory_3 victory_4 victory_5 victory_6 victory_7")]
    [InlineData("archer", AnyDefender)]
    [InlineData("thrower", AnyDefender)]
    [InlineData("magician", AnyDefender)]
    [InlineData("grunt", AnyEnemy + " attack")]
    [InlineData("runner", AnyEnemy + " attack_1 attack_2")]
    [InlineData("brute", AnyEnemy + " attack_1 attack_2")]
    [InlineData("shooter", AnyEnemy + " attack")]
    [InlineData("boss", AnyEnemy + " attack")]
    public void Has_every_clip_and_walks_at_a_pace(string figure, string clips)
    {
        var host = new HeadlessHost(library);
        var shown = host.Show(new Figure(new FigureId(figure)));

        Assert.DoesNotContain(clips.Split(' '), clip => !shown.Has(clip));
        // A walking clip needs a pace above zero. The commandant's second row has no such clip,
        // and Assert.All passes on an empty list.
        Assert.All(
            clips.Split(' ').Where(clip => clip.StartsWith("run")),
            clip => Assert.True(shown.Play(clip, loop: true).Pace > 0));
    }

    [Theory]
    [InlineData("archer")]
    [InlineData("thrower")]
    [InlineData("magician")]
    public void An_attack_lets_one_shot_go(string figure)
    {
        var host = new HeadlessHost(library);
        var shown = host.Show(new Figure(new FigureId(figure)));
        var events = new List<string>();
        // Listens before the clip starts, so that an event at its very beginning isn't missed.
        shown.Event += events.Add;

        // Runs slightly past the end to catch a late event. Without a loop, a second shot can't
        // come from another round.
        host.Run(shown.Play("attack", loop: false).Duration + 0.1f);

        Assert.Equal(["shot"], events);
    }

    [Theory]
    [InlineData("idle", "item_2_1", "item_2_2")]
    [InlineData("run_1", "item_1_1", "item_1_2")]
    [InlineData("run_3", "item_3_1", "item_3_2")]
    [InlineData("run_4", "item_4_1", "item_4_2")]
    public void The_commandant_has_two_hands_from_every_side(string clip, string one, string other)
    {
        var host = new HeadlessHost(library);
        var commandant = host.Show(new Figure(new FigureId("commandant")));
        // The bones are fetched before the clip plays, but their positions are read after the next
        // frame, when the pose has been applied.
        var hands = (commandant.Bone(one), commandant.Bone(other));
        commandant.Play(clip, loop: true);
        host.NextFrame();

        // Two bones at the same point would have the distance 0 and fail the lower bound.
        Assert.InRange((hands.Item1.Position - hands.Item2.Position).Length(), 8, 30);
    }
}
