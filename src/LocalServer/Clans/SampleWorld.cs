/*
 * Create turns the word file into clans, members and chat. Each clan gets a strength, from 1 for
 * the first down towards 0, which sets its age and size and steers its scores and entry
 * requirement. Chat is written after the last clan is finished, because AddHistory reads each clan
 * back with its place. The Member objects are kept and reused as speakers, so that NoteOnline can
 * raise and save their online time. One seeded Random serves the whole run: an extra draw anywhere
 * shifts the later ones.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>Fills a new database with clans, players and chat, so that a lone player has company.</summary>
/// <param name="country">The server's country; some of the samples live there too.</param>
internal sealed class SampleWorld(
    string file, string country, Players players, Roster roster, Timeline timeline, ClanChat chat, GlobalChat globalChat,
    Badges badges, Database database, TimeProvider time)
{
    private const int IconCount = 24;
    private const int BestScore = 58;
    private const int TalksPerClan = 4;

    /// <summary>Seeded, so that every new server begins with a similar world.</summary>
    private readonly Random random = new(7);

    public void Create()
    {
        var options = new JsonSerializerOptions { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };
        var words = JsonSerializer.Deserialize<Words>(File.ReadAllText(file), options)!;
        string[] countries = [.. words.Countries.Prepend(country.ToLowerInvariant()).Distinct()];
        // Each nick is used once and the queue isn't refilled: Dequeue throws if the file offers
        // fewer nicks than there are members.
        var nicks = new Queue<string>(
            words.Epithets.SelectMany(_ => words.Names, (epithet, name) => $"{epithet} {name}")
                .Where(nick => nick.Length <= 15).Concat(words.Names).OrderBy(_ => random.Next()));

        List<Member[]> clans = [];
        foreach (var (index, (title, description)) in words.Clans.Index())
        {
            // The first clans are old, large and strong, the last ones new and small.
            var strength = 1 - (double)index / words.Clans.Count;
            var clan = AddClan(index, title, description, countries[index * 7 % countries.Length], strength);
            // The first clan gets 3 + 13 + 0 to 2, so 16 to 18 members, and the last no fewer than
            // the 3 speakers a talk needs. ToArray creates them here, before Recount counts them.
            var members = Enumerable.Range(0, 3 + (int)(strength * 13) + random.Next(3))
                .Select(rank => AddMember(clan, rank, nicks.Dequeue(), strength, countries)).ToArray();
            clans.Add(members);
            roster.Recount(clan.Id);
        }

        clans.ForEach(members => AddHistory(members, words));
        AddWorldTalk(clans, words);
    }

    private Clan AddClan(int index, string title, string description, string country, double strength)
    {
        // Ages run from 210 days down to just over 10. They must stay above 4 days, or the range
        // of joining dates in AddMember would be reversed and throw.
        var clan = roster.AddClan(time.Now - (long)((10 + strength * 200) * UnixTime.Day));
        clan.Title = title;
        clan.Description = description;
        clan.Country = country;
        clan.Icon = Clan.IconOf(index % IconCount);
        clan.IsPublic = index % 4 != 2;
        // Every third clan, from the second on, asks for 0, 5, 10 or 15 points: a strength of 0.9
        // gives 5 * (int)3.6 = 15.
        clan.JoinRequirement = index % 3 == 1 ? 5 * (int)(strength * 4) : 0;
        roster.Save(clan);
        database.Execute("INSERT INTO sample_clans VALUES (@Id)", new { clan.Id });
        return clan;
    }

    private Member AddMember(Clan clan, int rank, string nick, double strength, string[] countries)
    {
        var score = Math.Max(clan.JoinRequirement, 1 + (int)(BestScore * strength * (0.3 + 0.7 * random.NextDouble())));
        // The first member founded the clan. The others joined at least 4 days ago, before the
        // chat begins with a welcome 3 days ago.
        var joined = rank == 0 ? clan.Created : random.NextInt64(clan.Created, time.Now - 4 * UnixTime.Day);

        var player = players.Create(registered: joined - random.Next(1, 20) * UnixTime.Day);
        player.Nick = nick;
        player.Icon = Clan.IconOf(random.Next(IconCount));
        player.Country = random.Next(4) > 0 ? clan.Country : countries[random.Next(countries.Length)];
        player.Score = score;
        player.UpdatedDay = time.Today;
        SamplePlayers.SetWeeklyScore(player, Math.Min(score, random.Next(14)));
        player.DailyScore = Math.Min(player.WeeklyScore, random.Next(5));
        players.Save(player);

        // The roster stores an applicant who joined just now. The role must be replaced and saved
        // before Recount, which leaves applicants out.
        var member = roster.AddMember(player.Id, clan.Id, score);
        member.Role = rank switch { 0 => Role.Administrator, 1 or 6 => Role.Moderator, _ => Role.Member };
        member.Joined = joined;
        member.LastOnline = time.Now - random.NextInt64(60, 9 * UnixTime.Hour);
        roster.Save(member);
        // Recount sets only the member count and score, so the clan's gains are summed here,
        // player by player.
        database.Execute(
            """
            INSERT INTO sample_players VALUES (@Id);
            UPDATE clans SET daily_gain = daily_gain + @DailyScore, weekly_gain = weekly_gain + @WeeklyScore WHERE id = @clanId
            """,
            new { player.Id, player.DailyScore, player.WeeklyScore, clanId = clan.Id });
        return member;
    }

    private void AddHistory(Member[] members, Words words)
    {
        var clan = roster.GetClan(members[0].ClanId);
        var date = time.Now - 3 * UnixTime.Day;
        badges.Award(clan, date);
        // Shifts the present place by -1 to 2, so that clans seem to have moved. Place 1 becomes
        // 1, 1, 2 or 3.
        database.Execute(
            "UPDATE clans SET old_place = @place WHERE id = @Id",
            new { clan.Id, place = Math.Max(1, clan.Place + random.Next(-1, 3)) });
        chat.SetPinned(clan.Id, Say(members[0], words.Welcome.Replace("{clan}", clan.Title), date));

        foreach (var (index, talk) in words.ClanTalks.OrderBy(_ => random.Next()).Take(TalksPerClan).Index())
        {
            // Each talk starts in the first four hours of a five-hour slot: talk 0 between 20 and
            // 16 hours ago, talk 3 between 5 hours and 1 hour ago. One that takes less than an
            // hour ends before the next begins.
            date = time.Now - (TalksPerClan - index) * 5 * UnixTime.Hour + random.NextInt64(4 * UnixTime.Hour);
            var speakers = members.OrderBy(_ => random.Next()).ToArray();
            foreach (var line in talk)
            {
                Say(speakers[line.Speaker], line.Text, date += random.Next(20, 240));
                if (line.Sticker != null)
                    timeline.Add(speakers[line.Speaker], ItemType.Sticker, new() { ["sticker_id"] = line.Sticker }, date += 5);
            }
        }
    }

    private long Say(Member member, string text, long date)
    {
        NoteOnline(member, date);
        return timeline.Add(member, ItemType.Message, new() { ["message"] = text }, date);
    }

    private void NoteOnline(Member member, long date)
    {
        member.LastOnline = Math.Max(member.LastOnline, date);
        roster.Save(member);
    }

    private void AddWorldTalk(List<Member[]> clans, Words words)
    {
        // Allows 20 minutes a talk, about six lines at 100 to 299 seconds each. The date runs on
        // through the talks, so much longer ones would end in the future.
        var date = time.Now - words.WorldTalks.Length * 20 * 60;
        foreach (var (index, talk) in words.WorldTalks.Index())
        {
            var speakers = clans.OrderBy(_ => random.Next()).Select(members => members[random.Next(members.Length)]).ToArray();
            foreach (var line in talk)
            {
                var speaker = players.Get(speakers[line.Speaker].PlayerId);
                globalChat.AddMessage(speaker.Id, speaker.Country, line.Text, date += random.Next(100, 300));
                NoteOnline(speakers[line.Speaker], date);
            }

            // Talks 1, 3 and 5 are followed by adverts 0, 1 and 2, while there are any left.
            if (index % 2 == 1 && index / 2 < words.Adverts.Length)
            {
                var recruiter = speakers[^1];
                globalChat.AddAdvert(recruiter, players.Get(recruiter.PlayerId).Country, words.Adverts[index / 2], date += 60);
                NoteOnline(recruiter, date);
            }
        }
    }

    private sealed record Words(
        string[] Countries, string[] Epithets, string[] Names, OrderedDictionary<string, string> Clans, string Welcome,
        Line[][] ClanTalks, Line[][] WorldTalks, string[] Adverts);

    /// <param name="Speaker">Which of the talk's three speakers says it, from 0 to 2.</param>
    /// <param name="Sticker">Sent after the text, in clan chats only.</param>
    private sealed record Line(int Speaker, string Text, string? Sticker);
}
