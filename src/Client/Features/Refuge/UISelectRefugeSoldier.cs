/*
 * Lets the player set an amount for each kind of soldier and sends them into the refuge for the
 * time picked before. OnStart builds m_army, which the other methods need; OnShow then takes the
 * limit and fills the list, the lord's box and the totals. Refresh does the same when soldiers or
 * the lord's state change, but keeps what the player has chosen. Hide gathers the amounts and
 * closes the screen once City.SoldierSetRefuge calls back.
 */
namespace Crownmere;

/// <summary>Chooses who goes into hiding: soldiers up to a limit, and the lord when he is at home.</summary>
public sealed class UISelectRefugeSoldier : XUI
{
    const int WithLord = (int)LordState.LORD_STATE_SHELTER, LeastHeight = 180;

    /// <summary>
    /// m_army reads this through a lambda, so a new limit counts without building the list again.
    /// </summary>
    int soldierLimit;
    SoldierAmounts? m_army;
    bool m_isLordHome;

    public UISelectRefugeSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int soldierTotal => m_army!.Total;

    Toggle Lord => xWidget<Toggle>("XCheckbox");

    /// <param name="time_id">Which of the refuge's times, from "1".</param>
    public static void Show(string time_id, int soldierLimit) =>
        UIMgr.instance.ShowUI("SelectRefugeSoldierUI", JsonTree.Create("time_id", time_id, "soldierLimit", soldierLimit));

    public override void OnStart()
    {
        m_army = new(xWidget<XList>("list"), () => soldierLimit, ShowTotals);
        xButton("SelectBtn").SetListener(_ =>
        {
            // Settled before the loop, because the total changes with each row that is set. With 0
            // chosen, rows go to their maximum; with 5 chosen, all go to 0.
            var all = soldierTotal == 0;
            foreach (var row in m_army!.Rows)
                row.Amount.SetNum(all ? row.Amount.MaxNum : 0);
        });
        xButton("BattleBtn").SetListener(_ => Hide());
        RefreshOn("soldier_list", "lord.lordState");
    }

    public override void OnShow(XEvent e)
    {
        soldierLimit = e.ps.GetInt("soldierLimit");
        ShowSoldiers();
        ShowLord(isNew: true);
        ShowTotals();
    }

    /// <summary>Others are at home now.</summary>
    protected override void Refresh()
    {
        if (IsLeft)
            return;
        // Must be taken before ShowSoldiers fills the list anew, and is put back afterwards.
        var chosen = m_army!.Chosen;
        ShowSoldiers();
        m_army.Choose(chosen);
        ShowLord(isNew: false);
        ShowTotals();
    }

    /// <summary>A lord who is at home goes along unless the player says no, also one who comes home meanwhile.</summary>
    void ShowLord(bool isNew)
    {
        var isHome = Game.Lord.stateIcon == "";
        // The box changes only on opening or when the lord leaves or returns. If the player
        // unticks it and only the soldiers change, it stays unticked.
        if (isNew || isHome != m_isLordHome)
            Lord.Value = isHome;
        (Lord.IsEnabled, m_isLordHome) = (isHome, isHome);
    }

    void ShowSoldiers()
    {
        xSubObject("NullSolderTip").SetActive(!m_army!.Show()); // sic
        // Follows the filling of the list, whose height it uses.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
    }

    void ShowTotals()
    {
        xLabel("SelectSoldierTotal").SetText(XUtil.OutOf(soldierTotal, soldierLimit));
        // The cast comes before the product: 3,000,000 soldiers of weight 1,000 make
        // 3,000,000,000, too much for an int.
        var weight = m_army!.Rows.Sum(static row => (long)row.Amount.curNum * ConfigManager.GetRow("soldier", row.Id).GetInt("weight"));
        xLabel("SoldierWeightTotal").SetText($"{Localization.Get("teleport_function_54")}: {XUtil.ToFormatString(weight, 1)}");
        xButton("SelectBtn").SetTextKey(soldierTotal > 0 ? "teleport_function_67" : "teleport_function_58");
        xSubObject("BattleBtn").SetPossible(soldierTotal > 0);
    }

    void Hide()
    {
        // The lord doesn't count here, so he can't hide without soldiers.
        if (soldierTotal < 1)
        {
            UIMgr.instance.ShowMessage("teleport_function_64");
            return;
        }
        var soldiers = new JsonTree();
        // Kinds with an amount of 0 are left out of what is sent.
        foreach (var row in m_army!.Rows.Where(static row => row.Amount.curNum > 0))
            soldiers[row.Id] = row.Amount.curNum;
        var formation = JsonTree.Create("lord", Lord.Value ? WithLord : 0, "soldier", soldiers);
        City.SoldierSetRefuge(int.Parse(viewData!.GetString("time_id")), formation, _ =>
        {
            UIMgr.instance.ShowMessage("Maincity_83");
            UIMgr.instance.OnEvent("CastleBuildingIncreaseUI", "UpdateUI");
            City.GetUserSoldider(null);
            CloseUI();
        });
    }
}
