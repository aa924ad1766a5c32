namespace Tarrowind.Bulwarth.Audio;

/// <summary>Plays the music of a scene, if the player has music switched on.</summary>
public class AudioController(SoundId mainTheme) : Component
{
    private SettingsFeature settings = null!;

    protected override void OnCreated() => settings = KRGC.Features.Settings();

    protected override void OnFirstFrame()
    {
        settings.OnMusicChanged += UpdateMusic;
        UpdateMusic(true);
    }

    protected override void OnDestroyed()
    {
        settings.OnMusicChanged -= UpdateMusic;
        Stop();
    }

    /// <summary>Stops the music until the player turns it off and on again.</summary>
    protected void Stop()
    {
        // The next scene may have started its own music.
        if (Stage.Sound.Music == mainTheme)
            Stage.Sound.Music = null;
    }

    private void UpdateMusic(bool value)
    {
        if (value)
            Stage.Sound.Music = mainTheme;
    }
}
