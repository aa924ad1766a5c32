/*
 * Opens a window, covers it with up to 400 pictures and enlarges it to 1600 by 900 once they are
 * all shown. The wall steers the run from its own Update: it remembers the art edition, resizes
 * the window, counts frames with missing pictures and quits after a newer edition has arrived. The
 * test then reads IsFiner and Gaps from it.
 */
using Tarrowind.Vavodazev.Scaling;
using static SDL.SDL3;

namespace Tarrowind.Bulwarth.Tests.Ui;

/// <summary>The real window, drawn off screen.</summary>
public class WindowSizeTests
{
    [Fact]
    public void Pictures_stay_in_sight_until_those_for_another_size_are_ready()
    {
        // SDL reads these hints when it starts video and audio, so they must be set before the
        // window is opened.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var host = Open();
        var wall = host.Stage.Root.Add(new PictureWall());

        host.Run(frames: 3000);

        Assert.Equal((true, 0), (wall.IsFiner, wall.Gaps));
    }

    private static WindowHost Open()
    {
        try
        {
            return new WindowHost("Test", (667, 375), DataFolder.Temporary(), null, DesktopScales.Selector);
        }
        catch (StartException error)
        {
            Assert.Skip($"Only where OpenGL is: {error.Message}");
            // Assert.Skip has already thrown; the compiler needs this line because the method must
            // return a host on every path.
            throw;
        }
    }

    /// <summary>
    /// Enlarges the window once all pictures on this wall are shown, and quits soon after sharper ones have replaced them.
    /// </summary>
    private sealed unsafe class PictureWall : Canvas, IUpdate
    {
        private const int Most = 400, Columns = 25, FramesAfterwards = 30;

        private int framesLeft = FramesAfterwards;
        private int? edition;

        public PictureWall()
        {
            var art = Path.Combine(Library.Folder, "art");
            // Sorted before the cut, because the order in which files are enumerated is not
            // guaranteed.
            var files = Directory.EnumerateFiles(art, "*.svg", SearchOption.AllDirectories).Order().Take(Most);
            foreach (var (i, file) in files.Index())
                Add(new Picture(new SpriteId(Path.ChangeExtension(Path.GetRelativePath(art, file), null).Replace('\\', '/')))
                {
                    // Picture 27 stands in column 2 of row 1, at (50, 20). The steps of 25 by 20
                    // are smaller than a picture, so neighbours overlap.
                    Anchor = Anchor.BottomLeft,
                    Position = new Vector2(i % Columns * 25, i / Columns * 20),
                    Size = new Vector2(40, 30),
                });
        }

        /// <summary>
        /// False as long as edition is null, since a comparison with null yields false.
        /// </summary>
        public bool IsFiner => edition < Stage.Library.Art.Edition;

        /// <summary>Frames that were shown without some of the pictures.</summary>
        public int Gaps { get; private set; }

        public void Update()
        {
            // Stands before the resize, so counting begins with the frame after it.
            if (edition != null && Stage.LacksPictures)
                Gaps++;
            if (edition == null && Stage.Clock.Frame > 2 && !Stage.LacksPictures)
            {
                edition = Stage.Library.Art.Edition;
                SDL_SetWindowSize(SDL_GetWindows()![0], 1600, 900);
            }

            // The countdown runs only in frames with the newer edition; from 30 it reaches the
            // call to Quit in the 31st of them.
            if (IsFiner && framesLeft-- == 0)
                Stage.Application.Quit();
        }
    }
}
