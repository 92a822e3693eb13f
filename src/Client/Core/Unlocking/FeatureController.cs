namespace Crownmere;

/// <summary>
/// Decides which features the player has now, by the table of features, the server's switches and the player's progress.
/// A feature that opens by more than that adds its own rule when its controller starts.
/// </summary>
public sealed partial class FeatureController : XActorBehaviour
{
    const string Features = "f_funtion_unlock_h5"; // sic

    // The values of "open" and "gm_see".
    const int OpenWhileLocked = 1;
    const int Closed = 2;
    const int ForAdministrators = 1;

    readonly Dictionary<string, Rule> m_rules = [];

    /// <summary>What a feature needs besides the general conditions, or, when it decides alone, in place of them.</summary>
    sealed record Rule(Func<bool> IsOpen, bool DecidesAlone);

    protected override void Awake()
    {
        AddOwnRules();
        AddOwnEntryRules();
    }

    public void SetRule(string id, Func<bool> isOpen, bool decidesAlone = false) => m_rules[id] = new(isOpen, decidesAlone);

    public JsonTree? GetFeatureCfg(string id) => ConfigManager.GetConfig(Features, id);

    public int GetFeatureUnlockLordLevel(string id) => GetFeatureCfg(id)?.GetInt("lord_lv") ?? 0;

    /// <summary>What the server says about a feature in spite of the table.</summary>
    public JsonTree? CheckFuncIsOpenByServer(string funcId) => Player.GetSubJsonTree($"function_unlock.{funcId}");

    /// <summary>The lord had the feature already when it began to ask for a higher castle.</summary>
    bool IsKept(string id) => CheckFuncIsOpenByServer(id)?.GetInt("kept") == 1;

    public bool CheckFeatureIsGMSee(string id) => GetFeatureCfg(id)?.GetInt("gm_see") == ForAdministrators;

    /// <summary>Nobody can have the feature yet, whatever he has reached.</summary>
    public bool IsClosed(string id) => GetFeatureCfg(id)?.GetInt("open") == Closed;

    public bool CheckFeatureIsUnlock(string id) => CheckFeatureIsUnlock(id, GetFeatureCfg(id));

    public bool CheckFeatureIsUnlock(string id, JsonTree? cfg)
    {
        if (cfg is null || cfg.IsEmpty())
            return true;
        if ((Verdict(CheckFuncIsOpenByServer(id)) ?? Verdict(cfg)) is { } verdict)
            return verdict;
        try
        {
            if (!IsOpenHere(id, cfg))
                return false;
            var rule = m_rules.GetValueOrDefault(id);
            if (rule is { DecidesAlone: true })
                return rule.IsOpen();
            return rule?.IsOpen() != false && IsParentUnlock(cfg) && IsTaskComplete(cfg) && (IsBuildLvEnough(cfg) || IsKept(id))
                && IsLordLvEnough(cfg) && IsServerDayEnough(cfg) && IsPassLevel(cfg);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(new InvalidOperationException($"Key:{id}  {ex.Message}", ex));
            return false;
        }

        bool? Verdict(JsonTree? source) =>
            source?.GetInt("gm_see") == ForAdministrators ? Player.isAdmin() : source?.GetInt("open") == Closed ? false : null;
    }

    public bool IsOpenInCross(string id) => IsOpenInCross(id, GetFeatureCfg(id));

    public bool IsOpenInCross(string id, JsonTree? cfg) => !HasZero(cfg, "cross_war_show") || !CrossWar.IsJoinCrossWar();

    public bool IsOpenInAncient(string id) => IsOpenInAncient(id, GetFeatureCfg(id));

    public bool IsOpenInAncient(string id, JsonTree? cfg) => !HasZero(cfg, "ancient_show") || !GlobalManager.SELF_IN_ANCIENT;

    public bool IsOpenInEmpire(string id, JsonTree? cfg) =>
        cfg is null || cfg.GetInt("empire_show") == 1 || !GlobalManager.is_lord_in_empire_map;

    bool IsOpenHere(string id, JsonTree cfg) => IsOpenInCross(id, cfg) && IsOpenInAncient(id, cfg) && IsOpenInEmpire(id, cfg);

    static bool HasZero(JsonTree? cfg, string column) => cfg is not null && cfg.ContainsKey(column) && cfg.GetInt(column) == 0;
}

public static partial class Game
{
    public static FeatureController Features => GlobalManager.main_actor.GetFeatureController();
}

public static partial class GameObjectComponentEx
{
    public static FeatureController GetFeatureController(this GameObject go) => go.GetComponent<FeatureController>()!;
}
