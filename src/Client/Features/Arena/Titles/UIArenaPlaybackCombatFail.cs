namespace Crownmere;

/// <summary>A match of the advanced arena that was seen again has ended in defeat: what would help next time.</summary>
public sealed class UIArenaPlaybackCombatFail : UILevelResult
{
    protected override (string Banner, string Sound) Outcome => ("image_lose", "sound/Battle_Lose");

    /// <param name="data">May hold "combatStat" in place of the counts of the battle just fought.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("ArenaPlaybackCombatFailUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Heroes").SetListener(_ => GoHome(static () => UIAllHeroList.Show("")));
        xButton("Formation").SetListener(_ => GoToFormation());
        xButton("Equipment").SetListener(_ => GoHome(static () => UILordInfo.Show()));
    }

    /// <summary>The player has seen enough and goes back.</summary>
    public override void CloseUI()
    {
        base.CloseUI();
        Leave();
    }
}
