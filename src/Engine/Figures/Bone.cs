namespace Tarrowind.Engine.Figures;

/// <summary>
/// Follows a part of a figure, with everything in it, but stays upright. It is drawn only for an empty part, just behind the
/// next part of the puppet: a fist closes over what it carries.
/// </summary>
public sealed class Bone : SceneObject
{
    internal Bone(string part) => Name = part;

    internal override bool IsPaintedByParent => true;
}
