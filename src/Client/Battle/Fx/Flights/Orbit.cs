namespace Crownmere;

public enum SurroundCoordinates
{
    Y,
    X,
    Z,

    /// <summary>About an axis that turns itself.</summary>
    XY,

    /// <summary>From corner to corner of rough triangles.</summary>
    TRIANGLE,
}

/// <summary>Carries an effect around a point.</summary>
struct Orbit(JsonTree ps)
{
    readonly SurroundCoordinates m_coor = (SurroundCoordinates)ps.GetInt("surround_coor");
    float? m_rad;
    Vector3 m_nextPos;

    public float Radius { get; } = ps.GetFloat("surround_radius");

    /// <summary>Degrees a second, or units a second on triangles.</summary>
    public float Speed { get; } = ps.GetFloat("surround_speed");

    /// <summary>One battle tick. <paramref name="lean"/> is the present turn of the turning axis in radians.</summary>
    public void Step(GameObject go, Vector3 centre, float lean)
    {
        var step = Speed * GlobalManager.battleTimeMgr.deltaTime;
        switch (m_coor)
        {
            case SurroundCoordinates.Y: Turn(Vector3.UnitY); break;
            case SurroundCoordinates.X: Turn(Vector3.UnitX); break;
            case SurroundCoordinates.Z: Turn(Vector3.UnitZ); break;
            case SurroundCoordinates.XY: Turn(new(MathF.Cos(lean), MathF.Sin(lean), 0)); break;
            case SurroundCoordinates.TRIANGLE:
                if (m_rad is null)
                    SetNextPos(centre);
                go.Position = Maths.MoveTowards(go.Position, m_nextPos, step);
                go.LookAt(m_nextPos);
                if (Vector3.DistanceSquared(go.Position, m_nextPos) < 0.01f)
                    SetNextPos(centre);
                break;
        }

        void Turn(Vector3 axis)
        {
            var turn = Quaternion.CreateFromAxisAngle(axis, step * MathF.PI / 180);
            go.Position = centre + Vector3.Transform(go.Position - centre, turn);
            go.Rotation = turn * go.Rotation;
        }
    }

    void SetNextPos(Vector3 centre)
    {
        var random = GlobalManager.xRandom;
        var rad = (m_rad ?? 0) + random.GetRangedInt(100, 200) * MathF.PI / 180;
        m_rad = rad;
        m_nextPos = centre + new Vector3(Radius * MathF.Sin(rad), random.Range(-1.5f, 1.5f), Radius * MathF.Cos(rad));
    }
}
