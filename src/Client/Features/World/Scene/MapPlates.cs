using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Keeps the plates on the world map from covering each other. What matters less moves a little or doesn't show until there is room. What
/// stands on the map is settled whenever some of it changes, so nothing happens while the map is only dragged; armies are looked at from
/// time to time, and what they pass fades.
/// </summary>
sealed class MapPlates(GameObject map)
{
    /// <summary>How far a plate may move, and how much room there must be before one shows again, in units of the screen.</summary>
    const float Furthest = 44, Margin = 10;

    /// <summary>The least distance between two plates.</summary>
    const float Gap = 2;

    const float SecondsBetweenLooks = .2f;

    readonly List<MapPlate> m_settled = [], m_armies = [], m_passing = [];
    double m_nextLook;

    internal static SKRect Move(SKRect box, Vector2 by) => new(box.Left + by.X, box.Top + by.Y, box.Right + by.X, box.Bottom + by.Y);

    /// <summary>Finds a place for all plates of what stands on the map.</summary>
    internal void Settle(IEnumerable<(MapPlate Plate, PlateRank Thing)> plates)
    {
        // Among equals the place decides, so that the same things always find the same order.
        Measure(m_settled, plates, static (a, b) =>
            a.Home.Top != b.Home.Top ? a.Home.Top.CompareTo(b.Home.Top) : a.Home.Left.CompareTo(b.Home.Left));
        for (var i = 0; i < m_settled.Count; i++)
        {
            var plate = m_settled[i];
            plate.Settle(plate.Stays ? Vector2.Zero : FindRoom(plate, i));
        }
    }

    /// <summary>Lets names fade where an army passes, or the army's own.</summary>
    /// <param name="marches">All armies in view.</param>
    /// <param name="isNews">Some have just come, or what they pass.</param>
    internal void Watch(LineMgr marches, bool isNews)
    {
        if (Time.Now < m_nextLook && !isNews)
            return;
        m_nextLook = Time.Now + SecondsBetweenLooks;
        Measure(m_armies, marches.Lines.Where(static line => line.IsSeen).Select(static line => (line.Plate, line.Rank)),
            static (a, b) => a.Number.CompareTo(b.Number));
        m_passing.Clear();
        foreach (var army in m_armies)
        {
            army.Pass(IsCovered(army, m_passing, strictly: false) || IsCovered(army, m_settled, strictly: false));
            if (army.IsShown)
                m_passing.Add(army);
        }
        foreach (var plate in m_settled)
            plate.Pass(!plate.Stays && IsCovered(plate, m_passing, strictly: true));
    }

    void Measure(List<MapPlate> list, IEnumerable<(MapPlate Plate, PlateRank Thing)> plates, Comparison<MapPlate> equals)
    {
        list.Clear();
        foreach (var (plate, thing) in plates)
        {
            plate.Measure(map, thing);
            if (!plate.Home.IsEmpty)
                list.Add(plate);
        }
        list.Sort((a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank) : equals(a, b));
    }

    /// <summary>The shortest way to a free place, or null.</summary>
    /// <param name="plate">Who looks for it.</param>
    /// <param name="before">So many have found theirs.</param>
    Vector2? FindRoom(MapPlate plate, int before)
    {
        if (IsFree(Vector2.Zero))
            return Vector2.Zero;
        // Whoever has made way already stays there until he can go back.
        if (plate.Shift != Vector2.Zero && IsFree(plate.Shift))
            return plate.Shift;
        var (home, best) = (plate.Home, default(Vector2?));
        for (var i = 0; i < before; i++)
        {
            var other = m_settled[i].Place;
            if (!m_settled[i].HasRoom || !Touch(home, other, Gap))
                continue;
            Try(new(0, other.Top - home.Bottom - Gap));
            Try(new(0, other.Bottom - home.Top + Gap));
            Try(new(other.Left - home.Right - Gap, 0));
            Try(new(other.Right - home.Left + Gap, 0));
        }
        return best;

        void Try(Vector2 shift)
        {
            if (shift.Length() <= Furthest * plate.Unit && (best is null || shift.Length() < best.Value.Length()) && IsFree(shift))
                best = shift;
        }

        bool IsFree(Vector2 shift)
        {
            var place = Move(plate.Home, shift);
            for (var i = 0; i < before; i++)
                if (m_settled[i].HasRoom && Touch(place, m_settled[i].Place, Gap / 2))
                    return false;
            return true;
        }
    }

    /// <summary>Whether a plate lies on one that matters more. Who has given way comes back only when there is room enough.</summary>
    static bool IsCovered(MapPlate plate, List<MapPlate> others, bool strictly)
    {
        var (place, margin) = (plate.Place, plate.IsPassed ? Margin * plate.Unit : 0);
        foreach (var other in others)
            if (other.HasRoom && (other.Rank < plate.Rank || !strictly && other.Rank == plate.Rank) && Touch(place, other.Place, margin))
                return true;
        return false;
    }

    static bool Touch(SKRect a, SKRect b, float margin) =>
        a.Left < b.Right + margin && b.Left < a.Right + margin && a.Top < b.Bottom + margin && b.Top < a.Bottom + margin;
}
