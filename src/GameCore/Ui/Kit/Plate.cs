using System.Diagnostics.CodeAnalysis;
using Tarrowind.GameCore.Features.DropItemSystem;
using Tarrowind.GameCore.Features.DropItemSystem.Fx;

namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Shows how much the player has of something, with an optional button to get more.</summary>
public sealed class Plate : Row
{
    private const float IconEnd = 29;

    public Plate(SpriteId icon)
    {
        Background = Sprites.Kit.Plate;
        Padding = new Insets(IconEnd, 0, 10, 0);
        Width = 86;
        Icon = Add(new Picture(icon)
        {
            Floating = true, Width = 35, Anchor = Anchor.Left.Astride, Position = new Vector2(11, 0),
        });
        Add(Letters);
    }

    /// <summary>The picture that overlaps the plate's left end.</summary>
    public Picture Icon { get; }

    /// <summary>Makes the icon the target of flying items.</summary>
    [DisallowNull]
    public DropItemReceiver? Receiver
    {
        get;
        set
        {
            field = Icon.AddComponent(value);
            Icon.AddComponent(new DropReceiveScaleFx());
        }
    }

    public TextLine Letters { get; } = new(Theme.Bright(14.5f) with { OutlineWidth = 1.1f, Drop = 0 });

    public Phrase Amount
    {
        get => Letters.Text;
        set => Letters.Text = value;
    }

    public Action? GetMore
    {
        init
        {
            Width = 112;
            Padding = new Insets(IconEnd, 0, 26, 0);
            Add(new RoundButton(Sprites.Icons.Plus, value)
            {
                Look = ButtonLook.SmallRoundGo, Floating = true, Anchor = Anchor.Right.Astride,
                Position = new Vector2(-11, 0),
            });
        }
    }
}
