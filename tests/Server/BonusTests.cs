/*
 * Measures what a lord gets with and without each bonus and compares the two. The tables
 * s_measures, s_limits and s_works pair names of bonuses with small deeds. Look grants a bonus
 * through the research DRILL, runs a deed inside a turn of the server and ends that turn with a
 * Refusal, which undoes it; Turn is its counterpart for changes that must last. IsAllowed and Most
 * build on Look to find limits by trying numbers. The deeds share helpers such as Ask, March and
 * GoOn, which act on the lord directly and so belong inside a turn.
 */
using System.Globalization;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// Each bonus that the game shows does what it says: a research grants it, and what the lord then asks for is compared with the same
/// without it. Whatever he does is taken back, so that one city serves for all.
/// </summary>
public sealed class BonusTests : SavedWorldTest
{
    /// <summary>What a bonus does to what is measured: as much more or less as it says, so many more, or simply better.</summary>
    enum Gain { More, Less, Added, Better }

    /// <summary>
    /// The name of the bonus comes along so that one measure can serve several: the first digit may
    /// choose the soldier, a letter the good.
    /// </summary>
    delegate double Measure(BonusTests lord, string bonus);

    /// <summary>Something that is refused from some number on.</summary>
    delegate void Attempt(BonusTests lord, int count);

    /// <summary>
    /// Share is granted where a bonus works in proportion and Amount where it adds a number.
    /// Rounding is the tolerance, 2 percent. Plenty is both a stock that doesn't run out and the
    /// end of the search in Most.
    /// </summary>
    const float Share = 0.5f, Rounding = 0.02f;
    const int Amount = 5, Army = 3000, Plenty = 1_000_000_000;

    /// <summary>
    /// Each name in a row is measured on its own, and a name may stand in several rows. For Better
    /// a larger result must be the better one, so times and prices are turned into 1 / x there. The
    /// names in s_works are looked up by the whole text of a row, so each of them needs a row where
    /// it stands alone.
    /// </summary>
    static readonly (string Bonuses, Gain Gain, Measure Measure)[] s_measures =
    [
        ("10_spd_build", Gain.Less, static (lord, _) => lord.Time("BuildingAction.buildingUpgrade", "build_idu", lord.At("B6"),
            "queue", 1)),
        ("10_spd_build_res", Gain.Less, static (lord, _) => lord.Price("W", "BuildingAction.buildingUpgrade", "build_idu", lord.At("B6"),
            "queue", 1)),
        ("10_spd_technology", Gain.Less, static (lord, _) => lord.Time("BuildingAction.studyTech", "tech_type", 1, "tech_id", "BLADES",
            "build_idu", lord.At("B19"))),
        ("10_spd_train", Gain.Less, static (lord, _) => lord.Time("BuildingAction.trainSoldier", lord.Recruits(1, 100))),
        ("1_6_cr 2_6_cr 3_6_cr 4_6_cr 5_6_cr", Gain.Less, static (lord, key) =>
            lord.Price("R", "BuildingAction.trainSoldier", lord.Recruits(key[0] - '0', 100))),
        ("10_spd_trap", Gain.Less, static (lord, _) => lord.Ask("BuildingAction.trainTraps", "id", "T1", "num", 100, "quick", 0)
            .GetDouble("train_data.end_time") - lord.Now),
        ("10_spd_treat", Gain.Less, static (lord, _) => lord.Time("BuildingAction.cureSoldier", lord.Patients)),
        ("10_cure_cr", Gain.Less, static (lord, _) => lord.Price("R", "BuildingAction.cureSoldier", lord.Patients)),
        ("10_contain_ws_s", Gain.More, static (lord, _) => lord.Ask("BuildingAction.mainCityBattleView").GetDouble("beds")),
        ("10_friendly_forces_limit", Gain.More, static (lord, _) => lord.Ask("BuildingAction.mainCityBattleView").GetDouble("ally_limit")),
        ("10_wall_hp_scaling", Gain.More, static (lord, _) => lord.Ask("BuildingAction.wallView").GetDouble("wall_data.wall_info.max_hp")),
        ("10_forging_time", Gain.Better, static (lord, _) => 1 / lord.Time("ItemAction.equipForging", "eq_id", "EQ1_1", "type", 1)),
        ("10_R_yield 10_W_yield 10_S_yield 10_I_yield 10_G_yield", Gain.More, static (lord, key) => lord.Harvest($"{key[3]}")),
        ("10_RES_yield", Gain.More, static (lord, _) => lord.Harvest("R")),
        ("10_bless_time", Gain.More, static (lord, _) => lord.Bless()),

        // What speeds up all marches does so whatever they are for.
        ("10_spd_march", Gain.Less, static (lord, _) => lord.March(MARCH_TP.MARCH_TP_ATK_PLAYER, lord.Enemy)),
        ("10_spd_march", Gain.Less, static (lord, _) => lord.March(MARCH_TP.MARCH_TP_HELP, lord.Ally)),
        ("10_spd_march 10_spd_collectmarch", Gain.Less, static (lord, _) => lord.March(MARCH_TP.MARCH_TP_COLLECT, lord.Find(MAP_TP.RES))),
        ("10_spd_march 10_spd_monster", Gain.Less, static (lord, _) => lord.March(MARCH_TP.MARCH_TP_MONSTER, lord.Find(MAP_TP.NPC))),
        ("10_spd_march 10_spd_transport", Gain.Less, static (lord, _) => lord.March(MARCH_TP.MARCH_TP_TRANSPORT, lord.Ally)),
        ("10_spd_march 10_spd_mass 10_spd_lairmarch", Gain.Less, static (lord, _) =>
        {
            // What the agenda holds right after publishing isn't the road yet. GoOn lets that
            // entry run and gives the seconds of the next one.
            lord.March(MARCH_TP.MARCH_TP_MASS_PUBLISH, lord.Find(MAP_TP.BOSS));
            return lord.GoOn();
        }),
        ("10_u_spd_march", Gain.Less, static (lord, _) => lord.AtHome(() => lord.March(MARCH_TP.MARCH_TP_HELP, lord.Ally))),
        ("10_spd_collect", Gain.Less, static (lord, _) => lord.Gather()),
        ("10_wt", Gain.More, static (lord, _) => lord.Gather()),
        ("10_cy_cellar", Gain.More, static (lord, _) => lord.Hide()),

        ("1_atk_a 2_atk_a 3_atk_a 4_atk_a 5_atk_a 1_dmg 2_dmg 3_dmg 4_dmg 5_dmg 1_hp 2_hp 3_hp 4_hp 5_hp", Gain.Better, Fight),
        ("1_def_p 2_def_p 3_def_p 4_def_p 5_def_p 1_def_m 2_def_m 3_def_m 4_def_m 5_def_m", Gain.Better, Fight),
        ("29_atk_a 29_def_a 29_hp 9_atk_a 9_def_a 9_hp", Gain.Better, Fight),
        ("10_damage_monster 10_damage_monster_1", Gain.Better, static (lord, _) => lord.Hunt()),
        ("10_u_monster_damage", Gain.Better, static (lord, _) => lord.AtHome(lord.Hunt)),
        ("10_damage_monster 29_atk_a 29_hp", Gain.Better, static (lord, _) => lord.StrikeBoss()),

        ("10_limit_energy", Gain.Added, static (lord, _) => lord.Rest(30 * Span.Day)),
        ("10_recover_energy", Gain.More, static (lord, _) => lord.Rest(Span.Day / 8)),
        ("10_water_recovery", Gain.More, static (lord, _) => lord.Draw(minutes: 10)),
        ("10_water_limit", Gain.Better, static (lord, _) => lord.Draw(minutes: 10_000)),
        ("10_water_cost", Gain.Less, static (lord, _) => lord.CallBack()),
        ("10_temple_capacity", Gain.Added, static (lord, _) => lord.Bury()),
        ("10_b38_capacity", Gain.More, static (lord, _) => lord.Bury()),
        ("10_u_build_res", Gain.Better, static (lord, _) => 1 / lord.Plant()),
    ];

