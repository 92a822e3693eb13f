namespace Crownmere.Server;

/// <summary>A free pack for each day, week and month, beside those that can be bought so often only.</summary>
[Answers("FeedAction")]
public sealed class PeriodGiftActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Where it is noted until when each free pack is taken.</summary>
    const string Taken = "period_gifts";

    static readonly (string Id, string Name, string Family, int Days)[] s_periods =
        [("1", "day", "daily_gift", 1), ("2", "week", "weekly_gift", 7), ("3", "month", "monthly_gift", 28)];

    /// <summary>The client decides by it whether the packs have a red dot.</summary>
    public override void Greet(Player player, JsonTree info) => info["dwmPackView"] = dwmPackView(player, info);

    public JsonTree? dwmPackView(Player player, JsonTree request)
    {
        var (view, table) = (new JsonTree(), Server.Tables["payment_pc_h5"]);
        foreach (var (id, name, family, days) in s_periods)
        {
            var bought = new JsonTree();
            foreach (var pack in table.Keys.Where(pack => table.GetString(pack + ".type") == family))
                bought[pack] = PackActions.Count(player, pack);
            (view[name + "_free"], view[name + "_pay"]) = (IsTaken(player, id) ? 1 : 0, bought);
            view["nex_" + name] = Server.Clock.NextStart(days);
        }
        return view;
    }

    public JsonTree? getDwnGift(Player player, JsonTree request) // sic
    {
        var id = request.Id("type");
        var gift = Server.Tables.Row("libao_free_store", id);
        if (IsTaken(player, id))
            throw new Refusal(Refusal.BadRequest);
        player.Notes.SetInt64($"{Taken}.{id}", Server.Clock.NextStart(s_periods.First(period => period.Id == id).Days));
        return JsonTree.Create("syncItem", player.Receive(gift));
    }

    bool IsTaken(Player player, string id) => player.Notes.GetInt64($"{Taken}.{id}") > Now;
}
