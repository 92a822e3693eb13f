namespace Crownmere;

/// <remarks>The board of lucky links.</remarks>
public sealed partial class ZemActivityController
{
    public void LianLianKanView(UIEventCallback? cb) => Ask("FeedAction.lianLianKanView", null, cb);

    /// <param name="index">A cell, or "9999" for all that are done.</param>
    public void GetLianLianKanAward(string index, UIEventCallback? cb) =>
        Gain("FeedAction.getLianLianKanAward", JsonTree.Create("index", index), cb);

    /// <summary>Asks for something that brings goods, and lets them fly into the bag.</summary>
    static void Gain(string action, JsonTree? request, UIEventCallback? cb) => Ask(action, request, ZemItemController.FlowThen(cb));
}
