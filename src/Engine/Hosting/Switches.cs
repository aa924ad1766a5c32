using System.Globalization;
using Tarrowind.Engine.Text;

namespace Tarrowind.Engine.Hosting;

/// <summary>The program cannot start. The message is shown to the player as it is.</summary>
public sealed class StartException(string message) : Exception(message);

/// <summary>A tap in a given frame, in units of the screen.</summary>
public readonly record struct ScriptedTap(int Frame, float X, float Y);

/// <summary>The program's command line: <c>--scene battle --frames 600 --screenshot out.png</c>.</summary>
public sealed class Switches
{
    internal const string NotificationSwitch = "--note";

    private static readonly (string Switch, string Meaning)[] common =
    [
        ("--data FOLDER", "keep the player's files there"),
        ("--server URL", "play with that server, not with the one inside the game"),
        ("--language CODE", "speak ru, for instance; otherwise the machine's language, and English without a window"),
        ("--size 1334x750", "pixels of the window or picture"),
        ("--notch 80,0,0,0", "pixels that the display covers at the left, top, right and bottom edge of the window"),
        ("--scene NAME", "begin with that scene; an unknown name lists them"),
        ($"{NotificationSwitch} N", "show that reminder, and play if the player follows it"),
        ("--developer", "add tools that change the game to its page of technical details, and keep saves as plain text too"),
        ("--headless", "play without a window, on a fake clock"),
        ("--frames N", "end after so many frames"),
        ("--tap FRAME:X,Y", "tap there; the screen is 667 x 375, from the lower left"),
        ("--screenshot FILE", "save the last picture"),
    ];

    private readonly Dictionary<string, int> numbers = [];
    private readonly string? language;

    /// <param name="arguments">The command line without the program's name.</param>
    /// <param name="ownNumbers">Further switches that this program knows; each takes a whole number.</param>
    public Switches(string[] arguments, params string[] ownNumbers)
    {
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            switch (name)
            {
                case "--headless":
                    IsHeadless = true;
                    break;
                case "--developer":
                    IsForDeveloper = true;
                    break;
                case "--scene":
                    Scene = Value();
                    break;
                case "--screenshot":
                    Screenshot = Value();
                    break;
                case "--language":
                    language = Value();
                    break;
                case "--data":
                    DataFolder = Value();
                    break;
                case "--server":
                    Server = Uri.TryCreate(Value(), UriKind.Absolute, out var server) && server.Scheme is "http" or "https"
                        ? server
                        : throw Wrong("http://127.0.0.1:5080");
                    break;
                case NotificationSwitch:
                    Notification = Number(Value());
                    break;
                case "--frames":
                    Frames = Number(Value());
                    break;
                case "--size":
                    Size = Value().Split('x') is [var width, var height]
                        ? (Number(width), Number(height))
                        : throw Wrong("1334x750");
                    break;
                case "--notch":
                    Notch = Value().Split(',') is [var left, var top, var right, var bottom]
                        ? new Insets(Number(left), Number(top), Number(right), Number(bottom))
                        : throw Wrong("80,0,0,0");
                    break;
                case "--tap":
                    Taps.Add(Value().Split(':', ',') is [var frame, var x, var y]
                        ? new ScriptedTap(Number(frame), Number(x), Number(y))
                        : throw Wrong("120:333,180, a frame and a place"));
                    break;
                case var _ when Uri.TryCreate(name, UriKind.Absolute, out var link) && !link.IsFile:
                    Link = link;
                    break;
                case var _ when name.StartsWith("--") && ownNumbers.Contains(name[2..]):
                    numbers[name[2..]] = Number(Value());
                    break;
                default:
                    throw new StartException($"{name} is unknown. --help explains the switches.");
            }

            string Value() => ++i < arguments.Length && arguments[i] != ""
                ? arguments[i]
                : throw new StartException($"{name} needs a value.");

            int Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) && number >= 0
                ? number
                : throw new StartException($"{name} needs a number, not {text}.");

            StartException Wrong(string example) => new($"{name} needs something like {example}, not {arguments[i]}.");
        }
    }

    public string? Scene { get; }

    /// <summary>Whether to show tools that change the game, and keep saves as plain text too.</summary>
    public bool IsForDeveloper { get; }

    /// <summary>Whether to play without a window.</summary>
    public bool IsHeadless { get; }

    /// <summary>The file in which to save the last frame.</summary>
    public string? Screenshot { get; }

    /// <summary>The link that opened the game: <c>bulwarth://gift?code=7</c>.</summary>
    public Uri? Link { get; }

    /// <summary>Where the player's files are, if not in the usual place.</summary>
    public string? DataFolder { get; }

    /// <summary>The server to play with, if not the game's own.</summary>
    public Uri? Server { get; }

    /// <summary>Id of the reminder for which the desktop's scheduler has started the program.</summary>
    public int? Notification { get; }

    /// <summary>Number of frames after which the program ends by itself.</summary>
    public int? Frames { get; }

    /// <summary>Size of the window in the desktop's own units. Without a window, size of the pictures in pixels.</summary>
    public (int Width, int Height)? Size { get; }

    /// <summary>Pixels to keep free at the window's edges, instead of what the system reports.</summary>
    public Insets? Notch { get; }

    public List<ScriptedTap> Taps { get; } = [];

    /// <summary>The value of a program-specific switch, if given.</summary>
    public int? this[string name] => numbers.TryGetValue(name, out var number) ? number : null;

    /// <summary>
    /// Chooses the language asked for, or the machine's if there is a translation. Without a window it is English by default, so
    /// that a scripted game is the same everywhere.
    /// </summary>
    public void ChooseLanguage(Terms texts)
    {
        if (!texts.Speak(language ?? (IsHeadless ? "en" : CultureInfo.CurrentUICulture.Name)) && language != null)
            throw new StartException($"There is no language {language}. There are {string.Join(", ", texts.Languages)}.");
    }

    /// <summary>A line for each switch.</summary>
    internal static string Help(IEnumerable<(string Name, string Meaning)> ownNumbers) => string.Join('\n', common
        .Concat(ownNumbers.Select(static own => (Switch: $"--{own.Name} N", own.Meaning)))
        .Select(static row => $"{row.Switch,-20}{row.Meaning}"));
}
