namespace Crownmere;

/// <summary>A ranking: what it is called, whom it ranks and by what.</summary>
/// <param name="Type">The number by which the server knows it.</param>
/// <param name="Tab">Where it stands among others.</param>
/// <param name="Title">A text key.</param>
/// <param name="Value">What of a row is compared.</param>
/// <param name="Rows">Who stands in them.</param>
/// <param name="Icon">"" for the one that rankings have in common.</param>
sealed record Ranking(string Type, string Tab, string Title, string Value, Ranking.Kind Rows = Ranking.Kind.Lords, string Icon = "")
{
    /// <summary>"Your place: 4", or that the player has none.</summary>
    /// <param name="place">Null as long as the server hasn't answered; 0 for none.</param>
    /// <param name="last">Places behind it read "100+".</param>
    public static string OwnPlace(int? place, int last = int.MaxValue) => place is null ? ""
        : place < 1 ? Localization.Get("no_place_yet")
        : Localization.Get("clan_function_57", place > last ? $"{last:N0}+" : $"{place:N0}");

    public enum Kind { Lords, Alliances, Kingdoms, WarringKingdoms }

    /// <summary>Rankings of an event's tasks; their rows come with them.</summary>
    public const string OfLords = "type_personal", OfAlliances = "type_union", OfKingdoms = "type_kingdom";

    public const string FriendsKills = "12";

    public const string Gear = "24";

    public const string WarPersonal = "CrossWar_3", WarAlliance = "CrossWar_5", TempleAlliances = "HolyRank_1", TempleLords = "HolyRank_2";

    const string Power = "lord_information_39", Kills = "mail_function_352", AlliancePower = "word_allianceCapability",
        AllianceKills = "mail_function_354", Campaign = "word_barrierRank";

    static readonly Ranking[] s_all =
    [
        new("1", "Local", Power, "sword", Icon: "icon_lingzhuzhanli"),
        new("2", "Local", Kills, "kill", Icon: "icon_shadipaihang"),
        new(RankingRules.Arena, "Local", "mail_function_353", "sword", Icon: "icon_jingjichangpaiming"),
        new("4", "Local", AlliancePower, "g_sword", Kind.Alliances, "icon_lianmengzhanli"),
        new("5", "Local", AllianceKills, "kill", Kind.Alliances, "icon_lianmengshadi"),
        new("13", "Local", Campaign, "pass", Icon: "icon_tongguanpaihang"),
        new("15", "Local", "word_castleRank", "lv", Icon: "icon_zhuchengdengjipaihang"),
        new("16", "Local", "list_terre_clan", "flag_num", Kind.Alliances, "icon_lianmenglingdipaihang"),
        new(RankingRules.AncientArena, "Local", "mail_function_353", "sword"),
        new("6", "World", Power, "sword", Icon: "icon_lingzhuzhanli"),
        new("7", "World", Kills, "kill", Icon: "icon_shadipaihang"),
        new("9", "World", AlliancePower, "g_sword", Kind.Alliances, "icon_lianmengzhanli"),
        new("10", "World", AllianceKills, "kill", Kind.Alliances, "icon_lianmengshadi"),
        new("14", "World", Campaign, "pass", Icon: "icon_tongguanpaihang"),
        new(Gear, "World", "eqiRang", "lv"),
        new(RankingRules.Titles, "World", "levelRank", "score"),
        new("11", "Friend", Power, "sword"),
        new(FriendsKills, "Friend", Kills, "kill"),
        new("18", "WarZone", Power, "sword", Icon: "icon_lingzhuzhanli"),
        new("19", "WarZone", Kills, "kill", Icon: "icon_shadipaihang"),
        new("20", "WarZone", AlliancePower, "g_sword", Kind.Alliances, "icon_lianmengzhanli"),
        new("21", "WarZone", AllianceKills, "kill", Kind.Alliances, "icon_lianmengshadi"),
        new("22", "WarZone", Campaign, "pass", Icon: "icon_tongguanpaihang"),
        new("CrossWar_1", "CrossWar", "word_CROSS_WAR", "num", Kind.WarringKingdoms, "icon_kuaguozhan"),
        new("CrossWar_2", "CrossWar", "crossbattle_world", "num", Kind.WarringKingdoms, "icon_shijiekuaguozhan"),
        new(WarPersonal, "CrossWar", "word_CROSS_PERSONAL", "num", Icon: "icon_danrenduizhan"),
        new("CrossWar_4", "CrossWar", "crossbattle_world_p", "num", Icon: "icon_shijiedanrenduizhan"),
        new(WarAlliance, "CrossWar", "clan_rally_rank", "num", Icon: "icon_danrenduizhan"),
        new("CrossWar_6", "CrossWar", "crossbattle_world_c", "num", Kind.Alliances, "icon_shijielianmengduizhan"),
        new("CrossWar_7", "CrossWar", "word_CROSS_UNION", "num", Kind.Alliances, "icon_lianmengduizhan"),
        new(TempleAlliances, "HolyRank", "HolyWarRank", "time", Kind.Alliances),
        new(TempleLords, "HolyRank", "HolyWarRank", "time"),
        new(RankingRules.KingdomPower, "Kingdoms", "country_power", "sword", Kind.Kingdoms, "icon_guojiazhanlipaihang"),
        new(RankingRules.AncientPoints, "Kingdoms", "ancient_pointrank", "num", Kind.Kingdoms, "icon_guojiajifenpaihang"),
        new(OfLords, "", "word_RANKING", "num"),
        new(OfAlliances, "", "word_RANKING", "num", Kind.Alliances),
        new(OfKingdoms, "", "word_RANKING", "num", Kind.Kingdoms),
    ];

    public bool IsOfWar => Tab == "CrossWar";

    public bool IsOfTemple => Tab == "HolyRank";

    public bool IsOfEvent => Tab == "";

    /// <summary>Its rows tell how far a lord has come in the campaign.</summary>
    public bool IsOfCampaign => Value == "pass";

    public bool IsOfArena => Type is RankingRules.Arena or RankingRules.AncientArena;

    /// <summary>Its rows tell since when a lord has what he is ranked by.</summary>
    public bool HasDates => IsOfCampaign || Value == "lv";

    /// <summary>Its rows show where lords and alliances come from.</summary>
    public bool HasCountries => Rows == Kind.Alliances || !IsOfArena && !HasDates && Type is not (RankingRules.Titles or FriendsKills);

    /// <summary>A click on a row leads to whoever stands there.</summary>
    public bool IsOpen => !IsOfEvent && (Rows == Kind.Lords || Rows == Kind.Alliances && !IsOfWar);

    /// <summary>What stands above the columns: the places, the names and the values.</summary>
    public (string Place, string Name, string Value) Columns => (Type == RankingRules.Titles ? "levelLevel" : "island_ranking",
        IsOfCampaign ? "task_type_1" : "word_name", IsOfEvent ? "castle_number" : Value switch
        {
            "kill" => "boss_kill",
            "flag_num" => "word_flag_clan",
            "lv" => "castle_grade",
            "score" => "levelPoint",
            "num" => "word_integral",
            "time" => "holycity_47",
            "pass" => "word_replay",
            _ => "word_fightingF",
        });

    public static Ranking Of(string type) => Array.Find(s_all, ranking => ranking.Type == type) ?? new(type, "", "word_RANKING", "");

    /// <summary>Those of a tab, the first of which shows when nothing else is asked for.</summary>
    public static List<Ranking> In(string tab) => [.. s_all.Where(ranking => tab != "" && ranking.Tab == tab)];
}
