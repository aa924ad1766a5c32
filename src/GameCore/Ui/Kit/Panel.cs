namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>The wooden frame of a screen, with its title on a ribbon and an optional close button.</summary>
public sealed class Panel : Column
{
    private const float TitleWidth = 150;

    /// <summary>Distance from its edges to the paper.</summary>
    public static readonly Insets Inside = new(16, 17, 16, 16);

    public Panel(Phrase title)
    {
        Background = Sprites.Kit.Panel;
        Padding = new Insets(20, 32, 20, 20);
        IsHitTarget = true;
        Ribbon = Add(new Ribbon(title)
        {
            Floating = true, Anchor = Anchor.Top.Astride, Position = new Vector2(0, -3), MinWidth = TitleWidth,
        });
    }

    public Ribbon Ribbon { get; }

    public RoundButton? CloseButton { get; private init; }

    public Action? OnClose
    {
        init => CloseButton = Add(new RoundButton(Sprites.Icons.Close, value)
        {
            Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-9, -9),
        });
    }

    /// <summary>Keeps a long title between the corners.</summary>
    protected override void OnEnabled() => Ribbon.MaxWidth = Width - 80;
}
