/*
 * Builds tweens from a getter, a setter and an end value, and adds them to the list that the
 * owner's stage advances. The shorthands for scene objects all go through `Change`, which reads
 * the start value only when the tween begins, after any delay. The returned tween can still be
 * configured before its first update.
 */
namespace Tarrowind.Engine.Time;

/// <summary>Starts tweens: <c>panel.SlideTo(position, 0.2f).With(Ease.OutBack)</c>.</summary>
public static class Motion
{
    public static Tween SlideTo(this SceneObject target, Vector2 position, float seconds) =>
        target.Change(() => target.Position, value => target.Position = value, position, seconds);

    /// <summary>
    /// Each step reads the position anew and replaces only X, so a `SlideToY` can run at the same
    /// time.
    /// </summary>
    public static Tween SlideToX(this SceneObject target, float x, float seconds) =>
        target.Change(() => target.Position.X, value => target.Position = target.Position with { X = value }, x, seconds);

    public static Tween SlideToY(this SceneObject target, float y, float seconds) =>
        target.Change(() => target.Position.Y, value => target.Position = target.Position with { Y = value }, y, seconds);

    public static Tween ScaleTo(this SceneObject target, float scale, float seconds) =>
        target.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this SceneObject target, Vector2 scale, float seconds) =>
        target.Change(() => target.Scale, value => target.Scale = value, scale, seconds);

    /// <summary>Turns through all degrees between: from 0 to 360 is a full turn.</summary>
    public static Tween TurnTo(this SceneObject target, float degrees, float seconds) =>
        target.Change(() => target.Rotation, value => target.Rotation = value, degrees, seconds);

    public static Tween FadeTo(this SceneObject target, float alpha, float seconds) =>
        target.Change(() => target.Alpha, value => target.Alpha = value, alpha, seconds);

    /// <summary>Tweens any number, starting from what it is when the tween begins.</summary>
    public static Tween Change(this Behaviour owner, Func<float> get, Action<float> set, float end, float seconds) =>
        owner.Stage.Tweens.Add(new ValueTween<float>(owner, seconds, get, set, end, float.Lerp));

    /// <summary>
    /// `Vector2.Lerp` doesn't clamp: from 0 to 10, an eased part of 1.1 sets 11.
    /// </summary>
    public static Tween Change(this Behaviour owner, Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) =>
        owner.Stage.Tweens.Add(new ValueTween<Vector2>(owner, seconds, get, set, end, Vector2.Lerp));

    /// <summary>Calls back after this time, unless the tween is killed or its owner destroyed first.</summary>
    public static Tween Later(this Behaviour owner, float seconds, Action call) =>
        owner.Change(static () => 0, static _ => { }, 0, seconds).OnEnd(call);

    /// <summary>
    /// Add the steps before the first update: an empty sequence lasts 0 seconds and would end
    /// there.
    /// </summary>
    public static Sequence Sequence(this Behaviour owner) => owner.Stage.Tweens.Add(new Sequence(owner));

    /// <summary>
    /// Does nothing without a stage. Tweens already taken over by a sequence end with that sequence
    /// instead.
    /// </summary>
    public static void KillTweens(this Behaviour owner) => owner.StageOrNone?.Tweens.KillAll(owner);
}
