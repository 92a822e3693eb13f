namespace Crownmere;

/// <summary>The unit rushes to a place and stays there for a while.</summary>
public sealed class XGoAndBackMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        var from = gameObject.Position;
        var to = Destination();
        var time = Param.GetFloat("go_time");
        gameObject.LookAtGroundPosition(to);
        GlobalManager.playbackRecorder.RecordForwardChange(gameObject, gameObject.Forward);
        GlobalManager.playbackRecorder.RecordLineMove(gameObject, [from, to], time, "easeInQuart", 0);
        ShowFx(Param.GetString("hit_fx_id"), to);
        PathMotion.Start(gameObject, [from, to], time, name: "GoAndBack_Go");
        After(time, () => After(Param.GetFloat("delay_time"), () => After(Param.GetFloat("back_time"), Finish)));
    }

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>The middle of the attacked area, moved to the row of the first target.</summary>
    Vector3 Destination()
    {
        var center = (Vector3)Param.GetObject("area_center")!;
        if (Param.GetObject("targets") is not List<GameObject> { Count: > 0 } targets)
            return center;
        var grid = GridManager.instance;
        return grid.GetGridCenter(grid.GetGridPos(center).x, grid.GetGridPos(targets[0].Position).z);
    }
}
