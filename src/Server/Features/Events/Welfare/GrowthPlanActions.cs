/*
 * Gives gifts for steps of castle growth from two columns, a free one and a paid one. What a
 * player has bought and taken stands in his notes under one key, beside a mark that turns the free
 * gifts off for him. HasFreeGifts decides both whether the free column is given and which table
 * the steps come from, so changing its answer changes the steps as well. WhyNot limits the sale,
 * Count records the purchase, and getGrowthFundReward hands the gifts over.
 */
namespace Crownmere.Server;

/// <summary>The growth plan: gifts for a growing castle. Some are for everybody, more for those who buy the plan in time.</summary>
[Answers("FeedAction")]
public sealed class GrowthPlanActions(GameServer server) : ActionGroup(server), ISellPacks
{
    const string Plan = "growth_plan", Paid = "paid", Old = "old", Bought = "bought", Free = "free";
    const int Taken = 1, VeteransSteps = 6;


    /// <summary>He has bought it, and taken the first gifts.</summary>
    public override void MakeVeteran(Player player)
    {
        player.Notes.SetInt($"{Plan}.{Bought}", 1);
        foreach (var step in TableOf(player).GetKeys().Take(VeteransSteps))
            foreach (var gifts in (string[])[Paid, Free])
                player.Notes.SetInt($"{Plan}.{gifts}.{step}", Taken);
    }

    /// <summary>
    /// The client gets the time left to buy, not the end itself, and 0 once it is over.
    /// </summary>
    public override void Greet(Player player, JsonTree info) => info["growthFund"] = JsonTree.Create(
        "canGetFree", HasFreeGifts(player) ? 1 : 0, "payment", IsBought(player) ? 1 : 0, "buy_time", Math.Max(0, EndOf(player) - Now),
        "status", JsonTree.Create("list", TakenOf(player, Paid)), "freeStatus", JsonTree.Create("list", TakenOf(player, Free)));

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || what != PackIds.GrowthPlan)
            return;
        player.Notes.SetInt($"{Plan}.{Bought}", 1);
        player.Tell("growthFund", JsonTree.Create("payment", 1));
    }

    /// <summary>
    /// Null means no objection, which is also the answer for packs of other features. Whoever has
    /// bought the plan reads that it is sold out, even after its time.
    /// </summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        pack != PackIds.GrowthPlan ? null : IsBought(player) ? "pack_sold_out" : EndOf(player) <= Now ? "pack_not_on_sale" : null;

    /// <summary>Gives all that a step has for the player.</summary>
    public JsonTree? getGrowthFundReward(Player player, JsonTree request)
    {
        var step = request.Id("index");
        var row = TableOf(player).GetSubJsonTree(step) ?? throw new Refusal(Refusal.BadRequest);
        var gifts = new JsonTree();
        if (CityOf(player).Level("1") < row.GetInt("maincity"))
            throw new Refusal(Refusal.BadRequest);
        // Each column has its own mark for a step. Someone who took the free gift of step 3 and
        // buys the plan later can ask for step 3 again and gets just the paid part.
        if (HasFreeGifts(player))
            Take(Free, "free_reward");
        if (IsBought(player))
            Take(Paid, "reward");
        // Nothing gathered means that whatever is open to the player here was taken before, so the
        // request is refused.
        return gifts.IsEmpty() ? throw new Refusal(Refusal.BadRequest) : JsonTree.Create("syncItem", player.Receive(gifts));

        void Take(string kind, string column)
        {
            // Returns without refusing, since the other column may still have something to give.
            if (player.Notes.GetInt($"{Plan}.{kind}.{step}") == Taken)
                return;
            player.Notes.SetInt($"{Plan}.{kind}.{step}", Taken);
            gifts.AddNumberic(row.GetSubJsonTree(column)!);
        }
    }

    [Command("old|new: gives all who are here a growth plan without or with free gifts, from its beginning; log in again to see it")]
    public void growth(string arguments)
    {
        // The whole tree is replaced, so the purchase and the marks of taken gifts go too. Any
        // argument but "old" gives the plan with the mark off.
        foreach (var player in Server.Players.TakePresent())
            player.Notes.SetSubJsonTree(Plan, JsonTree.Create(Old, arguments == Old ? 1 : 0));
    }

    /// <summary>Whether there are free gifts too; the steps have a table of their own then.</summary>
    bool HasFreeGifts(Player player) => Rules.GetInt("growth_plan_free") == 1 && player.Notes.GetInt($"{Plan}.{Old}") != 1;

    JsonTree TableOf(Player player) => Server.Tables[HasFreeGifts(player) ? "citygrowth_new" : "citygrowth"];

    static bool IsBought(Player player) => player.Notes.GetInt($"{Plan}.{Bought}") == 1;

    static JsonTree TakenOf(Player player, string kind) => player.Notes.GetSubJsonTree($"{Plan}.{kind}") ?? new();

    /// <summary>
    /// Counted from the player's registration. It ends only the sale: a bought plan goes on giving
    /// gifts afterwards.
    /// </summary>
    long EndOf(Player player) => player.State.GetInt64("reg_time") + Rules.GetInt64("growth_plan_days") * Span.Day;
}
