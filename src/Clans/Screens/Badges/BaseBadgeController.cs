using Tarrowind.Clans.Screens.Alerts;

namespace Tarrowind.Clans.Screens.Badges;

/// <summary>A badge on a card. By default, a tap shows what it was awarded for.</summary>
public abstract class BaseBadgeController<TBadge> : Clickable where TBadge : class, IBadge
{
    private int multiBadgesTargetLevel;

    protected BaseBadgeController(ClansContext context, IBadgesStorage<TBadge> storage, float iconSize)
    {
        Context = context;
        Storage = storage;
        Sound = Sounds.Tap;
        Add(Card);
        Card.Add(IconImage = new LoadableSpriteView { Size = new Vector2(iconSize) });
        Clicked += OnButtonClicked;
    }

    public IGameBadge GameBadge { get; private set; } = null!;

    /// <summary>The owner's level and progress; null if they have made none.</summary>
    public IBadge? Badge { get; private set; }

    public int CurrentLevel =>
        GameBadge.MultiBadges && multiBadgesTargetLevel != BadgeLevels.NoTarget ? multiBadgesTargetLevel : Badge?.Level ?? 0;

    protected ClansContext Context { get; }

    protected IBadgesStorage<TBadge> Storage { get; }

    protected Row Card { get; } = new()
    {
        Floating = true, Anchor = Anchor.Fill, Background = Sprites.Kit.Card, Padding = new Insets(0, 0, 0, 2),
    };

    protected LoadableSpriteView IconImage { get; }

    public void SetData(IGameBadge gameBadge, IBadge? badge, int targetLevel)
    {
        GameBadge = gameBadge;
        Badge = badge;
        multiBadgesTargetLevel = targetLevel;
        UpdateView();
    }

    protected virtual void UpdateView() =>
        IconImage.SetSprite(
            Storage.BadgeDataContainer.GetMediumIcon(GameBadge.Id, CurrentLevel, BadgeOffsetType.CurrentIcon));

    protected virtual void OnButtonClicked()
    {
        var icon = Storage.BadgeDataContainer.GetLargeIcon(GameBadge.Id, CurrentLevel, BadgeOffsetType.CurrentIcon);
        var description = Storage.GetLocalizedDescription(GameBadge.Id, BadgeOffsetType.CurrentIcon, CurrentLevel);
        Context.Ask(Badge is ClanBadge
            ? new ClanBadgeAlert(icon, description, newAward: false)
            : new PlayerBadgeAlert(icon, description, newAward: false));
    }

    protected override void ShowState(ControlState state) =>
        IconImage.Scale = new Vector2(state switch { ControlState.Pressed => 0.94f, ControlState.Hovered => 1.05f, _ => 1 });
}

/// <summary>An empty slot for a badge.</summary>
internal sealed class EmptyBadgePlace : Row
{
    public EmptyBadgePlace(float width)
    {
        Width = width;
        Add(new Picture(Sprites.Icons.Medallion) { Width = width * 0.56f, IsGrey = true, Alpha = 0.35f });
    }

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Sand, 8);
}

public static class BadgeLevels
{
    /// <summary>The cell shows the level that the owner has reached, instead of a fixed one.</summary>
    public const int NoTarget = -1;

    /// <summary>The levels that get a cell: all those reached, or only the highest if it replaces the others.</summary>
    public static IEnumerable<int> Reached(IGameBadge gameBadge, IBadge? badge) => badge is not { Achieved: true } ? []
        : gameBadge.MultiBadges ? Enumerable.Range(1, Math.Min(badge.Level, gameBadge.MaxLevel))
        : [badge.Level];
}
