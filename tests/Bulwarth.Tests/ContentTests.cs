using Tarrowind.Bulwarth.SceneManagment;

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

            var world = new WorldManagers(config) { Battles = { Castle = castle.Id } };
            new HeadlessHost(library).Show(new Game(new CityView(world, () => { })));
        }

        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void The_lessons_name_only_anchors_actions_and_texts_that_exist()
    {
        EnterBattleAndCity(TutorialConfig.LoadBuiltIn());

        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void Every_unknown_name_in_the_lessons_is_reported()
    {
        EnterBattleAndCity(TutorialConfig.Parse("""
            { "tutorials": [{ "id": "a", "name": "moat", "steps": [
              { "order": 0, "key": "TUTOR_MOAT", "anchor": "MoatPanel" },
              { "order": 1, "key": "TUTOR_RED", "city": true, "anchor": "CityPanel", "actions": ["StartBattle", "Swim"] },
              { "order": 2, "key": "TUTOR_RED", "city": true, "anchor": "BattlePanel" } ] }] }
            """));

        Assert.Equal(
        [
            "config/tutorial.json: moat, step 0: there is no text TUTOR_MOAT",
            "config/tutorial.json: moat, step 0: there is no anchor MoatPanel in the battle",
            "config/tutorial.json: moat, step 1: there is no action Swim on CityPanel",
            "config/tutorial.json: moat, step 2: there is no anchor BattlePanel in the city",
        ], library.Problems.Found);
    }

    private void EnterBattleAndCity(TutorialConfig lessons)
    {
        var world = new WorldManagers(TestConfiguration.Load(), lessons: lessons);
        foreach (var beginsInBattle in (bool[])[true, false])
            new HeadlessHost(library).Show(new Game(Scenes.Loader(new WorldSceneLoadParameters(world, beginsInBattle))));
    }
}
