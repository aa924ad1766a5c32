using Tarrowind.Engine.Sound.Synthesis;

namespace Tarrowind.Engine.Sound;

/// <summary>Plays effects and music as the player's switches allow.</summary>
public sealed class SoundPlayer
{
    /// <summary>Volume factor for a new copy of a sound, applied once for each copy that is already playing.</summary>
    private const float InCrowd = 0.8f;

    private const float FadeSeconds = 0.15f, MusicFadeSeconds = 1;

    /// <summary>What is left of the music's volume during a jingle.</summary>
    private const float BehindJingle = 0.25f;

    /// <summary>Length of the music buffered in the speaker: a scene may take this long to load before the music stops.</summary>
    private const float SecondsAhead = 1;

    /// <summary>Limits what a frame renders for each endless sound, so that music makes no frame late.</summary>
    private const int MostStretches = 4;

    private readonly SoundBank sounds;
    private readonly ISpeaker speaker;
    private readonly Dictionary<SoundId, double> begun = [];

    /// <summary>The block from which each piece of music continues when it returns.</summary>
    private readonly Dictionary<SoundId, int> nextSections = [];

    private readonly Voice[] voices = new Voice[ISpeaker.Voices];
    private readonly float[] stretch = new float[Samples.Block * 2 * 16];
    private readonly Random random = new(1);
    private double now;
    private Voice? music;
    private float musicPart = 1;

    public SoundPlayer(SoundBank sounds, ISpeaker speaker)
    {
        this.sounds = sounds;
        this.speaker = speaker;
        for (var i = 0; i < voices.Length; i++)
            voices[i] = new Voice(i);
    }

    public bool EffectsOn { get; set; } = true;

    public bool MusicOn { get; set; } = true;

    /// <summary>The current piece of music, or null. A piece that returns later continues from the start of a section.</summary>
    public SoundId? Music { get; set; }

    /// <summary>Silences everything. Set while the application is paused or shows an ad.</summary>
    public bool IsPaused
    {
        get => speaker.IsPaused;
        set => speaker.IsPaused = value;
    }

    /// <summary>Plays the sound once.</summary>
    public void Play(SoundId id)
    {
        if (!EffectsOn || sounds.Find(id) is not { } piece || VoiceFor(id, piece.Recipe, out var alike) is not { } voice)
            return;

        var recording = piece.Recording ?? throw new InvalidOperationException($"The sound {id.Name} has no end: loop it.");
        var variation = piece.Recipe.Variation * (random.NextSingle() * 2 - 1);
        var speed = MathF.Pow(2, variation / 12);
        voice.Begin(id, piece, now, now + piece.Seconds / speed);
        voice.Volume = (1 - 0.1f * MathF.Abs(variation)) * MathF.Pow(InCrowd, alike);
        speaker.Play(voice.Number, id, Samples.Unpack(recording, stretch), voice.Heard = Loudness(voice), speed);
        for (var given = stretch.Length; given < recording.Length; given += stretch.Length)
            speaker.Continue(voice.Number, Samples.Unpack(recording.AsSpan(given), stretch));
    }

    /// <summary>Plays a looping sound until the result is disposed. Callers of the same sound share one voice.</summary>
    public IDisposable Loop(SoundId id)
    {
        var voice = Array.Find(voices, voice => voice.Id == id && voice.Users > 0);
        if (voice == null && sounds.Find(id) is { } piece && (voice = FreeVoice()) != null)
            Perform(voice, id, piece, FadeSeconds);
        return new Use(voice);
    }

    /// <summary>Call once a frame, with the real time since the last one.</summary>
    public void Update(float seconds)
    {
        // Not in the first frame, whose picture needs all cores.
        if (now > 0)
            sounds.Load();
        now += seconds;
        FollowMusic(seconds);
        foreach (var voice in voices)
        {
            if (!voice.IsBusy)
                continue;

            voice.Fade = Math.Clamp(voice.Fade + seconds / voice.FadeSeconds, 0, 1);
            if (now >= voice.Ends || voice is { Fade: 0, FadeSeconds: < 0 })
            {
                speaker.Stop(voice.Number);
                voice.Piece = null;
                continue;
            }

            var loudness = Loudness(voice);
            if (loudness != voice.Heard)
                speaker.SetVolume(voice.Number, voice.Heard = loudness);
            Feed(voice);
        }
    }

