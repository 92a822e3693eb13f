/*
 * Shows what a scout to one cell costs and how long it travels, and sends it when the button is
 * pressed. Show hands the cell's data to the window, and Target, Place and Cost read them from
 * there at each use, so they work only once the window has its data.
 */
namespace Crownmere;

/// <summary>Sends a scout to a city or an army, for gold.</summary>
public sealed class UIWorldScout : XUI
{
    public UIWorldScout() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Target => viewData!.GetSubJsonTree("data")!;

    (int K, int X, int Y) Place => (Target.GetInt("k"), Target.GetInt("x"), Target.GetInt("y"));

    /// <summary>
    /// The kind of cell decides under which key its level lies: a field's is "mapResDetail.lv", a
    /// boss's "mapBossDetail.lv", and whatever else stands there is read as a city, from
    /// "mapCityDetail.lv".
    /// </summary>
    int Cost
    {
        get
        {
            var kind = Target.GetEnum<MAP_TP>("tp");
            var detail = kind switch { MAP_TP.RES => "mapResDetail", MAP_TP.BOSS => "mapBossDetail", _ => "mapCityDetail" };
            return MarchRules.ScoutPrice(Tables, kind, Target.GetInt(detail + ".lv"));
        }
    }

    /// <param name="data">What the server says of the cell.</param>
    public static void Show(JsonTree data)
    {
        if (City.CheckMarch())
            UIMgr.instance.ShowUI("WorldScoutUI", JsonTree.Create("data", data));
        else
            UIMgr.instance.ShowMessage("Maincity_86");
    }

    public override void OnStart() => xButton("ScoutBtn").SetListener(_ => Send());

    public override void OnShow(XEvent e)
    {
        var (k, x, y) = Place;
        xLabel("pos").SetText(Localization.Get("Maincity_147", k, x, y));
        xLabel("ConsumeRes").SetText(XUtil.ToFormatString(Cost, 1));
        var seconds = WorldMap.GetMarchTime(Target.GetInt("distance"), WorldController.GetMarchSpeed(MARCH_TP.MARCH_TP_SCOUT),
            MARCH_TP.MARCH_TP_SCOUT, k, x, y);
        xLabel("ScoutTime").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, seconds));
    }

    void Send()
    {
        // Too little gold leads to the window for more of it; no march is requested and this
        // window isn't closed here, so the player can try again.
        if (!Lord.checkMoney("G", Cost, true))
        {
            UIUseResourceItems.ShowUI("G", Cost);
            return;
        }
        UIMgr.instance.PlaySound("sound/click_scout");
        WorldMap.ReqMarchOut(new(Place.K, Place.X, Place.Y, MARCH_TP.MARCH_TP_SCOUT)
        {
            Shown = WorldMap.HolderOf(Target, Target.GetEnum<MAP_TP>("tp")),
        });
        CloseUI();
    }
}