    /// <summary>The bonuses that make work quicker, and where a lord's state has the ends of what they are measured by.</summary>
    static readonly (string Bonus, Func<BonusTests, string> End)[] s_works =
    [
        ("10_spd_build", static _ => "maincity.queue.1.time"),
        ("10_spd_technology", static lord => $"maincity.building_list.{lord.At("B19")}.end_time"),
        ("10_spd_train", static lord => $"maincity.building_list.{lord.At("B7")}.train.time"),
        ("10_spd_trap", static _ => "wall_data.train_data.end_time"),
        ("10_spd_treat", static lord => $"maincity.building_list.{lord.At("B17")}.curetime"),
        ("10_forging_time", static lord => $"maincity.building_list.{lord.At("B22")}.eq_f_t"),
    ];

    /// <summary>
    /// An attempt must end in a Refusal when the number is too high and return quietly otherwise;
    /// nothing else tells IsAllowed where the limit lies.
    /// </summary>
    static readonly (string Bonus, Gain Gain, Attempt Attempt)[] s_limits =
    [
        ("10_train_scaling", Gain.More, static (lord, count) => lord.Ask("BuildingAction.trainSoldier", lord.Recruits(1, count))),
        ("10_march_size", Gain.More, static (lord, count) => lord.March(MARCH_TP.MARCH_TP_ATK_PLAYER, lord.Enemy, count)),
        ("10_array_limit", Gain.Added, static (lord, count) =>
        {
            // Most quadruples its guesses, so without a cap a missing limit would send millions of
            // armies. Numbers above 20 behave like 20, and the limit, with the bonus, has to stay
            // below that.
            for (var i = 0; i < Math.Min(count, 4 * Amount); i++)
                lord.March(MARCH_TP.MARCH_TP_ATK_PLAYER, lord.Enemy, 1);
        }),
        ("10_transport_limit", Gain.Added, static (lord, count) => lord.March(MARCH_TP.MARCH_TP_TRANSPORT, lord.Ally, count)),
        ("10_concentrate_limit", Gain.Added, static (lord, count) => lord.Join(count)),
        ("10_flag_num", Gain.Added, static (lord, count) => lord.Plant(count)),
    ];

    /// <summary>What has a name and is no bonus of a lord, and why.</summary>
    static readonly Dictionary<string, string> s_others = new()
    {
        ["def_p def_m hp hp_max dmg dmg_down hp_wall atk_a atk_p def_a"] = "values of fighters",
        ["spd_build spd_build_res"] = "what a log-in can bring",
        ["29_rage"] = "only the lords of lairs have it",
        ["10_corps_limit 10_march_multiple"] = "nothing gives them; the server wouldn't count them",
        ["ub_harvest ub_build ub_study ub_heroes ub_train ub_hunt ub_raid"] = "points of alliance battles, which the tasks' rows name",
    };

    readonly Player m_lord, m_ally, m_enemy;

    /// <summary>What the lord has of a bonus already.</summary>
    float m_had;

