/*
 * Shows one alliance building of the world map and keeps the window in step with the server. Show
 * opens it with the cell and the server's detail, OnStart wires the buttons and subscribes to
 * messages, and Fill draws everything from mapDetail, branching into ShowOre or ShowBuilding and
 * ending with ShowButtons. Messages count only if IsHere finds the same kingdom and coordinates.
 * They then renew the whole record, patch a few fields of it, or ask the server for a fresh one.
 * ShowDurability starts countdowns that close the window, so it must stop the old ones whenever it
 * draws again.
 */
namespace Crownmere;

/// <summary>
/// A stronghold, flag, mine or vein of ore of an alliance on the world map: whose it is, how it fares, and what the player may
/// do about it.
/// </summary>
public sealed partial class UIUnionBuildingOperation() : UIMapCell("Container", place: "pos", mark: "BookMark", share: "Notice")
{
    protected override MAP_TP Kind => viewData!.GetEnum<MAP_TP>("tp");

    protected override string Subject => XPlayerName.WithTag(mapDetail.GetString("gSName"), Localization.Get(NameKey));

    /// <summary>What the server says of the building.</summary>
    JsonTree mapDetail => data.GetTree(Kind switch
    {
        MAP_TP.RES => "mapResDetail",
        MAP_TP.GUIDE_RES => "mapGroupOreDetail",
        _ => "mapFlagDetail",
    });

    /// <summary>
    /// Found anew by "buildId" at each use. It is null when the table has no such building, so
    /// callers fall back to 0 or "".
    /// </summary>
    JsonTree? Row => ZemUnionController.GetUnionBuildingCfgById(mapDetail.GetString("buildId"));

    /// <summary>
    /// Ore comes first and has a fixed name, a flag has its own name in the ancient kingdom, and
    /// the rest take theirs from the table.
    /// </summary>
    string NameKey => Kind == MAP_TP.GUIDE_RES ? "word_clan_mine"
        : GlobalManager.IS_ANCIENT && Kind == MAP_TP.GUILD_FLAG ? "flag_expedition" : Row?.GetString("id_key") ?? "";

    FlagState State => SiteView.State(mapDetail);

    /// <summary>The player's alliance holds it.</summary>
    bool IsHeld => MapRelations.IsOwn(mapDetail.GetString("gid"));

    /// <summary>The player's alliance has set it up.</summary>
    bool IsBuilt => MapRelations.IsOwn(mapDetail.GetString("createGid"));

    /// <param name="info">The map's record of the cell.</param>
    /// <param name="detail">What the server says about it.</param>
    public static void Show(JsonTree info, JsonTree detail)
    {
        // While the player is choosing a place on the map, a building opens no window that would
        // get in the way.
        if (!UIWorldMap.IsChoosingPlace)
            UIMgr.instance.ShowUI("UnionBuildingOperationUI", JsonTree.Create("k", info.GetInt("k"), "x", info.GetInt("x"),
                "y", info.GetInt("y"),
                "tp", info.GetInt("tp"), "detail", detail));
    }

