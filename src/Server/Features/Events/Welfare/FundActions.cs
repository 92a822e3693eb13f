namespace Crownmere.Server;

/// <summary>Funds: a lord lends diamonds for some days and gets more of them back. One fund at a time.</summary>
[Answers("FeedAction")]
public sealed class FundActions(GameServer server) : ActionGroup(server)
{
    const string Running = "fund";
    const int VeteranPrincipal = 2000;

    JsonTree Funds => Server.Tables["founds"]; // sic

    /// <summary>His diamonds come back tomorrow.</summary>
    public override void MakeVeteran(Player player) =>
        player.Notes[Running] = JsonTree.Create("id", 2, "principal", VeteranPrincipal, "expire", Now + Span.Day);

    public override void Greet(Player player, JsonTree info) => info["financialFund"] = financialFundView(player, info);

    public JsonTree? financialFundView(Player player, JsonTree request)
    {
        var view = JsonTree.Create("unlock", MayUseAll(player) ? 1 : 0);
        if (player.Notes.GetSubJsonTree(Running) is { } fund)
            view["fund"] = fund;
        return view;
    }

    public void buyFund(Player player, JsonTree request)
    {
        var (id, principal) = (request.Id("id"), request.Count("principal"));
        var row = Server.Tables.Row("founds", id);
        if (player.Notes.ContainsKey(Running) || principal < row.GetInt("least") || principal > row.GetInt("limit")
            || row.GetInt("payment") == 1 && !MayUseAll(player))
            throw new Refusal(Refusal.BadRequest);
        player.LendDiamonds(principal);
        var end = Now + row.GetInt64("day") * Span.Day;
        player.Notes[Running] = JsonTree.Create("id", int.Parse(id), "principal", principal, "expire", end);
    }

    /// <summary>Gives the diamonds back. They have earned nothing before their time is over.</summary>
    public JsonTree? getFundReward(Player player, JsonTree request)
    {
        var fund = player.Notes.GetSubJsonTree(Running) ?? throw new Refusal(Refusal.BadRequest);
        var principal = fund.GetInt64("principal");
        player.Notes.Remove(Running);
        return JsonTree.Create("syncItem", player.Receive(JsonTree.Create(
            "D", fund.GetInt64("expire") > Now ? principal : FundRules.Payout(Funds.GetSubJsonTree(fund.GetString("id"))!, principal))));
    }

    /// <summary>Some funds are for lords who have bought something.</summary>
    static bool MayUseAll(Player player) => PackActions.PaymentsOf(player) > 0;
}
