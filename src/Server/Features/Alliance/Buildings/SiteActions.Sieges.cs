using ZemPb3;

namespace Crownmere.Server;

/// <remarks>
/// Lords who take a building from another alliance. It burns until nothing is left of it, or until its builders have taken it
/// back.
/// </remarks>
public sealed partial class SiteActions
{
    [Command(": lords of another alliance set out to burn a building of each player's alliance")]
    public string siege(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            if (!Besiege(player))
                return "There is nothing to burn, or nobody to do it.";
        return "";
    }

    /// <summary>An army or a scout is at a building of others.</summary>
    void Storm(Player owner, March march, MapCellData cell, Site site)
    {
        if (march.IsScout)
        {
            Garrisons.Scout(owner, cell);
            Write(site, Kingdoms.Of(march.K), march.Target, "scouted", owner.Id);
        }
        else if (Alliances.Of(owner) is not { } alliance)
            Marches.TellMissed(march, Garrisons.IsAlone);
        else if (Garrisons.Beat(march))
            Take(owner, alliance, Kingdoms.Take(march.K), march.Target);
    }

    /// <summary>Sets a building on fire, or puts the fire out when its builders are back.</summary>
    void Take(Player owner, Alliance alliance, Kingdom kingdom, (int X, int Y) place)
    {
        Garrisons.SendHome(kingdom.Number, place, isLost: true);
        var site = Territories.At(kingdom, place.X, place.Y)!;
        if (alliance.Id == site.Builder)
        {
            PutOut(kingdom, site, place.X, place.Y);
            return;
        }
        (site.Notes["holder"], site.Notes["taker"]) = (alliance.Id, owner.Id);
        Write(site, kingdom, place, "attacked", owner.Id);
        site.Notes.AddInt("burnt", 1);
        if (Server.Players.Present.FirstOrDefault(player => Alliances.Of(player)?.Id == site.Builder) is { } witness)
            Group<ChatLife>().Comment(witness, ChatActions.Allies, "burnt", alliance.State.GetString("g_name"));
        Turn(kingdom, site, place.X, place.Y, FlagState.FLAG_STATE_FIRE, -Math.Max(1, site.MaxHp / site.Row.GetInt("burn_time")));
    }

    /// <summary>A building belongs to its builders again, who go on with it.</summary>
    void PutOut(Kingdom kingdom, Site site, int x, int y)
    {
        site.Notes.Remove("holder");
        if (site.IsFinished)
            Rest(kingdom, site, x, y);
        else
            Turn(kingdom, site, x, y, FlagState.FLAG_STATE_BUILDING, 0);
    }

    /// <summary>
    /// Lets lords of another alliance set out against the building that is nearest to a player, rather a flag than the base.
    /// </summary>
    /// <returns>Whether there is one, and somebody to do it.</returns>
    internal bool Besiege(Player player, bool flagsOnly = false)
    {
        var (k, x, y) = Castles.Place(player);
        var target = Alliances.Of(player) is not { } alliance ? null : Territories.Of(Kingdoms.Of(k), alliance.Id)
            .Where(cell => cell.Info.GroupbuildStatus != (int)FlagState.FLAG_STATE_FIRE
                && (!flagsOnly || cell.Info.BuildId == AllianceRules.Flag))
            .MinBy(cell => (cell.Info.BuildId != AllianceRules.Flag, MarchRules.Distance((x, y), (cell.X, cell.Y))));
        return target is not null && Raid(player, target);
    }

    /// <summary>A lord of another alliance who can do it calls a rally.</summary>
    bool Raid(Player player, MapCellData target)
    {
        if (Group<Lives>().Choose("raid", Neighbours.AtHome(target.K), lord =>
            !Marches.AreOut(lord) && Alliances.Of(lord) is { } alliance && !alliance.Has(player.Id) && !Rallies.Led(lord).IsEmpty()
            && Wonders.Way(lord, (target.X, target.Y)) is not null, player) is not { } enemy)
            return false;
        var place = (target.K, target.X, target.Y);
        Marches.Send(enemy, MARCH_TP.MARCH_TP_MASS_PUBLISH, place, Rallies.Led(enemy), [],
            false, order: JsonTree.Create("lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "onTime", 1));
        // One of his allies rides ahead to see who waits there.
        if (Group<Lives>().Choose("spy", Rallies.Idle(enemy), lord => lord.Count("G") >= Rules.GetInt64("wonder_consume")
            && Wonders.Way(lord, (target.X, target.Y)) is not null) is { } scout)
            Marches.Send(scout, MARCH_TP.MARCH_TP_SCOUT, place, new(), [], false);
        return true;
    }
}
