/*
 * Hands the launcher the game's own switches, wave and seed, and the scene that the scene switch
 * selects.
 */
using Tarrowind.Bulwarth.Start.Opening;
using Tarrowind.Vavodazev.Scaling;

return Launcher.Start(
    args, [("wave", "with --scene city or battle: try that wave; nothing is kept"), ("seed", "the luck of such a try")],
    switches => Launcher.Play(
        "Bulwarth", switches, DesktopScales.Selector, Scenes.All(switches).Find(switches.Scene), !Scenes.IsTry(switches),
        LoadingSceneController.Art));
