/*
 * Lets the player choose damaged traps and reckons goods, time and diamonds for them. UpdateUI
 * fills a SoldierChoice row for each damaged kind and gives it ShowCosts as callback, which copies
 * the rows' counts to m_chosen and the price to m_price. The two repair buttons rely on these
 * fields, so ShowCosts must have run after the last change. While "repair_data" exists, the
 * progress of that work takes the place of the choice.
 */
namespace Crownmere;

/// <summary>Mends the traps that an attack has damaged, for goods and time or for diamonds at once.</summary>
public sealed class UITrapRepair : TrapScreen
{
    /// <summary>
    /// The values of quick in Repair: the first pays with goods and waits, the second follows a
    /// payment in diamonds.
    /// </summary>
    const int InTime = 0, AtOnce = 1;

    /// <summary>How many of each kind are chosen. One that was set back to none stays, with a 0.</summary>
    readonly JsonTree m_chosen = [];

    /// <summary>
    /// Diamonds for the present choice, as ShowCosts last reckoned them.
    /// </summary>
    int m_price;

    /// <summary>The tick for all follows the numbers, and doesn't change them.</summary>
    bool m_isTicking;

    /// <summary>
    /// Null means that no repair is running, and the screen chooses between its two states by that.
    /// </summary>
    static JsonTree? Work => City.Wall_data?.GetSubJsonTree("repair_data");

    static JsonTree Traps => City.Wall_data?.GetSubJsonTree("traps_list") ?? JsonTree.Empty;

    List<SoldierChoice> Rows => [.. xWidget<XList>("list").Select(static row => row.gameObject.GetComponent<SoldierChoice>()!)];

