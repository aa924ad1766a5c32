using System.Globalization;
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.Vavodazev.Scaling;

// Whatever the player's language, -1.5 is -1.5.
var culture = (CultureInfo)CultureInfo.CurrentCulture.Clone();
(culture.NumberFormat.NumberDecimalSeparator, culture.NumberFormat.NegativeSign) = (".", "-");
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = culture;

return Launcher.Start(
    args, [("wave", "with --scene city or battle: try that wave; nothing is kept"), ("seed", "the luck of such a try")],
    switches => Launcher.Play(
        "Bulwarth", switches, DesktopScales.Selector, Scenes.All(switches).Find(switches.Scene), !Scenes.IsTry(switches),
        LoadingSceneController.Art));
