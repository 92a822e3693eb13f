/*
 * Lets the player choose a soldier of one barracks and train him, for goods, items or diamonds, or
 * turn those in the city into better ones. OnShow sets the building and calls UpdateList, which
 * builds the row of soldiers and picks one; each later choice goes through UpdateSelect, which
 * sets maxNum and needRes and shows lock and promotion for m_selectSoldier. Start checks the
 * payment against these values and Begin sends the request, whose reply refreshes the screen.
 * While a batch runs, its soldier is the one chosen at opening and the lock stays hidden.
 */
using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>Trains the soldiers of a barracks.</summary>
public sealed partial class UITrainingSoldier : SoldierWorkScreen
{
    const int TrainWork = 2;

    /// <summary>A finger that moves further across the soldier turns to the next one.</summary>
    const float DRAG_OFFECT = 10;

    /// <summary>How many soldiers are in sight, and how many the arrows beside them go on.</summary>
    const int Seen = 6, Page = 4;

    string m_build_id = "", m_selectSoldier = "";
    int m_first;
    SelectSoldierView? m_selectSoldierView;

    public UITrainingSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected override JsonTree? Batch => City.GetBuildingTrainData(m_build_idu) is { Count: > 0 } batch ? batch : null;

    protected override (string, int) Kind => ("castle_production", TrainWork);

    protected override (enItemType, string) SpeedUps => (enItemType.TRAIN_SPEED_UP, "soldierTraining");

    protected override ZemShopController.EUseDiamondTipFlag DiamondFlag => ZemShopController.EUseDiamondTipFlag.SOLDIER;

    /// <summary>
    /// Read anew at each use, so a barracks that grows while the screen is open counts with its new
    /// level at the next refresh.
    /// </summary>
    int m_build_lv => City.GetBuildLvByIdu(m_build_idu);

    JsonTree Soldier => ConfigManager.GetConfig("soldier", m_selectSoldier)!;

    XList Soldiers => xWidget<XList>("list");

    /// <summary>Opens the barracks; one that promotes soldiers shows them instead. To one that is only being built it leads.</summary>
    public static void Show(string build_idu)
    {
        // The order matters: a building without a level has nothing to show, and a promotion is
        // looked for before the training screen opens, which would not show it.
        if (City.GetBuildLvByIdu(build_idu) < 1)
            ZemCityController.LeadTo(build_idu);
        else if (City.IsSoldierUpgrading(build_idu, out var promotion, true))
            UISoldierUpgrade.Show(promotion!.GetString("old_soldier_id"), promotion.GetString("soldier_id"), build_idu);
        else
            UIMgr.instance.ShowUI("TrainingSoldierUI", JsonTree.Create("build_idu", build_idu));
    }

    /// <summary>Opens the first barracks that train a kind of soldier, or leads to where they can stand.</summary>
    /// <param name="kind">The number of the kind; "" for any.</param>
    public static void ShowFirst(string kind = "")
    {
        // Kinds 1 and 5 share a building; an unknown kind becomes "" and so takes any barracks,
        // like no kind at all.
        var wanted = kind switch { "1" or "5" => "B7", "2" => "B8", "3" => "B9", "4" => "B10", _ => "" };
        if ((wanted == "" ? City.GetBarrackBuildIdu() : City.GetBuildIduById(wanted)) is { Length: > 0 } barracks)
            Show(barracks);
        else
            City.LeadToKind("B7", false);
    }

