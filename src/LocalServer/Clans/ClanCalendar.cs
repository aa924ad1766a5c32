namespace Tarrowind.LocalServer.Clans;

/// <summary>
/// Starts new days and battles, and lets the sample players act. Runs before each command instead of on a timer: nobody sees what
/// happens in between, and the server may well have been off at midnight.
/// </summary>
/// <param name="samples">Null if a new database should stay empty.</param>
internal sealed class ClanCalendar(
    Battles battles, SampleWorld? samples, SamplePlayers players, Database database, TimeProvider time)
{
    public void CatchUp()
    {
        var today = time.Today;
        var (day, battleStart) = database.First<(long, long)?>("SELECT day, battle_start FROM calendar") ?? Begin(today);

        // Earlier dates count as new too: a clock that was once years ahead must not stop the calendar for years.
        var isNewDay = today != day;
        var isNewWeek = WeekOf(today) != WeekOf(day);
        if (isNewDay)
            BeginDay(today, isNewWeek);

        // Before the battles are set up, because sample players make the clan of a lone founder large enough for one.
        players.FollowFounders(isNewDay);

        battles.DecideEnded();
        var start = battles.LatestStart;
        var hasBattleBegun = start != battleStart;
        if (hasBattleBegun)
        {
            battles.Begin(start);
            database.Execute("UPDATE calendar SET battle_start = @start", new { start });
        }

        // After the battles are set up, or the sample players' waves wouldn't count in them.
        if (isNewDay || hasBattleBegun)
            players.Play(isNewWeek);
        players.Respond();
    }

    // Day 0 was a Thursday, and weeks begin on Monday.
    private static long WeekOf(long day) => (day + 3) / 7;

    // Creates the samples at the first clans command, so that they don't delay the game's start. The latest battle counts as
    // already begun, so the samples' first battle is the next one.
    private (long Day, long BattleStart) Begin(long today)
    {
        samples?.Create();
        database.Execute("INSERT INTO calendar VALUES (@today, @LatestStart)", new { today, battles.LatestStart });
        return (today, battles.LatestStart);
    }

    private void BeginDay(long today, bool isNewWeek) => database.Execute(
        """
        UPDATE clans SET old_place = ranked.place, daily_gain = 0, weekly_gain = iif(@isNewWeek, 0, weekly_gain)
        FROM (SELECT id, row_number() OVER (ORDER BY score DESC, id) AS place FROM clans WHERE is_deleted = 0) AS ranked
        WHERE ranked.id = clans.id;
        UPDATE calendar SET day = @today
        """,
        new { today, isNewWeek });
}
