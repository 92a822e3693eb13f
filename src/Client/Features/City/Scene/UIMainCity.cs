namespace Crownmere;

/// <summary>The city, and the ways in which the rest of the game leads the player through it.</summary>
public sealed class UIMainCity : XUI
{
    const string Name = "MainCityUI";

    /// <summary>What the player sees first: the place of the castle.</summary>
    const string StartPlace = "1";

    const string Fire = "wall_fire_tips";

    XMainCityMap m_mainCityMap = null!;

    public static void Show() => UIMgr.instance.ShowUI(Name);

    /// <summary>Brings a building into view, opening the city if need be, and then goes on.</summary>
    public static void MoveToBuildIdu(string buildIdu, Action? cb) =>
        Lead(nameof(MoveToBuildIdu), "moveToBuildIdu", JsonTree.Create("buildIdu", buildIdu, "cb", cb));

    /// <param name="x">A place of the table of places; where to put the map itself when <paramref name="world_pos"/> is set.</param>
    public static void OnScrollPos(float x, float y, bool directly, bool world_pos) =>
        Lead(nameof(OnScrollPos), "scrollTo", JsonTree.Create("x", x, "y", y, "directly", directly, "world_pos", world_pos));

    /// <summary>Shows all buildings anew, soon and only once.</summary>
    public static void SendUpdateSceneItem() => UIMgr.instance.OnEvent(Name, nameof(UpdateSceneItem));

    public override void OnStart()
    {
        // A log-out closes the tip without a word.
        UIMain.isWallTipOpening = false;
        m_mainCityMap = xWidget<XMainCityMap>("mapnode");
        m_mainCityMap.Init();
        // A new day opens plots and brings new mushrooms.
        RenewOn(UpdateSceneItem, NewDay);
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        m_mainCityMap.ScreenSizeChanged();
    }

    public override void OnShow(XEvent e)
    {
        m_mainCityMap.OpenDrag();
        UIMgr.instance.ShowUI(UIMain.Name, JsonTree.Create("in_world", false));

        if (e.ps.GetSubJsonTree("scrollTo") is { } place)
            OnScrollPos(place);
        else
            m_mainCityMap.MoveToBuildIdu(StartPlace, null, true);
        m_mainCityMap.UpdateSceneMap();
        m_mainCityMap.LoadSceneItem(Player.GetSubJsonTree("maincity.building_list"));
        if (e.ps.GetSubJsonTree("moveToBuildIdu") is { } move)
        {
            MoveToBuildIdu(move);
            // Whoever comes back here, such as from a fight, has been there.
            e.ps.Remove("moveToBuildIdu");
        }

        GuideManager.Tell("EnterCity", "true");
        Lord.CatchUpOnNews();
        UIHeroMilitaryRankUpgrade.TellNews();
        TellOfWall();
    }

    public override void OnClose(XEvent e) => m_mainCityMap.RemoveDrag();

    public override void OnEscape() => StartRoutine(UserPlatformMgr.instance.StartExitGame());

    public void MoveToBuildIdu(JsonTree data) => m_mainCityMap.MoveToBuildIdu(data.GetString("buildIdu"), data["cb"] as Action, false);

    public void MoveToBuildIduByGuide(JsonTree data) => MoveToBuildIdu(data);

    public void OnScrollPos(JsonTree data)
    {
        if (data.GetBool("world_pos"))
            m_mainCityMap.OnScrollWolrdPos(data.GetFloat("x"), data.GetFloat("y"), data.GetBool("directly"));
        else
            m_mainCityMap.OnScrollPos(data.GetInt("x"), data.GetInt("y"), data.GetBool("directly"), false);
    }

    public void UpdateSceneItem() => m_mainCityMap.SetNextFrameUpdate();

    /// <summary>Tells the open city where to go, or opens it there.</summary>
    static void Lead(string message, string argument, JsonTree where) => CityMgr.instance.DoInCity(() =>
    {
        UIMain.MakeWay();
        if (UIMgr.instance.IsUIActive(Name))
            UIMgr.instance.OnEvent(Name, message, where);
        else
            UIMgr.instance.ShowUI(Name, JsonTree.Create(argument, where));
    });

    /// <summary>Tells what happened to the wall while the player was away; one thing at a time.</summary>
    void TellOfWall()
    {
        if (Player.GetInt("wall_data.rand_city_tips") == 1)
        {
            UIMessageBox.ShowInQueue("relocate_tips_1");
            Player.SetInt("wall_data.rand_city_tips", 0, false);
        }
        else if (Player.GetInt("wall_data.fire_tips") == 1)
        {
            Player.SetInt("wall_data.fire_tips", 0, false);
            UIMain.isWallTipOpening = true;
            Player.SetInt(Fire, 1, true);
            UIMessageBox.ShowInQueue(WallState.Now.Falls ? "castleWall_tips5" : "wall_holds", OnFireRead);
        }
    }

    /// <summary>Puts out the flames on the buildings when the wall no longer burns.</summary>
    static void OnFireRead()
    {
        UIMain.isWallTipOpening = false;
        if (Player.GetInt("wall_data.wall_info.fire_end_time") - Now < 1)
            Player.SetInt(Fire, 0, true);
    }
}
