/*
 * Shows a sample ad as a card over the game and reports through a task how it ended. Serve
 * installs the card as the handler of LocalAds, and each request adds a card and returns its task.
 * Update holds the game's clock and sound, advances the countdown in real time and enables the
 * button at zero. The button, the back key, the panel and the closing application all call Close,
 * whose Release settles the task once and gives clock and sound back. Meanwhile Praise may replace
 * the boots with another game.
 */
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Services.Ads;

/// <summary>
/// The desktop's stand-in for an advertisement: a poster that says it is a sample. It advertises the studio's other games in
/// turn, or a pair of boots if there are none. As with a real ad, the game and its sound are paused, and closing the ad early
/// earns nothing.
/// </summary>
public sealed class SampleAd : Widget, IUpdate
{
    public const int Seconds = 5;

    private const float FadeSeconds = 0.2f, StepsPerSecond = 2.2f, GameIconSize = 84, WordsWidth = 220;

    /// <summary>
    /// Continuations run asynchronously, so that code awaiting the ad doesn't run inside Release
    /// before the clock and the sound are restored.
    /// </summary>
    private readonly TaskCompletionSource<AdView> closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly AdKind kind;
    private readonly Panel frame;
    private readonly Picture product;
    private readonly Label name, slogan;
    private readonly Bar countdown;
    private readonly Button done;
    private float watched, scaleOfGame;
    private int secondsLeft;

    public SampleAd(AdKind kind)
    {
        this.kind = kind;
        Anchor = Anchor.Fill;
        product = new Picture(Sprites.Ads.Boots) { Floating = true, Anchor = Anchor.Left.Astride };
        countdown = new Bar(BarLook.Large) { Width = 250, Band = Band.Middle };
        done = new Button(kind == AdKind.Rewarded ? Texts.KrgcUiAdTake : Texts.KrgcUiOk, Close)
        {
            MinWidth = 170, Active = false,
        };
        var words = new Column
        {
            Floating = true, Position = new Vector2(62, 2), Spacing = 2,
            Children =
            [
                name = new TextLine(Theme.Bright(24) with { Color = Theme.Gold }, Texts.KrgcUiAdProduct) { MaxWidth = WordsWidth },
                slogan = new Label(Texts.KrgcUiAdSlogan) { Style = Theme.Bright(13), Align = Align.Center, MaxWidth = WordsWidth },
            ],
        };
        frame = new Panel(Texts.KrgcUiAdTitle)
        {
            Padding = new Insets(24, 34, 24, 22), Spacing = 9, Position = new Vector2(0, -6), OnClose = Close,
            Children =
            [
                new Picture(Sprites.Ads.Poster) { Children = [product, words] },
                new Label(Texts.KrgcUiAdSample) { Style = Theme.Text with { Color = Theme.FaintInk } },
                new Row { MinHeight = Theme.Button, Children = [countdown, done] },
            ],
        };
        Children = [new Shade(), new Shade(), frame];
        AddComponent(new BackKey(Close));
    }

    /// <summary>Makes <see cref="LocalAds"/> show its ads with this card, and its debug information in an alert.</summary>
    public static void Serve(LocalAds ads, Widget front, AlertsFeature alerts, IOtherGames? games)
    {
        // Captured by the handler, so the count carries over from one ad to the next and moves
        // Praise on through the games.
        var shown = 0;
        ads.Watch = kind =>
        {
            var ad = front.Add(new SampleAd(kind));
            if (games != null)
                ad.Praise(games, shown++).Forget();
            return ad.closed.Task;
        };
        ads.Describe = state =>
            alerts.AddAlert(new NoticeAlert(Sprites.Icons.Film, Texts.KrgcUiDevmodeAds, state, Texts.KrgcUiOk));
    }

