namespace Crownmere;

/// <summary>Sets its unit down elsewhere at once: before or behind the first target.</summary>
public class TeleportEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        ShowAt(master.Position, "start_fx_id", master, skillProp.GetString("id"));
        if (!Go())
            Stop();
    }

    protected override void OnStop()
    {
        if (!master.IsNullOrDead())
            ShowAt(master.Position, "fx_id", master);
    }

    /// <summary>False when there is no place to go to.</summary>
    protected virtual bool Go()
    {
        if ((prop.GetObject("targets") as List<GameObject>)?.FirstOrDefault().Alive() is not { } target
            || (prop.GetInt("teleport_rear") == 1 ? target.GetRearGridPosition(1) : target.GetFrontGridPosition(1)) is not { } pos)
            return false;
        master.GetMoveController().Teleport(pos, target);
        return true;
    }
}

/// <summary>Sets its unit down at its own cell in the line-up.</summary>
public sealed class TeleportBackEffect(JsonTree prop) : TeleportEffect(prop)
{
    protected override bool Go()
    {
        var home = GlobalManager.GetCurrentFormationController(master)?.FindPositionInFormation(master) ?? -1;
        if (home == -1)
            return false;
        master.GetMoveController().Teleport(GridManager.instance.GetGridCenter(home), null);
        master.SetForward(GlobalManager.GetCampAttackDirection(master));
        return true;
    }
}