    public override void OnStart()
    {
        base.OnStart();
        Player.SetPropertyChangeEventListener("lord", this, AddPowerEff);
        // A barracks that has grown while the player looks on may train better soldiers.
        UIMgr.instance.eventService.SetEventListener(ZemCityController.EVENT_BUILD_COMPLETE, this, RefreshSoon);
        xButton("preBtn").SetListener(_ => Turn(m_first - Page));
        xButton("nextBtn").SetListener(_ => Turn(m_first + Page));
        xSubObject("ChangeSoldierDrag").SetPressListener((_, isDown) => SoldierSlider(isDown));
        xButton("RaiseBtn").SetListener(_ =>
        {
            CloseUI();
            City.ShowBuildUpgradePanel(m_build_idu);
        });
        RepeatWhileHeld("SpeedTrainingBtn", TrainSoldierType.UseDiamond);
        RepeatWhileHeld("UseItemTrainingBtn", TrainSoldierType.UseTrainItem);
        GuideActionManager.ForceAddClickRect("btn_camp_train", gameObject.GetElement("TrainingBtn"));
        GuideActionManager.ForceAddClickRect("btn_camp_Complete", gameObject.GetElement("FinishBtn"));
        GuideActionManager.ForceAddClickRect("btn_camp_diamond_quick", gameObject.GetElement("DiamondTrainingBtn"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_build_idu = e.ps.GetString("build_idu");
        (m_isHeld, is_queue_in_train, isUseDiamond) = (false, false, false);
        m_build_id = City.GetBuildByIdu(m_build_idu)!.GetString("build_id");
        ShowPower(false);
        // The present power becomes the starting point, so the first count after a paid training
        // rises from what the lord had on opening and not from an older stored number.
        ShownPower = Lord.sword;
        xLabel("title").SetTextKey("build_name_" + m_build_id);
        UpdateList();
        CheckTask();
        GuideManager.Tell("EnterView", "view_building");
        if (Batch is not null && SecondsLeft == 0)
            GuideManager.Tell("RegisteredControl", "btn_camp_Complete");
        else
            GuideManager.Tell("EnterView", "view_camp");
    }

    /// <summary>Shows the chosen soldier anew. Other screens call this by its name when they close.</summary>
    public void RefreshSelectSoldier() => Refresh();

    protected override void Fill() => UpdateSelect(m_selectSoldier);

    protected override int SecondsFor(int count) =>
        TrainingRules.Seconds(Tables, m_selectSoldier, count, ZemCityController.TrainingHaste);

    /// <summary>Chooses what a task asks for and points at the button.</summary>
    void CheckTask()
    {
        // The task is taken and cleared before the test for a batch, so it points at the button
        // once at most and is dropped if the barracks is busy.
        var task = TaskManager.instance.waitTask;
        TaskManager.instance.waitTask = null;
        if (Batch is not null)
            return;
        if (task is { type: TASK_SUB_TYPE.TRAINING_SOLIDER } && Soldiers.gameObject.Find(task.target) is not null)
        {
            UpdateSelect(task.target);
            if (gameObject.FindDeep("TrainingBtn") is { Active: true } button)
                ArrowManager.ShowArrowAtObj(button, ArrowDirection.RIGHT);
        }
        if (IsWanted && UnLock(m_selectSoldier))
            SetAmount(Tasks.m_curTask!.targetNum);
    }

    /// <summary>The lord's next task asks for these soldiers.</summary>
    bool IsWanted => Tasks.m_curTask is { type: TASK_SUB_TYPE.TRAINING_SOLIDER } task && task.target == m_selectSoldier;

    void UpdateList()
    {
        var soldiers = ConfigManager.GetTable("soldier")
            .Where(row => ((JsonTree)row.Value!).GetString("up_need_build") == m_build_id).ToList();
        Soldiers.Fill(soldiers, (cell, row) =>
        {
            cell.Name = row.Key;
            // The last row that passes stays chosen: if the player has reached the first two of
            // four, the second is selected.
            if (CheckSoldierActivity(row.Key))
                m_selectSoldier = row.Key;
            cell.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + row.Key);
            cell.GetWidget<Label>("name").SetText(ZemCityController.ToRomanNum(((JsonTree)row.Value!).GetInt("grade")));
            cell.SetListener(_ => UpdateSelect(row.Key));
        });
        // When no row passed, a choice from another barracks may still stand; then the first
        // soldier takes its place.
        if (soldiers.TrueForAll(row => row.Key != m_selectSoldier))
            m_selectSoldier = soldiers[0].Key;
        UpdateSelect(Batch?.GetString("soldier_id") ?? m_selectSoldier);
        Turn(IndexOf(m_selectSoldier) - Page / 2, true);
    }

    int IndexOf(string soldier) => Soldiers.children.FindIndex(cell => cell.gameObject.Name == soldier);

    /// <summary>Lets the list begin with a soldier, as far as there are enough behind him.</summary>
    void Turn(int first, bool instant = false)
    {
        var view = xWidget<ScrollView>("SubPanel");
        var cells = Soldiers.children;
        var before = m_first;
        var last = Math.Max(0, Soldiers.count - Seen);
        // With 10 cells last is 4: a chosen index of 8 asks for 8 - 2 = 6, is held at 4, and cells
        // 4 to 9 are in sight. With 6 cells or fewer last is 0 and both arrows stay hidden.
        m_first = Math.Clamp(first, 0, last);
        // Going forward brings the last cell of the new stretch into view, going back the first.
        // An instant call does both, since the old m_first says nothing about where the view
        // stands.
        if (instant || m_first > before)
            view.SetGameObjectOnView(cells[Math.Min(m_first + Seen, cells.Count) - 1].gameObject, instant);
        if (instant || m_first < before)
            view.SetGameObjectOnView(cells[m_first].gameObject, instant);
        Show(m_first > 0, "preBtn");
        Show(m_first < last, "nextBtn");
    }

    void SoldierSlider(bool isDown)
    {
        if (isDown)
            return;
        var way = Touches.Current.TotalDelta.X;
        // A drag of 25 to the right goes to the soldier before, 25 to the left to the one after;
        // within 10 either way the same one is chosen again.
        var index = IndexOf(m_selectSoldier) + (way > DRAG_OFFECT ? -1 : way < -DRAG_OFFECT ? 1 : 0);
        if (index < 0 || index >= Soldiers.count)
            return;
        UpdateSelect(Soldiers.children[index].gameObject.Name);
        Turn(index - Page / 2);
    }

    /// <summary>
    /// The choice is stored first because ShowFlowItem, ShowLock and ShowPromotion read
    /// m_selectSoldier. Fill passes the current one to derive everything again.
    /// </summary>
    void UpdateSelect(string soldier)
    {
        m_selectSoldier = soldier;
        foreach (var cell in Soldiers)
        {
            var go = cell.gameObject;
            var isOpen = CheckSoldierActivity(go.Name);
            go.GetWidget<Sprite>("Icon").SetGreyWithoutChild(!isOpen);
            go.GetElement("Unlock").SetActive(!isOpen);
            go.GetElement("Select").SetActive(go.Name == soldier);
            go.GetElement("UpgradeArrow").SetActive(BetterSoldier(go.Name) is not null);
        }
        (m_selectSoldierView ??= new(xSubObject("SoldierInfo"))).UpdateView(soldier, isGrey: !CheckSoldierActivity(soldier));
        ShowFlowItem();

        var row = ZemCityController.GetBuildingCfg(m_build_id, m_build_lv)!;
        maxNum = TrainingRules.Most(row, Buffs.GetBuffValue(BuffKeys.TRAIN_SCALING));
        needRes = TrainingRules.Price(Tables, soldier, ZemCityController.SavedOn(soldier));
        // Stricter than CheckSoldierActivity: a soldier whom better ones have replaced at this
        // level is not grey, yet can't be trained.
        var canTrain = UnLock(soldier);
        ShowSoldiers(soldier, canTrain);
        ShowLock(Batch is null && !canTrain);
        ShowPromotion();
    }

    void ShowLock(bool isLocked)
    {
        gameObject.GetElement("SoldierUnlock").SetActive(isLocked);
        // For a soldier whom no level trains GetUnLockBuildLv gives null, and the comparison is
        // then false, so no button offers to raise the barracks.
        xSubObject("RaiseBtn").SetActive(isLocked && GetUnLockBuildLv(m_selectSoldier) > m_build_lv);
        if (!isLocked)
            return;
        // The lock shows on a soldier already reached only when the barracks has moved on to
        // better ones; then no requirements are named.
        var isOpen = CheckSoldierActivity(m_selectSoldier);
        xLabel("LockText").SetTextKey(isOpen ? "highlevel_soldier" : "rally_function_54");
        xLabel("LockNeed").SetText(isOpen ? "" : Requirements());
    }

    /// <summary>Soldiers in the city can become the best ones of their kind that the barracks trains.</summary>
    void ShowPromotion()
    {
        var button = gameObject.GetElement("upgrade_btn");
        var better = BetterSoldier(m_selectSoldier);
        button.SetActive(better is not null);
        button.SetPossible(Batch is null);
        button.SetListener(_ =>
        {
            // Batch is asked again at the tap, since work may have begun or ended after the button
            // was drawn. The button is shown only when better is not null.
            if (Batch is not null)
                UIMgr.instance.ShowMessage("msg_impossible_upgrade", true);
            else
                UISoldierUpgrade.Show(m_selectSoldier, better!, m_build_idu);
        });
    }
}
