namespace Crownmere;

/// <summary>How a battle is shown.</summary>
public enum BattleDisplayType
{
    Normal,

    /// <summary>Fought within one frame; only the winners are seen.</summary>
    NoGraphics,
    NoGraphicsNoWinnerAni,
}

/// <summary>Keys that trees of battle data share.</summary>
public static class BattleConst
{
    public const string BattleContextKey = "battle_context";
    public const string MonsterFactor = "wave_monster_factor";
    public const string Heros = "heros";
}

/// <summary>The battle speeds that the player can choose, as scales of the engine's time.</summary>
public static class GameValue
{
    public const float Time_Scale_1 = 1.4f;
    public const float Time_Scale_2 = 2.4f;
    public const float Time_Scale_3 = 3.4f;

    public static List<float> Speeds { get; } = [Time_Scale_1, Time_Scale_2, Time_Scale_3];
}

/// <summary>All that has to be known to start one battle.</summary>
public sealed class BattleContext
{
    /// <summary>The attacker's side object.</summary>
    public required GameObject aPlayer { get; init; }

    public required GameObject bPlayer { get; init; }

    /// <summary>The kind of battle, a <see cref="BattleMgr.enPkType"/>.</summary>
    public int pkType { get; init; }

    public string sceneName { get; init; } = "";

    /// <summary>Seconds; 0 is no limit.</summary>
    public int maxBattleTime { get; init; }

    /// <summary>Told "battle_over" when the closing show has ended.</summary>
    public XEventHandler? onBattleOver { get; init; }

    /// <summary>
    /// The handler is told as soon as the battle is decided, so that the server hears of it whatever the player does next. What it shows
    /// waits, with <see cref="BattleState.AfterCheers"/>.
    /// </summary>
    public bool isReported { get; init; }

    public int battleIndex { get; init; }

    /// <summary>The seed of all chance. With 0 the battle draws one and puts it here, so that its record can repeat it.</summary>
    public uint randomSeed { get; set; }

    /// <summary>The music; empty keeps what plays.</summary>
    public string bgmName { get; init; } = "";

    public string combatDisplayName { get; init; } = "";

    /// <summary>Up to two rows of the table "scene_camera": the view to start from and the one to go to.</summary>
    public List<string> cameraSetting { get; init; } = [];

    /// <summary>What the player did in a battle that is repeated.</summary>
    public JsonTree? userInput { get; init; }

    public string[]? saveFormation { get; init; }

    public BattleDisplayType displayMode { get; init; }

    /// <summary>Level follows upon level without the player.</summary>
    public bool is_auto_battle { get; init; }

    public string level_id { get; init; } = "";

    /// <param name="bgmName">Null for the usual battle music; empty where what is playing goes on.</param>
    public static BattleContext CreateBattleContext(GameObject aPlayer, GameObject bPlayer, int pkType, string sceneName, int maxBattleTime,
        XEventHandler? onBattleOver, int battleIndex = 0, uint randomSeed = 0, string? bgmName = null, string combatDisplayName = "",
        List<string>? cameraSetting = null, JsonTree? userInput = null, string[]? saveFormation = null,
        BattleDisplayType displayMode = BattleDisplayType.Normal, bool is_auto_battle = false, string level_id = "",
        bool isReported = false) =>
        new()
        {
            aPlayer = aPlayer, bPlayer = bPlayer, pkType = pkType, sceneName = sceneName, maxBattleTime = maxBattleTime,
            onBattleOver = onBattleOver, battleIndex = battleIndex, randomSeed = randomSeed,
            bgmName = bgmName ?? ConfigManager.misc.GetString("bgm_battle"), combatDisplayName = combatDisplayName,
            cameraSetting = cameraSetting ?? [], userInput = userInput, saveFormation = saveFormation, displayMode = displayMode,
            is_auto_battle = is_auto_battle, level_id = level_id, isReported = isReported,
        };
}
