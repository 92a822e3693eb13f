/*
 * Fills the window of a city from two sources: the server's mapCityDetail, read through Owner, and
 * the map's own record of the cell, read through Cell. Show opens the window, OnStart prepares the
 * buttons, and Fill draws the lord, his titles, the castle, the buttons and the captives.
 * HasAlliance decides across these steps whether alliance names and the banner appear. Titles go
 * through Dress, which pairs an icon with the tip that explains it.
 */
namespace Crownmere;

/// <summary>A city on the world map: who lives there, and what the player may do about it.</summary>
public sealed partial class UIPlayerCastle() : UIMapCell("Container", place: "pos", mark: "BookMark", share: "Notice")
{
    /// <summary>So much larger than on the map the castle is.</summary>
    const float CastleScale = 1.36f;

    protected override MAP_TP Kind => MAP_TP.CITY;

    protected override string Subject => XPlayerName.WithTag(HasAlliance ? Owner.GetString("gSName") : "", Owner.GetString("name"));

    JsonTree Owner => data.GetTree("mapCityDetail");

    string OwnerKey => Owner.GetString("uid");

    /// <summary>
    /// Judged by the full name gFName, although the tag shown beside the lord's name is gSName.
    /// </summary>
    bool HasAlliance => Owner.GetString("gFName") != "";

    /// <param name="data">The city's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("PlayerCastleUI", data);

    public override void OnStart()
    {
        base.OnStart();
        StartButtons();
    }

    protected override void Fill()
    {
        ShowLord();
        ShowTitles();
        // The ! only quiets the compiler: ShowCastle reads the cell with no null test, so Cell
        // must be present whenever Fill runs.
        ShowCastle(Cell!);
        ShowButtons();
        ShowCaptives();
    }

    /// <summary>The castle as the map has it, with what has befallen it, and the colours under which its lord lives.</summary>
    void ShowCastle(JsonTree cell)
    {
        CastlePicture.Show(xWidget<Sprite>("CastleIcon"), xWidget<Sprite>("castleFx"), cell, Owner.GetString("castleSkin"), CastleScale);
        // Lit by info.shield alone. IsSafe also counts info.peace, so a city under a truce shows
        // no shield here and still can't be attacked.
        xSubObject("protect").SetActive(cell.GetInt("info.shield") > Now);
        XMapItem.Burn(xWidget<SpriteAnimation>("Fire"), XMapItem.CityFire(cell));
        xSubObject("banner").SetActive(HasAlliance);
        xWidget<Sprite>("banner").SetSpriteName("castle_banner" + MapRelations.OfLord(cell, out _).Picture);
        xLabel("alliance").SetText(Markup.Escape(Owner.GetString("gSName")));
    }

    void ShowLord()
    {
        var (lord, kingdom) = (Owner, Owner.GetInt("kid"));
        xWidget<XLordHeadIcon>("LordHeadNew").SetHead2(lord.GetString("head"), OwnerKey, lord.GetInt("pHead"),
            lord.GetString("headBox"), lord.GetString("lordShow"));
        xWidget<XPlayerName>("XPlayerName").SetName(lord.GetString("name"), gs_name: HasAlliance ? lord.GetString("gSName") : "");
        xLabel("VipLv").SetInt(lord.GetInt("vipLv"));
        xLabel("LordStrength").SetText($"{Localization.Get("strength")}: {XUtil.ToFormatString(lord.GetInt64("power"), 1)}");
        xLabel("Kill").SetText($"{Localization.Get("boss_kill")}: {XUtil.ToFormatString(lord.GetInt64("killNum"), 1)}");

        // The kingdom is named only for foreigners: a lord of kingdom 7 reads #7[TAG]Name, one of
        // the player's own kingdom [TAG]Name.
        var alliance = $"{(kingdom == Lord.k ? "" : $"#{kingdom}")}[{lord.GetString("gSName")}]{lord.GetString("gFName")}";
        xLabel("UnionTip").SetText(Localization.Get("teleport_function_38",
            HasAlliance ? Markup.Escape(alliance) : Localization.Get("word_notHaveing")));
        // In the ancient realm a lord from another home kingdom gets it appended, such as (#12)
        // when the player's ancientView.kid is 9.
        var home = lord.GetInt("ancientPrePosKid");
        var source = GlobalManager.IS_ANCIENT && home != Player.GetInt("ancientView.kid") ? $"(#{home})" : "";
        xLabel("KingTip").SetText(Localization.Get("teleport_function_39", $"#{kingdom}") + source);

        var title = lord.GetInt("unionTitle");
        xSubObject("union_title_icon_bg").SetActive(title >= 1);
        if (title >= 1)
            Dress("union_title_icon", "union_title_" + title, () => UITip.ShowTextTip(Alliance.GetUnionTitleNameAndBuffDes($"{title}")));
    }

    void ShowTitles()
    {
        var lord = Owner;
        var post = Owner.GetInt("guildOrder");
        var title = Owner.GetInt("titleStr");
        var holy = Owner.GetInt("ancientTitle");
        var end = Owner.GetInt("ancientTitleEndTime");
        // Arguments are worked out before ShowTitle tests isHeld, so GetUnionDutyIcon is called
        // with 0 too for a lord without a post.
        ShowTitle("UnionLeaderIcon", post != 0, ZemUnionController.GetUnionDutyIcon(post),
            () => UITip.ShowTextTip(ZemUnionController.GetUnionGradeTitleName(post)));
        ShowTitle("TitleIcon", title != 0, "kingdom_title_" + title,
            () => UITip.ShowTextTip(WorldMap.GetKingdomTitleNameAndBuffDes($"{title}") + Grant(lord)));
        // An end of zero or less counts as no end; otherwise the title shows up to and including
        // that second. The tip takes end - Now at the tap, so the time left is current.
        ShowTitle("HolyIcon", holy != 0 && (end <= 0 || end >= Now), "holy_title_" + holy, () => UITip.ShowTextTip(
            WorldMap.GetAncientTitleNameAndBuffDes($"{holy}", lord.GetInt("ancientTitleKid")) + Grant(lord),
            Localization.Get("word_validityPeriod"), end - Now));
        xWidget<UIGridEx>("ContainerTitle").Reposition();

        void ShowTitle(string slot, bool isHeld, string picture, Action tell)
        {
            xSubObject(slot).SetActive(isHeld);
            if (isHeld)
                Dress(slot, picture, tell);
        }
    }

    /// <summary>Since when he holds his title, and by whose favour.</summary>
    static string Grant(JsonTree lord)
    {
        var time = lord.GetInt("titleGrantTime");
        var name = lord.GetString("titleGrantName");
        var alliance = lord.GetString("titleGrantGroup");
        var since = time > 0 ? $"\n{Localization.Get("word_PromoteTime")}{TimeMgr.instance.GetServerDateString(time, "yyyy-MM-dd")}" : "";
        var by = name != ""
            ? $"\n{Localization.Get("word_PromoteMan")}{XPlayerName.WithTag(alliance, name)}"
            : "";
        return since + by;
    }

    /// <summary>
    /// The callers here skip it for a title that isn't held, so a hidden icon keeps its former
    /// picture and tip.
    /// </summary>
    void Dress(string icon, string picture, Action tell)
    {
        xButton(icon).SetButtonSpriteName(picture);
        xButton(icon).SetTip(tell);
    }
}