    private void FollowMusic(float seconds)
    {
        var wanted = MusicOn ? Music : null;
        if (music != null && music.Id != wanted)
        {
            nextSections[music.Id] = music.Live!.NextSection;
            music.FadeOut(MusicFadeSeconds);
            music = null;
        }

        // Music that is switched on again plays from the start.
        if (!MusicOn)
            nextSections.Clear();

        if (music == null && wanted is { } id && sounds.FindLoaded(id) is { } piece && (music = FreeVoice()) != null)
        {
            Perform(music, id, piece, MusicFadeSeconds, nextSections.GetValueOrDefault(id));
            music.IsMusic = true;
        }

        var isBehind = Array.Exists(voices, static voice => voice is { IsBusy: true, Piece.Recipe.IsJingle: true });
        musicPart += ((isBehind ? BehindJingle : 1) - musicPart) * MathF.Min(seconds * (isBehind ? 10 : 2), 1);
    }

    /// <summary>
    /// A free voice, or else the oldest effect's. A sound that already plays as often as it may takes over its own oldest voice.
    /// Null if the same sound has only just begun, or if loops and jingles take all voices.
    /// </summary>
    private Voice? VoiceFor(SoundId id, Recipe recipe, out int alike)
    {
        alike = 0;
        if (begun.TryGetValue(id, out var last) && now - last < recipe.Gap)
            return null;
        begun[id] = now;

        var oldest = (Voice?)null;
        foreach (var voice in voices)
        {
            if (!voice.IsBusy || voice.Id != id)
                continue;
            alike++;
            if (oldest == null || voice.Began < oldest.Began)
                oldest = voice;
        }

        return alike < recipe.Most ? FreeVoice() ?? OldestVoice() : oldest;
    }

    /// <summary>The voice of the oldest plain effect: loops and jingles aren't cut off for other sounds.</summary>
    private Voice? OldestVoice()
    {
        Voice? oldest = null;
        foreach (var voice in voices)
            if (voice is { Live: null, Piece.Recipe.IsJingle: false } && (oldest == null || voice.Began < oldest.Began))
                oldest = voice;
        return oldest;
    }

    private Voice? FreeVoice() => Array.Find(voices, static voice => !voice.IsBusy);

    /// <summary>Starts a piece that is rendered while it plays.</summary>
    private void Perform(Voice voice, SoundId id, Piece piece, float fadeSeconds, int start = 0)
    {
        voice.Begin(id, piece, now, double.PositiveInfinity);
        voice.Live = piece.Perform(start);
        voice.Fade = 0;
        voice.FadeSeconds = fadeSeconds;
        speaker.Play(voice.Number, id, [], voice.Heard = 0, 1);
    }

    private void Feed(Voice voice)
    {
        for (var i = 0; voice.Live != null && i < MostStretches && speaker.SecondsLeft(voice.Number) < SecondsAhead; i++)
        {
            voice.Live.Play(stretch);
            speaker.Continue(voice.Number, stretch);
        }
    }

    private float Loudness(Voice voice) => voice.Volume * voice.Fade * (voice.IsMusic ? musicPart : EffectsOn ? 1 : 0);

    /// <summary>What one voice of the speaker is doing.</summary>
    private sealed class Voice(int number)
    {
        public readonly int Number = number;
        public SoundId Id;
        public Piece? Piece;
        public double Began, Ends;
        public float Volume, Heard, Fade, FadeSeconds;
        public bool IsMusic;

        /// <summary>Renders an endless sound while it plays; null for a recording.</summary>
        public Performance? Live;

        /// <summary>How many results of <see cref="Loop"/> still keep it playing.</summary>
        public int Users;

        public bool IsBusy => Piece != null;

        public void Begin(SoundId id, Piece piece, double began, double ends)
        {
            Id = id;
            Piece = piece;
            Began = began;
            Ends = ends;
            Volume = 1;
            Fade = 1;
            FadeSeconds = 1;
            IsMusic = false;
            Live = null;
            Users = 0;
        }

        public void FadeOut(float seconds) => FadeSeconds = -seconds;
    }

    private sealed class Use : IDisposable
    {
        private Voice? voice;

        public Use(Voice? voice)
        {
            this.voice = voice;
            if (voice != null)
                voice.Users++;
        }

        public void Dispose()
        {
            if (voice != null && --voice.Users == 0)
                voice.FadeOut(FadeSeconds);
            voice = null;
        }
    }
}
