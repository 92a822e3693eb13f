namespace Crownmere.Server;

/// <remarks>
/// Contests: lords fight for a wonder until one of them has held it long enough, or until the time is over. Whoever stands there then is
/// its lord until the next contest.
/// </remarks>
public sealed partial class Wonders
{
    /// <summary>
    /// In one of so many contests that nobody sees, a wonder gets another lord: one of the most eager. The allies of players hold theirs
    /// for longer.
    /// </summary>
    const int Loss = 2, LossOfAllies = 20, Eager = 5;

    /// <summary>Whoever comes back hears of the last so many wonders that have a new lord.</summary>
    const int MostNews = 3;

    /// <summary>When all heard that a wonder has a new lord.</summary>
    const string News = "news";

    [Command("[wonder]: lords fight for a wonder, such as 101, from now on, or its contest ends; without a number, for all of them")]
    public string contest(string arguments)
    {
        // Those of other kingdoms have the same names. Only realms have some of their own.
        var all = Kingdoms.Known.SelectMany(Of).Where(wonder => wonder.HasContests && (arguments == "" || wonder.Id == arguments))
            .GroupBy(wonder => Kingdoms.Played.Contains(wonder.K)).MaxBy(static group => group.Key)?.ToList() ?? [];
        var isOn = all.Exists(static wonder => wonder.IsContested);
        foreach (var wonder in all)
            if (isOn && wonder.IsContested)
                End(About(wonder));
            else if (!isOn)
                Plan(Take(wonder.K, wonder.Id), Now);
        return all.Count == 0 ? "There is no such wonder." : "";
    }

    /// <summary>Tells a player what his alliance holds by now.</summary>
    public override void Welcome(Player player)
    {
        if (Alliances.Of(player) is { } alliance)
            Show(player, alliance);
    }

    /// <summary>Kingdoms that were there before their wonders had contests get them here too.</summary>
    public override void Resume()
    {
        foreach (var wonder in Kingdoms.Known.SelectMany(Of).Where(wonder => wonder.HasContests
            && !Server.Agenda.Has(wonder.Notes.GetString("entry"))).ToList())
        {
            var missed = wonder.End > Now ? 0 : (Now - wonder.End) / wonder.Round + 1;
            Plan(Take(wonder.K, wonder.Id), wonder.Start + missed * wonder.Round);
        }
        foreach (var wonder in Kingdoms.Known.SelectMany(Of).Where(wonder => wonder.HasContests && wonder.IsContested
            && !Server.Agenda.Has(wonder.Notes.GetString(Victory))).ToList())
            AwaitVictory(Take(wonder.K, wonder.Id));
    }

    /// <summary>Sets the times of a kingdom's contests, and lets all see its bridges open when their day comes.</summary>
    internal void PlanOpening(Kingdom kingdom)
    {
        foreach (var wonder in Of(kingdom).ToList())
            if (wonder.HasContests)
            {
                // Others have fought here before anybody came to see it.
                if (Kingdoms.StartOf(kingdom.Number) + wonder.Row.GetInt64("open_day") * Span.Day + wonder.Round < Now)
                {
                    if (wonder.Type == WonderType.Big)
                        RememberKings(Take(wonder.K, wonder.Id), [.. Rivals(wonder).SkipLast(1)]);
                    Award(Take(wonder.K, wonder.Id), Rivals(wonder).LastOrDefault());
                }
                Plan(Take(wonder.K, wonder.Id), wonder.Start);
            }
            else if (wonder.Start > Now)
                Server.Agenda.Add(wonder.Start, Open, About(wonder));
        if (Kingdoms.Plan(kingdom.Number) == LandPlan.Empire)
            Group<EmpireWar>().Occupy();
    }

    /// <summary>Sets when lords fight for a wonder next.</summary>
    internal void Plan(Wonder wonder, long start)
    {
        foreach (var planned in (ReadOnlySpan<string>)["entry", Victory])
            if (wonder.Notes.GetString(planned) is { Length: > 0 } entry)
                Server.Agenda.Cancel(entry);
        wonder.Notes.Remove(Victory);
        wonder.Notes["start"] = start;
        wonder.Notes["entry"] = Server.Agenda.Add(Math.Max(Now, start), Open, About(wonder));
    }

    /// <summary>Lords may fight for a wonder now, or cross a bridge.</summary>
    internal void Open(JsonTree about)
    {
        if (Find(about.GetInt("k"), about.GetString("id")) is not { } wonder)
            return;
        if (wonder.HasContests)
        {
            wonder = Take(wonder.K, wonder.Id);
            wonder.Notes["entry"] = Server.Agenda.Add(wonder.End, End, About(wonder));
            AwaitVictory(wonder);
        }
        Tell(wonder);
    }

