namespace Crownmere;

/// <remarks>The board of lucky links.</remarks>
public sealed partial class ZemActivityController
{
    internal static EventView LuckyLinks { get; } = new("LIANLIANKAN", "lianLianKanView", "FeedAction.lianLianKanView");

    public void LianLianKanView(UIEventCallback? cb) => LuckyLinks.Fetch(cb);

    /// <param name="index">A cell, or "9999" for all that are done.</param>
    public void GetLianLianKanAward(string index, UIEventCallback? cb) =>
        ActivityController.AskIn(LuckyLinks.Place, "FeedAction.getLianLianKanAward", JsonTree.Create("index", index),
            ZemItemController.FlowThen(cb), "get_task", "task");

    /// <summary>Asks for something that brings goods, and lets them fly into the bag.</summary>
    static void Gain(string action, JsonTree? request, UIEventCallback? cb) => Ask(action, request, ZemItemController.FlowThen(cb));
}