    public static void Show(string build_id, int build_lv) =>
        UIMgr.instance.ShowUI("TrapRepairUI", JsonTree.Create("build_id", build_id, "build_lv", build_lv));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<Toggle>("allSelectBtn").OnChange.Add(toggle =>
        {
            // The largest int asks for all that a row has. The row must cut it down to its own
            // count, since ShowCosts compares Chosen with All to set the tick.
            var count = toggle.Value ? int.MaxValue : 0;
            // Without this test, lowering one row from 60 to 59 would untick the box in ShowCosts,
            // and that change would come back here and set all rows to 0.
            if (!m_isTicking)
                Rows.ForEach(row => row.Choose(count));
        });
        xButton("RepairBtn").SetListener(_ =>
        {
            if (!HasChosen())
                return;
            // What the player sees may be old; the server decides.
            xWidget<Costs>("ResInfo").IsEnoughOrOffer();
            Repair(InTime);
        });
        xButton("SpeedRepairBtn").SetListener(_ =>
        {
            if (HasChosen())
                Shop.UseDiamond(m_price, () => Repair(AtOnce), ZemShopController.EUseDiamondTipFlag.REPAIR_TRAP);
        });
        xButton("CancelRepair").SetListener(static _ => UIMgr.instance.ShowOKCancelMessageBox("Rampart_27", static () =>
            City.CancelTrapsRepair(static _ => UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList"))));
    }

    /// <summary>Afterwards nothing is chosen.</summary>
    public override void UpdateUI()
    {
        m_chosen.Clear();
        var isWorking = Work is not null;
        // A kind without damage gets no row. With damage of 60, 35, 0, 44 and 12 there are four
        // rows, and the sum below is 151.
        var hurt = Traps.GetKeysArray().Where(static id => Traps.GetInt(id + ".hurt") > 0).ToList();
        xWidget<XList>("list").Fill(hurt, (row, id) =>
        {
            var count = Traps.GetInt(id + ".hurt");
            row.GetComponent<SoldierChoice>()!.Show(id, count, Work?.GetInt("traps_list." + id) ?? 0, ShowCosts,
                () => UIDestroyTrap.Show(id, UIDestroyTrap.Damaged), isWorking);
        });
        xWidget<EmptyState>("NoHurtTrapTip").Show(hurt.Count == 0);
        var all = hurt.Sum(static id => Traps.GetInt(id + ".hurt"));
        xLabel("num").SetText($"{Localization.Get("Rampart_7")}: {XUtil.OutOf(all, Effect.GetInt("trap_num"))}");
        xSubObject("allSelectBtn").SetActive(!isWorking && hurt.Count > 0);
        xSubObject("ButtomG").SetActive(!isWorking && hurt.Count > 0); // sic
        xSubObject("ResInfo").SetActive(!isWorking && hurt.Count > 0);
        xSubObject("RepairTrapWidget").SetActive(isWorking);
        xSubObject("SelectRepairNum").SetActive(!isWorking);
        if (isWorking)
            ShowWork("ProgressBar", "time", Work!.GetInt("end_time"), Work.GetInt("total_time"));
        else
            ShowCosts();
    }

    /// <summary>What the player has chosen stays so.</summary>
    protected override void Refresh()
    {
        // Copied first, because base.Refresh leads to UpdateUI, which empties m_chosen.
        var chosen = m_chosen.Clone();
        base.Refresh();
        // A kind that is no longer damaged has no row now, so its old choice drops out here.
        // During a repair nothing is restored.
        if (Work is null)
            Rows.FindAll(row => chosen.GetInt(row.Soldier) > 0).ForEach(row => row.Choose(chosen.GetInt(row.Soldier)));
    }

    protected override void SpeedUp()
    {
        if (Work is { } work)
            SpeedUp(enItemType.WALL_REPAIR_UP, "repair", work.GetInt("end_time"), work.GetInt("total_time"), City.SetRepairDataEndTime);
    }

    /// <summary>Reckons the price from what is chosen now.</summary>
    void ShowCosts()
    {
        // Rows and costs hold this method as a callback and may call it when the screen is no
        // longer active.
        if (!IsActive())
            return;
        m_isTicking = true;
        xWidget<Toggle>("allSelectBtn").Value = Rows.Count > 0 && Rows.TrueForAll(static row => row.Chosen == row.All);
        m_isTicking = false;
        var traps = new JsonTree();
        foreach (var (id, count) in Rows.Select(static row => (row.Soldier, row.Chosen)))
        {
            traps[id] = count;
            // A kind that was not touched since the last clearing stays out of m_chosen, though
            // traps lists it with a 0.
            if (count > 0 || m_chosen.ContainsKey(id))
                m_chosen.SetInt(id, count);
        }
        var goods = Healing.TrapPrice(Tables, traps);
        var (costs, seconds) = (goods.GetKeys().ConvertAll(id => (Id: id, Amount: goods.GetInt64(id))), Healing.Seconds(Tables, traps));
        // The price depends on what the player owns as well as on costs and time, so it goes stale
        // when his goods change.
        m_price = (int)TrainingRules.TrapDiamonds(Tables, costs, seconds, Cost.Owned);
        xLabel("SelectRepairNum")
            .SetText($"{Localization.Get("preset_used")}: {XUtil.ToFormatString(Rows.Sum(static row => row.Chosen), 1)}");
        xWidget<Costs>("ResInfo").Show(costs, ShowCosts);
        xLabel("NeedTime").SetText(XCountdown.GetTimeString((int)seconds));
        xWidget<PriceTag>("SpeedRepairBtn").ShowIfAny(m_price);
        var isChosen = Rows.Exists(static row => row.Chosen > 0);
        // The test for a choice is needed beside the goods: TrueForAll is true for an empty list
        // of costs.
        xSubObject("RepairBtn").SetPossible(isChosen && costs.TrueForAll(static cost => Cost.Owned(cost.Id) >= cost.Amount));
        xSubObject("SpeedRepairBtn").SetPossible(isChosen);
    }

    bool HasChosen()
    {
        var hasChosen = Rows.Exists(static row => row.Chosen > 0);
        if (!hasChosen)
            UIMgr.instance.ShowMessage("Maincity_136");
        return hasChosen;
    }

    /// <summary>
    /// Sends a clone, so that later changes to the rows can't alter the request. The screen may be
    /// gone when the answer comes: the rows are then left alone, but the main screen and the wall's
    /// screen are told all the same.
    /// </summary>
    void Repair(int quick) => City.TrapsRepair(quick, m_chosen.Clone(), _ =>
    {
        if (this.IsAlive())
            Rows.ForEach(static row => row.Choose(0));
        UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList");
        UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
    });
}
