namespace Crownmere.Engine.Figures;

/// <summary>One figure in a <see cref="SceneView"/>: where it stands, what it does, how it looks at this moment.</summary>
public sealed class SceneFigure(FigureRow row)
{
    /// <summary>The colours of the two sides. Nothing else on the ground uses them.</summary>
    public static readonly SKColor Own = Dyes.Jade, Enemy = Dyes.Ember;

    /// <summary>Half the width of the dark spot below it where no ground takes its shadow.</summary>
    internal const float Shade = 0.7f;

    readonly Skeleton m_skeleton = new(row);
    readonly Matrix4x4[] m_skin = new Matrix4x4[Rig.Count];
    (Clip, float, (Clip, float), float)? m_solved;

    public FigureRow Row => row;

    public Clip Clip { get; set; }

    /// <summary>The moment of the clip, from 0 to 1.</summary>
    public float Time { get; set; }

    /// <summary>What the figure did before, and how much of that still shows, so that nothing jumps.</summary>
    public (Clip Clip, float Time) Before { get; set; }

    public float BeforeShare { get; set; }

    public Vector3 Position { get; set; }

    /// <summary>Degrees to the left; 0 looks along +Z.</summary>
    public float Heading { get; set; }

    public float Scale { get; set; } = 1;

    /// <summary>1 is solid, 0 is gone; between them the figure falls apart in dots.</summary>
    public float Fade { get; set; } = 1;

    /// <summary>A colour laid over the figure (a hit, ice, poison); its alpha is the strength.</summary>
    public SKColor Flash { get; set; }

    /// <summary>Multiplies all colours of the figure; its alpha says how much of that the face takes.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    /// <summary>The ring around its feet that tells the sides apart. Clear shows none.</summary>
    public SKColor Ring { get; set; }

    /// <summary>
    /// Stays bright when the scene is <see cref="SceneView.Dim"/>, and sharp before a <see cref="SceneView.SoftBackground"/>.
    /// </summary>
    public bool InFront { get; set; }

    /// <summary>How fine a figure in front is at least, see <see cref="SceneView.Detail"/>.</summary>
    public float Detail { get; set; }

    /// <summary>What <see cref="FigureMesh.FindReach"/> says of its mesh, once that is made.</summary>
    public (Bone Bone, Vector3 Low, Vector3 High)[]? Reach { get; set; }

    public Matrix4x4 World => Matrix4x4.CreateScale(Size) * Matrix4x4.CreateRotationY(Heading * MathF.PI / 180)
        * Matrix4x4.CreateTranslation(Position);

    /// <summary>How much larger than the meshes the figure stands.</summary>
    public float Size => Scale * row.Height / FigureRow.StandardHeight;

    /// <summary>The part of the ground that its shadow can reach: X from left to right, Z from top to bottom.</summary>
    public SKRect Shadow
    {
        get
        {
            const float softness = 0.1f;
            var light = SceneView.Light;
            // Takes a point along the light down to the ground.
            var fall = new Matrix4x4(1, 0, 0, 0, -light.X / light.Y, -light.Z / light.Y, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1);
            Vector2 first = new(float.PositiveInfinity), last = -first;
            Widen(fall, ref first, ref last);
            return new(first.X - softness, first.Y - softness, last.X + softness, last.Y + softness);
        }
    }

    /// <summary>One matrix for each bone; it takes a point of the resting figure to its place in the pose.</summary>
    public ReadOnlySpan<Matrix4x4> Skin
    {
        get
        {
            var pose = (Clip, Time, Before, BeforeShare);
            if (m_solved == pose) return m_skin;
            m_solved = pose;
            var now = Clips.At(row, Clip, Time);
            m_skeleton.Solve(BeforeShare > 0 ? Pose.Mix(now, Clips.At(row, Before.Clip, Before.Time), BeforeShare) : now, m_skin);
            return m_skin;
        }
    }

    /// <summary>Where a point that hangs on a bone is now. For pictures only: it moves with hands and weapons.</summary>
    public Vector3 PointOn(Bone bone, Vector3 offset = default) =>
        Vector3.Transform(Vector3.Transform(m_skeleton[bone] + offset, Skin[(int)bone]), World);

    /// <summary>Where its ring lies: around its feet, or around the body that has fallen beside them.</summary>
    internal Vector3 Middle => Clip != Clip.Death ? Position
        : (Position + PointOn(Bone.Hips) - Vector3.Transform(m_skeleton[Bone.Hips], World)) with { Y = Position.Y };

    /// <summary>Widens a box on the screen to hold all of the figure at this moment, as far as its <see cref="Reach"/> is known.</summary>
    /// <param name="seen">Takes points of the scene to the screen.</param>
    /// <param name="first">The box's lowest corner.</param>
    /// <param name="last">The opposite one.</param>
    /// <returns>False when a part lies behind the viewer.</returns>
    internal bool Widen(Matrix4x4 seen, ref Vector2 first, ref Vector2 last)
    {
        // Its shade doesn't turn with it.
        var (world, shade) = (World, new Vector3(Shade, 0, Shade) * Size);
        var isAhead = Widen(Position - shade, Position + shade, seen, ref first, ref last);
        foreach (var (bone, low, high) in Reach ?? []) isAhead &= Widen(low, high, Skin[(int)bone] * world * seen, ref first, ref last);
        return isAhead;
    }

    static bool Widen(Vector3 low, Vector3 high, Matrix4x4 seen, ref Vector2 first, ref Vector2 last)
    {
        for (var corner = 0; corner < 8; corner++)
        {
            var at = Vector4.Transform(new Vector4((corner & 1) == 0 ? low.X : high.X, (corner & 2) == 0 ? low.Y : high.Y,
                (corner & 4) == 0 ? low.Z : high.Z, 1), seen);
            if (at.W <= 0) return false;
            var point = new Vector2(at.X, at.Y) / at.W;
            (first, last) = (Vector2.Min(first, point), Vector2.Max(last, point));
        }
        return true;
    }

    internal void AddTo(ref HashCode look)
    {
        look.Add(row);
        look.Add(Clip);
        look.Add(Time);
        look.Add((Before, BeforeShare, InFront, Detail));
        look.Add(World);
        look.Add(Fade);
        look.Add((Flash, Tint, Ring));
    }
}