    public BonusTests()
    {
        Open(Usual with { DoNeighboursSleep = true });
        Server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1"));
        m_lord = Player;
        // Whoever lives here comes when he is looked for.
        Server.Console.Run("neighbours");
        // So slow that seconds tell the difference, and with beasts that are a match for an army.
        var tables = Server.Tables;
        // At this speed a road takes long enough for half a bonus to show beyond the tolerance of
        // one second.
        tables["soldier"].SetInt("S1.speed", 1000);
        // Hide sends a hundred S2 as robbers, and this weight keeps their load from deciding how
        // much is left behind.
        tables["soldier"].SetInt("S2.weight", Plenty);
        // A low limit keeps the search short, since each guess has to set up that many flags.
        tables["tolvar_rule"].SetInt("flag_limit", 5);
        // The nearest field may lie on his alliance's land, and what that yields more counts beside the bonus.
        tables["tolvar_rule"].SetInt("collect_bonus", 0);
        foreach (var rule in (string[])["spd_transport", "spd_monster", "heros_soldiers"])
            tables["tolvar_rule"].SetInt(rule, Army);
        // Every beast gets as many S1 as Hunt sends against it. Hunting costs no energy, which
        // Rest relies on: it reads the energy after sending a hunt.
        foreach (var (_, beast) in tables["tolvar_monster"].Rows)
            beast.Merge(JsonTree.Create("soldiers", JsonTree.Create("S1", Army), "single_energy", 0));
        m_lord.Gate = new(Server);
        // The veterans' buildings and alliance have to exist before the lines below look for them:
        // At throws if a building is missing, and Single throws if he has no alliance.
        Server.InTurn(() =>
        {
            var (lord, groups) = (Server.Players.Take(m_lord), Server.Actions);
            groups.Group<BuildingActions>().MakeVeteran(lord);
            groups.Group<HarvestActions>().MakeVeteran(lord);
            groups.Group<BarracksActions>().MakeVeteran(lord);
            groups.Group<Alliances>().MakeVeteran(lord);
            lord.State.SetInt("lord.lv", 60);
            lord.State.SetInt("monster_lock_lv", 5);
            lord.State.SetInt("techView.tech.DRILL", 1);
            lord.State.SetInt($"maincity.building_list.{At("B6")}.build_lv", 20);
            // Prices are read as differences of his stock, so he must be able to afford everything
            // that is measured.
            lord.Receive(JsonTree.Create("R", Plenty, "W", Plenty, "S", Plenty, "I", Plenty, "G", Plenty, "D", Plenty, "MAT_ORE1", 100,
                "MAT_LEATHER1", 100, "FLASH_KILL", 1));
        });
        var alliance = new Records<Alliance>(Server, "alliance").All.Single(one => one.Has(m_lord.Id));
        // Both come from his own kingdom, since March sends armies within the sender's kingdom.
        // The enemy mustn't be shielded, or no army could be sent against him.
        var others = Server.Players.All.Where(lord => lord != m_lord && lord.State.GetInt("lord.k") == m_lord.State.GetInt("lord.k"))
            .ToLookup(lord => alliance.Has(lord.Id));
        (m_ally, m_enemy) = (others[true].First(),
            others[false].First(lord => tables["neighbour"].GetInt(lord.Id + ".is_shielded") == 0));
    }

    (int X, int Y) Ally => Place(m_ally);

    (int X, int Y) Enemy => Place(m_enemy);

    object[] Patients => ["build_idu", At("B17"), "cure_json", """{"S26":300}""", "type", 0];

