using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A short text about whatever its tip points at.</summary>
public sealed class Tooltip : Row
{
    private const float MaxTextWidth = 220, SecondsToRead = 2;

    private static readonly TextStyle letters = new(12, Weight.Black) { Color = Theme.Ink };

    private readonly Picture tip;

    public Tooltip(Phrase text)
    {
        Background = Sprites.Kit.Tooltip;
        Padding = new Insets(12, 6, 12, 6);
        Spacing = 4;
        MinHeight = 32;
        // Overlaps the lower rim, so that one outline runs around both.
        tip = Add(new Picture(Sprites.Kit.TooltipTip) { Floating = true, Position = new Vector2(0, 3) });
        TipAt = 0.5f;
        Words = Add(new Label(text) { Style = letters, Align = Align.Center, MaxWidth = MaxTextWidth });
    }

    public Label Words { get; }

    /// <summary>Says when something will be unlocked. Hidden until <see cref="Appear"/> is called.</summary>
    public static Tooltip Locked(int untilWave) =>
        new(Texts.LockedUntil(untilWave)) { Icon = Sprites.Icons.Lock, Active = false };

    /// <summary>Shown before the text.</summary>
    public SpriteId Icon
    {
        init
        {
            Padding = Padding with { Left = 6 };
            Add(new Picture(value) { Width = 24 }).SiblingIndex = 1;
        }
    }

    /// <summary>Position of the tip on the lower edge, from 0, the left end, to 1.</summary>
    public float TipAt
    {
        get => tip.Anchor.Min.X;
        set => tip.Anchor = new Anchor(new Vector2(value, 0), new Vector2(value, 0), new Vector2(0.5f, 1));
    }

    /// <summary>Moves the tip to the left side, for a tooltip to the right of its target instead of above it.</summary>
    public void PointLeft()
    {
        tip.Anchor = Anchor.Left with { Pivot = new Vector2(0.5f, 1) };
        tip.Position = new Vector2(3, 0);
        tip.Rotation = -90;
    }

    /// <summary>Pops up, then hides after two seconds or when the next tooltip appears.</summary>
    public void Appear()
    {
        HideAll(Stage);
        this.KillTweens();
        Active = true;
        Scale = new Vector2(0.7f);
        this.ScaleTo(1, 0.2f).With(Ease.OutBack);
        this.Later(SecondsToRead, () => Active = false);
    }

    /// <summary>Hides all tooltips, so that they don't cover what comes next.</summary>
    public static void HideAll(Stage stage)
    {
        foreach (var shown in stage.Root.All<Tooltip>().ToArray())
            shown.Active = false;
    }
}
