namespace Crownmere;

/// <remarks>The way of the projectile: straight with a sway, or an arc. Each step leaves it just the time that is left.</remarks>
public partial class FlyFxEffect
{
    Sway? m_sway;

    /// <summary>Where and when the present arc began.</summary>
    (Vector3 From, float Time)? m_arc;

    /// <summary>Follows the target; when that is dead, the projectile waits where it is.</summary>
    void UpdateLine()
    {
        if (m_mode == MODE.LINE_LOCK_TARGET && (m_lockedTarget.IsNullOrDead() || !m_lockedBone.IsAlive()))
            return;
        var aim = m_mode == MODE.LINE_LOCK_TARGET ? m_lockedBone!.Position : m_lockedPos;
        var at = gameObject.Position;
        var step = Vector3.Distance(at, aim) / (flyEndTime - GetTime()) * GlobalManager.battleTimeMgr.deltaTime;
        gameObject.Position = Maths.MoveTowards(at, aim, step) + (m_sway?.Change(GetTime()) ?? Vector3.Zero);
        gameObject.LookAt(aim);
    }

    void UpdateSplineLockedPos()
    {
        m_arc ??= (gameObject.Position, GetTime());
        var (from, start) = m_arc.Value;
        var way = m_lockedPos - from;
        var height = MathF.Tan(m_fireAngle * MathF.PI / 180) * way.Length() / 2;
        var done = Math.Clamp((GetTime() + GlobalManager.battleTimeMgr.deltaTime - start) / (flyEndTime - start), 0, 1);
        gameObject.SetForward(way + Vector3.UnitY * (4 * height * (1 - 2 * done)));
        gameObject.Position = from + way * done + Vector3.UnitY * (4 * height * done * (1 - done));
    }

    void InitSway(JsonTree ps) => m_sway = ps.GetFloat("fly_random_radius") is > 0 and var radius
        ? new(radius, ps.GetFloat("fly_random_speed"), (RandomMoveCoordinates)ps.GetInt("fly_random_coor"), GetTime()) : null;

    public enum RandomMoveCoordinates { XY, XZ, YZ, XYZ }

    /// <summary>A smooth sway around the straight way, different for each flight.</summary>
    sealed class Sway(float radius, float speed, RandomMoveCoordinates axes, float start)
    {
        readonly float m_sizeX = Draw(radius) * Sign(), m_sizeY = Draw(radius) * Sign();
        readonly float m_speed = Draw(speed), m_turn = Sign();
        Vector3 m_last;

        /// <summary>How far the sway has moved since it was last asked.</summary>
        public Vector3 Change(float now)
        {
            var t = now - start;
            var x = m_sizeX * MathF.Sin(t * m_speed);
            var y = m_sizeY * MathF.Sin(t * m_speed + t * m_turn * MathF.PI / 2 + MathF.Sin(t * speed));
            var place = axes switch
            {
                RandomMoveCoordinates.XY => new(x, y, 0),
                RandomMoveCoordinates.XZ => new(x, 0, y),
                RandomMoveCoordinates.YZ => new(0, x, y),
                RandomMoveCoordinates.XYZ => new(x, y, (x + y) / 2 * m_turn),
                _ => m_last,
            };
            var change = place - m_last;
            m_last = place;
            return change;
        }

        static float Draw(float most) => GlobalManager.xRandom.Range(most / 20, most * 100) / 100;

        static float Sign() => GlobalManager.xRandom.value > 0.5f ? 1 : -1;
    }
}
