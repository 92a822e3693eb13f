/*
 * Shows one march by its id and looks its data up anew at each use, so the screen follows what the
 * server last told. Refresh does the drawing: it runs on opening, when the bag's items change and
 * when the march queue changes, and it closes the screen once the march is no longer under way or
 * its time is up. Using an item only sends a request; the display changes when fresh data arrives.
 */
namespace Crownmere;

/// <summary>A march on its way: the player sees how long it still takes, makes it faster with items or calls it back.</summary>
public sealed class UISpeedMarch : XUI
{
    const int SpeedUps = (int)enItemType.KINGDOM_MARCH_QUICKEN;

    public UISpeedMarch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string marchId => viewData!.GetString("marchId");

    /// <summary>
    /// Null once the march is no longer known, so callers must check it.
    /// </summary>
    JsonTree? March => WorldMap.GetMyMarchData(marchId);

    /// <summary>Shows a march of the player's that is on its way; nothing for one that isn't.</summary>
    public static void Show(string marchId)
    {
        if (IsUnderWay(WorldMap.GetMyMarchData(marchId)))
            UIMgr.instance.ShowUI("SpeedMarchUI", JsonTree.Create("marchId", marchId));
    }

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("bagView.item_list");
        // WorldController fires this event after each change to its list of marches.
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, OnMarches);
        xButton("btnBack").SetListener(_ => UIMarchUseItem.Show(marchId));
        xLabel("label_target").SetListener(_ =>
        {
            // The march may have ended since the label was drawn; then the click does nothing.
            if (March is not { } march)
                return;
            CloseUI();
            UIWorldMap.ShowAndMove(march.GetInt("endPosX"), march.GetInt("endPosY"), k: march.GetInt("kid"));
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
        ItemRow.Fit(this);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Ends the countdown with the screen, as its callback is CloseUI.
        xWidget<XCountdown>("time").StopCountDown();
    }

    protected override void Refresh()
    {
        // The last test also sets left: with eTime 1000 and Now 940 it is 60, and at 1000 it is 0,
        // which closes the screen.
        if (March is not { } march || !IsUnderWay(march) || march.GetInt("eTime") - Now is not (> 0 and var left))
        {
            CloseUI();
            return;
        }
        // The bar runs over the whole march, from sTime to eTime, with left as what remains of it.
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, march.GetInt("eTime") - march.GetInt("sTime"), false);
        xWidget<XCountdown>("time").StartCountdown(left, CloseUI);
        var isBack = march.GetEnum<MarchTo>("marchTo") == MarchTo.MARCH_TO_BACK;
        xLabel("label_target").SetText(Localization.Get(isBack ? "march_from" : "march_to", TargetOf(march)));
        // A march already on its way back can't be called back, and one of type
        // MARCH_TP_MASS_PUBLISH offers no button here either.
        xSubObject("btnBack").SetActive(!isBack && march.GetEnum<MARCH_TP>("marchTp") != MARCH_TP.MARCH_TP_MASS_PUBLISH);
        ItemRow.FillList(this, ZemCityController.GetItemListByType(SpeedUps).Select(item => item.GetString("id")).Select(id => ItemRow.For(id, () => Use(id), () => Use(id))));
    }

    void OnMarches(XEvent e)
    {
        // The event can come while the screen isn't active; OnShow refreshes anyway when it opens.
        if (IsActive())
            Refresh();
    }

    void Use(string itemId)
    {
        // CanPay accepts one such item in the bag or enough diamonds for its price, and otherwise
        // shows the message itself.
        if (WorldController.CanPay(itemId))
            WorldMap.ReqMarchQuick(marchId, itemId);
    }

    /// <summary>Whom or what a march goes to, and where that is.</summary>
    static string TargetOf(JsonTree march)
    {
        // A name wins and is escaped before it goes into the label; without one, a resource point
        // is named by its id and anything else gets a general text.
        var (kind, id, name) = (march.GetEnum<MAP_TP>("mapTp"), march.GetString("mapInfoId"), march.GetString("dstName"));
        var target = name != "" ? Markup.Escape(name) : kind == MAP_TP.RES ? Localization.Get("res_point_" + id) : Localization.Get("map_type_0");
        return $"{target} ({march.GetInt("endPosX")}:{march.GetInt("endPosY")})";
    }

    /// <summary>
    /// A null march matches neither value and so counts as not under way.
    /// </summary>
    static bool IsUnderWay(JsonTree? march) => march?.GetEnum<MarchTo>("marchTo") is MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_BACK;
}
