using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.GameCore.Features.DropItemSystem;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>Finds the pictures and texts that a player can see, but nothing faint, tiny, covered or off the screen.</summary>
public sealed class Eyes(Stage stage)
{
    private const float Faintest = 0.4f, Smallest = 3;

    /// <summary>What the last look found, from the back to the front.</summary>
    private readonly List<Sight> seen = [];

    public void Look()
    {
        seen.Clear();
        Look(stage.Root, 1, stage.Screen.Visible.Scale(1f / stage.Screen.Step));
    }

    public IEnumerable<Sight> All(params SpriteId[] pictures) => seen.Where(sight => pictures.Contains(sight.Picture));

    public IEnumerable<Sight> All(params Phrase[] words) => seen.Where(sight => words.Contains(sight.Words));

    public bool See(SpriteId picture) => All(picture).Any();

    public bool Read(Phrase words) => All(words).Any();

    /// <summary>The size of the frontmost picture or text with this centre; zero if there is none.</summary>
    public Vector2 SizeAt(Vector2 middle) => seen.FindLast(sight => sight.Middle == middle).Place.Size;

    /// <param name="window">The area in which the object can be seen.</param>
    private void Look(SceneObject at, float alpha, Rect window)
    {
        alpha *= at.Alpha;
        if (!at.Active || alpha < Faintest)
            return;

        switch (at)
        {
            case Shade or Curtain or TutorialPanel:
                seen.Clear();
                break;
            case DropItemView:
                // Leaves out the coins that fly to the purse: a player wouldn't take them for prices.
                return;
            case Finger finger:
                // The ring at the finger's tip counts even while it is faded out: the player remembers where it was.
                var ring = finger.All<Picture>().First(static piece => piece.Sprite == Sprites.Tutorial.TapRing);
                Notice(new Sight(ring.Sprite, default, PlaceOf(ring)), window);
                return;
            case Picture { Sprite.IsNone: false } picture:
                Notice(new Sight(picture.Sprite, default, PlaceOf(picture)), window);
                break;
            case Label { Text.IsEmpty: false } label:
                Notice(new Sight(default, label.Text, PlaceOf(label)), window);
                break;
            case Widget { Clips: true } list:
                window = PlaceOf(list);
                break;
        }

        foreach (var child in at.Children)
            Look(child, alpha, window);
    }

    private void Notice(Sight sight, Rect window)
    {
        if (!window.Contains(sight.Middle) || sight.Place.Height < Smallest)
            return;
        seen.RemoveAll(behind => sight.Hides(behind));
        seen.Add(sight);
    }

    private Rect PlaceOf(Widget drawn)
    {
        var corner = drawn.ToScreen(Vector2.Zero);
        var opposite = drawn.ToScreen(drawn.Size);
        var least = Vector2.Min(corner, opposite);
        var size = Vector2.Abs(opposite - corner);
        return new Rect(least.X, least.Y, size.X, size.Y).Scale(1f / stage.Screen.Step);
    }
}
