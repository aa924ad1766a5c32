namespace Tarrowind.Engine.Drawing;

/// <summary>Sorts its children by depth: lower ones are in front of higher ones.</summary>
public sealed class Ground : SceneObject, ILateUpdate
{
    private static readonly Comparison<SceneObject> fromBehind = static (a, b) => b.Position.Y.CompareTo(a.Position.Y);

    public void LateUpdate() => SortChildren(fromBehind);
}
