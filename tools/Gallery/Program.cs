using Tarrowind.Engine.Hosting;
using Tarrowind.Gallery;

try
{
    var switches = new Switches(args);
    var scene = Scenes.Make(switches.Scene ?? Scenes.Names.First());
    var (width, height) = switches.Size ?? (1334, 750);
    var host = new HeadlessHost(width: width, height: height);

    // A picture for each step: out.png, out-1.png, out-2.png.
    var pictures = 0;
    scene.Play(host, step =>
    {
        if (switches.Screenshot is not { } path)
            return;
        var file = pictures == 0 ? path : Path.ChangeExtension(path, null) + $"-{pictures}{Path.GetExtension(path)}";
        host.SavePicture(file);
        Console.WriteLine($"{file}: {step}");
        pictures++;
    });
    return 0;
}
catch (SwitchException wrong)
{
    Console.Error.WriteLine(wrong.Message);
    return 2;
}
