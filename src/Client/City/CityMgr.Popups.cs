namespace Crownmere;

/// <remarks>What pops up by itself after a log-in, one screen after the other.</remarks>
public sealed partial class CityMgr
{
    public void LoginPopup()
    {
        var queue = UIShowQueueMgr.instance!;
        if (GlobalManager.main_actor?.GetPropController() is not { } player)
        {
            GlobalManager.LogException(new InvalidOperationException("LoginPopup, main actor is null"));
            return;
        }
        if (player.GetInt("del_account_time") > 0)
            queue.ShowUI("DeleteAccountTipUI");
        if (player.GetSubJsonTree("player_return_back") is { Count: > 0 } back)
            queue.ShowUI("NewServerTipsUI", back);
        if (player.GetBool("show_star"))
        {
            queue.ShowUI("PingFenUI");
            player.SetBool("show_star", false, false);
        }
        if (player.GetSubJsonTree("res_send") is { Count: > 0 } gift)
            TellOfGift(gift);
    }

    /// <summary>The message names the first thing only; all of them fly to the bag.</summary>
    static void TellOfGift(JsonTree gift)
    {
        var item = gift.GetKeysArray()[0];
        var name = Localization.Get(ConfigManager.GetConfig("item", item)?.GetString("name") ?? item);
        UIShowQueueMgr.instance!.ShowUI("MessageBox", JsonTree.Create(
            "mode", MessageBoxMode.OK,
            "msg", $"{Localization.Get("blast_warehouse_03")} [09AC01][{name}]x{gift.GetInt(item)}",
            "tip", "blast_warehouse_01"));
    }
}
