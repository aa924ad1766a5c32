/*
 * Checks how badges and badge levels are read from JSON and written back, with the expected text
 * spelled out because the order and names of the members matter.
 */
namespace Tarrowind.GameCore.Tests.Frame;

public class BadgeTests
{
    // Saves and servers keep players' badges in this format.
    [Theory]
    [InlineData("""{"tp":1,"lvl":3}""", """{"tp":1,"lvl":3,"crrntprgrss":0}""", true)]
    [InlineData("""{"tp":2,"lvl":0,"crrntprgrss":7.5}""", """{"tp":2,"lvl":0,"crrntprgrss":7.5}""", false)]
    public void Remembers_how_far_a_player_has_come(string stored, string expected, bool isAchieved)
    {
        var badge = new PlayerBadge("archer", JSONNode.Parse(stored));

        Assert.Equal((expected, isAchieved), (badge.ToJson().ToString(), badge.Achieved));
    }

    [Fact]
    public void A_clans_badge_is_written_without_its_progress()
    {
        var badge = new ClanBadge("owls");

        // The progress of 7 is ignored on reading too, so CurrentProgressValue stays 0.
        badge.FromJson(JSONNode.Parse("""{"tp":1,"lvl":3,"crrntprgrss":7}"""));

        Assert.Equal(("""{"tp":1,"lvl":3}""", 0), (badge.ToJson().ToString(), badge.CurrentProgressValue));
    }

    [Fact]
    public void A_player_wears_the_badge_that_was_named_last_or_none()
    {
        var badge = new ActiveBadge(JSONNode.Parse("""{"id":null}"""));
        Assert.Equal("""{"id":"","level":0}""", badge.ToJson().ToString());

        badge.FromJson(JSONNode.Parse("""{"id":"crown","level":2}"""));
        // A JSON null leaves the badge as it was, while a null id inside an object, as above,
        // gives an empty id and level 0.
        badge.FromJson(JSONNode.Null());
        Assert.Equal(("crown", 2), (badge.Id, badge.Level));
    }

    [Fact]
    public void A_server_changes_only_what_it_names_of_a_level()
    {
        var level = new BadgeLevelData { ValueUnitKey = "PLURAL_DAYS", UpgradeValue = 30, Price = 10 };

        // An explicit null counts as not named: the price becomes 50, but UpgradeValue stays 30.
        Assert.Equal(level with { Price = 50 }, level.ApplyJson(JSONNode.Parse("""{"price":50,"upgrade_value":null}""")));
    }
}
