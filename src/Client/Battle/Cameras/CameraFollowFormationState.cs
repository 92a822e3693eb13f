namespace Crownmere;

/// <summary>The camera of a battle: follows the player's side.</summary>
public sealed class CameraFollowFormationState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    public void TransformYaw(float angle) => throw new NotImplementedException();

    public void TransformPitch(float delta) => throw new NotImplementedException();
}
