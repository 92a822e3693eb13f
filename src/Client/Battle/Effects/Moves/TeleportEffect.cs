namespace Crownmere;

/// <summary>Sets its unit down elsewhere at once: before or behind the first target, or back at its own place.</summary>
/// <param name="prop">The effect's tree.</param>
/// <param name="back">Goes home, to the unit's cell in the line-up.</param>
public sealed class TeleportEffect(JsonTree prop, bool back = false) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        base.OnStart();
        ShowAt(master.Position, "start_fx_id", master, skillProp.GetString("id"));
        if (!(back ? GoHome() : GoToTarget()))
            Stop();
    }

    protected override void OnStop()
    {
        base.OnStop();
        if (!master.IsNullOrDead())
            ShowAt(master.Position, "fx_id", master);
    }

    bool GoToTarget()
    {
        if ((prop.GetObject("targets") as List<GameObject>)?.FirstOrDefault().Alive() is not { } target
            || (prop.GetInt("teleport_rear") == 1 ? target.GetRearGridPosition(1) : target.GetFrontGridPosition(1)) is not { } pos)
            return false;
        master.GetMoveController().Teleport(pos, target);
        return true;
    }

    bool GoHome()
    {
        var home = GlobalManager.GetCurrentFormationController(master)?.FindPositionInFormation(master) ?? -1;
        if (home == -1)
            return false;
        master.GetMoveController().Teleport(GridManager.instance.GetGridCenter(home), null);
        master.SetForward(GlobalManager.GetCampAttackDirection(master));
        return true;
    }
}
