namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>A button of the head-up display. It acts on the press: in a battle every moment counts.</summary>
public class ButtonView : Clickable
{
    private const float TapSize = 34, GiveSeconds = 0.06f, RiseSeconds = 0.22f;

    /// <summary>The tip is near the notice's left end, so that the notice stays on the screen.</summary>
    private const float TipAt = 0.15f;

    private Tooltip? notice;

    public ButtonView(SpriteId face)
    {
        Sound = Sounds.Tap;
        Add(Face = new Picture(face));
        HitShape = at => Area.Grow(MathF.Max(0, (TapSize - Width) / 2)).Contains(at);
        AddComponent(new TapticController());
    }

    /// <summary>Creates a button that reports its taps to the rules, on this entity.</summary>
    public ButtonView(SpriteId face, BattleWorld world, Entity entity) : this(face) => Clicked += () =>
    {
        if (entity.IsAlive)
            world.Add<Clicked>(entity);
    };

    /// <summary>The button's picture. It shrinks when pressed, with everything on it.</summary>
    protected Picture Face { get; }

    /// <summary>Tells the player which wave unlocks the button.</summary>
    protected void TellLocked(int wave)
    {
        Stage.Sound.Play(Sounds.Denied);
        if (notice == null)
        {
            notice = Add(Tooltip.Locked(wave));
            notice.Floating = true;
            notice.Position = new Vector2(0, 8);
            notice.TipAt = TipAt;
            notice.Anchor = Anchor.Top with { Pivot = new Vector2(TipAt, 0) };
        }

        notice.Appear();
    }

    protected override void OnPressed(PointerEvent pointer)
    {
        SpendPress();
        Click();
    }

    protected override void ShowState(ControlState state)
    {
        var (scale, seconds) = state switch
        {
            ControlState.Pressed => (0.88f, GiveSeconds),
            ControlState.Hovered => (1.05f, RiseSeconds),
            _ => (1, RiseSeconds),
        };
        Face.KillTweens();
        Face.ScaleTo(scale, seconds).With(state == ControlState.Pressed ? Ease.OutQuad : Ease.OutBack).InRealTime();
    }
}
