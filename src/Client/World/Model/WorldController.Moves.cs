namespace Crownmere;

/// <remarks>Moving the player's city.</remarks>
public sealed partial class WorldController
{
    /// <summary>Moves it to a cell of the same kingdom, for an item or its price.</summary>
    public void ReqTransfer(int x, int y, string itemId)
    {
        if (CanPay(itemId))
            Socket?.SendMsg(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS, JsonTree.Create("x", x, "y", y, "itemId", itemId));
    }

    /// <summary>Moves it anywhere in the kingdom, for an item or its price.</summary>
    /// <param name="cb">Gets the city's new cell.</param>
    public void ReqRandomTransfer(string itemId, UIEventCallback? cb)
    {
        if (!CanPay(itemId))
            return;
        if (cb is not null)
            gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandlerOnce(ZemMsgNo.ACK_MOVE_CITY_POS, this, e => cb(e.ps));
        Socket?.SendMsg(ZemMsgNo.REQ_MOVE_CITY_RAND_POS, JsonTree.Create("itemId", itemId));
    }

    static bool CanPay(string itemId)
    {
        var canPay = Bag.GetItemCount(itemId) >= 1 || Lord.diamond >= ZemItemController.GetItemPrice(itemId);
        if (!canPay)
            UIMgr.instance.ShowMessage("msg_code_2");
        return canPay;
    }

    void OnCityMoved(XEvent e)
    {
        var (x, y) = (e.ps.GetInt("mapCellData.x"), e.ps.GetInt("mapCellData.y"));
        Player.UpdatePropertySet(new() { ["x"] = x, ["y"] = y, ["lord.x"] = x, ["lord.y"] = y });
        if (e.ps.GetInt("mapCellData.k") == Player.GetInt("k"))
            UIMgr.instance.OnEvent(WorldMapUI, "OnScrollTo", JsonTree.Create("x", x, "y", y));
    }
}
