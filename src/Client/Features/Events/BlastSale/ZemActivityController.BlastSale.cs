namespace Crownmere;

/// <remarks>The great clearance. A dot shows for each thing that the player's tickets can buy, unless he has muted it.</remarks>
public sealed partial class ZemActivityController
{
    internal static EventView Clearance { get; } = new("LUCKY", "blastSaleView", "TaskAction.blastSaleView");

    public void BlastSaleView(UIEventCallback? cb) => Clearance.Fetch(cb);

    /// <param name="id">A row of the table "ticket_store".</param>
    public void BlastSaleExchange(string id, int num, UIEventCallback? cb) =>
        Ask("TaskAction.blastSaleExchange", JsonTree.Create("id", id, "num", num), cb);

    public static void BlastSaleRedPoint(JsonTree data)
    {
        var offers = ConfigManager.GetTable("ticket_store");
        foreach (var id in offers.GetKeys())
            Guide.SetHandleState(UIBlastSale.NodeOf(id), data.GetInt("shop_data." + id) < offers.GetInt(id + ".limit")
                && UIBlastSale.IsHinted(id) && data.GetInt64("tick") >= offers.GetInt64(id + ".cost_num"));
    }
}
