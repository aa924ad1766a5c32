using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Tests.Playing;

public class NewcomerTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    [Theory]
    [InlineData("1")]
    [InlineData("12")]
    public void Who_goes_by_what_he_sees_wins_the_wave_and_goes_on(string wave)
    {
        var switches = new Switches(["--scene", "battle", "--wave", wave, "--seed", "1"], "wave", "seed");
        var host = new HeadlessHost(library);
        host.Show(Scenes.All(switches).Find(switches.Scene)());

        Assert.True(new Newcomer(host).PlayBattle());
    }
}
