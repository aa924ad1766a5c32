/*
 * Builds three rows of a number field and a confirm button, each of which changes the saved game
 * directly. Input that can't be parsed is dropped silently; a valid one goes through Apply, which
 * makes the change, saves it and plays a sound as the sign of success.
 */
using System.Globalization;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The game's panel on the page for developers: go to a wave, add crystals or gold.</summary>
public sealed class DebugScreen : DevModeController
{
    private readonly WorldManagers world;
    private readonly Field waveInput = new(Texts.CityWave), crystalInput = new(Texts.Crystals), goldInput = new(Texts.Gold);

    public DebugScreen(WorldManagers world)
    {
        this.world = world;
        Spacing = Theme.Gap;
        Children = [Entry(waveInput, ApplyWave), Entry(crystalInput, ApplyCrystals), Entry(goldInput, ApplyGold)];
    }

    public void ApplyWave()
    {
        // Only whole numbers from 1 up pass: "12" is applied, while "0", "2.5" and an empty field
        // do nothing.
        if (int.TryParse(waveInput.Text, CultureInfo.InvariantCulture, out var wave) && wave >= 1)
            Apply(() => world.Battles.ReplaceWave(wave, world.Config));
    }

    public void ApplyCrystals() => Give(crystalInput, world.Shopping.AddCrystals);

    public void ApplyGold() => Give(goldInput, world.Shopping.AddMoney);

    private static Row Entry(Field input, Action apply)
    {
        input.Width = 104;
        return new Row
        {
            Spacing = 3, Children = [input, new RoundButton(Sprites.Icons.TickWhite, apply) { Look = ButtonLook.SmallRoundGo }],
        };
    }

    private void Give(Field input, Action<CurrencyAmount> add)
    {
        // The invariant culture makes "1.5" mean one and a half on every device, and "1e6" a
        // million.
        if (double.TryParse(input.Text, CultureInfo.InvariantCulture, out var amount))
            Apply(() => add(amount));
    }

    private void Apply(Action change)
    {
        // The change must come before the save, or the save would hold the old state.
        change();
        world.Saves.Save(SavePriority.Default);
        Stage.Sound.Play(Sounds.Reward);
    }
}
