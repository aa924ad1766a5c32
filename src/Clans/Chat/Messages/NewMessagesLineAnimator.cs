namespace Tarrowind.Clans.Chat.Messages;

/// <summary>The moving band between new messages and those that the player has seen.</summary>
public sealed class NewMessagesLineAnimator : Widget, IUpdate
{
    /// <summary>How often the band repeats its text: enough for the widest chat.</summary>
    private const int ItemsCount = 14;

    private const float Spacing = 12, UnitsPerSecond = 30;

    private static readonly Color red = Color.Hex(0xE64B3C), hem = Color.Hex(0xAE2C22);
    private static readonly TextStyle letters = new(9.4f, Weight.Black);

    private readonly Row band = new() { Floating = true, Anchor = Anchor.Left, Spacing = Spacing };

    public NewMessagesLineAnimator()
    {
        Height = 13;
        Clips = true;
        for (var i = 0; i < ItemsCount; i++)
        {
            band.Add(new Label(Texts.ClansChatNewMessages) { Style = letters });
            band.Add(new Picture(Sprites.Effects.Spark) { Width = 8 });
        }

        Add(band);
    }

    /// <summary>Moves the band. It jumps back by one text at a time, which nobody sees, as all are alike.</summary>
    public void Update() =>
        band.Position = new Vector2(-(float)(Stage.Clock.RealNow * UnitsPerSecond % ((band.Width + Spacing) / ItemsCount)), 0.5f);

    protected override void Draw(Painter painter)
    {
        painter.Fill(Area, red);
        painter.Fill(Area with { Height = 1.6f }, hem);
    }
}
