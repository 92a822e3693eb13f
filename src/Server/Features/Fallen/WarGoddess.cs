namespace Crownmere.Server;

/// <summary>The wars whose fallen the goddess remembers, by the numbers that her screen has for them.</summary>
public enum War { Kingdoms = 1, Ancient = 2, Alliances = 3, Empire = 4 }

/// <summary>The goddess of war. After each war she brings back a part of a lord's fallen, once, while she is there.</summary>
public sealed class WarGoddess(GameServer server) : ActionGroup(server)
{
    const string Books = "war_goddess", Done = "done", Home = "home";

    /// <summary>
    /// The part that she brings back, the number up to which it is all of a kind, and the part of the others that the emergency room still
    /// can save; without a rule it is all of them.
    /// </summary>
    static readonly Dictionary<War, (string Recovery, string Least, string Emergency)> s_rules = new()
    {
        [War.Kingdoms] = ("cross_recovery", "recovery_minimum1", "cross_war_emergency"),
        [War.Ancient] = ("ancient_recovery", "recovery_minimum2", "ancient_emergency"),
        [War.Alliances] = ("union_battle_recovery", "union_battle_recovery_minimum", ""), [War.Empire] = ("empire_recovery", "", ""),
    };

    [Command("<war> <soldier> <count>: so many fell in a war of kingdoms (1), ancients (2), alliances (3), or for the empire (4)")]
    public void mourn(string arguments)
    {
        var words = arguments.Split(' ');
        var (war, count) = ((War)int.Parse(words[0]), long.Parse(words[2]));
        foreach (var player in Server.Players.TakePresent())
        {
            BarracksActions.AddSoldiers(player, words[1], -Math.Min(count, player.State.GetInt64($"soldier_list.{words[1]}.curnum")));
            Mourn(player, war, JsonTree.Create(words[1], count), Now - 1, Now + Span.Day);
            foreach (var (view, news) in new[]
            {
                ("crossWarView", JsonTree.Create("end_time", Now - 1)),
                    ("empireView", JsonTree.Create("pk_end_time", Now - 1, "isInEmpire", true)),
            })
            {
                player.Default(view, new JsonTree());
                player.State.GetSubJsonTree(view)!.Merge(news);
            }
        }
    }

