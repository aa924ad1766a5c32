/*
 * Plays the clips of a small figure on a headless stage and checks events, clip changes, bones,
 * colours and reported problems. Show writes the drawing and its clips to a temporary folder,
 * copies them to where the library looks for figures, and returns the stage together with the
 * figure. The tests then move time on by calling Frame with lengths of their own choice, so each
 * clip time can be worked out by hand.
 */
using SkiaSharp;
using Tarrowind.Engine.Figures;

namespace Tarrowind.Engine.Tests.Figures;

public sealed class FigureTests : IDisposable
{
    /// <summary>A body with a hand and one foot. Its throw lasts 0.3 s, with the event "shot" after 0.1 s.</summary>
    private const string Doll = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -20 20 20">
          <g id="foot-near" data-pivot="0,0"><path d="M-2-2H2V0H-2Z"/></g>
          <g id="body" data-pivot="0,-5"><path d="M-5-20H5V-5H-5Z" fill="#0000FF"/></g>
          <g id="hand" data-pivot="4,-10" data-parent="body"/>
        </svg>
        """;

    /// <summary>
    /// The skin writes its colour in lower case and the drawing in upper case, so replacing it must
    /// not depend on case. Skin 2 is the only one that is listed.
    /// </summary>
    private const string Clips = """
        {
          "skins": { "2": { "#0000ff": "#00FF00" } },
          "clips": {
            "idle": { "seconds": 1, "sway": [{}] },
            "throw": { "poses": [{ "in": 0.1, "hand": 10 }, { "in": 0.2, "event": "shot", "hand": { "x": 6 } }] },
            "walk": { "seconds": 0.5, "steps": { "pace": 40, "ground": 0.6 }, "sway": [{}] }
          }
        }
        """;

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The last case moves the clip by 0.05 * 21 = 1.05 s a frame, three and a half rounds of 0.3
    /// s. It stops at 4.2 s, and (4.2 - 0.1) / 0.3 is 13.67, so 14 shots are due, the last at 4.0
    /// s.
    /// </summary>
    [Theory]
    [InlineData(1 / 60f, 1)]
    [InlineData(0.1f, 1)]
    [InlineData(0.05f, 21)]
    public void Tells_an_event_once_in_every_round_however_long_the_frames_are(float frame, float timeScale)
    {
        var (stage, doll) = Show("doll");
        var shots = 0;
        doll.Event += _ => shots++;
        doll.TimeScale = timeScale;

        var track = doll.Play("throw", loop: true);
        while (track.Time < 3.25f)
            stage.Frame(frame);

        Assert.Equal((int)((track.Time - 0.1f) / 0.3f) + 1, shots);
    }

    [Fact]
    public void The_next_clip_begins_where_the_last_one_ends_within_the_frame()
    {
        var (stage, doll) = Show("doll");
        var ended = new List<string>();
        doll.Ended += track => ended.Add(track.Name);
        doll.Looped += track => ended.Add($"a round of {track.Name}");

        doll.Play("throw", loop: false);
        doll.Queue("walk", loop: true);
        // Seven frames make 0.35 s. The throw uses up 0.3 s of them, and the remaining 0.05 s must
        // already count for the walk.
        for (var i = 0; i < 7; i++)
            stage.Frame(0.05f);

        Assert.Equal(["throw"], ended);
        Assert.Equal(("walk", false), (doll.Track!.Name, doll.Track.IsComplete));
        Assert.Equal(0.05f, doll.Track.ClipTime, 0.001f);

        // The limit on the clock ends the loop if the walk never reports a round, so that the test
        // fails instead of hanging.
        while (ended.Count < 2 && stage.Clock.Now < 5)
            stage.Frame(0.05f);
        Assert.Equal(["throw", "a round of walk"], ended);
    }

    [Fact]
    public void Whoever_hears_of_a_shot_may_change_the_clip_at_once()
    {
        var (stage, doll) = Show("doll");
        var shots = 0;
        doll.Event += _ =>
        {
            shots++;
            doll.Play("walk", loop: true);
        };

        // One frame now covers 2 s of the clip, enough for seven shots. The first one changes the
        // clip, which must drop the other six and leave the walk at its very beginning.
        doll.TimeScale = 20;
        doll.Play("throw", loop: true);
        stage.Frame(0.1f);

        Assert.Equal((1, "walk", 0f), (shots, doll.Track!.Name, doll.Track.ClipTime));
    }

    [Fact]
    public void Stands_still_while_hidden_and_then_begins_anew()
    {
        var (stage, doll) = Show("doll");
        var shots = 0;
        doll.Event += _ => shots++;
        doll.Play("throw", loop: false);
        stage.Frame(0.1f);
        stage.Frame(0.05f);

        // The first shot fell at 0.1 s and the clip stands at 0.15 s. Starting anew when shown
        // again, it passes 0.1 s once more, which makes the second shot.
        doll.Active = false;
        stage.Frame(0.1f);
        Assert.Equal(0.15f, doll.Track!.ClipTime, 0.001f);

        doll.Active = true;
        stage.Frame(0.05f);
        Assert.Equal(0.05f, doll.Track.ClipTime, 0.001f);
        stage.Frame(0.1f);
        Assert.Equal(2, shots);
    }

    [Fact]
    public void What_it_carries_goes_where_the_hand_goes_on_both_sides()
    {
        var (stage, doll) = Show("doll");
        doll.Position = new Vector2(100, 50);
        var hand = doll.Bone("hand");
        doll.Play("throw", loop: false);
        for (var i = 0; i < 4; i++)
            stage.Frame(0.1f);

        // The hand's pivot is 4 to the right of the origin and 10 above it, as y points down in
        // the drawing but up on the stage. The last pose adds 6 to x and is kept after the clip's
        // end, so the hand is at (100 + 4 + 6, 50 + 10). Facing left mirrors the 10 across to -10.
        Assert.Equal(new Vector2(110, 60), hand.ToScreen(Vector2.Zero));
        doll.FacesLeft = true;
        stage.Frame(0);
        Assert.Equal(new Vector2(90, 60), hand.ToScreen(Vector2.Zero));
    }

    [Fact]
    public void A_foot_on_the_ground_stays_there_while_the_figure_walks_at_its_pace()
    {
        var (stage, doll) = Show("doll");
        var foot = doll.Bone("foot-near");
        var track = doll.Play("walk", loop: true);
        // Fixes the phase of the walk. The measurement then runs from 0.01 s to 0.21 s, within a
        // single round of 0.5 s.
        track.ClipTime = 0;
        stage.Frame(0.01f);
        var before = foot.Position.X;

        stage.Frame(0.1f);
        stage.Frame(0.1f);

        Assert.Equal(before - 0.2f * track.Pace, foot.Position.X, 0.001f);
        Assert.Equal(0, foot.Position.Y);
    }

    /// <summary>
    /// Only skin 2 has a colour to replace. Any other name, listed nowhere, leaves the blue of the
    /// drawing. The numbers are ARGB.
    /// </summary>
    [Theory]
    [InlineData("1", 0xFF0000FF)]
    [InlineData("2", 0xFF00FF00)]
    [InlineData("lost", 0xFF0000FF)]
    public void Wears_the_colours_of_its_skin(string skin, uint colour)
    {
        var (stage, doll) = Show("doll");
        doll.Position = new Vector2(100, 100);
        doll.Skin = skin;

        using var picture = new SKBitmap(1334, 750);
        using var canvas = new SKCanvas(picture);
        stage.Frame(0);
        stage.Draw(new Painter(), canvas, stage.Screen.FitInto(1334, 750));

        // Rows count from the top, so this is 12 above the feet, inside the body, which reaches
        // from 5 to 20.
        Assert.Equal(new SKColor(colour), picture.GetPixel(100, 750 - 112));
    }

    [Fact]
    public void Names_everything_that_is_wrong_with_file_and_clip_and_goes_on()
    {
        File.WriteAllText(Path.Combine(folder, "torn.svg"), Doll[..200]);
        File.WriteAllText(Path.Combine(folder, "lost.svg"), Doll);
        File.WriteAllText(Path.Combine(folder, "odd.svg"), Doll);
        File.WriteAllText(Path.Combine(folder, "odd.json"), """
            {
              "clips": {
                "wave": { "poses": [{ "in": 0.1, "hnad": 10 }] },
                "nod": { "poses": [{ "in": "soon" }] },
                "bow": { "posses": [] },
                "walk": { "seconds": 1, "sway": [{}] }
              }
            }
            """);

        var (stage, odd) = Show("odd");
        odd.Play("dance", loop: true);
        odd.Bone("tail");
        stage.Frame(0.1f);
        stage.Root.Add(new Figure(new FigureId("torn")));
        stage.Root.Add(new Figure(new FigureId("nobody")));
        stage.Frame(0.1f);

        var found = stage.Library.Problems.Found;
        // Nine checks follow, each for a different message, so the count also rules out repeated
        // or additional ones.
        Assert.Equal(9, found.Count);
        Assert.Contains("figures/odd.json: wave names the part hnad, which the drawing does not have", found);
        Assert.Contains("figures/odd.json: nod: \"in\" should be a number", found);
        Assert.Contains("figures/odd.json: bow: \"posses\" means nothing here", found);
        Assert.Contains("figures/odd.json: has no clip dance", found);
        Assert.Contains("figures/odd.json: has no clip idle", found);
        Assert.Contains("figures/odd.svg: has no part tail", found);
        Assert.Contains("figures/lost.json: is missing", found);
        Assert.Contains("figures/nobody.svg: is missing", found);
        Assert.Contains(found, problem => problem.StartsWith("figures/torn.svg: "));
    }

    /// <summary>
    /// Copies whatever lies directly in the folder, so a test has to write files of its own before
    /// it calls this. A second call in one test would throw, because File.Copy does not overwrite.
    /// </summary>
    private (Stage Stage, Figure Figure) Show(string name)
    {
        File.WriteAllText(Path.Combine(folder, "doll.svg"), Doll);
        File.WriteAllText(Path.Combine(folder, "doll.json"), Clips);
        var figures = Directory.CreateDirectory(Path.Combine(folder, "content", "figures"));
        foreach (var file in Directory.GetFiles(folder))
            File.Copy(file, Path.Combine(figures.FullName, Path.GetFileName(file)));
        var host = new HeadlessHost(new Library(Path.Combine(folder, "content"), 2));
        return (host.Stage, host.Show(new Figure(new FigureId(name))));
    }
}