    public override void OnStart()
    {
        base.OnStart();
        WireButtons();
        var dispatch = GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()!;
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_GRID_DETAIL, this, OnGetMapGridDetail);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_QUICK_INFO, this, OnGroupBuildQuickInfo);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_BURN_QUICK_INFO, this, OnGroupBuildQuickInfo);
        // Armies that come or go, and fires, change what may be done here.
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_VIEW, this, OnView);
    }

    protected override void Fill()
    {
        ShowName("label_name", NameKey,
            Kind == MAP_TP.GUIDE_RES ? $" {BuildingStars.Level(mapDetail.GetInt("lv"))}" : "");
        var picture = xWidget<Sprite>("buildingIcon");
        // Without a row in the table the picture is looked up with p_type 0.
        picture.SetSpriteNameAndAdjust(MapMgr.instance.GetTileIdByBuildType((int)Kind, Row?.GetInt("p_type") ?? 0, 1).ToString());
        xSubObject("flag").SetActive(Kind == MAP_TP.GUILD_FLAG);
        xWidget<Sprite>("flag").SetSpriteName(mapDetail.GetString("gImg"));
        SiteStage.ComeNear(xSubObject("standing"), Kind);
        var isOre = Kind == MAP_TP.GUIDE_RES;
        xSubObject("ResMineInfo").SetActive(isOre);
        xSubObject("BuildingInfo").SetActive(!isOre);
        if (isOre)
            ShowOre();
        else
            ShowBuilding();
        ShowButtons();
    }

    void OnGetMapGridDetail(XEvent e)
    {
        // The kind must match too, since it decides under which key mapDetail looks for the
        // record.
        if (IsHere(e.ps) && e.ps.GetInt("tp") == (int)Kind)
            Renew(e.ps);
    }

    /// <summary>Somebody has hurried the builders, or fed the fire.</summary>
    void OnGroupBuildQuickInfo(XEvent e)
    {
        // Without a record there is nothing to patch, and the few fields of this message would not
        // make a whole one.
        if (!IsHere(e.ps) || mapDetail.IsEmpty())
            return;
        // Only fields that the message holds are copied. Reading an absent "hp" as a number would
        // overwrite the known value.
        foreach (var part in (string[])["hp", "buildLastTime", "burnSpeed"])
            if (e.ps.ContainsKey(part))
                mapDetail[part] = e.ps[part];
        // All is drawn again, as a new buildLastTime can also change which buttons are shown.
        Fill();
    }

    void OnView(XEvent e)
    {
        // This message isn't drawn from directly. It prompts a new request, and the
        // ACK_MAP_GRID_DETAIL that follows reaches OnGetMapGridDetail, hence the empty callback.
        if (IsHere(e.ps))
            WorldMap.ReqGetMapGridDetail(k, x, y, this, (int)Kind, static _ => { });
    }

    /// <summary>
    /// A hidden window ignores news, and all three numbers must agree, since the same x and y exist
    /// in other kingdoms.
    /// </summary>
    bool IsHere(JsonTree news) => IsActive() && (news.GetInt("k"), news.GetInt("x"), news.GetInt("y")) == (k, x, y);

    void ShowOre()
    {
        var name = XPlayerName.WithTag(mapDetail.GetString("gSName"), mapDetail.GetString("gname"));
        // An empty "gid" means that no alliance holds the ore. Otherwise the holder's name is
        // coloured by whether it is the player's own alliance.
        xLabel("Union").SetText(Localization.Get("teleport_function_38", mapDetail.GetString("gid") == ""
            ? Localization.Get("word_notHaveing")
            : $"{(IsHeld ? Tints.Better : Tints.Worse)}{name}[-]"));
        var yields = ConfigManager.GetTable("union").GetTree("ore");
        xSubObject("List").SetActive(yields.Count > 0);
        // Yield grows with the level: a table value of 100 at level 3 goes into GetYieldSpeed as
        // 300.
        xWidget<XList>("List").Fill(yields.GetKeys(), (cell, good) => cell.GetComponent<XIconCount>()!.SetIconValue(
            ZemItemController.GetItemIcon(good), ZemUnionController.GetYieldSpeed(yields.GetInt(good) * mapDetail.GetInt("lv"))));
    }

    void ShowBuilding()
    {
        var detail = mapDetail;
        xWidget<Sprite>("flagIcon").SetSpriteName(detail.GetString("gImg"));
        // The holder's name is tinted once holder and builder differ, whichever of them the player
        // belongs to. The closing "[-]" is written only if a tint was opened.
        var tint = detail.GetString("gid") == detail.GetString("createGid") ? "" : Tints.Worse;
        xLabel("BelongUnionTip")
            .SetText($"{Localization.Get("word_clan_occupy")}{tint}{Name("gKid", "gSName", "gname")}{(tint == "" ? "" : "[-]")}");
        var builder = detail.GetString("createGSName") == ""
            ? Localization.Get("word_notHaveing")
            : Name("oKid", "createGSName", "createGName");
        xLabel("UnionTip").SetText(Localization.Get("site_built_by", builder));
        // The holder's home kingdom is added only in the ancient kingdom, and only if it is known
        // and isn't the player's own source kingdom.
        xLabel("KingTip").SetText(Localization.Get("teleport_function_39", k)
            + (GlobalManager.IS_ANCIENT && detail.GetInt("gKid") is > 0 and var home && home != WorldMap.GetSourceKidInAncient()
                ? $" (#{home})" : ""));
        var (burnt, mended) = (detail.GetInt("burnNum"), detail.GetInt("fixNum"));
        xLabel("BurnNum").SetText(burnt + mended == 0 ? "" : Localization.Get("site_fires", burnt, mended));
        ShowDurability();

        // In kingdom 12 a holder from 15 gets "#15 " before the name, while one from 12, or with 0
        // for unknown, gets no number.
        string Name(string kingdom, string tag, string name) => (detail.GetInt(kingdom) is > 0 and var from && from != k
            ? $"#{from} " : "")
            + XPlayerName.WithTag(detail.GetString(tag), detail.GetString(name));
    }

    /// <summary>How it fares, and when that ends.</summary>
    void ShowDurability()
    {
        var detail = mapDetail;
        var bar = xWidget<XBurnSliderBar>("label_value");
        var time = xWidget<XCountdown>("count_down");
        var text = xLabel("label_value_text");
        var hp = detail.GetInt("hp");
        var maxHp = SiteView.MaxHp(detail);
        // What remains until clearTime; zero or less once it has passed, or if the server gave
        // none.
        var clear = detail.GetInt("clearTime") - Now;
        xLabel("label_state").SetText(Localization.Get("ask_36", SiteView.Word(detail)));
        // Fill may run again in another state, so the text and countdown of the last one are
        // cleared first. A countdown left running would close the window at the wrong time.
        text.SetText("");
        time.StopCountDown();
        xLabel("count_down").SetText("");
        var isRaised = State == FlagState.FLAG_STATE_BUILDING;
        bar.SetProgress(hp, maxHp, State switch
        {
            FlagState.FLAG_STATE_BUILDING => "image_cao_lan",
            FlagState.FLAG_STATE_FIRE => "image_cao_hong",
            FlagState.FLAG_STATE_DAMAGE => "image_cao_huang",
            _ => "image_cao_lv",
        });
        if (State == FlagState.FLAG_STATE_FIRE)
        {
            text.SetTextKey("site_burns_down");
            bar.StartBurn(detail.GetInt("burnSpeed"), hp, maxHp, null);
            // The window closes when the fire has eaten the rest. If no time is left to count, no
            // countdown is started.
            if (SiteView.BurnsFor(hp, detail) is > 0 and var seconds)
                time.StartCountdown(seconds, CloseUI);
        }
        else if (isRaised || State == FlagState.FLAG_STATE_DAMAGE && detail.GetInt("buildLastTime") > 0)
        {
            // Building always comes here, but damage only with a buildLastTime above 0, that is,
            // while it is being mended. Damage without it shows just the bar.
            SiteView.Follow(time, detail, now =>
            {
                bar.SetProgress(now, maxHp, "");
                // What isn't whole yet has no durability to tell of.
                if (isRaised)
                    bar.SetValue("");
                var work = isRaised ? "word_ConstructionProgress" : "site_mending";
                text.SetText(Localization.Get(work) + SiteView.Share(now, maxHp));
            }, CloseUI);
        }
        else if (State == FlagState.FLAG_STATE_REMOVE && clear > 0)
        {
            // Only its builders may know how long it still stands.
            text.SetText(IsBuilt ? Localization.Get("remaining_time") : "");
            // Others get the same countdown in mode NONE, so the window still closes for them when
            // the time is up.
            time.StartCountdown(clear, IsBuilt ? XCountdown.GetModeBySeconds(clear) : XCountdown.MODE.NONE, CloseUI);
        }
        // A second deadline, apart from the progress above: the holder of a building still being
        // raised sees how long is left until clearTime.
        var (isDue, deadline) = (isRaised && IsHeld && clear > 0, xWidget<XCountdown>("des"));
        xSubObject("des").SetActive(isDue);
        // Stopped even if nothing is due, so that a deadline from an earlier drawing can't close
        // the window.
        deadline.StopCountDown();
        if (!isDue)
            return;
        deadline.before_string = Localization.Get("clanBuild_tips_2");
        deadline.StartCountdown(clear, CloseUI);
    }
}
