/*
 * Owns the state machine of the main camera and passes everything on to it. OnStart registers the
 * states by name and enters "Idle"; later calls of GotoState and ResumeLastState choose who is
 * current. Frame updates go through the machine, while touches go straight to the current state.
 * The states do the moving, largely in the late render update.
 */
namespace Crownmere;

/// <summary>Moves the main camera, and nobody else does: a state with a name for each way to look at a scene.</summary>
public sealed class CameraController : XSmartBehaviour, ITouched
{
    readonly FSM<CameraState> m_fsm = new();

    public CameraState? current_state => m_fsm.current;

    /// <summary>
    /// Empty, not null, as long as no state is current.
    /// </summary>
    public string current_state_name => m_fsm.current?.name ?? "";

    public override void OnStart()
    {
        CameraState[] states =
        [
            new CameraFollowFormationState("FormationFollow", this), new CameraCloseupState("Closeup", this),
            new CameraShakeState("Shake", this),
            new CameraIdleState("Idle", this), new CameraCityState("City", this), new CameraBuildingState("CityBuilding", this),
            new CameraFollowObjectState("FollowObject", this), new CameraNewbieState("Newbie", this), new CameraGuaJiState("GuaJi", this),
            new CameraBossShowState("BossShow", this), new CamereJieMiState("JieMi", this),
        ];
        // The names given above are the keys for GotoState, so every state has to be added before
        // one is entered.
        foreach (var state in states)
            m_fsm.AddState(state);
        m_fsm.SetDefaultState("FormationFollow");
        GotoState("Idle", []);
        // What the player touches beside the interface moves the camera.
        Touches.Fallback = gameObject;
    }

    public override void OnRenderFrameUpdate() => m_fsm.OnRenderFrameUpdate();

    public override void OnLogicFrameUpdate() => m_fsm.OnLogicFrameUpdate();

    public override void OnLateRenderFrameUpdate() => m_fsm.OnLateRenderFrameUpdate();

    public override void OnLateLogicFrameUpdate() => m_fsm.OnLateLogicFrameUpdate();

    /// <summary>Switches and keeps the present state to come back to.</summary>
    public void GotoState(string name, JsonTree? cfg = null) => GotoState(name, false, true, cfg);

    /// <summary>
    /// The short form passes restartSame false and pauseCurrent true; use this one to start the
    /// same state afresh or to leave the present one for good.
    /// </summary>
    public void GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg) =>
        m_fsm.GotoState(name, restartSame, pauseCurrent, cfg);

    public void ResumeLastState() => m_fsm.ResumeLastState();

    /// <summary>
    /// A touch may come before OnStart has entered a state, and is then dropped.
    /// </summary>
    public void OnPress(bool pressed) => current_state?.OnPress(pressed);

    public void OnClick() => current_state?.OnClick();

    public void OnDrag(Vector2 delta) => current_state?.OnDrag(delta);

    public void OnWheel(float delta) => current_state?.OnScroll(delta);
}

partial class GameObjectComponentEx
{
    /// <summary>
    /// For objects known to carry the controller: the result is declared non-null but isn't
    /// checked.
    /// </summary>
    public static CameraController GetCameraController(this GameObject go) => go.GetComponent<CameraController>()!;
}
