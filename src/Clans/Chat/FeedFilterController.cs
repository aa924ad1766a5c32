/*
 * Builds one filter for each configured kind of item whose module is active, and lets the player
 * change them in a popup menu. The choices take effect in two ways: ServerFilters gathers the
 * non-local ones to hand to the server, while Hides tests single items against the local ones.
 * Both read the same filter objects that the menu writes to, so a choice counts from the next
 * call. FilterToggleValueChanged tells listeners to ask again.
 */
namespace Tarrowind.Clans.Chat;

/// <summary>The filter button above the clan's chat. In its menu, the player can hide kinds of items.</summary>
public sealed class FeedFilterController : RoundButton
{
    private const float FadeSeconds = 0.2f;

    private readonly ClanCore core;
    private Popup? menu;

    public FeedFilterController(ClanCore core) : base(Sprites.Clans.Icons.Filter)
    {
        this.core = core;
        Look = ButtonLook.SmallRoundWood;
        // Checked once, here: without any filter to offer, the button starts hidden.
        Active = Offered.Any();
        Clicked += OpenMenu;
    }

    public event Block? FilterToggleValueChanged;

    /// <summary>
    /// Built anew on each read. Filters that currently hide nothing are left out, so the set is
    /// empty if the player hides nothing.
    /// </summary>
    public FeedFilterSet ServerFilters => new(Filters
        .Where(static filter => filter is { Data.IsLocal: false, NeedsToBeFiltered: true })
        .Select(static filter => new FeedFilter(filter.Data.FeedItemType, filter.Status)));

    /// <summary>
    /// Created on first use and then kept, so a module switched on or off later doesn't change the
    /// list.
    /// </summary>
    private IReadOnlyList<TimelineFilter> Filters =>
        field ??= [.. Offered.Select(data => new TimelineFilter(data, Stage.Platform.Preferences))];

    /// <summary>Leaves out the filters for modules that are switched off.</summary>
    private IEnumerable<FilterData> Offered => core.Configuration.FeedFilterConfiguration.FiltersData.Where(data =>
        data.FeedItemType switch
        {
            ClanChatFeedItemType.ResourceRequest => core.State.ClanModules.IsWarehouseModuleActive,
            ClanChatFeedItemType.StickerMessage => core.State.ClanModules.IsStickersModuleActive,
            ClanChatFeedItemType.PlayerBadge => core.State.ClanModules.IsUserBadgesModuleActive,
            _ => true,
        });

    /// <summary>Whether a local filter hides the item. The server applies the other filters.</summary>
    public bool Hides(FeedItem<ClanChatFeedItemType> item) =>
        Filters.Any(filter => filter.Data.IsLocal && filter.CheckFeedItem(item, core.State.Game.PlayerId));

    protected override void OnDisabled()
    {
        base.OnDisabled();
        menu?.Close();
    }

    private void OpenMenu()
    {
        var rows = new Column
        {
            Background = Sprites.Kit.DropdownList, Padding = new Insets(9, 8, 12, 8), Spacing = 3, Align = Align.Left,
        };
        foreach (var (index, filter) in Filters.Index())
        {
            if (index > 0)
                rows.Add(new Divider { Height = 6 });
            foreach (var row in RowsOf(filter))
                rows.Add(row);
        }

        menu = Popup.Open(this, rows, FadeSeconds);
        Look = ButtonLook.SmallRoundNeutral;
        menu.Closed += () => Look = ButtonLook.SmallRoundWood;
    }

    private List<CheckBox> RowsOf(TimelineFilter filter)
    {
        if (!filter.IsExtended)
        {
            // A plain filter gets one box, labelled with its last option, so it needs at least
            // one. The box is the inverse of the filter: ticked means Show, cleared means Hide.
            var box = new CheckBox(filter.Data.Options[^1].Label) { IsOn = !filter.NeedsToBeFiltered, FlexibleWidth = 1 };
            box.Changed += isOn => Choose(filter, (int)(isOn ? BasicFilterEnum.Show : BasicFilterEnum.Hide));
            return [box];
        }

        var group = new ToggleGroup();
        List<CheckBox> options =
            [.. filter.Data.Options.Select(option => new CheckBox(option.Label) { Group = group, FlexibleWidth = 1 })];
        // Set before Changed has a handler, so that opening the menu doesn't count as a choice.
        group.SetQuietly(filter.Status);
        group.Changed += status => Choose(filter, status);
        return options;
    }

    private void Choose(TimelineFilter filter, int status)
    {
        // Stored before the event, as listeners may read ServerFilters or call Hides at once.
        filter.Status = status;
        FilterToggleValueChanged?.Invoke();
    }
}
