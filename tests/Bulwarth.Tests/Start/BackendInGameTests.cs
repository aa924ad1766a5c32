using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.Bulwarth.Tests.Start;

/// <summary>What the backend decides, in the whole game. No game here is closed: each ends as if it had been killed.</summary>
public sealed class BackendInGameTests : IDisposable
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly TestServer server = new();
    private readonly DataFolder player = DataFolder.Temporary();
    private HeadlessHost host = null!;

    private bool TellsOfBonus => host.Stage.Root.All<Label>().Any(label => label.Text == Texts.KrgcUiBonusTitle);

    [Fact]
    public void The_code_of_a_launch_link_pays_once_although_the_player_leaves_at_the_opening_picture()
    {
        server.Peers.Codes.Add("ALL4YOU", """{"add":{"gold":700,"crystals":30,"spins":2,"artifacts":[{"id":1}]}}""");

        Start("code=ALL4YOU");
        Assert.True(TellsOfBonus);
        Start("code=ALL4YOU");
        Assert.False(TellsOfBonus);

        var world = Enter();
        Assert.Equal((700.0, 30.0), ((double)world.Shopping.State.Money, (double)world.Shopping.State.Crystals));
        Assert.Equal(2, world.Fortune.State.FreeSpins);
        Assert.Equal([1], world.Artifacts.State.AvailableArtifacts);
    }

    [Theory]
    [InlineData("""{"add":{"spins":1}}""", true, 0)]
    [InlineData("""{"replace":{"wave_level":12}}""", true, 11)]
    [InlineData("""{"add":7}""", false, 0)]
    public void The_player_hears_of_every_code_that_brings_something(string content, bool isTold, int level)
    {
        server.Peers.Codes.Add("GIFT42", content);
        Start();

        Assert.True(host.Await(Replies.Of((done, fail) => KRGC.Features.Vorn()!.RequestCode("GIFT42", done, fail))).Succeeded);

        Assert.Equal(isTold, TellsOfBonus);
        Start();
        Assert.Equal(level, Enter().Battles.Level);
    }

    [Fact]
    public void A_price_that_is_changed_on_the_server_arrives_and_a_purchase_at_it_pays_once()
    {
        Start();
        var shipped = File.ReadAllText(Path.Combine(Library.Folder, "config", "main_defaults.json"));
        server.Peers.Files.Replace("main_defaults.json", shipped.Replace("\"equivalent\": 1.99", "\"equivalent\": 0.49"));
        Start();
        var shopping = Enter().Shopping;
        var pack = shopping.ShopItems.Single(item => item.LocalizedPrice == "$0.49");

        shopping.BuyShopItem(pack.id, null, null, null);
        host.Run(0.5f);
        host.Tap(Texts.KrgcUiTestStoreBuy);
        host.Run(0.1f);

        Start();
        Assert.Equal(pack.crystals, Enter().Shopping.State.Crystals);
    }

    public void Dispose() => server.Dispose();

    private void Start(string? launchQuery = null)
    {
        host = server.NewHost(library, player);
        host.Stage.Platform.Device = host.Stage.Platform.Device with { LaunchQuery = launchQuery };
        host.Play(new Game(server.Address));
        host.Run(1);
    }

    private WorldManagers Enter()
    {
        host.Tap(host.Stage.Root.All<BattleButton>().Single());
        host.Run(3);
        return host.Stage.Root.All<WorldSceneController>().Single().Managers;
    }
}
