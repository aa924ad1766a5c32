using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Sound;

/// <summary>
/// Plays through the system's sound device. Without one the game goes on in silence. At first it is paused, as opening the
/// device takes time that belongs to the first picture.
/// </summary>
public sealed unsafe class SdlSpeaker : ISpeaker, IDisposable
{
    private const int Rate = 44100, BytesPerSecond = Rate * 2 * sizeof(float);

    /// <summary>Made before the system's sound is started, so that they outlive each end of it.</summary>
    private readonly SDL_AudioStream*[] voices = new SDL_AudioStream*[ISpeaker.Voices];

    /// <summary>Closed during a pause: a device that only rests still keeps the processor awake.</summary>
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
                // A lost device is still to be told of with the next events. After the end of the sound that would crash.
                SDL_PumpEvents();
                // A sound server that was started again is only found by who asks anew.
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

    /// <summary>Called on the device's own thread with the sum of all voices, before it cuts off what is too loud.</summary>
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
