/*
 * Writes an effect into the game's tables, lets a hero's skill H1_1 bring it into a full battle
 * and judges it by the record. Each case compares three courses: a plain battle with a harmless
 * effect in its place, the battle with the effect, and a replay of the latter. Fight changes the
 * tables and returns the deeds, which Deeds turns into lines of text that can be compared. Plain
 * battles are kept in a static dictionary shared by the cases, while Dispose restores the tables
 * after each one.
 */
namespace Crownmere.Tests;

/// <summary>
/// All kinds of effects in real battles: a hero puts one on whom he strikes, or on himself, whenever none is there. The record tells what
/// it does and that it ends, and the battle takes the same course when it is fought again.
/// </summary>
public sealed class EffectsInBattleTests : FightTest
{
    /// <summary>No sign of its own: the effect only changes the course of the battle.</summary>
    const string Course = "";

    /// <summary>
    /// Like the rows of the cases, this is the inside of a JSON object without its braces, so that
    /// pieces can be joined with commas before Row closes them.
    /// </summary>
    const string Mark = """ "effect_type": "Flag" """;
    /// <summary>
    /// So high a "miss" is there to make blows at its bearer fail, which is what MissTrigger and
    /// QiShiErBian are given it for.
    /// </summary>
    const string Dodges = """ "effect_type": "ObjectNumeric", "numeric_type": "miss", "base_value_added": 100000, "keep_time": 1 """;

    /// <summary>Battles in which the hero leaves mere marks.</summary>
    static readonly Dictionary<string, List<string>> s_plain = [];

    public override void Dispose()
    {
        // Fight writes into the shared tables themselves. Unless they were read anew, its rows and
        // the changed skills would reach later tests, and a case for target_effect would still
        // find the self_effect of the case before.
        foreach (var table in (string[])["effect", "skill"])
            ConfigManager.ReloadConfig(table);
        base.Dispose();
    }

