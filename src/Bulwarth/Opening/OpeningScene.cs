using System.Numerics;
using Tarrowind.Bulwarth.Scenery;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Figures;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Objects;
using Tarrowind.Engine.Time;

namespace Tarrowind.Bulwarth.Opening;

/// <summary>The first thing that a player sees: the castle at peace, the commandant on his wall, and the way into battle.</summary>
public sealed partial class OpeningScene : Canvas, IUpdate
{
    private const int Jumps = 4;

    private static readonly Color sky = Color.Hex(0x3FA4DE), grass = Color.Hex(0x659E45);

    /// <summary>Between the horn and the battle there is a moment to be glad.</summary>
    private const float CheerSeconds = 1.1f;

    private readonly Action leave;
    private bool wasHovered;

    public void Update()
    {
        var isHovered = toBattle.State == ControlState.Hovered;
        if (isHovered && !wasHovered)
            commandant.Notice();
        wasHovered = isHovered;
    }

    /// <summary>Everybody is glad that it begins.</summary>
    private void Cheer()
    {
        Stage.Sound.Play(Sounds.WaveHorn);
        Stage.Sound.Play(Sounds.Cheer);
        foreach (var shot in confetti)
            shot.Play();
        title.Wave();
        foreach (var figure in All<Figure>())
        {
            figure.Play("cheer", loop: false);
            for (var i = 1; i < Jumps; i++)
                figure.Queue("cheer", loop: false);
            figure.Queue("idle", loop: true);
        }

        foreach (var bouncing in All<Bouncing>())
            bouncing.Bounce(Jumps);
        this.Later(CheerSeconds, leave);
    }

    /// <summary>Windows that are much higher than the scenery see more sky and more grass.</summary>
    protected override void Draw(Painter painter)
    {
        const float Horizon = 200;
        painter.Fill(Visible, grass);
        painter.Fill(Visible with { Y = Horizon, Height = Visible.Top - Horizon }, sky);
    }
}
