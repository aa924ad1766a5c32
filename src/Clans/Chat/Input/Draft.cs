namespace Tarrowind.Clans.Chat.Input;

/// <summary>What the player writes in one chat. It outlives the window, and so does the wait for a message to arrive.</summary>
public sealed class Draft
{
    /// <summary>What stands in the field.</summary>
    public string Text { get; set; } = "";

    public MentionedPlayer? MentionedPlayer { get; set; }

    /// <summary>The last message. It is kept until it has arrived, or is in the field again.</summary>
    public string Sent { get; set; } = "";

    /// <summary>A message is on its way, and no second one is sent.</summary>
    public bool IsSending { get; set; }
}
