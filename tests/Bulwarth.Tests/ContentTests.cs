using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.View;
using Tarrowind.Bulwarth.Tests.Shell;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Tests;

public class ContentTests
{
    private readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Fact]
    public void Every_drawing_and_every_figure_can_be_drawn()
    {
        library.Art.ReadAll();

        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void Every_castle_has_a_look_of_its_own()
    {
        var all = TestConfiguration.Load().collections;
        foreach (var castle in all.castles)
        {
            var look = new CastleLook(castle.Id);
            var roofs = all.buildings.Where(building => building.castleToUnlock <= castle.Id)
                .Select(building => look.RoofOf((BuildingType)building.Id));
            foreach (var picture in typeof(CastleLook).GetFields().Select(field => field.GetValue(look)).OfType<SpriteId>().Concat(roofs))
                library.Art.Find(picture);
        }

        Assert.Empty(library.Problems.Found);
    }
}
