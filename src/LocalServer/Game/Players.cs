/*
 * Reads and writes player rows and the social accounts linked to them, through the database it is
 * given. Callers change a Player in memory and pass it to Save; until then the row keeps its old
 * values. Create inserts only the id, key and time, then reads the row back, so its result carries
 * the number and defaults that the table supplied.
 */
using System.Security.Cryptography;

namespace Tarrowind.LocalServer.Game;

/// <summary>The table of players.</summary>
internal sealed class Players(Database database)
{
    public Player? Find(string id) => database.First<Player>("SELECT * FROM players WHERE id = @id", new { id });

    public Player Get(string id) => Find(id) ?? throw new RequestException(ErrorCodes.UnknownPlayer, "Unknown player", 404);

    public List<Player> FindBySocialId(string network, string socialId) => database.All<Player>(
        """
        SELECT players.* FROM social_accounts JOIN players ON id = player_id
        WHERE network = @network AND social_id = @socialId LIMIT 10
        """,
        new { network, socialId });

    public Player Create(long registered)
    {
        // Random, so that a save from another server doesn't match somebody else's id.
        string id;
        // The upper bound is exclusive, so an id has nine digits, from 100000000 to 999999999. A
        // taken id is drawn again.
        do
            id = RandomNumberGenerator.GetInt32(100_000_000, 1_000_000_000).ToString(CultureInfo.InvariantCulture);
        while (Find(id) != null);

        database.Execute(
            "INSERT INTO players (id, private_key, registered) VALUES (@id, @key, @registered)",
            new { id, key = Digests.RandomKey(32), registered });
        return Get(id);
    }

    /// <summary>
    /// Finds the row by Number. The id, key and registration time stay as Create wrote them.
    /// </summary>
    public void Save(Player player) => database.Execute(
        """
        UPDATE players SET nick = @Nick, icon = @Icon, country = @Country, score = @Score, weekly_score = @WeeklyScore,
            daily_score = @DailyScore, updated_day = @UpdatedDay, data = @Data
        WHERE number = @Number
        """,
        player);

    public void SetSocialAccounts(Player player, IEnumerable<(string Network, string SocialId)> accounts)
    {
        // The given accounts replace the old ones, so an empty sequence unlinks the player from
        // all networks.
        database.Execute("DELETE FROM social_accounts WHERE player_id = @Id", new { player.Id });
        foreach (var (network, socialId) in accounts)
        {
            database.Execute(
                "INSERT OR IGNORE INTO social_accounts VALUES (@Id, @network, @socialId)", new { player.Id, network, socialId });
        }
    }
}
