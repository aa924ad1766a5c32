using Tarrowind.Engine.Objects;

namespace Tarrowind.Bench;

/// <summary>Rotating pictures all over the screen, each at a different angle.</summary>
internal sealed class Swarm(SpriteId[] sprites, int count) : SceneObject
{
    private readonly Vector2[] places = Places(count);
    private Sprite[] pictures = [];

    /// <summary>Random positions, in units. They are the same on every call, so that all renderers draw the same.</summary>
    public static Vector2[] Places(int count)
    {
        var chance = new Random(1);
        return [.. Enumerable.Range(0, count)
            .Select(_ => new Vector2(chance.Next(DeviceScreen.UnitsWide), chance.Next(DeviceScreen.UnitsHigh)))];
    }

    /// <summary>The angle of a picture in the given frame, in radians.</summary>
    public static float TurnOf(int index, long frame) => index + frame * 0.05f;

    protected override void OnCreated() => pictures = Array.ConvertAll(sprites, id => Stage.Library.Art.Find(id)!);

    protected override void Draw(Painter painter)
    {
        var screen = Matrix3x2.CreateScale(Stage.Screen.Step);
        for (var i = 0; i < places.Length; i++)
        {
            var sprite = pictures[i % pictures.Length];
            var turn = Matrix3x2.CreateRotation(TurnOf(i, Stage.Clock.Frame));
            painter.World = turn * Matrix3x2.CreateTranslation(places[i]) * screen;
            painter.Sprite(sprite, new Rect(-sprite.Pivot.X, -sprite.Pivot.Y, sprite.Size.X, sprite.Size.Y), Color.White);
        }
    }
}
