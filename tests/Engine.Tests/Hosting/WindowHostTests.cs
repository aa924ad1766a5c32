/*
 * Drives a real WindowHost on SDL's offscreen video and dummy audio drivers. The picture tests put
 * equal scenes into the window and into a HeadlessHost, and AssertSame compares the two results
 * pixel by pixel. The event tests build raw SDL events, hand them to SDL through Push and Touch,
 * mostly let the host run a few frames, and then look at the stage or at what a Board has
 * recorded. The private scene classes at the end supply the material for both kinds.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Tarrowind.Engine.Tests.Hosting;

/// <summary>The real window, drawn off screen.</summary>
public sealed unsafe class WindowHostTests : IDisposable
{
    private readonly WindowHost host;

    public WindowHostTests()
    {
        // Both hints have to be set before the host starts SDL, which picks its drivers when video
        // and audio are initialised.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        try
        {
            host = new WindowHost("Test", (800, 600), DataFolder.Temporary(), null);
        }
        catch (StartException error)
        {
            // Skip throws, so no test body runs without a host.
            Assert.Skip($"Only where OpenGL is: {error.Message}");
        }
    }

    [Fact]
    public void Graphics_card_and_processor_draw_the_same_picture()
    {
        var headless = new HeadlessHost(size: (800, 600));
        headless.Show(new Board());
        host.Stage.Root.Add(new Board());
        AssertSame(headless);
    }

    [Fact]
    public void Sprites_keep_their_order_and_looks_though_the_card_gets_them_in_batches()
    {
        var headless = new HeadlessHost(size: (800, 600));
        headless.Show(new Pile());
        host.Stage.Root.Add(new Pile());
        AssertSame(headless);
    }

    [Fact]
    public void Scenery_that_is_painted_only_once_is_whole_and_in_its_place_wherever_the_camera_looks()
    {
        var seen = host.Stage.Root.Add(new Landscape());
        var plain = new Landscape();
        var headless = new HeadlessHost(size: (800, 600));
        headless.Show(plain);
        // The first view returns at the end, after a change of zoom and a move, so scenery kept
        // from one view and wrongly reused in another shows up as different pixels.
        foreach (var (x, zoom) in new[] { (333.5f, 1), (333.5f, 1.1f), (480, 1), (333.5f, 1) })
        {
            foreach (var camera in new[] { seen.Camera, plain.Camera })
            {
                camera.Center = new Vector2(x, 187.5f);
                camera.Zoom = zoom;
            }

            // The window gets its frames inside AssertSame, the headless host gets its own here,
            // after both cameras have been set.
            headless.NextFrame();
            AssertSame(headless);
        }
    }

    [Fact]
    public void Mouse_and_fingers_touch_what_is_drawn_under_them()
    {
        var board = host.Stage.Root.Add(new Board());
        var window = SDL_GetWindows()![0];
        var id = SDL_GetWindowID(window);

        // The screen is 800 x 449.8 pixels here, with bars above and below.
        var mouse = new SDL_MouseButtonEvent
        {
            type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, windowID = id,
            button = 1, down = true, clicks = 1, x = 400, y = 300,
        };
        // SDL gives finger positions as fractions of the window, so y = 0.5 is pixel 300, the same
        // height as the mouse.
        var finger = new SDL_TouchFingerEvent
        {
            type = SDL_EventType.SDL_EVENT_FINGER_DOWN, windowID = id, fingerID = (SDL_FingerID)77, x = 0, y = 0.5f,
        };
        Push(new SDL_Event { button = mouse });
        Push(new SDL_Event { tfinger = finger });
        host.Run(frames: 2);

        Assert.Equal(2, board.Touches.Count);
        // One unit is 800 / 667 = 1.1994 pixels and each bar is (600 - 449.8) / 2 = 75.1 pixels
        // high. The mouse at (400, 300) therefore lands at 400 / 1.1994 = 333.5 and (300 - 75.1) /
        // 1.1994 = 187.5. The mouse is pointer 0, and the finger becomes pointer 1 whatever its
        // SDL id.
        Assert.Equal((0, new Vector2(333.5f, 187.5f)), board.Touches[0]);
        Assert.Equal((1, new Vector2(0, 187.5f)), board.Touches[1]);
    }

    [Fact]
    public void Quick_taps_at_one_place_are_a_row_of_clicks_as_with_a_mouse()
    {
        var board = host.Stage.Root.Add(new Board());

        // The last two fingers are down at once.
        foreach (var (finger, x, milliseconds) in new[]
            { (1, 400, 1000), (1, 410, 1200), (1, 405, 1400), (1, 405, 2000), (1, 500, 2100), (1, 400, 2200), (2, 600, 2210) })
        {
            Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, finger, x, milliseconds);
            // A finger is lifted 50 ms after it came down, before the next press. The presses at
            // 2200 and 2210 get no such event, which is what makes them overlap.
            if (milliseconds < 2200)
                Touch(SDL_EventType.SDL_EVENT_FINGER_UP, finger, x, milliseconds + 50);
        }

        host.Run(frames: 2);

        // The events are pushed at once, so the count has to come from their time stamps. The
        // presses at 1200 and 1400 follow after 200 ms and at most 10 pixels away, which gives 2
        // and 3. The one at 2000 is 600 ms late, those at 2100 and 2200 are 95 and 100 pixels off,
        // and 2210 is another finger elsewhere, so each of these starts again at 1.
        Assert.Equal([1, 2, 3, 1, 1, 1, 1], board.Clicks);
    }

    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_FINGER_UP, 1)]
    [InlineData(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 0)]
    public void A_touch_that_turns_out_to_be_a_gesture_of_the_system_clicks_nothing(SDL_EventType end, int clicks)
    {
        var board = host.Stage.Root.Add(new Board());

        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 1, 400, 1000);
        Touch(end, 1, 400, 1100);
        host.Run(frames: 2);

        // The press is recorded either way, since nobody can know yet how the touch will end. Only
        // a finger that is lifted, not a cancelled one, adds a tap.
        Assert.Equal((1, clicks), (board.Touches.Count, board.Taps));
    }

    [Fact]
    public void The_first_scene_sees_no_time_pass_before_its_first_frame()
    {
        var whenMade = host.Stage.Clock.Uptime;
        host.Run(frames: 1);
        // The lower bound matters too: a clock that ran backwards would fail.
        Assert.InRange(host.Stage.Clock.Uptime - whenMade, 0, 30);
    }

    [Fact]
    public void A_minimised_or_hidden_window_pauses_and_a_closed_one_quits()
    {
        var heard = new List<string>();
        host.Stage.Application.Listen(0, () => heard.Add("pause"), () => heard.Add("resume"), () => heard.Add("quit"));
        Push(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Push(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        Push(SDL_EventType.SDL_EVENT_WINDOW_HIDDEN);
        Push(SDL_EventType.SDL_EVENT_WINDOW_SHOWN);
        Push(SDL_EventType.SDL_EVENT_QUIT);

        // No number of frames is given, so it is the quit event, pushed last, that ends this run.
        host.Run();

        // Losing the focus and being minimised lead to one pause between them, not two, and
        // quitting pauses first.
        Assert.Equal(["pause", "resume", "pause", "resume", "pause", "quit"], heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_display_stays_awake_only_while_the_player_is_in_the_game(bool comesBack)
    {
        Push(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        if (comesBack)
            Push(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);

        host.Run(frames: 2);

        // SDL reports whether the screen saver may start, the opposite of staying awake, hence the
        // negation.
        Assert.Equal(comesBack, !SDL_ScreenSaverEnabled());
        Assert.Equal(comesBack, !host.Stage.Application.IsTurnedAway);
    }

    [Fact]
    public void The_game_goes_on_while_the_player_pulls_at_the_window()
    {
        var before = host.Stage.Clock.Uptime;

        // Some systems block the event loop while the player moves or resizes the window, and send this event instead.
        Push(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = 1 } });

        // Nothing has called Run, so the host must have drawn this frame while the event was being
        // pushed, not when the queue was read.
        Assert.Equal(1, host.Stage.Clock.Frame);
        // If the clock stood still, a long drag would look as if the computer had been asleep.
        Assert.True(host.Stage.Clock.Uptime > before);
    }

    [Fact]
    public void Keys_of_the_window_edit_a_field_and_fill_the_clipboard()
    {
        var field = new TextField { Size = new(200, 30), Text = "Hold the wall" };
        host.Stage.Root.Add(new Canvas { Children = [field] });
        field.Edit();

        Push(SDL_Keycode.SDLK_BACKSPACE);
        // Control+A has to come before Control+C, so that the whole text is selected when it is
        // copied. The clipboard then shows that backspace took the last letter.
        foreach (var letter in new[] { SDL_Keycode.SDLK_A, SDL_Keycode.SDLK_C })
            Push(letter, SDL_Keymod.SDL_KMOD_LCTRL);
        Push(SDL_Keycode.SDLK_ESCAPE);
        host.Run(frames: 2);

        Assert.Equal(("Hold the wal", false), (host.Stage.Window.Clipboard, field.IsEdited));
    }

    [Fact]
    public void Another_window_costs_no_letter_that_is_being_composed()
    {
        var field = new TextField { Size = new(200, 30) };
        host.Stage.Root.Add(new Canvas { Children = [field] });
        field.Edit();

        // A UTF-8 literal is followed by a zero byte, which ends the text for SDL's C strings.
        fixed (byte* letter = "들"u8)
            Push(new SDL_Event { edit = new SDL_TextEditingEvent { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, text = letter } });
        Push(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        host.Run(frames: 2);

        // The unfinished letter has become part of the text, and the field is still being edited.
        Assert.Equal(("들", true), (field.Text, field.IsEdited));
    }

    /// <summary>
    /// The host is null if the constructor skipped the test.
    /// </summary>
    public void Dispose() => host?.Dispose();

    /// <summary>
    /// Lets the window draw, saves its picture as a file in the host's folder, reads it back and
    /// counts the pixels that differ from the headless picture. The headless scene must already be
    /// shown and up to date.
    /// </summary>
    private void AssertSame(HeadlessHost headless)
    {
        host.Run(frames: 2);
        var file = Path.Combine(host.Stage.Platform.Folder.Path, "window.png");
        host.SavePicture(file);

        using var expected = headless.Picture();
        using var seen = SKBitmap.Decode(file);
        // The loop below takes 800 x 600 for granted in both pictures.
        Assert.Equal((800, 600), (seen.Width, seen.Height));
        var different = 0;
        for (var y = 0; y < 600; y++)
            for (var x = 0; x < 800; x++)
                if (Distance(expected.GetPixel(x, y), seen.GetPixel(x, y)) > 24)
                    different++;
        // Up to 480 of the 480,000 pixels may differ, which leaves room for edges that the two
        // renderers smooth differently.
        Assert.InRange(different, 0, 800 * 600 / 1000);

        // The largest difference in one colour channel, without alpha: (10, 200, 30) and (15, 170,
        // 30) are 30 apart, which is over the limit of 24.
        static int Distance(SKColor a, SKColor b) =>
            Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
    }

    /// <summary>
    /// All kinds of SDL event share the place of their type, so the window variant can carry any
    /// type that needs no other data, even quit.
    /// </summary>
    private static void Push(SDL_EventType type) => Push(new SDL_Event { window = new SDL_WindowEvent { type = type } });

    private static void Push(SDL_Keycode key, SDL_Keymod held = default) => Push(new SDL_Event
    {
        key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, mod = held, down = true },
    });

    /// <summary>
    /// Takes x in window pixels and the time in milliseconds, and converts them to SDL's fractions
    /// and nanoseconds: 400 becomes 0.5. The cast comes before the product because 2200 ms are
    /// 2,200,000,000 ns, more than an int holds.
    /// </summary>
    private static void Touch(SDL_EventType type, int finger, float x, int milliseconds) => Push(new SDL_Event
    {
        tfinger = new SDL_TouchFingerEvent
        {
            type = type, fingerID = (SDL_FingerID)finger, x = x / 800, y = 0.5f,
            timestamp = (ulong)milliseconds * SDL_NS_PER_MS,
        },
    });

    /// <summary>
    /// SDL copies the event into its queue, so the address of the parameter has to last only for
    /// this call.
    /// </summary>
    private static void Push(SDL_Event happened) => SDL_PushEvent(&happened);

    private sealed class Board : Canvas, IPressHandler
    {
        public Board()
        {
            IsHitTarget = true;
            Add(new Label("Hold the wall!") { Style = new TextStyle(30) });
        }

        public List<(int Pointer, Vector2 At)> Touches { get; } = [];

        public List<int> Clicks { get; } = [];

        public int Taps { get; private set; }

        public void Clicked(PointerEvent pointer) => Taps++;

        public void Pressed(PointerEvent pointer)
        {
            Touches.Add((pointer.Id, Round(FromScreen(pointer.Position))));
            Clicks.Add(pointer.Clicks);
        }

        protected override void Draw(Painter painter)
        {
            painter.Fill(Visible, Color.Hex(0x3FA4EA));
            painter.Fill(Area.Grow(-20), Color.Hex(0xE5483F, 0.5f), 30);
        }

        /// <summary>
        /// Rounds to half units, so that the uneven scale of the window leaves no tiny errors in an
        /// exact comparison: 333.4997 becomes 333.5.
        /// </summary>
        private static Vector2 Round(Vector2 at) => new(MathF.Round(at.X * 2) / 2, MathF.Round(at.Y * 2) / 2);
    }

    /// <summary>Each sprite covers a part of what was painted before it.</summary>
    private sealed class Pile : SceneObject
    {
        protected override void Draw(Painter painter)
        {
            // Kept because each turn replaces the painter's matrix and has to start from the same
            // one.
            var world = painter.World;
            var sprite = Stage.Library.Art.Find(new SpriteId("any"))!;
            for (var i = 0; i < 40; i++)
            {
                var mirrored = Matrix3x2.CreateScale(i % 2 == 0 ? 3 : -3, 3);
                // Row vectors read from left to right: scale and mirror, turn by i radians, move
                // into the row, then apply the scene's own matrix. At three times its size a
                // sprite is 96 units wide but the step is 14, so neighbours overlap.
                painter.World = mirrored * Matrix3x2.CreateRotation(i) * Matrix3x2.CreateTranslation(60 + i * 14, 190) * world;
                // Light and alpha are set on every turn, also back to their plain values, so no
                // sprite inherits them from the one before.
                painter.Light = i % 7 == 0 ? 0.5f : 0;
                painter.Alpha = i % 5 == 0 ? 0.5f : 1;
                // The clip stays open for sprites 20 to 39 and is closed after the loop.
                if (i == 20)
                    painter.BeginClip(new Rect(-10, -10, 300, 300));
                // At 3, 11, 19, 27 and 35 a plain fill comes between two sprites. It must cover
                // the earlier sprites and lie under the one of its own turn.
                if (i % 8 == 3)
                    painter.Fill(new Rect(-12, -12, 24, 24), Color.Hex(0x3FA4EA));
                painter.Sprite(sprite, new Rect(-16, -16, 32, 32), i % 3 == 0 ? Color.Hex(0x8040C0) : Color.White, isGrey: i % 6 == 1);
            }

            painter.EndClip();
            painter.Light = 0;
        }
    }

    /// <summary>Its colours are so alike that differently antialiased edges count as the same.</summary>
    private sealed class Landscape : Canvas
    {
        public Landscape()
        {
            // Columns run from -4 to 15. The remainder keeps its sign in C#, so the heights step
            // from -240 to 0 and then between 0 and 240. Tiles are 50 wide and 80 apart, which
            // leaves gaps of 30.
            var tiles = Enumerable.Range(-4, 20)
                .Select(column => new Tile { Position = new Vector2(column * 80, column % 5 * 60) });
            // The sky has to be the first child, as later ones are painted over it.
            Add(Camera = new Camera { Children = [new Backdrop { Children = [new Sky(), .. tiles] }] });
        }

        public Camera Camera { get; }
    }

    /// <summary>Fills the gaps between the tiles, which would look different with a window and without.</summary>
    private sealed class Sky : SceneObject
    {
        protected override void Draw(Painter painter) => painter.Fill(new Rect(-1000, -1000, 3000, 3000), Color.Hex(0x3FA4EA));
    }

    private sealed class Tile : SceneObject
    {
        /// <summary>
        /// Differs from the sky by 45 in red alone. A missing tile is therefore over the limit of
        /// 24 in AssertSame, while an edge pixel that is half covered is off by about 22 and
        /// passes.
        /// </summary>
        protected override void Draw(Painter painter) => painter.Fill(new Rect(0, 0, 50, 90), Color.Hex(0x6CA4EA));
    }
}
