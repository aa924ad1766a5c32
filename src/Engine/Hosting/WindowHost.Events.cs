/*
 * Translates SDL's events into calls on the stage's input and application. Run calls ReadEvents
 * once per turn of its loop, before it checks for sleep and plays a frame, and also while the game
 * is paused, which is how a restored window gets noticed. Positions pass through toDevice, which
 * Fit derives from the window's size, so the input sees device coordinates whatever the window's
 * shape. The mouse is pointer 0, while Touch gives fingers numbers from 1 that stay theirs until
 * they lift.
 */
using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Hosting;

/// <summary>Handles the window's events.</summary>
public sealed unsafe partial class WindowHost
{
    /// <summary>Fingers that are down, by pointer id. Ids start at 1, as the mouse is 0.</summary>
    private readonly List<SDL_FingerID?> fingers = [null];

    /// <summary>The latest tap of any finger. Clicks counts the taps in a row, this one included.</summary>
    private (Vector2 At, ulong Time, int Clicks) tap;

    private void ReadEvents()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
        {
            switch (happened.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    Stage.Application.Quit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                    Stage.Application.Pause();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                    Return();
                    break;
                // An unfinished composition is completed before the player counts as turned away.
                // Run reads IsTurnedAway right after the events and lets the screen saver work
                // again.
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    Stage.Input.CompleteText();
                    Stage.Application.IsTurnedAway = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                    Stage.Application.IsTurnedAway = false;
                    break;
                // Fit recomputes toDevice at once, so pointer events later in the same queue are
                // already converted for the new size.
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                    Fit();
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN:
                    PressKey(happened.key);
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                    Stage.Input.Type(happened.text.GetText() ?? "");
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                    Stage.Input.Compose(happened.edit.GetText() ?? "");
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                    Stage.Input.MoveTo(0, ToDevice(happened.motion.x, happened.motion.y));
                    break;
                // Other buttons match no case and are ignored.
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                    Stage.Input.Press(0, ToDevice(happened.button.x, happened.button.y), happened.button.clicks);
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                    Stage.Input.Release(0, ToDevice(happened.button.x, happened.button.y));
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                    Stage.Input.Leave();
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                    var wheel = happened.wheel;
                    Stage.Input.Wheel(ToDevice(wheel.mouse_x, wheel.mouse_y), new(wheel.x, wheel.y),
                        pinches: (SDL_GetModState() & SDL_Keymod.SDL_KMOD_CTRL) != 0);
                    break;
                case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                case SDL_EventType.SDL_EVENT_FINGER_UP:
                case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                    Touch(happened.tfinger);
                    break;
            }
        }
    }

    /// <summary>
    /// Ends a pause. The uptime must be current before Resume, as listeners measure the pause by
    /// it.
    /// </summary>
    private void Return()
    {
        // Maximising a visible window also leads here, with no pause to end.
        if (!Stage.Application.IsPaused)
            return;
        Stage.Clock.Uptime = MachineTime.Now;
        CallPlayer(null);
        Stage.Application.Resume();
        // PlayFrame passes the time since lastFrame to the stage. Without this, a minute spent
        // minimised would arrive as one frame of 60 seconds.
        lastFrame = SDL_GetTicksNS();
    }

    private void PressKey(in SDL_KeyboardEvent pressed)
    {
        var isAlt = (pressed.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        // Repeats are left out, or holding the key would flip the window back and forth.
        if (!pressed.repeat && (pressed.key == SDL_Keycode.SDLK_F11 || isAlt && pressed.key == SDL_Keycode.SDLK_RETURN))
        {
            SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
            return;
        }

        // On macOS the Command key, which SDL calls GUI, takes the place of Ctrl.
        var control = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        Stage.Input.PressKey(new KeyPress(KeyFor(pressed.key), (pressed.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
            (pressed.mod & control) != 0, pressed.repeat));
    }

    private void Touch(in SDL_TouchFingerEvent touch)
    {
        var id = touch.fingerID;
        // Touches come as fractions of the window's size.
        var at = Vector2.Transform(new Vector2(touch.x * canvas.Width, touch.y * canvas.Height), toDevice);
        // Starts at 1 because entry 0 stands for the mouse and is null, so the search for a free
        // entry below would take it.
        var pointer = fingers.FindIndex(1, finger => finger == id);
        if (pointer < 0)
        {
            // A finger without an entry can only begin with a press; its other events are dropped.
            if (touch.type != SDL_EventType.SDL_EVENT_FINGER_DOWN)
                return;
            // Reuses the lowest free number. If fingers 1 and 2 are down and 1 lifts, the next
            // finger becomes 1 while the other remains 2.
            pointer = fingers.FindIndex(1, finger => finger == null);
            if (pointer < 0)
            {
                pointer = fingers.Count;
                fingers.Add(null);
            }

            fingers[pointer] = id;
            Stage.Input.Press(pointer, at, CountTap(touch));
        }
        else if (touch.type == SDL_EventType.SDL_EVENT_FINGER_MOTION)
        {
            Stage.Input.MoveTo(pointer, at);
        }
        else
        {
            // The entry is emptied, not removed: removal would shift the later fingers to other
            // pointer ids.
            fingers[pointer] = null;
            Stage.Input.Release(pointer, at, isCancelled: touch.type == SDL_EventType.SDL_EVENT_FINGER_CANCELED);
        }
    }

    /// <summary>Counts a finger's taps in a row, as the system does for a mouse's clicks.</summary>
    private int CountTap(in SDL_TouchFingerEvent touch)
    {
        const ulong LongestPause = 500 * SDL_NS_PER_MS;
        // A third of an inch in window pixels, such as 32 at 96 dots per inch. That's why the
        // position below is not converted to device coordinates.
        var reach = DotsPerInch / 3;
        var at = new Vector2(touch.x * canvas.Width, touch.y * canvas.Height);
        // Compares with the previous tap, not the first of the row: taps in one place at 0, 400
        // and 800 ms count 1, 2 and 3. A pause of exactly 500 ms starts again at 1.
        var isInRow = touch.timestamp - tap.Time < LongestPause && Vector2.Distance(at, tap.At) < reach;
        tap = (at, touch.timestamp, isInRow ? tap.Clicks + 1 : 1);
        return tap.Clicks;
    }

    /// <summary>
    /// Function keys are mapped by their distance from F1, so F5 becomes Key.F1 + 4; this needs Key
    /// to list F1 to F12 in unbroken order. Keys not named here become Unknown, while typed
    /// characters arrive separately as text events.
    /// </summary>
    private static Key KeyFor(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        SDL_Keycode.SDLK_Y => Key.Y,
        SDL_Keycode.SDLK_Z => Key.Z,
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        _ => Key.Unknown,
    };
}
