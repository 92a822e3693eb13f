/*
 * Fills one row of the alliance's building list from an entry that may hold a configuration record
 * (cfg_data), a standing building (server_data), or both. Show stores the entry first; the
 * properties read it anew at each use and so decide title, picture, buttons and listeners. Clicks
 * lead to the place on the map, to building or deleting, or to an explanation. Several listeners
 * read the stored entry when they are clicked, so the cell must be filled through Show before
 * anything else is used.
 */
namespace Crownmere;

/// <summary>A building of the alliance in its list, or one that it could set up.</summary>
public sealed class XUnionBuildingCell : XUIBehaviour
{
    const string Elsewhere = "Maincity_305", OnlyOfficers = "msg_leaderNofficer_only";

    JsonTree m_entry = JsonTree.Empty;
    MAP_TP m_type;

    JsonTree? Kind => m_entry.GetSubJsonTree("cfg_data");

    /// <summary>What stands on the map; null for one that doesn't.</summary>
    JsonTree? Site => m_entry.GetSubJsonTree("server_data");

    /// <summary>
    /// Empty for an entry without a configuration record, which Title then names as a mine.
    /// </summary>
    string Id => Kind?.GetString("id") ?? "";

    bool CanBuild => m_entry.GetBool("isBuildTag");

    /// <summary>
    /// Only an isUnlock that is present and false locks the building; an entry without that key
    /// counts as unlocked.
    /// </summary>
    bool IsLocked => Kind is not null && m_entry.ContainsKey("isUnlock") && !m_entry.GetBool("isUnlock");

    public void Show(MAP_TP type, JsonTree entry)
    {
        (m_type, m_entry) = (type, entry);
        // A standing building is named after its place, such as 120_45 for x 120 and y 45, and an
        // unbuilt one after its id.
        gameObject.Name = Site is null ? Id : $"{Site.GetInt("x")}_{Site.GetInt("y")}";
        var canDelete = entry.GetBool("isDeleteTag");
        xLabel("label_title").SetText(Title(canDelete));
        ShowPicture(canDelete);
        xSubObject("btn_unlock").SetActive(IsLocked);
        xSubObject("btn_unlock").SetListener(_ => TellNeeds());
        // One button serves for building and deleting. When both tags are set, building wins in
        // the text as well as in the listener, so the two conditions must stay alike.
        xSubObject("btn_build").SetActive(!IsLocked && (CanBuild || canDelete));
        xButton("btn_build").SetTextKey(CanBuild ? "castle_construction" : "word_delete_onfkey");
        xSubObject("btn_build").SetListener(_ => (CanBuild ? (Action)Build : Delete)());
        xLabel("label_des2").SetText(Site is null && m_type == MAP_TP.RES && !IsLocked
            && Alliance.CheckUnionBuildingCanBuild(Id) == 2
            ? Localization.Get("clanBuild_tips_1") : "");
        ShowSite();
    }

    /// <summary>
    /// The delete tag comes before the record's name. An entry with neither is titled as a mine
    /// with its level, taken as 0 without a site.
    /// </summary>
    string Title(bool canDelete) => canDelete ? Localization.Get("word_delete_flag")
        : Kind is not null ? ZemUnionController.GetUnionBuildingName(Id)
        : $"{Localization.Get("word_clan_mine")} {BuildingStars.Level(Site?.GetInt("lv") ?? 0)}";

    void ShowPicture(bool canDelete)
    {
        var tile = MapMgr.instance.GetTileIdByBuildType((int)m_type, Kind?.GetInt("p_type") ?? 0, 1);
        var picture = xWidget<Sprite>("picture");
        // An unbuilt flag takes its icon from the record, so such an entry must carry cfg_data;
        // the others show their map tile.
        picture.SetSpriteName(canDelete ? "icon_FlagRemove@Blood"
            : m_type == MAP_TP.GUILD_FLAG && Site is null ? Kind!.GetString("icon") : tile.ToString());
        xSubObject("banner").SetActive(m_type == MAP_TP.GUILD_FLAG && Site is not null);
        xWidget<Sprite>("banner").SetSpriteName(Alliance.gImg);
        // Grey if locked, or if the building stands, is cut off and isn't a base.
        picture.SetGrey(IsLocked || Site is not null && SiteView.IsCutOff(Site) && m_type != MAP_TP.GUILD_BASE);
    }

