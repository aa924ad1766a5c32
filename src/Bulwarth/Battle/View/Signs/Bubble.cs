namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>A speech bubble over a figure or a tower. Hidden until there is something to say.</summary>
public class Bubble : SceneObject
{
    private readonly Picture face = new(Sprites.Battle.Signs.Bubble) { StandsOnOrigin = true };

    public Bubble(params SceneObject[] content)
    {
        Active = false;
        AddComponent(new Pop());
        Add(face);
        foreach (var piece in content)
            Add(piece);
    }

    public bool IsUrgent
    {
        init => face.Sprite = value ? Sprites.Battle.Signs.BubbleRed : Sprites.Battle.Signs.Bubble;
    }
}
