namespace Crownmere.Server;

/// <remarks>What wonders bring to those who hold them, and who has ruled.</remarks>
public sealed partial class Wonders
{
    const string TempleDays = "temple_days";

    /// <summary>The entry of the agenda that ends a contest early.</summary>
    const string Victory = "victory";

    const int EarlierKings = 3;

    /// <summary>So long an alliance keeps the bonuses of a lost stronghold that its land reaches, in seconds.</summary>
    const int Farewell = Span.Hour;

    /// <summary>The tables of titles: a wonder's row has the bonuses of those who hold it.</summary>
    static readonly string[] s_titles = ["tolvar_kingdom_title_new", "ancient_title", "empire_wonder_title"];

    /// <summary>He is king, and his alliance holds a wonder, a temple and a bridge.</summary>
    public override void MakeVeteran(Player player)
    {
        if (Alliances.Of(player) is null)
            return;
        var k = Castles.Place(player).K;
        RememberKings(Take(k, WonderRules.Throne), Neighbours.Of(k));
        foreach (var id in (ReadOnlySpan<string>)[WonderRules.Throne, "101", "111", "121"])
            Give(Take(k, id), player);
        Courts.Appoint(Courts.Take(k, Courts.OfKingdom));
    }

    [Command("<wonder>: everyone who has logged in wins a wonder of the land where he is, such as 100, the throne")]
    public void win(string arguments)
    {
        foreach (var player in Server.Players.TakePresent().Where(player => Alliances.Of(player) is not null).ToList())
        {
            var wonder = Take(Castles.Place(player).K, arguments);
            Give(wonder, player);
            Tell(wonder);
        }
    }

