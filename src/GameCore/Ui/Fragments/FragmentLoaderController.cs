/*
 * Covers a waiting page with a spinner above a title, and can be shown again after hiding.
 */
namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Says what the page waits for.</summary>
internal sealed class FragmentLoaderController : FragmentCover
{
    private readonly Label title = new() { Style = Theme.Name, Align = Align.Center };

    public FragmentLoaderController()
    {
        Add(new Spinner());
        Add(title);
    }

    public void Show(Phrase title)
    {
        // Only a hidden loader takes a new title.
        if (!IsShown)
            this.title.Text = title;
        Fade(true);
    }
}
