namespace Crownmere.Server;

/// <summary>What the watchtower sees coming, and how much of it: more with its levels.</summary>
[Answers("AttackAction")]
public sealed class WatchtowerActions(GameServer server) : ActionGroup(server)
{
    internal const string Log = "ArmyInfoLog";

    /// <summary>From these levels on it tells who comes, about how many, of which kinds, exactly how many, and who leads them.</summary>
    const int Sender = 5, Estimate = 14, Kinds = 19, Numbers = 25, Leaders = 30;

    /// <summary>From this kind on only allies come, and before it only others. Whoever has changed sides turns back.</summary>
    const int ByAllies = 3;

    /// <summary>What guesses are rounded to.</summary>
    const int Guess = 100;

    /// <summary>The kinds of marches that it knows, by the numbers that the client has for them.</summary>
    static readonly Dictionary<MARCH_TP, int> s_kinds = new()
    {
        [MARCH_TP.MARCH_TP_SCOUT] = 1, [MARCH_TP.MARCH_TP_ATK_PLAYER] = 2, [MARCH_TP.MARCH_TP_OCCUPY] = 2, [MARCH_TP.MARCH_TP_COLLECT] = 2,
        [MARCH_TP.MARCH_TP_MASS_PUBLISH] = 2, [MARCH_TP.MARCH_TP_MASS_JOIN] = 3,
        [MARCH_TP.MARCH_TP_HELP] = 4, [MARCH_TP.MARCH_TP_TRANSPORT] = 5, [MARCH_TP.MARCH_TP_GARRISON] = 6,
    };

    public override void Prepare(Player player) => player.Default(Log, JsonTree.Create("log", new List<JsonTree>(), "warn_type", "0"));

    /// <summary>Forgets the marches that have arrived.</summary>
    public override void Settle(Player player)
    {
        var log = player.State.GetSubJsonTreeList(Log + ".log");
        if (log.Any(HasArrived))
            player.State.SetSubJsonTreeList(Log + ".log", [.. log.Where(march => !HasArrived(march))]);
    }

    /// <summary>
    /// Whoever has moved away, or whose army has gone home, need not fear those who still march there, unless he comes back before them.
    /// </summary>
    public override void Adjust(Player player)
    {
        var known = player.State.GetSubJsonTreeList(Log + ".log");
        if (player.Gate is null || known.Count == 0 && !Marches.To(player).Any())
            return;
        Look(player);
        var seen = player.State.GetSubJsonTreeList(Log + ".log");
        foreach (var (march, arrival) in Without(known, seen).Select(march => (march, Now))
            .Concat(Without(seen, known).Select(static march => (march, march.GetInt64("offensive.end_time")))))
            Ring(player, march.GetInt("type"), march.GetString("marching_id"), arrival, march.GetInt("offensive.tp"));

        static IEnumerable<JsonTree> Without(List<JsonTree> some, List<JsonTree> others) =>
            some.ExceptBy(others.Select(static march => march.GetString("marching_id")), static march => march.GetString("marching_id"));
    }

    public JsonTree? getArmyInfoLog(Player player, JsonTree request)
    {
        Look(player);
        return player.State.GetSubJsonTree(Log);
    }

    /// <summary>A march has set out, is faster now or has turned back: whom it concerns hears of it.</summary>
    internal void Tell(March march)
    {
        if (!s_kinds.TryGetValue(march.Kind, out var kind)
            || Server.Players.ByKey(march.State.GetString("dstUid")) is not { HasAccount: true } found
            || found.Id == march.Owner)
            return;
        var target = Server.Players.Take(found);
        Warn(target, kind, march.Id, IsComing(march) ? ArrivalOf(march) : Now, march.State.GetInt("mapTp"));
    }

    /// <summary>Rings the tower's bell.</summary>
    internal void Warn(Player target, int kind, string march, long arrival, int mapTp = (int)MAP_TP.CITY)
    {
        Look(target);
        Ring(target, kind, march, arrival, mapTp);
    }

    static void Ring(Player target, int kind, string march, long arrival, int mapTp) =>
        target.Push(ZemMsgNo.ACK_SYNC_WATCH_TOWER, JsonTree.Create("type", kind, "marchId", march, "mapTp", mapTp, "time", arrival));

    void Look(Player player)
    {
        var level = CityOf(player).LevelOf(EnumBuildName.Watchtower);
        player.State.SetSubJsonTreeList(Log + ".log", [.. Marches.To(player)
            .Where(march => IsComing(march) && s_kinds.TryGetValue(march.Kind, out var kind) && march.Owner != player.Id
                && kind < ByAllies != Alliances.AreAllies(Server.Players.Find(march.Owner)!, player)
                && Marches.Finds(march, player))
            .Select(march => JsonTree.Create("type", s_kinds[march.Kind], "time", march.Start, "marching_id", march.Id,
                "offensive", Reveal(march, level))),
            .. Group<RebelActions>().Seen(player) is { } rebels ? [rebels] : new List<JsonTree>()]);
    }

    JsonTree Reveal(March march, int level)
    {
        var (owner, soldiers) = (Server.Players.Find(march.Owner)!, Rallies.Soldiers(march));
        var sum = soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));
        var seen = JsonTree.Create("end_time", ArrivalOf(march), "tp", march.State.GetInt("mapTp"), "c_k", march.K,
            "c_x", march.Target.X, "c_y", march.Target.Y);
        if (level >= Sender)
        {
            var (k, x, y) = Castles.Place(owner);
            seen.Merge(JsonTree.Create("k", k, "x", x, "y", y, "name", owner.Name,
                "g_name", Alliances.Of(owner)?.State.GetString("g_s_name") ?? "",
                "uidk", owner.Key, "head", owner.State.GetString("lord.head"), "p_head", owner.State.GetInt("lord.p_head"),
                "headBox", owner.State.GetString("lord.headBox"), "lordShow", owner.State.GetString("lord.lordShow")));
        }
        if (level >= Estimate)
            (seen["soldier_num_e"], seen["hired"]) = (Estimated(sum), Estimated(march.Hired.GetKeys().Sum(id => march.Hired.GetInt64(id))));
        if (level >= Kinds)
            seen["soldier_type"] = soldiers.GetKeys().ConvertAll(static id => id[1..]);
        if (level >= Numbers)
            (seen["soldier_num"], seen["soldier"]) = (sum, soldiers);
        if (level >= Leaders)
        {
            var heroes = new JsonTree();
            foreach (var id in march.Heroes)
                heroes[id] = owner.State.GetSubJsonTree($"{HeroActions.Roster}.{id}") is { } hero
                    ? JsonTree.Create("lv", hero.GetInt("lv"), "star", hero.GetInt("star"), "quality", hero.GetInt("quality")) : new();
            seen["hero"] = heroes;
            seen["hero_num"] = march.Heroes.Count;
            seen["have_lord"] = march.HasLord ? 2 : 1;
        }
        return seen;

        static long Estimated(long count) => (count + Guess - 1) / Guess * Guess;
    }

    /// <summary>Whoever gathers his allies against somebody will set out.</summary>
    static bool IsComing(March march) => march.Phase == MarchTo.MARCH_TO_OUT
        || march is { Phase: MarchTo.MARCH_TO_STAY, IsWaiting: true };

    long ArrivalOf(March march) => march.End + (march.IsWaiting
        ? Marches.Seconds(Server.Players.Find(march.Owner)!, march, Rallies.Soldiers(march).GetKeys()) : 0);

    bool HasArrived(JsonTree march) => march.GetInt64("offensive.end_time") <= Now;
}
