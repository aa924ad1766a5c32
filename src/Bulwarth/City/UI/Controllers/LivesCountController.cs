/*
 * Writes the player's lives on a plate. Each update condenses the state and the clock into a
 * tuple, and the text is rebuilt only if that tuple differs from the last one.
 */
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Content;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.Utils;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The player's hearts. Without any it tells when the next one comes, and while he needs none, for how long.</summary>
public sealed class LivesCountController(Plate hearts, LivesState livesState) : Component, IUpdate
{
    /// <summary>
    /// Starts with a count that no player has, so the first update writes the text.
    /// </summary>
    private (int Hearts, int Most, long Endless, long Next) shown = (int.MinValue, 0, 0, 0);

    public void Update()
    {
        var now = KRGC.Features.Chronometer().TotalTime;
        // Times that have passed become 0, so the tuple stops changing once a countdown is over.
        var (endless, next) = (Math.Max(0, livesState.ImmortalEndsTime - now), Math.Max(0, livesState.NextHeartAvailTime - now));
        // The wait for the next heart counts only at zero hearts. Otherwise its ticking would
        // rebuild an unchanged text.
        var current = (livesState.Hearts, livesState.MaxHearts, endless, livesState.Hearts < 1 ? next : 0);
        if (current == shown)
            return;

        shown = current;
        // Endless lives come first, so they are shown even at zero hearts.
        hearts.Amount = shown switch
        {
            { Endless: > 0 } => Phrase.Words("{0} [{1}]", Texts.InfiniteLivesTitle, DateUtils.SecondsToHHMMSS(endless)),
            { Hearts: < 1 } => $"{shown.Hearts} [{DateUtils.SecondsToMMSS(next)}]",
            _ => $"{shown.Hearts}/{shown.Most}",
        };
    }
}
