/*
 * Shows the player's gold on a small plate, written out as a full number instead of a shortened
 * one. Show may be called as often as needed, since it rewrites the text only when the amount has
 * changed.
 */
using System.Globalization;
using System.Numerics;
using Tarrowind.Bulwarth.Model;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The player's gold, to the last piece.</summary>
public sealed class CurrencyTextView : Widget
{
    private readonly TextLine amount = new(Theme.Bright(13) with { Drop = 0 })
    {
        Anchor = Anchor.Right, Position = new Vector2(-7, 0), Width = 40, Align = Align.Right,
    };

    /// <summary>
    /// Starts at -1 so that the first Show writes its text even for 0 gold.
    /// </summary>
    private CurrencyAmount shown = -1;

    public CurrencyTextView()
    {
        Size = new Vector2(70, 26);
        Children =
        [
            new Picture(Sprites.Battle.Hud.Plate) { Anchor = Anchor.Right, Width = 63 },
            amount,
            new Picture(Sprites.Battle.Hud.Coin) { Anchor = Anchor.Left.Astride, Position = new Vector2(11, 0) },
        ];
    }

    public void Show(CurrencyAmount money)
    {
        if (money == shown)
            return;
        shown = money;
        // The invariant culture keeps the number's format the same whatever the language of the
        // device.
        amount.Text = ((double)money).ToString(CultureInfo.InvariantCulture);
    }
}
