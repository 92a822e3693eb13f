/*
 * Runs the emergency part of the church screen: it lists the groups of wounded, prices their
 * rescue in holy water and sends the player's choice on to Church. UpdateReviveList draws
 * everything from Patients and keeps the total in totalNeedWater, which ReviveShown later checks
 * and spends. A single group can be saved in part, the shown groups only together, and the holy
 * light works on everybody regardless of the filter. Filter replaces the choice of grades and
 * types and draws again.
 */
namespace Crownmere;

/// <remarks>The emergency room, where the fallen can be saved for a day.</remarks>
public sealed partial class UIChurchRevivalSoldier
{
    const string ReviveAll = "RevivePanel/Bottom/ReviveBtn", Light = "RevivePanel/Bottom/DiamondRevive2Btn";
    const string LightMuted = "light_soldier_revive_flag_23";
    const int Types = 5;

    /// <summary>The grades and types to show; both empty for all.</summary>
    JsonTree m_soldierGradeData = new(), m_soldierTypeData = new();

    /// <summary>
    /// Two empty trees and two full ones both mean no filter. All grades with four of the five
    /// types is a filter.
    /// </summary>
    bool IsFiltered => !(m_soldierGradeData.IsEmpty() && m_soldierTypeData.IsEmpty() || m_soldierGradeData.Count == Grades
        && m_soldierTypeData.Count == Types);

    /// <summary>The groups that are shown: those who have waited longest, and of them the best, come first.</summary>
    List<(string Key, JsonTree Group, JsonTree Soldier)> Patients => [.. Church.soliderReviveList.Rows
        .Select(static one => (one.Id, Group: one.Row, Soldier: SoldierRows.GetTree(one.Row.GetString("id"))))
        .Where(one => !IsFiltered || m_soldierGradeData.GetInt(one.Soldier.GetString("grade")) != 0
            && m_soldierTypeData.GetInt(one.Soldier.GetString("type")) != 0)
        .OrderBy(static one => one.Group.GetInt("t")).ThenByDescending(static one => one.Soldier.GetInt("grade"))
        .ThenBy(static one => one.Soldier.GetInt("type"))];

    /// <summary>
    /// Falls back to an empty tree, which PriceOfLight turns into a price of 0 in "D".
    /// </summary>
    JsonTree LightPrice =>
        ZemChurchController.GetHolyLightReviveIcuSoldierNeedConsume(Player.GetInt("icuSoliderView.revive_num")) ?? JsonTree.Empty;

    /// <summary>Shows who lies here and what it takes to save them.</summary>
    public void UpdateReviveList()
    {
        // A notice has told that somebody waits, and not yet who.
        if (Church.soliderReviveList.IsEmpty() && Church.soliderReviveTime >= 1)
        {
            // Nothing is drawn on this pass, since the groups themselves have yet to be fetched.
            Church.GetIcuSoldierInfo(null);
            return;
        }
        CountWater();
        // Where none are left of those whom the player looks for, he sees who else waits.
        if (Patients.Count == 0)
            (m_soldierGradeData, m_soldierTypeData) = (new(), new());
        // Patients is worked out anew at each reading. It is read again here because the filter
        // may just have been emptied, and held so that rows, sums and buttons speak of the same
        // groups.
        var patients = Patients;
        xWidget<XList>("ReviveSoliderList").Fill(patients, (row, one) => ShowPatient(row, one.Key, one.Group, one.Soldier));
        var count = patients.Sum(static one => one.Group.GetInt64("num"));
        var water = patients.Sum(static one => one.Group.GetInt64("num") * one.Soldier.GetInt64("sw"));
        // The water of all groups is added up first and priced once, as that many units of 1 each.
        // Groups of 260 at 3 and 85 at 2 make 780 + 170, so 950 is priced.
        totalNeedWater = Rescue(water, 1);
        ShowWater(ReviveAll, water);
        var (id, price) = PriceOfLight();
        xWidget<PriceTag>(Light).Show(id, price);
        foreach (var button in new[] { ReviveAll, Light })
        {
            // After the filter was dropped above, a count of 0 means that nobody lies here at all.
            xButton(button).IsEnabled = patients.Count > 0;
            xSubObject(button).SetPossible(patients.Count > 0);
        }
        xLabel("CurrentSWNum").SetText(XUtil.ToFormatString(m_curWaterNum, 1));
        xLabel("soliderLimit").SetText(Share(count, ConfigManager.rules.GetInt("icu_soldier_limit")));
        xWidget<EmptyState>("EmptyTip").Show(patients.Count == 0);
        xButton("FilterBtn").SetTextKey(IsFiltered ? "church_show_all" : "church_filter");
        UpdateRedPoint();
    }

