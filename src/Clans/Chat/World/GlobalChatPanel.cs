/*
 * Puts the global chat on screen: the panel joins the feed, the input control and the country
 * toggle, and a separate fragment asks the player to accept the rules. The toggle's change event
 * reaches both the feed, which reloads, and the panel, which hides the old error and shows a hint.
 * The panel drives the feed from its frame update. Agreeing in the fragment sets the Introduced
 * flag that the panel checks on its first frame.
 */
namespace Tarrowind.Clans.Chat.World;

/// <summary>The global chat. Shows its rules first until the player has agreed to them.</summary>
public sealed class GlobalChatPanel : ClanPanel, IUpdate
{
    private readonly GlobalChatFeedController feed;

    public GlobalChatPanel(ClansContext context) : base(context, Texts.ClansGchatTitle)
    {
        var countryButton = new CountryButtonController(Context);
        var hint = new HintController { Anchor = Anchor.TopRight, Position = new Vector2(-31, -34) };
        // The button must exist before this, since the feed subscribes to it in its constructor
        // and asks it which timeline to load.
        feed = new GlobalChatFeedController(Context, Loader, countryButton);
        Body.Add(new Picture(Sprites.Clans.Chat.Meadow).FromTop(34, 48, 599, 264));
        Body.Add(feed.FromTop(34, 48, 599, 264));
        Body.Add(new GlobalChatChatingControl(Context, feed, State.GlobalChat!).FromTop(34, 48, 599, 301));

        // Above the loader and the error, so that the player can switch chats when this one won't load.
        Frame.Add(countryButton.FromTop(542, -9, 52, 34));
        Frame.Add(hint);

        countryButton.Changed += isOn =>
        {
            // The error belonged to the chat just left; the feed starts loading the other one on
            // this same event.
            Error.Hide();
            hint.ShowHint(isOn ? Texts.ClansGchatCountryOn : Texts.ClansGchatCountryOff);
        };
        feed.FeedLoadFailed += () => Error.Show(Texts.ClansErrorCommonDescription, () =>
        {
            // Hidden before the retry, so that a new failure can show the error again without
            // being covered up by this call.
            Error.Hide();
            feed.Retry();
        });
    }

    void IUpdate.Update()
    {
        // While another screen covers the panel, such as the rules, the feed isn't kept up to
        // date.
        if (IsInFront)
            feed.KeepUp();
    }

    protected override void OnFirstFrame()
    {
        // The feed starts even if the player hasn't agreed yet; the rules then open on top of it.
        feed.Show();
        if (!State.GlobalChat!.Introduced)
            Context.Open.ShowGlobalChatIntroduce();
    }
}

/// <summary>The player's flag, which switches between the chat of their country (on) and that of the world.</summary>
public sealed class CountryButtonController : Toggle
{
    private const float DisabledAlpha = 0.4f;

    private readonly FlagView flag;

    public CountryButtonController(ClansContext context)
    {
        Sound = Sounds.Tap;
        flag = Add(new FlagView(context.Configuration.Countries, 34)
        {
            Country = context.State.ProfileCache.LocalPlayer.Country,
        });
    }

    protected override void ShowState(ControlState state)
    {
        flag.Opacity = IsOn ? 1 : DisabledAlpha;
        // Shrinks to 0.92 while pressed and rests at 1; any state other than these two enlarges
        // the flag to 1.06.
        flag.Scale = new Vector2(state switch { ControlState.Pressed => 0.92f, ControlState.Normal => 1, _ => 1.06f });
    }

    protected override void Draw(Painter painter)
    {
        // Order matters: the larger outline goes first, and the smaller fill covers all but its
        // rim. The areas differ by 0.8 outwards and 0.8 inwards, 1.6 in total, the same as between
        // 10.8 and 9.2.
        painter.Fill(Area.Grow(0.8f), Theme.Outline, 10.8f);
        painter.Fill(Area.Grow(-0.8f), IsOn ? Theme.Gold : Theme.Paper, 9.2f);
    }
}

/// <summary>The rules of the global chat. Agreeing gives the first messages.</summary>
public sealed class GlobalChatIntroduceFragment : ClanFragment
{
    public GlobalChatIntroduceFragment(ClansContext context) : base(context, Texts.ClansGchatTitle)
    {
        Body.Add(new Picture(Sprites.Clans.Chat.Meadow).FromTop(34, 54, 599, 295));
        Body.Add(new Column
        {
            Background = Sprites.Kit.Card, Spacing = 9, Padding = new Insets(24, 0, 24, 2),
            Children =
            [
                new Picture(Sprites.Clans.Icons.Globe) { Width = 60 },
                new Label(Texts.ClansGchatIntroT) { Style = Theme.Heading with { Size = 18 } },
                new Label(Texts.ClansGchatIntroD) { Style = Theme.Text with { Size = 13 }, Align = Align.Center },
                new Button(Texts.ClansGchatIntroOk, Agree) { Width = 150 },
            ],
        }.FromTop(173, 84, 320, 232));
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.GlobalChatIntroduce;

    private void Agree()
    {
        // Must be set before closing, or the panel would open the rules again the next time it is
        // shown.
        State.GlobalChat?.SetIntroduced();
        CloseRequest();
    }
}
