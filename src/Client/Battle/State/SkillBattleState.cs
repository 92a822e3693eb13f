namespace Crownmere;

/// <summary>A small staged fight that shows what heroes can do.</summary>
public sealed class SkillBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public List<string> Ateam { get; private set; } = [];

    public List<string> Bteam { get; private set; } = [];

    public override bool isNeedRecord => false;

    /// <summary>The data of a hero of the first level.</summary>
    public static JsonTree GenerateHeroData(string heroId) => throw new NotImplementedException();

    public static JsonTree GenerateMonsterData(string monsterID) => throw new NotImplementedException();

    public override void Start(JsonTree cfg) => throw new NotImplementedException();
}
