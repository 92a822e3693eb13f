/*
 * Draws the festival tab, whose toggle switches between the lamp and the counter, and handles
 * rubbing and trading. UpdateWatchStarFestival fills the head and sets the toggle; the two sides
 * are left to the toggle's listener, so WireFestival has to run first. A rub or a trade asks the
 * server, copies the named parts of the answer into the shared view and draws from there. After a
 * rub that drawing waits until PlayHuaHenAnimation is through.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>The lamp, which is rubbed for energy and coins, and the counter that takes the coins.</remarks>
public sealed partial class UIWatchStar
{
    const float RubSeconds = 2;

    /// <summary>What a rub changes.</summary>
    static readonly string[] s_rubbed =
    [
        "lamp_lv", "star_money", "lamp_time", "today_energy_num", "lamp_energy_num", "energy_num", "chafe_energy_num", "add_star_money",
    ];

    /// <summary>
    /// The name of the chosen toggle object, "1" for the lamp or "2" for the counter. It outlives a
    /// redraw, so news doesn't throw the player back to the lamp.
    /// </summary>
    string m_watchStarFestivalToggleTab = "1";

    /// <summary>
    /// Read anew at each use, so listeners and countdowns that run later see what Take has copied
    /// in.
    /// </summary>
    JsonTree Lamp => m_data.GetSubJsonTree(LampData)!;

    /// <summary>Shows the lamp or the counter, whichever was chosen last.</summary>
    public void UpdateWatchStarFestival(JsonTree data)
    {
        var view = Content(FirstTab);
        ShowTime(view);
        ShowRule("starGaRuleDesc", ConfigManager.rules.GetInt("lamp_cd") / Span.Hour);
        view.GetWidget<Label>("Num").SetText(XUtil.ToFormatString(data.GetInt("star_money"), 1));
        view.GetWidget<UIToggleEx>("Toggle").SetTab(m_watchStarFestivalToggleTab, true);
    }

    void WireFestival()
    {
        var tabs = Content(FirstTab).GetWidget<UIToggleEx>("Toggle");
        tabs.SetListener(() =>
        {
            m_watchStarFestivalToggleTab = tabs.currentTab?.gameObject.Name ?? "1";
            xSubObject("NewStarInfo").SetActive(m_watchStarFestivalToggleTab == "1");
            xSubObject("FixedStarInfo").SetActive(m_watchStarFestivalToggleTab == "2");
            if (m_watchStarFestivalToggleTab == "1")
                UpdateNewStarInfo(Lamp);
            else
                UpdateFixedStarInfo(Lamp);
        });
        // Who only clicks the lamp means the same.
        var lamp = xSubObject("NewStarBg/Btn");
        lamp.SetListener(_ => Rub());
        Listener.Get(lamp).DragEnd = _ => Rub();
    }

    void UpdateNewStarInfo(JsonTree data)
    {
        var (level, rests) = (data.GetInt("lamp_lv"), ZemActivityController.LampRestsUntil(m_data));
        // A redraw during a rub also puts out the sparks.
        xSubObject("huaHen").SetActive(false);
        xLabel("Tips01").SetText(Localization.Get("starGaLevel", level));
        // The next level's row holds the score to reach: with a score of 100 and 60 energy given,
        // 40 are missing. At the top level there is no next row, and the line stays empty.
        xLabel("Tips02").SetText(Table("star_lamp_lv").GetSubJsonTree($"{level + 1}") is { } next
            ? Localization.Get("starGaUseEn", next.GetInt("score") - data.GetInt("lamp_energy_num"), level + 1) : "");
        // Resting comes before energy: a lamp that rests says so even when today's energy is used
        // up. When the countdown ends, this method runs again with the lamp's current data.
        var state = rests > Now ? "starGaCd" : data.GetInt("today_energy_num") > 0 ? "starGaExpl" : "starGaEnNo";
        Phase.Show(xLabel("RubTip"), xWidget<XCountdown>("Tips03"), Localization.Get(state), rests - Now, () => UpdateNewStarInfo(Lamp));
        xWidget<Sprite>("NewStarBg").SetSpriteName(ZemActivityController.CanRubLamp(m_data) ? "bj_guanxingjie" : "bj_guanxingjie2");
        ShowEnergy(data);
    }

    /// <summary>Shows the chests for energy along their bar.</summary>
    void ShowEnergy(JsonTree data)
    {
        var rows = Table("star_en_reward");
        var energy = data.GetInt("energy_num");
        var bar = xWidget<XBoxProgressBar>("Energy");
        bar.InitBox([.. rows.GetKeys().Select(id => new BoxItem
        {
            id = id, score = rows.GetInt(id + ".score"), reward = rows.GetSubJsonTree(id + ".reward")!,
        })]);
        bar.SetProgress(energy, data.GetSubJsonTree("star_box"), id => Activities.GetStarGazingBox(id, Gain(LampData, null, "star_box")));
        // The last row's score is the end of the bar. This needs ids that run from 1 without gaps:
        // with 5 rows it reads "5.score".
        xLabel("XingDongLi").SetText(Localization.Get("target_activity5_1", XUtil.OutOf(energy, rows.GetInt($"{rows.Count}.score"))));
    }

    /// <summary>
    /// Refuses while the lamp rests, then when no energy is left for today. Take copies the new
    /// times and counts before the sparks start, so another rub during them is judged by the new
    /// values.
    /// </summary>
    void Rub()
    {
        if (Now < ZemActivityController.LampRestsUntil(m_data))
            UIMgr.instance.ShowMessage("starGaCanntUse");
        else if (Lamp.GetInt("today_energy_num") <= 0)
            UIMgr.instance.ShowMessage("starGaEnNo");
        else
            Activities.StarRubChafe(WhileOpen(reply => Take(LampData, () => StartRoutine(PlayHuaHenAnimation(reply)), s_rubbed)(reply)));
    }

    /// <summary>Lets sparks fly around the lamp, then tells what they have brought.</summary>
    IEnumerator PlayHuaHenAnimation(JsonTree reply)
    {
        xSubObject("huaHen").SetActive(true);
        xWidget<SpriteAnimation>("huaHen").ResetToBeginning();
        yield return new WaitSeconds(RubSeconds);
        xSubObject("huaHen").SetActive(false);
        // The hub may have been closed during the wait. The sparks are put out before this check,
        // so they don't linger on a closed hub.
        if (!IsActive())
            yield break;
        UIWatchStarNewStarMessageBox.Show(reply, null);
        // Another tab may have been chosen meanwhile; drawing this one then would pull the player
        // back to it.
        if (m_selectCelebrationName == FirstTab)
            CelebrationOnClick(FirstTab);
    }

    void UpdateFixedStarInfo(JsonTree data)
    {
        var (rows, coins) = (Table("store_sun"), data.GetInt("star_money"));
        xWidget<XList>("counter").Fill(rows.GetKeys(), (cell, id) =>
        {
            var (row, shelf) = (rows.GetSubJsonTree(id)!, cell.GetComponent<StoreGood>()!);
            var item = row.GetString("item");
            var num = row.GetInt("num");
            var price = row.GetInt("need_num");
            var icon = ZemItemController.GetItemIcon(row.GetString("need_item"));
            // With a limit of 10 and 3 already traded, 7 are left. The same number goes to the
            // purchase window as its bound.
            var left = row.GetInt("limit") - data.GetInt("store_sun." + id);
            shelf.Show(item, num, Localization.Get("eventTimes", left));
            shelf.Sell(icon, price, coins >= price, () =>
            {
                // Too few coins bring a message in place of the purchase window. The count of
                // coins is the one from this drawing; a trade redraws the tab and so renews it.
                if (coins < price)
                    UIMgr.instance.ShowMessage("starGaNoCoin");
                else
                    UIBuyItemsOtherCurrency.ShowUI(item, price, coins, icon, 1, left,
                        WhileOpen(choice => Trade(id, choice.GetInt("count"))), num);
            }, left);
        });

        void Trade(string id, int count) =>
            Activities.ConvertStarGazingAward(id, count, Gain(LampData, null, "store_sun", "star_money"));
    }
}