    void WireEmergency()
    {
        xButton(ReviveAll).SetListener(_ => ReviveShown());
        xButton(Light).SetListener(_ => UseLight());
        xButton("FilterBtn").SetListener(_ =>
        {
            // The one button drops a filter that is set, or else opens the window to choose one. A
            // part missing from the answer counts as empty.
            if (IsFiltered)
                Filter(new(), new());
            else
                UIChurchRevivalSoldierFilter.Show(new(this, chosen =>
                    Filter(chosen.GetSubJsonTree("soldierGradeData") ?? new(), chosen.GetSubJsonTree("soldierTypeData") ?? new())));
        });
    }

    /// <summary>
    /// Rows, total and partial rescue all take their price from here, so they share the same
    /// multiplier and buff. ReviveGroup gives the same two to Saveable, and they have to stay alike
    /// there.
    /// </summary>
    long Rescue(long count, long each) =>
        ChurchRules.Rescue(count, each, GetWaterMul(), Buffs.GetTotalBuffValue(BuffKeys.WATER_COST));

    void Filter(JsonTree grades, JsonTree types)
    {
        (m_soldierGradeData, m_soldierTypeData) = (grades, types);
        UpdateReviveList();
    }

    void ShowPatient(GameObject row, string key, JsonTree group, JsonTree soldier)
    {
        var count = group.GetInt("num");
        var each = soldier.GetInt64("sw");
        var price = Rescue(count, each);
        var name = Localization.Get(soldier.GetString("name"));
        row.GetWidget<Sprite>("Icon").SetSpriteName("Rect" + soldier.GetString("head"));
        row.GetWidget<Label>("name").SetText(name);
        row.GetWidget<Label>("SoliderNum").SetText(XUtil.ToFormatString(count, 1));
        row.GetWidget<Label>("NeedValue").SetText((m_curWaterNum < price ? Tints.Worse : "") + XUtil.ToFormatString(price, 1));
        // What is left is the limit less the time since t, and not below 0: with a limit of 100, a
        // group that came 70 ago has 30 left, and one that came 120 ago has 0. At the end the list
        // is fetched again.
        row.GetWidget<XCountdown>("Time")
            .StartCountdown(Math.Max(0, ConfigManager.rules.GetInt("icu_time_limit") - Now + group.GetInt("t")),
            XCountdown.MODE.D_H_M_S, static () => Church.GetIcuSoldierInfo(null));
        row.GetWidget<Button>("DoRevive").SetListener(_ => ReviveGroup(key, count, each, price, name));
        row.GetWidget<Button>("DisbandBtn").SetListener(_ => UIDisbandSoldier.Show(key, null));
    }

    /// <summary>Saves a group, or as many of it as the water suffices for.</summary>
    /// <param name="price">What the player has seen for all of them.</param>
    void ReviveGroup(string key, int count, long each, long price, string name)
    {
        // Reads the water at the click, not as it was when the row was drawn. If it suffices for
        // all 260 of a group, they are sent at the price shown; if for 100, the player is asked
        // first, with the price for 100; if for none, he gets only a message.
        var affordable = ChurchRules.Saveable(count, each, GetWaterMul(), Buffs.GetTotalBuffValue(BuffKeys.WATER_COST), m_curWaterNum);
        var water = affordable == count ? price : Rescue(affordable, each);
        if (affordable == count)
            Send();
        else if (affordable < 1)
            UIMgr.instance.ShowMessage("church_lack_HolyWater");
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("wold_Confirm_rescue",
                XUtil.ToFormatString(water, 1), XUtil.ToFormatString(affordable, 1), name), Send);

