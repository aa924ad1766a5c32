using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Buildings;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;
using Tarrowind.Bulwarth.Battle.View.Buildings;
using Tarrowind.Bulwarth.Battle.View.Components;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Reminds the player of buildings that stand idle.</summary>
public sealed class HintAnimationViewSystem(BattleWorld world) : ISystem
{
    private const float LitFor = 2;

    private readonly Filter barracks = world.Filter<BuildingView>().With<Barracks>();
    private readonly Filter hospitals = world.Filter<BuildingView>().With<Hospital>().With<ShowHint>();
    private readonly Filter defenders = world.Filter<WallUnit>(), platforms = world.Filter<BattlePlatform>().Without<Deferred>();

    public void Run()
    {
        foreach (var building in barracks)
        {
            var house = world.Get<BuildingView>(building).controller;
            if (!world.TryGet<ShowHint>(building, out var hint))
                house.Highlight = false;
            else if (world.HasFinishedAction(hint.timer))
                Blink(house, hint.timer);
        }

        foreach (var building in hospitals)
        {
            if (!world.HasFinishedAction(world.Get<ShowHint>(building).timer))
                continue;
            world.Get<BuildingView>(building).controller.Jump();
            world.StartAction(world.Get<ShowHint>(building).timer, LitFor);
        }
    }

    /// <summary>Lit and dark in turns, as long as a platform has nobody.</summary>
    private void Blink(BuildingController house, Entity timer)
    {
        house.Highlight = !house.Highlight && defenders.Count < platforms.Count;
        world.StartAction(timer, LitFor);
    }
}
