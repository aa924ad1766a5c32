/*
 * Keeps the points row, the full perk strip, the strip of current perks and the reset button in
 * step with the perks storage. SetData chooses the clan, and from then on each storage event runs
 * OnPerksUpdate, which refills the widgets and raises Changed. The player's own clan is drawn from
 * the storage's state, while another clan shows only the perks in its own record. Both strips open
 * the same sheet, so the sheet is created before them.
 */
using System.Globalization;
using R3;
using Tarrowind.Clans.Screens.Alerts;

namespace Tarrowind.Clans.Screens.Perks;

/// <summary>
/// The tab for upgrading a clan's perks. It also owns two widgets that the page places elsewhere, so it listens for changes
/// even while hidden.
/// </summary>
public sealed class PerksController : Widget
{
    private readonly ClansContext context;
    private readonly PerksStorage storage;
    private readonly PerkMarkController perkMark;
    private readonly PerkSpawnController allPerks, currentPerks;
    private readonly Button resetButton;
    /// <summary>
    /// Null until the first SetData. Storage events that arrive earlier are ignored by
    /// OnPerksUpdate.
    /// </summary>
    private Clan? clan;

    public PerksController(ClansContext context, PerksStorage storage)
    {
        this.context = context;
        this.storage = storage;
        Sheet = new PerksScreenController(context);
        // This strip belongs to CurrentPerks, which isn't among this widget's children, so hiding
        // the tab doesn't hide it.
        currentPerks = new PerkSpawnController(() => new PerkBaseController(context), Sheet)
        {
            OnlyNoZeroPerks = true, FlexibleWidth = 1, FlexibleHeight = 1,
        };
        CurrentPerks = new Column
        {
            Spacing = 4, Active = false, Children = [new Caption(Texts.ClansPerksCurrent), currentPerks],
        };
        Children =
        [
            perkMark = new PerkMarkController(context.Configuration.PerksConfig).FromTop(5, 6, 381, 36),
            allPerks = new PerkSpawnController(() => new PerkFullController(context, storage), Sheet).FromTop(5, 47, 381, 152),
            new Row
            {
                Spacing = Theme.Gap, Align = Align.Top,
                Children =
                [
                    new Questions { FlexibleWidth = 1 },
                    resetButton = new Button(Texts.ClansPerksReset, OnResetButtonClicked)
                    {
                        Look = ButtonLook.Danger, Icon = Sprites.Icons.Refresh, Height = 32,
                    },
                ],
            }.FromTop(5, 202, 381, 66),
        ];

        // Each subscription here needs its counterpart in the disposable below, or the storage
        // would go on calling this widget and keep it in memory.
        storage.OnValidate += OnPerksUpdate;
        storage.OnPerksAndSpheresLoaded += OnPerksAndSpheresLoaded;
        storage.State.ActivePerksUpdated += OnPerksUpdate;
        Own(Disposable.Create(() =>
        {
            storage.OnValidate -= OnPerksUpdate;
            storage.OnPerksAndSpheresLoaded -= OnPerksAndSpheresLoaded;
            storage.State.ActivePerksUpdated -= OnPerksUpdate;
        }));
    }

    /// <summary>Raised when the perks or <see cref="CanUpgrade"/> may have changed.</summary>
    public event Action? Changed;

    /// <summary>The perks that the clan has, with a heading. Inactive while there are none.</summary>
    public Widget CurrentPerks { get; }

    /// <summary>Shows a single perk. The page places this sheet over all tabs.</summary>
    public PerksScreenController Sheet { get; }

    /// <summary>Whether the player can upgrade a perk now.</summary>
    public bool CanUpgrade => storage.CanSpendAnyPerk(clan);

    public void SetData(Clan shown)
    {
        // Asks the server only on the first call, and only for the player's own clan. The check
        // has to come before the assignment below, which makes the field non-null for good.
        if (clan == null && storage.IsUserInClan(shown))
            storage.TryToValidateWithServer(force: true);
        clan = shown;
        OnPerksUpdate();
    }

    /// <summary>
    /// The numbers are ignored because OnPerksUpdate reads the storage's state itself.
    /// </summary>
    private void OnPerksAndSpheresLoaded(long perks, long spheres) => OnPerksUpdate();

    /// <summary>
    /// The single refresh path for SetData and all storage events. It does nothing before a clan is
    /// known or after the widget is gone.
    /// </summary>
    private void OnPerksUpdate()
    {
        if (clan == null || IsGone)
            return;

        var state = storage.State;
        var isOwn = storage.IsUserInClan(clan);
        // For another clan these two widgets keep their old contents, as they are made inactive
        // below.
        if (isOwn)
        {
            perkMark.SetData(state.Perks, state.Spheres, state.MaxSpheres);
            allPerks.SetData(state.ActivePerks, state.PerkCache.perks);
        }

        // The list of perks comes from the configuration cache in both cases; only the levels
        // differ by clan.
        currentPerks.SetData(isOwn ? state.ActivePerks : clan.Perks, state.PerkCache.perks);
        // Has to follow SetData, which decides which cells are active and thus whether the strip
        // is empty.
        CurrentPerks.Active = !currentPerks.IsEmpty;
        perkMark.Active = isOwn;
        allPerks.Active = isOwn;
        // Reset is offered only to an administrator of the shown clan, and only when the reset
        // point count isn't 0.
        resetButton.Active = isOwn && context.State.Role.IsAdministrator() && storage.GetResetPointsCount() != 0;
        // Raised last, so that listeners see the updated widgets.
        Changed?.Invoke();
    }

    /// <summary>
    /// The point count and price are read at the tap, so the alert shows the current values. The
    /// invariant culture writes a price of 1.5 with a point on every device. Nothing is reset until
    /// the alert calls back.
    /// </summary>
    private void OnResetButtonClicked() => context.Ask(new PerksResetAlert(
        storage.GetResetPointsCount(), storage.PerksResetPrice.Value.ToString(CultureInfo.InvariantCulture),
        () => storage.ResetPerks().Forget()));

    /// <summary>Explains how perks work. Starts open, as there is room for it, and folds on a tap.</summary>
    private sealed class Questions : Clickable
    {
        private readonly SimpleContentRolldown answer = new(
            new Label(Texts.ClansPerksFaqText) { Style = Theme.Note with { Size = 9.5f }, Align = Align.TopLeft, Height = 35 },
            closedHeight: 0)
        {
            FlexibleWidth = 1,
        };

        public Questions()
        {
            Sound = Sounds.Tap;
            var chevron = new Picture(Sprites.Kit.Chevron);
            var question = new TextLine(Theme.Name with { Size = 11 }, Texts.ClansPerksFaq) { FlexibleWidth = 1 };
            Add(new Column
            {
                Anchor = Anchor.FillTop, Background = Sprites.Kit.Card, Padding = new Insets(9, 4, 9, 6),
                Children =
                [
                    new Row
                    {
                        Height = 20, Spacing = 5, FlexibleWidth = 1,
                        Children = [new Picture(Sprites.Icons.Help) { Width = 16 }, question, chevron],
                    },
                    answer,
                ],
            });
            Clicked += () => answer.ToggleRoll(force: false);
            // The chevron turns when the roll has ended, not at the tap, so it follows the state
            // that the answer has reached.
            answer.OnRollEnds += isOpen => chevron.Rotation = isOpen ? 180 : 0;
        }

        /// <summary>
        /// This is a toggle, so a second call here would fold the answer again.
        /// </summary>
        protected override void OnFirstFrame() => answer.ToggleRoll(force: true);
    }
}
