/*
 * Chooses the buttons of a resource field or an alliance's mine and ties them to marches.
 * ShowButtons takes a set from FittingMine or FittingField, shows those elements and hides the
 * rest of s_all, starts the progress bar of a running gathering, binds the marches and fits the
 * window last. Cell must be known by then, since both choosers read it without a null test.
 */
namespace Crownmere;

/// <remarks>What the player may do there: it depends on who gathers, and from where he looks at it.</remarks>
public sealed partial class UIWorldResourcesMine
{
    static readonly string[] s_gather = ["CollectBtn"], s_gathering = ["ReturnBtn", "CollectProgress", "WeightInfo"],
        s_ally = ["PlayerViewBtn"], s_other = ["PlayerViewBtn", "AttackBtn", "ScoutBtn"];

    /// <summary>
    /// s_ally is left out because s_other holds its only button. Static fields are set in textual
    /// order, so this line must stay below the lists it spreads.
    /// </summary>
    static readonly string[] s_all = [.. s_gather, .. s_gathering, .. s_other];

    void ShowButtons()
    {
        var shown = IsAlliances ? FittingMine() : FittingField();
        foreach (var name in s_all)
            xSubObject(name).SetActive(shown.Contains(name));
        foreach (var name in (string[])["CollectBtn", "AttackBtn", "ScoutBtn"])
            xSubObject(name).SetPossible(!IsAbroad);
        xSubObject("DetailBtn").SetActive(Field <= ResType.D);
        // Compares references, not contents: the choosers must return s_gathering itself, as a
        // copy with the same names would leave the bar unstarted.
        if (shown == s_gathering)
        {
            // Time left, then the whole time: begun at 100 and done at 400, a look at 160 gives
            // 240 of 300.
            xWidget<XProgressSlideBar>("ProgressBar").StartProgress(Done - Now, Done - Begun, false);
            xWidget<XCountdown>("time").StartCountdown(Done - Now, CloseUI);
        }
        LeadToMarches();
        FitWindow(shown == s_gathering);
    }

    void FitWindow(bool isGathering)
    {
        const int Frame = 38, Line = 34, Mine = 164, Progress = 72, Row = 64;
        var (facts, buttons) = (xWidget<UIGridEx>("NormalResMine"), xWidget<UIGridEx>("buttons"));
        // While nobody gathers and the field stays, there is neither speed nor time.
        xSubObject("Work").SetActive(xLabel("CollectSpeed").Text != "" || xSubObject("EndTime").ActiveSelf
            || xSubObject("Container_remain_time").ActiveSelf);
        // A field with three facts shown takes 38 + 3 * 34 = 140; a running gathering adds 72 and
        // shown buttons 64, 276 in all. ShowField must have run, for the test above reads what it
        // sets.
        topFrame!.FitTo(xWidget<Widget>("CollectInfo"), (IsAlliances ? Mine : Frame + UIGridEx.ShownChildren(facts.gameObject).Count * Line)
            + (isGathering ? Progress : 0) + (UIGridEx.ShownChildren(buttons.gameObject).Count > 0 ? Row : 0));
        facts.Reposition();
        buttons.Reposition();
    }

    string[] FittingField()
    {
        var holder = Cell!.GetString("uid");
        if (holder == "")
            return s_gather;
        // From abroad even the player's own field gives s_other, whose march buttons ShowButtons
        // then marks as not possible.
        if (holder != Lord.uidk || IsAbroad)
            return IsAbroad || !MapRelations.IsOwn(Cell.GetString("gid")) ? s_other : s_ally;
        // Without a start time nothing is offered; once the end has passed, gathering may begin
        // again.
        return Begun < 1 ? [] : Now < Done ? s_gathering : s_gather;
    }

    string[] FittingMine()
    {
        if (!MapRelations.IsOwn(Cell!.GetString("createGid")) || IsAbroad)
            return [];
        string[] gather = Detail.GetEnum<TerritoryStatus>("isActivity") == TerritoryStatus.T_ACTIVITY ? s_gather : [];
        // A gathering without a start time gets no buttons, as does any state not listed; a
        // finished one can be joined again only while the mine is active.
        return Detail.GetEnum<GroupCollectState>("groupCollectState") switch
        {
            GroupCollectState.STATE_NOT_COLLECT => gather,
            GroupCollectState.STATE_COLLECT when Begun >= 1 => Now < Done ? s_gathering : gather,
            _ => [],
        };
    }

    void LeadToMarches()
    {
        LeadToWar("ScoutBtn", MARCH_TP.MARCH_TP_SCOUT, () =>
        {
            CloseUI();
            UIWorldScout.Show(data);
        });
        // Whoever drives others off goes on gathering in their place.
        LeadToWar("AttackBtn", MARCH_TP.MARCH_TP_ATK_PLAYER, () =>
        {
            // Copied before closing, because the march is ordered from a later callback, when the
            // screen may already hold another cell.
            var (field, toK, toX, toY, holder) = (data, k, x, y, WorldMap.HolderOf(data, MAP_TP.RES));
            CloseUI();
            UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, field, MAP_TP.RES,
                army => WorldMap.ReqMarchOut(new(toK, toX, toY, MARCH_TP.MARCH_TP_COLLECT) { Formation = army, Shown = holder }));
        });
        xButton("CollectBtn").SetListener(_ => IfInReach(MARCH_TP.MARCH_TP_COLLECT, () =>
        {
            var field = data;
            var left = MaxNum;
            var good = resIconName;
            var isShared = Cell!.GetString("info.buildId") != "";
            var more = JsonTree.Create("res_id", (int)Field, "res_lv", Cell.GetInt("lv"));
            CloseUI();
            if (GlobalManager.is_mine_war_map && ActivityController.CheckMineWarOnPrepareTime())
                UIMgr.instance.ShowMessage("wold_diggings_caozuo1");
            else if (hasChargeFull)
                UIMgr.instance.ShowMessage("msg_collection_failed");
            else
                UISelectArmyToMarch.ShowCollection(field, left, good, isShared, more);
        }));
    }

    /// <summary>Asks first, and then looks again: the field may be emptied meanwhile.</summary>
    void LeadToWar(string button, MARCH_TP march, Action go) => xButton(button).SetListener(_ =>
        IfInReach(march, () => UIWarFever.Check(x, y, () => IfUnshielded(() => IfInReach(march, go)))));
}
