namespace Crownmere.Engine.Figures;

/// <summary>The joints of one figure, and how its pose moves them.</summary>
public sealed class Skeleton
{
    readonly FigureRow m_row;
    readonly Vector3[] m_rest = new Vector3[Rig.Count];

    public Skeleton(FigureRow row)
    {
        m_row = row;
        if (row.Body is Body.Beast or Body.Dragon) BeastBuilder.PlaceJoints(this, row);
        else if (row.Body == Body.Object) ObjectBuilder.PlaceJoints(this, row);
        else Proportions.Of(row).PlaceJoints(this);
    }

    /// <summary>Where a joint lies while the figure rests. Setting a left one sets its twin on the right too.</summary>
    public Vector3 this[Bone bone]
    {
        get => m_rest[(int)bone];
        internal set
        {
            m_rest[(int)bone] = value;
            if (bone.On(-1) != bone) m_rest[(int)bone.On(-1)] = value with { X = -value.X };
        }
    }

    /// <summary>Fills one matrix for each bone, both hands on the weapon where the pose wants it.</summary>
    public void Solve(Pose pose, Span<Matrix4x4> skin)
    {
        Rig.Solve(pose, m_rest, skin);
        if (pose.Hold <= 0) return;
        if (m_row.Left == Arm.Bow)
            Grasp(Bone.ArmR, Bone.Cord, new(0, 0.05f, 0), skin, pose.Hold);
        else if (GearBuilder.SecondGrip(m_row) is { } grip)
            Grasp(Bone.ArmL, Bone.HandR, new(0, 0, grip * GearBuilder.ScaleFor(m_row)), skin, pose.Hold);
    }

    void Grasp(Bone arm, Bone bone, Vector3 offset, Span<Matrix4x4> skin, float share) =>
        Rig.Reach(m_rest, skin, arm, Vector3.Transform(this[bone] + offset, skin[(int)bone]), share);
}
