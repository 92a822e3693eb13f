namespace Crownmere;

/// <remarks>What the alliance has, and what its members share.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>Asks for the goods of the alliance ("warehouseView") and what they were spent on ("warehouseLog").</summary>
    public void ReqUnionWarehouseView(UIEventCallback cb) => Ask("GroupAction.groupWarehouseView", then: info => cb(info));

    /// <summary>Asks for the chests that allies have shared with the player.</summary>
    public void GetUnionGiftView(UIEventCallback cb) => Ask("GroupAction.giftView", then: info => cb(info));

    /// <summary>What land yields in an hour, such as "+120/h".</summary>
    public static string GetYieldSpeed(float speed) =>
        speed <= 0 ? "0/h" : $"+{Amount.Text((long)speed)}/h";
}
