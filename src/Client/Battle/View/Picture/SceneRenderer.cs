using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// Something that shows in the picture of the battle while its object is active: a figure, an effect, a thing on the ground. The
/// simulation never reads it.
/// </summary>
public abstract class SceneRenderer : Component
{
    /// <summary>
    /// Figures stand so much larger than the simulation counts them, which lets them fill the field and stand close when they fight.
    /// </summary>
    public const float Larger = 1.32f;

    static readonly List<SceneRenderer> s_shown = [];

    internal static IReadOnlyList<SceneRenderer> Shown => s_shown;

    /// <summary>Shows in front of the darkened scene.</summary>
    public bool Overlay { get; set; }

    protected override void OnEnable() => s_shown.Add(this);

    protected override void OnDisable() => s_shown.Remove(this);

    /// <summary>Adds what shows at this moment. Called once for every picture.</summary>
    public abstract void AddTo(SceneView scene);

    /// <summary>
    /// A place of the world in the space of figures, whose third axis runs the other way. Its ground is painted around the middle column
    /// of the battle's cells, and what belongs to a figure lies as much higher as the figure is larger.
    /// </summary>
    public static Vector3 Seen(Vector3 world) => new(world.X - GridManagerBase.GRID_SIZE_X / 2, world.Y * Larger, -world.Z);

    /// <summary>The way back.</summary>
    public static Vector3 FromSeen(Vector3 seen) => new(seen.X + GridManagerBase.GRID_SIZE_X / 2, seen.Y / Larger, -seen.Z);

    /// <summary>The heading of a figure that looks along a direction of the world.</summary>
    public static float Heading(Vector3 forward) => MathF.Atan2(forward.X, -forward.Z) * 180 / MathF.PI;
}
