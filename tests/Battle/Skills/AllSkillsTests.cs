namespace Crownmere.Tests;

public sealed class AllSkillsTests : FightTest
{
    [Theory]
    [InlineData("H1 H2 H3 H4 H5", "M11 M12 M13")]
    [InlineData("H6 H7 H9 H5", "M12 M13")]
    [InlineData("H1 H5", "M1 M2 M3 M4 M5 M6")]
    public void Everyone_uses_all_his_skills(string heroes, string monsters)
    {
        CombatStatMgr.instance.EndCombat(0);
        Fight(heroes, monsters);
        RunUntil(() => Battle.battleState == BATTLE_STATE.END);

        var stat = CombatStatMgr.instance.GetCombatStat();
        var expected = $"{heroes} {monsters}".Split(' ').SelectMany(id => Skills(id).Select(skill => "use_skill_" + skill));
        var used = new[] { "1", "2" }.SelectMany(side => stat.GetSubJsonTree(side + ".hero")!).SelectMany(unit => ((JsonTree)unit.Value!).GetKeys());
        Assert.Empty(expected.Except(used));
        // The game looks for its server meanwhile, in vain.
        Assert.All(Errors, static error => Assert.Contains("download", error));
    }

    /// <summary>Those that are used again and again.</summary>
    static IEnumerable<string> Skills(string unit) => ConfigManager.GetConfig("skill")!.GetKeys()
        .Where(id => id.StartsWith(unit + "_", StringComparison.Ordinal) && ConfigManager.GetConfig("skill", id)!.GetInt("skill_type") != 4);
}
