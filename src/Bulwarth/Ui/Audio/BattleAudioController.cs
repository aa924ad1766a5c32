namespace Tarrowind.Bulwarth.Audio;

/// <summary>Ends the music with the battle.</summary>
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
