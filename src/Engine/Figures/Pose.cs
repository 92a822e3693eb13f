namespace Crownmere.Engine.Figures;

/// <summary>
/// How every joint is bent, in degrees: X forward, Y turned to the left, Z outward. The free end of a limb moves that way on
/// both sides of the body alike.
/// </summary>
public sealed class Pose
{
    public Vector3[] Turn { get; } = new Vector3[Rig.Count];

    public Vector3[] Move { get; } = new Vector3[Rig.Count];

    /// <summary>1 = the free hand holds the weapon too, or draws the bow, wherever the pose has put it.</summary>
    public float Hold { get; set; }

    public ref Vector3 this[Bone bone] => ref Turn[(int)bone];

    public static Pose Of(params ReadOnlySpan<(Bone Bone, float Forward, float Turn, float Out)> turns) => new Pose().With(turns);

    public static Pose Mix(Pose a, Pose b, float share)
    {
        var pose = new Pose { Hold = a.Hold + (b.Hold - a.Hold) * share };
        for (var i = 0; i < Rig.Count; i++)
        {
            pose.Turn[i] = Vector3.Lerp(a.Turn[i], b.Turn[i], share);
            pose.Move[i] = Vector3.Lerp(a.Move[i], b.Move[i], share);
        }
        return pose;
    }

    public Pose Copy() => Mix(this, this, 0);

    /// <summary>A copy with some joints bent anew.</summary>
    public Pose With(params ReadOnlySpan<(Bone Bone, float Forward, float Turn, float Out)> turns)
    {
        var pose = Copy();
        foreach (var turn in turns) pose[turn.Bone] = new(turn.Forward, turn.Turn, turn.Out);
        return pose;
    }

    /// <summary>Moves a joint of this very pose, in units.</summary>
    public Pose Shift(float x, float y, float z, Bone bone = Bone.Hips)
    {
        Move[(int)bone] += new Vector3(x, y, z);
        return this;
    }

    /// <summary>Bends a joint of this very pose further.</summary>
    public Pose Add(Bone bone, float forward, float turn = 0, float outward = 0)
    {
        this[bone] += new Vector3(forward, turn, outward);
        return this;
    }
}
