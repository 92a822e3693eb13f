namespace Crownmere.Server;

/// <summary>
/// Who may move into a kingdom, as its king decides, and the days on which lords of the empire's kingdoms pay less for a move elsewhere.
/// </summary>
[Answers("WorldwarAction")]
public sealed class ImmigrationActions(GameServer server) : ActionGroup(server)
{
    const string Event = "IMGRANT_DISCOUNT", Limits = "immigrant_limit"; // sic

    const string NotWelcome = "immigrant_too_strong", NotKing = "clan_power36_1";

    public override void Greet(Player player, JsonTree info)
    {
        if (Calendar.RoundOf(Event) is { } round)
            info["Immigrant_time"] = JsonTree.Create("start_time", round.Start, "end_time", round.End);
    }

    /// <summary>How strong a kingdom lets newcomers be: "type", a row of the limits.</summary>
    public JsonTree? kingdomMigrateManageView(Player player, JsonTree request) =>
        JsonTree.Create("type", Kingdoms.Of(request.Number("p_k")).State.GetInt(Limits));

    public void setkingdomMigrateManage(Player player, JsonTree request)
    {
        var limits = Rules.GetSubJsonTree(Limits)!;
        if (!Courts.IsKing(player))
            throw new Refusal(NotKing);
        Kingdoms.Take(MoveActions.HomeOf(player)).State.SetInt(Limits, request.Number("type", 0, limits.Count - 1));
    }

    /// <summary>Refuses newcomers where a kingdom is closed, and a lord who is stronger than its king wants.</summary>
    internal void Check(Player player, int k)
    {
        var svip = Group<Accounts>().Lords(player).Select(static lord => lord.GetInt("svip")).Append(0).Max();
        if (MoveRules.IsClosed(Server.Tables, Server.Tables["kingdom"].GetSubJsonTree($"{k}"), svip,
            Now - player.State.GetInt64("reg_time")))
            throw new Refusal(MoveRules.Closed);
        var limit = Rules.GetInt64($"{Limits}.{Kingdoms.Of(k).State.GetInt(Limits)}");
        if (limit > 0 && player.State.GetInt64("lord.sword") > limit)
            throw new Refusal(NotWelcome);
    }

    /// <summary>The part of a move's price that a lord pays.</summary>
    internal float DiscountOf(Player player, int k) =>
        Calendar.RoundOf(Event) is { } round && round.Start <= Now && Now < round.End
        && Server.Tables["kingdom"].GetInt($"{Castles.Place(player).K}.kid_type") == MoveRules.EmpireKind
            ? Server.Tables["kingdom"].GetFloat($"{k}.discount", 1) : 1;
}

/// <summary>Tells what a move costs while emigrants pay less.</summary>
[Answers("ActivityAction")]
public sealed class EmigrationActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? immigrantActivity(Player player, JsonTree request) =>
        JsonTree.Create("discount", Group<ImmigrationActions>().DiscountOf(player, Kingdoms.Of(request.Number("new_kid")).Number));
}
