namespace Crownmere;

/// <summary>
/// The city as a map that the player drags and zooms: its land in squares, and an item for each place on which a building may
/// stand. Whenever the player's data change, the items are shown anew in the next frame.
/// </summary>
public sealed partial class XMainCityMap : XUIBehaviour
{
    public const int m_mapWidth = 3072, m_mapHeight = 2560;

    const string Buildings = "maincity.building_list";

    /// <summary>What the buildings show follows from these.</summary>
    static readonly string[] s_shown =
    [
        Buildings, "maincity.queue", "maincity.combine_diamond", "jail_num", "user_info.score", "bagView.item_list",
        "payment_first.ice_fn", "payment_first.quick_fn", "payment_first.h7_fn", "dragon",
    ];

    /// <summary>The layers of the land and of all that stands on it; set by the layout.</summary>
    GameObject m_cityBgPanel = null!, m_scenePanel = null!;

    MapScroll m_sc = null!;
    bool m_is_set_next_frame_update;

    /// <summary>Called once, when the player's data are there.</summary>
    public void Init()
    {
        m_sc = gameObject.GetOrAdd<MapScroll>();
        m_sc.Clamp = ClampScrollPosition;
        gameObject.Parent!.GetComponent<XTouchScale>()!.SetCb(new(this, zoom => Scale(zoom.GetFloat("scale"), (Vector2)zoom["center"]!)));
        CalcScreenViewFactor();
        foreach (var path in s_shown)
            Player.SetPropertyChangeEventListener(path, this, OnCityChanged);
        foreach (var name in (string[])["maincity.queue.free", "update_lottery", "soldier_square_change"])
            PlayerEvents.SetEventListener(name, this, OnCityChanged);
        Compensation.RegisterCompensation(this, OnCityChanged);
    }

    public override void OnRenderFrameUpdate()
    {
        MoveOn();
        LookAround();
    }

    /// <summary>Shows all items anew in the next frame, however often this is called until then.</summary>
    public void SetNextFrameUpdate()
    {
        if (m_is_set_next_frame_update)
            return;
        m_is_set_next_frame_update = true;
        NextFrame(_ =>
        {
            m_is_set_next_frame_update = false;
            // The player may have left in between.
            if (GlobalManager.main_actor is not null)
                LoadSceneItem(Player.GetSubJsonTree(Buildings));
        });
    }

    protected override void OnDisable()
    {
        // A frame that never comes would keep the city as it is for good.
        m_is_set_next_frame_update = false;
        EndMove();
        base.OnDisable();
    }

    void OnCityChanged(XEvent e) => SetNextFrameUpdate();
}
