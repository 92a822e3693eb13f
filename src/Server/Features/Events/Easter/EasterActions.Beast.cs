/*
 * Lets an alliance's beast be called, shown on the map, struck by armies and taken away when its
 * time is over. The beast lives only in the alliance's notes: Call writes it, BeastOf reads it
 * while it has life and time left, and the map cells are made from it on request. An arriving
 * march goes through HuntActions to Strike, which lowers the life there. Each change is told to
 * the alliance's pages, to the map or to both.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <remarks>The beast that an alliance has called. It stands on the map for some hours, and every army takes a share of its life.</remarks>
public sealed partial class EasterActions : IMapCells, ITarget, ILife
{
    const string Beast = "beast", Kind = "33";

    /// <summary>
    /// The best strike takes 15 of 100, so a beast needs at least seven strikes.
    /// </summary>
    const int Whole = 100, BestStrike = 15, Hours = 4 * Span.Hour;

    /// <summary>How far from the caller's city it stands, in steps.</summary>
    const int Near = 3, Far = 9;

    int ILife.Pause(Player player) => Server.Chance.Next(10 * Span.Minute, 30 * Span.Minute);

    /// <summary>
    /// Officers whom the server plays call what the eggs have woken, unless a player can do it himself who was here in the last day.
    /// </summary>
    void ILife.Act(Player player)
    {
        if (Group<ThemeActions>().FeastOf(player, Feast, isPlay: true) is null || Alliances.Of(player) is not { } alliance
            || BeastOf(alliance) is not null || Left(alliance) < 1
            || !Group<Lives>().IsFirst(player, one => Alliances.Of(one)?.Id == alliance.Id))
            return;
        // From here on, one officer without an account must exist to make the call, and one with
        // an account who was seen within a day stops it.
        var officers = Alliances.Members(alliance).Where(member => alliance.PostOf(member.Id) >= Alliance.Deputy).ToList();
        if (officers.Find(static officer => !officer.HasAccount) is not { } caller
            || officers.Exists(officer => officer.HasAccount && Group<Visits>().LastSeen(officer) > Now - Span.Day))
            return;
        // It comes to where somebody is who will hunt it.
        Call(Alliances.Take(alliance.Id), player);
        foreach (var member in Alliances.Members(alliance).Where(static member => member.HasAccount).ToList())
            Mail.Send(Server.Players.Take(member), "easter_called", null, caller.Name);
    }

    /// <summary>
    /// Life and end are read anew for each view, so a slain or expired beast drops out by itself.
    /// Gid carries the alliance's id, by which Strike finds whose beast it is.
    /// </summary>
    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        foreach (var alliance in Alliances.All)
            if (BeastOf(alliance) is { } beast && beast.GetInt("k") == kingdom.Number && area.Has(beast.GetInt("x"), beast.GetInt("y")))
                yield return new()
                {
                    K = kingdom.Number, X = beast.GetInt("x"), Y = beast.GetInt("y"), Tp = (int)MAP_TP.NPC, Lv = 1, Gid = alliance.Id,
                    Info = new() { Id = Kind, Type = Kind, Hp = beast.GetInt("hp"), ET = beast.GetInt("end") },
                };
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) => detail.MapNpcDetail = new()
    {
        Id = Kind, Type = int.Parse(Kind), Lv = cell.Lv, EndTime = $"{cell.Info.ET}", Hp = $"{cell.Info.Hp}",
    };

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order) =>
        Group<HuntActions>().Begin(owner, march, cell, order);

    /// <summary>
    /// HuntActions handles the arrival and gets Strike as the part that is special to this beast.
    /// </summary>
    void ITarget.Arrive(Player owner, March march, MapCellData cell) => Group<HuntActions>().Hunt(owner, march, cell, Strike);

    /// <summary>An army strikes. It meets a host of its own kind, so that small ones can help too.</summary>
    bool Strike(Player owner, March march, MapCellData cell)
    {
        var (alliance, row) = (Alliances.Take(cell.Gid), HuntActions.Row(Server.Tables, cell));
        // The host is a copy of the army's own soldiers, so its losses don't touch the march.
        var (host, before) = (new Host(march.Soldiers.Clone(), static _ => 0), cell.Info.Hp);
        // Counted before the fight, while the army is whole; at least 1, because it divides below.
        var soldiers = Math.Max(1, march.Soldiers.GetKeys().Sum(id => march.Soldiers.GetInt64(id)));
        var (depth, losses) = Group<HuntActions>().Strike(owner, march, host);
        var wound = Math.Min(1, depth * host.Fallen.GetKeys().Sum(id => host.Fallen.GetInt64(id)) / soldiers);
        // An arrival takes at least 1 and at most 15. If 500 of a host of 1000 fall at depth 1,
        // the wound is 0.5, and 7.5 is cut to 7: life goes from 100 to 93.
        var left = Math.Max(0, before - Math.Max(1, (int)(BestStrike * wound)));
        alliance.Notes.SetInt($"{Notes}.{Beast}.hp", left);
        // Cloned because the last strike adds to it, which would otherwise change the table's row.
        var reward = row.GetSubJsonTree("reward")!.Clone();
        // The army that brings life to 0 gets the second reward on top, and the alliance's members
        // with accounts get the third by letter.
        if (left == 0)
        {
            Group<AllianceNews>().TellPages(alliance);
            reward.AddNumberic(row.GetSubJsonTree("reward2")!);
            foreach (var member in Alliances.Members(alliance).Where(static member => member.HasAccount).ToList())
                Mail.Send(Server.Players.Take(member), "easter_slain", row.GetSubJsonTree("reward3")!, owner.Name);
        }
        Group<ArmyReports>().TellHunt(owner, march, cell, losses, before, left, reward,
            left > 0 ? "report_boss_struck" : "report_hunt_won");
        Kingdoms.Tell(cell.K, cell.X, cell.Y);
        return true;
    }

    /// <summary>Its time is over.</summary>
    internal void Leave(JsonTree place)
    {
        // Nothing needs to be deleted, since BeastOf goes by the clock. Comparing the whole place
        // skips an alliance whose notes hold a beast elsewhere by now.
        Kingdoms.Tell(place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));
        foreach (var alliance in Alliances.All.Where(alliance =>
            place.Keys.All(part => alliance.Notes.GetInt($"{Notes}.{Beast}.{part}") == place.GetInt(part))))
            Group<AllianceNews>().TellPages(alliance);
    }

    /// <summary>
    /// Callers must have checked that no beast is awake and that Left is at least 1, for the old
    /// beast is overwritten here without a test.
    /// </summary>
    JsonTree Call(Alliance alliance, Player caller)
    {
        var (k, x, y) = Castles.FreePlaceNear(caller, Near, Far);
        var beast = JsonTree.Create("k", k, "x", x, "y", y, "hp", Whole, "end", Now + Hours);
        var notes = NotesOf(alliance, Round.Number);
        // Uses up one waiting beast: with eggs enough for two calls, Left falls from 2 to 1.
        notes.AddInt(Calls, 1);
        notes[Beast] = beast;
        Group<AllianceNews>().TellPages(alliance);
        Kingdoms.Tell(k, x, y);
        // Only the place goes along, as Leave compares every part with the notes and the life will
        // have changed by then.
        Server.Agenda.Add(Now + Hours, Leave, JsonTree.Create("k", k, "x", x, "y", y));
        return beast;
    }

    /// <summary>The beast that an alliance hunts now.</summary>
    JsonTree? BeastOf(Alliance alliance) =>
        alliance.Notes.GetSubJsonTree($"{Notes}.{Beast}") is { } beast && beast.GetInt("hp") > 0
            && Now < beast.GetInt64("end") ? beast : null;

    static JsonTree Show(JsonTree beast) => JsonTree.Create("boss_pos", JsonTree.Create("k", beast["k"], "x", beast["x"], "y", beast["y"]),
        "map_data", JsonTree.Create("info", JsonTree.Create("id", Kind)));
}
