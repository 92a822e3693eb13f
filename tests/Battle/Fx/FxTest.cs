/*
 * Sets up the managers that effects need and drives effects by hand, without a running battle.
 * Start launches an effect whose events go through Note into News, and RunTicks moves the battle
 * clock and then the effects. Unit makes a target with attachment points and a state, which Be can
 * change.
 */
namespace Crownmere.Tests;

/// <summary>A battlefield where effects live, with units that only stand and die, and a clock of battle ticks.</summary>
public abstract class FxTest : FieldTest
{
    protected const float Tick = BattleTimeMgr.perFrameTime;

    protected FxTest()
    {
        // The shared references are set before the components that follow, so these find them from
        // the start.
        GlobalManager.root = Root;
        GlobalManager.sceneRoot = new("SceneRoot");
        GlobalManager.pool_node = new("pool", Root);
        GlobalManager.battleEventService = Root.AddComponent<EventController>();
        Root.AddComponent<BattleMgr>().SetIsNoGraphics(true);
        Root.AddComponent<EmptyObjectPool>();
        Root.AddComponent<ResourceObjectPool>();
        Root.AddComponent<CombatFreezeManager>();
        Root.AddComponent<PlaybackRecorder>();
        Root.AddComponent<FxBuilder>();
    }

    /// <summary>What effects reported, such as "2.0 on_hit A", in seconds.</summary>
    protected List<string> News { get; } = [];

    static float Now => GlobalManager.battleTimeMgr.m_currentTime;

    protected static GameObject Unit(string name, Vector3 at)
    {
        var unit = new GameObject(name) { Position = at };
        unit.AddComponent<PropController>();
        unit.AddComponent<EventController>();
        unit.AddComponent<AnimationController>();
        // Effects start from and aim at these points, so their heights enter into the positions
        // that tests expect.
        foreach (var (point, height) in new[] { ("Attach_Bottom", 0.1f), ("Attach_HitPoint", 1.2f), ("Attach_Top", 1.8f) })
            new GameObject(point, unit).LocalPosition = new(0, height, 0);
        unit.AddComponent<BehaviorController>();
        Be(unit, "Alert");
        return unit;
    }

    protected static void Be(GameObject unit, string state) =>
        unit.GetBehaviorController().fsm.__State_Transition(new Doing(state, unit.GetBehaviorController()));

    /// <summary>Starts an effect that tells its <see cref="News"/>.</summary>
    protected FxEffect Start(string id, params ReadOnlySpan<object?> record)
    {
        var ps = JsonTree.Create(record);
        ps.SetString("fx_id", id);
        // The callbacks go in before the effect is made, because one without an aim reports its
        // end while it is being created.
        ps.SetEventCallback("on_hit", Note);
        ps.SetEventCallback("on_over", Note);
        return ObjectBuilder.CreateFxEffect(ps)!.GetComponent<FxEffect>()!;
    }

    protected static void RunTicks(float seconds)
    {
        // Half a tick less keeps rounding errors in the clock from adding a tick too many.
        for (var end = Now + seconds - Tick / 2; Now < end;)
        {
            GlobalManager.battleTimeMgr.ManualUpdate();
            // Works on a copy, since an effect may end or start another while it is updated. The
            // clock has already moved, so reports carry the time of the present tick.
            foreach (var fx in FxBuilder.instance.GetAllFxEffects().ToArray())
            {
                fx.ManualUpdate();
                fx.ManualStartCoroutine();
            }
        }
    }

    /// <summary>
    /// An event without a target leaves a blank at the end, which is trimmed: "1.0 on_hit".
    /// </summary>
    void Note(XEvent e) => News.Add(FormattableString.Invariant($"{Now:0.0} {e.eventName} {e.ps.GetGameObject("target")?.Name}").TrimEnd());

    /// <summary>
    /// A state that has a name and adds no behaviour of its own, enough to tell the living from the
    /// dead.
    /// </summary>
    sealed class Doing(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl);
}
