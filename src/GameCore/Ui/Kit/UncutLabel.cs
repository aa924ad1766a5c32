namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>
/// Keeps its whole width in a crowded row. For text beside names that players have chosen, which give way instead.
/// </summary>
public sealed class UncutLabel : Label
{
    protected override float MeasureLeastWidth() => MeasureWidth();
}
