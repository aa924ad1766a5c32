using Tarrowind.Bulwarth;
using Tarrowind.Engine.Hosting;

return Launcher.Start(args, ["wave", "seed"], switches =>
    Launcher.Play("Bulwarth", switches, Scenes.All(switches).Find(switches.Scene)));