    /// <summary>On a new day temples have new gifts.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetSubJsonTree(TempleDays) is not { Count: > 0 } days
            || days.GetKeys().FindAll(id => days.GetInt64(id) <= Now) is not { Count: > 0 } over)
            return;
        over.ForEach(id => days.Remove(id));
        if (Alliances.Of(player) is { } alliance)
            Show(player, alliance);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (Alliances.Of(player) is not { } alliance)
            return;
        var held = HeldBy(alliance);
        foreach (var wonder in held)
        {
            foreach (var blessing in wonder.IsTemple ? Blessings(wonder) : [])
                foreach (var (effect, value) in blessing.GetTree("effect_show"))
                    Add(blessing, effect, double.Parse($"{value}".TrimEnd('%'), System.Globalization.CultureInfo.InvariantCulture) / 100);
            var isJoined = IsJoined(wonder, alliance);
            var more = IsAlone(wonder, alliance) ? wonder.Row.GetDouble("monopoly_effect") : 0;
            AddTitle(wonder, need => isJoined || need == WonderRules.Always, more);
        }
        foreach (var wonder in LostBy(alliance))
            AddTitle(wonder, static need => need == WonderRules.WithLand, 0);

        void AddTitle(Wonder wonder, Predicate<int> counts, double more)
        {
            foreach (var entry in Title(wonder).Where(entry => entry.GetInt("judge") == 1 && counts(NeedOf(entry))))
                foreach (var effect in entry.GetSubJsonTree("effect_show")?.GetKeys() ?? [])
                    Add(entry, effect, entry.GetDouble("effect_show." + effect) * (1 + more));
        }

        void Add(JsonTree entry, string effect, double value)
        {
            var key = $"{entry.GetString("target_f")}_{effect}";
            buffs[key] = buffs.GetDouble(key) + value;
        }
    }

    /// <summary>Gives a wonder to a lord and his alliance.</summary>
    internal void Hold(Wonder wonder, Player lord)
    {
        var (before, alliance) = (AllianceOf(wonder), Alliances.Of(lord)!);
        if (before?.Id != alliance.Id)
        {
            if (before is not null)
            {
                CountTime(wonder, "gid", "uid");
                Lose(wonder, before);
            }
            (wonder.Notes["gid"], wonder.Notes["since"], wonder.Notes["led"]) = (alliance.Id, Now, Now);
            AwaitVictory(wonder);
        }
        else if (wonder.Notes.GetString("uid") != lord.Id)
        {
            CountTime(wonder, "uid");
            wonder.Notes["led"] = Now;
        }
        wonder.Notes["uid"] = lord.Id;
        Renew(before);
        Renew(alliance);
    }

    /// <summary>
    /// Enough is enough: who holds a wonder so long without a break needs no more of the contest. The lords of the server don't guard what
    /// they have had before, so whoever wants it has all the time that there is.
    /// </summary>
    void AwaitVictory(Wonder wonder)
    {
        if (wonder.Notes.GetString(Victory) is { Length: > 0 } earlier)
            Server.Agenda.Cancel(earlier);
        wonder.Notes.Remove(Victory);
        var since = wonder.Notes.GetInt64("since");
        if (!wonder.IsContested || AllianceOf(wonder) is null || since < wonder.Start && !IsPlayers(wonder)
            || wonder.Row.GetInt64("hold_time") is not (> 0 and var enough)
            || Math.Max(since, wonder.Start) + enough is var end && end >= wonder.End)
            return;
        wonder.Notes[Victory] = Server.Agenda.Add(Math.Max(Now, end), End,
            JsonTree.Create("k", wonder.K, "id", wonder.Id, "since", since));
    }

    /// <summary>Whether a player is the lord of a wonder. Whoever has given up his account rules no longer than others.</summary>
    bool IsPlayers(Wonder wonder) => HolderOf(wonder) is { HasAccount: true } lord && Group<Accounts>().Exists(lord);

    /// <summary>Lets the bonuses that a stronghold has by the land around it go on for a while.</summary>
    void Lose(Wonder wonder, Alliance alliance)
    {
        if (!IsJoined(wonder, alliance) || !Title(wonder).Any(static entry => NeedOf(entry) == WonderRules.WithLand))
            return;
        wonder.Notes.SetInt64("lost." + alliance.Id, Now + Farewell);
        Server.Agenda.Add(Now + Farewell, Forget, JsonTree.Create("k", wonder.K, "id", wonder.Id, "gid", alliance.Id));
    }

    internal void Forget(JsonTree about)
    {
        var (notes, gid) = (Take(about.GetInt("k"), about.GetString("id")).Notes, about.GetString("gid"));
        // It may have been won and lost again meanwhile.
        if (notes.GetInt64("lost." + gid) > Now)
            return;
        notes.Remove("lost." + gid);
        Renew(Alliances.Find(gid));
    }

    /// <summary>What an alliance holds belongs to another one from now on. The lords who lead there go on leading.</summary>
    internal void PassOn(Alliance from, Alliance to)
    {
        foreach (var known in Find(static _ => true))
        {
            var wonder = Take(known.K, known.Id);
            foreach (var book in Ages(wonder).Select(static age => age.Book + ".gid."))
                if (wonder.Notes.GetInt64(book + from.Id) is > 0 and var seconds)
                    wonder.Notes.AddInt64(book + to.Id, seconds);
            if (wonder.Notes.GetString("gid") == from.Id)
                wonder.Notes["gid"] = to.Id;
        }
    }

    /// <summary>Whatever lords hold in a kingdom is nobody's from now on.</summary>
    internal void Leave(int k)
    {
        foreach (var id in Kingdoms.Of(k).Wonders.GetKeys())
        {
            var wonder = Take(k, id);
            if (AllianceOf(wonder) is not { } alliance)
                continue;
            Free(wonder);
            wonder.Notes.Remove("won");
            Renew(alliance);
        }
    }

    /// <summary>Whatever an alliance holds that is about to end is nobody's from now on.</summary>
    internal void GiveUp(Alliance alliance)
    {
        foreach (var held in HeldBy(alliance))
        {
            var wonder = Take(held.K, held.Id);
            Free(wonder);
            Tell(wonder);
        }
    }

    /// <summary>Nobody holds a wonder any more. The time for which somebody has stays his.</summary>
    void Free(Wonder wonder)
    {
        CountTime(wonder, "gid", "uid");
        foreach (var note in (ReadOnlySpan<string>)["gid", "uid", "since", "led"])
            wonder.Notes.Remove(note);
    }

    /// <summary>Adds the time of those who hold a wonder until now to that of all who have.</summary>
    /// <param name="whose">"uid" for their leader, "gid" for the alliance.</param>
    void CountTime(Wonder wonder, params ReadOnlySpan<string> whose)
    {
        foreach (var who in whose)
            foreach (var age in Ages(wonder))
                if (SecondsIn(wonder, who, age) is > 0 and var seconds)
                    wonder.Notes.AddInt64($"{age.Book}.{who}.{wonder.Notes.GetString(who)}", seconds);
    }

    /// <summary>The seconds of all who have held a wonder, and of those who do now.</summary>
    /// <param name="who">"uid" for lords, "gid" for alliances.</param>
    /// <param name="season">A season of the ancient realm; null for what counts now.</param>
    internal JsonTree Held(Wonder wonder, string who, int? season = null)
    {
        var age = Ages(wonder).Last(age => season is null || age.Book == BookOf(season.Value));
        var held = wonder.Notes.GetSubJsonTree($"{age.Book}.{who}")?.Clone() ?? new();
        if (AllianceOf(wonder) is not null && SecondsIn(wonder, who, age) is > 0 and var seconds)
            held.AddInt64(wonder.Notes.GetString(who), seconds);
        return held;
    }

    /// <summary>Who keeps a wonder until its season is over, since lords fight for it no more; null as long as they do.</summary>
    internal Player? KeeperOf(Wonder wonder) =>
        wonder.HasContests && !wonder.IsContested && wonder.Start >= Ages(wonder).Last().End ? HolderOf(wonder) : null;

    /// <summary>The wonders of an alliance as its members see them in their lists, and what it has just lost.</summary>
    internal List<JsonTree> ListOf(Alliance alliance, Player player) =>
    [
        .. HeldBy(alliance).Select(wonder => Describe(wonder, alliance, player)),
        .. LostBy(alliance).Select(wonder =>
        {
            var lost = Describe(wonder, alliance, player);
            lost.Merge(JsonTree.Create("status", 0, "isAlone", 0, "inConnect", 1, "isOccupy", 0,
                "connectBuffTime", wonder.Notes.GetInt64("lost." + alliance.Id)));
            return lost;
        }),
    ];

    JsonTree Describe(Wonder wonder, Alliance alliance, Player player) => JsonTree.Create(
        "wonderId", wonder.Id, "kid", wonder.K, "type", (int)wonder.Type, "status", wonder.IsContested ? 1 : 0,
        "pkEndTime", wonder.End, "nextOpenTime", wonder.IsContested ? 0 : wonder.Start, "isAlone", IsAlone(wonder, alliance) ? 1 : 0,
        "inConnect", IsJoined(wonder, alliance) ? 1 : 0, "isOccupy", 1, "connectBuffTime", 0,
        "buff_ids", wonder.IsTemple ? wonder.Blessings() : [], "temple_reward_get", HasReward(wonder, player) ? 1 : 0);

    /// <summary>An alliance has other bonuses by what it holds now.</summary>
    internal void Renew(Alliance? alliance)
    {
        if (alliance is not null)
            Alliances.RenewPlayers(alliance);
        Show(alliance);
    }

    /// <summary>Lets the players of an alliance who are here know what it holds now. Others hear it when they log in.</summary>
    void Show(Alliance? alliance)
    {
        foreach (var player in alliance is null ? [] : Alliances.Present(alliance).ToList())
            Show(Server.Players.Take(player), alliance!);
    }

    void Show(Player player, Alliance alliance)
    {
        if (player.State.GetSubJsonTree("group") is { } group)
            group["wonder"] = ListOf(alliance, player);
    }

    /// <summary>What temples give to a lord's city, a record for each blessing.</summary>
    internal List<JsonTree> BlessingsFor(Player player) => Alliances.Of(player) is not { } alliance ? []
        : [.. HeldBy(alliance).Where(static wonder => wonder.IsTemple).SelectMany(static temple =>
            temple.Blessings().Select(id => JsonTree.Create("wonderId", temple.Id, "uniqueId", $"{temple.Id}_{id}")))];

    /// <summary>Whether today's gift of a temple waits for a player.</summary>
    internal bool HasReward(Wonder temple, Player player) => temple.Type == WonderType.TypeAncientTemple && !temple.IsContested
        && Alliances.Of(player)?.Id == temple.Notes.GetString("gid") && player.Notes.GetInt64($"{TempleDays}.{temple.Id}") <= Now;

    /// <summary>A temple gives each ally one gift a day.</summary>
    internal void TakeReward(Wonder temple, Player player)
    {
        player.Notes[TempleDays] ??= new JsonTree();
        player.Notes.SetInt64($"{TempleDays}.{temple.Id}", Server.Clock.NextMidnight);
        player.State.GetSubJsonTree("group")!["wonder"] = ListOf(Alliances.Of(player)!, player);
    }

    /// <summary>An alliance that holds all wonders of a kind gains more from each.</summary>
    internal bool IsAlone(Wonder wonder, Alliance alliance) => wonder.Row.GetDouble("monopoly_effect") > 0
        && Of(Kingdoms.Of(wonder.K)).Where(other => other.Type == wonder.Type).All(other => other.Notes.GetString("gid") == alliance.Id);

    /// <summary>Whether the land of those who hold a wonder reaches it. The greatest ones need no land.</summary>
    internal bool IsJoined(Wonder wonder, Alliance alliance) => wonder.Type == WonderType.Big || wonder.IsTemple
        || Group<Territories>().Reaches(Kingdoms.Of(wonder.K), alliance.Id, wonder.Place, wonder.Row.GetInt("size"));

    /// <summary>The kings of a kingdom and when each began to rule, the first one first.</summary>
    internal List<JsonTree> Kings(int k) => Kingdoms.Of(k).State.GetSubJsonTreeList("kings");

    static string BookOf(int season) => $"held.{season}";

    /// <summary>
    /// The times for which it is kept how long lords have held a wonder. In the ancient realm they begin anew with each season, and in the
    /// empire with each war.
    /// </summary>
    IEnumerable<(string Book, long Start, long End)> Ages(Wonder wonder)
    {
        var plan = Kingdoms.Plan(wonder.K);
        return plan == LandPlan.Ancient
            ? Group<RealmSeasons>().Seasons.Where(season => season.Number == 0 || season.Start <= Now)
                .Select(static season => (BookOf(season.Number), season.Start, season.End))
            : [("held", 0, plan == LandPlan.Empire ? Group<EmpireWar>().EndOfCount : long.MaxValue)];
    }

    /// <summary>For how long its present holder has held a wonder in such a time: a second as soon as he has it.</summary>
    long SecondsIn(Wonder wonder, string who, (string Book, long Start, long End) age)
    {
        var from = Math.Max(who == "uid" ? wonder.LedSince : wonder.Notes.GetInt64("since"), age.Start);
        return from <= Now && from < age.End ? Math.Max(1, Math.Min(Now, age.End) - from) : 0;
    }

    /// <summary>A lord rules the kingdom from now on. Whoever ruled before him and wins again goes on.</summary>
    void Crown(Wonder throne, Player king, long? since = null)
    {
        var kings = Kings(throne.K);
        if (kings.LastOrDefault()?.GetString("uid") != king.Id)
            Kingdoms.Take(throne.K).State.SetSubJsonTreeList("kings", [.. kings, JsonTree.Create("uid", king.Id, "t", since ?? Now)]);
    }

    /// <summary>The strongest lords of a kingdom have ruled it before, one after the other.</summary>
    void RememberKings(Wonder throne, List<Player> lords)
    {
        if (Kings(throne.K).Count > 0)
            return;
        foreach (var (i, king) in lords.TakeLast(EarlierKings).Index())
            Crown(throne, king, Now - (EarlierKings - i) * throne.Round);
    }

    void Give(Wonder wonder, Player player)
    {
        Hold(wonder, player);
        Win(wonder);
    }

    internal List<Wonder> HeldBy(Alliance alliance) => Find(notes => notes.GetString("gid") == alliance.Id);

    /// <summary>The strongholds whose bonuses go on for a while.</summary>
    List<Wonder> LostBy(Alliance alliance) => Find(notes => notes.GetSubJsonTree("lost") is { } lost
        && lost.GetInt64(alliance.Id) > Now && notes.GetString("gid") != alliance.Id);

    List<Wonder> Find(Predicate<JsonTree> fits) => [.. Kingdoms.Known.SelectMany(kingdom => kingdom.Wonders.Rows
        .Where(one => fits(one.Row)).Select(one => Find(kingdom.Number, one.Id)).OfType<Wonder>())];

    static int NeedOf(JsonTree entry) => entry.GetInt("buff_effect", WonderRules.Always);

    IEnumerable<JsonTree> Title(Wonder wonder) => s_titles.Select(table => Server.Tables[table].GetSubJsonTree(wonder.Id))
        .FirstOrDefault(static title => title is not null)?.Values.OfType<JsonTree>() ?? [];

    IEnumerable<JsonTree> Blessings(Wonder temple) => temple.Blessings().SelectMany(id =>
        Server.Tables["temple_buff"].Values.OfType<JsonTree>().Select(group => group.GetSubJsonTree($"{id}")).OfType<JsonTree>().Take(1));
}
