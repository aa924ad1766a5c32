/*
 * Kills a saving game again and again on the same files, and checks that each start finds a save
 * no older than the last finished and no newer than the last begun one.
 */
namespace Tarrowind.GameCore.Tests.Save;

public class KilledGameTests
{
    [Theory]
    [InlineData(3)]
    [InlineData(500, Explicit = true)]
    public async Task A_game_that_is_killed_while_it_saves_goes_on_with_its_last_save_or_the_one_before(int times)
    {
        var files = DataFolder.Temporary();
        var begun = 0;
        var done = 0;
        for (; times > 0; times--)
        {
            using var game = KilledGame.Start(files);
            var found = NumberIn(await game.StandardOutput.ReadLineAsync());
            Assert.InRange(found, done, begun);
            // What was found once must not be lost later.
            done = found;

            for (var steps = times % 8; steps > 0; steps--)
                Follow(await game.StandardOutput.ReadLineAsync());
            await Task.Delay(Random.Shared.Next(15));
            game.Kill();
            // Lines printed before the kill are still in the pipe and count.
            while (await game.StandardOutput.ReadLineAsync() is { } line)
                Follow(line);
        }

        Assert.True(done > 0);

        void Follow(string? line) => (line!.StartsWith("done") ? ref done : ref begun) = NumberIn(line);
    }

    private static int NumberIn(string? line) => int.Parse(line!.Split(' ')[1]);
}
