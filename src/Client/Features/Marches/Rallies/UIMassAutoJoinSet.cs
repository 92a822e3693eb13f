/*
 * Keeps the choice of soldiers and rally kinds in two fields and sends it to the server only when
 * the player presses open or close. Opening the page first shows what WorldMap already holds, then
 * merges the reply through TakeOver. Ticks alter only the fields and redraw the choices. ShowState
 * draws the running time, the rank and the rewards separately, so news about these leaves the
 * choices alone.
 */
namespace Crownmere;

/// <summary>
/// Lets the player's soldiers join the rallies of his allies by themselves: which soldiers, which rallies, and for how long.
/// </summary>
public sealed class UIMassAutoJoinSet : XUI
{
    /// <summary>
    /// First in the list of kinds, and the one picked when the server's answer names none.
    /// </summary>
    const string Lairs = "5";

    /// <summary>The kinds of rallies, as the map calls their targets.</summary>
    static readonly string[] s_kinds = [Lairs, "1", "6"], s_soldiers = ["1", "2"];

    /// <summary>
    /// Holds kinds in the order they were picked. Once it has an entry it never becomes empty
    /// again, because Choose refuses to remove the last one.
    /// </summary>
    readonly List<string> m_mass_info = [];

    /// <summary>
    /// Is "1" or "2" and nothing else, which int.Parse in BuildReqData relies on.
    /// </summary>
    string m_soldier_info = "1";

    public UIMassAutoJoinSet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show()
    {
        if (Alliance.isJoinUnion)
            UIMgr.instance.ShowUI("MassAutoJoinSetUI");
        else
            UIMgr.instance.ShowMessage("msg_join_Clan");
    }

    public override void OnStart()
    {
        xButton("btn_detail").SetListener(static _ => UIRule.Show(0, Localization.Get("aotoJoinDesc"), "word_ruleDescription"));
        xButton("btnOpen").SetListener(_ => Switch(1));
        xButton("btnClose").SetListener(_ => Switch(0));
        RenewOn(LearnJoined, NewDay);
        // Soldiers may have joined one more.
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, _ =>
        {
            // The event may come while the page is hidden, and then nothing is asked.
            if (IsActive())
                ZemBridge.Quietly(LearnJoined);
        });
    }

    public override void OnShow(XEvent e)
    {
        WorldMap.GetAutoJoinMassSetting(WhileOpen(_ => TakeOver()));
        LearnJoined();
        // Draws at once from what is already known; the callback above repeats it when the answer
        // is there.
        TakeOver();
        if (!WorldMap.IsOpenMassAutoJoin() && TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.OPNE_AUTO_JOIN_MASS_SET)
            ArrowManager.ShowArrowAtObj(xSubObject("btnOpen"), ArrowDirection.BUTTOM);
    }

    public override void OnClose(XEvent e)
    {
        // Clears only its own kind of task, so that another waiting task survives. While it waits,
        // OnShow points an arrow at the open button.
        if (TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.OPNE_AUTO_JOIN_MASS_SET)
            TaskManager.instance.waitTask = null;
    }

    void LearnJoined() => WorldMap.GetAutoJoinMassRewardData(WhileOpen(_ => ShowState()));

    /// <summary>Takes over what the server knows.</summary>
    void TakeOver()
    {
        var setting = WorldMap.GetAutoMassJoinSetting();
        // Anything but 2, a missing value included, becomes "1".
        m_soldier_info = setting.GetInt("soldier") == 2 ? "2" : "1";
        var kinds = setting.GetString("type").Split(',', StringSplitOptions.RemoveEmptyEntries);
        // Adds the server's kinds to those already picked and drops none: with "5" picked and
        // "1,5" from the server, only "1" is added. Picks made before the answer came are thus
        // kept.
        m_mass_info.AddRange(kinds.Except(m_mass_info).ToList());
        // Before the server has said what he chose, nothing is chosen for him.
        if (m_mass_info.Count == 0 && setting.Count > 0)
            m_mass_info.Add(Lairs);
        Refresh();
    }

    protected override void Refresh()
    {
        ShowChoices();
        ShowState();
    }

    void ShowChoices()
    {
        xWidget<XList>("ContainerSoldier").Fill(s_soldiers, (row, choice) =>
            ShowChoice(row, "soldier_item_" + choice, choice == m_soldier_info, () => m_soldier_info = choice));
        // Kinds that the rules have not opened are listed too, but marked as not possible.
        xWidget<XList>("ContainerMass").Fill(s_kinds, (row, kind) =>
        {
            ShowChoice(row, "mass_" + kind, m_mass_info.Contains(kind), () => Choose(kind));
            row.SetPossible(IsOpen(kind));
        });
    }

    void ShowChoice(GameObject row, string name, bool isChosen, Action choose)
    {
        // The same name serves the row and its text: "mass_5" is labelled with the key
        // "auto_mass_5".
        row.Name = name;
        row.GetWidget<Label>("Label").SetTextKey("auto_" + name);
        row.GetElement("XCheckbox").SetActive(isChosen);
        row.SetListener(_ =>
        {
            // The choice must change first, since ShowChoices then reads the fields again and
            // moves the ticks.
            choose();
            ShowChoices();
        });
    }

    void Choose(string kind)
    {
        // The order of the tests matters: a closed kind can be neither added nor removed. With "5"
        // and "1" picked, pressing "1" leaves "5"; pressing "5" then only brings the message.
        if (!IsOpen(kind))
            UIMgr.instance.ShowMessage("word_funnOpen");
        else if (!m_mass_info.Contains(kind))
            m_mass_info.Add(kind);
        else if (m_mass_info.Count == 1)
            UIMgr.instance.ShowMessage("atleastOneSet");
        else
            m_mass_info.Remove(kind);
    }

    static bool IsOpen(string kind) => ConfigManager.rules.GetInt("rally_type." + kind) == 1;

    void ShowState()
    {
        // Both the switch and the remaining time must agree. When the countdown ends it calls this
        // method again, which finds no time left and shows the closed state.
        var left = WorldMap.AutoJoinMassEndTime() - Now;
        var isOn = WorldMap.IsOpenMassAutoJoin() && left > 0;
        var countdown = xWidget<XCountdown>("label_auto_join_time_countdown");
        if (isOn)
            countdown.StartCountdown(left, ShowState);
        else
        {
            countdown.StopCountDown();
            xLabel("label_auto_join_time_countdown").SetTextKey("word_NotOpen2");
        }
        xLabel("label_now_rank").SetInt(isOn ? WorldMap.AutoJoinMassEqueueIndex() : 0);
        xLabel("joined").SetText($"{WorldMap.AutoJoinRewardTimes()}/{WorldController.MaxAutoJoinRewardTimes()}");
        xSubObject("btnClose").SetPossible(isOn);
    }

    void Switch(int state)
    {
        // Opening is sent even while it is already on, which carries changed choices to the
        // server. Closing is sent only if there is something to close.
        if (state == 1 || WorldMap.IsOpenMassAutoJoin())
            WorldMap.SetAutoJoinMassSetting(BuildReqData(state), WhileOpen(_ => TakeOver()));
    }

    JsonTree BuildReqData(int state) =>
        JsonTree.Create("soldier", int.Parse(m_soldier_info), "type", string.Join(',', m_mass_info), "state", state);
}
