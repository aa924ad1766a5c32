using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Sound;

/// <summary>
/// Plays through the system's sound device, or stays silent if there is none. It starts paused, because opening the device
/// would delay the first picture.
/// </summary>
public sealed unsafe class SdlSpeaker : ISpeaker, IDisposable
{
    private const int Rate = 44100, BytesPerSecond = Rate * 2 * sizeof(float);

    /// <summary>Created before SDL's audio starts, so that they survive each time it shuts down.</summary>
    private readonly SDL_AudioStream*[] voices = new SDL_AudioStream*[ISpeaker.Voices];

    /// <summary>Null during a pause, as even a paused device keeps the processor awake.</summary>
    private SDL_AudioDeviceID? device;

    public SdlSpeaker()
    {
        var format = new SDL_AudioSpec { freq = Rate, channels = 2, format = SDL_AUDIO_F32 };
        for (var i = 0; i < voices.Length; i++)
            voices[i] = SDL_CreateAudioStream(&format, null);
    }

    public bool IsPaused
    {
        get => device == null;
        set
        {
            if (value == IsPaused)
                return;
            if (device is { } open)
            {
                SDL_CloseAudioDevice(open);
                // Handles a pending event about a lost device. Handling it after SDL's audio has shut down would crash.
                SDL_PumpEvents();
                // SDL finds a restarted sound server only after a fresh init.
                SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
                device = null;
                return;
            }

            device = Open();
            SDL_SetAudioPostmixCallback(device.Value, &Soften, 0);
            foreach (var voice in voices)
                SDL_BindAudioStream(device.Value, voice);
        }
    }

    public void Play(int voice, SoundId sound, ReadOnlySpan<float> samples, float volume, float speed)
    {
        Stop(voice);
        SetVolume(voice, volume);
        SDL_SetAudioStreamFrequencyRatio(voices[voice], speed);
        Continue(voice, samples);
    }

    public void Continue(int voice, ReadOnlySpan<float> samples)
    {
        fixed (float* first = samples)
            SDL_PutAudioStreamData(voices[voice], (IntPtr)first, samples.Length * sizeof(float));
    }

    public float SecondsLeft(int voice) => SDL_GetAudioStreamQueued(voices[voice]) / (float)BytesPerSecond;

    public void SetVolume(int voice, float volume) => SDL_SetAudioStreamGain(voices[voice], volume * ISpeaker.Gain);

    public void Stop(int voice) => SDL_ClearAudioStream(voices[voice]);

    public void Dispose()
    {
        IsPaused = true;
        foreach (var voice in voices)
            SDL_DestroyAudioStream(voice);
    }

    /// <summary>Called on the audio thread with the mix of all voices, before it is clipped.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Soften(IntPtr data, SDL_AudioSpec* format, float* samples, int bytes) =>
        Limiter.Soften(new Span<float>(samples, bytes / sizeof(float)));

    private static SDL_AudioDeviceID Open()
    {
        var found = TryOpen();
        if (found != 0)
            return found;

        Log.Info($"There is no sound device, so the game is silent: {SDL_GetError()}");
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        found = TryOpen();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        return found;
    }

    private static SDL_AudioDeviceID TryOpen() => SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
        ? SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) : 0;
}
