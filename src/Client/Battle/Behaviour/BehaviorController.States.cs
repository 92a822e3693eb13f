/*
 * Builds the states of one unit and puts them into its state machine. RegisterStates goes through
 * two tables of names and constructors, and leaves out the second for units whose behaviour row
 * forbids moving. OnStart has to call it after SetBehaviorID, which loads that row, and before it
 * names "Alert" as the default and enters "Idle".
 */
namespace Crownmere;

/// <remarks>Which states a unit has. Others send a unit into them by name, for instance an effect of the type "Dizzy".</remarks>
public sealed partial class BehaviorController
{
    delegate XBehaviorState NewState(string name, BehaviorController ctrl);

    /// <summary>
    /// The tables are shared by all units, so they hold constructors instead of states: a state is
    /// bound to the controller it is created with.
    /// </summary>
    static readonly (string Name, NewState New)[] s_states =
    [
        ("Idle", (n, c) => new XIdleState(n, c)),
        ("Alert", (n, c) => new XAlertState(n, c)),
        ("AlertWait", (n, c) => new XAlertWaitState(n, c)),
        ("SkillExecute", (n, c) => new XSkillExecuteState(n, c)),
        ("SkillPrepare", (n, c) => new XSkillPrepareState(n, c)),
        ("Frozen", (n, c) => new XFrozenState(n, c)),
        ("Dizzy", (n, c) => new XDizzyState(n, c)),
        ("Nightmare", (n, c) => new XNightmareState(n, c)),
        ("Death", (n, c) => new XDeathState(n, c)),
        ("Relive", (n, c) => new XReliveState(n, c)),
        ("Reborn", (n, c) => new XRebornState(n, c)),
        ("Happy", (n, c) => new XHappyState(n, c)),
        ("Sleep", (n, c) => new XSleepState(n, c)),
        ("CombatOver", (n, c) => new XCombatOverState(n, c)),
        ("Hidden", (n, c) => new XHiddenState(n, c)),
        ("TongXinYiTi", (n, c) => new XTongXinYiTiState(n, c)),
        ("JingShiYiBang", (n, c) => new XJingShiYiBangState(n, c)),
        ("YueLi", (n, c) => new XYueLiState(n, c)),
        ("ShunShenZhuaJi", (n, c) => new XShunShenZhuaJiState(n, c)),
        ("JumpAndAttack", (n, c) => new XJumpAndAttackState(n, c)),
        ("JumpToTarget", (n, c) => new XJumpToTargetState(n, c)),
        ("BlinkGoBack", (n, c) => new XBlinkGoBackState(n, c)),
    ];

    /// <summary>What units lack that stand rooted to the ground.</summary>
    static readonly (string Name, NewState New)[] s_movingStates =
    [
        ("LeanBack", (n, c) => new XLeanBackState(n, c)),
        ("Move", (n, c) => new XMoveState(n, c)),
        ("HitBack", (n, c) => new XHitBackState(n, c)),
        ("HitFly", (n, c) => new XHitFlyState(n, c)),
        ("Bounce", (n, c) => new XBounceState(n, c)),
        ("Charge", (n, c) => new XChargeState(n, c)),
        ("LeanBackAndDizzy", (n, c) => new XLeanBackAndDizzyState(n, c)),
        ("CircleMove", (n, c) => new XCircleMoveState(n, c)),
        ("GoAndBackMove", (n, c) => new XGoAndBackMoveState(n, c)),
    ];

    void RegisterStates()
    {
        foreach (var (name, create) in s_states)
            AddState(create(name, this));
        // Reads the row, not isNoMove, so a later SetNoMove neither adds nor removes states. A
        // unit without a row gets the moving states too.
        if (behaviorCfg?.GetBool("no_move") == true)
            return;
        foreach (var (name, create) in s_movingStates)
            AddState(create(name, this));
    }

    /// <summary>A state that can hold together with others gets one to hold it, under its plain name.</summary>
    void AddState(XBehaviorState state)
    {
        // Two states are added here: the composite, which others reach by a name such as "Dizzy",
        // and then the state itself, which GetCompatibleState finds by its own, such as "_Dizzy".
        if (state is XCompatibleState control)
            fsm.AddState(new XCompositeState(control.control, this));
        fsm.AddState(state);
    }
}
