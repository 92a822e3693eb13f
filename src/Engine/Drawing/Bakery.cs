namespace Crownmere.Engine;

/// <summary>Keeps the baked pictures. Whoever opens a window puts a working one in <see cref="Current"/>; tests need none.</summary>
public abstract class Bakery
{
    public static Bakery? Current { get; set; }

    /// <summary>Pixels for one design unit. A change drops all that was baked.</summary>
    public abstract float Scale { get; set; }

    /// <summary>Changes when pictures became ready or had to move: quads made before are out of date.</summary>
    public abstract int Version { get; }

    /// <summary>Something that is in sight, or lies behind what is, has never been painted yet.</summary>
    public bool HasHoles { get; set; }

    /// <summary>The baked picture, or null while a worker paints it. Urgent ones are painted at once.</summary>
    public abstract Region? Find(Picture picture, bool urgent = false);
}
