namespace Tarrowind.Clans.Model.Chat;

/// <summary>An outgoing message. The core fills in the sender.</summary>
public sealed record ChatMessage(string Message)
{
    public string SenderId { get; init; } = "";

    public string SenderNickname { get; init; } = "";

    public string? MentionedPlayerId { get; set; }

    public bool HasMessage => ValidateHelper.IsVisible(Message);
}

/// <summary>The player whom a message replies to.</summary>
public sealed record MentionedPlayer(string Id, string Nickname);
