namespace Crownmere.Tests;

public sealed class AllSkillsTests : FightTest
{
    [Theory]
    [InlineData("H1 H2 H3 H4 H5", "M1 M11 M12 M13")]
    [InlineData("H6 H7 H9 H5", "M1 M12 M13")]
    [InlineData("H1 H5", "M1 M1 M2 M3 M4 M5 M6")]
    [InlineData("H8 H10 H11 H12 H13", "M1 M11 M12")]
    [InlineData("H14 H15 H16 H17 H18", "M1 M11 M13")]
    [InlineData("H19 H20 H21 H22 H23", "M1 M12 M13")]
    [InlineData("H24 H25 H26 H27 H28", "M1 M11 M12")]
    [InlineData("H29 H30", "M1 M11 M13")]
    public void Everyone_uses_all_his_skills(string heroes, string monsters)
    {
        Fight(heroes, monsters);
        // Some skills wait until their hero has lost much, or until somebody has fallen, for which the first wolf is there.
        foreach (var unit in Battle.aPlayerFormation.Concat(Battle.bPlayerFormation!.Skip(1)))
        {
            unit.GetCombatController().GetCombatProps()["max_hp"] = 300_000;
            unit.GetPropController().SetInt("hp", 100_000, true);
        }
        RunUntil(() => Battle.battleState == BATTLE_STATE.END);

        var stat = CombatStatMgr.instance.GetCombatStat();
        var expected = $"{heroes} {monsters}".Split(' ').Except(["M1"]).SelectMany(id => Skills(id).Select(skill => "use_skill_" + skill));
        var used = new[] { "1", "2" }.SelectMany(side => stat.GetSubJsonTree(side + ".hero")!)
            .SelectMany(unit => ((JsonTree)unit.Value!).GetKeys());
        Assert.Empty(expected.Except(used));
        // The game looks for its server meanwhile, in vain.
        Assert.All(Errors, static error => Assert.Contains("download", error));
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

    /// <summary>Those that are used again and again.</summary>
    static IEnumerable<string> Skills(string unit) => ConfigManager.GetConfig("skill")!.GetKeys()
        .Where(id =>
            id.StartsWith(unit + "_", StringComparison.Ordinal) && ConfigManager.GetConfig("skill", id)!.GetInt("skill_type") != 4);
}