    public void Update()
    {
        // A closed card may still be fading out, and going on would stop the clock and sound that
        // Release has just restored.
        if (closed.Task.IsCompleted)
            return;
        Stage.Clock.Scale = 0;
        // Repeated each frame, as restoring a minimised window resumes the sound.
        Stage.Sound.IsPaused = true;
        // Real time, as the game's clock stands still at a scale of 0.
        watched += Stage.Clock.RealDelta;
        // The sine's absolute value makes 2.2 hops a second, with a vertical position from -4 to
        // 8, while its sign tilts the product up to 7 to either side in turn.
        var step = MathF.Sin(watched * StepsPerSecond * MathF.PI);
        product.Position = new Vector2(78, MathF.Abs(step) * 12 - 4);
        product.Rotation = step * 7;
        countdown.Value = MathF.Min(watched / Seconds, 1);
        // Rounded up: after 4.2 seconds 0.8 remain and 1 is shown, so 0 comes only when the full 5
        // have passed.
        ShowSecondsLeft(Math.Max(0, (int)MathF.Ceiling(Seconds - watched)));
    }

    protected override void OnCreated()
    {
        // Read before Update sets the scale to 0, so that Release can bring back the game's own
        // speed.
        scaleOfGame = Stage.Clock.Scale;
        Alpha = 0;
        frame.Scale = new Vector2(0.85f);
        this.FadeTo(1, FadeSeconds).InRealTime();
        frame.ScaleTo(1, FadeSeconds).With(Ease.OutBack).InRealTime();
        ShowSecondsLeft(Seconds);

        // Players who watched the whole ad get the reward even if they close the window instead of the card.
        Stage.Application.Closing += Close;
    }

    /// <summary>
    /// Settles the task if the card is destroyed without Close, so the caller isn't left waiting
    /// and the game goes on. After Close it does nothing.
    /// </summary>
    protected override void OnDestroyed() => Release();

    private async Task Praise(IOtherGames games, int turn)
    {
        if ((await games.Load()).Value is not { Count: > 0 } list)
            return;
        // With three games, turns 0, 1, 2 and 3 pick games 0, 1, 2 and 0.
        var game = list[turn % list.Count];
        // The card may have gone while the icon was loading. Name and slogan change only once
        // there is an icon, so the boots never appear under a game's name.
        if ((await games.LoadIcon(game)).Value is not { } icon || IsGone)
            return;
        product.Image = icon;
        product.Size = new Vector2(GameIconSize);
        product.Radius = GameIconSize / 5;
        name.Text = game.Name;
        slogan.Text = Texts.KrgcGamesDescription;
    }

    private void ShowSecondsLeft(int seconds)
    {
        // Update calls this every frame, but the text and the button's animation must change only
        // with the whole second. The field starts at 0, so the first call, with 5, gets through.
        if (seconds == secondsLeft)
            return;
        secondsLeft = seconds;
        countdown.Text = kind == AdKind.Rewarded ? Texts.KrgcUiAdRewardIn(seconds) : Texts.KrgcUiAdEndsIn(seconds);
        if (seconds > 0)
            return;
        countdown.Active = false;
        done.Active = true;
        done.Scale = new Vector2(0.6f);
        done.ScaleTo(1, FadeSeconds).With(Ease.OutBack).InRealTime();
    }

    private void Close()
    {
        // A second call during the fade finds the task settled and starts no other fade.
        if (Release())
            this.FadeTo(0, FadeSeconds).InRealTime().OnEnd(Destroy);
    }

    private bool Release()
    {
        // Only the first call gets past this line. The reward needs a rewarded ad and a countdown
        // at 0: closing with 1 second left earns nothing.
        if (!closed.TrySetResult(new AdView(EarnedReward: kind == AdKind.Rewarded && secondsLeft == 0)))
            return false;
        Stage.Application.Closing -= Close;
        Stage.Clock.Scale = scaleOfGame;
        // Follows the application's state, so the sound stays off if the ad ends while the
        // application is paused.
        Stage.Sound.IsPaused = Stage.Application.IsPaused;
        return true;
    }
}
