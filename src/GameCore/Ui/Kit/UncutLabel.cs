namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Keeps its whole width in a crowded row. It stands beside names that players chose, which give way instead.</summary>
public sealed class UncutLabel : Label
{
    protected override float MeasureLeastWidth() => MeasureWidth();
}
