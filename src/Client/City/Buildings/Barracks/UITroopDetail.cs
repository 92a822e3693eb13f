/*
 * Shows the soldiers at home from a list that the server sends. Show asks for it first and opens
 * the screen with the reply, so OnShow finds the list in its event; UpdateUI asks again while the
 * screen exists. Both end in UpdateArmyList, which rebuilds the rows, totals and frame. The
 * buttons lead on to the hospital or, when no soldiers stand by, to a barracks.
 */
namespace Crownmere;

/// <summary>The lord's army at home: how many soldiers of each kind stand by, and how many are wounded.</summary>
public sealed class UITroopDetail : XUI
{
    public UITroopDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Opens when the server has told how the soldiers are.</summary>
    public static void Show() => City.GetUserSoldider(new(null, static reply => UIMgr.instance.ShowUI("TroopDetailUI", reply)));

    public override void OnStart()
    {
        base.OnStart();
        xButton("GoHospital").SetListener(_ =>
        {
            // Null and an empty id both mean there is no hospital to open, and the screen stays.
            if (City.GetBuildIduById(EnumBuildName.Hospital) is not { Length: > 0 } hospital)
                return;
            UIHospitalCureSoldier.Show(hospital);
            CloseUI();
        });
        xWidget<EmptyState>("empty").SetNext(() =>
        {
            CloseUI();
            var barracks = City.GetBarrackBuildIdu();
            // Without a barracks the player is led to what FindBuild gives for the infantry camp
            // instead.
            ZemCityController.LeadTo(barracks != "" ? barracks : City.FindBuild(EnumBuildName.Camp_infantry, true));
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateArmyList(e.ps.GetSubJsonTreeList("soldier_list"));
    }

    /// <summary>Asks for the soldiers anew. Other screens call this by its name.</summary>
    public void UpdateUI() => City.GetUserSoldider(new(this, reply => UpdateArmyList(reply.GetSubJsonTreeList("soldier_list"))));

    public void UpdateArmyList(List<JsonTree> soldierList)
    {
        // The totals cover the whole list, including kinds without a row because none stand by.
        // With a sum of 100, 30 hurt and 50 ready, the labels say 70, 50 and 30.
        var (sum, ready, hurt) = (Total(soldierList, "sum"), Total(soldierList, "curnum"), Total(soldierList, "hurt"));
        var shown = soldierList.Where(static one => one.GetInt("curnum") > 0).OrderByDescending(static one => Row(one).GetInt("grade")).ToList();
        xWidget<XList>("armyList").Fill(shown, static (element, soldiers) =>
        {
            var id = soldiers.GetString("soldier_id");
            element.GetWidget<Sprite>("soldierIcon").SetSpriteName("Mini" + id);
            element.GetWidget<Label>("soldierName").SetTextKey(Row(soldiers).GetString("name"));
            element.GetWidget<Label>("soldierNum").SetText(XUtil.ToFormatString(soldiers.GetInt("curnum"), 1));
            element.SetListener(_ => UISoldierDetail.Show(id));
        });
        xLabel("CurSoldier").SetText($"{Localization.Get("castle_tDs")}: {XUtil.ToFormatString(sum - hurt, 1)}");
        xLabel("rightInfo").SetText($"{Localization.Get("warChariot_standbyForce")}: {XUtil.ToFormatString(Math.Max(0, ready), 1)}");
        Elements.Find<Label>(gameObject, "HurtSoldier").SetText($"{Localization.Get("warChariot_woundedSoldier")}: {XUtil.ToFormatString(hurt, 1)}");
        gameObject.GetElement("DownInfo").SetActive(hurt > 0);
        gameObject.GetElement("empty").SetActive(shown.Count == 0);
        // Each row takes 76, so five kinds ask for 380; an empty list asks for the room of the
        // empty state.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), shown.Count * 76, shown.Count > 0 ? 76 : EmptyState.RoomWithStep);
    }

    static int Total(List<JsonTree> soldiers, string what) => soldiers.Sum(one => one.GetInt(what));

    /// <summary>
    /// A kind missing from the config gives an empty tree, so callers can read fields without
    /// testing for null.
    /// </summary>
    static JsonTree Row(JsonTree soldiers) => ConfigManager.GetConfig("soldier", soldiers.GetString("soldier_id")) ?? JsonTree.Empty;
}
