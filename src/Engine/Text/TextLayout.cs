using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>Letters in their places, laid out once and painted every frame.</summary>
internal sealed class TextLayout
{
    /// <summary>Rounding must not break a line that is exactly as wide as its room.</summary>
    private const float Slack = 0.01f;

    // Layouts are made one at a time on each thread, and a block keeps its buffers.
    [ThreadStatic] private static TextBlock? sharedBlock;
    [ThreadStatic] private static SKTextBlobBuilder? sharedBuilder;

    /// <summary>Null when there is nothing to see.</summary>
    public SKTextBlob? Letters { get; private set; }

    /// <summary>The widest line and the height of all lines.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Some of the text was left out for want of lines.</summary>
    public bool IsCut { get; private set; }

    /// <param name="text">What is to be seen.</param>
    /// <param name="style">Its letters.</param>
    /// <param name="width">Lines break where they would be wider; infinity breaks them only where the text does.</param>
    /// <param name="lines">At most so many; the last one ends in an ellipsis if there is more. 0 for any number.</param>
    /// <param name="align">How the lines stand to each other: 0 left, 1 right.</param>
    public void Build(string text, TextStyle style, float width, int lines, float align)
    {
        var block = sharedBlock ??= new TextBlock { FontMapper = Fonts.Mapper };
        var builder = sharedBuilder ??= new SKTextBlobBuilder();
        Letters?.Dispose();
        Letters = null;

        block.Clear();
        block.MaxWidth = float.IsFinite(width) ? MathF.Max(width, 0) + Slack : null;
        block.MaxLines = lines > 0 ? lines : null;
        block.Alignment = TextAlignment.Left;
        block.BaseDirection = TextDirection.Auto;
        block.AddText(text, Fonts.For(style.Size, style.Weight));
        block.Layout();

        var widest = 0f;
        for (var i = 0; i < block.Lines.Count; i++)
            widest = MathF.Max(widest, block.Lines[i].Width);
        var pitch = style.Size * style.LineSpacing;
        Size = new Vector2(widest, pitch * Math.Max(block.Lines.Count, 1));
        IsCut = block.MeasuredLength < block.Length;

        // Lines keep their distance whatever fonts stand in them, and capital letters stand in the middle of their line.
        var capitals = Fonts.CapitalHeight * style.Size;
        var any = false;
        for (var i = 0; i < block.Lines.Count; i++)
        {
            var line = block.Lines[i];
            var move = new SKPoint((widest - line.Width) * align, pitch * i + (pitch + capitals) / 2 - line.YCoord - line.BaseLine);
            for (var j = 0; j < line.Runs.Count; j++)
            {
                var run = line.Runs[j];
                if (run.Glyphs.Length == 0)
                    continue;
                var places = run.GlyphPositions.AsSpan();
                for (var k = 0; k < places.Length; k++)
                    places[k] += move;
                builder.AddPositionedRun(run.Glyphs.AsSpan(), Fonts.Get(run.Typeface, run.Style.FontSize), places);
                any = true;
            }
        }

        if (any)
            Letters = builder.Build();
    }
}