    void ShowSite()
    {
        var (k, x, y) = (Site?.GetInt("k") ?? 0, Site?.GetInt("x") ?? 0, Site?.GetInt("y") ?? 0);
        // A single zero among the three is enough to count as having no place, as with x 0 and y
        // 45.
        var isThere = k != 0 && x != 0 && y != 0;
        xLabel("label_pos").SetText(Site is null ? "" : $"X:{x} Y:{y}");
        // The first that fits wins: go there, tell what a locked building needs, build, or explain
        // the kind.
        Action go = isThere ? () => UIUnionBuilding.GoTo(x, y, k) : IsLocked ? TellNeeds : CanBuild ? Build : () =>
            SiteView.Explain(m_type);
        xSubObject("icon").SetListener(_ => go());
        xSubObject("icon_building").SetActive(Site is not null && SiteView.State(Site) == FlagState.FLAG_STATE_BUILDING
            && Site.GetInt("showPlus") != 1);
        // Help relies on Site being present, which holds because isThere can't be true without it.
        xSubObject("icon_building").SetListener(isThere ? _ => Help(k, x, y) : null);
        xLabel("label_state").SetText(Site is null || m_type == MAP_TP.GUIDE_RES ? "" : SiteView.Word(Site));
        xLabel("label_pro").SetText(Site is null || m_type == MAP_TP.GUIDE_RES ? "" : Progress(Site));
    }

    /// <summary>
    /// Buildings that can be collected from show marginNum instead of durability; at 0 or below,
    /// the text msg_charge_max takes its place.
    /// </summary>
    static string Progress(JsonTree site)
    {
        var state = SiteView.State(site);
        var share = SiteView.Share(site.GetInt("hp"), site.GetInt("maxHp"));
        return state switch
        {
            FlagState.FLAG_STATE_BUILDING => $"{Localization.Get("word_schedule")}: {share}",
            FlagState.FLAG_STATE_NORMAL => $"{Localization.Get("word_durability")}: {Tints.Better}{share}[-]",
            FlagState.FLAG_STATE_FIRE or FlagState.FLAG_STATE_DAMAGE =>
                $"{Localization.Get("word_durability")}: {Tints.Worse}{share}[-]",
            FlagState.FLAG_STATE_INVALID => $"{Localization.Get("word_durability")}: {share}",
            FlagState.FLAG_STATE_CAN_COLLECT or FlagState.FLAG_STATE_COLLECTING => Localization.Get("word_allowance")
                + (site.GetInt("marginNum") is > 0 and var left ? XUtil.ToFormatString(left, 1)
                    : Localization.Get("msg_charge_max")),
            _ => "",
        };
    }

    void TellNeeds() => UIMgr.instance.ShowMessageBox(
        Alliance.GetUnionBuildingUnlockTips(Id, ""), MessageBoxMode.CUSTOM_CLOSE, ["word_ok"], tip: "word_unlockCondition");

    /// <summary>An officer chooses a place on the map.</summary>
    void Build()
    {
        // The order decides which single refusal the player reads: place, then rank, then the
        // limit on flags. With the map already open, -1 and -1 are passed for the place, otherwise
        // the player's own position.
        if (WorldMap.IsAbroad || CrossWar.IsJoinCrossWar())
            UIMgr.instance.ShowMessage(Elsewhere, true);
        else if (!Alliance.IsR4R5)
            UIMgr.instance.ShowMessage(OnlyOfficers);
        else if (Id == AllianceRules.Flag && Alliance.GetFlagNums() >= ZemUnionController.GetCanBuildUnionFlagMaxNums())
            UIMgr.instance.ShowMessage("notice_flagclan_max");
        else if (UIMgr.instance.IsUIActive("WorldMapUI"))
            UIUnionBuilding.GoTo(-1, -1, buildId: Id);
        else
            UIUnionBuilding.GoTo(Player.GetInt("x"), Player.GetInt("y"), buildId: Id);
    }

    static void Delete()
    {
        // Show doesn't look at the rank when it offers the button, so it is checked here at the
        // click.
        if (Alliance.IsR4R5)
            UIDeleteUnionFlag.Show();
        else
            UIMgr.instance.ShowMessage(OnlyOfficers);
    }

    /// <summary>Shows who raises the building.</summary>
    void Help(int k, int x, int y)
    {
        if (CrossWar.IsJoinCrossWar())
        {
            UIMgr.instance.ShowMessage(Elsewhere, true);
            return;
        }
        if (k != Lord.k)
        {
            UIMgr.instance.ShowMessage("msg_map1_ac");
            return;
        }
        // The map moves only if the player is already in the world view; the building's window
        // opens either way.
        if (UIMain.inWorld)
            UIWorldMap.ShowAndMove(x, y, k: k);
        UIUnionBuildingBuild.ShowKXY((int)m_type, Site!.GetString("buildId"), k, x, y);
        UIUnionBuilding.Leave();
    }
}
