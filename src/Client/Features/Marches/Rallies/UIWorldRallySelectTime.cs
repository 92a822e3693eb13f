namespace Crownmere;

/// <summary>Calls a rally: how long it gathers, whether it waits for all, and whom its leader would like to have with him.</summary>
public sealed class UIWorldRallySelectTime : XUI
{
    /// <summary>Seconds.</summary>
    int m_time;

    string m_soldiers = "";

    public UIWorldRallySelectTime() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Target => viewData!.GetSubJsonTree("data")!;

    static IEnumerable<int> Times =>
        ConfigManager.GetConfig("tolvar_aggregation") is { } times ? times.GetKeys().Select(id => times.GetInt(id)) : [];

    /// <summary>Whether the player can call a rally. If not, he is told what he lacks.</summary>
    public static bool CanCall()
    {
        var missing = !Alliance.isJoinUnion ? "rally_function_1" : !City.CheckBuilding(EnumBuildName.Mass_Hall) ? "rally_function_2" : "";
        if (missing != "")
            UIMgr.instance.ShowMessage(missing);
        return missing == "";
    }

    /// <param name="target">The cell: "k", "x" and "y", and what is known of it.</param>
    /// <param name="map_tp">What stands there.</param>
    public static void Show(JsonTree target, MAP_TP map_tp)
    {
        if (CanCall())
            UIMgr.instance.ShowUI("WorldRallySelectTimeUI", JsonTree.Create("data", target, "map_tp", (int)map_tp,
                "holder", WorldMap.HolderOf(target, map_tp)));
    }

    public override void OnStart()
    {
        xButton("SettingBtn").SetListener(_ => UIWorldRallySelectSoldierType.Show(m_soldiers, kinds => m_soldiers = kinds));
        xButton("OK").SetListener(_ => ChooseArmy());
    }

    public override void OnShow(XEvent e)
    {
        xLabel("pos").SetText(Localization.Get("Maincity_147", Target.GetInt("k"), Target.GetInt("x"), Target.GetInt("y")));
        xWidget<Switch>("SwitchOnTime").IsOn = true;
        m_soldiers = UIWorldRallySelectSoldierType.Remembered;
        m_time = Times.FirstOrDefault();
        Refresh();
    }

    protected override void Refresh() => xWidget<XList>("TimeList").Fill(Times, (row, seconds) =>
    {
        row.Name = $"{seconds}";
        row.GetWidget<Label>("Time").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, seconds));
        row.GetElement("XCheckbox").SetActive(seconds == m_time);
        row.SetListener(_ =>
        {
            m_time = seconds;
            Refresh();
        });
    });

    void ChooseArmy()
    {
        var (target, time, isOnTime, soldiers) = (Target, m_time, xWidget<Switch>("SwitchOnTime").IsOn, m_soldiers);
        var holder = viewData!.GetString("holder");
        CloseUI();
        UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_MASS_PUBLISH, target, viewData!.GetEnum<MAP_TP>("map_tp"), army =>
            WorldMap.ReqMarchOut(new(target.GetInt("k"), target.GetInt("x"), target.GetInt("y"), MARCH_TP.MARCH_TP_MASS_PUBLISH)
            {
                Formation = army, LastTime = time, OnTime = isOnTime, RecoSoldier = soldiers, Shown = holder,
            }));
    }
}
