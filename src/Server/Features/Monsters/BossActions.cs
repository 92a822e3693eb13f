using System.Globalization;
using ZemPb3;

namespace Crownmere.Server;

/// <summary>What the lords of a kingdom have done to its boss in one round: their damage by their ids, and who struck last.</summary>
public sealed class Boss : Record
{
    public const string Last = "last";

    /// <summary>Where he stands, as soon as an army has set out against him.</summary>
    public (int X, int Y)? Place
    {
        get => State.GetSubJsonTree("place") is { } place ? (place.GetInt("x"), place.GetInt("y")) : null;
        set => State["place"] = JsonTree.Create("x", value!.Value.X, "y", value.Value.Y);
    }

    public JsonTree Wounds => State.GetSubJsonTree("wounds")!;
}

/// <summary>
/// A boss comes over each kingdom for two days. All its lords strike him, and whoever hurts him most is paid best. How far the lords of the
/// server have come follows from the time; only what players do is kept.
/// </summary>
[Answers("WorldBossAction")]
public sealed class BossActions(GameServer server) : TimedEvent(server, Event), IMapCells, ITarget, ISharedByAllies
{
    const string Event = "WORLD_BOSS", Paid = "paid", PaidFor = "paid_for", Together = "together", Kind = "11";

    const int Whole = 100, LongestList = 100;

    /// <summary>How far from the newcomers' land he may stand, in cells.</summary>
    const int NearX = 24, NearY = 40;

    /// <summary>With so many heroes lords hunt at best, and so often in a round.</summary>
    const int Hunters = 5, MostBlows = 25;

    readonly Records<Boss> m_bosses = new(server, "boss");

    /// <summary>What a lord of the server can do in a round at best, by his castle. It follows from the tables.</summary>
    readonly Dictionary<int, long> m_best = [];

