/*
 * Places particle effects beside two pictures of buildings. Smoke and embers are shown and left
 * alone, while dust, sparkles, coins and confetti are kept in variables, so that the steps can
 * play them.
 */
namespace Tarrowind.Gallery.Basics;

/// <summary>The particle effects that the game shares. Two of them never end; the steps play the others.</summary>
public sealed class EffectsScene : GalleryScene
{
    public EffectsScene()
    {
        Show(Put(Sprites.Battle.Buildings.Barracks, 110, 60));
        Show(new Particles(Effects.Smoke) { Position = new(96, 118) });
        Show(Put(Sprites.Castle1.Towers.Burnt, 250, 90));
        Show(new Particles(Effects.Embers) { Position = new(250, 110) });

        var dust = Show(new Particles(Effects.Dust) { Position = new(380, 60) });
        var sparkles = Show(new Particles(Effects.Sparkles) { Position = new(470, 90) });
        var coins = Show(new Particles(Effects.Coins) { Position = new(570, 60) });
        // The two directions mirror each other around 90, one 20 below it and the other 20 above.
        var left = Show(new Particles(Effects.Confetti) { Position = new(180, 160), Direction = 70 });
        var right = Show(new Particles(Effects.Confetti) { Position = new(490, 160), Direction = 110 });

        Step("something lands", dust.Play);
        Step("a request is served", sparkles.Play);
        Step("gold is won", coins.Play);
        Step("the battle is won", () =>
        {
            left.Play();
            right.Play();
        });
        // Both bursts must still be running when this is evaluated, so confetti can't be made
        // arbitrarily short.
        Check("paper is in the air", () => left.IsPlaying && right.IsPlaying);

        // Positions count from the bottom left corner, where the picture is anchored.
        static Picture Put(SpriteId house, float x, float y) =>
            new(house) { StandsOnOrigin = true, Anchor = Anchor.BottomLeft, Position = new(x, y) };
    }
}
