namespace Crownmere;

/// <summary>Shakes the camera. The camera does all the rest.</summary>
public sealed class ScreenShakeFxEffect : FxEffect
{
    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        if (HasGraphics)
            GlobalManager.mainCamera.gameObject.GetCameraController()
                .GotoState("Shake", JsonTree.Create("intensity", ps.GetObject("intensity"), "keep_time", keep_time));
        OnPlayOver();
    }
}
