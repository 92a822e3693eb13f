namespace Crownmere;

/// <summary>Steps everything that takes part in a battle, once a tick and always in the same order.</summary>
public sealed class BattleMgr : XSmartBehaviour
{
    public enum enPkType
    {
        /// <summary>A level of the campaign.</summary>
        Mainline = 4,
        Arena = 15,
        AdvancedArena = 16,
    }

    public static BattleMgr instance { get; private set; } = null!;

    /// <summary>The battle is fought without pictures.</summary>
    public static bool isNoGraphics { get; private set; }

    /// <summary>The winners don't celebrate.</summary>
    public static bool isNoWinnerAni { get; private set; }

    public BattleUserInputMgr battleUserInputMgr { get; } = new();

    protected override void Awake() => instance = this;

    public void SetIsNoGraphics(bool isNoGraphics) => BattleMgr.isNoGraphics = isNoGraphics;

    public void SetNoWinnerAni(bool isNoWinnerAni) => BattleMgr.isNoWinnerAni = isNoWinnerAni;

    public void BattleMainUpdate(int frameNum) => throw new NotImplementedException();

    public void Clear() => throw new NotImplementedException();

    /// <summary>Starts a level of the campaign when the server has allowed it.</summary>
    public void MainlineBattle(JsonTree aPlayerData, JsonTree team, int pkType, string levelID, JsonTree levelCfg, JsonTree guardHeroEffect,
        BattleDisplayType displayMode, XEventHandler onOver, bool is_auto_battle) => throw new NotImplementedException();

    /// <summary>The picture of a side's leader.</summary>
    public string GetPlayerHead(GameObject player) => throw new NotImplementedException();

    public string GetMainlineBPlayerHead(GameObject player) => throw new NotImplementedException();

    public JsonTree? GetBestPowerMonster(List<GameObject> objects) => throw new NotImplementedException();
}