    /// <param name="kind">The effect's type, after a + for one of his own.</param>
    /// <param name="sign">What the record tells of it; nothing when it only shows in the course of the battle.</param>
    /// <param name="row">What else its row says. The effect "T_with" comes along with it.</param>
    /// <param name="with">The row of that.</param>
    [Theory]
    [InlineData("Basic", "begun")]
    [InlineData("LeanBack", "Damage")]
    [InlineData("LeanBackAndDizzy", "Damage", """ "distance": 1 """)]
    [InlineData("HitBack", "hitback", """ "distance": 2 """)]
    [InlineData("Dizzy", "Stun")]
    [InlineData("Bounce", "bounce", """ "height": 1, "floating_time": 0.2 """)]
    [InlineData("Frozen", "frozen")]
    [InlineData("HitFly", "hitfly", """ "distance": 2, "range": 45 """)]
    [InlineData("Nightmare", Course)]
    [InlineData("+Charge", "stop_charge", """ "speed": 8, "radius": [3, 3] """)]
    [InlineData("+Hidden", Course)]
    [InlineData("+TongXinYiTi", "cancel_hidden")]
    [InlineData("+JingShiYiBang", Course, """ "radius": [3, 3] """)]
    [InlineData("+CircleMove", Course)]
    [InlineData("+YueLi", Course)]
    [InlineData("+GoAndBackMove", "line_move")]
    [InlineData("+ShunShenZhuaJi", "teleport")]
    [InlineData("+JumpAndAttack", "jumpAndAttack")]
    [InlineData("+JumpToTarget", "jumpAndAttack")]
    [InlineData("+BlinkGoBack", "teleport")]
    [InlineData("+Move", "move_to_pos", """ "distance": 2 """)]
    [InlineData("+Teleport", "teleport")]
    [InlineData("+TeleportBack", "teleport")]
    [InlineData("Vortex", Course)]
    [InlineData("Flag", "begun")]
    [InlineData("+Wudi", "flow_wudi")]
    [InlineData("+Bati", "flow_bati", "", """ "effect_type": "Composite", "attach_effect_id": ["E_stun"] """)]
    [InlineData("+NoDmg", "flow_block_physical_dmg")]
    [InlineData("+NoDirectDmg", "flow_no_direct_dmg", "", """ "effect_type": "Curse", "percent": 0.1, "count": 2, "keep_time": 1 """)]
    [InlineData("NoMove", Course)]
    [InlineData("NoMiss", Course)]
    [InlineData("+NoAutoRestoreHp", "begun")]
    [InlineData("CanNotBeHeal", "flow_can_not_be_heal")]
    [InlineData("ForbidSkill", "Damage", """ "skill_attr": [1, 2] """)]
    [InlineData("ForbidSkillType", "Damage", """ "skill_type": [1, 2] """)]
    [InlineData("+ObjectNumeric", "attack", """ "numeric_type": "attack", "base_value_added": 50 """)]
    [InlineData("+ObjectNumericBaseAttackerEffect", "attack", """ "numeric_type": "attack", "base_value_added": 1 """)]
    [InlineData("+AddSkillNumeric", Course, """ "skill_id": "H1_1", "numeric_type": "attack", "base_value_added": 100 """)]
    [InlineData("+AddSkillPropNumeric", Course,
        """ "skill_id": "H1_2", "numeric_type": "target_count", "base_value_added": 2, "value_added_limit": 9, "keep_time": 9 """)]
    [InlineData("+ChangeSkillProp", Course,
        """ "skill_id": "H1_2", "numeric_type": "target_count", "base_value_added": 3, "keep_time": 9 """)]
    [InlineData("StealNumeric", "attack", """ "numeric_type": "attack", "base_value_added": 10, "count": 3 """)]
    [InlineData("SkillCritical", Course, """ "skill_id": "H1_1", "base_value_added": 1 """)]
    [InlineData("+Scale", "cancel_scale", """ "scale": 2 """)]
    [InlineData("+DamageDecrease", Course, """ "numeric_type": "decrease_damage", "base_value_added": 100 """)]
    [InlineData("+DamagePercentDecrease", "flow_absorb_magic_dmg", """ "numeric_type": "decrease_damage", "base_value_added": 0.5 """)]
    [InlineData("+DunJi", "flow_dunji", """ "numeric_type": "decrease_damage", "radius": [0, 9] """)]
    [InlineData("DamageMulti", "flow_mutil_physical_dmg", """ "numeric_type": "physical_damage", "base_value_added": 2 """)]
    [InlineData("+DamageToHp", "flow_damage_to_hp", """ "numeric_type": "damage_to_hp", "base_value_added": 100, "percent": 1 """)]
    [InlineData("DamageTransfer", Course, """ "base_value_added": 0.5 """)]
    [InlineData("+Reflect", "flow_reflect_dmg")]
    [InlineData("+Thorn", "flow_reflect_dmg", """ "thorn_damage_type": [1, 2], "depth": 1 """)]
    [InlineData("+MoNengYongDong", "flow_reflect_dmg", """ "thorn_damage_type": [1, 2], "depth": 1, "hit_fx_id": "F_orb" """)]
    [InlineData("+SuckBlood", "flow_suck_blood", """ "percent": 1, "count": 9 """)]
    [InlineData("+SuckBlood2", "flow_suck_blood", """ "skill_id": "H1_1", "base_value_added": 1 """)]
    [InlineData("+DoWhenBeDamage", "effect_burn", """ "cd": 1, "attach_effect_id": ["E_burn"] """)]
    [InlineData("+MissTrigger", "effect_burn", """ "attach_effect_id": ["E_burn"] """, Dodges)]
    [InlineData("Bleed", Course, """ "interval": 0.3, "percent": 0.01 """)]
    [InlineData("Curse", Course, """ "count": 3 """)]
    [InlineData("CurseSpread", "effect_burn", """ "keep_time": 60, "radius": [9, 9], "attach_effect_id": ["E_burn"] """)]
    [InlineData("+Heal", Course, """ "count": 3, "depth": 0.2 """)]
    [InlineData("DamageGenerator", Course, """ "count": 3, "radius": [5, 5], "target_camp": 2 """)]
    [InlineData("ColliderDamage", Course, """ "radius": 3 """)]
    [InlineData("+Composite", "effect_burn", """ "attach_effect_id": ["E_burn"] """)]
    [InlineData("+Condition", "effect_burn", """ "condition_rate": 1, "attach_effect_id": ["E_burn"] """)]
    [InlineData("DoIfHasFlag", "effect_burn", """ "condition_effect_id": "T_with", "attach_effect_id": ["E_burn"] """, Mark)]
    [InlineData("XiangZhan", "effect_burn", """ "condition_effect_id": "T_with", "attach_effect_id": ["E_burn"] """, Mark)]
    [InlineData("WeiHe", "effect_burn", """ "attach_effect_id": ["E_burn"] """)]
    [InlineData("CastFxToSender", "F_soul", """ "start_fx_id": "F_soul" """)]
    [InlineData("+Material", "restore_material", """ "material": "material/Frost 0.6" """)]
    [InlineData("Kill_Percent", Course, """ "percent": 2 """)]
    [InlineData("Death", Course)]
    [InlineData("Reborn", "Reborn", """ "reborn_count": 1, "base_value_added": 0.5 """)]
    [InlineData("+Diyuheiyan", "effect_burn", """ "radius": [9, 9], "attach_effect_id": ["E_burn", "E_burn"] """)]
    [InlineData("+HouYiExChangeNuHuo", Course, """ "skill_id": "H1_2", "exchange": 1, "max_value": 3, "keep_time": 9 """,
        """ "effect_type": "ZhanShenZhiNu", "numeric_type": "houyi_nuhuo", "base_value_added": 3, "interval": 1, "keep_time": 5 """)]
    [InlineData("HuZhu", "F_orb", """ "interval": 0.5, "radius": [9, 9], "hit_fx_id": "F_orb", "depth": 0.01 """)]
    [InlineData("MieShi", "flow_mieshi_dmg", """ "percent": [0.1] """)]
    [InlineData("+QiShiErBian", "xobject", """ "base_value_added": 1 """, Dodges)]
    [InlineData("+TakeSoul", "F_soul",
        """ "radius": [20, 20], "attach_effect_id": ["E_fury"], "complete_fx_id": "F_soul", "skill_id": "H1_1" """)]
    [InlineData("WangShe", "flow_wangshe_heal_hp", """ "count": 3, "percent": 0.5, "complete_fx_id": "F_soul" """)]
    [InlineData("XueJi", "effect_burn", """ "percent": 0.1, "attach_effect_id": ["E_burn"] """)]
    [InlineData("+ZhanShenZhiNu", "attack", """ "interval": 0.5, "numeric_type": "attack", "base_value_added": 3 """)]
    [InlineData("ZhouYin", "flow_zhou_yin_to_hp", """ "skill_id": "H1_1", "count": 2, "depth": 1 """)]
    public void Each_kind_acts_and_ends_and_does_the_same_again(string kind, string sign, string row = "", string with = "")
    {
        // "+Wudi" becomes the type Wudi on the striker himself, while "Dizzy" goes to whom he
        // strikes.
        var (isOwn, type) = (kind[0] == '+', kind.TrimStart('+'));
        // The plain battle depends only on who bears the effect and on what comes along, so these
        // two make the key and cases that agree in both share one battle. It has to be fought
        // before the other, because the recorder is read for the package afterwards.
        if (!s_plain.TryGetValue(isOwn + with, out var plain))
            s_plain[isOwn + with] = plain = Fight(isOwn, """ "effect_type": "Basic" """, with);
        // The tip "begun" marks the start in the record. At the end the sender receives T_over,
        // whose own tip "over" marks that, so even an effect without visible results leaves two
        // traces.
        var own = $""" "effect_type": "{type}", "flow_tip": "begun", "end_effect_sender": ["T_over"] """;
        var deeds = Fight(isOwn, row == "" ? own : $"{own},{row}", with);
        // Taken now, while the recorder still holds this battle and not yet the replay.
        var package = GlobalManager.playbackRecorder.GetPlaybackBattleData();

        // Without the lines of the two tips a mere mark must leave exactly the plain course. For
        // any other sign the courses have to differ, which is the whole proof for those that use
        // Course.
        var isMark = plain.SequenceEqual(deeds.Where(static deed => !deed.Contains("begun") && !deed.Contains("over")));
        Assert.Equal(sign == "begun", isMark);
        // The plain battle may show the sign as well, as "Damage" does in ordinary blows, so the
        // effect has to add to the count.
        Assert.True(sign == Course || Count(deeds, sign) > Count(plain, sign));
        Assert.True(Count(deeds, "over") > 0);

        BattleMgr.instance.SetIsNoGraphics(true);
        var report = JsonTree.Create("pk_type", (int)BattleMgr.enPkType.Arena, "replay", package);
        PlaybackMgr.instance.StartPlaybackBatteByPKData(report, static _ => { });
        // The battle fought before has already reached END, so its state alone would stop the run
        // at once. isPlaybackBattle makes it wait for the replay.
        RunUntil(() => GlobalManager.isPlaybackBattle && Battle.battleState == BATTLE_STATE.END);
        // Deeds reads the recorder again, which by now holds the replay. The lists must agree line
        // by line, ticks and values included.
        Assert.Equal(deeds, Deeds());
    }

