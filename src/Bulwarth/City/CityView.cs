using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Time;

namespace Tarrowind.Bulwarth.City;

/// <summary>The town behind the wall, where the player is between two battles.</summary>
public sealed partial class CityView : Canvas
{
    /// <summary>Whoever taps twice in haste goes once.</summary>
    private const float HasteSeconds = 0.6f;

    private readonly TownLook look;
    private readonly Action toBattle;
    private Tween? departure;

    protected override void OnCreated()
    {
        const float Height = 40, Seconds = 0.4f, Between = 0.07f;

        // They drop in while the curtain rises.
        for (var i = 0; i < counters.Length; i++)
        {
            var (counter, place) = (counters[i], counters[i].Position);
            (counter.Position, counter.Alpha) = (place with { Y = place.Y + Height }, 0);
            counter.SlideTo(place, Seconds).After(i * Between).With(Ease.OutBack);
            counter.FadeTo(1, Seconds / 2).After(i * Between);
        }
    }

    /// <summary>Windows that are much higher than the scenery see more sky and more green.</summary>
    protected override void Draw(Painter painter)
    {
        const float Horizon = 200;
        painter.Fill(Visible, look.Below);
        painter.Fill(Visible with { Y = Horizon, Height = Visible.Top - Horizon }, look.Above);
    }

    private void SpinWheel()
    {
        const int Turns = 2;
        wheel.KillTweens();
        wheel.TurnTo(wheel.Rotation - 360 * Turns, 1.9f).With(Ease.OutCubic);
    }

    private void RollTrolley()
    {
        trolley.KillTweens();
        trolley.Position = trolley.Position with { X = 3 };
        trolley.SlideToX(9, 0.16f).With(Ease.OutQuad).Repeat(2, swings: true);
    }

    private void Depart()
    {
        if (departure is { IsOver: false })
            return;
        departure = this.Later(HasteSeconds, static () => { });
        toBattle();
    }
}
