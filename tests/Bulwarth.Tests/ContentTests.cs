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
    public void Every_castle_and_its_town_have_a_look_of_their_own()
    {
        var config = TestConfiguration.Load();
        var all = config.collections;
        foreach (var castle in all.castles)
        {
            var look = new CastleLook(castle.Id);
            var roofs = all.buildings.Where(building => building.castleToUnlock <= castle.Id)
                .Select(building => look.RoofOf((BuildingType)building.Id));
            var pictures = typeof(CastleLook).GetFields().Select(field => field.GetValue(look)).OfType<SpriteId>();
            foreach (var picture in pictures.Concat(roofs))
                library.Art.Find(picture);

            var save = new BattleSaveState { Castle = castle.Id };
            new HeadlessHost(library).Show(new Game(new CityView(new WorldManagers(config, save), () => { })));
        }

        Assert.Empty(library.Problems.Found);
    }
}
