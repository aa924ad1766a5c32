using Tarrowind.Clans.Chat.Input;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Window;

namespace Tarrowind.Bulwarth.Tests.Playing;

/// <summary>
/// Plays in the clans like a user: finds things by what the screen shows, and only taps and types. Call <see cref="Open"/> in
/// the town, and steps such as <see cref="Join"/> and <see cref="Write"/> on the clans' landing page. A step that isn't
/// possible fails the test.
/// </summary>
internal sealed class Clansman(HeadlessHost host)
{
    /// <summary>Long enough for a page to slide in, the server to answer and the loading animation to disappear.</summary>
    private const float SettleSeconds = 1.5f;

    private const int MostStepsBack = 12;

    public bool IsInClans => All<ClanPanel>().Any();

    public IEnumerable<T> All<T>() where T : class => host.Stage.Root.All<T>();

    /// <summary>Widgets that nothing covers.</summary>
    public IEnumerable<T> InReach<T>() where T : Widget => All<T>().Where(widget =>
        HitTest.At(host.Stage.Root, widget.ToScreen(widget.Size / 2)) is { } hit
        && (hit.IsWithin(widget) || widget.IsWithin(hit)));

    /// <summary>Whether the page or panel in front shows this text.</summary>
    public bool Sees(Phrase words) => Front().Shows(words);

    public void Open()
    {
        Tap(All<CityView>().Single().ClansButton);
        Assert.True(IsInClans, "The clans have not opened.");
    }

    public void Register(string nickname)
    {
        Type(nickname);
        Tap(Texts.ClansRegSave);
        BackToLanding();
        Assert.True(Sees(nickname), "The player is not registered.");
    }

    /// <param name="title">The name of a clan that anybody may join, such as "Night Owls" in the sample world.</param>
    public void Join(string title)
    {
        Tap(Texts.ClansNoclanFind);
        Tap(Texts.ClansNoclanFind);
        Type(title[..^1]);
        Press(Key.Enter);
        Assert.True(Sees(Texts.ClansTopFoundT), $"The search has not found {title}.");
        Tap(title);
        Tap(Sprites.Clans.Icons.People);
        Settle();
        Assert.IsType<LandingClanPanel>(Front());
        Assert.True(Sees(title.ToUpperInvariant()), $"The player is not in {title}.");
    }

    public void Found(string title)
    {
        Tap(Texts.ClansNoclanCreate);
        Type(title);
        Tap(InReach<PriceButton>().Single());
        Assert.IsType<LandingClanPanel>(Front());
        Assert.True(Sees(title.ToUpperInvariant()), $"{title} is not founded.");
    }

    public void Write(string text)
    {
        Tap(InReach<Field>().Single());
        Type(text);
        Press(Key.Enter);
        Assert.True(Sees(text), "The message is not in the chat.");
        Assert.Equal("", InReach<Field>().Single().Text);
    }

    public void BuyAndSendSticker()
    {
        Tap(Sprites.Clans.Icons.Smile);
        Tap(InReach<StickerButton>().First());
        Tap(InReach<PriceButton>().Single());
        Tap(InReach<StickerButton>().First());
    }

    public void Leave()
    {
        Tap(InReach<ClanInfoPlate>().Single());
        Tap(Sprites.Icons.Door);
        Tap(Texts.ClansAlertExitClanAct);
        Assert.True(Sees(Texts.ClansNoclanNewT), "The player has not left.");
    }

    public void BackToLanding() => GoBackUntil(() => Front() is LandingClanPanel);

    public void BackToTown() => GoBackUntil(() => !IsInClans);

    public void Tap(Phrase words) => Tap(
        InReach<Label>().LastOrDefault(label => label.Text == words && label.GetUpwards<Clickable>() != null)
        ?? throw new InvalidOperationException($"Nothing in reach says {words}."));

    /// <summary>Taps the button with this picture.</summary>
    public void Tap(SpriteId icon) => Tap(
        InReach<Clickable>().LastOrDefault(button => (button as RoundButton)?.Icon == icon || (button as Button)?.Icon == icon)
        ?? throw new InvalidOperationException($"No button in reach shows {icon}."));

    public void Tap(SceneObject target)
    {
        host.Tap(target);
        Settle();
    }

    public void Type(string text) => host.Type(text);

    public void Press(Key key)
    {
        host.PressKey(key);
        Settle();
    }

    /// <summary>Waits for the screen to come to rest, and closes the alert about a badge that was earned meanwhile.</summary>
    public void Settle()
    {
        host.Run(SettleSeconds);
        if (InReach<Button>().Any(static button => button.Text == Texts.ClansBadgesNewBadgeButton))
            Tap(Texts.ClansBadgesNewBadgeButton);
    }

    private Widget Front() => All<Widget>().Last(static widget => widget is ClanPanel or ClanFragment);

    private void GoBackUntil(Func<bool> isThere)
    {
        for (var step = 0; step < MostStepsBack && !isThere(); step++)
            Press(Key.Escape);
        Assert.True(isThere(), "Escape does not lead back.");
    }
}
