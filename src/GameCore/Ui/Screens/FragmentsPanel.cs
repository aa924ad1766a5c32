namespace Tarrowind.GameCore.Ui.Screens;

/// <summary>Nothing but a stack of pages. It opens with the first one and ends with the last.</summary>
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
