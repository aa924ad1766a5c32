/*
 * Keeps one scene on the stage and changes it behind the curtain. FromTheCastle begins with the
 * opening and has no progress until Restore brings it; FromWave begins in a battle with progress
 * of its own. When a battle ends, NextBattle's handler saves and calls ToBattle, which builds the
 * following battle, so the chain carries itself on.
 */
using R3;
using Tarrowind.Bulwarth.Battle.View;
using Tarrowind.Bulwarth.Opening;
using Tarrowind.Bulwarth.World;
using Tarrowind.Bulwarth.World.Randomizers;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.Save;
using Tarrowind.GameCore.Features.VornFiles;

namespace Tarrowind.Bulwarth.Shell;

/// <summary>Leads the player from the castle into battle, and from wave to wave.</summary>
public sealed class Campaign : SceneObject
{
    private readonly Curtain curtain = new();
    private readonly Randomizer random;
    /// <summary>
    /// Null until the save is restored. Restore fills it only if it is empty, so progress that is
    /// already there stays.
    /// </summary>
    private Progress? progress;
    private SceneObject? scene;

    private Campaign(Randomizer random)
    {
        this.random = random;
        Add(curtain);
    }

    /// <summary>The player's own. It waits for his save.</summary>
    public static Campaign FromTheCastle()
    {
        var campaign = new Campaign(new Randomizer());
        campaign.Show(new OpeningScene(campaign.ToBattle));
        return campaign;
    }

    /// <summary>A try that is not kept.</summary>
    public static Campaign FromWave(int wave, int seed)
    {
        var campaign = new Campaign(new Randomizer(seed)) { progress = new Progress(wave) };
        campaign.Show(campaign.NextBattle(campaign.progress));
        return campaign;
    }

    /// <summary>The save is there.</summary>
    public void Restore() => progress ??= Progress.Restore(
        KRGC.Features.Save().SaveManager,
        static () => KRGC.Features.Chronometer().TotalTime,
        KRGC.Features.VornFiles().TextByName);

    private void ToBattle()
    {
        // Without progress it asks again every 0.1 seconds, so a click that comes before the save
        // is not lost.
        if (progress is { } known)
            curtain.Fall(() => Show(NextBattle(known)));
        else
            this.Later(0.1f, ToBattle);
    }

    private BattleScene NextBattle(Progress player)
    {
        var next = new BattleScene(player.NextBattle(random));
        // Only true counts as the end. Saving comes before the next battle is asked for.
        next.Bind(next.Battle.State.BattleEnded.Where(static ended => ended), _ =>
        {
            player.Save();
            ToBattle();
        });
        return next;
    }

    private void Show(SceneObject next)
    {
        scene?.Destroy();
        scene = Add(next);
        // The scene was added after the curtain and would otherwise cover it.
        curtain.BringToFront();
    }
}
