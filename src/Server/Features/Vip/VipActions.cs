namespace Crownmere.Server;

/// <summary>The player's VIP level, which rises with its points, and what it brings each day.</summary>
[Answers("FeedAction")]
public sealed class VipActions(GameServer server) : ActionGroup(server), ISellPacks
{
    const int VeteranLevel = 12;
    const string Level = "user_info.vip_lv", Score = "user_info.vip_score", Until = "user_info.vip_time", View = "vipView";

    /// <summary>What all goods grow by while the player's VIP time runs.</summary>
    const float YieldOfVips = 0.1f;

    JsonTree Levels => Server.Tables["payment_vip_effect"];

    public override void Prepare(Player player)
    {
        player.Default(View, JsonTree.Create("reward_dayOff", 0, "next_time", 0));
        // Earlier versions didn't note what a visit brought.
        player.Default("user_info.vip_login_score", PointsOf(player, player.State.GetInt("user_info.vip_login", 1)));
        player.Default("user_info.vip_next_score", PointsOf(player, player.State.GetInt("user_info.vip_login", 1) + 1));
    }

    public override void MakeVeteran(Player player) => AddPoints(player, Levels.GetInt64($"{VeteranLevel}.need_score"));

    public override void Settle(Player player)
    {
        // Whoever stays over midnight visits the new day too.
        if (player.Gate is not null)
            Visit(player);
        if (player.State.GetInt64(View + ".next_time") <= Now)
            player.State.SetInt(View + ".reward_dayOff", 0);
    }

    public override void Welcome(Player player) => Visit(player);

    /// <summary>The first visit of each day brings points, and more of them from day to day.</summary>
    void Visit(Player player)
    {
        var (midnight, last) = (Server.Clock.NextMidnight, player.Notes.GetInt64("vip_day"));
        if (last == midnight)
            return;
        player.Notes["vip_day"] = midnight;
        var days = last == midnight - Span.Day ? player.State.GetInt("user_info.vip_login") + 1 : 1;
        // They may bring the next level, which gives more of them from tomorrow on.
        var today = PointsOf(player, days);
        AddPoints(player, today);
        player.State.GetSubJsonTree("user_info")!.Merge(
            JsonTree.Create("vip_login", days, "vip_login_score", today, "vip_next_score", PointsOf(player, days + 1)));
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        buffs.AddNumberic(Effects.Sum(Server.Tables["payment_vip_buff"].GetSubJsonTree($"{player.State.GetInt(Level)}")));
        if (Server.Standing.IsAhead(player.State.GetInt64(Until)))
            buffs.AddFloat("10_RES_yield", YieldOfVips);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") == "vip" && row.GetInt("sort") > player.State.GetInt(Level) ? "vip_pack_too_early" : null;

    public JsonTree? vipView(Player player, JsonTree request) => player.State.GetSubJsonTree(View);

    /// <summary>Gives the box of the day.</summary>
    public JsonTree? getVipDayOffReward(Player player, JsonTree request)
    {
        var (level, view) = (player.State.GetInt(Level), player.State.GetSubJsonTree(View)!);
        if (level < 1 || view.GetInt("reward_dayOff") != 0)
            throw new Refusal("msg_code_609");
        (view["reward_dayOff"], view["next_time"]) = (1, Server.Clock.NextMidnight);
        return JsonTree.Create("syncItem", player.Receive(Levels.GetSubJsonTree($"{level}.daily_reward")));
    }

    /// <summary>Turns items into points, as many of them as the highest level still asks for.</summary>
    public JsonTree? addVipPoint(Player player, JsonTree request)
    {
        if (player.State.GetInt(Level) == Levels.Keys.Max(int.Parse))
            throw new Refusal("vip_highest");
        var missing = Levels.Rows.Max(static level => level.Row.GetInt64("need_score")) - player.State.GetInt64(Score);
        var (points, used) = Spend(player, request, "vip_score", Math.Max(1, missing));
        AddPoints(player, points);
        return Standing(player, used);
    }

    /// <summary>Lengthens the player's VIP time.</summary>
    public JsonTree? activateVip(Player player, JsonTree request)
    {
        var (seconds, used) = Spend(player, request, "vip_time");
        player.State.SetInt64(Until, Math.Max(Now, player.State.GetInt64(Until)) + seconds);
        return Standing(player, used);
    }

    /// <summary>Takes items out of the bag, or their price.</summary>
    /// <param name="most">More than that brings nothing.</param>
    /// <returns>What they bring, and how many were used.</returns>
    (long Gain, long Used) Spend(Player player, JsonTree request, string effect, long most = long.MaxValue)
    {
        var (item, count) = (request.Id("item_id"), request.Count("num"));
        var each = Server.Tables["item"].GetInt64($"{item}.effect.{effect}");
        if (each < 1)
            throw new Refusal(Refusal.BadRequest);
        count = Math.Min(count, (most - 1) / each + 1);
        if (request.Number("type") == VipRules.Bought)
            player.PayDiamonds(Prices.Item(item) * count);
        else if (player.Count(item) < count)
            throw new Refusal(Refusal.NotEnough);
        else
            player.Change(item, -count);
        return (each * count, count);
    }

    static JsonTree Standing(Player player, long used) => JsonTree.Create("num", used, "vip_score", player.State.GetInt64(Score),
        "vip_lv", player.State.GetInt64(Level), "vip_time", player.State.GetInt64(Until));

    /// <summary>The points for coming, more for coming day after day.</summary>
    /// <param name="player">Whose level decides.</param>
    /// <param name="days">How many days in a row.</param>
    int PointsOf(Player player, int days)
    {
        var row = Levels.GetTree($"{player.State.GetInt(Level)}");
        return row.GetInt("login_score") + Math.Max(0, days - 1) * row.GetInt("continue_score");
    }

    /// <summary>Points may bring the next level.</summary>
    internal void AddPoints(Player player, long points)
    {
        var score = player.State.GetInt64(Score) + points;
        player.State.SetInt64(Score, score);
        player.State.SetInt(Level, Levels.Keys.Select(int.Parse).Where(level => Levels.GetInt64($"{level}.need_score") <= score).Max());
    }
}
