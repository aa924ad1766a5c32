/*
 * Opens the clans window with a sample game section in it, then puts up a page that gathers
 * widgets and drives them by script. SampleSection replaces the cards until its button hides it,
 * and Page exposes its movable parts as properties for the steps to work on. Steps that touch the
 * page depend on the one that creates it, and each check looks at what the step before it did.
 */
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Widgets;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.SampleClans;

namespace Tarrowind.Gallery.Clans;

/// <summary>The small parts of the clans window, including those that the game doesn't use.</summary>
public sealed class WindowWidgetsScene : ClanWindowScene
{
    /// <summary>
    /// Stays null until the "loaders and marks" step creates the page, so only later steps may use
    /// it.
    /// </summary>
    private Page page = null!;

    public WindowWidgetsScene() : base(new ClansPlayground { GameSection = static () => new SampleSection() })
    {
        OpenWindow();
        Check("the game's section stands in place of the cards", () => !Shows<CardsListController>());
        // The click runs SampleSection.Hide, whose OnHide event lets the window bring the cards
        // back, as the next check expects.
        Step("put it away", () => Click(Texts.ClansUiClose));
        Check("the cards are back", Shows<CardsListController>);
        Step("crystals fly", () => Context.DropItems!.DropItem(new HardCurrencyClanDropItemData(ToScreen(Size / 2))));
        Step("loaders and marks", () => Context.ShowPage(page = new Page(Context)));
        Step("a hint, an edge mark, a folded plate and a pretended keyboard", () =>
        {
            page.Hint.ShowHint(Texts.ClansGchatCountryOn);
            page.Fold.MoveToOrigin(0.5f);
            page.HasKeyboard = true;
            page.Mark.Show();
        });
        Step("put the keyboard away, unfold, and open a sheet", () =>
        {
            page.HasKeyboard = false;
            page.Fold.ResetToStart();
            page.Mark.Hide();
            page.Sheet.OpenPanel();
        });
        // Page offers no property for its body, so the hint's parent, the container that holds it,
        // serves as the place to tap outside the sheet.
        Step("tap beside the sheet", () => Click(page.Hint.Parent!));
        Check("it has closed", () => !page.Sheet.PanelIsOpen);
        Step("a photo", () => page.Photo.Show(Stage.Library.Art.Find(Sprites.Clans.Window.Newcomers)!));
        Step("tap it", () => Click(page.Photo));
        Check("it has closed", () => !page.Photo.IsShown);
    }

    private sealed class Page : ClanFragment
    {
        private const float KeyboardHeight = 40;

        /// <summary>
        /// Assigned in the middle of the body's child list. The HasKeyboard setter uses it, so the
        /// property must not be set earlier in the constructor.
        /// </summary>
        private readonly FloatingCloseKeyboardButton floating;

        public Page(ClansContext context) : base(context, "Widgets")
        {
            var ring = new CircleLoader();
            var shield = new LoaderAnimator();
            var close = new RoundButton(Sprites.Icons.Close, CloseRequest);
            var closeKeyboard = new RoundButton(Sprites.Clans.Icons.ArrowDown, () => HasKeyboard = false);
            // Fold is a component of this plate, so the steps that call page.Fold move the plate
            // itself.
            var cloth = new ClothPlate(ClothPlate.Player) { Components = [Fold] }.FromTop(35, 170, 186, 120);
            var slid = Mark.Add(new Label { Style = Theme.Name });
            // P0 writes a fraction as a whole percentage, so a part of 0.5 reads as 50 percent.
            Mark.OnAnimationUpdate += part => slid.Text = $"{part:P0} of the slide";
            // Gives the toggle event a visible effect: the ring grows to 1.5 times its size while
            // the mark is shown, and returns to 1 when it is hidden.
            Mark.OnObjectToggle += isShown => ring.Scale = new Vector2(isShown ? 1.5f : 1);
            Sheet = new BottomPanelController(new Column
            {
                Background = Sprites.Kit.Card, Size = new Vector2(320, 90),
                Children = [new Label(Texts.ClansGchatBuyT) { Style = Theme.Heading }],
            }, dims: true)
            {
                // ClosedHeight repeats the last number of the plate's FromTop call, so a change to
                // one calls for the same change to the other.
                Room = (cloth, ClosedHeight: 120, OpenedHeight: 60),
            };
            Body.AddAll(
            [
                new Well { Clips = true, Children = [Mark] }.FromTop(34, 52, 599, 100),
                new Row
                {
                    Spacing = 40,
                    Children =
                    [
                        ring,
                        shield,
                        new Pill(Theme.Gain) { Size = new Vector2(40), Components = [new CircleAnimator()] },
                        new FlagView(Core.Configuration.Countries, 36) { Country = "fr", Opacity = 0.4f },
                        new Widget { Children = [close, closeKeyboard] },
                        floating = new FloatingCloseKeyboardButton(() => HasKeyboard = false) { Size = new Vector2(28) },
                    ],
                }.FromTop(34, 52, 599, 100),
                cloth,
                new IconEditController(Core.ClanIcons).FromTop(430, 170, 190, 120),
                Hint,
            ]);
            Body.Add(Sheet.FromTop(30, 37, 607, 315));
            // Added to the fragment itself and not to Body, unlike the other widgets here.
            Add(Photo);
            // Takes a delegate and not a value, so the component sees each later change of
            // HasKeyboard.
            AddComponent(new FixedCloseKeyboardButton(() => HasKeyboard, close, closeKeyboard));
            ring.Show();
            shield.Show(force: true);
        }

        public override ClanFragmentKind Kind => ClanFragmentKind.League;

        public HintController Hint { get; } = new();

        public PhotoController Photo { get; } = new();

        public ClanPlateDataFoldController Fold { get; } = new();

        public EdgeAnchoredMark Mark { get; } = new(isTop: true) { Background = Sprites.Kit.EdgeMark, Height = 26 };

        public BottomPanelController Sheet { get; }

        /// <summary>
        /// Stands in for a real keyboard: true moves the floating button to an offset of 40, false
        /// puts it back to 0. The assignment inside the condition stores the value and also picks
        /// the offset, and the position is updated even when the value hasn't changed.
        /// </summary>
        public bool HasKeyboard
        {
            get;
            set => floating.UpdatePosition((field = value) ? KeyboardHeight : 0);
        }
    }

    /// <summary>
    /// SetData must come before UpdateInfo, which reads the currency through the landing panel
    /// stored there.
    /// </summary>
    private sealed class SampleSection : GameSection
    {
        private readonly Label words = new() { Style = Theme.Text, FlexibleWidth = 1 };
        private LandingClanPanel landing = null!;

        public SampleSection() => Add(new Row
        {
            Anchor = Anchor.Fill, Background = Sprites.Kit.CardSelected, Padding = new Insets(10, 0, 8, 2),
            Children = [words, new Button(Texts.ClansUiClose, Hide) { Height = Theme.SmallButton, Look = ButtonLook.Neutral }],
        });

        public override event Block? OnHide;

        public override void SetData(LandingClanPanel panel) => landing = panel;

        public override void UpdateInfo() => words.Text = $"You have {landing.Context.State.Game.CurrencyAmount} crystals";

        private void Hide()
        {
            // Made inactive before the event is raised, so handlers find the section already put
            // away.
            Active = false;
            OnHide.SafeInvoke();
        }
    }
}
