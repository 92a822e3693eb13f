namespace Crownmere.Tests;

/// <summary>Measures in real fights whether skills do what their rows and their texts promise.</summary>
public sealed class AllSkillsTests : FightTest
{
    /// <summary>The first wolf falls, since some skills wait for that.</summary>
    const string Group = "M1 M1 M2 M3 M4 M6";

    const string Boss = "M11";
    const int Seconds = 60;

    /// <summary>Blows of one use when it isn't the row that says them: "Second Arrow" and "Second Flask" add one.</summary>
    static readonly Dictionary<string, int> s_blows = new() { ["H2_1"] = 2, ["H20_2"] = 2 };

    /// <summary>Strike at least three of a group with one blow, though they aim at one.</summary>
    static readonly string[] s_piercing = ["H3_3"];

    /// <summary>Strike by an effect: a rune that bursts, a mirror, visits, patience, a ram, a dragon's wrath.</summary>
    static readonly string[] s_indirect = ["H3_5", "H7_5", "H12_3", "H14_3", "H16_3", "H30_3"];

    /// <summary>Kinds of effects that last as long as their rows say, whatever happens.</summary>
    static readonly string[] s_lasting =
    [
        "ObjectNumeric", "AddSkillNumeric", "DamagePercentDecrease", "DamageMulti", "Thorn", "Bati", "Wudi", "NoDmg", "NoMove", "NoMiss",
        "CanNotBeHeal", "ForbidSkill", "ForbidSkillType",
    ];

    /// <summary>What a guest gives goes with her.</summary>
    const string OfGuest = "E_foresight";

    readonly Dictionary<string, Deeds> m_deeds = [];

    /// <summary>When each effect has begun, and when it was there for the last time.</summary>
    readonly Dictionary<XEffect, (float From, float To)> m_lasted = [];

    public override void Dispose()
    {
        ConfigManager.ReloadConfig("effect");
        base.Dispose();
    }

    [Theory]
    [InlineData("H1 H2 H3 H4 H5")]
    [InlineData("H6 H7 H8 H9 H10")]
    [InlineData("H11 H12 H13 H14 H15")]
    [InlineData("H16 H17 H18 H19 H20")]
    [InlineData("H21 H22 H23 H24 H25")]
    [InlineData("H26 H27 H28 H29 H30")]
    [InlineData("H1 H9 H22")]
    public void Heroes_do_what_their_skills_promise(string heroes)
    {
        Measure(heroes, Group);
        var faults = Faults(heroes, isGroup: true).ToList();
        m_deeds.Clear();
        m_lasted.Clear();
        Measure(heroes, Boss);
        Assert.Empty(faults.Concat(Faults(heroes, isGroup: false)));
    }

    [Theory]
    [InlineData("M1 M2 M3 M4 M5 M6")]
    [InlineData("M11 M12 M13 M14")]
    public void Monsters_do_what_their_skills_promise(string monsters)
    {
        Measure("H1 H8 H9 H2 H5", monsters);
        var faults = Faults(monsters, isGroup: true).ToList();
        m_deeds.Clear();
        m_lasted.Clear();
        Measure("H1", monsters);
        Assert.Empty(faults.Concat(Faults(monsters, isGroup: false)));
    }

    /// <summary>
    /// Neither the way of an arrow nor the last of several quick blows holds them up, and a little haste makes no great difference.
    /// </summary>
    [Fact]
    public void The_faster_a_hero_is_the_more_often_he_strikes()
    {
        foreach (var hero in Enumerable.Range(1, 30).Select(static number => $"H{number}"))
        {
            var blows = ((int[])[0, 25, 120]).Select(haste => CountBlows(hero, haste)).ToList();
            Assert.True(blows[0] <= blows[1] && blows[1] < blows[2] && blows[1] < blows[0] * 1.3f,
                $"{hero} strikes {string.Join(", ", blows)} times.");
        }
    }

    [Fact]
    public void What_the_falconer_has_seen_becomes_one_great_shot_however_fast_he_is()
    {
        var shots = "";
        var falconer = Spar("H17", "M1 M3 M4", 120);
        falconer.GetEventController().SetEventListener("attack_end", falconer.GetPropController(), e => shots +=
            e.ps.GetString("skill_id") == "H17_1" ? ((List<GameObject>)e.ps["targets"]!).Count > 1 ? "great " : "small " : "");
        Pass(40);
        Assert.Contains("great", shots);
        Assert.DoesNotContain("great great", shots);
    }

