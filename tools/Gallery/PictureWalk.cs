using Tarrowind.Vavodazev.Scaling;

namespace Tarrowind.Gallery;

/// <summary>
/// Plays one scene of the gallery step by step, or all of them and then the game's own scenes, and saves a picture after each
/// step: <c>alerts.png, alerts-1.png, alerts-2.png</c>.
/// </summary>
public static class PictureWalk
{
    /// <summary>For each of the game's own scenes: seconds until its first picture, and from there until the second.</summary>
    private static readonly float[] secondsOfPlay = [4, 10];

    public static void Play(Switches switches)
    {
        if (switches.Scene != null)
        {
            PlayScene(switches.Scene, switches, switches.Screenshot);
            return;
        }

        foreach (var name in Scenes.All)
            PlayScene(name, switches, FileIn(switches.Screenshot, name));
        foreach (var name in Bulwarth.Start.Scenes.All(switches))
            PlayGame(name, switches, FileIn(switches.Screenshot, $"game-{name}"));
    }

    private static string? FileIn(string? folder, string name) =>
        folder == null ? null : Path.Combine(Directory.CreateDirectory(folder).FullName, name + ".png");

    private static void PlayScene(string name, Switches switches, string? path)
    {
        var host = NewHost(switches);
        var pictures = 0;
        Scenes.All.Find(name)().Play(host, step => Save(host, path, pictures++, step));
        host.Close();
    }

    private static void PlayGame(string name, Switches switches, string? path)
    {
        var host = NewHost(switches);
        host.Show(Bulwarth.Start.Scenes.All(switches).Find(name)());
        for (var i = 0; i < secondsOfPlay.Length; i++)
        {
            host.Run(secondsOfPlay[i]);
            Save(host, path, i, $"{secondsOfPlay[i]} seconds later");
        }

        host.Close();
    }

    private static HeadlessHost NewHost(Switches switches)
    {
        var host = new HeadlessHost(size: switches.Size, scales: DesktopScales.Selector);
        host.Stage.Screen.Notch = switches.Notch ?? default;
        switches.ChooseLanguage(host.Stage.Library.Terms);
        return host;
    }

    private static void Save(HeadlessHost host, string? path, int number, string step)
    {
        if (path == null)
            return;
        var file = number == 0 ? path : $"{Path.ChangeExtension(path, null)}-{number}{Path.GetExtension(path)}";
        host.SavePicture(file);
        Console.WriteLine($"{file}: {step}");
    }
}