    /// <summary>A contest is over. Its winners are rewarded and go home.</summary>
    internal void End(JsonTree about)
    {
        var wonder = Take(about.GetInt("k"), about.GetString("id"));
        if (!wonder.HasContests || about.ContainsKey("since")
            && (!wonder.IsContested || about.GetInt64("since") != wonder.Notes.GetInt64("since")))
            return;
        var guards = Group<Garrisons>().Guards(wonder.K, wonder.Place);
        var next = Server.Agenda.NextTime(wonder.Start + wonder.Round, wonder.Round);
        if (AllianceOf(wonder) is null || IsLost(wonder, guards))
            Award(wonder, Rivals(wonder).TakeLast(Eager).OrderBy(_ => Server.Chance.Next()).FirstOrDefault());
        else
        {
            // Whoever has left the alliance has held it until now. From here on its leader does.
            if (AllianceOf(wonder) is { } alliance && !alliance.Has(wonder.Notes.GetString("uid")))
                Hold(wonder, Neighbours.Get(alliance.LeaderId));
            foreach (var id in guards.Select(static army => army.Owner).Append(wonder.Notes.GetString("uid")).Distinct())
                if (Server.Players.Find(id) is { HasAccount: true } lord)
                    Server.Agenda.Add(Now, Reward, JsonTree.Create("uid", lord.Id, "k", wonder.K, "id", wonder.Id, "first", wonder.IsNew));
            Win(wonder);
        }
        if (wonder.Notes.GetInt64("since") >= wonder.Start && HolderOf(wonder) is { } winner)
        {
            Group<ChatLife>().Spread(wonder.K, "wonder", winner);
            // Temples change hands each day.
            if (!wonder.IsTemple)
            {
                wonder.Notes[News] = Now;
                // Of the ancient realm's great city all kingdoms hear.
                Announce(Server.Players.Present.Where(player =>
                    Castles.Place(player).K == wonder.K || wonder.Type == WonderType.TypeAncientCity), wonder, winner);
            }
        }
        Plan(wonder, Math.Max(next, Now + 1));
        Group<Garrisons>().SendHome(wonder.K, wonder.Place);
        Tell(wonder);
    }

    /// <summary>
    /// One of those who have held a wonder gets his reward, in a turn of his own: what fails for him doesn't take theirs from others.
    /// </summary>
    internal void Reward(JsonTree about)
    {
        var (lord, isFirst) = (Server.Players.Take(about.GetString("uid")), about.GetBool("first"));
        var wonder = Find(about.GetInt("k"), about.GetString("id"))!;
        Mail.Send(lord, isFirst ? "wonder_first" : "wonder_held",
            wonder.Row.GetSubJsonTree(isFirst ? "first_reward" : "own_reward"), MailWord.Key($"wonder_{wonder.Id}"));
        if (wonder.Notes.GetString("uid") == lord.Id)
            Group<RealmSeasons>().Praise(lord, wonder);
        if (wonder.Type == WonderType.Big)
            LordTitleActions.Give(lord, LordTitleActions.Kingmaker);
    }

    /// <summary>Tells a player who comes back which wonders around him have got a new lord since a time.</summary>
    internal void AnnounceSince(long time, Player listener)
    {
        foreach (var wonder in Of(Kingdoms.Of(Castles.Place(listener).K)).Where(wonder => wonder.Notes.GetInt64(News) > time)
            .OrderBy(static wonder => wonder.Notes.GetInt64(News)).TakeLast(MostNews))
            if (HolderOf(wonder) is { } lord)
                Announce([listener], wonder, lord);
    }

    void Announce(IEnumerable<Player> listeners, Wonder wonder, Player lord) => NoticeActions.Publish(listeners, NoticeKind.WonderTaken,
        "wonder_id", wonder.Id, "wonder_kxy", $"{wonder.K}_{wonder.Place.X}_{wonder.Place.Y}",
        "gSName", Alliances.Of(lord)?.State.GetString("g_s_name") ?? "", "str", lord.Name);

    /// <summary>
    /// Whether others have taken a wonder in a contest that no player fought in. What a player has won is his until then, but his allies
    /// lose theirs as others do.
    /// </summary>
    bool IsLost(Wonder wonder, List<March> guards) => wonder.Notes.GetInt64("since") < wonder.Start && guards.Count == 0
        && !IsPlayers(wonder) && Server.Chance.Next(Alliances.HasPlayers(AllianceOf(wonder)!) ? LossOfAllies : Loss) == 0;

    /// <summary>What no player has taken belongs to a lord of the server: the greater it is, the stronger he is.</summary>
    void Award(Wonder wonder, Player? lord)
    {
        if (lord is not null)
            Give(wonder, lord);
    }

    void Win(Wonder wonder)
    {
        var blessings = wonder.Blessings();
        wonder.Notes.AddInt("won", 1);
        if (!wonder.Blessings().SequenceEqual(blessings))
            Renew(AllianceOf(wonder));
        if (HolderOf(wonder) is not { } lord || wonder.Type is not (WonderType.Big or WonderType.TypeAncientCity))
            return;
        if (wonder.Type == WonderType.Big)
            Crown(wonder, lord);
        // A lord of the server may only be settling here, while his kingdom begins.
        if (lord.HasAccount)
            Enthrone(About(wonder));
        else
            Server.Agenda.Add(Now, Enthrone, About(wonder));
    }

    /// <summary>Whoever holds the throne or the holy city now has a court of his own.</summary>
    internal void Enthrone(JsonTree about)
    {
        var wonder = Find(about.GetInt("k"), about.GetString("id"))!;
        if (HolderOf(wonder) is not { } lord)
            return;
        if (wonder.Type == WonderType.Big)
            Courts.Crown(wonder.K, lord);
        else
            Courts.Begin(wonder.K, Courts.OfRealm, lord);
    }

    /// <summary>The lords of the server who would go for a wonder, the most eager one last.</summary>
    internal List<Player> Rivals(Wonder wonder)
    {
        var lords = Neighbours.AtHome(wonder.K).FindAll(lord => Alliances.Of(lord) is { } alliance && alliance.Id != wonder.Notes.GetString("gid")
            && !Neighbours.IsOnJourney(lord.Id));
        return lords[..(int)Math.Ceiling(lords.Count * wonder.Row.GetDouble("fame", 1))];
    }

    static JsonTree About(Wonder wonder) => JsonTree.Create("k", wonder.K, "id", wonder.Id);
}
