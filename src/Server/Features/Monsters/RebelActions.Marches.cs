/*
 * Builds a map line and a watchtower warning from the stored attack, so no march is kept for a
 * wave. Calling the rebels and each strike end in ShowMarches, which pushes lines to allies
 * watching that kingdom and warns those present. Lines and Seen work out the same wave on request.
 * The attack's wave and last must be updated before ShowMarches, since its times and its end come
 * from them.
 */
namespace Crownmere.Server;

/// <remarks>The waves on their way: lines on the map for those whom they attack, and a warning from the watchtower.</remarks>
public sealed partial class RebelActions
{
    /// <summary>The waves that cross a kingdom. Only those whom they attack are shown them.</summary>
    internal IEnumerable<JsonTree> Lines(int k) => Alliances.All.SelectMany(alliance =>
        Running(alliance) is { } attack && attack.GetInt("k") == k ? Lines(alliance, attack, MarchTo.MARCH_TO_OUT) : []);

    /// <summary>The wave that comes to a lord's city, as his watchtower sees it.</summary>
    internal JsonTree? Seen(Player lord)
    {
        if (Alliances.Of(lord) is not { } alliance || Running(alliance) is not { } attack || !IsMeant(lord, attack))
            return null;
        var (k, x, y) = Castles.Place(lord);
        // "wave" counts the waves that have struck, so after two of them the third is announced.
        return JsonTree.Create("type", Attack, "time", NextOf(attack) - Pause, "marching_id", IdOf(lord), "offensive", JsonTree.Create(
            "end_time", NextOf(attack), "tp", (int)MAP_TP.CITY, "c_k", k, "c_x", x, "c_y", y, "rebel", attack.GetInt("wave") + 1,
            "k", attack["k"], "x", attack["x"], "y", attack["y"]));
    }

    /// <summary>
    /// Map line and warning share this id, and it stays the same from wave to wave.
    /// </summary>
    static string IdOf(Player lord) => "rebels_" + lord.Id;

    /// <summary>A wave has set out, or all are over.</summary>
    void ShowMarches(Alliance alliance, JsonTree attack)
    {
        // After the last wave Running finds nothing, so the attack is handed in to end its lines
        // here.
        var isOver = attack.GetInt("wave") >= Waves;
        var lines = JsonTree.Create("marchInfo", Lines(alliance, attack, isOver ? MarchTo.MARCH_TO_END : MarchTo.MARCH_TO_OUT).ToList());
        foreach (var player in Kingdoms.Watching(view => view.K == attack.GetInt("k")).Where(player => alliance.Has(player.Id)).ToList())
            player.Push(ZemMsgNo.ACK_MAP_MARCH_SYNC, lines);
        if (!isOver)
            foreach (var player in Alliances.Present(alliance).Where(player => IsMeant(player, attack)).ToList())
                Group<WatchtowerActions>().Warn(Server.Players.Take(player), Attack, IdOf(player), NextOf(attack));
    }

    IEnumerable<JsonTree> Lines(Alliance alliance, JsonTree attack, MarchTo to)
    {
        var (k, x, y) = (attack.GetInt("k"), attack.GetInt("x"), attack.GetInt("y"));
        // A line has both ends on one map, so members with castles in other kingdoms get none.
        foreach (var lord in Alliances.Members(alliance).Where(lord => Castles.Place(lord).K == k && IsMeant(lord, attack)))
        {
            var (_, toX, toY) = Castles.Place(lord);
            List<(int X, int Y)> path = [(x, y), (toX, toY)];
            // Taking Pause off NextOf gives the later of call and last strike: with a strike at
            // 1000 and a pause of 300, the line runs from 1000 to 1300.
            yield return JsonTree.Create("id", IdOf(lord), "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER, "to", (int)to,
                "startTime", NextOf(attack) - Pause, "endTime", NextOf(attack), "kid", k, "uid", Nobody, "gid", "", "name", "", "gName", "",
                "dstUid", lord.Key, "dstGid", alliance.Id, "rebelId", Lair, "massId", "", "emoji", "",
                "distance", MarchRules.Distance(path),
                "startPosX", x, "startPosY", y, "endPosX", toX, "endPosY", toY,
                "posPath", path.ConvertAll(static cell => JsonTree.Create("x", cell.X, "y", cell.Y)),
                "posZList", MarchRules.Areas(path).Select(static area => JsonTree.Create("x", area.X, "y", area.Y)).ToList());
        }
    }
}
