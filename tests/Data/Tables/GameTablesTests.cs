/*
 * Checks the shipped game tables for rows that can't be read, names that lead nowhere and numbers
 * that break the rules of the game. Most tests ask the shared s_tables, which holds the tables as
 * the game sees them; those about the writing of rows read the JSON files themselves, since
 * doubled keys and formulas can only be seen there. References between tables are written as
 * paths, which Values and Step walk through. Several tests first assert that they found something,
 * as a check of an empty list would pass.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Crownmere.Server;

namespace Crownmere.Tests.Data;

/// <summary>The tables that are shipped: they can be read, and what a row names exists.</summary>
public sealed partial class GameTablesTests
{
    static readonly string s_folder = ContentFolder.Locate("tables");
    /// <summary>
    /// Shared by the tests and only read. Whatever the tables report as a problem fails the test
    /// that is running.
    /// </summary>
    static readonly GameTables s_tables = new(s_folder, message => Assert.Fail(message));

    /// <summary>What tasks can ask for besides buildings, levels and research.</summary>
    static readonly string[] s_goals = ["soldier", "item", "hero", "tolvar_monster"];

    /// <summary>Where the places of the texts "get_way_…" have their goods.</summary>
    static readonly Dictionary<string, string[]> s_places = new()
    {
        ["2"] = ["f_lottery_list.1", "f_lottery_list.3", "hero_mythic_call"], ["7"] = ["item_sell"], ["78"] = ["item.GEM_BOX1", "item.GEM_BOX2", "item.GEM_BOX3"],
        ["21"] = ["payment_pc_h5.21212"], ["716"] = ["payment_pc_h5.10005"], ["777"] = ["payment_pc_h5.171"], ["778"] = ["payment_pc_h5.172"],
        ["102"] = ["mystery_store"], ["500"] = ["heros_exchang"], ["712"] = ["tolvar_monster"], ["713"] = ["tolvar_lair"],
        ["714"] = ["tolvar_monster_rank", "h_arena_ranking_reward"], ["720"] = ["task_daily_reward"], ["721"] = ["tolvar_boat2"],
        ["722"] = ["active_store"], ["723"] = ["signin_everyday"], ["724"] = ["arms_race_reward_daily"], ["725"] = ["personal_activity_reward"],
        ["830"] = ["event_task"], ["831"] = ["girl_evening"], ["840"] = ["item.STONE2"], ["900"] = ["f_lottery_list.hero_skins"],
        ["998"] = ["hero_fighter_everyday"], ["10011"] = ["jungle_lottery"],
    };

    [Fact]
    public void All_tables_can_be_read()
    {
        // A table can be a file, a folder of files or both, so the name without its extension is
        // what counts. Notes in .md files are no tables.
        foreach (var path in Directory.GetFileSystemEntries(s_folder).Where(static path => !path.EndsWith(".md", StringComparison.Ordinal)))
            Assert.NotNull(s_tables[Path.GetFileNameWithoutExtension(path)]);
    }

    [Fact]
    public void No_row_is_written_twice()
    {
        // JsonDocument still lists a key that is written twice, while a dictionary would show only
        // one of the two.
        Assert.All(Directory.GetFiles(s_folder, "*.json"), static file => Assert.Empty(Doubled(Keys(file))));
        Assert.All(Directory.GetDirectories(s_folder), static folder =>
        {
            // A feature may change rows of the table itself, such as its own door, but not those of another feature.
            var keys = Directory.GetFiles(folder, "*.json").SelectMany(Keys).ToList();
            // The files of a folder are taken together, so two features that use the same key are
            // found as well. Only "_about" may come again.
            Assert.Empty(Doubled(keys).Except(["_about"]));
            Assert.False(keys.Contains("*"), $"\"*\" in {folder} would change the rows of all others; use a \"_model\" and \"like\".");
            // What a store sells would be gone without a word.
            if (File.Exists(folder + ".json"))
                Assert.Empty(Goods(folder + ".json").Intersect(Directory.GetFiles(folder, "*.json").SelectMany(Goods)));
        });

        static IEnumerable<string> Keys(string file) => Rows(file, static _ => true);

        // Rows with a column "item" are taken as goods for sale. Such a row in a feature's file
        // must not have the key of one in the main table, as only one of them could remain.
        static IEnumerable<string> Goods(string file) =>
            Rows(file, static row => row.ValueKind == JsonValueKind.Object && row.TryGetProperty("item", out _));

        static IEnumerable<string> Rows(string file, Func<JsonElement, bool> choose)
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            // The list is filled before the document is disposed; a lazy query would read from it
            // too late.
            return [.. json.RootElement.EnumerateObject().Where(row => choose(row.Value)).Select(static row => row.Name)];
        }

        static IEnumerable<string> Doubled(IEnumerable<string> keys) =>
            keys.GroupBy(static key => key).Where(static rows => rows.Count() > 1).Select(static rows => rows.Key);
    }

    /// <summary>What is written about a new skin stands in one table, and what the lord gets in another.</summary>
    [Fact]
    public void Skins_give_what_is_written_about_them() => Assert.All(SkinKind.All, static kind =>
        Assert.All(s_tables[kind.Table].Values.OfType<JsonTree>().Select(static item => item.GetString("cate_id")).Distinct(), skin =>
        {
            // The effects table has one row per gain of a skin. For skin 5 and gain 2, its effect
            // must read the same as "5.2.0.effect" in the table of levels.
            var gains = s_tables[kind.Effects].GetTree(skin);
            Assert.False(gains.IsEmpty());
            Assert.All(gains.Rows, gain => Assert.Equal($"{gain.Row.GetSubJsonTree("effect")}",
                $"{s_tables[kind.Levels].GetSubJsonTree($"{skin}.{gain.Id}.0.effect")}"));
        }));

    /// <summary>
    /// In the row "2" of a range, n is always 2. Who means the number of the range gives it a name there, "_level": "=n".
    /// </summary>
    [Fact]
    public void Rows_of_a_range_reckon_with_its_number()
    {
        Assert.All(Directory.GetFiles(s_folder, "*.json", SearchOption.AllDirectories), static file =>
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            Assert.Empty(Fixed(json.RootElement));
        });

        // Gives the paths of formulas that use n below a numbered row within a range. In "1..9": {
        // "2": { "cost": "=n*5" } } the path "1..9.2.cost" is reported, as n can't change there.
        static IEnumerable<string> Fixed(JsonElement part, string path = "", bool isInRange = false, bool isFixed = false) =>
            part.ValueKind switch
            {
                JsonValueKind.Object => part.EnumerateObject().SelectMany(member =>
                {
                    // Ranges are like models.
                    var isRange = member.Name.Contains("..", StringComparison.Ordinal) || member.Name.StartsWith('_');
                    // A range or a name with "_" lifts the ban for what lies in it, so "_level":
                    // "=n" in the row "2" is fine. A number as a name imposes it, but only inside
                    // a range.
                    return Fixed(member.Value, $"{path}.{member.Name}".TrimStart('.'), isInRange || isRange,
                        !isRange && (isFixed || isInRange && int.TryParse(member.Name, out _)));
                }),
                JsonValueKind.String when isFixed && FormulaWithNumber().IsMatch(part.GetString()!) => [path],
                _ => [],
            };
    }

    // A path goes through the columns; "*" stands for all of them, and "#" at the end for their keys instead of their values.
    [Theory]
    [InlineData("item",
        "new_player.items.#", "item_sell.#", "task_growth.*.reward.#", "task_main.*.reward.#", "task_daily.*.reward.#",
        "task_daily_reward.*.reward.#",
        "payment_vip_effect.*.daily_reward.#", "mushroom_house.*.item", "f_hero_call.*.cost_type",
        "f_lottery_list.*.*.item.#", "hero_mythic_call.*.1.*.item", "hero_mythic_call_target.*.*.reward.#", "tolvar_increase.*.*.*.item",
        "new_player.score.#", "building.*.*.need_res.#", "soldier.*.need_res.#",
        "tolvar_technology.*.*.*.need_res.#", "task_growth.*.res.#", "task_main.*.res.#",
        "hero.*.soulstone", "hero_advance.*.train_consume.#")]
    [InlineData("item", "event_task.*.*.reward.#", "girl_evening.*.item", "girls.*.girl_debris.#", "girls.*.girl_use.#")]
    [InlineData("texts", "girls.*.name", "girls.*.desc_bg", "girls.*.strange_talk.*.key", "girls.*.married_talk.*.key",
        "girls.*.marrying_talk.*.key",
        "girls.*.marry_talk.*", "girls.*.events.*", "event_task.*.*.task", "event_task.*.*.choice", "girl_gift.*.name_key")]
    [InlineData("girl_gift", "girls.*.gift_skill_1.#", "girls.*.gift_skill_5.#")]
    [InlineData("texts girl_", "street_building.#", "girls.*.building")]
    [InlineData("hero", "new_player.heroes.*", "hero_soulstone.#", "object.#")]
    [InlineData("building", "building.*.*.need_build.#", "building_num.*.#", "soldier.*.up_need_build", "f_funtion_unlock_h5.*.need_build")]
    [InlineData("soldier", "building.*.*.effect.soldier_id.*", "building.*.*.effect.trap_id.*", "new_player.soldiers.#")]
    [InlineData("building_pos", "new_player.buildings.#")]
    [InlineData("texts",
        "item.*.name", "item.*.describe", "soldier.*.name", "tolvar_technology.*.*.*.name_key", "tolvar_technology.*.*.*.tips_key",
        "building.*.*.extra_effect", "building.*.*.effect_show.#", "building.*.*.effect_show.execute_time",
        "tolvar_increase.*.*.*.name_key", "tolvar_increase.*.*.*.desc_key", "tolvar_increase.*.*.*.type_key",
        "hero.*.name", "hero.*.desc", "tolvar_castle_info.*.info.*.key", "delete_account.*", "f_funtion_unlock_h5.*.name")]
    [InlineData("effect",
        "skill.*.target_effect.*.id", "skill.*.self_effect.*.id", "skill.*.skill_effect_id.*", "skill.*.init_effect_id.*",
        "effect.*.attach_effect_id.*")]
    [InlineData("fx", "skill.*.execute_fx.*.id", "skill.*.prepare_fx.*.id", "skill.*.shake_effect.*.fx_id", "skill.*.damage_fx_id",
        "skill.*.heal_fx_id")]
    [InlineData("fx", "effect.*.fx_id", "effect.*.start_fx_id")]
    [InlineData("texts", "skill.*.name", "skill.*.levelup_desc", "effect.*.flow_tip")]
    [InlineData("spawn", "barrier.*.spawn_id")]
    [InlineData("barrier", "barrier.*.next_id")]
    [InlineData("skill", "monster.*.skill.#")]
    [InlineData("behavior", "monster.*.behavior_id", "hero.*.behavior_id")]
    [InlineData("texts", "monster.*.name")]
    [InlineData("texts", "guide_3d.*.actionParam.*.content", "guide_weak3D.*.text.*.content")]
    [InlineData("guide_3d", "guide_3d.*.depend", "newbie_guide_type.*.lines.*.step")]
    [InlineData("texts build_name_", "building.#", "new_player.buildings.*")]
    [InlineData("texts castle_explain_", "building.#", "new_player.buildings.*")]
    [InlineData("texts task_desc_", "task_growth.#", "task_main.#")]
    [InlineData("texts task_name_", "task_main.#")]
    [InlineData("npc", "task_main.*.npc_a", "task_main.*.npc_b")]
    [InlineData("texts daily_", "task_daily.#")]
    [InlineData("texts buff_name_", "tolvar_buff_type.#", "tolvar_technology.*.*.*.buff_effect.#")]
    public void What_rows_name_exists(string kind, params string[] paths)
    {
        // "texts girl_" means the table "texts" with "girl_" put before each name, so the key "7"
        // must exist there as "girl_7". Without a second word the names are looked up as they are.
        var (table, prefix) = kind.Split(' ') is [var name, var start] ? (name, start) : (kind, "");
        var rows = table == "texts" ? GameTextsTests.English : s_tables[table];
        foreach (var path in paths)
        {
            // One value can name several rows, divided by commas. Empty names are allowed and left
            // out below.
            var names = Values(path).SelectMany(static names => names.Split(',')).ToList();
            // A mistyped path finds nothing and would otherwise pass unnoticed.
            Assert.True(names.Count > 0, $"{path} names nothing");
            var missing = names.Distinct().Where(id => id.Length > 0 && !rows.ContainsKey(prefix + id));
            Assert.Empty(missing.Select(id => $"{path}: {prefix}{id}"));
        }
    }

    /// <summary>Numbers say in their own row whether they do good, and what is put together goes by its parts.</summary>
    [Fact]
    public void Every_kind_of_effect_says_who_resists_it() =>
        Assert.Empty(Values("effect.*.effect_type").Distinct().Except(["ObjectNumeric", "Composite", .. s_tables["effect_buf_type"].Keys]));

    // Those with a group are the ones that count somewhere; the points of the alliance battle have rules of their own.
    [Fact]
    public void Talents_and_research_bring_bonuses_that_the_lords_page_lists() =>
        Assert.All(Values("tolvar_genius.*.*.*.buff_effect.#").Concat(Values("tolvar_technology.*.*.*.buff_effect.#")).Distinct()
            .Where(static key => !key.StartsWith("ub_", StringComparison.Ordinal)),
            static key => Assert.True(s_tables["tolvar_buff_type"].GetInt(key + ".type_show") > 0, key));

    /// <summary>
    /// Tasks are grouped by type, and within a group the ids of the technologies, joined in their
    /// order, must make one and the same text. The same ids in another order would fail.
    /// </summary>
    [Fact]
    public void The_same_technologies_count_on_each_day_of_the_alliance_battle() =>
        Assert.All(s_tables["union_battle_task"].Values.OfType<JsonTree>().GroupBy(static task => task.GetInt("type")),
            static days => Assert.Single(days.Select(static task => string.Join(' ', task.GetTree("tech_id").GetKeys())).Distinct()));

    /// <summary>The chat's settings have a switch for each of these kinds.</summary>
    [Fact]
    public void What_players_can_hide_in_the_chat_is_announced_there() => Assert.Superset(new HashSet<int> { 6, 7, 8, 9 },
        s_tables["tolvar_system_notice"].Rows.Where(static notice => notice.Row.GetIntList("type").Contains(1))
            .SelectMany(static notice => notice.Row.GetIntList("system_remind")).ToHashSet());

    [Fact]
    public void Every_reward_is_an_item()
    {
        // A table with both a file and a folder turns up twice, hence Distinct. The search then
        // goes down through the rows and stops at a column "reward", whose keys must be items
        // unless they begin with a digit.
        var rewards = Directory.GetFileSystemEntries(s_folder, "*").Select(Path.GetFileNameWithoutExtension).Distinct()
            .Where(static name => name != "README").SelectMany(static name => Rewards(s_tables[name!], name!)).ToList();
        Assert.NotEmpty(rewards);
        Assert.All(rewards, static reward => Assert.True(s_tables["item"].ContainsKey(reward.Item), $"{reward.Path} gives {reward.Item}"));

        // Where one of several is drawn, they are numbered.
        static IEnumerable<(string Path, string Item)> Rewards(JsonTree row, string path) =>
            row.GetKeys().SelectMany(key => row.GetObject(key) is not JsonTree part ? []
                : key == "reward" ? part.GetKeys().Where(static item => !char.IsDigit(item[0])).Select(item => (path, item))
                : Rewards(part, $"{path}.{key}"));
    }

    /// <summary>A pass shows one thing in each of these columns, and pays all that is there. A cart shows the whole gift.</summary>
    [Fact]
    public void What_is_shown_as_one_gift_is_one()
    {
        string[] columns = ["free_reward", "common_reward", "premium_reward", "best_reward"];
        // Only tables with "_" in their name are searched. They are read through s_tables, so what
        // features add is checked too.
        var gifts = Directory.GetFiles(s_folder, "*_*.json").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static table => !table.EndsWith("carry_reward", StringComparison.Ordinal))
            .SelectMany(table => Gifts(s_tables[table], table)).ToList();
        Assert.NotEmpty(gifts);
        Assert.Empty(gifts.Where(static gift => gift.Content.Count != 1).Select(static gift => gift.Path));

        // Goes down to any depth, but not into a column it has found: its content is the gift, and
        // the number of its keys must be 1.
        IEnumerable<(string Path, JsonTree Content)> Gifts(JsonTree row, string path) => row.SelectMany(part =>
            part.Value is not JsonTree tree ? [] : columns.Contains(part.Key) ? [(path, tree)] : Gifts(tree, $"{path}.{part.Key}"));
    }

    /// <summary>What boxes in the bag hold is in their own row, or in one of "f_lottery_list".</summary>
    [Fact]
    public void Every_box_holds_something()
    {
        // These are values of the column "type". An item of another type isn't checked here, so a
        // new type of box has to be added to the list.
        const int Chest = 60, Gems = 83, Choice = 450, Stone = 502, GreatStone = 503, Jungle = 683, Plenty = 686;
        var boxes = s_tables["item"].Values.Cast<JsonTree>()
            .Where(static item => item.GetInt("type") is Chest or Gems or Choice or Stone or GreatStone or Jungle or Plenty).ToList();
        Assert.NotEmpty(boxes);
        Assert.All(boxes, static box =>
        {
            // Adds up both places where content can stand; one of them is enough. The box must
            // also be usable, or nobody could open it.
            var content = s_tables["f_lottery_list"].GetTree(box.GetString("funct_id")).GetKeys().Count
                + box.GetStringList("random_box_item_list").Count;
            Assert.True(content > 0 && box.GetInt("useable") == 1, box.GetString("id"));
        });
        // The list is flat, with three entries for each thing, and the first of the three is the
        // item. In a list of six, the entries 0 and 3 must be items.
        Assert.All(boxes.SelectMany(static box => box.GetStringList("random_box_item_list").Chunk(3)),
            static entry => Assert.True(s_tables["item"].ContainsKey(entry[0]), entry[0]));
    }

    /// <summary>
    /// An alliance without "s_id" is taken to be in EntryActions.Kingdom, and its lords must be in
    /// the same kingdom.
    /// </summary>
    [Fact]
    public void Lords_of_an_alliance_live_where_it_belongs() =>
        Assert.All(s_tables["neighbour_alliance"].Rows, static alliance => Assert.All(alliance.Row.GetStringList("lords"),
            lord => Assert.Equal(alliance.Row.GetInt("s_id", EntryActions.Kingdom), s_tables["neighbour"].GetInt(lord + ".k"))));

    /// <summary>A new lord gets to know one thing after the other. Bargains and the ancient realm are apart.</summary>
    [Fact]
    public void No_castle_opens_more_than_can_be_looked_at()
    {
        // Castles below level 4 may open any number of things.
        const int FirstCastle = 4, MostDoors = 8, MostEvents = 3;
        var (doors, events) = (s_tables["f_funtion_unlock_h5"], s_tables["event_schedule"]);
        var open = Levels(doors.Rows.Where(static door => door.Row.GetInt("open") == 0), "build_lv");
        // A door with the same key as an event must not open before the castle that the event asks
        // for, or it would lead to something still closed.
        Assert.DoesNotContain(open, door => door.Value < events.GetInt(door.Key + ".castle"));
        // Counts by the level at which things open, with the digits at the end of a name cut off:
        // "A1" and "A2" at castle 6 count as one.
        AssertFew(open, MostDoors);
        // Leaves out hidden events and those that are part of another one, as players don't meet
        // them as something of their own.
        AssertFew(Levels(events.Rows.Where(static one => one.Row.GetInt("hidden") == 0 && !one.Row.ContainsKey("part_of")
            && !one.Id.StartsWith("ANCIENT", StringComparison.Ordinal)), "castle"), MostEvents);

        static Dictionary<string, int> Levels(IEnumerable<(string Id, JsonTree Row)> rows, string column) =>
            rows.ToDictionary(static row => row.Id, row => row.Row.GetInt(column));

        // The activities of the days are one thing.
        static void AssertFew(Dictionary<string, int> levels, int most) => Assert.Empty(levels
            .Where(static one => one.Value >= FirstCastle)
            .GroupBy(static one => one.Value, static one => one.Key.TrimEnd([.. "0123456789"]))
            .Where(castle => castle.Distinct().Count() > most).Select(static castle => $"{castle.Key}: {string.Join(", ", castle)}"));
    }

    /// <summary>
    /// Events come and go one by one: in none of eight weeks do players with this castle find them all gone, or all there at once.
    /// </summary>
    [Theory]
    [InlineData(15, 8, 16)]
    [InlineData(20, 12, 23)]
    [InlineData(30, 18, 28)]
    public void Events_come_without_tides(int castle, int fewest, int most)
    {
        const int Weeks = 8, Start = 14;
        var events = s_tables["event_schedule"].Rows
            .Where(one => one.Row.GetInt("hidden") == 0 && one.Row.GetInt("castle") <= castle).ToList();
        // Looks at the 56 days from 14 to 69. An event is there if its round at that moment has
        // already begun; without a round the comparison with null is false, and the event isn't
        // counted.
        Assert.All(Enumerable.Range(Start, Weeks * 7), day => Assert.InRange(
            events.Count(one => Round.At(one.Row, 0, (long)day * Span.Day)?.Start <= (long)day * Span.Day), fewest, most));
    }

    [Fact]
    public void A_castle_brings_all_goods_that_the_next_one_costs()
    {
        // The last castle level is left out, as no next one costs anything.
        var gifts = s_tables["task_growth"].Rows.Select(static task => task.Row)
            .Where(static task => task.GetString("target") == "B1" && task.GetInt("target_state") < 30).ToList();
        Assert.NotEmpty(gifts);
        // Compares the kinds of goods, not the amounts: what the task for castle 4 gives must
        // include each good that "B1.5.need_res" asks for.
        Assert.All(gifts, static task => Assert.Empty(
            s_tables["building"].GetTree($"B1.{task.GetInt("target_state") + 1}.need_res").Keys.Except(task.GetTree("res").Keys)));
    }

    /// <summary>Whoever goes where an item is said to come from finds it there, be it in a box.</summary>
    [Fact]
    public void Each_place_has_what_is_said_to_come_from_it()
    {
        // A level of the campaign is a place of its own.
        var places = s_tables["barrier"].GetKeys().Concat(s_tables["barrier_reward"].GetKeys()).Distinct()
            .ToDictionary(static level => level, level => Things("barrier." + level, "barrier_reward." + level));
        // The place "1" is the whole campaign. It has to be filled before the loop below, while
        // only the levels are in places; afterwards it would take in the goods of the stores too.
        places["1"] = [.. places.Values.SelectMany(static things => things)];
        foreach (var (place, tables) in s_places)
            places[place] = Things(tables);

        // A place that isn't in the list gives null and fails like one without the item. Both
        // sides are compared by Kind: gear is reduced to "GEAR" and its last two characters, a gem
        // loses its last two.
        Assert.All(s_tables["item"].Rows, item => Assert.All(
            item.Row.GetStringList("get_way").Concat(item.Row.GetStringList("get_way_tips")), way =>
                Assert.True(places.GetValueOrDefault(way)?.Contains(Kind(item.Id)) == true, $"{item.Id} isn't at {way}")));

        HashSet<string> Things(params string[] tables)
        {
            var things = new HashSet<string>();
            foreach (var table in tables)
                Collect(Part(table), things);
            return things;
        }

        // Divides at the first dot only: "item.GEM_BOX1" is one row of "item", while "item_sell"
        // without a dot is a whole table.
        static JsonTree Part(string path) => path.Split('.', 2) is [var table, var row] ? s_tables[table].GetTree(row) : s_tables[path];

        // Gathers the items that are named in a part, as keys or as texts, at any depth, and opens
        // the boxes among them.
        void Collect(JsonTree part, HashSet<string> things)
        {
            foreach (var id in part.Keys.Concat(part.Values.OfType<string>()).Where(s_tables["item"].ContainsKey))
            {
                // What is already in the set isn't opened again. This also ends the search where
                // boxes hold each other.
                if (!things.Add(Kind(id)))
                    continue;
                var box = s_tables["item"].GetTree(id);
                // The draw that a box leads to can name further boxes, so it is searched like any
                // other part. Things from the box's own list are only added, not opened.
                Collect(s_tables["f_lottery_list"].GetTree(box.GetString("funct_id")), things);
                foreach (var thing in box.GetStringList("random_box_item_list").Where(s_tables["item"].ContainsKey))
                    things.Add(Kind(thing));
            }
            foreach (var more in part.Values.OfType<JsonTree>())
                Collect(more, things);
        }

        // Of gear a place has a grade, and of gems a kind: the larger ones are cut from small ones.
        static string Kind(string item) => item.StartsWith("GEAR", StringComparison.Ordinal) ? "GEAR" + item[^2..]
            : s_tables["tolvar_gem"].ContainsKey(item) ? item[..^2] : item;
    }

    /// <summary>
    /// What is used for something else has another picture. Sizes of one thing may share theirs. A shape without a sign, be it in other
    /// colours, also belongs to one thing: its grades have them all.
    /// </summary>
    [Fact]
    public void Things_of_another_use_look_different()
    {
        const int NotInBag = 99;
        string[] pictures = ["item_picture", "picture"];
        // Without digits, sizes of a thing have one name: "BOX1" and "BOX2" both become "BOX". An
        // icon is looked up in both tables of pictures, and Max prefers a text to an empty one.
        // Items without a picture drop out.
        var alike = s_tables["item"].Rows.Where(static item => item.Row.GetInt("pack") != NotInBag)
            .Select(item => (Kind: Digits().Replace(item.Id, ""),
                Picture: Array.ConvertAll(pictures, table => s_tables[table].GetString(item.Row.GetString("iconName"))).Max()!))
            .Where(static item => item.Picture != "").Distinct().ToList();
        // Goes through the list twice, first by the whole picture and then by its shape alone.
        // Whatever looks alike must come down to a single name.
        foreach (var look in (Func<string, string>[])[static picture => picture, Shape])
            Assert.DoesNotContain(alike.GroupBy(item => look(item.Picture), static item => item.Kind),
                static kinds => kinds.Distinct().Count() > 1);

        // "item_Box_blue" has the shape "Box", so "item_Box_red" counts as the same look. A
        // picture that doesn't have exactly three parts, or whose second part has no capital
        // letter first, stands for itself.
        static string Shape(string picture) => picture.Split('_') is ["item", [>= 'A' and <= 'Z', ..] and var shape, _] ? shape : picture;
    }

    [Fact]
    public void Goals_of_tasks_and_needs_of_research_exist()
    {
        // Takes the research out of its categories into one list by id. ToDictionary throws if two
        // categories use the same id.
        var research = s_tables["tolvar_technology"].Values.Cast<JsonTree>().SelectMany(category => category)
            .ToDictionary(pair => pair.Key, pair => (JsonTree)pair.Value!);
        // Talents join the list, so needs and goals may refer to them as well.
        foreach (var (id, levels) in s_tables["tolvar_genius"].Values.Cast<JsonTree>().SelectMany(static branch => branch))
            research[id] = (JsonTree)levels!;
        // Needs are read from level 0 of each research, and one without needs adds nothing.
        var needs = research.Values.SelectMany(levels => levels.GetSubJsonTree("0.need_tech") ?? []);
        Assert.All(needs, need => Assert.Contains(need.Key, research.Keys));

        Assert.All(s_tables["task_growth"].Values.Concat(s_tables["task_main"].Values).Cast<JsonTree>(), task =>
        {
            var (target, level) = (task.GetString("target"), task.GetInt("target_state"));
            // The kinds of goals are tried one after the other. Buildings and research must have
            // the very level that the task asks for; for the others it is enough that the target
            // exists. A task without a target passes.
            Assert.True(target == "" || s_tables["building"].HaveOwnValue($"{target}.{level}") || s_tables["barrier"].HaveOwnValue(target)
                || research.GetValueOrDefault(target)?.HaveOwnValue($"{level}") == true
                || Array.Exists(s_goals, table => s_tables[table].HaveOwnValue(target)), target);
        });
    }

    [Fact]
    public void Each_level_leads_to_the_next_and_has_monsters_and_rewards()
    {
        var (levels, sort) = (s_tables["barrier"], 0);
        // Follows the chain from the first level by "next_id" until that is empty. The numbers in
        // "sort" must run 1, 2, 3 and so on, so a chain that came back to an earlier level would
        // fail at once and not go round forever.
        for (var id = levels.Keys.First(); id != ""; id = levels.GetString(id + ".next_id"))
        {
            var level = levels.GetSubJsonTree(id);
            // A "next_id" that leads nowhere gives null here, and fails with the id.
            Assert.True(level?.GetInt("sort") == ++sort, id);
            Assert.True(s_tables["barrier_chapter"].HaveOwnValue(level.GetString("chapter")), id);
            // Takes the monsters from the first wave of the spawn. An empty wave fails too, not
            // just an unknown monster.
            var monsters = JsonTree.ToID_CountArray(s_tables["spawn"].GetString(level.GetString("spawn_id") + ".wave_1_heros"));
            Assert.True(monsters.Count > 0 && monsters.TrueForAll(monster => s_tables["monster"].HaveOwnValue(monster.id)), id);
            Assert.All(s_tables["barrier_reward"].GetSubJsonTree(id + ".reward")!.Values.Cast<JsonTree>(),
                reward => Assert.True(s_tables["item"].HaveOwnValue(reward.GetString("item")) && reward.GetInt("num") > 0, id));
        }
        // The chain must have passed through as many levels as the table has, or some level could
        // never be reached.
        Assert.Equal(levels.Count, sort);
    }

    [Fact]
    public void Every_allowed_building_has_its_plot()
    {
        var buildings = s_tables["building"];
        var plots = s_tables["building_pos"].Values.Cast<JsonTree>().ToList();
        foreach (var (castle, allowed) in s_tables["building_num"])
            foreach (var type in new[] { "field", "house" })
            {
                // Counts the plots of this type that are open at this castle level. The number
                // must match exactly: a plot too many would stay empty, and one too few would
                // leave a building without room.
                var open = plots.Count(plot => plot.GetString("type") == type && plot.GetInt("unlock_b1_lv") <= int.Parse(castle));
                // The type of a building stands in the row of its first level.
                var wanted = ((JsonTree)allowed!).Where(pair => buildings.GetString(pair.Key + ".1.type") == type);
                Assert.Equal((castle, type, open), (castle, type, wanted.Sum(pair => Convert.ToInt32(pair.Value))));
            }

        // Whatever a player puts there first, the others find room as soon as the castle allows them.
        var needs = buildings.Values.Cast<JsonTree>().Select(levels => (JsonTree)levels.Values.First()!)
            .Where(row => row.GetString("type") == "inside").Select(row => row.GetInt("need_build.B1")).Order().ToList();
        // Compares two sorted lists of castle levels: if three buildings need the castle at 1, 3
        // and 3, the inside plots must open at 1, 3 and 3 too.
        Assert.Equal(needs, plots.Where(plot => plot.GetString("type") == "inside").Select(plot => plot.GetInt("unlock_b1_lv")).Order());
    }

    [Fact]
    public void A_warehouse_two_levels_behind_holds_what_the_castle_needs()
    {
        for (var level = 2; level <= 30; level++)
            foreach (var (good, needed) in s_tables["building"].GetSubJsonTree($"B1.{level}.need_res")!)
            {
                // Whoever builds castle 10 has castle 9, and two levels behind that is a warehouse
                // of level 7, hence level - 3. For the castles 2 to 4 this is held at level 1.
                var room = s_tables["building"].GetInt64($"B20.{Math.Max(1, level - 3)}.resource_storage_limit.{good}");
                Assert.True(Convert.ToInt64(needed) <= room, $"Castle {level} needs {needed} {good}, but only {room} can be stored");
            }
    }

    // Each of these names a discount, and the player can buy the same things in the item shop.
    [Theory]
    [InlineData("vip_store", "sell_price", "discount")]
    [InlineData("daily_store_item", "type_price.1.D", "count1")]
    [InlineData("mystery_store", "price")]
    [InlineData("lucky_store", "price")]
    public void No_bargain_is_dearer_than_the_item_shop(string store, string price, string share = "")
    {
        var compared = 0;
        // Only prices in "D" can be compared with the item shop; a row that names no currency is
        // taken to be in "D".
        foreach (var good in s_tables[store].Values.OfType<JsonTree>().Where(static good => good.GetString("currency", "D") == "D"))
        {
            // Stores write their goods in two ways: as a tree of item and count, of which the
            // first entry is taken, or as "item" with the count in "num".
            var (item, count) = good.GetSubJsonTree("item") is { } content
                ? (content.Keys.First(), content.GetInt(content.Keys.First())) : (good.GetString("item"), good.GetInt("num"));
            // What the item shop doesn't sell for "D" has no price to compare with, and is passed
            // over. Otherwise full is the shop's price for the same count.
            if (s_tables["item_sell"].GetInt(item + ".D_purchase") * count is not (> 0 and var full))
                continue;
            compared++;
            // The share is the discount that the store names, and 1 where there is none. With a
            // full price of 150 and a share of 0.85 the limit is 127.5, rounded up to 128.
            Assert.True(good.GetInt(price) <= Math.Ceiling(full * good.GetDouble(share, 1)), $"{store}: {count} {item}");
        }
        // If no row could be compared, the store has other columns than this test believes.
        Assert.NotEqual(0, compared);
    }

    [Fact]
    public void Materials_bring_as_much_scrap_whole_as_split_and_less_than_they_cost()
    {
        // A material that is made from a lower one must give exactly the scrap of the Ratio pieces
        // that went into it. Otherwise combining or splitting before scrapping would bring a gain.
        foreach (var (id, row) in s_tables["lord_eq_material"].Rows)
            if (row.GetString("pre_eq_id") is { Length: > 0 } below)
                Assert.Equal(ForgeMaterials.Ratio * Scrap(below), Scrap(id));
        // Ten pieces of 3 scrap each must cost at least 31. At 30 or less, buying and scrapping
        // could be repeated without loss.
        Assert.All(s_tables["decompose_store"].Values.OfType<JsonTree>(), static good =>
            Assert.True(good.GetInt("need") > good.GetInt("num") * Scrap(good.GetString("item")), good.GetString("item")));

        static long Scrap(string item) => s_tables["item"].GetInt64(item + ".resolve.MP");
    }

    /// <summary>
    /// Columns that are 0 or empty in all rows, and why. Behind any other one there may be something that nobody ever meets.
    /// </summary>
    static readonly Dictionary<string, string> s_unused = new()
    {
        ["ancient_wonder_coordinate.open_day"] = "a season opens them",
        ["building_pos.dup_id"] = "no plot waits for a level of the campaign",
        ["girls.svip_unlock payment_pc_h5.need_svip_lv_min"] = "who hasn't paid sees them too",
        ["hero_exp.equal_coefficient"] = "levels are worth the same to all heroes",
        ["item_sell.s_num_limit"] = "the item shop sells as many as one wants",
        ["kingdom.ancient_kid"] = "the server says which realm a kingdom goes to",
        ["kingdom_activity.reset_time kingdom_activity.rule kingdom_activity.store_open kingdom_activity.target"] =
            "each of these events is one ranking, without days, aims or a store",
        ["level2quality.sub_quality"] = "grades have no halves",
        ["lottery_game_task_daily.target_state"] = "these tasks only count",
        ["march_skin.actvt_id march_skin.jump sign.actvt_id skin.actvt_id skin.jump"] = "these are made of pieces, and no event brings one",
        ["mine_war_monster.reward mine_war_monster.single_energy"] = "hunts at the mines are free and bring points",
        ["mine_war_skill.duration"] = "these skills work at once",
        ["new_player.I new_player.S"] = "nobody begins with stone or iron",
        ["property_desc.grow_hide property_desc.hide"] = "players may see all values",
        ["search_new.first search_new.first_lair"] = "first hunts have no strength of their own",
        ["soldier.need_tech soldier.tech_lv"] = "soldiers need buildings, no research",
        ["union_build.ancient_build union_build.clan_power"] = "all may stand everywhere, and members are enough",
    };

    [Fact]
    public void What_no_row_uses_has_a_reason()
    {
        // File and folder of a table share a name, so it is taken once.
        var tables = Directory.GetFileSystemEntries(s_folder).Select(Path.GetFileNameWithoutExtension).OfType<string>().Distinct()
            .Where(static name => name != "README");
        // Tables with fewer than three rows are passed over, as a column that is empty in one or
        // two rows says little. Otherwise the columns of any row are gathered, and one is reported
        // if it holds nothing in all of them.
        var unused = tables.SelectMany(static name => s_tables[name].Values.OfType<JsonTree>().ToList() is { Count: > 2 } rows
            ? rows.SelectMany(static row => row.GetKeys()).Distinct()
                .Where(column => rows.TrueForAll(row => IsNothing(row.GetObject(column)))).Select(column => $"{name}.{column}") : []);
        // Works both ways: a column that has newly fallen out of use needs a reason above, and one
        // that is used again must be taken out there. A key of s_unused can hold several columns,
        // divided by spaces.
        Assert.Equal(string.Join('\n', s_unused.Keys.SelectMany(static columns => columns.Split(' ')).Order()),
            string.Join('\n', unused.Order()));

        // The value is an object, and a constant matches only its own type, so int, long and
        // double each need their zero.
        static bool IsNothing(object? value) => value is null or 0 or 0L or 0.0 or "" or false or JsonTree { Count: 0 }
            or System.Collections.ICollection { Count: 0 };
    }

    [GeneratedRegex(@"\d")]
    private static partial Regex Digits();

    /// <summary>
    /// Matches a text that begins with "=" or has a "{", followed somewhere by n as a word of its
    /// own: "=n*5" and "{n}", but not "=min(5)".
    /// </summary>
    [GeneratedRegex(@"(^=|\{).*\bn\b")]
    private static partial Regex FormulaWithNumber();

    /// <summary>
    /// Follows a path from its table and gives the texts at its end. For "new_player.items.#" this
    /// goes from the table to the column "items" and then to its keys. Numbers and trees at the end
    /// are dropped, so a path to a column of numbers gives nothing.
    /// </summary>
    static IEnumerable<string> Values(string path)
    {
        var steps = path.Split('.');
        IEnumerable<object?> found = [s_tables[steps[0]]];
        foreach (var step in steps.Skip(1))
            found = found.SelectMany(value => Step(value, step)).ToList();
        return found.OfType<string>();
    }

    /// <summary>
    /// One step can turn one value into many, or into none: where the value has no such part, the
    /// path just ends there without an error. In a list only "*" leads on.
    /// </summary>
    static IEnumerable<object?> Step(object? value, string step) => (value, step) switch
    {
        (JsonTree tree, "#") => tree.Keys,
        (JsonTree tree, "*") => tree.Values,
        (JsonTree tree, _) => [tree.GetObject(step)],
        (System.Collections.IList list, "*") => list.Cast<object?>(),
        _ => [],
    };
}
