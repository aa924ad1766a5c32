namespace Tarrowind.Bulwarth.Audio;

/// <summary>Stops the music when the battle is won or lost.</summary>
public sealed class BattleAudioController(SoundId mainTheme, IBattleState battleState) : AudioController(mainTheme)
{
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Bind(battleState.BattleWon, OnBattleEnd);
        Bind(battleState.BattleDefeated, OnBattleEnd);
    }

    private void OnBattleEnd(bool ended)
    {
        if (ended)
            Stop();
    }
}
