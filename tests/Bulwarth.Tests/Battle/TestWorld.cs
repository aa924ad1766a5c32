/*
 * Fetches an entity that a test expects to be unique, and fails the test if there are none or
 * several.
 */
namespace Tarrowind.Bulwarth.Tests.Battle;

internal static class TestWorld
{
    /// <summary>The only entity with this component.</summary>
    public static Entity Only<T>(this BattleWorld world) where T : struct
    {
        Filter found = world.Filter<T>();
        Assert.Equal(1, found.Count);
        return found.First;
    }
}
