/*
 * Builds a scrolling list with a column for each member of the cast: a heading, then rows of cells
 * that loop its clips and show its further skins. The cast table drives both the list and the
 * steps, which find a column by its name. The list is built in OnCreated and the steps are
 * registered before that, so they read the view only when they run.
 */
using Tarrowind.Engine.Figures;

namespace Tarrowind.Gallery.Basics;

/// <summary>The figures of the battlefield, playing each of their clips.</summary>
public sealed class FiguresScene : GalleryScene
{
    /// <summary>
    /// Room is the space of one cell; its width also decides how many cells go into a row. Names
    /// must be unique, as the steps search by them.
    /// </summary>
    private static readonly (string Name, FigureId Id, Vector2 Room)[] cast =
    [
        ("Commandant", Figures.Commandant, new(64, 66)),
        ("Archer", Figures.Archer, new(64, 62)),
        ("Thrower", Figures.Thrower, new(64, 62)),
        ("Magician", Figures.Magician, new(64, 64)),
        ("Grunt", Figures.Grunt, new(80, 62)),
        ("Runner", Figures.Runner, new(80, 62)),
        ("Brute", Figures.Brute, new(90, 70)),
        ("Shooter", Figures.Shooter, new(80, 64)),
        ("Boss", Figures.Boss, new(158, 112)),
    ];

    private ScrollView view = null!;

    public FiguresScene()
    {
        // The first member is at the top already and needs no step.
        foreach (var (name, _, _) in cast.Skip(1))
            Step($"down to the {name.ToLowerInvariant()}", () => view.Reveal(view.All<Widget>().First(row => row.Name == name)));
        Check("no figure misses anything", () => !Stage.Library.Problems.Found.Any(problem => problem.StartsWith("figures/")));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Leaves out the padding of 10 on both sides.
        var room = Extent.X - 20;
        view = Show(new ScrollView
        {
            Anchor = Anchor.Fill,
            Vertical = true,
            Content = new Column
            {
                Anchor = Anchor.Top,
                Padding = new Insets(10, 10, 10, 10),
                Spacing = 6,
                Children = [.. cast.Select(member => Show(member.Name, member.Id, member.Room, room))],
            },
        });
    }

    protected override void Draw(Painter painter) => painter.Fill(Visible, Theme.Paper);

    private Column Show(string name, FigureId id, Vector2 size, float room)
    {
        // Clips are shown without a skin being set, and the first skin gets no cell of its own.
        var puppets = Stage.Library.Puppets;
        List<Widget> cells =
        [
            .. puppets.ClipsOf(id).Select(clip => Cell(new Figure(id), clip, clip, size)),
            .. puppets.SkinsOf(id).Skip(1).Select(skin => Cell(new Figure(id) { Skin = skin }, "idle", $"skin {skin}", size)),
        ];
        if (id == Figures.Commandant)
            cells.Add(Cell(Carrying(new Figure(id)), "run_2", "carrying", size));

        // Taking off 0.6 reserves space for the death cell, which is 1.6 times as wide. With a
        // room of 620 and cells of 64, 9.69 - 0.6 is cut to 9 cells. The room must hold at least
        // 1.6 cells, since Chunk rejects a size of 0.
        var rows = cells.Chunk((int)(room / size.X - 0.6f)).Select(static row => new Row { Children = row });
        return new Column { Name = name, Children = [new Label(name) { Style = Theme.Heading }, .. rows] };
    }

    private static Figure Carrying(Figure commandant)
    {
        Hold("item_2_1", Sprites.Battle.Items.Arrows);
        Hold("item_2_2", Sprites.Battle.Items.Water);
        return commandant;

        // As a child of the bone, the item follows the hand through the clip.
        void Hold(string hand, SpriteId item) =>
            commandant.Bone(hand).Add(new Picture(item) { StandsOnOrigin = true, Scale = new Vector2(0.6f) });
    }

    private static Widget Cell(Figure figure, string clip, string words, Vector2 size)
    {
        // A dying figure falls over to the left.
        var room = clip == "death" ? size with { X = size.X * 1.6f } : size;
        // Keeps the figure half a normal width from the right edge, so the extra space of a death
        // lies on its left: 64 grows to 102.4, and the figure stands at 70.4.
        figure.Position = new Vector2(room.X - size.X / 2, 14);
        figure.Play(clip, loop: true);
        // Moves the label by half the extra width, 19.2 in that example, which puts it under the
        // figure again.
        var label = new Label(words)
        {
            Style = Theme.Note, Anchor = Anchor.Bottom, Position = new Vector2((room.X - size.X) / 2, 0),
        };
        return new Widget { Size = room, Children = [figure, label] };
    }
}