        // Church gets just the key of the group, not the number. The message afterwards tells the
        // number worked out here before sending.
        void Send() => Agreement.To([(ChurchRules.HolyWater, water)],
            () => Church.ReviveIcuSoldier(key, null, null, _ => TellSaved(affordable)));
    }

    void ReviveShown()
    {
        // Compares with the total of the last drawing, which is also the amount that is agreed to
        // below.
        if (m_curWaterNum < totalNeedWater)
        {
            UIMgr.instance.ShowMessage("church_lack_HolyWater");
            return;
        }
        // Counted before the request, because the reply may change the list that Patients reads.
        var count = Patients.Sum(static one => one.Group.GetInt64("num"));
        // The key is "all" without a filter. With one it is empty, and the two lists say who is
        // meant.
        Agreement.To([(ChurchRules.HolyWater, totalNeedWater)], () => Church.ReviveIcuSoldier(IsFiltered ? "" : "all",
            Numbers(m_soldierGradeData), Numbers(m_soldierTypeData), _ => TellSaved(count)));
    }

    /// <summary>The light falls on everybody here, also on those who aren't shown.</summary>
    void UseLight()
    {
        var (id, price) = PriceOfLight();
        // "D" is checked by the shop, any other id against what the player owns. If an item is
        // lacking, the window for getting it opens, and either way nothing is spent.
        if (id == "D" ? !Shop.CheckDiamondEnough((int)price, true) : Cost.Owned(id) < price)
        {
            if (id != "D")
                UIGetItem.Show("Item", id, null, (int)price);
            return;
        }
        // Taken from the whole list of Church, since Patients would leave out those whom the
        // filter hides.
        var all = Church.soliderReviveList.Values.OfType<JsonTree>().ToList();
        var rate = LightPrice.GetFloat("cure_rate");
        var before = all.Sum(static group => group.GetInt64("num"));
        // A forecast for the window that asks; the message at the end doesn't use it.
        var saved = all.ConvertAll(group =>
            JsonTree.Create("id", group.GetString("id"), "num", ChurchRules.Lit(group.GetInt64("num"), rate)));
        // The number saved is what lay here before less what the reply still lists: 1895 before
        // and 1300 after make 595. The key for muting the question holds the lord's uidk, so it is
        // kept apart for each lord.
        Agreement.To([(id, price)], () => UIMgr.instance.AskDaily(LightMuted + Lord.uidk,
            answer => UIChurchSoldierLightDiamonTip.Show(saved, answer), () => Church.HolyLightReviveIcuSoldier(info =>
                TellSaved(before - info.GetSubJsonTreeList("icu_list").Sum(static group => group.GetInt64("num"))))));
    }

    (string Id, long Amount) PriceOfLight() =>
        LightPrice.GetSubJsonTree("item") is { Count: > 0 } item ? (item.GetKeys()[0], item.GetInt64(item.GetKeys()[0])) : ("D", 0);

    /// <summary>What is ticked in a filter, as the server reads it.</summary>
    static JsonTree Numbers(JsonTree chosen)
    {
        // Turns ticks into a list with keys from 0: 2 and 5 ticked but 4 not, as
        // {"2":1,"4":0,"5":1}, gives {"0":2,"1":5}. The ticked keys have to be whole numbers, or
        // int.Parse throws.
        var numbers = new JsonTree();
        foreach (var number in chosen.GetKeysArray().Where(number => chosen.GetInt(number) == 1))
            numbers[$"{numbers.Count}"] = int.Parse(number);
        return numbers;
    }

    static void TellSaved(long count) => UIMgr.instance.ShowMessage(Localization.Get("emergencyRoomOver", XUtil.ToFormatString(count, 1)));
}
