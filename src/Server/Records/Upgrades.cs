namespace Crownmere.Server;

/// <summary>
/// What older saves call or mean otherwise, one step after the other. A step on the main branch stays as it is, since saves count them.
/// </summary>
public static class Upgrades
{
    const int HighestDoor = 25;

    /// <summary>Lords of the second kingdom who once were the alliance of the third.</summary>
    static readonly string[] s_travellers = ["549", "550", "551", "552", "553"];

    /// <summary>The castles at which features once opened that have moved up since.</summary>
    static readonly (int Castle, string[] Doors)[] s_doors =
    [
        (4, ["LEAGUE", "GROWTH_FUND", "GROWTH_FUND2", "ARMS_RACE", "SCORE_SHOP", "SCORE_SHOP2", "THEME_ACTIVITY", "DICE", "Easter",
            "FESTIVAL_ACTIVITY", "FES_DAILY", "OPEN_DAY", "BAKING", "IMGRANT_DISCOUNT", "COMBINE_SERVER", "LIANLIANKAN", "PUZZLE",
            "WELFARE_BOX", "D_C", "ARMS", "PERSONAL_ACTIVITY", "STAR"]),
        (5, ["DWM", "INDIAN_ARROWHEADS", "FETTERS", "UNION_BATTLE", "PIONEER1", "PIONEER2", "SKIN", "CITY_SKIN", "WORLD_BOSS", "CARRY",
            "LUCKY", "AUTUMN_TREASURE", "BIG_LOTTO", "JUNGLE_EXPLORE", "EXPLORE", "LUCKY_GIFT", "STARGAZING", "LUCK_DRAW", "HERO_EVENT"]),
        (6, ["HERO_PASS", "NEW_HERO_PASS", "MINERAL_HIGHT", "vipPass", "PAYMENT FEEDBACK", "DECOMPOSE_SHOP", "MARCH_SKIN", "HERO_SKIN",
            "RANK_EQUIP", "WEEK_WABAO", "HERO_FIGHTER"]),
        (7, ["VARIETY", "WEEK_CALL", "SIGN_SKIN"]),
        (8, ["GLAMOUR"]),
        (9, ["JOINT_OPS1", "JOINT_OPS2"]),
        (10, ["VOTE_TIME", "B28", "GIRL_GIFT_CHOOSE", "REFINE"]),
        (12, ["GIFT_CHANGE", "GIFT_CHOOSE"]),
    ];

    public static readonly IReadOnlyList<Action<Store>> Steps =
    [
        // Friends' letters took the place of Letters of Call.
        static store => store.Change("player", static player => Replace(player, "CALL_LETTER", "SHIP")),
        // Numbers of the agenda's entries never return. Some may still wait for one that has gone, so the next one is far from it.
        static store =>
        {
            var last = store.Read("agenda").Select(static entry => long.Parse(entry.Id)).DefaultIfEmpty().Max();
            store.Change("realm", realm =>
            {
                realm.SetInt64("state.entries", last + 1000);
                return realm;
            });
        },
        static store => End(store, "AllianceLife.Plead", "CharmActions.Come", "ChatLife.Chatter", "FriendLife.Come",
            "HeroFighterActions.Come", "MarchLife.SetOut", "RallyActions.CallAgain", "RebelActions.CallForAllies", "Rivals.SetOut",
            "SiteActions.PlantNext", "Suitors.Court"),
        // The story goes on for those who had heard it to its end.
        static store => store.Change("player", static player =>
        {
            if (player.GetTree("state.task_data") is var tasks && tasks.ContainsKey("main_task") && tasks.GetString("main_task") == "")
                tasks.SetString("main_task", "MQ_8");
            return player;
        }),
        // The boxes of the day ask for twice the score.
        static store => store.Change("player", static player =>
        {
            player.SetInt("state.TaskView.score", 2 * player.GetInt("state.TaskView.score"));
            return player;
        }),
        // Many features ask for a higher castle. Whoever had one keeps it.
        static store => store.Change("player", static player =>
        {
            var castle = player.GetInt("state.maincity.building_list.1.build_lv");
            foreach (var door in s_doors.Where(step => castle >= step.Castle && castle < HighestDoor).SelectMany(static step => step.Doors))
                player.SetInt($"state.function_unlock.{door}.kept", 1);
            return player;
        }),
        static store => End(store, "MineLife.SetOut", "WonderWar.Rival"),
        // The Far Reach lives in its own kingdom. Its five lords of old found an alliance where they are.
        static store =>
        {
            store.Change("realm", static realm =>
            {
                realm.SetStringList("state.alliances", ["101", "102", "103", "104", "105", "106", "107", "108"]);
                return realm;
            });
            store.Change("alliance", static alliance => alliance.GetInt("state.s_id") == 3 ? MoveHome(alliance) : alliance);
            store.Change("kingdom", static kingdom =>
            {
                foreach (var wonder in kingdom.GetTree("state.wonders").Values.OfType<JsonTree>()
                    .Where(static wonder => wonder.GetString("gid") == "107" && s_travellers.Contains(wonder.GetString("uid"))))
                    wonder["uid"] = "701";
                return kingdom;
            });
        },
    ];

    /// <summary>Removes what neighbours had planned. They begin anew when a player comes.</summary>
    static void End(Store store, params string[] deeds) =>
        store.Change("agenda", entry => deeds.Contains(entry.GetString("state.method")) ? null : entry);

    /// <summary>Gives the third kingdom's alliance lords who live there.</summary>
    static JsonTree MoveHome(JsonTree alliance)
    {
        const int Leader = 9, Newcomer = 1;
        if (alliance.GetSubJsonTree("notes.members") is not { } members || !s_travellers.Any(members.ContainsKey))
            return alliance;
        var leads = s_travellers.Any(lord => members.GetInt(lord + ".status") == Leader);
        foreach (var lord in s_travellers)
            members.Remove(lord);
        foreach (var lord in (string[])["608", "609", "610", "611", "612", "701"])
            members[lord] = JsonTree.Create("status", leads && lord == "701" ? Leader : Newcomer, "join_time", 0L);
        return alliance;
    }

    /// <summary>Turns what a player has of one item into as many of another.</summary>
    static JsonTree Replace(JsonTree player, string item, string other)
    {
        if (player.GetSubJsonTree("state.bagView.item_list") is { } bag && bag.ContainsKey(item))
        {
            bag.AddInt64(other, bag.GetInt64(item));
            bag.Remove(item);
        }
        return player;
    }
}
