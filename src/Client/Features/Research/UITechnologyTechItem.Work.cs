/*
 * Chooses which buttons and times to show for a technology that is idle, in research or at its
 * highest level, and starts what the buttons ask for. UpdateSliderBar picks the state and hands
 * over to ShowWork for a running research or to ShowPlan for one that can begin. Both leave the
 * price in m_price and the seconds to pay for in m_paidSeconds, which the click handlers use
 * later. The handlers ask IsBlocked first, so a greyed button still answers by flashing what is
 * missing.
 */
namespace Crownmere;

/// <remarks>How long the research takes or still goes on, what it costs to have it at once, and the buttons.</remarks>
public sealed partial class UITechnologyTechItem
{
    /// <summary>The price of the rest falls while it is shown.</summary>
    const int PriceSeconds = 10;

    /// <summary>Diamonds for the next level at once, or for the rest of the research.</summary>
    int m_price;

    /// <summary>Seconds that aren't free.</summary>
    int m_paidSeconds;

    /// <summary>Whether the bag holds the goods of a level and enough speed-up items for its time.</summary>
    public static bool IsShowUseSpeedUpItemBtn(int need_diamond, int need_sec, JsonTree? needRes)
    {
        // Without needRes the comparison is null != true, so goods don't matter; that is the case
        // for a running research, whose goods aren't asked for again.
        return UIBaseInstituteTech.IsShowUseSpeedUpItemBtn(need_diamond, need_sec)
            && needRes?.GetKeysArray().Any(id => needRes.GetInt64(id) > Bag.GetAllKindsItemCount(id)) != true;
    }

    void UpdateSliderBar(JsonTree institute, JsonTree? next)
    {
        // The remaining time counts only together with m_isOwnUpgrade, as the institute's end time
        // may belong to another technology. With 300 free seconds, 301 left must be paid for,
        // while 300 left brings up the free button.
        var (remaining, free) = (institute.GetInt("end_time") - Now, Lord.vip_free_time);
        var canBegin = !m_isOwnUpgrade && next is not null;
        var isPaid = m_isOwnUpgrade && remaining > free;
        Show(m_isOwnUpgrade, "TimeUpgradeProgress");
        Show(canBegin, "TimeShow", "UpgradeBtn");
        Show(isPaid, "ItemSpeedBtn");
        Show(m_isOwnUpgrade && !isPaid, "FreeBtn");
        // Both buttons are switched on here; UpdateUseItemSpeedBtn then leaves just one of them.
        Show(canBegin || isPaid, "SpeedDiamondBtn", "UseItemSpeedBtn");
        foreach (var button in (ReadOnlySpan<string>)["SpeedDiamondBtn", "UseItemSpeedBtn"])
            Elements.Find<Label>(gameObject, button).SetTextKey(canBegin ? "research_at_once" : "building_finish");
        gameObject.FindDeep("UpgradeBtn").SetPossible(m_needs.TrueForAll(static need => need.IsMet));
        gameObject.FindDeep("UseItemSpeedBtn").SetPossible(!canBegin || m_needs.TrueForAll(static need => need.IsMet));
        // Needs that diamonds can pay for don't grey this button, matching IsBlocked(true) in its
        // handler.
        gameObject.FindDeep("SpeedDiamondBtn").SetPossible(!canBegin || m_needs.TrueForAll(static need => need.IsMet || need.Paid));
        if (m_isOwnUpgrade)
            ShowWork(WorkTime.OfResearch(institute), free);
        else if (next is not null)
            ShowPlan(next, free);
    }

    void ShowWork(WorkTime work, int free)
    {
        var remaining = work.Left;
        var clock = xWidget<XCountdown>("xcountDown");
        var mode = XCountdown.GetModeBySeconds(remaining);
        xWidget<XProgressSlideBar>("timeProgress").StartProgress(remaining, work.Total, false);
        // Within the free time there is no price to keep up to date, so a plain countdown that
        // refreshes the dialog is enough.
        if (remaining <= free)
        {
            clock.StartCountdown(remaining, mode, UpdateUI);
            return;
        }
        clock.StartCountdownSpecialTimer(remaining, free, mode, UpdateUI, PriceSeconds, () =>
        {
            m_paidSeconds = clock.remainingSeconds - free;
            SetNeedDiamonText(ZemItemController.GetNeedDiamond(EnumGameID.time, m_paidSeconds));
            // The shorter the rest becomes, the fewer items suffice.
            UpdateUseItemSpeedBtn(null, m_paidSeconds);
        });
    }

    void ShowPlan(JsonTree next, int free)
    {
        var seconds = next.GetInt("need_time");
        var realTime = LevelRules.Seconds(seconds, Buffs.GetTotalBuffValue(BuffKeys.SPD_TECHNOLOGY));
        ShowTime("OriginalTime", seconds);
        ShowTime("RealTime", realTime);
        Show(realTime != seconds, "OriginalTime", "faster");
        // Free seconds are taken off after the buffs: 1000 seconds cut to 800 with 300 free leave
        // 500 to pay for.
        m_paidSeconds = realTime - free;
        // Missing items that PurseRules.Holds denies are left out of the price, since diamonds
        // don't replace them and IsBlocked stops the purchase.
        SetNeedDiamonText((int)DiamondPrices.AtOnce(Tables, m_paidSeconds,
            m_dRes.GetKeys().Where(PurseRules.Holds).Select(id => (id, m_dRes.GetInt64(id)))));
        UpdateUseItemSpeedBtn(next.GetSubJsonTree("need_res"), m_paidSeconds);
    }

    void UpdateUseItemSpeedBtn(JsonTree? needRes, int need_sec)
    {
        // Reads m_price, so SetNeedDiamonText has to come first.
        var withItems = IsShowUseSpeedUpItemBtn(m_price, need_sec, needRes);
        Show(withItems, "UseItemSpeedBtn");
        Show(!withItems, "SpeedDiamondBtn");
    }

    void SetNeedDiamonText(int need_diamond) // sic
    {
        m_price = need_diamond;
        xWidget<PriceTag>("SpeedDiamondBtn").Show("D", need_diamond);
    }

    void ShowTime(string label, int seconds) =>
        xLabel(label).SetText(XCountdown.GetTimeString(seconds));

    void StudyBtnOnClick()
    {
        if (!IsBlocked(false))
            City.StudyTech(m_techType, m_techID, m_build_idu, _ => CloseAll());
    }

    void DiamondBtnOnClick()
    {
        if (IsBlocked(true))
            return;
        // Fixed before the player is asked. At level 5 in research this is 5; worked out after the
        // research had ended, it would be 6 and buy another level.
        var level = City.LevelToFinish(m_techID);
        Shop.UseDiamond(m_price,
            () => City.ImmediatelyStudyTech(m_techType, m_techID, m_build_idu, 1, _ => ResearchWork.Announce(UpdateUI), level),
            ZemShopController.EUseDiamondTipFlag.TECH_UPGRADE);
    }

    void UseSpeedItemBtnOnClick()
    {
        // A running research has no entries in m_needs and passes; a new one needs its goods in
        // the bag, as items here replace only time.
        if (!IsBlocked(false))
            ResearchWork.FinishWithItems(this, m_paidSeconds, m_techType, m_techID, m_build_idu, UpdateUI);
    }
}
