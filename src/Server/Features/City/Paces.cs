namespace Crownmere.Server;

/// <summary>
/// Work with an end goes on at the best pace that its lord has had since it began: a bonus that begins later shortens what is left, and one
/// that ends takes nothing back.
/// </summary>
public sealed class Paces(GameServer server) : ActionGroup(server)
{
    /// <summary>Where a player's notes have the pace of all his work, by the place of its end.</summary>
    const string Noted = "paces";

    /// <summary>A pace that differs by less is the same.</summary>
    const double Rounding = 1e-5;

    public override void Adjust(Player player)
    {
        var (city, known, paces) = (CityOf(player), player.Notes.GetTree(Noted), new JsonTree());
        foreach (var work in WorkOf(player, city))
        {
            var (pace, before) = (city.Pace(work), known.GetDouble(work.Place));
            if (before > 0 && pace > before + Rounding)
            {
                var end = Now + (long)Math.Ceiling((work.End - Now) * before / pace);
                work.SetEnd(end);
                // What it brings begins then.
                Server.Standing.IsAhead(end);
            }
            paces.SetFloat(work.Place, (float)Math.Max(pace, before));
        }
        if (!paces.IsEmpty() || !known.IsEmpty())
            player.Notes[Noted] = paces;
    }

    IEnumerable<Work> WorkOf(Player player, City city)
    {
        foreach (var idu in city.Buildings.GetKeys())
            foreach (var work in city.WorkIn(idu))
                yield return work;
        if (player.State.GetSubJsonTree("wall_data.train_data") is not null)
            foreach (var work in Group<WallActions>().WorkOf(player, "train"))
                yield return work;
    }
}
