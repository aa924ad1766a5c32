/*
 * Checks the mailto address that SendMailByUrl builds from its arguments and the current Device,
 * read back from the host's list of opened addresses.
 */
namespace Tarrowind.GameCore.Tests.Frame;

public class NativeUtilsTests
{
    private readonly HeadlessHost host = new(new Library("", DeviceScreen.SmallestStep));

    private PlatformServices Platform => host.Stage.Platform;

    [Fact]
    public void A_letter_to_the_support_says_who_writes_and_from_where()
    {
        Platform.Device = new Device { Id = "", Model = "Desk & Chair", SystemRelease = "OS 7" };

        Platform.SendMailByUrl("p1", "7", "help@bulwarth.example", "Help, please?");

        // Line breaks may be escaped as CRLF or as LF, so both become LF before the comparison.
        var letter = host.Opened.Single().AbsoluteUri.Replace("%0D%0A", "%0A");
        Assert.StartsWith("mailto:help@bulwarth.example?subject=Help%2C%20please%3F&body=PlayerID%3A%20p1%0A", letter);
        Assert.EndsWith("OS%3A%20OS%207%0ADevice%3A%20Desk%20%26%20Chair%0AConfig%20version%3A%207%0A%0A%0A", letter);
    }
}
