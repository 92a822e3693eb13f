namespace Crownmere;

/// <summary>Hears from the server which packs were credited, and brings the game up to date, once for each.</summary>
public sealed partial class ZemPayController : PayController
{
    /// <summary>The notices that were heard, by pack and time: one may come as news and once more when it is asked for.</summary>
    readonly HashSet<string> m_heard = [];

    public override void OnStart()
    {
        base.OnStart();
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_PAY, this, OnPayNotice);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.SOCKET_LOGIN_SUCCESS, this, OnConnected);
    }

    /// <summary>Asks for what was credited while the player was in his browser.</summary>
    public void Request1116Notification() =>
        ZemBridge.instance.Request("ShopAction.getNoticePayInfo", null, (_, _, _, info) =>
        {
            foreach (var notice in info.Values.OfType<JsonTree>().ToList())
                Recive1116(notice);
        }, showLoading: false);

    /// <summary>Applies a notice that hasn't been heard yet.</summary>
    public void Recive1116(JsonTree data) // sic
    {
        var pack = data.GetString("info.id");
        if (!m_heard.Add($"{pack}_{data.GetString("time")}"))
        {
            GlobalManager.Log("IsHandle1116 " + pack);
            return;
        }
        UIMgr.instance.eventService.FireEvent(CommonEventName.Fire1116Notification, JsonTree.Create("data", data));
        var score = Player.GetInt("user_info.vip_score");
        VIPController.UpdateVipLevel(data.GetInt("vip_lv"));
        VIPController.UpdateVipTime(data.GetInt("vip_time"));
        VIPController.UpdateVipScore(data.GetInt("vip_score"));
        Player.UpdatePropertySet(new() { ["svip_lv"] = data.GetInt("svip_lv") });
        if (Player.GetInt("first_pay_gift", -1) == -1)
            Player.SetInt("first_pay_gift", 0, true);
        var diamonds = ConfigManager.GetRow(Packs, pack).GetInt("diamond");
        Tasks.Count(Deed.Purchase, diamonds);
        Activities.UpdateStoredValueFeedbackProgress(diamonds);
        UpdateOffers(pack, data, data.GetInt("vip_score") - score);
    }

    /// <summary>The pack that a store sells under a name of its own.</summary>
    /// <param name="platform">The column with the store's names, such as "Android_id".</param>
    public static JsonTree? GetPayCfgByPlatform(string platform, string platformID) =>
        ConfigManager.GetTable(Packs).Values.OfType<JsonTree>()
            .FirstOrDefault(pack => pack.GetString(platform) == platformID);

    void OnPayNotice(XEvent e)
    {
        if (JsonTree.Parse(e.ps.GetString("msg")) is { } notice)
            Recive1116(notice);
    }

    void OnConnected(XEvent e)
    {
        if (!GlobalManager.browser_paying)
            return;
        GlobalManager.browser_paying = false;
        Request1116Notification();
    }
}
