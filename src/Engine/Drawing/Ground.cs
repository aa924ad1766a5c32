namespace Tarrowind.Engine.Drawing;

/// <summary>What stands on it is seen a little from above: whoever stands lower is in front, and is hit first.</summary>
public sealed class Ground : SceneObject, ILateUpdate
{
    private static readonly Comparison<SceneObject> fromBehind = static (a, b) => b.Position.Y.CompareTo(a.Position.Y);

    public void LateUpdate() => SortChildren(fromBehind);
}
