namespace Tarrowind.Clans.Chat.Input;

/// <summary>The player's unsent text in one chat. It outlives the window, as does a message that is being sent.</summary>
public sealed class Draft
{
    /// <summary>The text in the field.</summary>
    public string Text { get; set; } = "";

    public MentionedPlayer? MentionedPlayer { get; set; }

    /// <summary>The last message, until it's delivered or put back in the field.</summary>
    public string Sent { get; set; } = "";

    /// <summary>A message is being sent. The next one has to wait until that's done.</summary>
    public bool IsSending { get; set; }
}