    /// <summary>These kinds of effects have no end of their own.</summary>
    [Theory]
    [InlineData("H5", "H5_5", "E_guard_light")]
    [InlineData("H26", "H26_2 H26_3", "E_open_wound")]
    public void Nothing_hurts_for_ever(string hero, string skills, string effect)
    {
        Fight(hero + " H1", "H9", mode: BattleDisplayType.Normal);
        RunUntil(static () => GlobalManager.isBattleStart);
        List<GameObject> all = [.. Battle.aPlayerFormation, .. Battle.bPlayerFormation!];
        foreach (var unit in all)
        {
            unit.GetCombatController().GetNakedCp()!["max_hp"] = 1_000_000;
            unit.FireEvent("e_cp");
            unit.GetCombatController().FillHp(true);
            unit.GetBehaviorController().SetAutoUseAutoSkill(false);
        }
        RunSeconds(5);
        foreach (var skill in skills.Split(' '))
        {
            all.Find(unit => unit.GetPropController().GetString("id") == hero)!.GetCombatController().ForceUseSkill(skill);
            RunSeconds(3);
        }
        RunUntil(() => all.Exists(unit => unit.GetEffectController().GetEffectCount(effect) > 0));
        RunSeconds(8);
        Assert.DoesNotContain(all, unit => unit.IsDead() || unit.GetEffectController().GetEffectCount(effect) > 0);
    }

    /// <summary>The poison of a dead enemy strikes in his name.</summary>
    [Theory]
    [InlineData("H1 H2 H3 H4 H5")]
    [InlineData("H6 H7 H8 H9 H10")]
    [InlineData("H11 H12 H13 H14 H15")]
    [InlineData("H16 H17 H18 H19 H20")]
    [InlineData("H21 H22 H23 H24 H25")]
    [InlineData("H26 H27 H28 H29 H30")]
    public void What_a_hero_always_does_outlives_his_enemies(string heroes)
    {
        Fight(heroes, "H1 H6", mode: BattleDisplayType.Normal);
        RunUntil(static () => GlobalManager.isBattleStart);
        foreach (var unit in (List<GameObject>)[.. Battle.aPlayerFormation, .. Battle.bPlayerFormation!])
            Strengthen(unit);
        RunSeconds(1);
        var before = Habits();
        var enemy = Battle.bPlayerFormation!.GetHero("H6")!;
        enemy.GetBehaviorController().OnDeath(null);
        Run(2);
        foreach (var hero in Battle.aPlayerFormation)
            CombatController.DoDamage(hero, new()
            {
                Striker = new() { attacker = enemy, skillProp = new() { ["id"] = "H6_2" } }, damageType = DAMAGE_TYPE.PHYSICAL_ATTACK,
                directDmgValue = 1,
            }, 1);
        RunSeconds(1);
        Assert.NotEmpty(before);
        Assert.Empty(before.Except(Habits()));

        static List<string> Habits() =>
        [
            .. Battle.aPlayerFormation.SelectMany(static hero => hero.GetEffectController().GetAllEffect().Values
                .Where(static effect => effect.state == XEffect.STATE.STARTED && effect.keep_time == 0
                    && ConfigManager.GetRow("skill", effect.belongSkillID).GetInt("skill_type") == 4)
                .Select(effect => $"{hero.GetPropController().GetString("id")} {effect.effectID}")),
        ];
    }

    [Fact]
    public void Whoever_falls_under_the_call_of_the_grave_rises_for_its_caller()
    {
        Fight("H1 H2 H5", "M14 M3", mode: BattleDisplayType.Normal);
        RunUntil(static () => GlobalManager.isBattleStart);
        foreach (var unit in (List<GameObject>)[.. Battle.aPlayerFormation, .. Battle.bPlayerFormation!])
            Strengthen(unit);
        GameObject? called = null;
        RunUntil(() => (called = Battle.aPlayerFormation.m_heros
            .Find(static hero => hero.GetEffectController().GetEffectCount("E_grave_call") > 0)) is not null);
        called.Alive()!.GetBehaviorController().OnDeath(null);
        RunUntil(() => !called.IsNullOrDead());
        Assert.Contains(called, Battle.bPlayerFormation!.m_heros);
        Assert.Equal(2, Battle.aPlayerFormation.m_heros.Count);
    }

