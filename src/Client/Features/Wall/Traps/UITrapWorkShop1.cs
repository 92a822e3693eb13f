/*
 * Lists the kinds of traps by tier and shows the build under way. UpdateUI fills the tiers through
 * ShowTrap and then calls ShowWork for the totals and the running build. A press on an unlocked
 * trap opens UITrapWorkShop for it, while a locked one only tells what is missing. What is
 * unlocked and how much room there is come from the same Effect data.
 */
namespace Crownmere;

/// <summary>The workshop for traps: which ones there are, and the build that goes on. One kind is built at a time.</summary>
public sealed class UITrapWorkShop1 : TrapScreen
{
    /// <summary>
    /// Together these fix the ids T1 to T15. The tier with index 2 starts at 2 * 3 + 1 and so holds
    /// T7, T8 and T9.
    /// </summary>
    const int Tiers = 5, KindsInTier = 3;

    public static void Show(string build_id, string build_lv) =>
        UIMgr.instance.ShowUI("TrapWorkShop1UI", JsonTree.Create("build_id", build_id, "build_lv", build_lv));

    public override void OnStart()
    {
        base.OnStart();
        xButton("CancelWork")
            .SetListener(static _ => UIMgr.instance.ShowOKCancelMessageBox("Rampart_27", static () => City.CancelTrainTraps(null)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<Sprite>("scene").SetSpriteName(CityBuildings.OwnViewOf("B2"));
        // The cell is found by the name that ShowTrap gives it, so the list must be filled before
        // this. The waiting task is not cleared here, because UITrapWorkShop still needs it to
        // preset the amount.
        if (TaskManager.instance.waitTask is not { type: TASK_SUB_TYPE.Train_Trap } task
            || gameObject.FindDeep(task.target) is not { } cell)
            return;
        xWidget<ScrollView>("Panel").SetGameObjectOnView(cell, true);
        ArrowManager.ShowArrowAtObj(cell, ArrowDirection.RIGHT);
    }

    public override void UpdateUI()
    {
        var unlocked = Effect.GetStringList("trap_id");
        xWidget<XList>("list").Fill(Enumerable.Range(0, Tiers), (row, tier) =>
        {
            row.GetWidget<Label>("title").SetText(Localization.Get("Rampart_66", Localization.Get($"TroopsUp_num_{tier + 1}")));
            row.GetWidget<XList>("trap_list")
                .Fill(Enumerable.Range(tier * KindsInTier + 1, KindsInTier).Select(static number => $"T{number}"),
                (cell, id) => ShowTrap(cell, id, unlocked.Contains(id)));
        });
        ShowWork();
    }

    protected override void SpeedUp()
    {
        // Without a running build there is no end time to shorten, so nothing happens.
        if (City.GetTrapdata is { } work)
            SpeedUp(enItemType.TRAP_SPEED_UP, ZemCityController.TrapWork, work.GetInt("end_time"),
                WorkTime.OfTraps(work).Total, City.SetTrainDataEndTime);
    }

    void ShowTrap(GameObject cell, string id, bool isUnlocked)
    {
        // OnShow looks the cell up by this name when a task points to a trap.
        cell.Name = id;
        cell.GetWidget<Sprite>("icon").SetSpriteName("Rect" + id);
        cell.GetWidget<Label>("name").SetTextKey("arms_name_" + id);
        cell.GetWidget<Label>("num").SetText(isUnlocked ? XUtil.ToFormatString(City.GetTrapnum(id), 1) : "");
        cell.GetElement("lock").SetActive(!isUnlocked);
        cell.GetComponent<Widget>().SetGrey(!isUnlocked);
        cell.SetListener(_ =>
        {
            // The counts are read at the press, but isUnlocked dates from the last filling of the
            // list. If levels 4, 5 and 6 know the trap, the message names 4; if no level does,
            // GetUnlockLv gives -1 and the plain "word_locked" is shown.
            if (isUnlocked)
                UITrapWorkShop.Show(id, City.GetTrapnum(id), Effect.GetInt("trap_num"));
            else
                UIMgr.instance.ShowMessage(
                    GetUnlockLv(id) is >= 0 and var level ? Localization.Get("msg_deblock_defense", level) : "word_locked");
        });
    }

    /// <summary>The first level of the wall that knows a trap.</summary>
    int GetUnlockLv(string id) => Wall
        .Where(level => level.Value is JsonTree row && row.GetStringList("effect.trap_id").Contains(id))
        .Select(static level => int.TryParse(level.Key, out var number) ? number : 0).DefaultIfEmpty(-1).Min();

    void ShowWork()
    {
        // Only whole traps are summed here; damaged ones are left out. Missing wall data counts as
        // no traps.
        var ready = (City.Wall_data?.GetSubJsonTree("traps_list") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Sum(static trap => trap.GetInt("sum"));
        xLabel("trap_sum").SetText($"{Localization.Get("trap_num")}: {XUtil.OutOf(ready, Effect.GetInt("trap_num"))}");
        var work = City.GetTrapdata;
        xSubObject("tips").SetActive(work is null);
        xSubObject("TimeUpgradeProgress").SetActive(work is not null);
        xSubObject("set").SetActive(work is not null);
        // One kind is built at a time, so the first key is enough. The pattern also fails on null
        // and on an empty list, and then the icons and the countdown stay untouched.
        if (work?.GetSubJsonTree("traps_list")?.GetKeysArray() is not [var id, ..])
            return;
        // All these sprites, trap1 to trap3, show the same kind. The loop borrows KindsInTier as
        // its count, so a change of that constant reaches here too.
        for (var i = 1; i <= KindsInTier; i++)
            xWidget<Sprite>($"trap{i}").SetSpriteName("Rect" + id);
        xWidget<Sprite>("workIcon").SetSpriteName("Rect" + id);
        xLabel("workName").SetText($"{Localization.Get("arms_name_" + id)}: {XUtil.ToFormatString(work.GetInt("traps_list." + id), 1)}");
        ShowWork("timeProgress", "xcountDown", work.GetInt("end_time"), WorkTime.OfTraps(work).Total);
    }
}
