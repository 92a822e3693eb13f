namespace Crownmere;

/// <summary>
/// Carries out the steps of the guide, and knows the things on the screen that they point at by the names that they have for them.
/// </summary>
public static partial class GuideActionManager
{
    static readonly Dictionary<string, GameObject> s_targets = [];

    /// <summary>The records of heroes who have joined the player, until he has met them.</summary>
    public static JsonTree s_add_hero_data { get; } = [];

    /// <summary>A step that begins when the rewards that fly just now have arrived.</summary>
    static GuideObj? s_waitGuideObj;

    /// <summary>Forgets all things, for another player.</summary>
    public static void Init()
    {
        s_targets.Clear();
        s_add_hero_data.Clear();
        s_waitGuideObj = null;
    }

    /// <summary>Names a thing unless another one has the name.</summary>
    public static void AddClickRect(string key, GameObject obj)
    {
        if (!s_targets.GetValueOrDefault(key).IsAlive())
            s_targets[key] = obj;
    }

    public static void ForceAddClickRect(string key, GameObject obj) => s_targets[key] = obj;

    public static void RemoveClickRect(string key) => s_targets.Remove(key);

    public static GameObject? GetClickRect(string key) => s_targets.GetValueOrDefault(key).Alive();

    /// <summary>A hero has joined the player. He waits until the two meet, also when the game is closed before.</summary>
    public static void Await(string id, string record)
    {
        s_add_hero_data[id] = record;
        PlayerPrefs.SetString(WaitingKey(id), record);
    }

    /// <summary>Lets the player meet a hero who has joined him.</summary>
    public static void MeetHero(string id, UIEventCallback? then = null)
    {
        Met(id);
        UIShowLotteryHero.Show(JsonTree.Create("hero_idu", id), false, then, false);
    }

    /// <summary>Those whom the player hasn't met before he left introduce themselves when he is back.</summary>
    public static void MeetLate()
    {
        foreach (var id in Heroes.GetOwnHeros(static hero => PlayerPrefs.HasKey(WaitingKey(hero.GetString("id"))))
            .ConvertAll(static hero => hero.GetString("id")))
            UIShowLotteryHero.ShowInQueue(JsonTree.Create("hero_idu", id), false, _ => Met(id), false);
    }

    /// <summary>Begins a step. A battle waits until it is done.</summary>
    public static void Run(GuideObj step)
    {
        if (UIMgr.instance.IsUIActive("TaskRewardUI"))
        {
            s_waitGuideObj = step;
            return;
        }
        GuideManager.Battle?.Pause();
        s_actions.GetValueOrDefault(step.action, Complete)(step);
    }

    public static void RunWaiting(XEvent e)
    {
        if (s_waitGuideObj is not { } step)
            return;
        s_waitGuideObj = null;
        Run(step);
    }

    static string WaitingKey(string hero) => $"{Lord.uid}_waitSummonHero_{hero}";

    static void Met(string id)
    {
        s_add_hero_data.Remove(id);
        PlayerPrefs.DeleteKey(WaitingKey(id));
        Guide.SetHandleState($"hero.{id}.activate", false);
    }
}
