using System.Runtime.InteropServices;

namespace Crownmere.Engine;

/// <summary>Boxes in design units that hide all that was listed before them.</summary>
public sealed class Covers
{
    /// <summary>Rounding may leave a cover so much too small.</summary>
    const float Hair = .01f;

    readonly List<(int Before, SKRect Box)> m_boxes = [];

    /// <param name="corner">How many corners were listed before it.</param>
    /// <param name="box">What nothing shines through.</param>
    public void Add(int corner, SKRect box)
    {
        if (box.Width > 0 && box.Height > 0) m_boxes.Add((corner, SKRect.Inflate(box, Hair, Hair)));
    }

    /// <summary>Adds the covers of a list that comes behind so many corners.</summary>
    public void Add(Covers part, int corners)
    {
        foreach (var (before, box) in CollectionsMarshal.AsSpan(part.m_boxes)) m_boxes.Add((before + corners, box));
    }

    public void Clear() => m_boxes.Clear();

    /// <summary>Becomes a copy of others.</summary>
    public void Take(Covers others)
    {
        m_boxes.Clear();
        m_boxes.AddRange(others.m_boxes);
    }

    /// <summary>Whether anything of a place can be seen. One without any room can't.</summary>
    /// <param name="corner">The number of the place's first corner.</param>
    /// <param name="place">What lies inside the window.</param>
    /// <param name="least">What is left of a place that something hides counts when it is so wide and high.</param>
    public bool Leave(int corner, SKRect place, float least = 0)
    {
        if (place.Width <= 0 || place.Height <= 0) return false;
        var whole = place;
        foreach (var (before, box) in CollectionsMarshal.AsSpan(m_boxes))
            if (before > corner && !TryCut(ref place, box)) return false;
        return place == whole || Math.Min(place.Width, place.Height) >= least;
    }

    /// <summary>Takes away what a box hides at one end of a place: two covers side by side hide what lies behind both.</summary>
    /// <returns>False when nothing is left.</returns>
    static bool TryCut(ref SKRect place, in SKRect box)
    {
        var (isWide, isHigh) = (box.Left <= place.Left && box.Right >= place.Right, box.Top <= place.Top && box.Bottom >= place.Bottom);
        if (isWide && isHigh) return false;
        if (isWide && box.Top <= place.Top) place.Top = Math.Max(place.Top, box.Bottom);
        else if (isWide && box.Bottom >= place.Bottom) place.Bottom = Math.Min(place.Bottom, box.Top);
        else if (isHigh && box.Left <= place.Left) place.Left = Math.Max(place.Left, box.Right);
        else if (isHigh && box.Right >= place.Right) place.Right = Math.Min(place.Right, box.Left);
        return true;
    }
}
