namespace Crownmere;

/// <summary>
/// What stands on one place of the city: a building, or a plot that waits for one. The map names the item after its place and
/// hands it the building's record whenever something may have changed; the item then shows all of it anew.
/// </summary>
public abstract partial class SceneItem : XUIBehaviour
{
    /// <summary>Stands for a building where there is none.</summary>
    protected const string NoBuilding = "B0";

    /// <summary>Buildings have sounds of their own in place of the usual click.</summary>
    const string NoSound = "NULL";

    protected JsonTree? m_data;
    protected string m_build_id = NoBuilding;
    protected int m_build_lv;

    int m_depth;

    /// <summary>The building's place, a number as text.</summary>
    protected string idu => gameObject.Name;

    protected bool IsEmpty => m_build_id == NoBuilding;

    protected Sprite m_buildIcon => field ??= xWidget<Sprite>("buildIcon");

    /// <summary>The picture of the building; by kind and level unless a place always shows the same.</summary>
    protected virtual string Picture => CityBuildings.NameOf(m_build_id, m_build_lv);

    /// <summary>What must be unlocked before the building opens its doors.</summary>
    protected virtual string Feature => m_build_id;

    protected bool IsOpen => Features.CheckFeatureIsUnlock(Feature);

    /// <summary>Data of the player, and red dots, on which the look of this item depends.</summary>
    protected virtual string[] Watched => [];

    protected virtual string[] RedDots => [];

    /// <summary>Turns a place of the table, counted from the upper left corner, into one of the map, counted from its middle.</summary>
    public static Vector2 GetBuildingPosition(float cfg_x, float cfg_y) =>
        new(cfg_x - XMainCityMap.m_mapWidth / 2, XMainCityMap.m_mapHeight / 2 - cfg_y);

    public override void OnStart()
    {
        RefreshOn(Watched);
        foreach (var dot in RedDots)
            Guide.SetEventListener(dot, this, RefreshSoon);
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
    protected override void Refresh()
    {
        if (IsEmpty && Picture == NoBuilding)
            B0Build();
        else
            Build();
        ShowEffect("fire_root", Fire);
        CheckTip();
    }

    /// <summary>Shows the building.</summary>
    protected virtual void Build()
    {
        ShowPicture(Picture, OnTap);
        ShowLock(IsOpen ? null : "icon_suo", "");
    }

    /// <summary>The player has tapped the building: it comes into view and shows what it is for.</summary>
    protected virtual void OnTap()
    {
        if (IsOpen)
            UIMainCity.MoveToBuildIdu(idu, Enter);
        else
            Features.ShowUnlockTip(Feature, false);
    }

    protected virtual void Enter() { }

    protected void ShowPicture(string sprite, Action tap)
    {
        if (m_buildIcon.SpriteName != sprite)
        {
            m_buildIcon.SetSpriteNameAndAdjust(sprite);
            ShowSmoke(sprite);
        }
        m_buildIcon.SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/click_" + m_build_id, OtherManager.Voice_Building_Task);
            tap();
        }, NoSound);
    }

    protected void ShowLock(string? sprite, string text)
    {
        var sign = xSubObject("block_lock");
        sign.SetActive(sprite is not null);
        if (sprite is null)
            return;
        sign.GetComponent<Sprite>().SetSpriteNameAndAdjust(sprite);
        sign.GetWidget<Label>("lock_lv").Text = text;
    }
}
