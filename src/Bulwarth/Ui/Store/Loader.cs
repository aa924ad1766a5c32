namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>
/// Covers a room while the platform's store has not answered. The room's close button stays free, as an answer can take for ever.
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