    /// <summary>Lets both sides fight for a minute and writes down what each skill does.</summary>
    void Measure(string heroes, string monsters)
    {
        MarkEffects();
        Fight(heroes, monsters, mode: BattleDisplayType.Normal);
        RunUntil(static () => GlobalManager.isBattleStart);
        List<GameObject> all = [.. Battle.aPlayerFormation, .. Battle.bPlayerFormation!];
        foreach (var unit in all)
        {
            if (monsters != Group || unit != Battle.bPlayerFormation!.m_heros[0])
                Strengthen(unit);
            unit.GetBehaviorController().SetAutoUseActiveSkill(true);
            unit.GetBehaviorController().SetNoMiss(true);
            Watch(unit);
        }
        for (var frame = 0; frame < Seconds / Frame; frame++)
        {
            Run(1);
            // Some are called in the course of the fight.
            foreach (var unit in Battle.aPlayerFormation.Concat(Battle.bPlayerFormation!).Where(static unit => !unit.IsNullOrDead()))
                foreach (var effect in unit.GetEffectController().GetAllEffect().Values)
                {
                    var deeds = Of(effect.belongSkillID);
                    deeds.Effects.Add((effect.effectID, unit != effect.sender && Camp(unit) == Camp(effect.sender)));
                    // The winners shed everything.
                    if (!GlobalManager.isBattleEnd && effect.state != XEffect.STATE.STOPPED)
                        m_lasted[effect] = (m_lasted.TryGetValue(effect, out var seen) ? seen.From : Now, Now);
                }
        }
    }

    /// <summary>Gives all effects a kind of damage that no skill has, so that their blows can be told from the skills' own.</summary>
    static void MarkEffects()
    {
        foreach (var (_, row) in ConfigManager.GetConfig("effect")!.Rows)
        {
            row.frozen = false;
            row["damage_type"] = (int)DAMAGE_TYPE.PHYSICAL_AND_HEAL;
        }
    }

    /// <summary>Nobody may fall too early, but some skills wait until their hero has lost much.</summary>
    static void Strengthen(GameObject unit)
    {
        unit.GetCombatController().GetNakedCp()!["max_hp"] = 300_000;
        unit.FireEvent("e_cp");
        unit.GetPropController().SetInt("hp", 100_000, true);
    }

    static float Now => GlobalManager.battleTimeMgr.GetTime();

    /// <summary>Effects on the living that have ended before their time.</summary>
    IEnumerable<XEffect> Broken => m_lasted.Where(pair => pair.Key is XObjectEffect { master: var unit } effect && !unit.IsNullOrDead()
        && s_lasting.Contains(effect.effectType) && effect.effectID != OfGuest
        && pair.Value.To < m_lasted.Values.Max(static other => other.To) && pair.Value.To - pair.Value.From < effect.keep_time - 0.3f)
        .Select(static pair => pair.Key);

    /// <summary>How many plain blows a hero strikes in half a minute.</summary>
    int CountBlows(string id, int haste)
    {
        var hero = Spar(id, "M12", haste);
        hero.GetBehaviorController().SetAutoUseAutoSkill(false);
        Pass(30);
        return hero.GetCombatController().GetSkillObject(id + "_1")!.useCount;
    }

    /// <summary>Lets a hero, faster than usual, practise on enemies who only stand there.</summary>
    GameObject Spar(string id, string enemies, int haste)
    {
        Fight(id, enemies);
        RunUntil(static () => GlobalManager.isBattleStart);
        foreach (var enemy in Battle.bPlayerFormation!)
        {
            enemy.GetBehaviorController().SetAutoUseSkill(false);
            enemy.GetBehaviorController().SetAutoUseActiveSkill(false);
            enemy.GetBehaviorController().SetNoDamage(true);
        }
        var hero = Battle.aPlayerFormation.m_heros[0];
        hero.GetBehaviorController().SetAutoUseActiveSkill(false);
        hero.GetPropController().GetSubJsonTree("e_cp")!.AddFloat("attack_speed", haste);
        hero.FireEvent("e_cp");
        return hero;
    }

    static void Pass(int seconds)
    {
        for (var ticks = seconds * 30; ticks > 0; ticks--)
        {
            BattleMgr.instance.BattleMainUpdate(0);
            GlobalManager.battleTimeMgr.ManualUpdate();
        }
    }

    static string? Camp(GameObject? unit) => unit.Alive()?.GetCombatController().camp;

    void Watch(GameObject unit)
    {
        Listen("use_skill", e => Of(e).Begin(HealsOf(unit)));
        Listen("broken_skill", e => Of(e).IsBroken = true);
        Listen("attack_end", e => Of(e).End(HealsOf(unit)));
        Listen("damage_modify", e =>
        {
            var hit = (DamageCalContext)e.ps.GetObject("damage_result")!;
            // Thrown back, a blow counts as the victim's own.
            var isIndirect = hit.damageType == DAMAGE_TYPE.PHYSICAL_AND_HEAL || e.ps.GetGameObject("attacker") == unit;
            Of(hit.skillProp?.GetString("id") ?? "").Strike(unit, isIndirect);
        });

        void Listen(string name, CsCallbackFunc call) => unit.GetEventController().SetEventListener(name, unit.GetPropController(), call);
    }

