using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Tests;

public class ContentTests
{
    [Fact]
    public void Every_drawing_and_every_figure_can_be_drawn()
    {
        var library = new Library(Library.Folder, DeviceScreen.SmallestStep);

        library.Art.ReadAll();

        Assert.Empty(library.Problems.Found);
    }
}
