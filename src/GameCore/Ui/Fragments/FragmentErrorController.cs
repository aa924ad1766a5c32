/*
 * Builds one error cover that is used again for each failure: Show stores the action and fades the
 * cover in, and the button's Repeat fades it out and runs the action.
 */
namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Says why a page is empty, and lets the player try again.</summary>
internal sealed class FragmentErrorController : FragmentCover
{
    private const float MaxTextWidth = 260;

    private readonly Label title = new() { Style = Theme.Heading, Align = Align.Center, MaxWidth = MaxTextWidth };
    private readonly Label message = new() { Style = Theme.Text, Align = Align.Center, MaxWidth = MaxTextWidth };
    private Block? repeatBlock;

    public FragmentErrorController()
    {
        Add(new Picture(Sprites.Icons.Cloud) { Width = 64 });
        Add(title);
        Add(message);
        Add(new Row
        {
            Padding = new Insets(0, Theme.Gap, 0, 0),
            Children = [new Button(Texts.KrgcUiRepeat, Repeat) { Icon = Sprites.Icons.Refresh, Height = 38 }],
        });
    }

    public void Show(Block repeatBlock, Phrase title, Phrase message)
    {
        // The first error keeps its texts and action until it is hidden.
        if (IsShown)
            return;
        this.repeatBlock = repeatBlock;
        this.title.Text = title;
        this.message.Text = message;
        Fade(true);
    }

    private void Repeat()
    {
        if (!IsShown)
            return;
        // Hides before running the action, which may fail at once and call Show, and that returns
        // early while IsShown.
        Hide();
        repeatBlock.SafeInvoke();
    }
}
