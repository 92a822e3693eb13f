namespace Crownmere;

/// <summary>
/// Shortens work that takes time, whatever it is: shows how long it still takes and the speed-up items that suit it. The player's choice
/// goes to whoever opened the dialog; that one uses the items, and the server's reply tells everybody the new end.
/// </summary>
public sealed partial class UIUseSpeedItem : XUI
{
    const string Training = "soldierTraining", Promotion = "soldierUpgrade", SuggestTask = "GD_291";

    int m_end_time;
    bool m_is_change_end_time;

    public UIUseSpeedItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int FreeTime => Lord.vip_free_time;

    enItemType Kind => (enItemType)viewData!.GetInt("type", (int)enItemType.ALL_SPEED_UP);

    string Work => viewData!.GetString("obj");

    bool HasFreeTime => viewData!.GetBool("can_use_free_time");

    int TimeLeft => m_end_time - Now;

    /// <summary>The seconds that must be paid for.</summary>
    int NetTimeLeft => TimeLeft - (HasFreeTime ? FreeTime : 0);

    XCountdown Countdown => xWidget<XCountdown>("Time");

    /// <param name="type">The kind of speed-ups made for the work.</param>
    /// <param name="totalSec">How long the work takes in all.</param>
    /// <param name="obj">The building, or a word for work that has none.</param>
    /// <param name="cb">Uses what the player chooses: "itemId", "use_num", and "isBuy" when it must be bought.</param>
    /// <param name="free_cb">Ends the work within the free time.</param>
    /// <param name="can_use_all_speed_item">Speed-ups for any work are offered too.</param>
    /// <param name="effect">Tells the two kinds of work in a barracks.</param>
    public static void Show(int type, int end_time, int totalSec, string obj, UIEventCallback? cb, Action? free_cb, bool can_use_free_time,
        bool can_use_all_speed_item, string? effect = null) => UIMgr.instance.ShowUI("UseSpeedItemUI", JsonTree.Create(
            "type", type, "end_time", end_time, "totalSec", totalSec, "obj", obj, "cb", cb, "free_cb", free_cb,
            "can_use_free_time", can_use_free_time, "can_use_all_speed_item", can_use_all_speed_item, "effect", effect ?? ""));

    public override void OnStart()
    {
        RefreshOn("bagView.item_list", "user_info.vip_lv");
        UIMgr.instance.eventService.SetEventListener(ZemCityController.EVENT_BUILDING_USE_ITEM, this, OnItemUsed);
    }

    public override void OnShow(XEvent e)
    {
        (m_end_time, m_is_change_end_time) = (e.ps.GetInt("end_time"), false);
        UpdateProgress();
        UpdateList();
        ItemRow.Fit(this);
        GuideManager.Tell("EnterView", "SpeedPanel");
    }

    public override void OnClose(XEvent e)
    {
        Countdown.StopCountDown();
        UIMgr.instance.OnEvent("SupportLegionUI", "UpdateLeftInfo");
    }

    void UpdateProgress()
    {
        var left = TimeLeft;
        if (left < 1)
        {
            CloseUI();
            return;
        }
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, Math.Max(left, viewData!.GetInt("totalSec")), false);
        Countdown.StartCountdown(left, CloseUI);
    }

    /// <summary>Opens the choice of how many. Who has none must at least be able to pay for one.</summary>
    void Choose(string itemId, bool buys)
    {
        m_is_change_end_time = false;
        if (!buys || Shop.CheckDiamondEnough(ZemItemController.GetItemPrice(itemId), true))
            UIUseSpeedItems.Show(itemId, Countdown, OnChosen, HasFreeTime);
    }

    void OnChosen(JsonTree choice)
    {
        if (viewData!["cb"] is not UIEventCallback use)
            return;
        use(choice);
        // The server's reply brings the true end.
        if (m_is_change_end_time)
            return;
        m_end_time -= UIUseSpeedItems.GetSpeedTimeCount(choice.GetString("itemId"), choice.GetInt("use_num"));
        CheckIsComplete();
    }

    void CheckIsComplete()
    {
        if (NetTimeLeft < 1)
        {
            CloseUI();
            return;
        }
        UpdateProgress();
        UpdateList();
    }

    void SetEnd(int end)
    {
        (m_end_time, m_is_change_end_time) = (end, true);
        CheckIsComplete();
    }

    protected override void Refresh() => UpdateList();

    void OnItemUsed(XEvent e)
    {
        if (!gameObject.Active || e.ps.GetString("obj") != Work || e.ps.GetInt("type") != (int)Kind)
            return;
        if (e.ps.GetBool("isUsed"))
        {
            SetEnd(e.ps.GetInt("time"));
            return;
        }
        m_end_time = e.ps.GetInt("time");
        UpdateProgress();
        UpdateList();
    }
}
