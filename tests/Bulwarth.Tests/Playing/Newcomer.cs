using Tarrowind.Content;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Text;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Somebody who plays the game for the first time: he looks at the screen, decides, and taps.</summary>
public sealed class Newcomer(HeadlessHost host, int seed = 1)
{
    private const float SecondsBetweenLooks = 0.2f, LongestBattle = 400;

    private readonly Eyes eyes = new(host.Stage);
    private readonly Hand hand = new(host, new Random(seed));

    /// <summary>Plays on until a battle is decided and its last page is closed.</summary>
    /// <returns>Whether he has won it.</returns>
    public bool PlayBattle()
    {
        bool? hasWon = null;
        for (var end = host.Stage.Clock.Now + LongestBattle; host.Stage.Clock.Now < end; host.Run(SecondsBetweenLooks))
        {
            var seen = eyes.Look();
            if (Reads(seen, Texts.BattleVictoryTitle))
                hasWon = true;
            else if (Reads(seen, Texts.BattleDefeatTitle))
                hasWon = false;
            else if (hasWon is { } result)
                return result;

            if (new Judgement(seen).Decide() is { } place)
                hand.Tap(place);
        }

        throw new TimeoutException("He doesn't know how to go on.");
    }

    private static bool Reads(IReadOnlyList<Sight> seen, Phrase words) => seen.Any(sight => sight.Words == words);
}
