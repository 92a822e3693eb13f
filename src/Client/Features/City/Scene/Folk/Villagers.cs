namespace Crownmere;

/// <summary>People who stroll through the streets. At the end of one they turn into another that begins or passes there.</summary>
public sealed class Villagers : XSmartBehaviour
{
    const int Count = 60, Looks = 6;

    /// <summary>Streets that come so near to each other meet.</summary>
    const float Near = 12;

    // What people do in the streets must never change what the game draws by lot.
    readonly Random m_random = new(11);

    Vector2[][] m_streets = [];

    public override void OnStart()
    {
        m_streets = [.. CityPlan.Streets.Select(static street =>
            street.Item2.Select(static point => SceneItem.GetBuildingPosition(point.X, point.Y)).ToArray())];
        for (var i = 0; i < Count; i++)
        {
            var villager = GlobalManager.CreatePrefab(gameObject, "walkAnim")!.GetComponent<CityWalker>()!;
            villager.Who = $"villager{m_random.Next(Looks) + 1}";
            villager.Speed = 20 + m_random.NextSingle() * 14;
            var street = m_random.Pick(m_streets);
            var leg = m_random.Next(street.Length - 1);
            villager.PutAt(Vector2.Lerp(street[leg], street[leg + 1], m_random.NextSingle()));
            Stroll(villager);
        }
    }

    void Stroll(CityWalker villager)
    {
        var ways = WaysFrom(villager.Place).ToList();
        villager.Walk(m_random.Pick(ways), () => Stroll(villager));
    }

    /// <summary>All ways along streets that pass a point, in both directions.</summary>
    IEnumerable<Vector2[]> WaysFrom(Vector2 point)
    {
        foreach (var street in m_streets)
            for (var i = 1; i < street.Length; i++)
            {
                if (Distance(point, street[i - 1], street[i]) > Near)
                    continue;
                if (Vector2.Distance(point, street[^1]) > Near)
                    yield return street[i..];
                if (Vector2.Distance(point, street[0]) > Near)
                    yield return [.. street[..i].Reverse()];
                break;
            }
    }

    static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        return Vector2.Distance(point, from + way * Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1));
    }
}
