namespace Crownmere;

/// <summary>Moves the main camera: a state with a name for each way to look at a scene.</summary>
public sealed class CameraController : XSmartBehaviour
{
    public CameraState? current_state => throw new NotImplementedException();

    public string current_state_name => throw new NotImplementedException();

    /// <summary>Switches and keeps the present state to come back to.</summary>
    public void GotoState(string name, JsonTree? cfg = null) => GotoState(name, false, true, cfg);

    public void GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg) => throw new NotImplementedException();

    public void ResumeLastState() => throw new NotImplementedException();
}

partial class GameObjectComponentEx
{
    public static CameraController GetCameraController(this GameObject go) => go.GetComponent<CameraController>()!;
}
