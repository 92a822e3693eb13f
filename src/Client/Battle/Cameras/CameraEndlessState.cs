namespace Crownmere;

/// <summary>Follows the player's side through a battle without end, and waits where its heroes appear when none is left.</summary>
public sealed class CameraEndlessState(string name, CameraController camCtrl) : CameraFollowState(name, camCtrl)
{
    GameObject? heroSpawnPoint;
    int endless_camera_offset;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        heroSpawnPoint = World.Find("/Endless_HeroSpawnPoint");
        endless_camera_offset = ConfigManager.misc.GetInt("endless_camera_forward_offset");
    }

    protected override GameObject? GetCameraTarget() =>
        CameraFollowFormationState.FindRearHero(withGuards: false) ?? heroSpawnPoint.Alive();

    protected override float Ahead(GameObject target) => base.Ahead(target) + endless_camera_offset * GridManagerBase.GRID_SIZE_Z;
}
