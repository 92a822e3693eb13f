namespace Crownmere.Server;

/// <summary>
/// What older saves call or mean otherwise, one step after the other. A step on the main branch stays as it is, since saves count them.
/// </summary>
public static class Upgrades
{
    const int HighestDoor = 25;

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
            var tasks = player.GetTree("state.task_data");
            if (tasks.ContainsKey("main_task") && tasks.GetString("main_task") == "")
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
        static store => SendHome(store, "107", "110"),
        // An awakening counted for more power than its hero had from it. Those who are awake keep what they were worth.
        static store => store.Change("player", static player =>
        {
            foreach (var hero in player.GetTree("state.heroView.had").Values.OfType<JsonTree>())
                if (hero.GetInt("awake_lv") is > 0 and var level)
                    hero.SetInt(HeroActions.KeptPower, 250 * level * level);
            return player;
        }),
        // Armies know who receives them where they go.
        static store => store.Change("march", static march =>
        {
            march.SetString("state.target", TargetOf(march.GetTree("state")));
            return march;
        }),
        Promises.Keep,
        // The report of the field hospital has become one of the church.
        static store => store.Change("mail", static box =>
        {
            foreach (var mail in box.GetTree("state").Values.OfType<JsonTree>()
                .Where(static mail => mail.GetString("content") == "report_wounded_text"))
                mail.Merge(JsonTree.Create("preview1", MailActions.Line("report_souls_title"),
                    "preview2", MailActions.Line("report_souls_line"), "content", "report_souls_text"));
            return box;
        }),
        Promises.KeepPasses,
        // No page takes vouchers. Red diamonds buy the same packs, for as many.
        static store => store.Change("player", static player =>
        {
            if (player.GetSubJsonTree("state.user_info.score") is { } purse && purse.GetInt64("CCP") is > 0 and var vouchers)
            {
                purse.AddInt64("D_R", vouchers);
                purse["CCP"] = 0;
            }
            return player;
        }),
        // Experience that only comes with fights lay in bags, good for nothing. Heroes can read these books.
        static store =>
        {
            store.Change("player", static player => Replace(player, "EXP_H", "LORE2"));
            store.Change("mail", static mails =>
            {
                foreach (var (_, mail) in mails.GetTree("state").Rows)
                    Swap(mail.GetSubJsonTree("reward"), "EXP_H", "LORE2");
                return mails;
            });
        },
        // Their leader had been away for long. They have a new one since, and still asked for the old one.
        static store => store.Change("alliance", static alliance =>
        {
            var state = alliance.GetTree("state");
            state["inner_message"] = state.GetString("inner_message") switch
            {
                "Has anybody seen our leader?" => "Whoever wakes first lights the fire.",
                "Hat jemand unseren Anführer gesehen?" => "Wer zuerst aufwacht, macht Feuer.",
                var message => message,
            };
            return alliance;
        }),
        // Armies that gather are looked after by what sends them home.
        static store => End(store, "GatherActions.GoOn"),
        // Some dates lay under keys with dots in them, which hide the places that these name.
        static store => store.Change("player", static player =>
        {
            foreach (var part in (string[])["state", "notes"])
            {
                var whole = new JsonTree();
                whole.Merge(player.GetTree(part));
                player[part] = whole;
            }
            return player;
        }),
        // Whoever loses his alliance keeps his share for some time, and nothing is paid ahead any more. What was isn't his share.
        static store => store.Change("player", static player =>
        {
            foreach (var gid in player.GetTree("notes.dismissed").GetKeys().FindAll(static key => int.TryParse(key, out _)))
            {
                var parted = player.GetInt64($"notes.dismissed.{gid}");
                player.SetSubJsonTree($"notes.fought.{gid}", JsonTree.Create("since", parted, "left", parted, "until", parted + Span.Day));
            }
            player.Remove("notes.dismissed");
            foreach (var (what, prize) in player.GetTree("notes.promised").Rows.ToList())
                if (prize.ContainsKey("sent"))
                    player.Remove($"notes.promised.{what}");
            return player;
        }),
        // What a lord does in a season stands in its book, and what he does for his allies in theirs.
        static store => store.Change("player", static player =>
        {
            // The book of who was paid is kept as long as a friend wasn't.
            var books = player.GetTree("notes.events_paid.ANCIENT").Values.Append(player.GetSubJsonTree("notes.events.ANCIENT"));
            if (player.GetSubJsonTree("notes.merit") is { } merit)
                foreach (var book in books.OfType<JsonTree>().Where(book => book.GetInt("round", -1) == merit.GetInt("season")))
                    book["merit"] = merit["num"];
            player.Remove("notes.merit");
            player.Remove("notes.battle_season");
            return player;
        }),
    ];

    static string TargetOf(JsonTree march) => ((MAP_TP)march.GetInt("mapTp"), march.GetString("mapInfoId")) switch
    {
        (MAP_TP.CITY, _) => "CityVisits",
        (MAP_TP.NULL or MAP_TP.HOLD, _) => "CampActions",
        _ when march.GetBool("lent") => "MineField",
        _ when march.GetString("buildId") != "" => "SiteActions",
        (MAP_TP.RES, _) => "GatherActions",
        (MAP_TP.BOSS, _) => "LairActions",
        (MAP_TP.WONDER, _) => "WonderWar",
        (MAP_TP.NPC, "11") => "BossActions",
        (MAP_TP.NPC, "33") => "EasterActions",
        (MAP_TP.MONSTER_NEW, { Length: 3 } row) when row[0] == '3' => "RescueActions",
        _ => "HuntActions",
    };

    /// <summary>Removes what neighbours had planned. They begin anew when a player comes.</summary>
    static void End(Store store, params string[] deeds) =>
        store.Change("agenda", entry => deeds.Contains(entry.GetString("state.method")) ? null : entry);

    /// <summary>
    /// The alliance of the third kingdom had lords of the second one. It changes names with one that lives there, unless players belong
    /// to them, and gets its queen.
    /// </summary>
    static void SendHome(Store store, string wrong, string right)
    {
        const int LongestId = 3;
        const string Queen = "701";
        string[] names = ["g_name", "g_s_name", "g_img", "inner_message", "outer_message"];
        var both = store.Read("alliance").Where(one => one.Id == wrong || one.Id == right)
            .ToDictionary(static one => one.Id, static one => JsonTree.Parse(one.Text)!);
        if (both.Count < 2 || both.Values.Any(static one => one.GetTree("notes.members").Keys.Any(static lord => lord.Length > LongestId)))
            return;
        var (here, there) = (both[wrong].GetTree("state"), both[right].GetTree("state"));
        store.Change("alliance", alliance =>
        {
            var state = alliance.GetTree("state");
            var other = Is(here) ? there : Is(there) ? here : null;
            if (other == there)
                (state["s_id"], state["cKid"]) = (2, 2);
            else if (other == here)
                alliance.SetSubJsonTree($"notes.members.{Queen}", JsonTree.Create("status", 1, "join_time", 0L));
            foreach (var name in other is null ? [] : names)
                state[name] = other![name];
            return alliance;

            bool Is(JsonTree one) => state.GetString("g_name") == one.GetString("g_name");
        });
    }

    /// <summary>Turns what a player has of one item into as many of another.</summary>
    static JsonTree Replace(JsonTree player, string item, string other)
    {
        Swap(player.GetSubJsonTree("state.bagView.item_list"), item, other);
        return player;
    }

    static void Swap(JsonTree? goods, string item, string other)
    {
        if (goods?.ContainsKey(item) != true)
            return;
        goods.AddInt64(other, goods.GetInt64(item));
        goods.Remove(item);
    }
}
