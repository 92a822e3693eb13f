/*
 * Lets the player pick a soldier from the barracks' list and starts, speeds up or collects its
 * training. OnShow reads the building, then UpdateList fills the cells and settles the choice,
 * which m_selectSoldier holds for the whole screen. UpdateSelect derives the limit and the costs
 * from that choice and hands them to the base screen, which shows the amounts and calls Begin once
 * payment is settled. Replies of the server lead back through Refresh to the chosen soldier.
 */
using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>Trains the soldiers of a barracks.</summary>
public sealed partial class UITrainingSoldier : SoldierWorkScreen
{
    const int TrainWork = 2;

    string m_build_id = "", m_selectSoldier = "";
    int m_build_lv;
    SelectSoldierView? m_selectSoldierView;

    public UITrainingSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// An empty record counts as no batch, since the base screen and the checks here tell work from
    /// idleness by null alone.
    /// </summary>
    protected override JsonTree? Batch => City.GetBuildingTrainData(m_build_idu) is { Count: > 0 } batch ? batch : null;

    protected override (string, int) Kind => ("castle_production", TrainWork);

    protected override (enItemType, string) SpeedUps => (enItemType.TRAIN_SPEED_UP, "soldierTraining");

    protected override ZemShopController.EUseDiamondTipFlag DiamondFlag => ZemShopController.EUseDiamondTipFlag.SOLDIER;

    /// <summary>
    /// Looked up anew at each use, so it follows m_selectSoldier, which must hold a known id by
    /// then.
    /// </summary>
    JsonTree Soldier => ConfigManager.GetConfig("soldier", m_selectSoldier)!;

    /// <summary>Opens the barracks; one that promotes soldiers shows them instead.</summary>
    public static void Show(string build_idu)
    {
        if (City.IsSoldierUpgrading(build_idu, out var promotion, true))
            UISoldierUpgrade.Show(promotion!.GetString("old_soldier_id"), promotion.GetString("soldier_id"), build_idu);
        else
            UIMgr.instance.ShowUI("TrainingSoldierUI", JsonTree.Create("build_idu", build_idu));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_build_idu = e.ps.GetString("build_idu");
        var barracks = City.GetBuildByIdu(m_build_idu)!;
        (m_build_id, m_build_lv) = (barracks.GetString("build_id"), barracks.GetInt("build_lv"));
        // The power at opening is the base line: the effect for soldiers trained at once counts up
        // from here.
        m_power = Power;
        ShowPower(false);
        xLabel("title").SetTextKey("build_name_" + m_build_id);
        UpdateList();
        // Must come after UpdateList, because the task's soldier is sought among the filled cells.
        CheckTask();
        GuideActionManager.ForceAddClickRect("btn_camp_train", gameObject.GetElement("TrainingBtn"));
        GuideManager.Tell("EnterView", "view_camp");
    }

    /// <summary>Shows the chosen soldier anew. Other screens call this by its name when they close.</summary>
    public void RefreshSelectSoldier() => Refresh();

    protected override void Fill() => UpdateSelect(m_selectSoldier);

    /// <summary>
    /// The bonus divides the time instead of being taken off it: 100 soldiers at 30 seconds with a
    /// bonus of 0.5 take 3000 / 1.5 = 2000 seconds.
    /// </summary>
    protected override int SecondsFor(int count) =>
        (int)MathF.Round(Soldier.GetInt("train_time") * count / (1 + Buffs.GetTotalBuffValue(BuffKeys.SPD_TRAIN)));

    protected override void Begin(TrainSoldierType payment)
    {
        // The count is kept now because Refresh may set another amount before the welcome is
        // shown. Soldiers who come at once are sent with 0 seconds.
        var (count, seconds) = (curNum, payment == TrainSoldierType.Normal ? SecondsFor(curNum) : 0);
        // Marks the coming rise of power as ours before the request goes out, so that the change
        // is recognised whenever it arrives.
        if (payment != TrainSoldierType.Normal)
            UpdateBtnEff();
        City.TrainSoldierBuilding(m_selectSoldier, m_build_idu, count, seconds, payment, _ =>
        {
            Refresh();
            // After training at once the screen stays open, so a held button can go on with the
            // next batch; a normal batch closes it.
            if (payment != TrainSoldierType.Normal)
            {
                Welcome("queue_complete_4", count);
                return;
            }
            UIMgr.instance.ShowMessage("msg_code_410");
            CloseUI();
        });
    }

    protected override void Collect(int type) => City.TrainSoldierBuildingEnd(type, m_build_idu, reply =>
    {
        if (reply.ContainsKey("error"))
        {
            CloseUI();
            return;
        }
        UIMgr.instance.ShowMessage("queue_complete_4");
        Refresh();
    });

