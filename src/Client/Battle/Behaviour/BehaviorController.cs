using System.Collections;

namespace Crownmere;

/// <summary>Decides what a battle unit does: holds its behaviour states, of which one is current, and its target.</summary>
public sealed partial class BehaviorController : XBattleSmartBehaviour, IEnumerable<KeyValuePair<string, XBehaviorState>>
{
    public string cur_state_name { get; private set; } = "";

    public FSM<XBehaviorState> fsm { get; } = new();

    public XBehaviorState? currentState => fsm.current;

    public string currentStateName => currentState?.name ?? "";

    public string nextStateName => fsm.nextState?.name ?? "";

    public override void OnStart() { }

    /// <summary>Lets the current state decide. The unit's formation calls it once in a logic frame.</summary>
    public void Think()
    {
        if (!IsPaused())
            fsm.OnSmartUpdate();
    }

    public bool GotoState(string name, JsonTree? cfg = null) => GotoState(name, false, false, cfg);

    public bool GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg) => throw new NotImplementedException();

    public void ResumeLastState() => throw new NotImplementedException();

    public void Alert() => GotoState("Alert");

    public void Idle() => GotoState("Idle");

    public void LeanBack() => GotoState("LeanBack");

    public void MoveTo(Vector3 pos) => GotoState("Move", JsonTree.Create("target", pos));

    public void MoveToFrontLine(GameObject go, float distance) =>
        GotoState("Move", JsonTree.Create("target", go, "distance", distance));

    public void OnHitBack(float distance, float time) =>
        GotoState("HitBack", JsonTree.Create("distance", distance, "time", time));

    public void OnDeath(GameObject? killer) => GotoState("Death", JsonTree.Create("killer", killer));

    /// <summary>Freezes the unit. What it was doing goes on afterwards.</summary>
    public void OnFrozen(JsonTree cfg) => GotoState("Frozen", false, true, cfg);

    public void OnDamage(DamageObject dmg) => throw new NotImplementedException();

    /// <summary>A state that can hold at the same time as others, by its own name, such as "_Dizzy".</summary>
    public XCompatibleState? GetCompatibleState(string name) => fsm.GetState(name) as XCompatibleState;

    /// <summary>Whether enemies may aim at the unit.</summary>
    public bool IsTrackable() => throw new NotImplementedException();

    public bool IsCanUseActivateSkill() => currentState?.IsCanUseActivateSkill() ?? false;

    public bool IsCanPauseAnimation() => currentState?.IsCanPauseAnimation() ?? false;

    public IEnumerator<KeyValuePair<string, XBehaviorState>> GetEnumerator() => fsm.States.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

public static partial class GameObjectComponentEx
{
    public static BehaviorController GetBehaviorController(this GameObject go) => go.GetComponent<BehaviorController>()!;
}
