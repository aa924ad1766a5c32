/*
 * Renders sound faster than real time, without a sound device, and measures the result. A
 * SoundPlayer writes its voices to a Mixer, which adds them up block by block and passes each
 * block to its LoudnessMeter. Alone plays a single sound this way. Listen runs a scene in a
 * HeadlessHost and, after each frame, hands the sounds and music that the scene asked for to a
 * second player. Each measurement has its own Mixer, so no loudness carries over to the next row.
 */
using Tarrowind.Engine.Sound;
using Tarrowind.Gallery;
using Tarrowind.Gallery.Battle;
using Tarrowind.Gallery.City;

namespace Tarrowind.Bench;

/// <summary>
/// Measures how loud each sound is by itself, and the mix of music and sounds in battles, on the result page and in town.
/// </summary>
internal static class SoundLevels
{
    private const float FrameSeconds = 1 / 60f;

    public static void Measure(Table table)
    {
        var library = new Library(Library.Folder, DeviceScreen.SmallestStep);
        library.Sounds.Load().GetAwaiter().GetResult();
        foreach (var sound in library.Sounds.All)
            table.Add(sound.Name, Describe(Alone(library.Sounds, sound)));
        foreach (var wave in BattleFrames.Waves)
            table.Add($"battle of wave {wave}", Describe(Battle(library, wave)));
        table.Add("result page", Describe(Results(library)));
        table.Add("first half-minute in town", Describe(Town(library)));
    }

    private static string Describe(LoudnessMeter meter) =>
        $"{meter.Loudness,6:0.0} LUFS, at most {meter.Loudest,6:0.0}, peak {meter.Peak:0.00}";

    /// <summary>
    /// Plays an endless sound as music for a minute, and any other once, with five seconds to be
    /// heard. Whatever lasts longer is cut off.
    /// </summary>
    private static LoudnessMeter Alone(SoundBank sounds, SoundId sound)
    {
        var mixer = new Mixer();
        var isEndless = sounds.IsEndless(sound);
        var player = new SoundPlayer(sounds, mixer) { Music = isEndless ? sound : null };
        if (!isEndless)
            player.Play(sound);
        for (var seconds = 0f; seconds < (isEndless ? 60 : 5); seconds += FrameSeconds)
        {
            player.Update(FrameSeconds);
            mixer.Mix(FrameSeconds);
        }

        return mixer.Meter;
    }

    private static LoudnessMeter Battle(Library library, int wave)
    {
        var battle = new CrowdedBattleScene(wave);
        return Listen(library, battle, seconds: 60, host => battle.PlaySteps(host), battle.GoOn);
    }

    private static LoudnessMeter Town(Library library) => Listen(library, new CityScene(), seconds: 30);

    private static LoudnessMeter Results(Library library)
    {
        var end = new BattleScreensScene();
        return Listen(library, end, seconds: 30, begin: host =>
        {
            // Clicks through the steps before the named one, half a second each, to get the page
            // ready. Listen doesn't measure this part. If no step had that name, all of them would
            // run.
            foreach (var step in end.Steps.TakeWhile(static step => step.Name != "see what there is besides"))
            {
                step.Do?.Invoke();
                host.Run(0.5f);
            }
        });
    }

    /// <summary>Runs a scene silently, and measures the music and sounds that it would play, except looped effects.</summary>
    private static LoudnessMeter Listen(
        Library library, GalleryScene scene, float seconds, Action<HeadlessHost>? begin = null, Action? goOn = null)
    {
        var host = new HeadlessHost(library);
        var mixer = new Mixer();
        var player = new SoundPlayer(library.Sounds, mixer);
        host.Show(scene);
        begin?.Invoke(host);
        // Skips what was played while the scene was being prepared. If that was 12 sounds, the
        // first one measured has index 12.
        var heard = host.Speaker.Played.Count;
        for (var left = seconds; left > 0; left -= FrameSeconds)
        {
            goOn?.Invoke();
            host.NextFrame();
            // A frame can add several sounds, so this catches up with the end of the list. Endless
            // ones are left out, and music is taken from the stage below.
            for (; heard < host.Speaker.Played.Count; heard++)
                if (!library.Sounds.IsEndless(host.Speaker.Played[heard]))
                    player.Play(host.Speaker.Played[heard]);
            player.Music = host.Stage.Sound.Music;
            player.Update(FrameSeconds);
            mixer.Mix(FrameSeconds);
        }

        host.Close();
        return mixer.Meter;
    }

    /// <summary>Mixes the voices as the sound device does.</summary>
    private sealed class Mixer : ISpeaker
    {
        private const int Rate = 44100;

        /// <summary>
        /// Samples holds left and right values in turn. At is the position in pairs, with a
        /// fraction, because a voice may play at a speed other than 1.
        /// </summary>
        private readonly (List<float> Samples, float Volume, float Speed, double At)[] voices =
            [.. Enumerable.Range(0, ISpeaker.Voices).Select(static _ => (new List<float>(), 0f, 1f, 0d))];

        public LoudnessMeter Meter { get; } = new();

        public bool IsPaused { get; set; }

        public void Play(int voice, SoundId sound, ReadOnlySpan<float> samples, float volume, float speed)
        {
            // Drops what is left of the voice's former sound, as Continue only appends.
            Stop(voice);
            voices[voice].Volume = volume;
            voices[voice].Speed = speed;
            Continue(voice, samples);
        }

        public void Continue(int voice, ReadOnlySpan<float> samples) => voices[voice].Samples.AddRange(samples);

        /// <summary>
        /// Two samples make one pair, so 88,200 samples with At at 11,025 leave 33,075 pairs, or
        /// 0.75 seconds at speed 1.
        /// </summary>
        public float SecondsLeft(int voice) => (voices[voice].Samples.Count / 2 - (float)voices[voice].At) / Rate;

        public void SetVolume(int voice, float volume) => voices[voice].Volume = volume;

        public void Stop(int voice)
        {
            voices[voice].Samples.Clear();
            voices[voice].At = 0;
        }

        public void Mix(float seconds)
        {
            // A sixtieth of a second makes 735 pairs, so 1470 values.
            var mixed = new float[(int)(seconds * Rate) * 2];
            // Goes by reference, because the new position has to be stored in the array.
            foreach (ref var voice in voices.AsSpan())
            {
                // Takes the nearest earlier pair: at speed 1.5, pairs 0, 1, 3 and 4. A voice that
                // runs out adds nothing to the rest of the block.
                for (var i = 0; i < mixed.Length && (int)voice.At * 2 + 1 < voice.Samples.Count; i += 2, voice.At += voice.Speed)
                {
                    mixed[i] += voice.Samples[(int)voice.At * 2] * voice.Volume * ISpeaker.Gain;
                    mixed[i + 1] += voice.Samples[(int)voice.At * 2 + 1] * voice.Volume * ISpeaker.Gain;
                }

                // A fast voice can step past its end. With 10 pairs at speed 3, At stops at 12,
                // but only 20 samples can be removed.
                voice.Samples.RemoveRange(0, Math.Min((int)voice.At * 2, voice.Samples.Count));
                // Keeps the fraction, so that the next block goes on exactly where this one ended:
                // 1102.5 becomes 0.5.
                voice.At -= (int)voice.At;
            }

            // The meter hears the sum of all voices only after the limiter, and also hears silent
            // blocks.
            Limiter.Soften(mixed);
            Meter.Hear(mixed);
        }
    }
}
