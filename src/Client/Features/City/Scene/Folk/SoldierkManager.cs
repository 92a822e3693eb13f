/*
 * Sends a small group of soldiers from a barracks along a fixed way. CreateSoldierWalkAnim finds
 * the kind of building and its way, then starts one delayed Send for each soldier; each Send adds
 * a figure to the map and leaves the walk to its CityWalker. The figure destroys itself at the end
 * of the way, so nothing here keeps track of it.
 */
namespace Crownmere;

/// <summary>Lets new soldiers walk out of their barracks to the parade ground.</summary>
public sealed class SoldierkManager : XSmartBehaviour
{
    const int Soldiers = 3;
    const float Apart = 0.5f;
    const int Pace = 110;

    /// <summary>The crossing by the barracks, and where the parade ground begins.</summary>
    static readonly Vector2 s_crossing = new(-305, 129), s_ground = new(-556, -31);

    /// <summary>The ways from the doors of the four barracks, by their places.</summary>
    static readonly Dictionary<string, Vector2[]> s_ways = new()
    {
        ["41"] = [new(-403, 191), s_crossing, s_ground],
        ["42"] = [new(-233, -13), new(-102, 33), s_crossing, s_ground],
        ["43"] = [new(-186, 200), s_crossing, s_ground],
        ["44"] = [new(-59, 58), new(-102, 33), s_crossing, s_ground],
    };

    /// <summary>
    /// Turns the kind of a barracks into the name that CityFolk's walk pictures begin with, so the
    /// values must be keys of its table.
    /// </summary>
    static readonly Dictionary<string, string> s_soldiers = new()
    {
        [EnumBuildName.Camp_infantry] = "infantry", [EnumBuildName.Camp_archer] = "archery",
        [EnumBuildName.Camp_cavalry] = "cavalry", [EnumBuildName.Camp_magic] = "mage",
    };

    public void CreateSoldierWalkAnim(string build_idu)
    {
        var kind = City.GetBuildByIdu(build_idu)?.GetString("build_id") ?? "";
        UIMgr.instance.PlaySound($"sound/click_{kind}_1", OtherManager.Voice_Building_Task);
        // Both the kind and the place must be known, or nobody walks; the sound has been asked for
        // by then. The three soldiers start after delays of 0, 0.5 and 1.
        if (s_soldiers.TryGetValue(kind, out var soldier) && s_ways.TryGetValue(build_idu, out var way))
            for (var i = 0; i < Soldiers; i++)
                DelayCall(i * Apart, _ => Send(soldier, way), "Error From SoldierkManager.CreateSoldierWalkAnim, ");
    }

    static void Send(string soldier, Vector2[] way)
    {
        // The map is looked up when the delay ends, not when it begins, so a soldier is left out
        // if no map is shown by then.
        if (XMainCityMap.Shown?.AddFigure("walkAnim") is not { } figure)
            return;
        var walker = figure.GetComponent<CityWalker>()!;
        (walker.Who, walker.Speed) = (soldier, Pace);
        // The first point is where he appears and the rest is his walk. Who must be set before he
        // moves, because it fills the list of pictures that the walker reads.
        walker.PutAt(way[0]);
        walker.Walk(way[1..], figure.Destroy);
    }
}
