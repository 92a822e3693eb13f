/*
 * Lets the player choose how many traps of one kind to build and starts that build. OnShow takes
 * the kind from the event and calls UpdateUI, which fills the window and hands ShowCosts to the
 * amount bar. ShowCosts works out goods, time and diamonds for the chosen amount and leaves the
 * diamond price in m_need_diamond for the button that builds at once. Both build buttons pass
 * through MayBuild and end in Build, which closes the window and has the wall window update
 * itself.
 */
namespace Crownmere;

/// <summary>Builds traps of one kind, for goods and time or for diamonds at once.</summary>
public sealed class UITrapWorkShop : XUI
{
    /// <summary>
    /// InTime and AtOnce travel to the server as "quick", where 1 means at once for diamonds, so
    /// their values can't be changed here alone.
    /// </summary>
    const int InTime = 0, AtOnce = 1, WholeTraps = 1;

    static readonly string[] s_properties = ["atk_p", "def_p", "hp_max", "def_m", "ran_h", "spd_a"];

    string trap_id = "";
    /// <summary>
    /// Written by ShowCosts and read when the button is pressed, so the player is asked for the
    /// price last shown.
    /// </summary>
    int m_need_diamond;

    public UITrapWorkShop() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree trapCfg => ConfigManager.GetRow("soldier", trap_id);

    /// <summary>How many more traps the wall has room for.</summary>
    int Room => Math.Max(0, viewData!.GetInt("totalTrapNum") - City.GetAllTrapSum());

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="trap_num">How many there are.</param>
    /// <param name="totalTrapNum">How many of all kinds the wall has room for.</param>
    public static void Show(string trap_id, int trap_num, int totalTrapNum) => UIMgr.instance.ShowUI("TrapWorkShopUI",
        JsonTree.Create("trap_id", trap_id, "trap_num", trap_num, "totalTrapNum", totalTrapNum));

    public override void OnStart()
    {
        xButton("TrainingBtn").SetListener(_ =>
        {
            if (!MayBuild())
                return;
            // What the player sees may be old; the server decides.
            xWidget<Costs>("ResInfo").IsEnoughOrOffer();
            Build(InTime);
        });
        xButton("SpeedTrainingBtn").SetListener(_ =>
        {
            // Build is only handed over as the callback of the diamond payment; nothing is sent to
            // the server from this line itself.
            if (MayBuild())
                Shop.UseDiamond(m_need_diamond, () => Build(AtOnce), ZemShopController.EUseDiamondTipFlag.TRAP);
        });
        xButton("DestroyBtn").SetListener(_ => UIDestroyTrap.Show(trap_id, WholeTraps));
        RefreshOn("wall_data.traps_list", "wall_data.train_data", "update_buff");
    }

    public override void OnShow(XEvent e)
    {
        trap_id = e.ps.GetString("trap_id");
        UpdateUI();
        // The task is taken only if it asks for this very kind. This comes after UpdateUI, which
        // would set the amount back to 1, and the task is cleared so that the next opening doesn't
        // point the arrow again.
        if (TaskManager.instance.waitTask is not { type: TASK_SUB_TYPE.Train_Trap } task || task.target != trap_id)
            return;
        TaskManager.instance.waitTask = null;
        Amount.SetNum(task.targetNum);
        ArrowManager.ShowArrowAtObj(xSubObject("TrainingBtn"));
    }

    /// <summary>Shows everything anew, with one trap chosen. Others call this by its name.</summary>
    public void UpdateUI()
    {
        var (property, ready) = (trapCfg.GetTree("property"), City.GetTrapnum(trap_id));
        xLabel("title").SetTextKey(trapCfg.GetString("name"));
        xWidget<Sprite>("TrapIcon").SetSpriteName("Rect" + trap_id);
        xLabel("TrapNum").SetText($"{Localization.Get("trap_ready")}: {XUtil.ToFormatString(ready, 1)}");
        xSubObject("DestroyBtn").SetActive(ready > 0);
        List<(string Name, string Value)> values =
        [
            ("strength", XUtil.ToFormatString(trapCfg.GetInt("strength"), 1)),
            ("trap_against", Localization.Get(trapCfg.GetString("restrain_arm"))),
            .. s_properties.Select(name => (name, XUtil.ToFormatString(property.GetInt(name), 1))),
        ];
        xWidget<XList>("list").Fill(values, static (row, value) =>
        {
            row.GetWidget<Label>("leftLab").SetTextKey(value.Item1);
            row.GetWidget<Label>("rightLab").SetText(value.Item2);
        });
        // Room is the upper end of the choice. With space for 500 traps, 450 whole and 30 damaged
        // ones leave 20.
        Amount.SetNum(Room, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowCosts);
        Amount.SetNum(1);
    }

    /// <summary>So many traps as the player has chosen.</summary>
    protected override void Refresh()
    {
        if (!IsActive())
            return;
        // The choice must be read before UpdateUI, which resets it to 1. A choice of 12 is put
        // back as 12, and 0 becomes 1.
        var chosen = Amount.curNum;
        UpdateUI();
        Amount.SetNum(Math.Max(1, chosen));
    }

    void ShowCosts()
    {
        // This is a callback of the amount bar and of the cost list, so it may be called when the
        // window is no longer active.
        if (!IsActive())
            return;
        var (count, each) = (Amount.curNum, trapCfg.GetTree("need_res"));
        // Goods with a price of zero are dropped, so they get no row and don't enter the diamond
        // price.
        var costs = each.GetKeysArray().Where(id => each.GetInt(id) != 0)
            .Select(id => (Id: id, Amount: WholePrice.Of(each, id, count))).ToList();
        var seconds = TrainingRules.Seconds(Tables, trap_id, count, Buffs.GetTotalBuffValue(BuffKeys.SPD_TRAP));
        // This needs costs and seconds first, and it looks at what the player owns as well.
        m_need_diamond = (int)TrainingRules.TrapDiamonds(Tables, costs, seconds, Cost.Owned);
        xWidget<Costs>("ResInfo").Show(costs, ShowCosts);
        xLabel("realTime").SetText(XCountdown.GetTimeString(seconds));
        xWidget<PriceTag>("SpeedTrainingBtn").ShowIfAny(m_need_diamond);
        // Lack of goods marks only the button for building in time. The other one needs just a
        // chosen amount and no build under way.
        var isFree = count > 0 && City.GetTrapdata is null;
        xSubObject("TrainingBtn").SetPossible(isFree && costs.TrueForAll(static cost => Cost.Owned(cost.Id) >= cost.Amount));
        xSubObject("SpeedTrainingBtn").SetPossible(isFree);
    }

    /// <summary>Says why nothing can be built.</summary>
    bool MayBuild()
    {
        if (Room < 1)
            UIMgr.instance.ShowMessage("msg_code_109");
        else if (City.GetTrapdata is not null)
            UIMgr.instance.ShowMessage("Maincity_193");
        // The messages above don't leave the method, so the conditions are tested again here,
        // along with the chosen amount.
        return Room >= 1 && City.GetTrapdata is null && Amount.curNum > 0;
    }

    /// <summary>
    /// The callback runs only when the server agrees; after a refusal the window stays open with
    /// the choice intact. The wall window is reached by the name "UpdateUI", so renaming that
    /// method there would break this call.
    /// </summary>
    void Build(int quick) => City.TrainTraps(Amount.curNum, trap_id, _ =>
    {
        if (quick == InTime)
            UIMgr.instance.ShowMessage("Maincity_193");
        CloseUI();
        UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
    }, quick);
}
