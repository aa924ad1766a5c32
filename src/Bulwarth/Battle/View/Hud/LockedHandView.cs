namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The hand that the commandant cannot use yet.</summary>
public sealed class LockedHandView : ButtonView
{
    public LockedHandView(int unlockWave) : base(Sprites.Battle.Hud.HandLocked) => Clicked += () => TellLocked(unlockWave);
}
