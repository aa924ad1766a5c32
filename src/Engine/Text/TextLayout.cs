using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;
using Tarrowind.Engine.Drawing;

namespace Tarrowind.Engine.Text;

/// <summary>Letters of one colour, ready to be painted.</summary>
/// <param name="Glyphs">Their shapes and places.</param>
/// <param name="Color">Their own, if they don't have that of the label.</param>
/// <param name="HasOutline">Emoji bring their colours along and get none.</param>
internal readonly record struct Letters(SKTextBlob Glyphs, Color? Color, bool HasOutline);

/// <summary>Text in its place: laid out when something about it changes, painted every frame. The origin is its top left corner, y down.</summary>
internal sealed partial class TextLayout
{
    /// <summary>Rounding must not break a line that is exactly as wide as its room.</summary>
    private const float Hair = 0.01f;

    // Layouts are made one at a time on each thread, so they share the buffers that this takes.
    [ThreadStatic] private static TextBlock? sharedBlock;
    [ThreadStatic] private static SKTextBlobBuilder? sharedBuilder;

    private readonly List<Letters> letters = [];
    private readonly List<(Sprite Picture, Rect Place)> pictures = [];

    public IReadOnlyList<Letters> Letters => letters;

    public IReadOnlyList<(Sprite Picture, Rect Place)> Pictures => pictures;

    /// <summary>The widest line and the height of all lines.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Some of the text was left out for want of lines.</summary>
    public bool IsCut { get; private set; }

    /// <param name="text">What is to be seen, in reading order.</param>
    /// <param name="style">Its letters.</param>
    /// <param name="width">Lines break where they would be wider; infinity breaks them only where the text does.</param>
    /// <param name="lines">At most so many; the last one ends in an ellipsis if there is more. 0 for any number.</param>
    /// <param name="align">How the lines stand to each other: 0 left, 1 right.</param>
    public void Build(List<Piece> text, TextStyle style, float width, int lines, float align)
    {
        var block = sharedBlock ??= new TextBlock { FontMapper = Fonts.Mapper, Alignment = TextAlignment.Left };
        block.Clear();
        block.MaxWidth = float.IsFinite(width) ? MathF.Max(width, 0) + style.Spacing + Hair : null;
        block.MaxLines = lines > 0 ? lines : null;
        foreach (var piece in text)
            block.AddText(piece.Text, piece);
        block.Layout();
        Take(block, style, align);
    }

    private void Take(TextBlock block, TextStyle style, float align)
    {
        var widest = 0f;
        for (var i = 0; i < block.Lines.Count; i++)
            widest = MathF.Max(widest, block.Lines[i].Width - style.Spacing);
        var pitch = style.Size * style.LineSpacing;
        Size = new Vector2(widest, pitch * Math.Max(block.Lines.Count, 1));
        IsCut = block.MeasuredLength < block.Length;

        foreach (var old in letters)
            old.Glyphs.Dispose();
        letters.Clear();
        pictures.Clear();
        var builder = sharedBuilder ??= new SKTextBlobBuilder();
        var next = default(Letters);
        var count = 0;

        // Lines keep their distance whatever fonts stand in them, and capital letters stand in the middle of their line.
        var baseline = (pitch + Fonts.CapitalHeight * style.Size) / 2;
        for (var i = 0; i < block.Lines.Count; i++, baseline += pitch)
        {
            var line = block.Lines[i];
            var move = new SKPoint((widest - line.Width + style.Spacing) * align, baseline - line.YCoord - line.BaseLine);
            for (var j = 0; j < line.Runs.Count; j++)
            {
                var run = line.Runs[j];
                var piece = (Piece)run.Style;
                if (piece.Room is { } room && run.RunKind != FontRunKind.Ellipsis)
                {
                    if (piece.Picture is { } picture)
                        pictures.Add((picture, new Rect(run.XCoord + move.X, Middle(baseline) - room.Y / 2, room.X, room.Y)));
                    continue;
                }

                if (run.Glyphs.Length == 0)
                    continue;
                var kind = new Letters(null!, piece.Color, !Fonts.IsColored(run.Typeface));
                if (count > 0 && kind != next)
                    Finish();
                next = kind;
                count++;
                var places = run.GlyphPositions.AsSpan();
                for (var k = 0; k < places.Length; k++)
                    places[k] += move;
                builder.AddPositionedRun(run.Glyphs.AsSpan(), Fonts.Get(run.Typeface, style.Size), places);
            }
        }

        if (count > 0)
            Finish();

        float Middle(float baseline) => baseline - Fonts.CapitalHeight * style.Size / 2;

        void Finish()
        {
            letters.Add(next with { Glyphs = builder.Build()! });
            count = 0;
        }
    }
}
