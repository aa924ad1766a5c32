/*
 * Chooses how the gallery runs: headless without Frames saves pictures through PictureWalk,
 * headless with Frames plays the chosen scene, and otherwise a GalleryFrame opens.
 */
using Tarrowind.Gallery;
using Tarrowind.Vavodazev.Scaling;

return Launcher.Start(args, [], switches =>
{
    if (switches is { IsHeadless: true, Frames: null })
        PictureWalk.Play(switches);
    else if (switches.IsHeadless)
        Launcher.Play("Bulwarth Gallery", switches, DesktopScales.Selector, Scenes.All.Find(switches.Scene));
    else
    {
        var first = Scenes.All.IndexOf(switches.Scene);
        Launcher.Play("Bulwarth Gallery", switches, DesktopScales.Selector, () => new GalleryFrame(first));
    }
});
