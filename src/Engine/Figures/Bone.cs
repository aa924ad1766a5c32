namespace Tarrowind.Engine.Figures;

/// <summary>
/// Goes where a part of a figure goes, and so does all that is put into it. It stays upright, and is drawn just below the part
/// that follows in the puppet's drawing: a fist closes over what it carries.
/// </summary>
public sealed class Bone : SceneObject
{
    internal Bone(string part) => Name = part;

    internal override bool IsPaintedByParent => true;
}
