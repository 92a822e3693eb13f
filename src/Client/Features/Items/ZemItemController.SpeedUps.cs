namespace Crownmere;

/// <remarks>Speed-up items on work that takes time.</remarks>
public sealed partial class ZemItemController
{
    const string TooLate = "msg_use_failed";

    /// <summary>Uses speed-ups on the work that goes on in a building.</summary>
    /// <param name="type">The kind of item, for those who hear of "building_use_item".</param>
    public void UseSpeedItems(string itemId, int itemNum, string build_idu, UIEventCallback? cb, int type) =>
        Ask("ItemAction.useAllItem", JsonTree.Create("itemId", itemId, "itemNum", itemNum, "isDiamond", 2, "object", build_idu), info =>
        {
            cb?.Invoke(info);
            ZemCityController.TellEnd(build_idu, type, info.GetInt("extra.endTime"));
        });

    /// <summary>Uses speed-ups on a build or a research. The callback learns the new end, "end_time".</summary>
    /// <param name="work">1 for a build, 7 for a research.</param>
    /// <param name="type">As for <see cref="UseSpeedItems"/>.</param>
    public void UseBuildingSpeedItems(string build_idu, string item_id, int num_item, int work, UIEventCallback? cb, int type)
    {
        var queue = City.GetBuildQueueData(build_idu);
        var request = JsonTree.Create("build_idu", build_idu, "item_id", item_id, "num_item", num_item, "type", work,
            "queue", queue?.GetInt("queue") ?? 0, "endTime", queue?.GetInt("time") ?? 0);
        var hallow = PayWithHallow(item_id, request);
        Ask("BuildingAction.buildUseItem", request, (error, info) =>
        {
            if (error == TooLate)
                info = JsonTree.Create("end_time", Now);
            else if (error != HttpController.Ok)
                return;
            else
            {
                RestHallow(hallow);
                if (hallow is null && info.GetSubJsonTreeList("syncItem").Count == 0)
                    RemoveItemData(item_id, num_item);
            }
            cb?.Invoke(info);
            ZemCityController.TellEnd(build_idu, type, info.GetInt("end_time"));
        });
    }

    /// <summary>Lets the lord's hallow pay for an item when that is its gift, and gives the hallow.</summary>
    /// <param name="field">What the request calls it.</param>
    public string? PayWithHallow(string item, JsonTree request, string field = "hallowsId")
    {
        if (FreeItem is not var (hallow, gift) || gift != item)
            return null;
        request[field] = hallow;
        return hallow;
    }

    /// <summary>A hallow that has paid rests for a while.</summary>
    public void RestHallow(string? hallow)
    {
        if (hallow is not null)
            gameObject.GetHallowrController().SetHallowNextUseTime(hallow, Now + ConfigManager.GetRow("hallows", hallow).GetInt("cd"));
    }
}