    /// <summary>
    /// Fights one battle with the given row as effect T and the other as its companion, and returns
    /// what was done. Rows are replaced under the same ids, so a second call in one case leaves
    /// nothing of the first.
    /// </summary>
    List<string> Fight(bool isOwn, string row, string with)
    {
        var effects = ConfigManager.GetConfig("effect")!;
        var (skill, far) = (ConfigManager.GetConfig("skill", "H1_1")!, ConfigManager.GetConfig("skill", "H1_2")!);
        // The table and both skill rows are unlocked before anything is written to them.
        effects.frozen = skill.frozen = far.frozen = false;
        // This one reaches everybody, so that it makes a difference how many it may strike.
        far["target_range"] = new List<int> { 0, -1 };
        // overlay_type 2 refuses T while its bearer still has one, so repeated strikes do not pile
        // it up. The 3 seconds are the duration for rows that name none.
        effects["T"] = Row(""" "keep_time": 3, "overlay_type": 2, """ + row);
        // The skill lists T_with in each battle, so without a companion a short effect that does
        // nothing fills the place.
        effects["T_with"] = Row(with == "" ? """ "effect_type": "Basic", "keep_time": 0.1 """ : with);
        effects["T_over"] = Row(""" "effect_type": "Basic", "keep_time": 0.1, "flow_tip": "over" """);
        skill["summon_monster_id"] = "M1";
        // The skill's effects are keyed by number, T before its companion. Only the field for the
        // chosen bearer is set.
        skill[isOwn ? "self_effect" : "target_effect"] = JsonTree.Parse("""{"1": {"id": "T"}, "2": {"id": "T_with"}}""");

        // Errors from earlier in the same case would otherwise be held against this battle.
        Errors.Clear();
        Fight("H1 H2 H5", "H9 H3 H5");
        RunUntil(() => Battle.battleState == BATTLE_STATE.END);
        // The game looks for its server meanwhile, in vain.
        Assert.All(Errors, static error => Assert.Contains("download", error));
        return Deeds();
    }

