/*
 * Lets the player pick soldiers for the refuge, with the lord if he is at home, and sends them
 * there. OnShow fills one bar for each kind of soldier, and the numbers chosen live in those bars
 * alone: Rows reads them back for the totals, the limit and the request. A change of a bar runs
 * KeepLimit, which cuts it to the limit and refreshes the totals. Hide sends the choice, and
 * closes the screen when the answer comes.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Chooses who goes into hiding: soldiers up to a limit, and the lord when he is at home.</summary>
public sealed class UISelectRefugeSoldier : XUI
{
    /// <summary>
    /// WithLord is the value sent when the lord goes along; 0 is sent when he stays.
    /// </summary>
    const int WithLord = (int)LordState.LORD_STATE_SHELTER, LeastHeight = 180;

    int soldierLimit;

    public UISelectRefugeSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// The name of a row is its soldier id, which OnShow sets.
    /// </summary>
    IEnumerable<(string Id, XNumSelectProcessBar Amount)> Rows =>
        xWidget<XList>("list").Select(static row => (row.gameObject.Name, row.gameObject.GetWidget<XNumSelectProcessBar>("amount")));

    int soldierTotal => Rows.Sum(static row => row.Amount.curNum);

    /// <summary>
    /// Inside this class Lord means the checkbox, which is why OnShow writes Game.Lord for the lord
    /// himself.
    /// </summary>
    Toggle Lord => xWidget<Toggle>("XCheckbox");

    /// <param name="time_id">Which of the refuge's times, from "1".</param>
    public static void Show(string time_id, int soldierLimit) =>
        UIMgr.instance.ShowUI("SelectRefugeSoldierUI", JsonTree.Create("time_id", time_id, "soldierLimit", soldierLimit));

    public override void OnStart()
    {
        base.OnStart();
        xButton("SelectBtn").SetListener(_ =>
        {
            // Read once before the loop. Asked again for each row, the total would no longer be 0
            // after the first one was filled, and the next would be emptied.
            var all = soldierTotal == 0;
            foreach (var row in Rows)
                row.Amount.SetNum(all ? row.Amount.MaxNum : 0);
        });
        xButton("BattleBtn").SetListener(_ => Hide());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Set before the bars are filled, because KeepLimit and ShowTotals compare with it.
        soldierLimit = e.ps.GetInt("soldierLimit");
        var soldiers = Soldiers.GetSoldierListSort().Where(static one => one.GetInt("curnum") > 0).ToList();
        xSubObject("NullSolderTip").SetActive(soldiers.Count == 0); // sic
        xWidget<XList>("list").Fill(soldiers, (row, one) =>
        {
            var id = one.GetString("soldier_id");
            row.Name = id;
            row.GetWidget<Sprite>("SoldierIcon").SetSpriteName("Mini" + id);
            row.GetWidget<Label>("SoldierName").SetTextKey("arms_name_" + id);
            var amount = row.GetWidget<XNumSelectProcessBar>("amount");
            // Gives the bar the number of soldiers that the player has and ties it to KeepLimit;
            // the next call then sets the choice back to none.
            amount.SetNum(one.GetInt("curnum"), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, () => KeepLimit(amount));
            amount.SetNum(0, false);
        });
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
        // An empty state icon means that the lord is at home. Then he is ticked from the start;
        // otherwise the box is empty and locked.
        var isHome = Game.Lord.stateIcon == "";
        Lord.Value = isHome;
        Lord.IsEnabled = isHome;
        ShowTotals();
    }

    /// <summary>The kind that was changed last gives way when too many are chosen.</summary>
    void KeepLimit(XNumSelectProcessBar changed)
    {
        // With a limit of 15 and 10 chosen elsewhere, raising this bar to 10 makes 20, which is 5
        // too many, so it goes back to 5.
        if (soldierTotal > soldierLimit)
            changed.SetNum(changed.curNum - (soldierTotal - soldierLimit), false);
        ShowTotals();
    }

    void ShowTotals()
    {
        xLabel("SelectSoldierTotal").SetText($"{XUtil.ToFormatString(soldierTotal, 1)}/{XUtil.ToFormatString(soldierLimit, 1)}");
        // Multiplied as long, so that large armies don't overflow an int. A kind without a table
        // entry weighs 0.
        var weight = Rows.Sum(static row => (long)row.Amount.curNum * (ConfigManager.GetConfig("soldier", row.Id)?.GetInt("weight") ?? 0));
        xLabel("SoldierWeightTotal").SetText($"{Localization.Get("teleport_function_54")}: {XUtil.ToFormatString(weight, 1)}");
        // The label follows the same test as the button's action: it clears when something is
        // chosen and fills when nothing is.
        xButton("SelectBtn").SetTextKey(soldierTotal > 0 ? "teleport_function_67" : "teleport_function_58");
    }

    void Hide()
    {
        // The lord can't go alone; at least one soldier is needed.
        if (soldierTotal < 1)
        {
            UIMgr.instance.ShowMessage("teleport_function_64");
            return;
        }
        var soldiers = new JsonTree();
        foreach (var row in Rows.Where(static row => row.Amount.curNum > 0))
            soldiers[row.Id] = row.Amount.curNum;
        var formation = JsonTree.Create("lord", Lord.Value ? WithLord : 0, "soldier", soldiers);
        // The screen of boons is refreshed by name, and the soldiers are asked for again, since
        // both have changed by now.
        City.SoldierSetRefuge(int.Parse(viewData!.GetString("time_id"), CultureInfo.InvariantCulture), formation, _ =>
        {
            UIMgr.instance.ShowMessage("Maincity_83");
            UIMgr.instance.OnEvent("CastleBuildingIncreaseUI", "UpdateUI");
            City.GetUserSoldider(null);
            CloseUI();
        });
    }
}
