namespace Tarrowind.Bulwarth.City.UI.Controllers.Fortune;

/// <summary>A lamp for each wave between two free spins, lit once the wave is won. All are lit while a spin is free.</summary>
public sealed class FortuneProgressController : Row, IUpdate
{
    private readonly FortuneManager fortune;
    private readonly Picture[] lamps;
    private int lit = -1;

    public FortuneProgressController(FortuneManager fortune, int waves)
    {
        this.fortune = fortune;
        Spacing = 2;
        Children = lamps = [.. Enumerable.Range(0, waves).Select(static _ => new Picture(Sprites.City.Buildings.Lamps.Dark))];
    }

    public void Update()
    {
        if (lit == fortune.WavesTowardsFreeSpin)
            return;
        lit = fortune.WavesTowardsFreeSpin;
        for (var i = 0; i < lamps.Length; i++)
            lamps[i].Sprite = i < lit ? Sprites.City.Buildings.Lamps.Lit : Sprites.City.Buildings.Lamps.Dark;
    }
}
