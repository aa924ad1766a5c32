namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>Opens another game in its store. Shows a spinner until its icon has loaded.</summary>
public sealed class GameButton : FaceButton
{
    private const float FadeSeconds = 0.2f, IconSize = 34;

    private readonly Picture icon = new(Sprites.Icons.Gift) { Size = new Vector2(IconSize), KeepsAspect = true, Alpha = 0 };
    private readonly Spinner loader = new() { Floating = true, Anchor = Anchor.Left, Position = new Vector2(14, 0) };
    private readonly TextLine title = new(Theme.Name) { FlexibleWidth = 1 };

    public GameButton() : base(ButtonLook.Card, null)
    {
        Size = new Vector2(166, 48);
        Content.Padding = new Insets(9, 0, 5, 0);
        Content.Spacing = Theme.Gap;
        Content.Add(icon);
        Content.Add(title);
        Content.Add(loader);
    }

    public void SetData(OtherGame game, IOtherGames games)
    {
        title.Text = game.Name.ToUpperInvariant();
        Clicked += () => game.Open(Stage.Platform);
        Load().Forget();

        async Task Load()
        {
            // Without an icon for the game, the picture of a gift stays.
            if ((await games.LoadIcon(game)).Value is { } image)
            {
                icon.Image = image;
                icon.Radius = IconSize / 5;
            }

            ShowIcon();
        }
    }

    /// <summary>Shows "Coming soon", as there is no game for this button yet.</summary>
    public void SetAsPlaceholder()
    {
        title.Text = Texts.KrgcUiSettingsGameSoon;
        title.Color = Theme.FaintInk;
        Interactable = false;
        ShowIcon();
    }

    private void ShowIcon()
    {
        icon.FadeTo(IconAlpha, FadeSeconds).InRealTime();
        loader.FadeTo(0, FadeSeconds).InRealTime();
    }
}
