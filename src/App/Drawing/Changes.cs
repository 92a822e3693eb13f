using System.Runtime.InteropServices;
using Crownmere.Engine.Figures;

namespace Crownmere.App;

/// <summary>
/// Finds the areas of the window that have changed since the last frame. What other things cover completely doesn't count.
/// </summary>
sealed class Changes
{
    /// <summary>Where the frames differ, the next quad that both have is looked for so many places ahead.</summary>
    const int FarthestLook = 24;

    const int MostAreas = 24;

    /// <summary>To draw one more area costs as much as to draw so many square units more.</summary>
    const float AreaCost = 3000;

    readonly List<SKRect> m_areas = [];
    readonly List<Special> m_specials = [], m_nextSpecials = [];
    Content m_shown = new(), m_next = new();

    /// <summary>In design units; none overlaps another one much.</summary>
    /// <param name="list">What is to be shown.</param>
    /// <param name="window">All that can be seen of it.</param>
    public IReadOnlyList<SKRect> Find(DrawList list, SKRect window)
    {
        m_areas.Clear();
        m_next.Take(list, window);
        CompareQuads();
        CompareSpecials(list, window);
        (m_shown, m_next) = (m_next, m_shown);
        return m_areas;
    }

    void CompareQuads()
    {
        var (old, now) = (0, 0);
        while (old < m_shown.Count || now < m_next.Count)
        {
            if (old < m_shown.Count && now < m_next.Count && Same(old, now))
            {
                (old, now) = (old + 1, now + 1);
                continue;
            }
            var (gone, come) = Step(old, now);
            for (; gone > 0; gone--) Add(m_shown.Place(old++));
            for (; come > 0; come--) Add(m_next.Place(now++));
        }
    }

    /// <summary>How many quads went and came until both pictures are alike again.</summary>
    (int Gone, int Come) Step(int old, int now)
    {
        for (var far = 1; far <= FarthestLook; far++)
        {
            if (Same(old + far, now + far)) return (far, far);
            if (Same(old, now + far)) return (0, far);
            if (Same(old + far, now)) return (far, 0);
        }
        return (Math.Min(1, m_shown.Count - old), Math.Min(1, m_next.Count - now));
    }

    bool Same(int old, int now) => old < m_shown.Count && now < m_next.Count && m_shown.IsSame(old, m_next, now);

    void CompareSpecials(DrawList list, SKRect window)
    {
        m_nextSpecials.Clear();
        foreach (var batch in list.Batches)
            if (batch.Special is SceneView scene && list.Shows(batch, window))
                m_nextSpecials.Add(new(scene, SKRect.Intersect(batch.Place, window), batch.First, scene.Look, scene.Alpha));
        for (var i = 0; i < Math.Max(m_specials.Count, m_nextSpecials.Count); i++)
        {
            var (before, now) = (m_specials.ElementAtOrDefault(i), m_nextSpecials.ElementAtOrDefault(i));
            if (before == now) continue;
            Add(before.Place);
            Add(now.Place);
        }
        m_specials.Clear();
        m_specials.AddRange(m_nextSpecials);
    }

    void Add(SKRect area)
    {
        if (area.Width <= 0 || area.Height <= 0) return;
        var (best, least) = (-1, m_areas.Count < MostAreas ? AreaCost : float.PositiveInfinity);
        for (var i = 0; i < m_areas.Count; i++)
        {
            var more = Size(SKRect.Union(m_areas[i], area)) - Size(m_areas[i]) - Size(area);
            if (more < least) (best, least) = (i, more);
        }
        if (best < 0)
        {
            m_areas.Add(area);
            return;
        }
        // The larger area may overlap others now, so it is compared with them again.
        area = SKRect.Union(m_areas[best], area);
        m_areas.RemoveAt(best);
        Add(area);
    }

    static float Size(SKRect area) => area.Width * area.Height;

    readonly record struct Special(SceneView Scene, SKRect Place, int First, int Look, float Alpha);

    /// <summary>A copy of a list: the next frame writes over the list itself.</summary>
    sealed class Content
    {
        readonly List<Batch> m_looks = [];
        readonly Covers m_covers = new();
        Vertex[] m_corners = [];
        int[] m_lookOf = [];
        SKRect m_window;

        public int Count { get; private set; }

        public void Take(DrawList list, SKRect window)
        {
            (Count, m_window) = (list.VertexCount / 4, window);
            if (m_corners.Length < list.VertexCount) (m_corners, m_lookOf) = (new Vertex[list.VertexCount * 2], new int[Count * 2]);
            list.Vertices.CopyTo(m_corners);
            m_looks.Clear();
            m_covers.Take(list.Covers);
            foreach (var batch in list.Batches)
            {
                m_lookOf.AsSpan(batch.First / 4, batch.Count / 4).Fill(m_looks.Count);
                m_looks.Add(batch with { First = 0, Count = 0 });
            }
        }

        public bool IsSame(int quad, Content other, int otherQuad) =>
            Corners(quad).SequenceEqual(other.Corners(otherQuad)) && m_looks[m_lookOf[quad]] == other.m_looks[other.m_lookOf[otherQuad]];

        /// <summary>What a quad shows, or nothing when something lies over it or it lies beyond the window.</summary>
        public SKRect Place(int quad)
        {
            var place = SKRect.Intersect(Vertex.Around(m_corners.AsSpan(quad * 4, 4)), m_looks[m_lookOf[quad]].Clip);
            place.Intersect(m_window);
            return m_covers.Leave(quad * 4, place) ? place : SKRect.Empty;
        }

        ReadOnlySpan<byte> Corners(int quad) => MemoryMarshal.AsBytes(m_corners.AsSpan(quad * 4, 4));
    }
}
