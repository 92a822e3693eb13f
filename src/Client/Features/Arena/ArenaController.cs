namespace Crownmere;

/// <summary>
/// The arena, where one team fights another lord's defenders for his place. The arena of the ancient realm is a second one: all requests
/// say which is meant, 1 or 2.
/// </summary>
public sealed partial class ArenaController : XActorBehaviour
{
    const int AncientView = 8;
    const string Attempts = "arena_attack_num", AncientAttempts = "ancient_arena_attack_num", RedPoint = "activity.arena";

    public override void OnStart()
    {
        CheckArenaRedPoint();
        foreach (var key in (ReadOnlySpan<string>)[Attempts, AncientAttempts, RewardKey(ArenaRules.Arena)])
            Player.SetPropertyChangeEventListener(key, this, _ => CheckArenaRedPoint());
    }

    /// <summary>Whether the reward for the last day's place waits.</summary>
    public static bool HasReward(int ancient) => Player.GetInt(RewardKey(ancient)) == 1;

    public static void GetArenaView(UIEventCallback cb, int ancient) => Ask("ArenaAction.view", Which(ancient), info =>
    {
        UpdateAttackNum(info.GetInt("my_info.attack_num", -1), ancient);
        // An arena that is closed tells nothing of it.
        if ((ancient is ArenaRules.Arena or ArenaRules.Ancient) && info.ContainsKey("reward_fn"))
            Player.SetInt(RewardKey(ancient), info.GetInt("reward_fn"), true);
        cb(info);
    });

    /// <summary>Other opponents.</summary>
    public static void RefreshRank(UIEventCallback cb, int ancient) => Ask("ArenaAction.refreshRank", Which(ancient), cb);

    public static void BuyTimes(int num, UIEventCallback? cb, int ancient) =>
        Ask("ArenaAction.buyTimes", JsonTree.Create("ancient", ancient, "num", num), info =>
        {
            UpdateAttackNum(info.GetInt("attack_num", -1), ancient);
            cb?.Invoke(info);
        });

    public static void reqReceiveReward(UIEventCallback? cb, int ancient) => Ask("ArenaAction.getRankReward", Which(ancient), info =>
    {
        if (ancient is ArenaRules.Arena or ArenaRules.Ancient)
            Player.UpdatePropertySet(new() { [RewardKey(ancient)] = 2 });
        cb?.Invoke(info);
    });

    public static void ReqPKLog(UIEventCallback? cb, int ancient) => Ask("ArenaAction.pkLog", Which(ancient), cb);

    public static void ReqPlaybackDetail(int pkType, string key, UIEventCallback? cb) =>
        Ask("AttackAction.playBack", JsonTree.Create("type", pkType, "pk_key", key), cb);

    /// <summary>The player's saved team: hero ids and their places.</summary>
    /// <param name="type">1, or 8 for that of the ancient realm.</param>
    public static void ViewFormation(int type, UIEventCallback cb, int ancient) =>
        Ask("AttackAction.viewFormation", JsonTree.Create("ancient", ancient, "type", type),
            info => cb(info.GetSubJsonTree(type == AncientView ? "formation.8.order" : "formation.6.order") ?? new()));

    /// <summary>Saves who defends the player's place.</summary>
    public static void SetFormaion(JsonTree heroList, UIEventCallback? cb, int ancient) // sic
    {
        var request = JsonTree.Create("form_json", heroList);
        if (ancient is ArenaRules.Arena or ArenaRules.Ancient)
            request["form"] = ancient == ArenaRules.Arena ? ArenaRules.ArenaForm : ArenaRules.AncientForm;
        request["ancient"] = ancient;
        Ask("AttackAction.setFormation", request, cb);
    }

    /// <summary>Who defends a place, as "heros" with their powers, and the power of all as "hsword".</summary>
    /// <param name="foe">The lord whom the player has seen there.</param>
    public static void GetArenaOpponentHeroData(int rank, UIEventCallback? cb, int ancient, string foe = "") =>
        Ask("AttackAction.enemyFormation",
            JsonTree.Create("rank", rank, "foe", foe, "pk_type", (int)BattleMgr.enPkType.Arena, "ancient", ancient), info =>
        {
            var heroes = info.GetSubJsonTreeList("hformation.order").ConvertAll(static place => place.GetSubJsonTree("hero") ?? new());
            if (!heroes.TrueForAll(static hero => CheckHeroCfgExist(hero.GetString("id"))))
            {
                UIMgr.instance.ShowMessage("s_core_update_prompt");
                return;
            }
            heroes = heroes.ConvertAll(static hero =>
            {
                var whole = HeroController.GetHeroProp(hero);
                whole["sword"] = HeroController.GetHeroSword(whole);
                return whole;
            });
            cb?.Invoke(JsonTree.Create("heros", heroes, "hsword", info.GetInt("hsword")));
        });

    public static bool CheckHeroCfgExist(string heroID) =>
        (ConfigManager.GetConfig("hero", heroID) ?? ConfigManager.GetConfig("monster", heroID)) is not null;

    /// <summary>What one more attack costs, by its number on this day; -1 when it can't be had.</summary>
    public static int GetBuyTimesPrice(int buyTimes) => ArenaRules.AttackPrice(Tables, buyTimes);

    public static void UpdateAttackNum(int num, int ancient)
    {
        if (num >= 0 && (ancient is ArenaRules.Arena or ArenaRules.Ancient))
            Player.SetInt(ancient == ArenaRules.Arena ? Attempts : AncientAttempts, num, true);
    }

    public static void CheckArenaRedPoint()
    {
        Guide.SetHandleState(RedPoint + ".attack_num", Player.GetInt(Attempts) > 0);
        Guide.SetHandleState(RedPoint + ".reward", HasReward(ArenaRules.Arena));
    }

    static string RewardKey(int ancient) => ancient == ArenaRules.Ancient ? "ancient_arena_reward_fn" : "arena_reward_fn";

    static JsonTree Which(int ancient) => JsonTree.Create("ancient", ancient);
}

public static partial class Game
{
    public static ArenaController Arena => GlobalManager.main_actor.GetComponent<ArenaController>()!;
}
