/*
 * Shows the army at home on one tab and the formations for the march on the other. Show asks the
 * server first and opens the screen with the reply; UpdateUI asks again and then refreshes.
 * Refresh reads soldier_list and soldier_formation from Player, fills both pages whichever is in
 * sight, and passes the soldiers to UpdateArmyList for the totals and the list. OpenTab switches
 * the pages before it refreshes.
 */
namespace Crownmere;

/// <summary>The lord's army at home: how many soldiers of each kind stand by, how many are wounded, and how they stand in battle.</summary>
public sealed class UITroopDetail : XUI
{
    const string Army = "tab";

    /// <summary>
    /// The frame is fitted to the taller page, with the formations counted as 408 - 76 = 332: four
    /// kinds of soldiers need 304 and get 332, five need 380 and get that.
    /// </summary>
    const int Row = 76, Formations = 3 * 136;

    public UITroopDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Opens when the server has told how the soldiers are.</summary>
    public static void Show() => City.GetUserSoldider(new(null, static reply => UIMgr.instance.ShowUI("TroopDetailUI", reply)));

    public override void OnStart()
    {
        xButton("GoHospital").SetListener(_ =>
        {
            // Without a hospital nothing happens and the screen stays open.
            if (City.GetBuildIduById(EnumBuildName.Hospital) is not { Length: > 0 } hospital)
                return;
            UIHospitalCureSoldier.Show(hospital);
            CloseUI();
        });
        xWidget<UIToggleEx>("Toggle").SetListener(OpenTab);
        RefreshOn("soldier_formation", "soldier_list");
        xWidget<EmptyState>("empty").SetNext(() =>
        {
            CloseUI();
            if (City.GetBarrackBuildIdu() is { Length: > 0 } barracks)
                ZemCityController.LeadTo(barracks);
            else
                City.LeadToKind(EnumBuildName.Camp_infantry, true);
        });
    }

    public override void OnShow(XEvent e) => xWidget<UIToggleEx>("Toggle").SetTab(Army, true);

    /// <summary>Asks for the soldiers anew. Other screens call this by its name.</summary>
    public void UpdateUI() => City.GetUserSoldider(new(this, WhileOpen(_ => Refresh())));

    public void UpdateArmyList(List<JsonTree> soldierList)
    {
        var (sum, ready, hurt) = (Total(soldierList, "sum"), Total(soldierList, "curnum"), Total(soldierList, "hurt"));
        // Kinds with nobody ready are left out of the list, though their wounded still count in
        // the totals above; the highest grade comes first.
        var shown = soldierList.Where(static one => one.GetInt("curnum") > 0)
            .OrderByDescending(static one => Table(one).GetInt("grade")).ToList();
        xWidget<XList>("armyList").Fill(shown, static (element, soldiers) =>
        {
            var id = soldiers.GetString("soldier_id");
            element.GetWidget<Sprite>("soldierIcon").SetSpriteName("Mini" + id);
            element.GetWidget<Sprite>("soldierSmallIcon").SetSpriteName(ZemCityController.GetSoldierTypeSpriteName(id));
            element.GetWidget<Label>("soldierName").SetTextKey(Table(soldiers).GetString("name"));
            element.GetWidget<Label>("soldierNum").SetText(XUtil.ToFormatString(soldiers.GetInt("curnum"), 1));
            element.SetListener(_ => UISoldierDetail.Show(id, 1));
        });
        xLabel("CurSoldier").SetText($"{Localization.Get("castle_tDs")}: {XUtil.ToFormatString(sum - hurt, 1)}");
        // A total below zero is shown as 0.
        xLabel("rightInfo").SetText($"{Localization.Get("warChariot_standbyForce")}: {XUtil.ToFormatString(Math.Max(0, ready), 1)}");
        Elements.Find<Label>(gameObject, "HurtSoldier")
            .SetText($"{Localization.Get("warChariot_woundedSoldier")}: {XUtil.ToFormatString(hurt, 1)}");
        gameObject.GetElement("DownInfo").SetActive(hurt > 0);
        gameObject.GetElement("empty").SetActive(shown.Count == 0);
        // Both pages fit.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), Math.Max(shown.Count * Row, Formations - Row), Row);
    }

    protected override void Refresh()
    {
        UpdateArmyList(Player.GetSubJsonTreeList("soldier_list"));
        // A stored value below 1 counts as 1, so the formation with that id is marked as the one
        // in use.
        var used = Math.Max(1, Player.GetInt("soldier_formation"));
        xWidget<XList>("marchInfo").Fill(TroopFormation.All, (row, formation) => row.GetComponent<FormationRow>()!
            .Show(formation, formation.Id == used, () => City.ReqSoldierFormation(formation.Id, null)));
    }

    void OpenTab()
    {
        // With no current tab the comparison is false and the formations are shown.
        var isArmy = xWidget<UIToggleEx>("Toggle").currentTab.Alive()?.gameObject.Name == Army;
        xSubObject("armyInfo").SetActive(isArmy);
        xSubObject("marchInfo").SetActive(!isArmy);
        Refresh();
    }

    static int Total(List<JsonTree> soldiers, string what) => soldiers.Sum(one => one.GetInt(what));

    static JsonTree Table(JsonTree soldiers) => ConfigManager.GetRow("soldier", soldiers.GetString("soldier_id"));
}