    protected override void UseItems(string item, int count) =>
        City.AccelTrainSoldier(item, count, m_build_idu, (int)enItemType.TRAIN_SPEED_UP, new(this, _ => Refresh()));

    /// <summary>Chooses what a task asks for and points at the button.</summary>
    void CheckTask()
    {
        // The task is taken away before it is checked, so one that doesn't fit here is dropped as
        // well.
        var task = TaskManager.instance.waitTask;
        TaskManager.instance.waitTask = null;
        if (task is not { type: TASK_SUB_TYPE.TRAINING_SOLIDER } || xSubObject("list").Find(task.target) is null || Batch is not null)
            return;
        UpdateSelect(task.target);
        if (gameObject.FindDeep("TrainingBtn") is not { Active: true } button)
            return;
        // UpdateSelect has just set an amount, and the task may only lower it: with 30 chosen, a
        // task for 50 leaves 30 and one for 20 gives 20.
        SetAmount(Math.Min(task.targetNum, curNum));
        ArrowManager.ShowArrowAtObj(button, ArrowDirection.RIGHT);
    }

    void UpdateList()
    {
        var soldiers = (ConfigManager.GetConfig("soldier") ?? JsonTree.Empty).Where(row => ((JsonTree)row.Value!).GetString("up_need_build") == m_build_id).ToList();
        xWidget<XList>("list").Fill(soldiers, (cell, row) =>
        {
            var isOpen = CheckSoldierActivity(row.Key);
            // The id serves as the cell's name, by which UpdateSelect and CheckTask find it again.
            cell.Name = row.Key;
            // Each open row overwrites the last, so the final open one in the order of the config
            // is chosen.
            if (isOpen)
                m_selectSoldier = row.Key;
            cell.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + row.Key);
            cell.GetWidget<Sprite>("Icon").SetGreyWithoutChild(!isOpen);
            cell.GetWidget<Label>("name").SetText(ZemCityController.ToRomanNum(((JsonTree)row.Value!).GetInt("grade")));
            cell.GetElement("Unlock").SetActive(!isOpen);
            cell.SetListener(_ => UpdateSelect(row.Key));
        });
        // With no open row the choice may be empty or left from another barracks; then the first
        // soldier is taken, so the list must not be empty.
        if (soldiers.TrueForAll(row => row.Key != m_selectSoldier))
            m_selectSoldier = soldiers[0].Key;
        // A batch in work outranks the choice made above.
        UpdateSelect(Batch?.GetString("soldier_id") ?? m_selectSoldier);
    }

    void UpdateSelect(string soldier)
    {
        // Set first, because Soldier and the methods called below read the choice from this field.
        m_selectSoldier = soldier;
        foreach (var cell in xWidget<XList>("list"))
        {
            var (go, isChosen) = (cell.gameObject, cell.gameObject.Name == soldier);
            var canRise = BetterSoldier(go.Name) is not null;
            go.GetElement("Select").SetActive(isChosen);
            go.GetElement("UpgradeArrow").SetActive(canRise);
            if (isChosen)
                xWidget<ScrollView>("SubPanel").SetGameObjectOnView(go);
        }
        (m_selectSoldierView ??= new(xSubObject("SoldierInfo"))).UpdateView(soldier);

        var row = ZemCityController.GetBuildingCfg(m_build_id, m_build_lv)!;
        // A limit of 200 with a bonus of 0.1 gives 220. Both maxNum and needRes must be set before
        // ShowSoldiers, which works out the amount and costs from them.
        maxNum = (int)MathF.Round(row.GetInt("effect.every_soldier_limit") * (1 + Buffs.GetBuffValue(BuffKeys.TRAIN_SCALING)));
        needRes = City.UpdateByBuff(soldier, Soldier.GetSubJsonTree("need_res")!);
        var canTrain = UnLock(soldier);
        ShowSoldiers(canTrain);
        ShowLock(Batch is null && !canTrain);
        ShowPromotion();
    }

    void ShowLock(bool isLocked)
    {
        gameObject.GetElement("SoldierUnlock").SetActive(isLocked);
        if (!isLocked)
            return;
        // A lock has two causes: a soldier who is open but still can't be trained gets only the
        // general text, while one who isn't open also gets the list of requirements.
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
        // Set anew with each choice, so the listener holds the matching better soldier. That is
        // null only while the button is hidden.
        button.SetListener(_ =>
        {
            if (Batch is not null)
                UIMgr.instance.ShowMessage("msg_impossible_upgrade", true);
            else
                UISoldierUpgrade.Show(m_selectSoldier, better!, m_build_idu);
        });
    }
}
