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

    /// <summary>Lets the player meet a hero who has joined him.</summary>
    public static void MeetHero(string id, UIEventCallback? then = null)
    {
        s_add_hero_data.Remove(id);
        Guide.SetHandleState($"hero.{id}.activate", false);
        UIShowLotteryHero.Show(JsonTree.Create("hero_idu", id), false, then, false);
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
}
