/*
 * Builds the button to battle from layers and makes it answer the pointer. The constructor keeps
 * the layers that change later; OnCreated starts the endless gleam, and ShowState swaps the face,
 * moves the words and swords and rescales for each control state. The click action goes straight
 * to the base class.
 */
using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.Engine.Time;

namespace Tarrowind.Bulwarth.Opening;

/// <summary>The largest button of the game leads to its heart.</summary>
public sealed class BattleButton : Clickable
{
    /// <summary>Between two gleams that run over it.</summary>
    private const float GleamSeconds = 5, GleamSpeed = 290;

    private static readonly TextStyle letters = new(23, Weight.Black)
    {
        Outline = Color.Hex(0x2B1B2E), OutlineWidth = 1.8f, Drop = 1.4f, Case = LetterCase.Upper,
    };

    private readonly Picture face, swords, glint;
    private readonly Label words;

    public BattleButton(Action clicked) : base(clicked)
    {
        Size = new Vector2(168, 72);
        Children =
        [
            new Picture(Sprites.BattleButton.Frame),
            face = new Picture(Sprites.BattleButton.Face)
            {
                Clips = true,
                Children = [glint = new Picture(Sprites.BattleButton.Glint) { Anchor = Anchor.Left, Position = new Vector2(-40, 0) }],
            },
            words = new Label(Texts.CityToBattle) { Style = letters, Size = new Vector2(140, 30), Align = Align.Center, Shrinks = true },
            swords = new Picture(Sprites.BattleButton.Swords) { StandsOnOrigin = true },
        ];
    }

    /// <summary>
    /// The target is 290 * 5 = 1450, far beyond the button's width of 168. At linear speed the
    /// glint crosses in under a second and spends the rest of its five seconds out of sight,
    /// clipped by the face: that is the pause between gleams.
    /// </summary>
    protected override void OnCreated() =>
        glint.SlideToX(GleamSpeed * GleamSeconds, GleamSeconds).With(Ease.Linear).Repeat();

    protected override void ShowState(ControlState state)
    {
        face.Sprite = state switch
        {
            ControlState.Pressed => Sprites.BattleButton.FacePressed,
            ControlState.Hovered => Sprites.BattleButton.FaceHover,
            _ => Sprites.BattleButton.Face,
        };

        // Words and swords go down with the face.
        var sunk = state == ControlState.Pressed ? 3 : 0;
        // Subtracting moves down: when pressed, the words go from -8 to -11 and the swords from 28
        // to 25.
        words.Position = new Vector2(0, -8 - sunk);
        swords.Position = new Vector2(0, 28 - sunk);
        // Ends a scaling left over from the previous state, which would compete with the new one
        // for the same scale.
        swords.KillTweens();
        swords.ScaleTo(state == ControlState.Hovered ? 1.16f : 1, 0.25f).With(Ease.OutBack);
        this.ScaleTo(state == ControlState.Hovered ? 1.04f : 1, 0.12f);
    }
}
