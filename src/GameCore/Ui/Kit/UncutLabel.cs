namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>
/// Keeps its whole width in a crowded row. For text beside a player's name: the name gets less room instead.
/// </summary>
public sealed class UncutLabel : Label
{
    protected override float MeasureLeastWidth() => MeasureWidth();
}
