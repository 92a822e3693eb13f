namespace Crownmere.Server;

/// <summary>Cutting work short with items, and hiring the second build queue.</summary>
[Answers("BuildingAction")]
public sealed class SpeedUpActions(GameServer server) : ActionGroup(server)
{
    const string TooLate = "msg_use_failed";

    /// <summary>A request without a building means a cure in the field hospital.</summary>
    const int InTheField = 8;

    /// <summary>Uses a number of one item on the work of the given kind.</summary>
    public JsonTree? buildUseItem(Player player, JsonTree request)
    {
        var work = RunningWork(player, request);
        Group<HallowActions>().PayFor(player, request, request.Id("item_id"));
        return JsonTree.Create("end_time", Prices.SpeedUp(player, work, request.Id("item_id"), request.Count("num_item"), Now));
    }

    /// <summary>Uses as many items of the bag as the rest of the work needs.</summary>
    public JsonTree? useAllItem(Player player, JsonTree request)
    {
        var work = RunningWork(player, request);
        var plan = Prices.Plan(player, work.Effect, work.End - Now, out var left);
        if (plan.IsEmpty())
            throw new Refusal(Refusal.NotEnough);
        var items = Prices.Spend(player, plan, work.End - Now - left);
        work.SetEnd(Now + left);
        return JsonTree.Create("end_time", Now + left, "syncItem", items);
    }

    /// <summary>Hires the second queue with an owned item (type 1) or one bought for diamonds (type 2).</summary>
    public JsonTree? buySecondQueue(Player player, JsonTree request)
    {
        var item = request.Id("item_id");
        if (item != ItemIds.BuildersContract)
            throw new Refusal(Refusal.BadRequest);
        if (request.Number("type") == 1 && player.Count(item) < 1)
            throw new Refusal(Refusal.NotEnough);
        Prices.TakeOrBuy(player, item, 1);
        var end = CityOf(player).Hire(Server.Tables["item"].GetInt64(item + ".effect.time"));
        return JsonTree.Create("end_time", end);
    }

    /// <summary>Items cut work short, one by one or with a single click.</summary>
    internal void CountHaste(Player player, long seconds)
    {
        if (seconds > 0)
            Report(player, Deed.Haste, count: seconds);
    }

    /// <summary>The work that a request names. The field hospital is no building of the city.</summary>
    Work RunningWork(Player player, JsonTree request) => (request.OptionalId("build_idu") is { Length: > 0 } building
        ? CityOf(player).WorkIn(building).FirstOrDefault(work => work.Kind == (WorkKind)request.Number("type"))
        : request.Number("type") == InTheField ? Group<FieldHospitalActions>().WorkOf(player) : null) ?? throw new Refusal(TooLate);
}
