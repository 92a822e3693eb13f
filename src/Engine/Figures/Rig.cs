namespace Crownmere.Engine.Figures;

/// <summary>One list of bones for every figure, from wizard to dragon. Unused bones cost nothing.</summary>
public enum Bone : byte
{
    Root, Hips, Chest, Neck, Head, Jaw,
    ArmL, ForeL, HandL, ArmR, ForeR, HandR,
    LegL, ShinL, FootL, LegR, ShinR, FootR,
    CapeA, CapeB, CapeC, WingL, TipL, WingR, TipR, TailA, TailB, TailC, Cord,
}

/// <summary>Turns poses into one matrix for each bone.</summary>
public static class Rig
{
    public static readonly int Count = Enum.GetValues<Bone>().Length;

    /// <summary>Left and right, as factors of X and for <see cref="On"/>.</summary>
    public static readonly int[] Sides = [1, -1];

    static readonly Bone[] Parents =
    [
        Bone.Root, Bone.Root, Bone.Hips, Bone.Chest, Bone.Neck, Bone.Head,
        Bone.Chest, Bone.ArmL, Bone.ForeL, Bone.Chest, Bone.ArmR, Bone.ForeR,
        Bone.Hips, Bone.LegL, Bone.ShinL, Bone.Hips, Bone.LegR, Bone.ShinR,
        Bone.Chest, Bone.CapeA, Bone.CapeB, Bone.Chest, Bone.WingL, Bone.Chest, Bone.WingR, Bone.Hips, Bone.TailA, Bone.TailB, Bone.HandL,
    ];

    /// <summary>The bone on the other side: ArmL.On(-1) is ArmR. Left is +X; the figure looks along +Z.</summary>
    public static Bone On(this Bone left, int side) => side > 0 ? left : left switch
    {
        Bone.ArmL or Bone.ForeL or Bone.HandL or Bone.LegL or Bone.ShinL or Bone.FootL => left + 3,
        Bone.WingL or Bone.TipL => left + 2,
        _ => left,
    };

    /// <summary>Fills one matrix for each bone; it takes a point of the resting figure to its place in the pose.</summary>
    public static void Solve(Pose pose, ReadOnlySpan<Vector3> rest, Span<Matrix4x4> skin)
    {
        for (var i = 0; i < Count; i++)
        {
            var own = Matrix4x4.CreateTranslation(-rest[i])
                * Matrix4x4.CreateFromQuaternion(Rotation((Bone)i, pose.Turn[i]))
                * Matrix4x4.CreateTranslation(rest[i] + pose.Move[i]);
            skin[i] = i == 0 ? own : own * skin[(int)Parents[i]];
        }
    }

    /// <summary>Bends an arm so that its hand reaches a point; the elbow points down and outward.</summary>
    public static void Reach(ReadOnlySpan<Vector3> rest, Span<Matrix4x4> skin, Bone arm, Vector3 target, float share)
    {
        int upper = (int)arm, fore = upper + 1, hand = upper + 2;
        var shoulder = Vector3.Transform(rest[upper], skin[(int)Bone.Chest]);
        target = Vector3.Lerp(Vector3.Transform(rest[hand], skin[hand]), target, share);
        float upperLength = Vector3.Distance(rest[upper], rest[fore]), foreLength = Vector3.Distance(rest[fore], rest[hand]);
        var far = Math.Clamp(Vector3.Distance(shoulder, target),
            MathF.Abs(upperLength - foreLength) + 0.01f, upperLength + foreLength - 0.002f);
        var way = Vector3.Normalize(target - shoulder);
        var along = (upperLength * upperLength - foreLength * foreLength + far * far) / (2 * far);
        var pole = Vector3.TransformNormal(new(IsRight(arm) ? -0.7f : 0.7f, -1, -0.2f), skin[(int)Bone.Chest]);
        pole = Vector3.Normalize(pole - way * Vector3.Dot(pole, way));
        var elbow = shoulder + way * along + pole * MathF.Sqrt(MathF.Max(0, upperLength * upperLength - along * along));
        target = shoulder + way * far;

        skin[upper] = Swing(rest[upper], rest[fore] - rest[upper], shoulder, elbow - shoulder);
        skin[fore] = Swing(rest[fore], rest[hand] - rest[fore], elbow, target - elbow);
        skin[hand] = Swing(rest[hand], rest[hand] - rest[fore], target, target - elbow);
    }

    static bool Hangs(Bone bone) => bone is >= Bone.ArmL and <= Bone.CapeC;

    static bool Stands(Bone bone) => bone is <= Bone.Jaw or >= Bone.TailA;

    static bool IsRight(Bone bone) =>
        bone is (>= Bone.ArmR and <= Bone.HandR) or (>= Bone.LegR and <= Bone.FootR) or Bone.WingR or Bone.TipR;

    static Quaternion Rotation(Bone bone, Vector3 degrees)
    {
        var turn = degrees * (MathF.PI / 180);
        if (Hangs(bone)) turn.X = -turn.X;                    // hanging parts swing forward the other way round
        if (IsRight(bone)) (turn.Y, turn.Z) = (-turn.Y, -turn.Z);
        if (Stands(bone)) turn.Z = -turn.Z;
        return Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
    }

    /// <summary>Turns a part from its resting direction to a new one and moves its joint.</summary>
    static Matrix4x4 Swing(Vector3 joint, Vector3 from, Vector3 newJoint, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        var axis = Vector3.Cross(from, to);
        var turn = axis.LengthSquared() < 1e-8f ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)));
        return Matrix4x4.CreateTranslation(-joint) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(newJoint);
    }
}
