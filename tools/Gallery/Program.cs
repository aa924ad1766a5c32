using Tarrowind.Engine.Hosting;
using Tarrowind.Gallery;

return Launcher.Start(args, [], switches =>
{
    if (switches is { IsHeadless: true, Frames: null })
        PlaySteps(switches);
    else if (switches.IsHeadless)
        Launcher.Play("Bulwarth Gallery", switches, Scenes.All.Find(switches.Scene));
    else
    {
        var first = Scenes.All.IndexOf(switches.Scene);
        Launcher.Play("Bulwarth Gallery", switches, () => new GalleryFrame(first));
    }
});

// Makes a picture after each step: out.png, out-1.png, out-2.png.
static void PlaySteps(Switches switches)
{
    var pictures = 0;
    var host = new HeadlessHost(size: switches.Size);
    Scenes.All.Find(switches.Scene)().Play(host, step =>
    {
        if (switches.Screenshot is not { } path)
            return;
        var file = pictures == 0 ? path : $"{Path.ChangeExtension(path, null)}-{pictures}{Path.GetExtension(path)}";
        host.SavePicture(file);
        Console.WriteLine($"{file}: {step}");
        pictures++;
    });
}
