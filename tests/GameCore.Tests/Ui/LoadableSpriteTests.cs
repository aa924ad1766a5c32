/*
 * Checks that a view shows the sprite set last and that loaded sprites are released exactly once.
 * Portrait is a picture whose load stays pending until the test calls Arrive, so a test decides
 * which of several finishes first. It also counts its loads and releases, which the tests compare.
 */
using SkiaSharp;
using Tarrowind.GameCore.Ui.Resources;

namespace Tarrowind.GameCore.Tests.Ui;

public sealed class LoadableSpriteTests
{
    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));
    private readonly LoadableSpriteView view = new();

    public LoadableSpriteTests() => host.Show(new Canvas { Children = [view] });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_the_picture_that_was_set_last_is_shown_whichever_loads_first(bool inOrder)
    {
        var first = new Portrait();
        var second = new Portrait();
        view.SetSprite(first);
        view.SetSprite(second);

        (inOrder ? first : second).Arrive(host);
        (inOrder ? second : first).Arrive(host);

        Assert.Same(second.Image, view.Image);
        // The replaced sprite is released once in either order, even when it finishes loading
        // after the one that took its place.
        Assert.Equal((1, 0), (first.Released, second.Released));
    }

    [Fact]
    public void What_was_loaded_is_given_back_once()
    {
        var shown = new Portrait();
        var late = new Portrait();
        var unused = new Portrait();
        var after = new Portrait();
        // Disposed before it is set, this sprite must never start to load, hence 0 loads and 0
        // releases.
        unused.Dispose();
        view.SetSprite(unused);
        view.SetSprite(shown);
        shown.Arrive(host);
        // Loading again after arrival reuses the result, so Loads stays at 1.
        _ = shown.LoadAsync(host.Stage);

        view.SetSprite(null);
        Assert.Null(view.Image);
        // The view has already let go of this sprite; disposing it as well must not add a second
        // release.
        shown.Dispose();
        view.SetSprite(late);
        // The load of late is still pending here, so its picture arrives for a destroyed view and
        // is released at once. The sprite set afterwards is not loaded at all.
        view.Destroy();
        host.NextFrame();
        late.Arrive(host);
        view.SetSprite(after);

        Assert.Equal([(1, 1), (1, 1), (0, 0), (0, 0)],
            new[] { shown, late, unused, after }.Select(portrait => (portrait.Loads, portrait.Released)));
    }

    [Fact]
    public void A_picture_that_is_set_before_the_view_is_on_a_stage_appears_once_it_is()
    {
        var early = new LoadableSpriteView(new DirectReferenceSprite(Sprites.Icons.Gold));
        Assert.Null(early.Image);

        host.Show(new Canvas { Children = [early] });

        Assert.NotNull(early.Image);
    }

    private sealed class Portrait : LoadableSprite
    {
        private readonly TaskCompletionSource<Sprite?> arrival = new();

        public Sprite? Image { get; private set; }

        public int Loads { get; private set; }

        public int Released { get; private set; }

        public override LoadableSprite TransientInstance => new Portrait();

        /// <summary>
        /// Finishes the load with a small encoded bitmap read by the stage's library. It may be
        /// called once per portrait, since SetResult throws the second time; the frame lets the
        /// view take up the result.
        /// </summary>
        public void Arrive(HeadlessHost host)
        {
            using var pixels = new SKBitmap(4, 4);
            arrival.SetResult(Image = host.Stage.Library.Art.Read(pixels.Encode(SKEncodedImageFormat.Png, 100).ToArray()));
            host.NextFrame();
        }

        protected override Task<Sprite?> DoLoad(Stage stage)
        {
            Loads++;
            return arrival.Task;
        }

        protected override void DoRelease() => Released++;
    }
}
