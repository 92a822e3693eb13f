namespace Crownmere.Engine;

/// <summary>Ties one edge of a box to a place of another: a fraction of its width or height and a distance in units.</summary>
public sealed class Anchor
{
    public GameObject? Target { get; set; }

    /// <summary>0 is the target's left or lower edge, 1 its right or upper edge.</summary>
    public float Relative { get; set; }

    public int Absolute { get; set; }

    public void Set(GameObject? target, float relative, int absolute) => (Target, Relative, Absolute) = (target, relative, absolute);

    public void Set(float relative, int absolute) => (Relative, Absolute) = (relative, absolute);
}
