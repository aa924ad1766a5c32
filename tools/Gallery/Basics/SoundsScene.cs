/*
 * Offers whatever the sound library contains, sorted by two questions: does it end, and does its
 * name lie in the music folder. Sounds that end get a button, endless ones a check box that loops
 * them, and music a check box that selects the piece. The controls are built in OnCreated from the
 * library, and the steps find them by the words that Words makes of their names.
 */
using Tarrowind.Engine.Sound;

namespace Tarrowind.Gallery.Basics;

/// <summary>Buttons that play each sound, loop and piece of music.</summary>
public sealed class SoundsScene : KitScene
{
    private const int ButtonsInRow = 7;
    private const string MusicFolder = "music/";

    /// <summary>
    /// Both are on before their handlers are attached, so creating the scene changes no sound
    /// setting.
    /// </summary>
    private readonly Switch effects = new() { IsOn = true }, music = new() { IsOn = true };
    /// <summary>
    /// Shared by the boxes for music, so that one at most is checked.
    /// </summary>
    private readonly ToggleGroup pieces = new();

    public SoundsScene()
    {
        effects.Changed += isOn => Stage.Sound.EffectsOn = isOn;
        music.Changed += isOn => Stage.Sound.MusicOn = isOn;

        // This label comes from the sound's name, so renaming the sound breaks the step; the same
        // goes for the next two.
        Step("play the coin", () => Click("Coin"));
        Step("light a fire", () => Click("Fire"));
        Step("go into battle", () => Click("Battle"));
        Check("the battle has its music", () => Stage.Sound.Music == Sounds.Music.Battle);
        Step("switch the effects off", () => Click(effects));
        Check("they are off", () => !Stage.Sound.EffectsOn);
    }

    protected override void OnCreated()
    {
        var sounds = Stage.Library.Sounds;
        var buttons = sounds.All.Where(sound => !sounds.IsEndless(sound)).Select(ButtonFor);
        Show(new Row
        {
            Anchor = Anchor.Fill,
            Spacing = 20,
            Children =
            [
                new Column
                {
                    Spacing = Theme.Gap,
                    Align = Align.Left,
                    Children = [.. buttons.Chunk(ButtonsInRow).Select(row => new Row { Spacing = Theme.Gap, Children = row })],
                },
                new Column
                {
                    Spacing = 28,
                    Children =
                    [
                        Group("Effects", effects,
                            sounds.All.Where(sound => sounds.IsEndless(sound) && !IsMusic(sound)).Select(LoopFor)),
                        Group("Music", music, sounds.All.Where(IsMusic).Select(PieceFor)),
                    ],
                },
            ],
        });
    }

    private static bool IsMusic(SoundId sound) => sound.Name.StartsWith(MusicFolder);

    /// <summary>
    /// Drops the music folder, turns hyphens into spaces and raises the first letter: music/battle
    /// becomes Battle. The rest must not be empty, as its first character is read.
    /// </summary>
    private static string Words(SoundId sound)
    {
        var words = sound.Name.Replace(MusicFolder, "").Replace('-', ' ');
        return char.ToUpperInvariant(words[0]) + words[1..];
    }

    /// <summary>
    /// The sound is the button's own tap sound, so no click handler is needed.
    /// </summary>
    private static Button ButtonFor(SoundId sound) =>
        new(Words(sound)) { Sound = sound, Look = ButtonLook.Neutral, Height = Theme.SmallButton, Width = 70 };

    private static Column Group(string name, Switch isOn, IEnumerable<CheckBox> endless) => new()
    {
        Spacing = Theme.WideGap,
        Align = Align.Left,
        Children =
        [
            new Row { Spacing = Theme.WideGap, Children = [isOn, new Label(name) { Style = Theme.Heading }] }, .. endless,
        ],
    };

    private CheckBox LoopFor(SoundId sound)
    {
        // Each box captures a variable of its own, so several loops can run side by side.
        IDisposable? playing = null;
        // The box is silent when tapped, so that only the loop is heard.
        var box = new CheckBox(Words(sound)) { Sound = null };
        box.Changed += isOn =>
        {
            // Ends the previous loop before another can start; unchecking stops here as well.
            playing?.Dispose();
            playing = isOn ? Own(Stage.Sound.Loop(sound)) : null;
        };
        return box;
    }

    private CheckBox PieceFor(SoundId piece)
    {
        var box = new CheckBox(Words(piece)) { Group = pieces };
        // Choosing another piece also unchecks the old box. That event sets the music to what it
        // already is, so it can't undo the choice, whichever of the two events comes first.
        box.Changed += isOn => Stage.Sound.Music = isOn ? piece : Stage.Sound.Music;
        return box;
    }
}
