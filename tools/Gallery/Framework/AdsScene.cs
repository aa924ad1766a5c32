/*
 * Drives two rewarded ad buttons, one whose manager is connected to the ads feature and one whose
 * manager isn't, and then interstitials from the connected one. Both buttons write their outcome
 * to one field, and a list records each change of readiness, so later checks can judge what
 * earlier clicks caused. The ads come from the local platform, which Serve supplies with a root,
 * alerts and a list of other games.
 */
using Tarrowind.Bulwarth.World.Ads;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Engine.Platform;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Frame.Json;
using Tarrowind.GameCore.Services;
using Tarrowind.GameCore.Services.Ads;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.Gallery.Framework;

/// <summary>The button for rewarded ads, with an ad and without, and each of the sample ads that a desktop shows.</summary>
public sealed class AdsScene : GalleryScene
{
    /// <summary>
    /// Only the first is connected in OnFirstFrame; the second stays unconnected, which gives its
    /// button no ad to show.
    /// </summary>
    private readonly AdsManager ads = new(new ShoppingState()), noAds = new(new ShoppingState());
    private readonly List<bool> readiness = [];
    private Reply<AdView>? seen;
    private Task? interstitial;

    public AdsScene()
    {
        var watch = new AdsWatchButton(ads, AdsSource.x2_wave, Texts.BattleRewardWatchAd, ad => seen = ad)
        {
            Btn = { Height = Theme.LargeButton },
        };
        var without = new AdsWatchButton(noAds, AdsSource.lifes, Texts.NoLivesAd, ad => seen = ad);
        ShowGame(new Canvas { Children = [new Column { Spacing = 60, Children = [watch, without] }] });

        Step("there is no ad", () => Click(without));
        Step("praise the other games", () => Serve(new Games(Stage.Library.Art)));
        Step("watch one", () => Click(watch));
        Step("close it early", () => Click(All<SampleAd>().Single().All<RoundButton>().Single()));
        // Closing early still counts as a successful reply; only EarnedReward tells it from an ad
        // watched to the end.
        Check("it is skipped", () => seen is { Succeeded: true, Value.EarnedReward: false });
        Step("watch another", () => Click(watch));
        // The empty steps let the ad play out, two for each of its seconds: an ad of 5 seconds
        // would take 10 steps.
        for (var half = 1; half <= SampleAd.Seconds * 2; half++)
            Step($"look at it, {half}", static () => { });
        Step("take the reward", () => Click(Texts.KrgcUiAdTake));
        Check("it is watched", () => seen is { Value.EarnedReward: true });
        // The task is kept and not awaited, since it completes only after the script itself has
        // clicked the ad away.
        Step("an interstitial", () => interstitial = ads.ShowInterstitial("gallery"));
        Check("there is no second one meanwhile", () => !ads.IsInterstitialAdsAvailable);
        Await("wait for its end", () => Stage.DelayReal(SampleAd.Seconds));
        Step("go on", () => Click(Texts.KrgcUiOk));
        Check("the game goes on, and the next one is loaded", () => interstitial!.IsCompleted && ads.IsInterstitialAdsAvailable);
        Step("ask for what is loaded already", () =>
        {
            ads.TryToLoadRewardedAds();
            ads.TryToLoadInterstitialAds();
        });
        // Two ads were watched, and each must give one false and one true. The slice ignores
        // earlier entries, but an extra event from the two load calls just made would spoil the
        // end of the list and fail the check.
        Check("each rewarded ad was followed by one load", () => readiness is [.., false, true, false, true]);
        Step("what is loaded", () => Stage.Platform.Ads.ShowDebugger());
        Step("close it", () => Click(Texts.KrgcUiOk));
        Step("one where there are no other games", () =>
        {
            Serve(null);
            ads.ShowInterstitial("gallery").Forget();
        });
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        ads.Connect(KRGC.Features.Ads());
        // Subscribed after Connect, so readiness reported during that call isn't recorded; the
        // check's leading slice doesn't depend on it.
        ads.OnRewardedAdIsReady += readiness.Add;
    }

    /// <summary>
    /// Works only where the platform's ads are LocalAds, as the cast throws otherwise, and needs
    /// the alerts to have a root already. Null for the games gives the case without any to praise.
    /// </summary>
    private void Serve(IOtherGames? games) =>
        SampleAd.Serve((LocalAds)Stage.Platform.Ads, KRGC.Features.Alerts().Root!, KRGC.Features.Alerts(), games);

    /// <summary>The games that the server lists, read from its files.</summary>
    private sealed class Games(Art art) : IOtherGames
    {
        private static readonly string folder = Path.Combine(Library.Folder, "server");

        public Task<Reply<IReadOnlyList<OtherGame>>> Load()
        {
            JSONNode.TryParse(File.ReadAllText(Path.Combine(folder, "banners.json")), out var list);
            // An entry that lacks a name or a game gets an empty text instead of failing the whole
            // list.
            return Task.FromResult(new Reply<IReadOnlyList<OtherGame>>(
                [.. list.Select(static game => new OtherGame(game["name"].TextOr(""), game["game"].TextOr("")))]));
        }

        /// <summary>
        /// The link doubles as the file name: a link of "tower" reads banners/tower.png in the
        /// server folder.
        /// </summary>
        public Task<Reply<Sprite>> LoadIcon(OtherGame game) => Task.FromResult(
            new Reply<Sprite>(art.Read(File.ReadAllBytes(Path.Combine(folder, "banners", $"{game.Link}.png")))));
    }
}