    Round Round => Calendar.RoundOf(Event)!;

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        var (round, k) = (Round, kingdom.Number);
        // In a realm nobody is at home, and so nobody would be paid for him.
        if (Now < round.Start || Now >= round.End || Group<Realms>().IsRealm(k) || Math.Abs(area.X - Castles.StartX) > area.Width + NearX
            || Math.Abs(area.Y - Castles.StartY) > area.Height + NearY
            || PlaceOf(kingdom, round.Number) is not var (x, y) || !area.Has(x, y))
            yield break;
        var health = Health(k);
        if (health <= 0)
            yield break;
        yield return new()
        {
            K = k, X = x, Y = y, Tp = (int)MAP_TP.NPC, Lv = 1,
            Info = new() { Id = Kind, Type = Kind, Hp = (int)Math.Ceiling(health), ET = (int)round.End },
        };
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) => detail.MapNpcDetail = new()
    {
        Id = Kind, Type = int.Parse(Kind), Lv = cell.Lv, EndTime = $"{cell.Info.ET}",
        Hp = Health(cell.K).ToString("0.##", CultureInfo.InvariantCulture),
    };

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        Group<HuntActions>().Begin(owner, march, cell, order);
        // From now on he gives way to nobody who settles beside him, or they wouldn't find him.
        Take(cell.K, Round.Number).Place = (cell.X, cell.Y);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell) => Group<HuntActions>().Hunt(owner, march, cell, Strike);

    /// <summary>He comes to the land of an old lord at once.</summary>
    public override void MakeVeteran(Player player) => Calendar.Bring(Event);

    public override void Settle(Player player)
    {
        // Prizes don't wait for the end of the round.
        if (BookOf(player) is { } book && RoundOf(player)?.Number == book.GetInt(Number))
            Pay(player, book, static state => state is BossState.Killed or BossState.Escaped);
        base.Settle(player);
    }

    bool ISharedByAllies.NeedsAllies => false;

    /// <summary>The place that his alliance has by now is his, whoever strikes for it later.</summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        if (BookOf(player) is { } book)
            foreach (var (k, _) in StruckBy(player, book))
                book.SetInt($"{Together}.{k}", PlaceOf(alliance, Rank(k, book.GetInt(Number))));
    }

    public JsonTree? view(Player player, JsonTree request)
    {
        var (round, k) = (Round, MoveActions.HomeOf(player));
        var state = State(k);
        var view = JsonTree.Create("fn", state, "boss_hp", Math.Round(Health(k), 2),
            "last_time", (state switch { BossState.Waiting => round.Start, BossState.Awake => round.End, _ => round.Gone }) - Now);
        if (state == BossState.Awake && PlaceOf(Kingdoms.Of(k), round.Number) is var (x, y))
            (view["k"], view["x"], view["y"]) = (k, x, y);
        return view;
    }

    public JsonTree? ranking(Player player, JsonTree request)
    {
        var (k, round) = (MoveActions.HomeOf(player), Round);
        var lords = Now < round.Start ? [] : Rank(k, round.Number);
        return JsonTree.Create("rank", lords.Take(LongestList).ToList(), "group_rank", RankAlliances(lords),
            "my_rank", lords.FindIndex(row => row.GetString("uidk") == player.Key) + 1,
            "my_hurt", m_bosses.Find(Name(k, round.Number))?.Wounds.GetInt64(player.Id) ?? 0);
    }

    [Command("<percent>: leaves the boss of whoever is here so much of his health; \"events WORLD_BOSS start\" brings him")]
    public string boss(string arguments)
    {
        var k = Kingdoms.Played[0];
        var number = Round.Number;
        var left = double.Parse(arguments, CultureInfo.InvariantCulture);
        if (State(k) != BossState.Awake)
            return "He isn't here.";
        Take(k, number).Wounds.AddInt64("nobody", (long)(Life(k, number) * Math.Max(0, Health(k) - left) / Whole) + 1);
        return $"{Health(k):0.##}%";
    }

    /// <summary>Lets an army strike the boss.</summary>
    bool Strike(Player owner, March march, MapCellData cell)
    {
        var beasts = new Host(march.Soldiers.Clone(), static _ => 0);
        var soldiers = Server.Tables["soldier"];
        var before = Health(cell.K);
        var (depth, losses) = Group<HuntActions>().Strike(owner, march, beasts);
        // Whoever strikes him is paid for it, also a lord whose castle is too small for the event's page.
        if (owner.HasAccount && BookOf(owner) is null)
            owner.Notes.SetSubJsonTree(PathOf(Key), JsonTree.Create(Number, Round.Number, Today, new JsonTree()));
        var boss = Take(cell.K, Round.Number);
        var wound = (long)(depth * beasts.Fallen.GetKeys().Sum(id => beasts.Fallen.GetInt64(id) * soldiers.GetInt64(id + ".strength")));
        boss.Wounds.AddInt64(owner.Id, wound);
        var left = Health(cell.K);
        if (left <= 0)
            boss.State[Boss.Last] = owner.Id;
        var share = HuntActions.Row(Server.Tables, cell).GetSubJsonTree("reward")!;
        Group<ArmyReports>().TellHunt(owner, march, cell, losses, before, left, share, left > 0 ? "report_boss_struck" : "report_hunt_won");
        Kingdoms.Tell(cell.K, cell.X, cell.Y);
        return wound > 0;
    }

    /// <summary>How far the boss is, on the card of the event too.</summary>
    protected internal override void Describe(Player player, JsonTree card) => card.Merge(view(player, card)!);

    protected override void EndRound(Player player, JsonTree book) => Pay(player, book, static _ => true);

    /// <summary>Pays a lord for each boss whom he has struck, wherever he lives by now.</summary>
    void Pay(Player player, JsonTree book, Predicate<int> isOver)
    {
        // Older books know only one boss.
        if (book.GetInt(Paid) == 1)
            return;
        foreach (var (k, boss) in StruckBy(player, book).FindAll(one => isOver(State(one.K))))
        {
            book.SetInt($"{PaidFor}.{k}", 1);
            Pay(player, boss, k, book);
        }
    }

    /// <summary>The bosses whom a lord has struck in a round, by their kingdoms, as far as he wasn't paid for them yet.</summary>
    List<(int K, Boss Boss)> StruckBy(Player player, JsonTree book) => [.. m_bosses.All
        .Where(boss => boss.Id.EndsWith($".{book.GetInt(Number)}", StringComparison.Ordinal) && boss.Wounds.GetInt64(player.Id) > 0)
        .Select(static boss => (int.Parse(boss.Id.Split('.')[0]), boss)).Where(one => book.GetInt($"{PaidFor}.{one.Item1}") == 0)];

    /// <summary>Sends what a lord has earned by one: for his place, for his alliance's, and for the last blow.</summary>
    void Pay(Player player, Boss boss, int k, JsonTree book)
    {
        var prizes = Server.Tables["tolvar_monster_rank"];
        var mails = Mail;
        var lords = Rank(k, book.GetInt(Number));
        var place = lords.FindIndex(row => row.GetString("uidk") == player.Key) + 1;
        mails.Send(player, "boss_place", Contest.PrizeOf(prizes.GetSubJsonTree("personal"), place), $"{place}");
        place = new[] { Alliances.Of(player) is { } alliance ? PlaceOf(alliance, lords) : 0, book.GetInt($"{Together}.{k}") }
            .Where(static place => place > 0).DefaultIfEmpty().Min();
        if (place > 0)
            mails.Send(player, "boss_alliance", Contest.PrizeOf(prizes.GetSubJsonTree("union"), place), $"{place}");
        if (boss.State.GetString(Boss.Last) == player.Id)
            mails.Send(player, "boss_last_blow", prizes.GetSubJsonTree("kill.1.reward"));
    }

    int State(int k)
    {
        var round = Round;
        return Now < round.Start ? BossState.Waiting : Health(k) <= 0 ? BossState.Killed
            : Now < round.End ? BossState.Awake : BossState.Escaped;
    }

    /// <summary>What is left of the boss in percent.</summary>
    double Health(int k)
    {
        var round = Round;
        return Now < round.Start ? Whole : Math.Max(0, Left(k, round.Number, Length(round)) * Whole);
    }

    /// <summary>What is left of his life after a part of the round, from 1 down; less than 0 when he was beaten before.</summary>
    double Left(int k, int number, double length) =>
        1 - (Lords(k).Sum(lord => Damage(lord, number, length)) + Wounds(k, number)) / Life(k, number);

    /// <summary>Some bosses fall without the players, and some only with their help.</summary>
    double Life(int k, int number) =>
        Lords(k).Sum(lord => Damage(lord, number, 1)) * (0.95 + 0.2 * Server.Realm.LuckOf(number).NextDouble()) + 1;

    double Wounds(int k, int number) =>
        m_bosses.Find(Name(k, number))?.Wounds is { } wounds ? wounds.GetKeys().Sum(id => wounds.GetDouble(id)) : 0;

    /// <summary>How much of the round's play is over, from 0 to 1.</summary>
    double Length(Round round) => Math.Clamp((Now - round.Start) / (double)(round.End - round.Start), 0, 1);

    /// <summary>All who have struck the boss, the best first. Nobody strikes any more when he has fallen.</summary>
    List<JsonTree> Rank(int k, int number)
    {
        var (boss, round) = (m_bosses.Find(Name(k, number)), Round);
        var length = round.Number == number ? Length(round) : 1;
        if (Left(k, number, length) < 0)
        {
            var alive = 0.0;
            for (var step = length / 2; step > 0.0001; step /= 2)
                if (Left(k, number, alive + step) > 0)
                    alive += step;
            length = alive;
        }
        var players = Server.Players.All.Where(lord => boss?.Wounds.ContainsKey(lord.Id) == true);
        var ranking = Group<Contest>().Rank(players.Concat(Lords(k)),
            lord => boss?.Wounds.GetInt64(lord.Id) is > 0 and var own ? own : Damage(lord, number, length));
        ranking.RemoveAll(static row => row.GetInt64("score") == 0);
        ranking.ForEach(static row => row["hurt"] = row["score"]);
        return ranking;
    }

    int PlaceOf(Alliance alliance, List<JsonTree> lords) =>
        RankAlliances(lords).FindIndex(row => row.GetString("gid") == alliance.Id) + 1;

    List<JsonTree> RankAlliances(List<JsonTree> lords)
    {
        var alliances = lords.Where(static row => row.GetString("gName") != "").GroupBy(static row => row.GetString("gName"))
            .Select(members => (Alliance: Alliances.Of(Alliances.ByKey(members.First().GetString("uidk")))!,
                Hurt: members.Sum(static row => row.GetInt64("hurt"))))
            .OrderByDescending(static one => one.Hurt);
        return [.. alliances.Select((one, i) => JsonTree.Create("rank", i + 1, "gid", one.Alliance.Id, "hurt", one.Hurt,
            "g_img", one.Alliance.State.GetString("g_img"), "gName", one.Alliance.State.GetString("g_name"),
            "gSName", one.Alliance.State.GetString("g_s_name"),
            "name", Neighbours.Get(one.Alliance.LeaderId).Name))];
    }

    /// <summary>
    /// The lords of the server who strive against the boss. His life hangs on them, so it doesn't change while he is here.
    /// </summary>
    List<Player> Lords(int k) => Neighbours.EldersOf(k);

    /// <summary>What a lord of the server has done by now: more with the castle that he began with, and never twice the same.</summary>
    long Damage(Player lord, int number, double length)
    {
        var castle = Server.Tables["neighbour"].GetInt(lord.Id + ".castle");
        if (!m_best.TryGetValue(castle, out var best))
        {
            var heroes = Server.Tables["neighbour_castle"].GetInt(castle + ".heroes");
            m_best[castle] = best = Math.Min(Hunters, heroes) * Rules.GetInt64("heros_soldiers")
                * Strength(castle) * MostBlows;
        }
        return Contest.ScoreOf(lord, best, number, length);
    }

    /// <summary>The strength of the best soldier that a castle of this level can train.</summary>
    long Strength(int castle) => Server.Tables["soldier"].Where(row => row.Key.StartsWith('S') && row.Value is JsonTree soldier
        && soldier.GetInt("up_need_buildlv") <= castle).Max(static row => ((JsonTree)row.Value!).GetInt64("strength"));

    Boss Take(int k, int number)
    {
        if (m_bosses.Find(Name(k, number)) is { } known)
            return m_bosses.Take(known);
        var boss = m_bosses.Create(Name(k, number));
        boss.State["wounds"] = new JsonTree();
        return boss;
    }

    /// <summary>Where he stands: near the newcomers' land, on open ground that cities and fields leave free.</summary>
    (int X, int Y)? PlaceOf(Kingdom kingdom, int number) => m_bosses.Find(Name(kingdom.Number, number))?.Place
        ?? Group<Wilds>().Clearing(kingdom, (Castles.StartX, Castles.StartY), (NearX, NearY), new(number * 100 + kingdom.Number));

    static string Name(int k, int number) => $"{k}.{number}";
}
