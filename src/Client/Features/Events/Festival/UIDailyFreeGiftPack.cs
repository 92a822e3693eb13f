/*
 * Shows the gift of the current festival day and lets the player collect it once a day. Refresh
 * draws everything from the festival's data: the day chooses the row of "festival_daily_reward",
 * and ShowTime and ShowButton tell apart a festival that is to come, running or over. It runs
 * again when that data changes and when the countdown reaches the next day.
 */
namespace Crownmere;

/// <summary>The festival's gift, a new one each day.</summary>
public sealed class UIDailyFreeGiftPack : XUI
{
    public UIDailyFreeGiftPack() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Times => FestivalActivityController.Data("times");

    /// <summary>
    /// Without data the tree is empty, and that counts as not begun, whatever a missing start would
    /// read as.
    /// </summary>
    static bool HasBegun => Times.Count > 0 && Now >= Times.GetInt("start_time");

    public static void Show() => UIMgr.instance.ShowUI("DailyFreeGiftPackUI");

    /// <summary>Whether the player hasn't had today's gift.</summary>
    internal static bool IsReady()
    {
        // The time of the last gift; anything below 1 means there was none yet.
        var last = Player.GetInt(FestivalActivityController.View + ".festival_gift");
        return last < 1 || TimeMgr.instance.IsBeforeToday(last);
    }

    public override void OnStart()
    {
        xButton("BtnBuy").SetListener(_ => FestivalActivityController.FreePackageReward(null));
        RefreshOn(FestivalActivityController.View);
    }

    protected override void Refresh()
    {
        FestivalActivityController.UpdateThemeBG(xWidget<Sprite>("TextureBg"), "DailyFreeGift");
        var (start, end) = (Times.GetInt("start_time"), Times.GetInt("end_time"));
        // Before the start the first day's gift is shown, and after the end the last one's. With
        // two days passed it is day 3, and a festival of eight days stays at 8 once it is over.
        var day = !HasBegun ? 1 : FestivalActivityController.IsPlayed ? TimeMgr.instance.GetPassedServerDays(start, Now) + 1
            : (end - start) / Span.Day;
        var gift = ConfigManager.GetRow("festival_daily_reward", $"{day}");
        xLabel("LabTitle").SetText(gift.GetString("title") is { Length: > 0 } title ? Localization.Get(title, day) : "");
        xWidget<XList>("list").Fill(JsonTree.ToID_CountArray(gift.GetTree("reward")), static (cell, item) =>
        {
            cell.GetWidget<XZemViewBox>("vb").SetItem(item.id, item.count);
            cell.GetWidget<Label>("LabName").SetText(ZemItemController.GetItemName(item.id));
            cell.GetWidget<Label>("LabNum").SetText($"×{XUtil.ToFormatString(item.count, 1)}");
        });
        ShowTime();
        ShowButton();
    }

    void ShowTime()
    {
        var clock = xWidget<XCountdown>("CountDown");
        // Refresh can come while a countdown runs, so the old one is stopped before a new one or a
        // fixed text takes its place.
        clock.StopCountDown();
        if (HasBegun && FestivalActivityController.IsPlayed)
            clock.StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now, Refresh, false);
        else
            clock.Label.SetTextKey(HasBegun ? "activity_alreadyEnd" : "activity_notStart");
    }

    void ShowButton()
    {
        var isRunning = HasBegun && FestivalActivityController.IsPlayed;
        xButton("BtnBuy").IsEnabled = isRunning && IsReady();
        xButton("BtnBuy").SetTextKey(isRunning && !IsReady() ? "word_aReceive" : "free_shop");
        xLabel("LabTimes").SetText(Localization.Get("word_ResidualFrequency_cs", IsReady() ? 1 : 0));
    }
}