    [Fact]
    public void Every_bonus_gives_what_it_says()
    {
        // Faults are gathered and reported together, so that one run shows every bonus that is off
        // and not just the first.
        var faults = new List<string>();
        foreach (var (keys, gain, measure) in s_measures)
            foreach (var key in keys.Split(' '))
            {
                // Expect has to run before the look with the bonus: it works from m_had, which
                // each Look overwrites.
                var (without, wanted) = Expect(key, gain, () => Look(key, 0, measure));
                var with = Look(key, BonusFor(gain), measure);
                // Written as not greater than 0, so that NaN from a division fails too. Better
                // only has to reach what is wanted; the others may miss it by the margin in either
                // direction.
                if (!(without > 0) || !(gain == Gain.Better ? with >= wanted : Math.Abs(with - wanted) <= Margin(gain, wanted)))
                    faults.Add(string.Create(CultureInfo.InvariantCulture, $"{key}: {without} became {with}, not {wanted}"));
            }
        foreach (var (key, gain, attempt) in s_limits)
        {
            // The limit is checked from both sides. If 1 was allowed and 5 are added, 6 is wanted
            // with a margin of 1: 5 must be allowed and 8 refused.
            var (without, wanted) = Expect(key, gain, () => Most(key, attempt));
            if (!(without > 0) || !IsAllowed(key, BonusFor(gain), attempt, (int)(wanted - Margin(gain, wanted)))
                || IsAllowed(key, BonusFor(gain), attempt, (int)(wanted + Margin(gain, wanted)) + 1))
                faults.Add(string.Create(CultureInfo.InvariantCulture, $"{key}: no more than {without} didn't become {wanted}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static float BonusFor(Gain gain) => gain == Gain.Added ? Amount : Share;

        // Seconds and counts are whole numbers, so at least 1 is forgiven: 200 may be off by 4,
        // and 30 by 1.
        static double Margin(Gain gain, double wanted) => gain == Gain.Added ? 1 : Math.Max(1, wanted * Rounding);

        (double Without, double Wanted) Expect(string key, Gain gain, Func<double> see)
        {
            // The tuple is evaluated from left to right, and it must be: see() sets m_had, which
            // the second part reads. Bonuses of a kind add up before they count, so with 0.25
            // there already another 0.5 gives 1.75 / 1.25 = 1.4. A yield of 100 then becomes 140,
            // and a time of 140 becomes 100.
            var (seen, more) = (see(), 1 + BonusFor(gain) / (1 + m_had));
            return (seen, gain switch
            {
                Gain.More => seen * more,
                Gain.Less => seen / more,
                Gain.Added => seen + Amount,
                _ => seen * (1 + 2 * Rounding),
            });
        }
    }

    [Fact]
    public void Every_name_of_a_bonus_stands_for_something()
    {
        var known = s_measures.Select(static row => row.Bonuses).Concat(s_limits.Select(static row => row.Bonus)).Concat(s_others.Keys)
            .SelectMany(static keys => keys.Split(' '));
        // A new name in this table fails until it gets a measure, a limit or a reason in s_others.
        // It works in this direction only: a name that is listed here but gone from the table
        // isn't noticed.
        Assert.Empty(Server.Tables["tolvar_buff_type"].GetKeys().Except(known));
    }

    [Fact]
    public void A_boon_counts_for_as_long_as_it_ran()
    {
        // Half of the eight hours that Harvest covers. The field is emptied four hours before the
        // boon ends and again four hours after, so half of the yield grew with it.
        const int Half = Span.Day / 6;
        var boon = Server.Tables["item"].GetSubJsonTree("FOOD_BOON.effect")!;
        var plain = Look("10_R_yield", 0, static (lord, _) => lord.Harvest("R"));
        Turn(() => Ask("BuildingAction.useMainCityBuff", "buffId", "FOOD_BOON"));
        Clock.Advance(boon.GetInt("time") - Half);
        Turn(() => m_lord.Change("R", -m_lord.Count("R")));
        // Collects what has grown so far, so that the next harvest begins to count at this moment.
        Turn(() => Ask("BuildingAction.win", "build_list", $"[{At("B6")}]"));
        Clock.Advance(2 * Half);
        // It has ended since, and the next one has just begun.
        Turn(() => Ask("BuildingAction.useMainCityBuff", "buffId", "FOOD_BOON"));
        var harvest = 0.0;
        Turn(() =>
        {
            m_lord.Change("R", -m_lord.Count("R"));
            harvest = Ask("BuildingAction.win", "build_list", $"[{At("B6")}]").GetDouble($"build_list_win.{At("B6")}.R");
        });
        // With a boon of 0.25, for instance, the ratio must be 1.125. The second boon, begun just
        // before the harvest, would push it higher if it counted for the hours before it.
        Assert.Equal(1 + boon.GetDouble("10_R_yield") / 2, harvest / plain, 0.01);
    }

    /// <summary>
    /// Both are used in one turn, so nothing of the first has run out. GATHER_BOON twice therefore
    /// shows 48 hours, while a truce after a truce shows 24 and not the sum.
    /// </summary>
    [Theory]
    [InlineData("GATHER_BOON", "GATHER_BOON", 48)]
    [InlineData("FOOD_BOON", "RESG3_R", 27)]
    [InlineData("TRUCE_1", "TRUCE_2", 24)]
    public void A_second_boon_adds_its_hours_and_a_truce_takes_the_place_of_the_last(string first, string second, int hours) => Turn(() =>
    {
        Ask("BuildingAction.useMainCityBuff", "buffId", first);
        var boon = Ask("BuildingAction.useMainCityBuff", "buffId", second).GetTree("buff_info." + second);
        Assert.Equal(hours * Span.Hour, boon.GetInt64("endTime") - boon.GetInt64("startTime"));
    });

    [Fact]
    public void A_feast_of_the_alliance_counts_for_as_long_as_it_ran()
    {
        // The same eight hours as in Harvest, so that plain can serve as the yield without a
        // feast.
        const int Full = Span.Day / 3;
        Turn(() => Server.Actions.Group<StudyActions>().MakeVeteran(m_lord));
        // A bonus of 0 changes nothing; Look merely needs a name. Other tests use 10_wt in the
        // same way.
        var plain = Look("10_wt", 0, static (lord, _) => lord.Harvest("R"));
        var (feast, start, end, harvest) = (0.0, 0L, 0L, 0.0);
        Turn(() =>
        {
            // Called for its side effect: the field is collected, and so begins anew at this
            // moment.
            Harvest("R");
            var yields = m_lord.State.GetDouble("update_buff.10_RES_yield");
            (start, end) = (Now, Ask("GroupAction.setGroupSkill", "tech_id", "AT_FEAST").GetInt64("skill_end_time"));
            // Recomputes the sums in update_buff, which are read again in the next statement.
            Server.Standing.Renew(m_lord);
            // The feast's gain relative to the yield without it. If 0.2 and 0.3 are there already
            // and the feast adds 0.15, it is 0.15 / 1.5 = 0.1.
            feast = (m_lord.State.GetDouble("update_buff.10_RES_yield") - yields)
                / (1 + yields + m_lord.State.GetDouble("update_buff.10_R_yield"));
        });
        Clock.Advance(Full);
        Turn(() =>
        {
            m_lord.Change("R", -m_lord.Count("R"));
            harvest = Ask("BuildingAction.win", "build_list", $"[{At("B6")}]").GetDouble($"build_list_win.{At("B6")}.R");
        });
        // The feast must end before the harvest does, or the test would say nothing about the part
        // without it.
        Assert.InRange(end - start, 1, Full - 1);
        Assert.Equal(1 + feast * (end - start) / Full, harvest / plain, 0.001);
        // With a feast of next to nothing the comparison above would hold by itself.
        Assert.True(feast > 0.05);
    }

    /// <param name="start">When the bonuses begin; 0 for before the work. The last second of the shortest is too late to gain any.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    [InlineData(-1)]
    public void Work_goes_on_at_the_best_pace_that_its_lord_has_had_since_it_began(int start)
    {
        // End is a function, because the state is read anew after each change of the bonuses. It
        // also serves forging, whose measure gives 1 / time instead of seconds.
        var works = s_works.Select(work => (work.Bonus, s_measures.First(row => row.Bonuses == work.Bonus).Measure,
            End: (Func<long>)(() => m_lord.State.GetInt64(work.End(this))))).ToList();
        // Both are measured through Look and so leave no work behind. They must come before Give,
        // which writes to the same place in the table as Look.
        var (plain, faster) = (Seconds(0), Seconds(Share));
        start = start < 0 ? (int)plain.Min() - 1 : start;

        Give(start == 0 ? Share : 0);
        var begun = Now;
        // Here the works begin for good, all in one turn, so that begun holds for each of them.
        Turn(() => works.ForEach(work => work.Measure(this, work.Bonus)));
        Clock.Advance(start);
        // What ends takes nothing back, and what begins again gives nothing anew.
        foreach (var share in (float[])[Share, 0, Share, 0])
        {
            Give(share);
            // Up to start the work went at the plain pace, and the rest shrinks in proportion.
            // With 300 seconds plain, 200 with the bonus and a start at 30, it is 30 + 270 * 200 /
            // 300 = 210. That must hold after all four shares, also when the bonus is gone again.
            Assert.All(works.Select((work, i) => (work.Bonus, Seconds: work.End() - begun, Wanted: start + (plain[i] - start) * faster[i] / plain[i])),
                static work => Assert.True(Math.Abs(work.Seconds - work.Wanted) < 2, $"{work}"));
        }

        List<double> Seconds(float share) => works.ConvertAll(work => Look(work.Bonus, share, (lord, bonus) =>
        {
            work.Measure(lord, bonus);
            return work.End() - Now;
        }));

        // Grants the bonuses of all works at once. Create takes names and values in turn, so the
        // pairs are flattened into one array.
        void Give(float share) => Turn(() => Server.Tables["tolvar_technology"].SetSubJsonTree("1.DRILL.1.buff_effect",
            JsonTree.Create(works.SelectMany(work => new object[] { work.Bonus, share }).ToArray())));
    }

    [Theory]
    [InlineData("BuildingAction.useMainCityBuff", "buffId", "GATHER_BOON", "item")]
    [InlineData("WorldwarAction.kingdomEnhance", "id", "4", "tolvar_kingdom_buff")]
    public void Songs_and_kings_help_gatherers_who_are_at_work(string action, string key, string boon, string table)
    {
        var share = Server.Tables[table].GetDouble(boon + ".effect.10_spd_collect");
        Turn(() => Server.Actions.Command("win")!("100"));
        Look("10_wt", 0, (lord, _) =>
        {
            // No time passes between this and the boon, so the whole time of gathering is still
            // ahead when the boon begins.
            var seconds = lord.Gather();
            // Their lord needn't be there.
            (var gate, m_lord.Gate) = (m_lord.Gate, null);
            lord.Ask(action, key, boon);
            m_lord.Gate = gate;
            // The boon is already part of Buff here, so taking its share away gives the pace
            // before. From 0 to 0.5 the time that is left must fall to 1 / 1.5 of what it was.
            Assert.Equal((1 + m_lord.Buff("10_spd_collect", Now) - share) / (1 + m_lord.Buff("10_spd_collect", Now)),
                (lord.Next!.Time - lord.Now) / seconds, 0.01);
            // Look wants a number, and nobody reads this one.
            return 1;
        });
    }

    [Theory]
    [InlineData("atk_a")]
    [InlineData("def_a")]
    [InlineData("hp")]
    public void War_fever_makes_soldiers_stronger(string value)
    {
        // The row's effect is replaced as a whole: first by nothing for the calm fight, then by
        // the one value under test. The ratio has to lie between 1.45 and 2.
        var fever = Server.Tables["craze_buff"].GetTree("5");
        fever["effect"] = new JsonTree();
        var calm = Look("10_wt", 0, Fight);
        fever["effect"] = JsonTree.Create(value, Share);
        // Armour takes its part of each blow, and whoever has fallen strikes no more, so that stronger ones gain more.
        Assert.InRange(Look("10_wt", 0, Fight) / calm, 0.95 + Share, 1.5 + Share);
    }

    [Fact]
    public void An_enraged_lair_strikes_harder()
    {
        var rage = Server.Tables["tolvar_lair_buff"].GetTree("lair1_1.1.effect");
        Assert.InRange(Wounded(50) / Wounded(0), 1.4, 1.8);

        double Wounded(int points) => Look("10_wt", 0, (lord, _) =>
        {
            // Set on each call, so the 50 of the first look doesn't reach the second.
            rage.SetInt("29_rage", points);
            var hurt = m_lord.State.GetInt64("soldier_list.S1.hurt");
            lord.March(MARCH_TP.MARCH_TP_MASS_PUBLISH, lord.Find(MAP_TP.BOSS), Army);
            // The rally takes several entries of the agenda; after three of them the battle is
            // over and the wounded can be counted.
            for (var i = 0; i < 3; i++)
                lord.GoOn();
            return m_lord.State.GetInt64("soldier_list.S1.hurt") - hurt;
        });
    }

    /// <summary>
    /// Unlike Look this keeps what the work does, so later turns and the clock build on it.
    /// </summary>
    void Turn(Action work) => Server.InTurn(() =>
    {
        Server.Players.Take(m_lord);
        work();
    });

    /// <summary>Measures something for a lord with a bonus, and takes back what he has done for it.</summary>
    double Look(string bonus, float value, Measure measure)
    {
        const string Enough = "enough";
        var seen = 0.0;
        // The Refusal at the end makes the server drop the turn, while seen, a local variable,
        // survives it. A Refusal with any other message comes from the deed itself and is reported
        // as an error, with the refusal inside it.
        var end = Assert.Throws<Refusal>(() => Server.InTurn(() =>
        {
            var lord = Server.Players.Take(m_lord);
            // Overwrites whatever bonus the last look or Give has left in the table. Renew must
            // follow, or Buff and the deed would still see the former one.
            Server.Tables["tolvar_technology"].SetSubJsonTree("1.DRILL.1.buff_effect", JsonTree.Create(bonus, value));
            Server.Standing.Renew(lord);
            m_had = lord.Buff(bonus, Now);
            // The same seed for every look, so that chance falls alike with and without the bonus.
            Server.Chance = new Random(7);
            seen = measure(this, bonus);
            throw new Refusal(Enough);
        }));
        return end.Message == Enough ? seen : throw new InvalidOperationException($"Nobody can see what {bonus} does", end);
    }

    /// <summary>
    /// Catches the refusal before Look sees it, so that a no is a result and not an error. Each try
    /// is undone, which keeps the armies or flags of one guess from counting in the next.
    /// </summary>
    bool IsAllowed(string bonus, float value, Attempt attempt, int count) => Look(bonus, value, (lord, _) =>
    {
        try
        {
            attempt(lord, count);
            return 1;
        }
        catch (Refusal)
        {
            return 0;
        }
    }) > 0;

    /// <summary>The highest number that isn't refused to a lord without a bonus.</summary>
    int Most(string bonus, Attempt attempt)
    {
        var (most, refused) = (0, 1);
        // The guesses go 1, 4, 16 and so on. The first one beyond Plenty is 1,073,741,824, which
        // still fits an int and is no longer tried.
        while (refused < Plenty && IsAllowed(bonus, 0, attempt, refused))
            (most, refused) = (refused, 4 * refused);
        // From here most is allowed and refused is too high, and halving the gap keeps it so. With
        // a limit of 10 the pair goes from (4, 16) to (10, 16), (10, 13) and (10, 11), and 10 is
        // the result.
        while (refused - most > 1)
        {
            var middle = (most + refused) / 2;
            (most, refused) = IsAllowed(bonus, 0, attempt, middle) ? (middle, refused) : (most, middle);
        }
        return most;
    }

    /// <summary>
    /// Calls the action itself instead of going through Answer, so a refusal arrives as an
    /// exception, which Look and IsAllowed depend on. An action that gives nothing counts as an
    /// empty reply.
    /// </summary>
    JsonTree Ask(string action, params object[] arguments) =>
        ((PlayerAction)Server.Actions.Action(action)!)(m_lord, JsonTree.Create(arguments)) ?? new();

    double Time(string action, params object[] arguments) => Ask(action, arguments).GetInt64("end_time") - Now;

    double Price(string good, string action, params object[] arguments)
    {
        // The reply needn't name the price: it is what the stock has lost, so the action mustn't
        // bring in any of the same good.
        var before = m_lord.Count(good);
        Ask(action, arguments);
        return before - m_lord.Count(good);
    }

    /// <summary>Where a kind of building stands.</summary>
    string At(string building) => m_lord.State.GetSubJsonTree("maincity.building_list")!.Rows
        .First(row => row.Row.GetString("build_id") == building).Id;

    /// <summary>
    /// Kinds 1 and 5 are trained in B7, and 2 to 4 in B8 to B10. Kind 2, for example, gives B8 and
    /// soldier S27.
    /// </summary>
    object[] Recruits(int kind, int count) => ["build_idu", At(kind is 1 or 5 ? "B7" : $"B{6 + kind}"), "soldier_id", $"S{25 + kind}",
        "num_soldier", count, "time", 0, "quick", 0];

    /// <summary>What a field has after eight hours.</summary>
    double Harvest(string good)
    {
        // G falls to the last case, B11, and so would any unknown letter.
        var field = At(good switch { "W" => "B3", "S" => "B4", "I" => "B5", "R" => "B6", _ => "B11" });
        m_lord.Change(good, -m_lord.Count(good));
        // Sets the field back by a third of a day, so that eight hours have grown without moving
        // the clock. The note is removed, so that growth recorded earlier doesn't count as well.
        m_lord.State.SetInt64($"maincity.building_list.{field}.start_time", Now - Span.Day / 3);
        m_lord.Notes.Remove("grown");
        return Ask("BuildingAction.win", "build_list", $"[{field}]").GetDouble($"build_list_win.{field}.{good}");
    }

    /// <summary>How long the altar burns for a prisoner.</summary>
    double Bless()
    {
        // An altar that is out has its end in the past, so the gain is counted from now; one that
        // still burns is counted from its end.
        var before = Math.Max(Now, Ask("BuildingAction.altarView").GetInt64("endTime"));
        Server.Actions.Command("capture")!("");
        Ask("WorldwarAction.prisonKill", "uid", Ask("WorldwarAction.prisonView").GetSubJsonTreeList("jailList")[0].GetString("uid"));
        return Ask("BuildingAction.altarView").GetInt64("endTime") - before;
    }

    static (int X, int Y) Place(Player lord) => (lord.State.GetInt("lord.x"), lord.State.GetInt("lord.y"));

    (int X, int Y) Find(MAP_TP kind)
    {
        // A boss is looked for by the name of its lair, the same one whose rage
        // An_enraged_lair_strikes_harder changes.
        var found = Ask("WorldwarAction.findPos", "map_tp", (int)kind, "map_lv", 1, "map_id", kind == MAP_TP.BOSS ? "lair1_1" : "1");
        return (found.GetInt("pos.x"), found.GetInt("pos.y"));
    }

    /// <summary>Sends an army, or goods in its place, and gives the seconds that it will take.</summary>
    double March(MARCH_TP purpose, (int X, int Y) target, int count = 100, string soldier = "S1", bool isLed = false, Player? owner = null,
        string rally = "")
    {
        var lord = Server.Players.Take(owner ?? m_lord);
        // A cart carries goods and no soldiers, and never fewer than 3000, so smaller counts all
        // send the same load.
        var isCart = purpose == MARCH_TP.MARCH_TP_TRANSPORT;
        lord.State.SetInt($"soldier_list.{soldier}.curnum", Plenty);
        Server.Hear("REQ_MARCH_OUT", lord, JsonTree.Create("k", lord.State.GetInt("lord.k"), "x", target.X, "y", target.Y,
            "tp", (int)purpose, "lastTime", 300, "massId", rally, "resources", Counts("R", isCart ? Math.Max(count, Army) : 0),
            "formation", JsonTree.Create("soldier", Counts(soldier, isCart ? 0 : count),
                "hero", Counts("H1", isLed || purpose == MARCH_TP.MARCH_TP_MONSTER ? 1 : 0))));
        // The new army has the highest number in the agenda, so Next is the one that was just
        // sent.
        return Next!.Time - Now;

        // Nothing to send gives an empty list, not an entry with a count of 0.
        static List<JsonTree> Counts(string id, int count) => count > 0 ? [JsonTree.Create("k", id, "v", count)] : [];
    }

    /// <summary>When the army that was sent last will be somewhere.</summary>
    Entry? Next => Server.Agenda.All.Where(static entry => entry.Method == "MarchActions.Next")
        .MaxBy(static entry => int.Parse(entry.Id));

    /// <summary>Lets the last army arrive, and gives the seconds until it goes on.</summary>
    double GoOn()
    {
        // Runs the entry at once and leaves the clock alone, so all times stay relative to the
        // same Now. It is removed first, so that the agenda can't run it again. If no entry is
        // left, the result is 0.
        var entry = Next!;
        Server.Agenda.Remove(entry);
        Server.Actions.Later(entry.Method)!(entry.Arguments);
        return Next?.Time - Now ?? 0;
    }

    double Gather()
    {
        // The army has arrived after GoOn, so what remains until its next entry is the time of
        // gathering.
        March(MARCH_TP.MARCH_TP_COLLECT, Find(MAP_TP.RES));
        return GoOn();
    }

    /// <summary>How many enemies fall for each of his own soldiers.</summary>
    static double Fight(BonusTests lord, string bonus)
    {
        // The part before the first underscore chooses the army: 2 sends S2, 9 sends S1 led by a
        // hero, and longer ones such as 29 or 10 send plain S1.
        var (kind, enemy) = (bonus.Split('_')[0], lord.Server.Players.Take(lord.m_enemy));
        // The enemy gets the same army for every fight, 1500 each of S1 and S4, so that only the
        // bonus makes a difference.
        enemy.State["soldier_list"] = new JsonTree();
        foreach (var id in new[] { "S1", "S4" })
            enemy.State.SetSubJsonTree("soldier_list." + id,
                JsonTree.Create("soldier_id", id, "sum", Army / 2, "curnum", Army / 2, "hurt", 0, "cnum", 0));
        lord.March(MARCH_TP.MARCH_TP_ATK_PLAYER, lord.Enemy, Army, kind.Length == 1 && kind != "9" ? "S" + kind : "S1", kind == "9");
        // Both have kills from before, so only what this battle adds is compared.
        var before = (Kills(lord.m_lord), Kills(enemy));
        lord.GoOn();
        return (double)(Kills(lord.m_lord) - before.Item1) / (Kills(enemy) - before.Item2);

        static long Kills(Player lord) => lord.State.GetInt64("lord.kill_num");
    }

    /// <summary>How many soldiers come home whole for each who is wounded.</summary>
    double Hunt()
    {
        var hurt = m_lord.State.GetInt64("soldier_list.S1.hurt");
        March(MARCH_TP.MARCH_TP_MONSTER, Find(MAP_TP.NPC), Army);
        // The first step brings the army to the beast and the second one takes it further, before
        // the wounded are counted.
        GoOn();
        GoOn();
        // With 60 newly wounded it would be 3000 / 60 = 50; fewer wounded give more, as Better
        // demands.
        return (double)Army / (m_lord.State.GetInt64("soldier_list.S1.hurt") - hurt);
    }

    /// <summary>How deep the wounds are that an army strikes the kingdom's boss.</summary>
    double StrikeBoss()
    {
        Server.Actions.Group<BossActions>().MakeVeteran(m_lord);
        // The view tells where the boss stands, so it must be asked before the army can be sent.
        var boss = Ask("WorldBossAction.view");
        March(MARCH_TP.MARCH_TP_MONSTER, (boss.GetInt("x"), boss.GetInt("y")), Army);
        GoOn();
        return Ask("WorldBossAction.ranking").GetDouble("my_hurt");
    }

    /// <summary>The same where all land is that of his alliance.</summary>
    double AtHome(Func<double> work)
    {
        var land = Server.Tables["union_build"];
        // The table isn't part of the lord's state, so the size is remembered here and put back in
        // the end, even if the work is refused.
        var size = land.GetInt("UB1.size");
        land.SetInt("UB1.size", 200);
        try
        {
            return work();
        }
        finally
        {
            land.SetInt("UB1.size", size);
        }
    }

    /// <summary>What robbers leave of a good.</summary>
    double Hide()
    {
        (m_lord.State["soldier_list"], m_lord.State["time_buff"]) = (new JsonTree(), new JsonTree());
        // The lord has neither soldiers nor timed boons at this point, so neither bears on how
        // much is taken. The army belongs to the enemy and marches to the lord's own city.
        March(MARCH_TP.MARCH_TP_ATK_PLAYER, Place(m_lord), 100, "S2", owner: m_enemy);
        GoOn();
        return m_lord.Count("R");
    }

    /// <summary>The energy of a lord who was tired so long ago.</summary>
    double Rest(int seconds)
    {
        (m_lord.State["a_power"], m_lord.State["a_power_t"]) = (0, Now - seconds);
        // Sending a hunt makes the server bring the energy up to date, and the hunt itself costs
        // none. After 30 days the result is the limit, after three hours it shows the pace.
        March(MARCH_TP.MARCH_TP_MONSTER, Find(MAP_TP.NPC));
        return m_lord.State.GetInt("a_power");
    }

    /// <summary>The water of a well that was empty so long ago.</summary>
    double Draw(int minutes)
    {
        // The well starts empty. Ten minutes show how fast it fills, while 10,000, almost a week,
        // show where it stops.
        Souls(Plenty, 0, minutes);
        return Ask("ChurchAction.Info").GetDouble("water");
    }

    /// <summary>What the lives of soldiers cost.</summary>
    double CallBack()
    {
        // The time is set to now, so no water flows in and all that is missing afterwards is the
        // price.
        Souls(1000, Plenty, 0);
        Ask("ChurchAction.Survive", "list", """{"S26":1000}""", "type", 1);
        return Plenty - m_lord.State.GetInt64("churchView.water");
    }

    /// <summary>
    /// Merge replaces these three values and leaves the rest of the church as it is. The time is
    /// moved back, so the water for those minutes is due at the next look.
    /// </summary>
    void Souls(long count, long water, int minutes) => m_lord.State.GetSubJsonTree("churchView")!.Merge(
        JsonTree.Create("soul_list", JsonTree.Create("S26", count), "water", water, "pro_time", Now - 60 * minutes));

    /// <summary>How many souls find room in the church.</summary>
    double Bury()
    {
        m_lord.State.SetSubJsonTree("churchView.soul_list", new());
        // Far more than there is room for, and two days old, so that Settle fills the church to
        // its limit and the souls found there are its capacity.
        m_lord.State.SetSubJsonTree("icuSoliderView.icu_list.1", JsonTree.Create("id", "S1", "num", Plenty, "t", Now - 2 * Span.Day));
        m_lord.State["icu_start_time"] = Now - 2 * Span.Day;
        Server.Actions.Group<EmergencyActions>().Settle(m_lord);
        return m_lord.State.GetInt64("churchView.soul_list.S1");
    }

    /// <summary>Sets up flags for his alliance, wherever there is room, and gives the price of the last one.</summary>
    double Plant(int count = 1)
    {
        Server.Actions.Group<StudyActions>().MakeVeteran(m_lord);
        var (place, price) = (Ask("GroupAction.groupBuildView").GetSubJsonTreeList("flag")[0], 0L);
        // Tries the 80 by 80 cells around the first flag, row by row: step 0 is at (-40, -40) from
        // it, and step 80 at (-40, -39). Only a flag that was set up lowers count. A BadRequest
        // means that the cell won't do and the next one is tried; any other refusal, such as that
        // of the limit, goes to the caller, and so does a BadRequest once all 6400 cells are used
        // up.
        for (var step = 0; count > 0; step++)
        {
            // Read anew before each try, so that price ends up as the cost of the last flag alone.
            var before = Ask("GroupAction.getWarehouseRes").GetInt64("UW");
            try
            {
                Server.Hear("REQ_GROUP_BUILD", m_lord, JsonTree.Create("k", place["k"], "x", place.GetInt("x") + step % 80 - 40,
                    "y", place.GetInt("y") + step / 80 - 40, "buildId", "UB9"));
                (count, price) = (count - 1, before - Ask("GroupAction.getWarehouseRes").GetInt64("UW"));
            }
            catch (Refusal refusal) when (refusal.Code == Refusal.BadRequest && step < 80 * 80)
            {
                // There is no room.
            }
        }
        return price;
    }

    /// <summary>An ally joins the lord's rally.</summary>
    void Join(int count)
    {
        m_lord.State.SetInt($"maincity.building_list.{At("B27")}.build_lv", 1);
        March(MARCH_TP.MARCH_TP_MASS_PUBLISH, Find(MAP_TP.BOSS), 1);
        // Must be read before the ally marches, because his army is then the latest and Next would
        // give that one.
        var rally = Next!.Arguments.GetString("id");
        March(MARCH_TP.MARCH_TP_MASS_JOIN, Place(m_lord), count, owner: m_ally, rally: rally);
    }
}
