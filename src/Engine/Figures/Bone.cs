namespace Tarrowind.Engine.Figures;

/// <summary>
/// Moves its children along with a part of a figure, but keeps them upright. They are shown only if that part has no drawing,
/// just behind the puppet's next part: a fist closes over what it carries.
/// </summary>
public sealed class Bone : SceneObject
{
    internal Bone(string part) => Name = part;

    internal override bool IsPaintedByParent => true;
}
