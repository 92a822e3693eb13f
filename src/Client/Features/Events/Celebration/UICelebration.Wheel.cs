/*
 * Runs the wheel of gems, from the player's numbers to the prizes. TurnWheel asks the server for a
 * draw, keeps the gains in m_waitForPopRewards, blocks the screen and starts RotationRoulette,
 * which turns the wheel to the slot the server chose. ShowPrizes then lifts the block and shows
 * the gains. The result is thus settled before the wheel moves, and the turning only presents it.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>The wheel of gems, which turns for lords who buy.</remarks>
public sealed partial class UICelebration
{
    /// <summary>
    /// The pause between the hit on the slot and the prizes.
    /// </summary>
    const float HitSeconds = 0.8f;

    /// <summary>What the wheel brings, until it stands still.</summary>
    JsonTree? m_waitForPopRewards;

    /// <summary>
    /// Looked up in Player at each use, so no old copy is kept after the data changes.
    /// </summary>
    static JsonTree Wheel => Player.GetTree(ZemActivityController.GemLottery);

    void WireWheel()
    {
        xButton("GotoPurchaseBtn").SetListener(static _ => UIStoredValue.Show());
        // The extra prizes are read from the first slot alone; without a slot or extras the window
        // gets an empty tree.
        xSubObject("ExtraRewardsBtn").SetListener(static _ =>
            UISpecialReward.ShowUI(Wheel.GetSubJsonTreeList("config_list") is [var first, ..]
            ? first.GetSubJsonTree("extra") ?? new() : new()));
        xSubObject("TurnBtn").SetListener(_ => TurnWheel());
    }

    void UpdateGemLotteryInfo()
    {
        var bought = Wheel.GetInt("divine_num");
        var price = Wheel.GetInt("divine_num_add");
        var left = Wheel.GetInt("max_draw_num") - Wheel.GetInt("draw_num");
        xLabel("TargetTip").SetText(Localization.Get("theme_task_need_19", XUtil.ToFormatString(price, 1)));
        xLabel("CurrentDiamondTitle").SetText(Localization.Get("divinaton_now") + XUtil.OutOf(bought, price, Tints.WorseOnDark));
        // The price is taken as at least 1, which avoids a division by zero while it is unknown.
        xWidget<Slider>("boughtGems").Value = bought / (float)Math.Max(1, price);
        xLabel("turns").SetText(Localization.Get("wheel_turns", left));
        xSubObject("TurnBtn").SetGuidePoint(bought >= price);
        xWidget<PrizeWheel>("wheel").Show(Wheel.GetSubJsonTreeList("config_list").Select(static slot => slot.GetSubJsonTree("reward")));
        // When the wheel's time runs out, the hub opens at its first tab.
        xWidget<XCountdown>("wheelTime").StartCountdown(Math.Max(0, Wheel.GetInt("end_time") - Now), XCountdown.MODE.D_H_M_S,
            static () => Show(FirstTab), false);
    }

    void TurnWheel()
    {
        if (Wheel.GetInt("divine_num") < Wheel.GetInt("divine_num_add"))
        {
            UIMgr.instance.ShowMessage("divination_but_failed");
            return;
        }
        Activities.GemLotteryDraw(WhileOpen(draw =>
        {
            m_waitForPopRewards = ZemItemController.GainsOf(draw.GetSubJsonTreeList("syncItem"));
            // Nothing else may be touched until the wheel stands still. It turns whether or not the turns that are left get known.
            xSubObject("FullScreenBlock").SetActive(true);
            Activities.GetGemLotteryView(null);
            // The server counts slots from 1, the wheel from 0: id 1 stops at slot 0.
            StartRoutine(RotationRoulette(draw.GetInt("id") - 1));
        }));
    }

    IEnumerator RotationRoulette(int slot)
    {
        var wheel = xWidget<PrizeWheel>("wheel");
        yield return wheel.TurnTo(slot);
        wheel.Hit(slot);
        yield return new WaitSeconds(HitSeconds);
        // Comes before the tab is renewed or closed, since it also lifts the block over the
        // screen.
        ShowPrizes();
        if (Activities.GemLotteryIsOpen())
            ReOpenCurTab();
        else
            CloseUI();
    }

    /// <summary>Shows what the wheel has brought, also when the player leaves before it stands still.</summary>
    void ShowPrizes()
    {
        xSubObject("FullScreenBlock").SetActive(false);
        if (m_waitForPopRewards is not { } prizes)
            return;
        // Emptied before the window opens, so a second call returns above and the same prizes
        // aren't shown twice.
        m_waitForPopRewards = null;
        UISpecialReward.ShowUI(prizes, _ => UITaskReward.ShowGetRewardsFlowToTopLeft(prizes));
    }
}
