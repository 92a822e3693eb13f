namespace Crownmere;

/// <summary>Packs for players who come back after a long time. The screen that welcomes them opens it.</summary>
public sealed class UIComeBackStoredValue() : HubPage(UIComeBackActivity.Screen)
{
    internal const string Screen = "ComeBackStoredValueUI";

    /// <param name="e">The shop's view with the packs for those who come back, and the "recenterType" and "recenterSort" to begin with, if
    /// any.</param>
    public static void Show(JsonTree e) => UIMgr.instance.ShowUI(Screen, e);

    public override void OnStart() => UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);

    public override void OnShow(XEvent e)
    {
        GlobalManager.paying = false;
        var (family, sort) = (e.ps.GetString("recenterType"), e.ps.GetString("recenterSort"));
        ShowList(Math.Max(0, viewData!.GetSubJsonTreeList("activity").FindIndex(pack =>
            ConfigManager.GetConfig("payment_pc_h5", pack.GetString("id")) is { } row && row.GetString("type") == family
                && (sort == "" || row.GetString("sort") == sort))));
        UserPlatformMgr.instance.m_payAdapter?.ReplacementOrder("");
    }

    /// <param name="page">By default the player stays where he is.</param>
    void ShowList(int? page = null)
    {
        var packs = viewData!.GetSubJsonTreeList("activity");
        xWidget<EmptyState>("NoRewardTips").Show(packs.Count == 0);
        xSubObject("Info").GetComponent<PackCarousel>()!.Show(packs, ShowWhatIsLeft, page);
    }

    /// <summary>A pack was bought, or the welcome is over.</summary>
    void ShowWhatIsLeft()
    {
        Activities.GetPlayerReturnStoredValueData(viewData!);
        ShowList();
    }

    void OnPayNotice(XEvent e)
    {
        UIStoredValueNew.AfterPurchase(e.ps.GetString("data.info.id"));
        Activities.GetPlayerReturnTaskView(WhileOpen(_ => ShowWhatIsLeft()));
    }
}