    Deeds Of(XEvent e) => Of(e.ps.GetString("skill_id"));

    Deeds Of(string skill) => m_deeds.TryGetValue(skill, out var deeds) ? deeds : m_deeds[skill] = new();

    static int HealsOf(GameObject unit)
    {
        var (stat, uid) = (CombatStatMgr.instance.GetCombatStat(), unit.GetPropController().GetString("uid"));
        return stat.GetInt($"1.hero.{uid}.heal.n") + stat.GetInt($"2.hero.{uid}.heal.n");
    }

    /// <summary>What the skills of some units don't do, though their rows say so.</summary>
    IEnumerable<string> Faults(string units, bool isGroup)
    {
        foreach (var id in units.Split(' ').SelectMany(Skills))
        {
            var (row, deeds, against) = (ConfigManager.GetRow("skill", id), Of(id), isGroup ? "a group" : "one");
            // Once in a while nobody can be reached just then.
            var blows = isGroup && s_piercing.Contains(id) ? 3 : s_blows.GetValueOrDefault(id, row.GetFloatList("execute_depth").Count);
            var wanted = blows * Math.Max(deeds.Whole - 1, 1);
            var kind = row.GetEnum<DAMAGE_TYPE>("damage_type");
            var strikes = kind is DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK;
            // Against a lone boss nobody falls, for which some wait.
            if (deeds.Whole == 0 && (isGroup || deeds.Uses > 0))
                yield return $"{id} never comes about against {against}: {deeds.Uses} uses";
            if (strikes && deeds.Blows < wanted)
                yield return $"{id} lands {deeds.Blows} of {wanted} blows against {against}";
            if (strikes && isGroup && row.GetInt("target_count") == 0 && deeds.Reach < 2)
                yield return $"{id} reaches {deeds.Reach} of a group";
            if (kind == DAMAGE_TYPE.HEAL && deeds.Heals < deeds.Whole)
                yield return $"{id} heals {deeds.Heals} times in {deeds.Whole} uses";
            if (s_indirect.Contains(id) && deeds.IndirectBlows == 0)
                yield return $"{id} strikes nobody by its effect against {against}";
            foreach (var effect in row.GetEntries("target_effect").Concat(row.GetEntries("self_effect"))
                .Select(static e => e.GetString("id")))
                if (deeds.Whole > 0 && !s_indirect.Contains(id) && !deeds.Effects.Any(seen => seen.Id == effect))
                    yield return $"{id} puts {effect} on nobody against {against}";
            foreach (var effect in Broken.Where(effect => effect.belongSkillID == id).Select(static effect => effect.effectID).Distinct())
                yield return $"{id} lets {effect} end too early";
            foreach (var (effect, _) in deeds.Effects.Where(static seen => seen.IsOnFriend && EffectBuilder.IsBatiImmunityEffect(seen.Id)))
                if (!isGroup)
                    yield return $"{id} puts {effect} on friends";
        }
    }

    /// <summary>Those that are used again and again.</summary>
    static IEnumerable<string> Skills(string unit) => ConfigManager.GetConfig("skill")!.GetKeys()
        .Where(id =>
            id.StartsWith(unit + "_", StringComparison.Ordinal) && ConfigManager.GetConfig("skill", id)!.GetInt("skill_type") != 4);

    /// <summary>What a skill has done in a fight.</summary>
    sealed class Deeds
    {
        readonly HashSet<GameObject> m_struck = [];
        int m_healsBefore;

        public int Uses { get; private set; }

        /// <summary>Uses of which nothing was lost.</summary>
        public int Whole { get; private set; }

        public bool IsBroken { get; set; }

        public int Blows { get; private set; }

        /// <summary>Those of its effects.</summary>
        public int IndirectBlows { get; private set; }

        /// <summary>The most opponents that one use has struck.</summary>
        public int Reach { get; private set; }

        public int Heals { get; private set; }

        public HashSet<(string Id, bool IsOnFriend)> Effects { get; } = [];

        public void Begin(int heals)
        {
            Uses++;
            (m_healsBefore, IsBroken) = (heals, false);
            m_struck.Clear();
        }

        public void End(int heals)
        {
            Whole += IsBroken ? 0 : 1;
            Heals += heals - m_healsBefore;
        }

        public void Strike(GameObject target, bool isIndirect)
        {
            if (isIndirect)
            {
                IndirectBlows++;
                return;
            }
            Blows++;
            m_struck.Add(target);
            Reach = Math.Max(Reach, m_struck.Count);
        }
    }
}
