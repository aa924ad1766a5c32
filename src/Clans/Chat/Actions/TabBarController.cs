namespace Tarrowind.Clans.Chat.Actions;

/// <summary>The landing page's links as a row of icons, for screens without room for the clan's plate.</summary>
public sealed class TabBarController : Row
{
    private const float FullSpacing = 20, DefaultSpacing = 8;
    private const int ChildCountToFullSpacing = 4;

    private readonly IState state;
    private readonly BaseTabButton[] tabButtons;

    public TabBarController(IState state, params BaseTabButton[] tabButtons)
    {
        this.state = state;
        this.tabButtons = tabButtons;
        Children = tabButtons;
        Validate();
    }

    public void Validate()
    {
        foreach (var button in tabButtons)
            button.Validate(state);
        Spacing = tabButtons.Count(static button => button.Active) <= ChildCountToFullSpacing ? FullSpacing : DefaultSpacing;
    }

    protected override void OnCreated() => state.OnClanChanged += OnClanChanged;

    protected override void OnDestroyed() => state.OnClanChanged -= OnClanChanged;

    private void OnClanChanged(Clan? clan) => Validate();
}

public abstract class BaseTabButton : RoundButton
{
    private readonly Badge mark = new() { Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-5) };

    protected BaseTabButton(SpriteId icon, Action? clicked) : base(icon, clicked) => Add(mark);

    /// <summary>The number on the button's mark, for things that want the player's attention.</summary>
    protected int EventsCount
    {
        set => mark.Text = Wording.OneDigit(value);
    }

    public virtual void Validate(IState state) { }
}

/// <summary>Shows the clan's emblem and, for moderators, the number of requests to join. Inactive without a clan.</summary>
public sealed class ClanTabButton : BaseTabButton
{
    public ClanTabButton(ClanCore core, Action clicked) : base(default, clicked) =>
        Content.Add(new PlayerClanIconController(core, 30) { Floating = true });

    public override void Validate(IState state)
    {
        Active = state.Clan != null;
        EventsCount = state.JoinRequestsCount;
    }
}

/// <summary>A link to the clans' ranking. Shows a 1 on its mark while the player has no clan.</summary>
public sealed class ClanTopTabButton(Action clicked) : BaseTabButton(Sprites.Icons.Trophy, clicked)
{
    public override void Validate(IState state) => EventsCount = state.Clan == null ? 1 : 0;
}

public sealed class GlobalChatTabButton(Action clicked) : BaseTabButton(Sprites.Clans.Icons.Globe, clicked);

public sealed class GamesTabButton(Action clicked) : BaseTabButton(Sprites.Icons.Cart, clicked);

/// <summary>Hidden: there are no leagues.</summary>
public sealed class LeaguesTabButton() : BaseTabButton(Sprites.Icons.Medallion, null)
{
    public override void Validate(IState state) => Active = false;
}