    /// <summary>When she leaves, she brings those home for whom nobody has asked her.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetSubJsonTree(Books) is not { } books)
            return;
        foreach (var war in s_rules.Keys)
            if (books.GetSubJsonTree($"{(int)war}") is { } book && !book.GetBool(Done) && book.GetInt64(Home, long.MaxValue) <= Now)
            {
                book.SetBool(Done, true);
                var woken = Describe(player, war).GetSubJsonTree("wake_up_soldier")!;
                BarracksActions.Welcome(player, woken);
                Mail.Send(player, "goddess_home", null, woken.GetKeys().Sum(id => woken.GetInt64(id)));
            }
    }

    /// <summary>Remembers those who have fallen in a war between kingdoms or in the ancient realm.</summary>
    /// <returns>Those whom she doesn't bring back.</returns>
    internal JsonTree Admit(Player player, JsonTree dead)
    {
        if (dead.IsEmpty() || !player.HasAccount)
            return dead;
        var (k, war, calendar) = (Castles.Place(player).K, Group<CrossWarActions>(), Calendar);
        if (war.IsAtWar(k) && war.IsPlayedBy(player))
        {
            var end = calendar.RoundOf(CrossWarActions.Event)!.End;
            return Mourn(player, War.Kingdoms, dead, end, end + Rules.GetInt64("cross_recovery_time"));
        }
        if (Kingdoms.Plan(k) != LandPlan.Ancient || !Group<Realms>().IsOpen(k))
            return dead;
        var season = calendar.RoundOf("ANCIENT")!;
        // She comes once. For those who fall later she returns when all go home.
        return Now < season.Start + Rules.GetInt64("goddess_time1.1")
            ? Mourn(player, War.Ancient, dead, season.Start + Rules.GetInt64("goddess_time1.0"),
                season.Start + Rules.GetInt64("goddess_time1.1"), season.Start + Rules.GetInt64("goddess_time2.1"))
            : Mourn(player, War.Ancient, dead, season.End, season.End);
    }

    /// <summary>Remembers those who have fallen in a war and are out of the lord's books.</summary>
    /// <param name="from">From when the goddess brings them back. Another time means another war, with which she begins anew.</param>
    /// <param name="until">When she leaves.</param>
    /// <param name="home">When those come home for whom nobody has asked; mostly that is when she leaves.</param>
    /// <returns>The same soldiers when she has brought others back already.</returns>
    internal JsonTree Mourn(Player player, War war, JsonTree dead, long from, long until, long home = 0)
    {
        var path = $"{Books}.{(int)war}";
        if (player.Notes.GetBool($"{path}.{Done}") && player.Notes.GetInt64(path + ".from") == from)
            return dead;
        // Whoever still waits for her goes on waiting.
        if (player.Notes.GetBool($"{path}.{Done}")
            || player.Notes.GetInt64($"{path}.{Home}", player.Notes.GetInt64(path + ".until")) <= Now)
            player.Notes.SetSubJsonTree(path,
                JsonTree.Create("from", from, "until", until, Home, Math.Max(until, home), "dead", new JsonTree()));
        var (book, lost) = (player.Notes.GetSubJsonTree(path + ".dead")!, new JsonTree());
        foreach (var id in dead.GetKeys())
        {
            // She counts all fights of a war together.
            var before = Left(war, book.GetInt64(id));
            if (Left(war, book.AddInt64(id, dead.GetInt64(id))) - before is > 0 and var others)
                lost[id] = others;
        }
        if (!lost.IsEmpty())
            Group<ChurchActions>().Keep(player, Group<EmergencyActions>().Admit(player, lost));
        return new();
    }

    /// <summary>Whom a lord has lost in the last such war, and how many of them come back.</summary>
    internal JsonTree Describe(Player player, War war)
    {
        if (player.Notes.GetSubJsonTree($"{Books}.{(int)war}") is not { } book)
            return JsonTree.Create("wake_up", 0);
        var dead = book.GetSubJsonTree("dead")!;
        var woken = new JsonTree();
        var from = book.GetInt64("from");
        foreach (var id in dead.GetKeys())
            woken[id] = Woken(war, dead.GetInt64(id));
        var isDone = book.GetBool(Done);
        var told = JsonTree.Create("dead_soldier", dead, "wake_up_soldier", woken, "wake_up", isDone ? 1 : 0);
        // The ancient realm's goddess comes and goes in the middle of its season, so her client compares times.
        if (war == War.Ancient)
        {
            told["wake_up"] = isDone ? from : 0;
            told["wake_up_time"] = from <= Now && Now <= book.GetInt64("until") ? from : 0;
        }
        return told;
    }

    internal JsonTree WakeUp(Player player, War war)
    {
        var book = player.Notes.GetSubJsonTree($"{Books}.{(int)war}");
        if (book is null || book.GetBool(Done) || Now < book.GetInt64("from") || Now > book.GetInt64("until"))
            throw new Refusal(Refusal.BadRequest);
        book.SetBool(Done, true);
        var reply = Describe(player, war);
        reply["soldier_list"] = BarracksActions.Welcome(player, reply.GetSubJsonTree("wake_up_soldier")!);
        return reply;
    }

    long Woken(War war, long dead) => Math.Max(Part(dead, s_rules[war].Recovery), s_rules[war].Least is { Length: > 0 } least
        ? Math.Min(dead, Rules.GetInt64(least)) : 0);

    /// <summary>Of so many fallen, those whom the emergency room can save.</summary>
    long Left(War war, long dead)
    {
        var others = dead - Woken(war, dead);
        return s_rules[war].Emergency is { Length: > 0 } rule ? Part(others, rule) : others;
    }

    long Part(long count, string rule) => (long)(count * (decimal)Rules.GetFloat(rule));
}

/// <summary>The goddess after one of the wars, which each ask for her under a name of their own.</summary>
public abstract class GoddessAfter(GameServer server, War war) : ActionGroup(server)
{
    public JsonTree? warGoddessView(Player player, JsonTree request) => Group<WarGoddess>().Describe(player, war);

    public JsonTree? wakeUpSoldier(Player player, JsonTree request) => Group<WarGoddess>().WakeUp(player, war);
}

/// <summary>The goddess after a war between kingdoms.</summary>
[Answers("CrossWarAction")]
public sealed class KingdomWarGoddess(GameServer server) : GoddessAfter(server, War.Kingdoms);

/// <summary>The goddess in the ancient realm.</summary>
[Answers("AncientAction")]
public sealed class AncientGoddess(GameServer server) : GoddessAfter(server, War.Ancient);

/// <summary>The goddess after the battle of the alliances.</summary>
[Answers("UnionBattleAction")]
public sealed class AllianceBattleGoddess(GameServer server) : GoddessAfter(server, War.Alliances);

/// <summary>The goddess after the war for the empire.</summary>
[Answers("EmpireWarAction")]
public sealed class EmpireWarGoddess(GameServer server) : GoddessAfter(server, War.Empire);
