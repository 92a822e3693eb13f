/*
 * Starts a walk in OnStart and breaks it off in OnStop, wherever the unit has got to by then.
 */
namespace Crownmere;

/// <summary>Walks its unit some rows ahead. The walk ends with the effect.</summary>
public sealed class MoveEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        if (prop.GetString("start_fx_id") is { Length: > 0 } fx)
            master.GetAvatarController().AddFX(master, fx);
        var grid = GridManager.instance;
        // With no cell ahead (-1) or one that can't be entered, the unit stays put and the effect
        // still runs on.
        var cell = master.GetFrontGrid(prop.GetInt("distance"));
        if (cell != -1 && grid.IsGridCanComeIn(master, cell))
            master.GetMoveController().MoveToFixedPos(grid.GetGridCenter(cell), -1);
    }

    protected override void OnStop()
    {
        if (master.IsNullOrDead())
            return;
        master.GetMoveController().StopMove();
        ShowAt(master.Position, "fx_id", master);
    }
}
