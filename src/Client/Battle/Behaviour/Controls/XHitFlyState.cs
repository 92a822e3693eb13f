/*
 * Throws the unit over an arc to a cell that FindLanding picks, then lets Land show the impact,
 * add the attached effects and leave. m_targetPos links the steps: Start sets it once a landing is
 * known, and End puts the unit there even when the flight is cut short.
 */
namespace Crownmere;

/// <summary>The unit is thrown through the air onto another cell.</summary>
public sealed class XHitFlyState(string control, BehaviorController ctrl) : XCompatibleState(control, ctrl)
{
    Vector3? m_targetPos;

    public override void Start(JsonTree cfg)
    {
        // Cleared before the search, so that End leaves the position alone when there is no
        // landing.
        m_targetPos = null;
        m_animCtrl.Play("Idle");
        if (FindLanding() is not { } to)
        {
            // Leaving within Start works because the parent is set and has this state in its list
            // before Start runs.
            Leave();
            return;
        }
        m_targetPos = to;
        var time = Param.GetFloat("keep_time");
        var angle = Param.GetFloat("range", 30);
        // The path has three points. For a way of 6 at 30 degrees the top lies tan(30°) * 6 / 2,
        // about 1.73, above the middle.
        PathMotion.Start(gameObject, [gameObject.Position, Leap.Top(gameObject.Position, to, angle), to], time, name: control);
        GlobalManager.playbackRecorder.RecordHitFly(gameObject, to, time, angle);
        After(time, Land);
    }

    public override void End()
    {
        PathMotion.Stop(gameObject, control);
        if (m_targetPos is { } to)
            gameObject.Position = to;
    }

    /// <summary>A free cell in the unit's column, as far as the blow carries.</summary>
    Vector3? FindLanding()
    {
        var grid = GridManager.instance;
        var sender = Param.GetGameObject("sender") ?? gameObject;
        // The sender's direction decides which way the unit flies; without a sender its own does.
        return grid.GetGridByZDistance(grid.GetGridPos(gameObject.Position), Param.GetInt("distance"),
            grid.GetDirZFactor(sender)) is { } cell
            ? grid.ToWorldCoord(cell) : null;
    }

    void Land()
    {
        var fx = Param.GetString("hit_fx_id");
        if (ConfigManager.GetConfig("fx", fx)?.GetString("type") == "scene")
            FxHelper.CreateSceneFx(fx, gameObject.Position, null);
        else
            m_avatarCtrl.AddFX(gameObject, fx);
        AddAttachedEffects(gameObject);
        Leave();
    }
}
