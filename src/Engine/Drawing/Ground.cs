namespace Tarrowind.Engine.Drawing;

/// <summary>Sorts its children by depth: the lower one is in front, and is hit first.</summary>
public sealed class Ground : SceneObject, ILateUpdate
{
    private static readonly Comparison<SceneObject> fromBehind = static (a, b) => b.Position.Y.CompareTo(a.Position.Y);

    public void LateUpdate() => SortChildren(fromBehind);
}
