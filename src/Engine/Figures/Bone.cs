namespace Tarrowind.Engine.Figures;

/// <summary>
/// Attaches its children to a part of a figure: they move with the part, but stay upright. They are drawn in place of the part,
/// so only a part without a drawing of its own shows them.
/// </summary>
public sealed class Bone : SceneObject
{
    internal Bone(string part) => Name = part;

    internal override bool IsPaintedByParent => true;
}
