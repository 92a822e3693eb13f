/*
 * Keeps in the empire's record a list of reigns for each empire, newest last, and the titles given
 * to kingdoms. Crown adds a reign to the list of Own, and TakeAsEmperor lets only the lord of its
 * last entry give or take back titles. SetTitle writes them, and AddBuffs and Describe read them
 * through TitleOf. Views go through Known, which begins the empire if there is none, while
 * AddBuffs and Describe use Find and leave it alone. Whom a player has admired is in his book,
 * which starts anew with each war; the emperors' totals stay in the record.
 */
using System.Globalization;

namespace Crownmere.Server;

/// <remarks>Emperors: who has ruled, who admires them, and the titles that they give to whole kingdoms.</remarks>
public sealed partial class EmpireWar
{
    /// <summary>
    /// The first three are parts of the empire's record: reigns by empire id, titles by title id,
    /// admirers by the emperor's Id. The last is part of a player's book, by empire id.
    /// </summary>
    const string Reigns = "reigns", Titles = "titles", Admirers = "admirers", Admired = "admired";

    const string NotEmperor = "empire_only_emperor", HasTitle = "msg_assigned_kingdom", IsResting = "empire_title_rests";

    const int Best = 3;

    /// <summary>The emperor's title gives bonuses to all lords of a kingdom, or takes some from them.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (m_empires.Find("1") is not { } empire
            || TitleOf(empire, MoveActions.HomeOf(player)) is not { Length: > 0 } title)
            return;
        foreach (var entry in Server.Tables["tolvar_world_title"].GetSubJsonTree(title)?.Values.OfType<JsonTree>() ?? [])
            foreach (var effect in entry.GetSubJsonTree("effect_show")?.GetKeys() ?? [])
            {
                var key = $"{entry.GetString("target_f")}_{effect}";
                // Adds to what is already under the key: with 12 there and an effect of 5, judge 1
                // makes 17 and any other judge 7.
                buffs[key] = buffs.GetDouble(key) + entry.GetDouble("effect_show." + effect) * (entry.GetInt("judge") == 1 ? 1 : -1);
            }
    }

    /// <summary>Who rules an empire, and who has ruled it before, the last one first.</summary>
    public JsonTree? historyLog(Player player, JsonTree request)
    {
        var reigns = ReignsOf(Known, request.Id("empire_id"));
        // AsEnumerable matters: the list's own Reverse would turn it round in place and return
        // nothing.
        var history = reigns.AsEnumerable().Reverse().Select(reign =>
        {
            var card = CardOf(reign);
            var day = Server.Clock.DateOf(reign.GetInt64("time"));
            return JsonTree.Create("kid", card["kid"], "gname", card["gSName"], "name", card["name"], "uidk", card["uid"],
                "score", card["score"], "hold_date", day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        }).ToList();
        return JsonTree.Create("owner", reigns.Count == 0 ? new JsonTree() : CardOf(reigns[^1]), "history", history);
    }

    /// <summary>The greatest emperors.</summary>
    public JsonTree? revereView(Player player, JsonTree request)
    {
        var id = request.Id("empire_id");
        // Sorting comes first, so that DistinctBy keeps each lord's best reign: A 500, A 450, B
        // 400 become A 500, B 400.
        var best = ReignsOf(Known, id).OrderByDescending(static reign => reign.GetInt64("score"))
            .DistinctBy(static reign => reign.GetString("uid"));
        return JsonTree.Create("revere_num", BookOf(player).GetInt($"{Admired}.{id}"), "top3", best.Take(Best).Select((reign, i) =>
        {
            var card = CardOf(reign);
            // CardOf ranks a lord alone, so his place here has to replace that rank. The card's
            // uid is his Key, but admirers are counted under his Id, which the reign has.
            card.Merge(JsonTree.Create("rank", i + 1, "uidk", card["uid"], "lord_lv", card["lv"], "hold_time", reign["time"],
                "skin_id", JsonTree.Parse(card.GetString("lordShow"))?.GetInt("head_skin_id") ?? 0,
                "r_num", Known.State.GetInt($"{Admirers}.{reign.GetString("uid")}")));
            return card;
        }).ToList());
    }

    /// <summary>Admires an emperor, once until the next war. One's own kingdom pays more for that.</summary>
    public JsonTree? revere(Player player, JsonTree request)
    {
        var id = request.Id("empire_id");
        var key = request.Id("fuidk");
        var book = BookOf(player);
        var emperors = ReignsOf(Known, id).Select(reign => Neighbours.Get(reign.GetString("uid")));
        // The mark is kept by empire and not by emperor, so admiring one of them uses up the
        // choice among all who have ruled it.
        if (emperors.FirstOrDefault(lord => lord.Key == key) is not { } emperor || book.GetInt($"{Admired}.{id}") > 0)
            throw new Refusal(Refusal.BadRequest);
        book.SetInt($"{Admired}.{id}", 1);
        m_empires.Take(Known).State.AddInt($"{Admirers}.{emperor.Id}", 1);
        // AddNumberic adds in place, so without the clone the table's own row would grow with each
        // call.
        var reward = Server.Tables.Row("empire_revere_reward", "1").Clone();
        if (MoveActions.HomeOf(emperor) == MoveActions.HomeOf(player))
            reward.AddNumberic(Server.Tables.Row("empire_revere_reward", "2"));
        return JsonTree.Create("syncItem", player.Receive(reward));
    }

    /// <summary>
    /// Lists only titles in the record. A new emperor starts with none there, so one that he hasn't
    /// touched is missing, not shown with kingdom 0.
    /// </summary>
    public JsonTree? serverTitleView(Player player, JsonTree request)
    {
        var (reigns, titles) = (ReignsOf(Known, Own), new JsonTree());
        foreach (var id in TitlesOf(Known).GetKeys())
            titles[id] = JsonTree.Create("kid", TitlesOf(Known).GetString(id + ".kid"), "cd", TitlesOf(Known).GetInt64(id + ".cd"));
        return JsonTree.Create("owner", reigns.Count == 0 ? new JsonTree() : CardOf(reigns[^1]), "titles", titles);
    }

    public void setServerTitle(Player player, JsonTree request)
    {
        var id = request.Id("id");
        var k = request.Number("kid");
        // Refuses even the emperor from a day before a war until it ends.
        var empire = TakeAsEmperor(player);
        Server.Tables.Row("tolvar_world_title", id);
        if (!HomesOf(Own).Contains(k))
            throw new Refusal(Refusal.BadRequest);
        if (TitleOf(empire, k) != "")
            throw new Refusal(HasTitle);
        // A title is with one kingdom at a time. A kid of 0 means that nobody has it, and it can
        // be given again from the second that cd names.
        if (TitlesOf(empire).GetInt(id + ".kid") != 0 || TitlesOf(empire).GetInt64(id + ".cd") > Now)
            throw new Refusal(IsResting);
        SetTitle(empire, id, k, 0);
        Group<KingdomCourt>().Renew(k);
    }

    /// <summary>Takes a title back. It rests for a while.</summary>
    public JsonTree? cancelServerTitle(Player player, JsonTree request)
    {
        var (id, empire) = (request.Id("id"), TakeAsEmperor(player));
        // A title that already rests has kid 0 and is refused here, so its rest can't be started
        // again.
        if (TitlesOf(empire).GetInt(id + ".kid") is not (> 0 and var k))
            throw new Refusal(Refusal.BadRequest);
        var end = Now + Rules.GetInt64("empire_title_rest");
        SetTitle(empire, id, 0, end);
        Group<KingdomCourt>().Renew(k);
        return JsonTree.Create("cd", end);
    }

    /// <summary>Adds to a kingdom's record what title it has, and to that of the empire who rules it.</summary>
    internal void Describe(JsonTree kingdom)
    {
        if (m_empires.Find("1") is not { } empire)
            return;
        kingdom["serverTitle"] = TitleOf(empire, kingdom.GetInt("kid"));
        if (kingdom.GetInt("kid") != Map)
            return;
        // Relies on at least one reign of Own. Begin enters the earlier ones from the rules.
        var emperor = CardOf(ReignsOf(empire, Own)[^1]);
        kingdom.Merge(JsonTree.Create("is_empire", 1, "uid", emperor["uid"], "name", emperor["name"]));
    }

    /// <summary>The title that an emperor has given to a kingdom; "" for none.</summary>
    internal string TitleOf(int k) => m_empires.Find("1") is { } empire ? TitleOf(empire, k) : "";

    /// <summary>Somebody is emperor from now on. All titles are his to give, and those that he has given before stay.</summary>
    void Crown(Player lord, long score)
    {
        var empire = m_empires.Take(Known);
        // Has to be asked before AddReign, after which the last reign is this lord's in any case.
        // An emperor who wins again keeps his titles and their rests.
        if (ReignsOf(empire, Own)[^1].GetString("uid") != lord.Id)
        {
            empire.State[Titles] = new JsonTree();
            Server.Players.Renew(Server.Players.WithAccount);
        }
        AddReign(empire, Own, lord, score);
        if (Alliances.Of(lord) is not null)
            Wonders.Hold(Wonders.Take(Map, WonderRules.Capital), lord);
        Wonders.Tell(Wonders.Find(Map, WonderRules.Capital)!);
        var rewards = Server.Tables["empire_honor_reward"].Values.OfType<JsonTree>();
        if (lord.HasAccount)
            Mail.Send(Server.Players.Take(lord), "empire_emperor",
                rewards.First(static row => row.GetString("dan") == Own).GetSubJsonTree("reward"));
        else
            GiveTitles(empire);
    }

    /// <summary>An emperor whom the server plays likes some kingdoms and dislikes others.</summary>
    void GiveTitles(Empire empire)
    {
        var titles = Server.Tables["tolvar_world_title"].GetKeys();
        // With kingdoms 3, 5 and 8, the first title goes to 8 and the last one to 3.
        SetTitle(empire, titles[0], HomesOf(Own)[^1], 0);
        SetTitle(empire, titles[^1], HomesOf(Own)[0], 0);
    }

    /// <summary>While lords fight for the empire, nobody rules it.</summary>
    Empire TakeAsEmperor(Player player) =>
        Now < Round.Start - Opening && ReignsOf(Known, Own).LastOrDefault()?.GetString("uid") == player.Id
            ? m_empires.Take(Known) : throw new Refusal(NotEmperor);

    /// <summary>
    /// Appends, since the last entry counts as the present emperor. Begin passes earlier times, so
    /// three old reigns lie 84, 56 and 28 days before the war's start.
    /// </summary>
    void AddReign(Empire empire, string id, Player lord, long score, long? time = null) =>
        empire.State.SetSubJsonTreeList($"{Reigns}.{id}",
            [.. ReignsOf(empire, id), JsonTree.Create("uid", lord.Id, "score", score, "time", time ?? Now)]);

    static void SetTitle(Empire empire, string id, int k, long rest) =>
        empire.State.SetSubJsonTree($"{Titles}.{id}", JsonTree.Create("kid", k, "cd", rest));

    static JsonTree TitlesOf(Empire empire) => empire.State.GetTree(Titles);

    /// <summary>
    /// Needs a real kingdom number: 0 would find a title that rests.
    /// </summary>
    static string TitleOf(Empire empire, int k) =>
        TitlesOf(empire).GetKeys().Find(id => TitlesOf(empire).GetInt(id + ".kid") == k) ?? "";

    static List<JsonTree> ReignsOf(Empire empire, string id) => empire.State.GetSubJsonTreeList($"{Reigns}.{id}");

    JsonTree CardOf(JsonTree reign)
    {
        // Ranks one lord with the score of that reign, whatever he has now. The Rank of this class
        // wouldn't do, as it drops scores of 0 and would leave no first row.
        var card = Group<Contest>().Rank([Neighbours.Get(reign.GetString("uid"))], _ => reign.GetInt64("score"))[0];
        card["k"] = card["kid"];
        return card;
    }
}
