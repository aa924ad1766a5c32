namespace Tarrowind.Bulwarth.UI;

/// <summary>The large button that starts the game or a battle, in a golden frame of its own.</summary>
public sealed class BattleButton : FaceButton
{
    private const float Frame = 9;

    /// <summary>A gleam runs across the button again and again. Most of the time it's outside and can't be seen.</summary>
    private const float GleamSeconds = 5, GleamSpeed = 290;

    private readonly Picture swords, gleam;
    private readonly Label words;

    public BattleButton(Action clicked) : base(ButtonLook.Go, clicked)
    {
        Size = new Vector2(150, 54);
        HitShape = point => Area.Grow(Frame).Contains(point);

        Add(new Picture(Sprites.BattleButton.Frame)).SiblingIndex = 0;
        Content.Padding = new Insets(8, 19, 8, 0);
        Content.Add(words = new Label(Texts.CityToBattle)
        {
            Style = Theme.Bright(22) with { Case = LetterCase.Capitals },
            MaxLines = 1,
            Shrinks = true,
        });

        gleam = new Picture(Sprites.BattleButton.Gleam) { Anchor = Anchor.Left, Position = new Vector2(-30, 0) };
        Add(new Widget { Anchor = Anchor.Fill, Clips = true, Children = [gleam] });
        Add(swords = new Picture(Sprites.BattleButton.Swords) { StandsOnOrigin = true });
    }

    public Phrase Words
    {
        init => words.Text = value;
    }

    protected override void OnCreated() => gleam.SlideToX(GleamSpeed * GleamSeconds, GleamSeconds).With(Ease.Linear).Repeat();

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        swords.Position = new Vector2(0, Content.Position.Y + 31);
        var isWanted = state is ControlState.Hovered or ControlState.Selected;
        swords.ScaleTo(isWanted ? 1.12f : 1, 0.25f).With(Ease.OutBack);
        this.ScaleTo(isWanted ? 1.04f : 1, 0.12f);
    }
}
