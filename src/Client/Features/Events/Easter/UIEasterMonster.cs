namespace Crownmere;

/// <summary>The beast that eggs have woken. It pays for each strike, for the last one, and the whole alliance.</summary>
public sealed class UIEasterMonster : UIWorldMonster
{
    /// <summary>Those who hunt great beasts are the same men.</summary>
    protected override bool IsHunting => base.IsHunting || WorldMap.GetMarchInfoByType(MARCH_TP.MARCH_TP_MONSTER_NEW) is not null;

    /// <param name="data">Its cell: "k", "x" and "y".</param>
    public static new void Show(JsonTree data) => Open("EasterMonsterUI", data);

    protected override void ShowRewards()
    {
        foreach (var (list, column) in (ReadOnlySpan<(string, string)>)
            [("NormalRewards", "reward_show"), ("KillRewards", "reward_show2"), ("UnionRewards", "reward_show3")])
            ShowItems(list, monsterCfg.GetTree(column).Values.Select(static item => $"{item}"));
    }
}
