namespace Crownmere.Server;

/// <summary>What the team brings home by itself, by the last level that the player has won.</summary>
[Answers("AttackAction")]
public sealed class TeamYieldActions(GameServer server) : ActionGroup(server)
{
    const int MostMinutes = 12 * 60;
    internal const string HangUpStart = Campaign + ".gj_start_time";
    const string Campaign = CampaignActions.Progress, QuickCount = Campaign + ".get_reward_times";

    /// <summary>The event that lets the team find twice as much, and what a player hears of it.</summary>
    const string Event = "DOUBLE_SPOILS", Doubled = "double_act", Box = "gjBoxDouble";

    /// <summary>Where a player's notes have what the team has begun to find, as parts of whole pieces.</summary>
    const string Parts = "finds_begun";

    /// <summary>Of what an item holds some hours, by its type.</summary>
    static readonly Dictionary<int, string> s_hours = new() { [306] = "HEP", [307] = "M" };

    public JsonTree? dungeonView(Player player, JsonTree request) => player.State.GetSubJsonTree(Campaign);

    /// <summary>What waits to be taken.</summary>
    public JsonTree? viewGjBoxReward(Player player, JsonTree request) =>
        Yield(player, Minutes(player)) is { Count: > 0 } yield ? JsonTree.Create("gj_reward", yield) : new();

    public JsonTree? getGjBoxReward(Player player, JsonTree request)
    {
        var minutes = Minutes(player);
        if (minutes < 1)
            throw new Refusal(Refusal.BadRequest);
        // A minute that has begun goes on, unless the chest was full.
        var time = Now - player.State.GetInt64(HangUpStart);
        var start = time < MostMinutes * Span.Minute ? Now - time % Span.Minute : Now;
        player.State.SetInt64(HangUpStart, start);
        return Give(player, minutes, JsonTree.Create("gj_start_time", start));
    }

    /// <summary>Gives some hours at once: the first ones of a day for nothing, others for diamonds.</summary>
    public JsonTree? getGjReward(Player player, JsonTree request)
    {
        var used = player.State.GetInt(QuickCount);
        if (used >= QuickFinds.Most(Server.Tables, player.State.GetInt("user_info.vip_lv"))
            || player.State.GetString(Campaign + ".dungeon") == "")
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(QuickFinds.Price(Server.Tables, used));
        player.State.SetInt(QuickCount, used + 1);
        Report(player, Deed.QuickYield);
        return Give(player, Rules.GetInt("fast_on"), new());
    }

    /// <summary>
    /// What items bring that stand for some hours of the team's finds. It grows with the last level that the player has won.
    /// </summary>
    /// <returns>Null for all other items.</returns>
    internal JsonTree? Held(Player player, string item, long count)
    {
        var row = Server.Tables.Row("item", item);
        if (!s_hours.TryGetValue(row.GetInt("type"), out var find))
            return null;
        return Yield(player, row.GetInt64("item_time") / Span.Minute).GetInt64(find) is > 0 and var each
            ? JsonTree.Create(find, each * count) : throw new Refusal("finds_need_level");
    }

    /// <summary>Takes the player to the chapter of his next level.</summary>
    public JsonTree? updateChapterFlag(Player player, JsonTree request)
    {
        if (Group<CampaignActions>().NextLevel(player) is { Length: > 0 } next)
            player.State.SetString(Campaign + ".chapter", Server.Tables["barrier"].GetString(next + ".chapter"));
        return JsonTree.Create("chapter", player.State.GetString(Campaign + ".chapter"));
    }

    /// <summary>A new day brings new chances, and now and then twice as much.</summary>
    public override void Settle(Player player)
    {
        TellOfEvent(player);
        if (player.State.GetInt64(Campaign + ".end_time") > Now)
            return;
        player.State.SetInt64(Campaign + ".end_time", Server.Clock.NextMidnight);
        player.State.SetInt(QuickCount, 0);
        player.State.SetSubJsonTree(Campaign + ".dayoff", new());
    }

    void TellOfEvent(Player player)
    {
        if (!player.HasAccount || Calendar.RoundOf(Event) is not { } round || round.Start > Now
            || player.State.GetInt64($"{Doubled}.{Box}.start_time") == round.Start)
            return;
        player.State[Doubled] = JsonTree.Create(Box, JsonTree.Create("start_time", round.Start, "end_time", round.End));
    }

    /// <summary>How long the team has fought. Minutes in which it found twice as much count twice.</summary>
    long Minutes(Player player)
    {
        if (player.State.GetInt64(HangUpStart) is not (> 0 and var start))
            return 0;
        var end = Math.Min(Now, start + MostMinutes * Span.Minute);
        var doubled = Calendar.RoundOf(Event, start) is { } round
            ? Math.Max(0, Math.Min(end, round.End) - Math.Max(start, round.Start)) : 0;
        return (end - start) / Span.Minute + doubled / Span.Minute;
    }

    JsonTree? LevelOf(Player player) => Server.Tables["barrier"].GetSubJsonTree(player.State.GetString(Campaign + ".dungeon"));

    /// <summary>The level's rates times the minutes, as the client's screens read it. Only whole pieces can be taken.</summary>
    JsonTree Yield(Player player, long minutes)
    {
        var level = LevelOf(player);
        if (level is null || minutes < 1)
            return new();
        var items = new JsonTree();
        foreach (var (item, count) in Found(player, level, minutes))
            if ((long)count is > 0 and var whole)
                items[item] = whole;
        return JsonTree.Create("M", level.GetInt64("crystal") * minutes, "HEP", level.GetInt64("hero_exp") * minutes,
            "lord_exp", level.GetInt64("lord_exp") * minutes, "item", items);
    }

    /// <summary>How much there is of each item, with what was begun before.</summary>
    static List<(string Item, double Count)> Found(Player player, JsonTree level, long minutes)
    {
        // Ten tenths are one.
        const double Trifle = 1e-6;
        var finds = level.GetTree("finds");
        return finds.GetKeys().ConvertAll(item =>
            (item, finds.GetDouble(item) * minutes + player.Notes.GetDouble($"{Parts}.{item}") + Trifle));
    }

    /// <summary>Hands over what the team has found. What isn't whole yet stays for the next time.</summary>
    JsonTree Give(Player player, long minutes, JsonTree reply)
    {
        var yield = Yield(player, minutes);
        if (LevelOf(player) is { } level)
        {
            var parts = player.Notes.GetSubJsonTree(Parts)?.Clone() ?? new();
            foreach (var (item, count) in Found(player, level, minutes))
                parts[item] = Math.Round(count % 1, 4);
            player.Notes.SetSubJsonTree(Parts, parts);
        }
        var gains = new List<JsonTree> { player.Change("M", yield.GetInt64("M")), player.Change("HEP", yield.GetInt64("HEP")) };
        gains.AddRange(player.Receive(yield.GetSubJsonTree("item")));
        reply["syncItem"] = gains;
        reply["EXP_L"] = yield.GetInt64("lord_exp");
        reply["lord_exp"] = Group<LordActions>().AddExperience(player, yield.GetInt64("lord_exp"));
        return reply;
    }
}
