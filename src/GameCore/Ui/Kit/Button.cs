namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A button with text and an optional icon before it. Text, icon and margins scale with its height.</summary>
public sealed class Button : FaceButton
{
    private readonly TextLine label;
    private Spinner? loader;

    public Button(Phrase text, Action? clicked = null) : base(ButtonLook.Go, clicked)
    {
        Height = Theme.Button;
        Content.Add(Picture);
        label = Content.Add(new TextLine(text) { Align = Align.Center });
    }

    public Phrase Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    public Picture Picture { get; } = new() { Active = false };

    public SpriteId Icon
    {
        get => Picture.Sprite;
        set
        {
            Picture.Sprite = value;
            Picture.Active = !value.IsNone;
        }
    }

    /// <summary>
    /// Shows a spinner instead of the icon, while an ad is loading for instance. The button can still be clicked.
    /// </summary>
    public bool IsLoading
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (loader == null)
                Content.Add(loader = new Spinner { Tint = Color.White }).SiblingIndex = 0;
            loader.Active = value;
            Picture.Active = !value && !Icon.IsNone;
            ShowState();
        }
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        var height = Height;
        MinWidth = height * 1.9f;
        var side = MathF.Max(height / 4, 7);
        Content.Padding = new Insets(side, 0, side, 0);
        Content.Spacing = height / 16;
        Picture.Width = height * 0.7f;
        loader?.Size = new Vector2(height * 0.7f);
        Picture.Alpha = IconAlpha;
        label.Style = Letters(height * 0.34f);
    }
}
