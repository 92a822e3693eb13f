/*
 * Fills the report of a scout and the notice that somebody else's scout came. UpdateScout decides
 * whether a target was found, then ShowTarget draws its owner and ShowSections goes through the
 * sections one by one. Each section is filled first and then closed by Finish, which sets the
 * heading, hides an empty list and lays the section out; the outer grids follow after that.
 * Counts, Most and Number turn exact or estimated figures into text, and OpenStudies handles the
 * link to better scouting.
 */
namespace Crownmere;

/// <remarks>What a scout has seen, and who has sent one. What the report doesn't tell shows as "-".</remarks>
public sealed partial class UIReadBattleEmail
{
    const string Unknown = "-", StudyOfWar = "Institute_2";

    /// <summary>Goods that nobody can see from outside.</summary>
    static readonly string[] s_hidden = ["HEP", "M", "H_DUST"];

    /// <param name="date">When the scout was there.</param>
    void UpdateScout(JsonTree data, GameObject scoutInfo, int date)
    {
        // A report without "lord" means that nothing was found: the sections, the link and the
        // target are hidden and only the notice remains. ShowTarget relies on this check, since it
        // takes "lord" as present.
        var isFound = data.GetSubJsonTree("lord") is not null;
        scoutInfo.GetElement("ScoutList").SetActive(isFound);
        scoutInfo.GetElement("tip").SetActive(isFound);
        scoutInfo.GetElement("UnScoutTip").SetActive(!isFound);
        var who = scoutInfo.GetElement("LeftInfo");
        who.SetActive(isFound);
        if (isFound)
        {
            ShowTarget(who, data);
            ShowSections(scoutInfo, data, date);
            scoutInfo.GetWidget<UIGridEx>("ScoutList").ResetPositionAndAdjustParentSize();
            scoutInfo.GetWidget<Label>("tip/Label").SetText($"[u]{Localization.Get("mail_function_154")}[/u]");
            scoutInfo.GetElement("tip").SetListener(_ => OpenStudies());
        }
        // Needed in both cases, because the parts that are visible differ.
        scoutInfo.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    void ShowTarget(GameObject who, JsonTree data)
    {
        var lord = data.GetSubJsonTree("lord")!;
        // A "uidk" marks a player. Without it the place belongs to a lair or, when "lair_id" is
        // empty too, to a temple.
        if (lord.GetString("uidk").Length > 0)
            ShowLord(who, lord);
        else
        {
            var id = lord.GetString("lair_id");
            // The head is looked up in steps: the lair's hero, then the temple's, then the icon of
            // that hero. If a step finds nothing, the Guard icon is used.
            var leader = ConfigManager.GetConfig("tolvar_lair", id)?.GetString("hero_head")
                ?? ConfigManager.GetConfig("temple", lord.GetString("wonder_id"))?.GetString("hero_head");
            who.GetWidget<Label>("Name").SetText(Localization.Get(id.Length > 0 ? id : "word_temple_garde"));
            who.GetWidget<XLordHeadIcon>("LordHeadNew")
                .SetIcon(ConfigManager.GetConfig("hero", leader ?? "")?.GetString("icon") ?? Guard);
            // No player stands behind this head, so a click on it gets no handler.
            who.GetWidget<XLordHeadIcon>("LordHeadNew").SetListener(null);
        }
        // Without a "build_pos" the position is read from the lord's own tree.
        ShowPlace(who.GetWidget<Label>("Pos"), data.GetSubJsonTree("build_pos") ?? lord);
    }

    /// <summary>
    /// Sections that only have a heading get an empty list of rows, which Finish hides. RefugeInfo
    /// is "-" in every report.
    /// </summary>
    void ShowSections(GameObject at, JsonTree data, int date)
    {
        ShowResources(at, data);
        ShowSoldiers(at, "DefArmyInfo", data, "soldier");
        ShowSoldiers(at, "SupportArmyInfo", data, "help_soldier");
        ShowSoldiers(at, "GarrisonArmyInfo", data, "station_soldier");
        ShowSection(at, "TrapInfo", Counts(data, "trap"), Number(data, "trap_num_e"));
        ShowSection(at, "MassArmyInfo", [], Most(data, "mass_soldier_num"));
        ShowSection(at, "HurtSoldierNums", [], Most(data, "soldier_hurt_num"));
        ShowSection(at, "GarrisonPlayerNameInfo", [],
            data.GetString("station_lord_name") is { Length: > 0 } name ? Markup.Escape(name) : Unknown);
        // The default of -1 tells a missing wall from a broken one: 0 shows as "0", a missing
        // value as "-".
        ShowSection(at, "CastleWallInfo", [],
            data.GetInt64("wall_hp", -1) is >= 0 and var durability ? XUtil.ToFormatString(durability, 1) : Unknown);
        ShowSection(at, "RefugeInfo", [], Unknown);
        ShowSection(at, "BuildingLevelInfo",
            data.GetTree("building").GetKeys().Select(kind =>
                (Localization.Get("build_name_" + kind), BuildingStars.Steps(data.GetInt("building." + kind)))));
        ShowHeroSection(at, "DefHeroInfo", data.GetSubJsonTree("hero"), data.GetString("lord.head"));
        var garrison = data.GetSubJsonTree("station_hero");
        // If several heroes have "lord_on" set to 1, the last one counts as leader; if none has,
        // the leader is "".
        ShowHeroSection(at, "GarrisonHeroInfo", garrison, garrison?.GetKeys().FindLast(id => garrison.GetInt(id + ".lord_on") == 1) ?? "");
        // Kept at zero or above, so a clock that runs behind the report can't lengthen the
        // bonuses.
        ShowCityBuffs(at, data, Math.Max(0, Now - date));
    }

    /// <summary>What can be taken is marked.</summary>
    static void ShowResources(GameObject at, JsonTree data)
    {
        var (section, goods) = (at.GetElement("ResStatisInfo"), data.GetTree("resource"));
        // For a lair, goods and amounts come from its table row and not from the report. Ids that
        // contain one of the s_hidden parts anywhere are dropped, with upper and lower case told
        // apart.
        var lair = ConfigManager.GetConfig("tolvar_lair", data.GetString("lord.lair_id"))?.GetSubJsonTree("de_id");
        var seen = (lair ?? goods).GetKeys()
            .FindAll(static id => !Array.Exists(s_hidden, part => id.Contains(part, StringComparison.Ordinal)));
        section.GetWidget<Label>("title").SetTextKey(lair is null ? "mail_function_137" : "dungeon_function_2");
        section.GetWidget<XList>("List").Fill(seen, (row, id) =>
        {
            // The whole amount is tinted, not just the surplus, once it exceeds the warehouse
            // limit: 800 with a limit of 500 is marked, 400 isn't. Without a positive limit
            // nothing is marked.
            var (amount, limit) = ((lair ?? goods).GetInt64(id), data.GetInt64("warehouse_limit." + id));
            var text = Amount.Text(amount);
            row.GetWidget<Sprite>("icon").SetSpriteName(ConfigManager.GetConfig("item", id)?.GetString("iconName") ?? id);
            row.GetWidget<Label>("ResNum").SetText(limit > 0 && amount > limit ? $"{Tints.Strong}{text}[-]" : text);
        });
        Finish(section, seen.Count, seen.Count > 0 ? "" : Unknown);
    }

    /// <summary>
    /// Tells "none there" from "not known". If both numbers are 0 but the report has a soldier
    /// tree, exact or estimated, even an empty one, the heading is "0"; without such a tree it is
    /// "-".
    /// </summary>
    static void ShowSoldiers(GameObject at, string section, JsonTree data, string key) =>
        ShowSection(at, section, Counts(data, key),
            MostOf(data, key + "_num") is 0 && (data.ContainsKey(key) || data.ContainsKey(key + "_e"))
            ? "0" : Most(data, key + "_num"));

    /// <summary>Estimates have "_e" behind their names; what is known for sure goes before them.</summary>
    static IEnumerable<(string, string)> Counts(JsonTree data, string key) =>
        (data.GetSubJsonTree(key) ?? data.GetTree(key + "_e"))
        .Select(static kind => (SoldierName(kind.Key),
            kind.Value is null ? Unknown : XUtil.ToFormatString(Convert.ToInt64(kind.Value), 1)));

    /// <summary>
    /// Takes the larger of the exact and the estimated number, so 1000 and an estimate of 1200 give
    /// 1200. Counts works differently: there an exact tree replaces the estimates altogether.
    /// </summary>
    static long MostOf(JsonTree data, string key) => Math.Max(data.GetInt64(key), data.GetInt64(key + "_e"));

    /// <summary>
    /// Zero counts as unknown here and gives "-".
    /// </summary>
    static string Most(JsonTree data, string key) => MostOf(data, key) is > 0 and var count ? XUtil.ToFormatString(count, 1)
        : Unknown;

    /// <summary>
    /// Unlike Most, this shows zero as a number; only negative values give "-".
    /// </summary>
    static string Number(JsonTree data, string key) => data.GetInt64(key) is >= 0 and var count ? XUtil.ToFormatString(count, 1)
        : Unknown;

    /// <summary>A section of plain rows, and what stands beside its heading; without either that is "-".</summary>
    static void ShowSection(GameObject at, string name, IEnumerable<(string Name, string Value)> rows, string? number = null)
    {
        // The rows may be a lazy query, so they are built once and then used for both the fill and
        // the count. A null number picks "" or "-" by that count, whereas an empty string leaves
        // the heading blank even without rows.
        var (section, all) = (at.GetElement(name), rows.ToList());
        section.GetWidget<XList>("List").Fill(all, static (row, line) => ShowLine(row, line.Name, line.Value));
        Finish(section, all.Count, number ?? (all.Count > 0 ? "" : Unknown));
    }

    /// <summary>
    /// Null and an empty tree are treated alike: the list is hidden and the heading is "-".
    /// </summary>
    static void ShowHeroSection(GameObject at, string name, JsonTree? heroes, string leader)
    {
        var section = at.GetElement(name);
        ShowHeroes(section.GetWidget<XList>("List"), heroes, leader);
        Finish(section, heroes?.Count ?? 0, heroes is { Count: > 0 } ? "" : Unknown);
    }

    /// <summary>
    /// Call it after the list is filled. The list is shown or hidden before the layout, so that the
    /// section's size fits what is visible.
    /// </summary>
    static void Finish(GameObject section, int rows, string number)
    {
        section.GetElement("List").SetActive(rows > 0);
        section.GetWidget<Label>("num").SetText(number);
        section.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    /// <summary>The bonuses of the city, and how long they still last.</summary>
    /// <param name="passed">Seconds since the scout was there.</param>
    static void ShowCityBuffs(GameObject at, JsonTree data, int passed)
    {
        // "countdown" was measured when the scout was there, so the time since then is taken off:
        // 3600 seconds seen 600 seconds ago leave 3000. Always is passed on unchanged. What has
        // run out by now is dropped, and one id can give several rows.
        var buffs = data.GetTree("buff_time").GetKeys()
            .SelectMany(id => data.GetSubJsonTreeList("buff_time." + id)
                .Select(buff => (Id: id, Add: buff.GetFloat("add"),
                    Left: buff.GetInt("countdown") is var left && left == Always ? Always : left - passed)))
            .Where(static buff => buff.Left > 0).ToList();
        var section = at.GetElement("CastleGainInfo");
        section.GetWidget<XList>("List").Fill(buffs, static (row, buff) =>
        {
            ShowLine(row, $"{Localization.Get("buff_name_" + buff.Id)} {(buff.Add > 0 ? "+" : "")}"
                + PropertyFormatMgr.FormatPropValue(buff.Id, buff.Add), "--");
            // Bonuses without an end keep the "--" written above; the others get a running
            // countdown in that label.
            if (buff.Left != Always)
                row.GetWidget<Label>("Num").gameObject.GetOrAdd<XCountdown>().StartCountdown(buff.Left, null, true);
        });
        Finish(section, buffs.Count, buffs.Count > 0 ? "" : Unknown);
    }

    /// <summary>Leads to the studies that let scouts see more, or to the place where scholars could work.</summary>
    void OpenStudies()
    {
        // With an institute, the study list opens at StudyOfWar for that building. Without one
        // there is no place to open it for, so the player is led to where it can be built.
        if (City.GetBuildIduById(EnumBuildName.Institute) is { Length: > 0 } place)
        {
            UITechnologyTech.Show(1, StudyOfWar, ConfigManager.GetConfig("tolvar_technology", "1") ?? new(), place, "");
            return;
        }
        // The mail closes first, as the next step points at something in the city.
        ClosePost();
        City.LeadToKind(EnumBuildName.Institute, true);
    }

    /// <summary>
    /// A "spy_item" other than 0 adds a second line in another tint below the notice. If the sender
    /// is missing, ShowLord gets an empty tree.
    /// </summary>
    static void UpdateBeScout(JsonTree data, GameObject beScoutInfo, JsonTree info)
    {
        var extra = data.GetInt("spy_item") != 0 ? $"\n{Tints.Better}{Localization.Get("Maincity_361")}[-]" : "";
        beScoutInfo.GetWidget<Label>("Desc").SetText($"{Tints.Worse}{MailText.Line(info.GetSubJsonTree("preview2"))}[-]{extra}");
        ShowLord(beScoutInfo, data.GetSubJsonTree("lord") ?? new());
    }
}
