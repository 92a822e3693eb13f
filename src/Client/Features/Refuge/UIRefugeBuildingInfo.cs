/*
 * Shows one of two panels, chosen in UpdateUI by whether the end time in City.shelterData is still
 * ahead. When nobody hides, the player picks a time and goes on to UISelectRefugeSoldier;
 * otherwise he sees the hidden soldiers, the time left and a button that calls them home. Nothing
 * is kept here between calls: each UpdateUI reads the city's data anew.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>The refuge: hides soldiers and the lord for a time, or shows who hides and calls them home.</summary>
public sealed class UIRefugeBuildingInfo : BuildingScreen
{
    /// <summary>A row with the gap below it.</summary>
    const int TimeHeight = 70;

    /// <summary>While somebody hides.</summary>
    const int PageHeight = 400;

    public static void Show(string build_idu) =>
        CityLinks.CloseUp(build_idu, 0, () => UIMgr.instance.ShowUI("RefugeBuildingInfoUI", JsonTree.Create("build_idu", build_idu)));

    public override void OnStart()
    {
        // The message, the update of the other screen, the request for the soldiers and the
        // closing all wait in the callback of ShelterGoHome.
        xButton("FuncBtn").SetListener(_ => City.ShelterGoHome(_ =>
        {
            UIMgr.instance.ShowMessage("Maincity_84");
            UIMgr.instance.OnEvent("CastleBuildingIncreaseUI", "UpdateUI");
            City.GetUserSoldider(null);
            CloseUI();
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    /// <summary>Others call this by its name after somebody has gone into hiding or come home.</summary>
    public void UpdateUI()
    {
        var hidden = City.shelterData;
        // Without shelter data the comparison with null is false, so the choice of times appears.
        // An end time equal to Now also counts as over.
        var isHiding = hidden?.GetInt("end_time") > Now;
        gameObject.GetElement("ShelterListPanel").SetActive(isHiding);
        gameObject.GetElement("ShelterSelectPanel").SetActive(!isHiding);
        gameObject.GetElement("FuncBtn").SetActive(isHiding);
        xSubObject("page").ShowFoot(isHiding);
        if (isHiding)
            UpdateShelterPanel(hidden!);
        else
            UpdateShelterSelectPanel();
    }

    void UpdateShelterSelectPanel()
    {
        var times = ConfigManager.GetTable("tolvar_hide");
        // The frame grows with the table: three times need 3 * 70 = 210.
        xSubObject("frame").FitTo(xWidget<Widget>("times"), times.GetKeysArray().Length * TimeHeight);
        xWidget<XList>("times").Fill(times.GetKeysArray(), (element, id) =>
        {
            element.GetWidget<Label>("Label").SetText(
                $"{Localization.Get("Maincity_80")} {times.GetInt(id) / Span.Hour} {Localization.Get("word_hour")}");
            // The row hands on its key in the table, not the hours. The limit is read at the
            // click, so it is the army size of that moment.
            element.SetListener(_ => UISelectRefugeSoldier.Show(id, City.maxArmySize));
        });
    }

    /// <summary>
    /// Needs hidden data whose end time is ahead, which UpdateUI has checked; the time left is
    /// therefore above 0.
    /// </summary>
    void UpdateShelterPanel(JsonTree hidden)
    {
        var soldiers = hidden.GetTree("soldier");
        xSubObject("frame").FitTo(xWidget<Widget>("page"), PageHeight);
        var left = hidden.GetInt("end_time") - Now;
        xLabel("UnionInfo").SetText(Localization.Get("Maincity_154",
            XUtil.ToFormatString(soldiers.GetKeysArray().Sum(id => soldiers.GetInt64(id)), 1)));
        // The full length isn't in the hidden data, only the key of the chosen time, so it is
        // looked up in the table that offered the times.
        xWidget<XProgressSlideBar>("TimeProcess").StartProgress(left,
            ConfigManager.GetConfig("tolvar_hide")!.GetInt(hidden.GetString("time_id")), false);
        var time = xWidget<XCountdown>("TimeLeft");
        time.stringFormatStr = Localization.Get("march_state_1");
        // CloseUI is handed to the countdown as its callback, so this panel doesn't stay open with
        // the time run out.
        time.StartCountdown(left, CloseUI, false);
        xWidget<XList>("List").Fill(soldiers.GetKeysArray(), (row, id) =>
        {
            row.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + id);
            row.GetWidget<Label>("SoldierName").SetTextKey("arms_name_" + id);
            row.GetWidget<Label>("SoldierNum").SetText(soldiers.GetInt(id).ToString("N0", CultureInfo.CurrentCulture));
        });
        gameObject.GetElement("LordDeployed").SetActive(hidden.GetInt("lord") > 0);
        xWidget<XLordHeadIcon>("lordHead").SetSelfHead();
    }
}
