namespace Crownmere;

/// <summary>
/// The main screen, which lies over the city and over the world: the lord and his goods, a button for each feature, all work
/// that is under way, and the bar at the foot. It opens anew with each of these views.
/// </summary>
public sealed partial class UIMain : XUI
{
    public const string Name = "UIMainUI";

    // The values of m_uiState, and of "type_mobile" in the table of features.
    const int CityView = 1, LevelView = 2, WorldView = 3;

    const float FadeSeconds = 0.3f, AtOnce = 0.01f;

    /// <summary>What hides while the player drags the map.</summary>
    static readonly string[] s_areas = ["TopArea", "LeftBox", "chat_area", "queue", "MainUIButtom", "LoverTips", "RevivalTips", "CureTips"];

    int m_uiState = CityView;

    /// <summary>Whether the world map, a map of levels or the city lies behind the main screen.</summary>
    public static bool inWorld { get; private set; }

    public static bool inLevel { get; private set; }

    public static bool inCity { get; private set; }

    /// <summary>Where gains fly to.</summary>
    public static GameObject? resBar { get; private set; }

    public static GameObject? bottomList { get; private set; }

    XMainUIButtom xMainUIButtom => Part<XMainUIButtom>("MainUIButtom");

    /// <summary>Where the lord's head stands.</summary>
    public Vector3 GetLordIconPos() => xSubObject("LordIcon").Position;

    /// <summary>Leaves the world map; does nothing elsewhere.</summary>
    public static void GoMainCity()
    {
        if (!inWorld)
            return;
        inWorld = false;
        UIMainCity.Show();
    }

    /// <summary>The music of the city or, over the world map, that of the world.</summary>
    public static void PlayMusic() =>
        GlobalManager.PlayBackGroundMusic(ConfigManager.misc.GetString(inWorld ? "bgm_world" : "bgm_main"));

    public override void OnStart()
    {
        (resBar, bottomList) = (xSubObject("Resources"), xSubObject("bottomList"));
        InitListeners();
        m_waitInterval = 6;
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        // After a battle the pop-up from which it began may be there first.
        UIMgr.instance.BringPopupsFront(this);
        var wasInWorld = inWorld;
        (inWorld, inLevel) = (e.ps.GetBool("in_world"), e.ps.GetBool("in_level"));
        m_uiState = inWorld ? WorldView : inLevel ? LevelView : CityView;
        inCity = m_uiState == CityView;
        if (wasInWorld && !inWorld)
            PlayMusic();
        xSubObject("tcpStatus").SetActive(inWorld);
        m_openDrawer = false;
        ShowQueueList(City.castleLevel > 1);
        UpdateUI();
        if (UIHorseRaceLamp.HasNotices)
            UIMgr.instance.ShowHorseRaceLamp(null);
        Calendar.MineWarShowMiningAreaReadyPlay();
    }

    public override void OnClose(XEvent e) => Fade(1, AtOnce);

    /// <summary>Back from the drawer to the screen, from the world to the city, and from the city out of the game.</summary>
    public override void OnEscape()
    {
        if (m_openDrawer)
            OpenDrawer(false);
        else if (m_uiState != CityView)
            UICloudLoading.Show(true, static _ => UIMainCity.Show());
        else
            GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartExitGame());
    }

    public void OpereateMainUI(bool isShow) => Fade(isShow ? 1 : 0, FadeSeconds); // sic

    /// <summary>A part of the screen, also while a map has it hidden.</summary>
    T Part<T>(string name) where T : class => xSubObject(name).GetComponentInChildren<T>(inactiveToo: true)!;

    void ShowOrHideUI(XEvent e) => OpereateMainUI(e.ps.GetBool("isShow"));

    /// <summary>Hides whole sides of the screen while a map needs the room.</summary>
    void OnUpdateMainUIViewState(XEvent e)
    {
        foreach (var (side, areas) in (ReadOnlySpan<(string, string[])>)
            [("left", ["queue", "LeftBox"]), ("right", ["rightLedge"]), ("top", ["TopArea", "TopBox"]),
                ("bottom", ["MainUIButtom", "chat_area", "TipsList"])])
        {
            foreach (var area in areas)
                xSubObject(area).SetActive(e.ps.GetBool(side, true));
        }
        MarkStale(Shown.Everything);
    }

    void Fade(float alpha, float seconds)
    {
        foreach (var area in s_areas)
        {
            if (Elements.Find(gameObject, area) is { } found)
                TweenAlpha.Begin(found, seconds, alpha);
        }
    }
}
