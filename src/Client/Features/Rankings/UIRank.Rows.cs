/*
 * Fills the rows of the scrolling list. ShowRow is the callback that OnStart registers; it takes
 * the entry of m_rows at the row's index, sets what all rankings share, and leaves the rest to
 * ShowLord, ShowAlliance or ShowKingdom. These fill in the name and return the lines below it,
 * while ValueOf gives the number on the right. What shows depends throughout on m_ranking.
 */
namespace Crownmere;

/// <remarks>The rows: what each kind of ranking tells of a lord, an alliance or a kingdom.</remarks>
public sealed partial class UIRank
{
    /// <summary>
    /// ShowRanking replaces it and then resizes the list to its count. The two must stay equal, as
    /// ShowRow uses the list's index here unchecked.
    /// </summary>
    List<JsonTree> m_rows = [];

    void ShowRow(int i, GameObject row, bool isPlaceholder)
    {
        // A placeholder has no entry to read, so this comes before m_rows is touched.
        if (isPlaceholder)
            return;
        var info = m_rows[i];
        ShowPlace(row, info);
        row.GetElement("LordHeadNew").SetActive(m_ranking.Rows is Ranking.Kind.Lords or Ranking.Kind.Alliances);
        row.GetElement("Icon_kingdom").SetActive(m_ranking.Rows == Ranking.Kind.WarringKingdoms);
        if (m_ranking.Rows == Ranking.Kind.WarringKingdoms)
            row.GetWidget<Sprite>("Icon_kingdom").SetSpriteName("crest_" + info.GetString("kid"));
        RankEntry.ShowCountry(row, m_ranking.HasCountries ? info : JsonTree.Empty);
        // Has to come before the switch below, since ShowAlliance turns the click off again for an
        // alliance without a name.
        row.GetElement("btn_click").SetActive(m_ranking.IsOpen);
        row.GetElement("DetailBtn").SetActive(m_ranking.IsOfCampaign);
        row.GetElement("DetailBtn").SetListener(static _ => UIMgr.instance.ShowMessage("Maincity_not_open"));

        // Alliances use the second line only. The last case takes both kinds of kingdoms.
        var (first, second) = m_ranking.Rows switch
        {
            Ranking.Kind.Lords => ShowLord(row, info),
            Ranking.Kind.Alliances => ("", ShowAlliance(row, info)),
            _ => ShowKingdom(row, info),
        };
        Write(row, "Info1", first);
        Write(row, "Info2", second);
        Write(row, "Info3", ValueOf(info));
        Write(row, "Info4", m_ranking.Type != Ranking.Gear ? ""
            : ZemItemController.GetItemName(info.GetString("equip_id")));
        // Comes after the writing, which hides empty lines, so that the grids are laid out with
        // the lines that remain.
        row.GetWidget<UIGridEx>("Names").Reposition();
        row.GetWidget<UIGridEx>("Values").Reposition();
    }

    /// <summary>
    /// An empty text hides its line altogether, so callers pass "" for what a ranking doesn't tell.
    /// </summary>
    static void Write(GameObject row, string line, string text)
    {
        row.GetWidget<Label>(line).SetText(text);
        row.GetElement(line).SetActive(text != "");
    }

    void ShowPlace(GameObject row, JsonTree info)
    {
        var (place, isOfTitles) = (info.GetInt("rank"), m_ranking.Type == RankingRules.Titles);
        // Rankings of titles ask for an icon at every place, not just the first three. The title's
        // own icon then replaces the medal, so it has to be set afterwards.
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", place, place < 4 || isOfTitles, $"{place}");
        if (isOfTitles)
            row.GetWidget<Sprite>("RankNoIcon").SetSpriteName(AdvancedArenaController.GetTitleIcon(info.GetInt("score")));
        row.GetElement("Own").SetActive(place == m_rankData.GetInt("my_rank"));
    }

    /// <returns>What stands below the name, in two lines.</returns>
    (string First, string Second) ShowLord(GameObject row, JsonTree info)
    {
        RankEntry.ShowFace(row, info);
        RankEntry.ShowName(row, info);
        row.GetElement("btn_click").SetListener(_ => RankEntry.Visit(info));
        // Arenas leave the line empty, the campaign tells the chapter, and the others name the
        // alliance.
        var line = m_ranking.IsOfArena ? "" : m_ranking.IsOfCampaign
            ? $"{Localization.Get("word_ChapterDetail")}: {info.GetString("pass")}" : RankEntry.AllianceLineOf(info);
        return (line, m_ranking.HasDates ? $"{TimeMgr.instance.UnixTimeStampToDateTime(info.GetInt64("time")):d}" : "");
    }

    /// <returns>What stands below the name.</returns>
    string ShowAlliance(GameObject row, JsonTree info)
    {
        var (name, leader) = (RankEntry.AllianceOf(info), info.GetString("cu_name"));
        RankEntry.ShowPicture(row, info.GetString("g_img"), info.GetString("headBox"));
        row.GetElement("btn_click").SetListener(_ => UIOthersStrongestUnion.Show(info.GetString("gid"), false, false));
        // In a temple's ranking an empty name means that the alliance has been disbanded: tag and
        // country go, and a notice takes the leader's line. Elsewhere a nameless row only loses
        // its click.
        var isGone = m_ranking.IsOfTemple && name == "";
        row.GetWidget<XPlayerName>("XPlayerName").SetName(name, gs_name: isGone ? "" : RankEntry.TagOf(info),
            k: info.GetString("gKid") == "" ? 0 : RankEntry.ForeignKingdomOf(info, "gKid"));
        if (name == "")
            row.GetElement("btn_click").SetActive(false);
        if (isGone)
            row.GetElement("UnionCountry").SetActive(false);
        // The leader's name is escaped, so that characters in it aren't read as markup.
        return isGone ? Localization.Get("allianceDis") : leader == "" ? ""
            : Localization.Get("clan_function_2", Markup.Escape(RankEntry.KingdomMark(info.GetInt("kid")) + leader));
    }

    (string First, string Second) ShowKingdom(GameObject row, JsonTree info)
    {
        // Kingdom 2 reads "#2" in a war's ranking and "2" in others. Only a war tells of the
        // alliance and the king.
        var isAtWar = m_ranking.Rows == Ranking.Kind.WarringKingdoms;
        row.GetWidget<XPlayerName>("XPlayerName").SetName((isAtWar ? "#" : "") + info.GetString("kid"));
        return !isAtWar ? ("", "") : (Told("Maincity_291", RankEntry.AllianceOf(info)), Told("Maincity_293", info.GetString("k_uname")));

        // A kingdom may have no king yet.
        static string Told(string what, string who) => who == "" ? "" : $"{Localization.Get(what)} {Markup.Escape(who)}";
    }

    /// <summary>
    /// The campaign's value is empty here because ShowLord already writes it below the name. Castle
    /// levels go through BuildingStars, levels of gear stay as sent. In a temple only the first
    /// place can read as held for good; the others show a duration. Any other value is itself the
    /// key of the number, as "kill" is.
    /// </summary>
    string ValueOf(JsonTree info) => m_ranking.Value switch
    {
        "pass" => "",
        "lv" => m_ranking.Type == Ranking.Gear ? info.GetString("lv") : BuildingStars.Steps(info.GetInt("lv")),
        "time" => info.GetInt("rank") == 1 && info.GetInt("hold_type") == WonderRules.HeldForGood ? Localization.Get("alwaysOwn")
            : XCountdown.GetTimeString(XCountdown.MODE.H_M_S, info.GetInt("time")),
        var value => XUtil.ToFormatString(info.GetInt64(value), 1),
    };
}
