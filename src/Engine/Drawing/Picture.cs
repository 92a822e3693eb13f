namespace Crownmere.Engine;

/// <summary>
/// Something that is painted once and shown often. Pictures are values: equal pictures share one baked copy,
/// so the record's own fields must say everything that its look depends on.
/// </summary>
public abstract record Picture
{
    /// <summary>The box that the picture fills, in design units.</summary>
    public abstract SKSize Size { get; }

    /// <summary>Room around the box for outlines and shadows, in design units.</summary>
    public virtual float Margin => 0;

    /// <summary>Paints in design units; the box lies at 0, 0. Runs on a worker thread.</summary>
    public abstract void Paint(SKCanvas canvas);
}
