using Tarrowind.Clans.Model.Chat;

namespace Tarrowind.SampleClans;

/// <summary>Writes chat messages straight into the server's database, to save days, or thousands of requests.</summary>
public static class SampleChats
{
    /// <summary>Messages that could break the layout of the chat.</summary>
    public static readonly string[] HostileTexts =
    [
        string.Concat(Enumerable.Repeat("The wall must stand! ", 15))[..300],
        new('W', 300),
        "<color=#FF0000>red</color> <quad width=90 height=1> {0} {1} \uFFFC a|b \U0001F600",
        "مرحبا بالجميع، المعركة يوم السبت 12 \u202Eesrever",
        string.Concat("Zalgo".Select(static letter => letter + new string('\u0301', 25) + new string('\u0323', 25))),
        string.Concat(Enumerable.Repeat("\U0001F600\u2764\uFE0F\U0001F525", 50)),
        "high" + new string('\n', 200) + "low",
    ];

    /// <summary>Adds an item to the chat of the player's clan.</summary>
    public static void AddChatItem(
        this ClansPlayground playground, SamplePlayer player, ClanChatFeedItemType type,
        params (string Name, JSONNode Value)[] info) =>
        playground.Server.Execute(
            "INSERT INTO items (clan_id, player_id, date, type, info) VALUES (@clan, @Id, @Now, @type, @info)",
            new
            {
                clan = player.State.Clan!.Id, player.Id, playground.Now, type = (int)type,
                info = JSONNode.Of(info).ToString(),
            });

    /// <summary>Replaces the chat of the two players' clan with numbered messages of one to three lines.</summary>
    public static void FillChat(this ClansPlayground playground, SamplePlayer one, SamplePlayer other, int count) =>
        playground.Server.Execute(
            """
            DELETE FROM items WHERE clan_id = @clan;
            WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < @count)
            INSERT INTO items (clan_id, player_id, date, type, info)
            SELECT @clan, iif(n % 3, @other, @one), @Now - (@count - n) * 60, @type, json_object('message',
                n || iif(n % 5, ' ', ' ' || char(128293)) || substr(@words, 1, 8 + n * 37 % 140))
            FROM numbers
            """,
            new
            {
                clan = one.State.Clan!.Id, one = one.Id, other = other.Id, playground.Now, count, words = HostileTexts[0],
                type = (int)ClanChatFeedItemType.Message,
            });
}
