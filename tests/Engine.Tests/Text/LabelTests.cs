using System.Numerics;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;

namespace Tarrowind.Engine.Tests.Text;

/// <summary>Only letters of the fonts that travel with the game: others look different on every machine.</summary>
public class LabelTests
{
    private const string Sentence = "The commandant carries bottles to the archers";

    private readonly HeadlessHost host = new(new Library("none", 2));

    [Fact]
    public void A_label_is_as_large_as_its_text_and_breaks_lines_where_it_is_given_less_room()
    {
        var label = host.Show(new Label(Sentence));
        var natural = label.Size;

        label.Width = natural.X;
        Assert.Equal(natural, label.Size);

        label.Width = natural.X * 0.6f;
        Assert.Equal(natural.Y * 2, label.Height);

        label.MaxLines = 1;
        Assert.Equal(natural.Y, label.Height);
    }

    [Fact]
    public void A_tooltip_grows_with_its_text_up_to_the_width_it_may_have()
    {
        var label = host.Show(new Label("Bow") { MaxWidth = 100 });
        var bow = label.Size;

        label.Text = Sentence;

        Assert.InRange(label.Width, bow.X, 100);
        Assert.InRange(label.Height, bow.Y * 2, bow.Y * 4);
    }
}
