namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>A panel that is only a stack of pages. It opens with the first one and closes with the last.</summary>
public sealed class FragmentsPanel : CorePanel
{
    public FragmentsPanel() : this(new FragmentsController()) { }

    private FragmentsPanel(FragmentsController fragments) : base(fragments)
    {
        Fragments = fragments;
        fragments.Closed += Hided;
    }

    public bool IsEmpty => Fragments.FragmentsCount == 0;

    protected override FragmentsController Fragments { get; }

    public override void Close() => Fragments.CloseAll();
}
