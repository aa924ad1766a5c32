/*
 * Runs the framework's settings page inside the gallery, with sample versions of the clan pages,
 * the other games and the game's adapter. The constructor only sets up the component and records
 * the steps; the framework starts on the first frame, when StartUp awaits its initialization and
 * then connects back presses, game and panels. The steps therefore work only once StartUp is
 * through, for which the test run leaves half a second before the first one. They also build on
 * one another, as each begins on the page where the last one ended.
 */
using System.Reflection;
using Tarrowind.Engine.Platform;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Adapters;
using Tarrowind.GameCore.Features.SaveExchange;
using Tarrowind.GameCore.Features.Screens.Panels;
using Tarrowind.GameCore.Ui.BackPress;
using Tarrowind.GameCore.Ui.Fragments;
using Tarrowind.GameCore.Ui.Screens;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Gallery.Framework;

/// <summary>The settings page with the entries that other features add, and the pages that open over it.</summary>
public sealed class PagesScene : KitScene, IClansOpeners
{
    /// <summary>
    /// Root of both the screens and the alerts, inside this scene, so that All can find what the
    /// framework opens.
    /// </summary>
    private readonly Widget screens = new() { Anchor = Anchor.Fill };

    public PagesScene()
    {
        // The name "clan" is the key by which a later step opens this page, so the two must stay
        // the same.
        AddComponent(new GCBehaviour(
            new GCConfig
            {
                Screens = new ScreensFeatureConfig
                {
                    ExternalFragments = new ExternalFragments(("clan", static () => new ClanPage("Stone Owls"))),
                },
            }, static (config, root) => FeatureStorageBuilder.BuildBasics(
                config, root, new SaveExchangeFeature(config.SaveExchange, config.Deployment, root), new Games())));
        Show(screens);

        Step("the settings", () => System.OpenFragment(CoreFragmentKind.Settings));
        // Games.Load gives two games, hence two buttons that can be tapped and one that can't.
        Check("there are two other games and a place for a third", () =>
            All<GameButton>().Select(static button => button.IsInteractable).SequenceEqual([true, true, false]));
        Step("a bonus code", () => System.OpenCouponPanel());
        Step("a wrong one", () =>
        {
            All<Field>().Single().Text = "please";
            Click(Texts.KrgcUiCouponApply);
        });
        Check("the field says so", () => !All<Field>().Single().Fault.IsEmpty);
        Step("give it up", () => All<CouponPanel>().Single().CloseRequest());
        Step("a page that loads", () =>
        {
            System.OpenCustomFragment("clan", checkShowed: false);
            Page.ShowLoader("Calling the clan");
        });
        Step("it fails", () =>
        {
            Page.HideLoader();
            Page.ShowError(() => Page.ShowLoader("Calling again"));
        });
        Step("back", () => Page.OnBackPress());
        Check("the settings are in front again", () => All<SettingsFragment>().Single().Alpha == 1);
        Step("three quick taps at the version", () =>
        {
            Stage.Application.IsForDeveloper = true;
            // Click makes the input forget the pointer each time, so these count as three single
            // taps and not as a double click.
            for (var i = 0; i < 3; i++)
                Click(All<SettingsDevModeController>().Single());
        });
        Step("an export without a server", () => Click(Texts.KrgcUiDevmodeExport));
        Step("back again", () => Page.OnBackPress());
        Step("edit the profile", () => Click(All<RoundButton>().Last(button => button.Icon == Sprites.Icons.Pencil)));
    }

    bool IClansOpeners.IsRegistered => true;

    SpriteId IClansOpeners.Portrait => Sprites.Clans.Portraits.Fox;

    /// <summary>
    /// Has a value only after StartUp has initialized the framework; the steps must not run
    /// earlier.
    /// </summary>
    private static ICoreScreensSystem System => KRGC.Features.Screens()!.CoreScreensSystem!;

    /// <summary>
    /// Looked up on each use, so a step that opens a page gets the new one here right after the
    /// call.
    /// </summary>
    private Fragment Page => All<FragmentsController>().Single().CurrentFragment!;

    /// <summary>
    /// Shows the same sample page for every kind.
    /// </summary>
    void IClansOpeners.ShowFragment(FragmentsSystem fragmentsSystem, ClanFragmentKind kind) =>
        fragmentsSystem.ShowFragment(new ClanPage("Profile"));

    void IClansOpeners.ShowClanUpgradesFragment(FragmentsSystem fragmentsSystem) =>
        fragmentsSystem.ShowFragment(new ClanPage("Upgrades"));

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        StartUp().Forget();
    }

    private async Task StartUp()
    {
        await KRGC.Initialize(new FeaturesInitOptions { ScreensRoot = screens, AlertsRoot = screens });
        // The gallery may have switched to another scene during the wait; nothing must be
        // connected for one that is gone.
        if (IsGone)
            return;
        KRGC.Features.BackPress().Enable();
        KRGC.Features.CoreDefaults().ConnectWithGame(DispatchProxy.Create<IGameAdapter, Player>(), null);
        System.Connect(ScreenType.Game, (factory, root) =>
        {
            // Subscribes before the controller is built, so that fragment systems built by it open
            // their clan pages through this scene.
            factory.FragmentsSystemBuilding += system => system.Clans = this;
            return new PanelsController(factory, root);
        });
    }

    private sealed class ClanPage : Fragment
    {
        public ClanPage(Phrase title) : base(title) => Frame.Size = new(600, 320);

        public override int FragmentId => FragmentKindUtils.GetFragmentId(0);
    }

    private sealed class Games() : Feature(FeatureDependencyType.KRGames, "Sample games"), IOtherGames
    {
        public Task<Reply<IReadOnlyList<OtherGame>>> Load() => Task.FromResult(new Reply<IReadOnlyList<OtherGame>>(
        [
            new OtherGame("Moat Fishing", "https://tarrowind.example/moat"),
            new OtherGame("Owl Post", "https://tarrowind.example/owl"),
        ]));

        /// <summary>
        /// Each icon fails to load, so the buttons have to do without.
        /// </summary>
        public Task<Reply<Sprite>> LoadIcon(OtherGame game) => Task.FromResult<Reply<Sprite>>(Failure.Unknown);
    }

    /// <summary>Stands in for the game, and knows only the id and name of a player.</summary>
    private class Player : DispatchProxy
    {
        /// <summary>
        /// A property arrives here as its getter, such as "get_PlayerId", hence the prefix. Other
        /// members get null.
        /// </summary>
        protected override object? Invoke(MethodInfo? asked, object?[]? values) => asked?.Name switch
        {
            "get_" + nameof(IGameAdapter.PlayerId) => "48151623",
            "get_" + nameof(IGameAdapter.Nickname) => "Marigold",
            _ => null,
        };
    }
}
