namespace Crownmere;

/// <summary>
/// What stands on one place of the city: a building, or a plot that waits for one. The map names the item after its place and
/// hands it the building's record whenever something may have changed; the item then shows all of it anew.
/// </summary>
public abstract partial class SceneItem : XUIBehaviour
{
    /// <summary>Stands for a building where there is none.</summary>
    protected const string NoBuilding = "B0";

    const int LastPlainLevel = 30;
    const int StarLevels = 10;
    const int FirstStarTip = 40;

    protected JsonTree? m_data;
    protected string m_build_id = NoBuilding;
    protected int m_build_lv;

    int m_depth;

    /// <summary>The building's place, a number as text.</summary>
    protected string idu => gameObject.Name;

    protected bool IsEmpty => m_build_id == NoBuilding;

    protected Sprite m_buildIcon => field ??= gameObject.Find("buildIcon")!.GetComponent<Sprite>()!;

    /// <summary>The picture of the building; by kind and level unless a place always shows the same.</summary>
    protected virtual string Picture => CityBuildings.NameOf(m_build_id, m_build_lv);

    /// <summary>Data of the player, and red dots, on which the look of this item depends.</summary>
    protected virtual string[] Watched => [];

    protected virtual string[] RedDots => [];

    protected static GameObject Actor => GlobalManager.main_actor;

    protected static ZemCityController m_zemCityCtrl => Actor.GetZemCityController();

    protected static PropController m_propCtrl => Actor.GetPropController();

    protected static GuideController m_guideCtrl => Actor.GetGuideController();

    protected static FeatureController Features => Actor.GetFeatureController();

    protected static int Now => TimeMgr.instance.GetTimeStamp();

    /// <summary>Turns a place of the table of places, counted from the upper left corner, into one of the map, counted from its middle.</summary>
    public static Vector2 GetBuildingPosition(float cfg_x, float cfg_y) =>
        new(cfg_x - XMainCityMap.m_mapWidth / 2, XMainCityMap.m_mapHeight / 2 - cfg_y);

    public override void OnStart()
    {
        base.OnStart();
        foreach (var path in Watched)
            m_propCtrl.SetPropertyChangeEventListener(path, this, OnNews);
        foreach (var dot in RedDots)
            m_guideCtrl.SetEventListener(dot, this, OnNews);
    }

    public void SetPos(float x, float y) => gameObject.LocalPosition = new(GetBuildingPosition(x, y), 0);

    /// <summary>Puts all parts of the item so much further to the front.</summary>
    public void SetDepth(int d)
    {
        if (d != m_depth)
            Widget.ShiftDepths(gameObject, d - m_depth);
        m_depth = d;
    }

    /// <param name="data">The building's record; null for a free place.</param>
    public void SetBuild(JsonTree? data)
    {
        m_data = data;
        m_build_id = data?.GetString("build_id") ?? NoBuilding;
        m_build_lv = data?.GetInt("build_lv") ?? 0;
        Refresh();
    }

    /// <summary>Shows the whole state.</summary>
    protected virtual void Refresh()
    {
        if (IsEmpty && Picture == NoBuilding)
            B0Build();
        else
            Build();
        CheckBuildFire();
        CheckTip();
    }

    /// <summary>Shows the building.</summary>
    protected virtual void Build()
    {
        ShowPicture(Picture, OnTap);
        ShowLock(Features.CheckFeatureIsUnlock(m_build_id) ? null : "icon_suo", "");
        ResourcesCondition();
    }

    /// <summary>The player has tapped the building.</summary>
    protected virtual void OnTap() => ShowMenuBtn();

    protected void ShowPicture(string sprite, Action tap)
    {
        if (m_buildIcon.SpriteName != sprite)
        {
            m_buildIcon.SetSpriteNameAndAdjust(sprite);
            ShowSmoke(sprite);
        }
        Listener.Get(m_buildIcon.gameObject).Click = _ => tap();
    }

    protected void ShowLock(string? sprite, string text)
    {
        var sign = xSubObject("block_lock")!;
        sign.SetActive(sprite is not null);
        if (sprite is null)
            return;
        sign.GetComponent<Sprite>().SetSpriteNameAndAdjust(sprite);
        sign.Find("lock_lv")!.GetComponent<Label>()!.Text = text;
    }

    /// <summary>Shows the level on a sign, with an arrow when the building can be raised: a pale one while only goods are missing.</summary>
    protected void ResourcesCondition()
    {
        var isShown = IsSignShown && Features.CheckFeatureIsUnlock(m_build_id)
            && ZemCityController.GetBuildingCfg(m_build_id, m_build_lv)?.GetInt("upgrade") > 0;
        var sign = xSubObject("level_tip")!;
        sign.SetActive(isShown);
        if (!isShown)
            return;
        var tip = m_data?.GetInt("tips") ?? 0;
        var (plate, level) = m_build_lv <= LastPlainLevel ? ("image_diaopai", m_build_lv)
            : ("image_diaopaixing", tip > 0 ? (tip - FirstStarTip) / StarLevels : (m_build_lv - LastPlainLevel) / StarLevels);
        sign.Find("level_bg")!.GetComponent<Sprite>()!.SpriteName = plate;
        sign.Find("level")!.GetComponent<Label>().SetInt(level);

        var next = ZemCityController.GetBuildingCfg(m_build_id, m_build_lv + 1);
        var canRise = next is not null && m_zemCityCtrl.CheckLordLvCondition(next, out _) && m_zemCityCtrl.CheckBuildCondition(next, out _);
        var arrow = sign.Find("level_up")!;
        arrow.SetActive(canRise);
        if (canRise)
            arrow.GetComponent<Sprite>()!.SpriteName =
                m_zemCityCtrl.CheckItemConditon(next!, out _) && m_zemCityCtrl.CheckResConditon(next!, out _) ? "diaopaijiantou" : "diaopaijiantou_huang";
    }

    /// <summary>The sign gives way to what the building is doing.</summary>
    protected virtual bool IsSignShown => true;

    // Several changes of a frame are one for the eye.
    void OnNews(XEvent e) => NextFrameOnce("Refresh", _ => Refresh());
}
