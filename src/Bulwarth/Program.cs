using System.Globalization;
using Tarrowind.Bulwarth;
using Tarrowind.Bulwarth.Shell;
using Tarrowind.Engine.Hosting;

// Whatever the player's language, 1.5 is 1.5.
var culture = (CultureInfo)CultureInfo.CurrentCulture.Clone();
culture.NumberFormat.NumberDecimalSeparator = ".";
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = culture;

return Launcher.Start(args, ["wave", "seed"], switches =>
{
    var scene = Scenes.All(switches).Find(switches.Scene);
    Launcher.Play("Bulwarth", switches, () => new Game(scene()));
});
