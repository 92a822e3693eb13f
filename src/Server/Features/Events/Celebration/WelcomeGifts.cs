namespace Crownmere.Server;

/// <summary>What a newcomer gets for being here: gifts for his first days, and greater ones for a week, two weeks and a month.</summary>
[Answers("FeedAction")]
public sealed class WelcomeGifts(GameServer server) : ActionGroup(server)
{
    const string Gifts = "noobView", Days = "login_days", Milestones = "login_days_fn", LastDay = "welcome_day";
    const string DayTable = "payment_login_novice", MilestoneTable = "payment_login";

    JsonTree Rows => Server.Tables[MilestoneTable];

    public override void Prepare(Player player)
    {
        player.Default(Gifts, JsonTree.Create(Days, 0, "state", new JsonTree()));
        player.Default(Days, 0);
        foreach (var id in Rows.GetKeys())
            player.Default($"{Milestones}.{id}", 0);
    }

    /// <summary>He has taken the first gifts of a week.</summary>
    public override void MakeVeteran(Player player)
    {
        player.State[Days] = 15;
        player.State[Gifts] = JsonTree.Create(Days, 5, "state",
            JsonTree.Create("1", RewardState.Taken, "2", RewardState.Taken, "3", RewardState.Taken));
        player.State[Milestones] = JsonTree.Create("1", RewardState.Taken, "2", RewardState.Ready, "3", 0);
    }

    /// <summary>A day counts when the player comes, or when it begins while he is here.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is not null)
            CountDay(player);
    }

    public override void Greet(Player player, JsonTree info)
    {
        CountDay(player);
        info[Days] = player.State.GetInt(Days);
    }

    /// <summary>Gives the gift of one of the first days.</summary>
    public JsonTree? getNoobReward(Player player, JsonTree request)
    {
        var id = request.Id("index");
        var row = Server.Tables.Row(DayTable, id);
        var taken = player.State.GetSubJsonTree(Gifts + ".state")!;
        if (taken.GetInt(id) == RewardState.Taken || row.GetInt("condition") > player.State.GetInt($"{Gifts}.{Days}"))
            throw new Refusal(Refusal.BadRequest);
        taken[id] = RewardState.Taken;
        return JsonTree.Create("syncItem", Parts(row).SelectMany(player.Receive).ToList());
    }

    /// <summary>Gives one of the greater gifts, for enough days or for a VIP level.</summary>
    public JsonTree? getAccuLoginReward(Player player, JsonTree request)
    {
        var id = request.Id("index");
        var row = Server.Tables.Row(MilestoneTable, id);
        var state = player.State.GetInt($"{Milestones}.{id}");
        if (state == RewardState.Taken || state != RewardState.Ready && row.GetInt("condition_day") > player.State.GetInt(Days)
            && row.GetInt("condition_vip") > player.State.GetInt("user_info.vip_lv"))
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt($"{Milestones}.{id}", RewardState.Taken);
        var gains = Parts(row)
            .SelectMany(part => part.Keys.Select(id => Group<HeroActions>().Bring(player, id, part.GetInt64(id)))).ToList();
        return JsonTree.Create("syncItem", gains,
            "h_list", gains.Select(static gain => gain.GetSubJsonTree("newHeroInfo")).OfType<JsonTree>().ToList());
    }

    static IEnumerable<JsonTree> Parts(JsonTree row) => row.GetSubJsonTree("reward")!.Values.OfType<JsonTree>();

    void CountDay(Player player)
    {
        if (player.Notes.GetInt64(LastDay) == Server.Clock.NextMidnight)
            return;
        player.Notes[LastDay] = Server.Clock.NextMidnight;
        player.State.AddInt($"{Gifts}.{Days}", 1);
        var days = player.State.AddInt(Days, 1);
        foreach (var id in Rows.GetKeys().Where(id => player.State.GetInt($"{Milestones}.{id}") == 0
            && Rows.GetInt(id + ".condition_day") <= days))
            player.State.SetInt($"{Milestones}.{id}", RewardState.Ready);
    }
}