    static JsonTree Row(string row) => JsonTree.Parse("{" + row + "}")!;

    /// <summary>
    /// Counts lines, not occurrences, and looks at the whole text, so a sign may be a record type,
    /// a name, an animation, an fx id or a flow id.
    /// </summary>
    static int Count(List<string> deeds, string sign) => deeds.Count(deed => deed.Contains(sign));

    /// <summary>Who did what in each tick. Visual effects have other names when others came before them.</summary>
    static List<string> Deeds()
    {
        var record = GlobalManager.playbackRecorder.GetSeqList();
        // Set-up before the first tick and everything from the result on are left out, so that
        // just the course of the fight is compared. Units appear by the name that "uids" gives
        // them instead of their uid. Name keeps "c-0-2" whole but cuts "c-7-2" to "c-7", since the
        // last number there depends on what else came in that tick; a name without a dash becomes
        // empty.
        return [.. record.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode)
            .TakeWhile(static deed => deed.GetString("record_type") != "result").Where(static deed => deed.GetInt("tick") > 0)
            .Select(deed => string.Join(' ', deed["tick"], deed["record_type"], Name(record.GetString("uids." + deed.GetString("uid"))),
                deed["flow_id"], deed["name"], deed["animation"], deed.GetString("ps.fx_id"), deed["value"]))];

        // Whoever comes later is numbered together with the effects of his tick.
        static string Name(string unit) =>
            unit.StartsWith("c-0-", StringComparison.Ordinal) ? unit : unit[..Math.Max(0, unit.LastIndexOf('-'))];
    }
}
