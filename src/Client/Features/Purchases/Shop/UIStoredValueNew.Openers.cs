namespace Crownmere;

/// <remarks>The ways into the shop. Many features lead to a pack of their own.</remarks>
public sealed partial class UIStoredValueNew
{
    public static void Show() => ZemShopController.GetStoredValueInfo(static info => UIMgr.instance.ShowUI(Name, info));

    /// <summary>Opens the shop when nothing else is shown any more.</summary>
    public static void ShowInQueue() => ZemShopController.GetStoredValueInfo(static info => UIShowQueueMgr.instance!.ShowUI(Name, info));

    /// <summary>
    /// Shows a family's first pack before all others. Without one the player reads why; with no reason given the shop opens all the same.
    /// </summary>
    public static void Show(string recenterType, string error) =>
        Find(row => row.GetString("type") == recenterType, error, mustBeThere: false, static info => UIMgr.instance.ShowUI(Name, info));

    /// <summary>Shows a certain pack before all others.</summary>
    public static void ShowId(string RecenterId, string error) =>
        Find(row => row.GetString("id") == RecenterId, error, mustBeThere: false, static info => UIMgr.instance.ShowUI(Name, info));

    public static void ShowIdInQueue(string RecenterId, string error) =>
        Find(row => row.GetString("id") == RecenterId, error, mustBeThere: false,
            static info => UIShowQueueMgr.instance!.ShowUI(Name, info));

    /// <summary>Shows the pack at a certain place in a family; the shop stays closed when there is none.</summary>
    public static void ShowForSort(string recenterType, string recenterSort, string error) =>
        Find(row => row.GetString("type") == recenterType && (recenterSort == "" || row.GetString("sort") == recenterSort), error,
            mustBeThere: true,
            static info => UIMgr.instance.ShowUI(Name, info));

    static void Find(Predicate<JsonTree> fits, string error, bool mustBeThere, Action<JsonTree> open) =>
        ZemShopController.GetStoredValueInfo(info =>
        {
            var packs = info.GetSubJsonTreeList("activity");
            var found = packs.Find(entry => ConfigManager.GetConfig("payment_pc_h5", entry.GetString("id")) is { } row && fits(row));
            if (found is not null)
                info["RecenterId"] = found.GetString("id");
            if (found is not null || !mustBeThere && (packs.Count == 0 || error == ""))
                open(info);
            else if (error != "")
                UIMgr.instance.ShowMessage(error, true);
        });
}
