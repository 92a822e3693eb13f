/*
 * Fetches the far expedition's data through one shared EventView, whose View the expedition screen
 * reads back, and asks the server for the ranking one page at a time.
 */
namespace Crownmere;

/// <remarks>The far expedition.</remarks>
public sealed partial class ActivityController
{
    internal static EventView FarExpedition { get; } =
        new("EXPEDITION", "expeditionActivityView", "TaskAction.expeditionActivityView");

    public void GetExpeditionData(UIEventCallback? cb) => FarExpedition.Fetch(cb);

    /// <param name="page">From 1.</param>
    public void GetExpeditionRankList(int page, int page_num, UIEventCallback? cb) =>
        Ask("RankingAction.expeditionActRankView", JsonTree.Create("page", page, "page_num", page_num), cb);
}
