/*
 * Sets up what the holders of a main wonder, a holy city or an ancient temple may do from the
 * page. UpdateUI runs ShowDuties on every refresh; it switches on the row of buttons that fits the
 * wonder's type and hands each action to Duty, which tests the kingdom and then, for most buttons,
 * IfQuiet. The temple's gift closes a circle: CountToGift shows its state from m_data,
 * TakeTempleReward writes the server's answer back there, and UpdateUI leads here again.
 */
namespace Crownmere;

/// <remarks>What the lords of the main wonder, of the holy city and of the temples may do.</remarks>
public sealed partial class UIWonderDetail
{
    const int King = 1, FirstKnight = 38;

    void ShowDuties()
    {
        var (k, home, isThrone) = (m_data.GetInt("k"), Servers.GetCurKid(), Type == WonderType.Big);
        xSubObject("kings").SetActive(isThrone);
        xSubObject("btn_rank").SetActive(Type is not (WonderType.CheckPoint or WonderType.TypeAncientCity or WonderType.TypeAncientTemple));
        xSubObject("Btns").SetActive(isThrone);
        xSubObject("BtnsHoly").SetActive(Type == WonderType.TypeAncientCity);
        xSubObject("BtnsTemple").SetActive(Type == WonderType.TypeAncientTemple);
        xSubObject("area").ShowFoot(isThrone || Type is WonderType.TypeAncientCity or WonderType.TypeAncientTemple);

        Duty("Btns/WonderTitle", () => UIKingdomTitle.Show(k, false, ""), alsoInContest: true);
        Duty("Btns/WonderNotice", () => UIKingdomNotice.Show(k));
        Duty("Btns/WonderStrengthen", () => UIKingdomEnhance.Show($"{k}"));
        Duty("Btns/WonderAward", () => UIKingdomReward.Show(k, false, ""));
        Duty("Btns/WonderAmnesty", AskForAmnesty);
        xSubObject("Btns").LayRow(gap: 8);
        Duty("BtnsHoly/HolyTitle", () => UIKingdomTitle.ShowAncientTitle(k, false, ""), alsoInContest: true);
        Duty("BtnsHoly/HolyReward", () => UIKingdomReward.ShowAncientRewards(k, false, ""));
        Duty("BtnsHoly/HolyShop", UIMilitaryStore.Show, alsoInContest: true);
        Duty("BtnsHoly/HolyRank", () => UIHolyRank.Show(Id), alsoInContest: true);
        xSubObject("BtnsHoly").LayRow(gap: 8);
        Duty("BtnsTemple/HolyReward", TakeTempleReward, alsoInContest: true);
        Duty("BtnsTemple/HolyRank", () => UIRank.ShowWonderOccuptRank(Id), alsoInContest: true);
        if (Type == WonderType.TypeAncientTemple)
            CountToGift();

        // && binds before ||, so the button gets an action only on a throne whose kingdom is
        // either the lord's own or the current one. With Lord.k 5 and home 9, the thrones of 5 and
        // 9 qualify and that of 7 gets null. The first argument is true for title 1 or 38.
        xButton("btn_Immigration").LeadTo(!isThrone || k != Lord.k && k != home ? null : () => IfQuiet(() => UIImmigrationControl.Show(
            Lord.titleID is King or FirstKnight, curKid == home, curKid)));
        xButton("btn_tarotKnights").LeadTo(isThrone && GlobalManager.main_actor.GetZemPropController().k == home
            ? static () => IfGrown(static () => UITarotKnightsTitle.Show()) : null);
        xSubObject("ways").LayRow(gap: 8);
    }

    /// <summary>
    /// A button that is of use only at home, and mostly in times of peace. At war a lord's city may stand before another throne, and a king
    /// still rules from there.
    /// </summary>
    void Duty(string button, Action? open, bool alsoInContest = false) => xButton(button).LeadTo(open is null ? null : () =>
    {
        // Tested when the button is pressed, not when it is set up, so the answer follows the
        // state at that moment. The kingdom comes first: abroad, even a button with alsoInContest
        // only shows the message.
        if (Type == WonderType.Big ? m_data.GetInt("k") != Servers.GetCurKid() : IsAbroad)
            UIMgr.instance.ShowMessage("Maincity_288", true);
        else if (alsoInContest)
            open();
        else
            IfQuiet(open);
    });

    void IfQuiet(Action open)
    {
        if (IsContested)
            UIMgr.instance.ShowMessage("function_unusable");
        else
            open();
    }

    /// <summary>Young kingdoms have no knights yet.</summary>
    internal static bool HasKnights => TimeMgr.instance.GetPassedServerDays(Servers.GetSourceServerStartTime(), Now) + 1
        >= ConfigManager.rules.GetInt("empire_protect_time") / Span.Day;

    /// <summary>
    /// HasKnights counts the running day as well: with a limit of ten days it turns true once nine
    /// have passed. Until then the player reads a message and open isn't called.
    /// </summary>
    internal static void IfGrown(Action open)
    {
        if (HasKnights)
            open();
        else
            UIMgr.instance.ShowMessage("tarotKnightsFunkNowLock");
    }

    void AskForAmnesty()
    {
        // Only title 1 passes; title 38, which counts beside it for immigration, is refused here.
        // Duty has already checked the kingdom and the contest, and the pardon is sent only after
        // the player confirms.
        if (Lord.titleID == King)
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_1_4",
                () => WorldController.KingdomPardon(m_data.GetInt("k"), WhileOpen(_ => CloseUI())));
        else
            UIMgr.instance.ShowMessage("clan_power36");
    }

    /// <summary>Says that today's gift waits, or counts to the next midnight, when there is a new one.</summary>
    void CountToGift()
    {
        var clock = xWidget<XCountdown>("BtnsTemple/HolyReward/Text");
        // The countdown and the fixed text share one label. A clock still running from an earlier
        // refresh would write over the text set below, so it is stopped first.
        clock.StopCountDown();
        if (m_data.GetInt("temple_reward_get") != 0)
            clock.Label?.SetTextKey("HolyWarJustReward");
        else
            clock.StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now, XCountdown.MODE.H_M_S, Refresh);
    }

    void TakeTempleReward()
    {
        // The first obstacle found is the one told: no alliance, then status 1, then another
        // alliance's temple. Membership has to be asked before the ids are compared, or a lord
        // without an alliance would read the wrong reason. "" means nothing stands in the way.
        var why = !Alliance.isJoinUnion ? "msg_join_Clan" : m_data.GetInt("status") == 1 ? "HolyWarGetReward"
            : Alliance.gid != m_data.GetString("gid") ? "HolyWarCanntGetRe" : "";
        if (why != "")
            UIMgr.instance.ShowMessage(why);
        else
            UITempleReward.Show(Id, m_data.GetInt("temple_reward_get"), m_data.GetInt("status"), WhileOpen(taken =>
            {
                // CountToGift reads this field again during UpdateUI; without the write the button
                // would keep showing the state from before the gift.
                m_data["temple_reward_get"] = taken.GetInt("temple_reward_get");
                UpdateUI();
            }));
    }
}
