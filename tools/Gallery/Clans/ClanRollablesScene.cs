/*
 * Shows the two rollable heads, of a clan and of the rankings, on a page made for this scene. The
 * outer class queues the steps, and the nested SamplePage holds both heads and shows one per tab.
 * The clan has to be founded before the page opens, because the first tab reads it from the shared
 * context.
 */
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Tops;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.GameCore.Ui.Fragments;

namespace Tarrowind.Gallery.Clans;

/// <summary>Headers that roll up, on a sample page: this game doesn't use them, but games with other layouts can.</summary>
public sealed class ClanRollablesScene : ClanWindowScene
{
    public ClanRollablesScene()
    {
        HoldBackBadges();
        Await("found a clan", () => Player.Found("Stone Owls", emblem: 2, description: "Wise birds, thick walls."));
        OpenWindow();
        Step("open the page", () => Context.ShowPage(new SamplePage(Context)));
        // SamplePage never rolls anything up itself, so the state checked here comes from
        // ClanInfoRollable.
        Check("the head of the own clan is rolled up", () => Shown<ClanInfoRollable>().IsRolledUp);
        Step("roll it down, with its switch", () =>
        {
            Shown<ClanInfoRollable>().PushNotificationContainer.Active = true;
            Shown<ClanInfoRollable>().SetRollup(false);
        });
        // Tapping the title of the second tab leads to SwitchTop with index 1, which replaces the
        // clan's head with that of the rankings. The search in the next step needs that head to be
        // shown.
        Step("the other tab", () => ClickFront(Texts.ClansTopTitle));
        Step("roll up for a search", () => Shown<ClanTopRollable>().OnSearchingStarted());
        Step("turn the ring", () => Shown<SamplePage>().ShowCircleLoader());
        Await("it stops after its turn", () => Stage.DelayReal(1.5f));
        // Asks whether a ring is still working, not whether one exists, so a ring that stays on
        // the page at rest passes.
        Check("the ring is gone", () => !All<CircleLoader>().Any(static ring => ring.IsWork));
    }

    private sealed class SamplePage : BaseTopFragment
    {
        private readonly ClansContext context;
        private readonly ClanInfoRollable clan;
        private readonly ClanTopRollable top;

        public SamplePage(ClansContext context) : base("Rollable heads", Texts.ClansLandClan, Texts.ClansTopTitle)
        {
            this.context = context;
            clan = Body.Add(new ClanInfoRollable(context, new ClanInfoControllerLandscape(context)));
            // The callback refers to the field that this very statement assigns. That works as
            // long as it is called later, when a search starts; during construction the field
            // would still be null.
            top = Body.Add(new ClanTopRollable(new ClanTopHeaderController(context, () => top!.OnSearchingStarted())));
            // Both heads get the same place and size, as only one of them is active at a time.
            foreach (var head in (Widget[])[clan, top])
            {
                head.Anchor = Anchor.Top;
                head.Position = new Vector2(-150, -84);
                head.Scale = new Vector2(0.74f);
            }

            // The note starts inactive, and the switch shows it through its ToggledObjectsGroup.
            var note = new Label("The switch shows this, and colours its label.") { Style = Theme.Text, Active = false };
            var toggle = new Switch { Components = [new ToggledObjectsGroup(note)] };
            Body.Add(new Column
            {
                Spacing = 6, Children = [new ToggledLabel(toggle, "A label"), toggle, note],
            }.FromTop(360, 120, 250, 120));
        }

        public override int FragmentId => FragmentKindUtils.GetFragmentId(0);

        /// <summary>
        /// Index 0 stands for the clan and any other for the rankings, in the order of the titles
        /// passed to the base constructor. The first case needs a clan in the state.
        /// </summary>
        protected override void SwitchTop(int index, bool force)
        {
            clan.Active = index == 0;
            top.Active = index == 1;
            if (index == 0)
                clan.Show(context.State.Clan!);
            else
                top.Show(TopTargetType.Clans, TopType.Local);
        }

        /// <summary>
        /// Nothing is loaded when the ring is turned by hand, so the page itself must ask for it to
        /// be hidden as soon as it is shown.
        /// </summary>
        protected override void OnCircleLoaderShowed() => HideCircleLoader();
    }
}
