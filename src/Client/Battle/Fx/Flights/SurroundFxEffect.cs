/*
 * Keeps an attached effect circling a bone of its unit: while the bone lives, each render frame
 * takes an Orbit step, then UpdateSurround corrects the distance. An exception in a frame ends the
 * effect.
 */
namespace Crownmere;

/// <summary>An effect that circles a point of a unit's body, about as far away as it should be.</summary>
public sealed class SurroundFxEffect : AttachFxEffect
{
    Orbit m_orbit;
    GameObject? m_bone;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        // The base may have ended the effect already, say for a dead unit, and the record that
        // names the bone is then gone.
        if (State != STATE.INITED)
            return;
        m_orbit = new(ps);
        m_bone = Attach(parent, attach_point);
        if (m_bone is null)
            OnPlayOver();
    }

    public override void OnRenderFrameUpdate()
    {
        try
        {
            if (HasGraphics && m_bone.IsAlive())
                UpdateSurround(m_bone);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            OnPlayOver();
        }
    }

    public override void Dispose()
    {
        m_bone = null;
        base.Dispose();
    }

    void UpdateSurround(GameObject bone)
    {
        var centre = bone.Position;
        m_orbit.Step(gameObject, centre, GetTime());

        var at = gameObject.Position;
        var distance = Vector3.Distance(centre, at);
        // At the centre there is no direction to scale, so the bone's forward gives one. Otherwise
        // an error up to 1 stays; with radius 3, speed 10 and a tick of 0.02, distance 5 becomes
        // 4.6.
        if (distance < 1e-5f)
            gameObject.Position = centre + bone.Forward * m_orbit.Radius;
        else if (MathF.Abs(distance - m_orbit.Radius) > 1)
            gameObject.Position = Vector3.Lerp(at, centre + (at - centre) * (m_orbit.Radius / distance),
                Math.Clamp(m_orbit.Speed * GlobalManager.battleTimeMgr.deltaTime, 0, 1));
    }
}
