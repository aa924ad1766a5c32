namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>
/// Covers a room until the platform's store answers. The room's close button stays free, as the answer may never come.
/// </summary>
public sealed class Loader : Widget
{
    public Loader()
    {
        Anchor = Anchor.Fill;
        IsHitTarget = true;
        Active = false;
        Add(new Pill(Theme.Blocker, radius: 16)
        {
            Size = new Vector2(84), Children = [new Spinner { Tint = Color.White, Scale = new Vector2(1.5f) }],
        });
    }
}
