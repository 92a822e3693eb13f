/*
 * Decides what happens to a march on an alliance building when it is checked, arrives, leaves or
 * is given up. Gatherers are passed to Mines, enemies to Garrisons or Storm, and friends to the
 * garrison. The site is looked up again on arrival and departure, since it may have changed hands
 * or gone meanwhile. Whenever a friendly army comes or goes, Work counts the builders anew and
 * sets the site's speed. Help and Renew run from the agenda and check the place once more.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <remarks>The armies that raise, mend or guard a building.</remarks>
public sealed partial class SiteActions : ITarget
{
    const int Helpers = 4;

    Garrisons Garrisons => Group<Garrisons>();

    MineActions Mines => Group<MineActions>();

    /// <summary>
    /// An enemy bound for a mine falls through to the last branch unless he gathers, and CheckWork
    /// turns away kinds of march that neither build nor guard.
    /// </summary>
    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        // There has to be a building on the cell, or the tests below fail on null.
        var site = Territories.At(Kingdoms.Of(cell.K), cell.X, cell.Y)!;
        // Nobody fights for mines.
        if (march.IsHostile && site.Kind != MAP_TP.RES)
            Garrisons.Threaten(owner, march, site.Holder);
        else if (march.Kind == MARCH_TP.MARCH_TP_COLLECT)
            Mines.Check(owner, march, site);
        else
            CheckWork(owner, march, site);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell)
    {
        var site = Territories.At(Kingdoms.Of(march.K), march.Target.X, march.Target.Y);
        // Meanwhile something else may stand there: nobody fights for mines, and nobody gathers anywhere else.
        var isMine = site?.Kind == MAP_TP.RES;
        // An enemy march may find that its own alliance holds the building by now. This comes
        // first, so that equal values in the next test can only mean a friendly march (false) to a
        // building that its alliance doesn't hold (false), such as a flag that was taken while the
        // builders were on their way.
        if (site is not null && march.IsHostile && IsHeldBy(owner, site))
            Marches.TellMissed(march, Garrisons.IsOurs);
        else if (site is null || march.IsHostile == IsHeldBy(owner, site)
            || (isMine ? march.IsHostile : march.Kind == MARCH_TP.MARCH_TP_COLLECT))
            Marches.TellMissed(march);
        else if (march.IsHostile)
            Storm(owner, march, cell, site);
        else if (march.Kind == MARCH_TP.MARCH_TP_COLLECT)
            Mines.Gather(owner, march, site);
        else if (site.State == FlagState.FLAG_STATE_REMOVE)
            Marches.TellMissed(march);
        else if (Garrisons.Enter(owner, march))
            Work(march, site);
    }

    void ITarget.Leave(Player owner, March march)
    {
        if (march.Kind == MARCH_TP.MARCH_TP_COLLECT)
        {
            Mines.Leave(march);
            return;
        }
        // Garrisons.Leave comes before Work, which counts the guards anew.
        var since = Garrisons.Leave(march);
        if (Territories.At(Kingdoms.Take(march.K), march.Target.X, march.Target.Y) is not { } site)
            return;
        // Points are paid for the time spent there, and only while the building is still being
        // raised: with add_POINT_P at 2 and a stay of 600, that is 1200. Supplies and those who
        // mend earn nothing here.
        if (site.State == FlagState.FLAG_STATE_BUILDING && !Garrisons.IsSupply(march))
            AllianceCoins.Earn(owner, site.Row.GetInt64("add_POINT_P") * (Now - since));
        Work(march, site);
    }

    /// <summary>
    /// Views include friends who are on their way, so they are renewed when one of these turns
    /// back.
    /// </summary>
    void ITarget.GiveUp(March march)
    {
        if (!march.IsHostile && march.Kind != MARCH_TP.MARCH_TP_COLLECT)
            TellSoon(march);
    }

    JsonTree ITarget.Describe(March rally) => Garrisons.Describe(rally, "buildId", rally.State.GetString("buildId"));

    object[] ITarget.NameOf(March rally) => ["str", Garrisons.HolderOf(rally)?.GetString("g_name") ?? ""];

    /// <summary>The leader sends somebody home.</summary>
    public void REQ_GROUP_BUILD_REPATRIATE(Player player, JsonTree message)
    {
        var ((kingdom, x, y), uid) = (Place(message), message.Id("uid"));
        Garrisons.Dismiss(player, kingdom.Number, (x, y), uid);
    }

    /// <summary>The leader sends everybody home.</summary>
    public void REQ_GROUP_BUILD_DISMISS(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        Garrisons.Dismiss(player, kingdom.Number, (x, y));
    }

    /// <summary>A lord calls his own armies home.</summary>
    public void REQ_GROUP_BUILD_BACK(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        Garrisons.CallHome(player, kingdom.Number, (x, y));
    }

    /// <summary>
    /// Whoever leaves his alliance no longer works on its buildings or in its mines, nor guards them or its wonders. On his way there he
    /// would only take up room.
    /// </summary>
    internal void Withdraw(Player player) => Marches.Of(player)
        .Where(static march => Garrisons.DoesStand(march) || Garrisons.IsOnItsWay(march) || MineActions.DoesGather(march)).ToList()
        .ForEach(Marches.SendHome);

    /// <summary>An ally of the player's sends his best soldiers to a building, as many as can work there.</summary>
    internal void Help(JsonTree about)
    {
        var lord = Server.Players.Take(about.GetString("uid"));
        var place = (K: about.GetInt("k"), X: about.GetInt("x"), Y: about.GetInt("y"));
        var armies = Garrisons.Armies(place.K, (place.X, place.Y));
        // Time has passed since CallHelpers put this on the agenda, so the lord, the armies, the
        // state of the building, its holder and the way there are all checked now. If one of them
        // doesn't fit, the help lapses without a word.
        if (Marches.AreOut(lord) || armies.Count == 0 || Territories.At(Kingdoms.Of(place.K), place.X, place.Y) is not { } site
            || site.State is not (FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE)
                || Alliances.Of(lord)?.Id != site.Holder
            || Wonders.Way(lord, (place.X, place.Y)) is null)
            return;
        // The smaller limit counts: with union_build_person at 5000 and room for 3000, he is asked
        // for 3000.
        var army = Rallies.Best(lord, Math.Min(Rules.GetInt64("union_build_person"), Garrisons.Room(armies)));
        if (!army.IsEmpty())
            Marches.Send(lord, MARCH_TP.MARCH_TP_GUILD_BUILD, place, army, [], false);
    }

    /// <summary>
    /// Goes through the agenda rather than calling Tell, so that the view is put together after the
    /// march has been dealt with. Only the place is handed on, and Renew finds out what stands
    /// there by then.
    /// </summary>
    void TellSoon(March march) =>
        Server.Agenda.Add(Now, Renew, JsonTree.Create("k", march.K, "x", march.Target.X, "y", march.Target.Y));

    /// <summary>Tells of those who have set out, or turned back.</summary>
    internal void Renew(JsonTree about)
    {
        var kingdom = Kingdoms.Of(about.GetInt("k"));
        var x = about.GetInt("x");
        var y = about.GetInt("y");
        if (Territories.At(kingdom, x, y) is { } site)
            Tell(kingdom, site, x, y);
    }

    /// <summary>
    /// Armies are summed up by lord before ArmyRules gets them: 300 and 200 from one lord and 400
    /// from another go in as 500 and 400.
    /// </summary>
    int Builders(int k, (int X, int Y) place) => ArmyRules.Builders(Server.Tables,
        Garrisons.Guards(k, place).GroupBy(static army => army.Owner, RallyActions.Count).Select(static lord => lord.Sum()));

    /// <summary>Lets those who are there do what there is to do.</summary>
    void Work(March march, Site site)
    {
        var (kingdom, (x, y)) = (Kingdoms.Take(march.K), march.Target);
        // Arrive has read its site through Kingdoms.Of. It may be changed below, so it is fetched
        // again through Kingdoms.Take.
        site = Territories.At(kingdom, x, y)!;
        // A full crew of union_build_all needs build_time for the whole durability. With 500
        // builders of 1000, a MaxHp of 7200 and a build_time of 3600, the pace is 0.5 * 7200 /
        // 3600 = 1. In other states nobody has anything to do, and it is 0.
        var pace = site.State is FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE
            ? Builders(march.K, march.Target) / Rules.GetDouble("union_build_all") * site.MaxHp / site.Row.GetInt("build_time")
                : 0;
        // A fire keeps the negative speed that Take gave it; a pace of 0 would put it out. If the
        // pace is the same, the end that is planned still holds, and only the view is renewed.
        if (pace != site.Speed && site.State != FlagState.FLAG_STATE_FIRE)
            Turn(kingdom, site, x, y, site.State, pace);
        else
            Tell(kingdom, site, x, y);
    }

    /// <summary>
    /// The nearest idle allies are called, the first after 3 and the others after a random wait
    /// that grows with their index: index 2 and a roll of 5 give 3 + 10 = 13. As each rolls for
    /// himself, a farther one may be called before a nearer one.
    /// </summary>
    void CallHelpers(Player owner, March march)
    {
        var place = march.Target;
        var allies = Rallies.Idle(owner).OrderBy(lord => MarchRules.Distance(place, Castles.Cell(lord))).Take(Helpers);
        foreach (var (i, lord) in allies.Index())
            Server.Agenda.Add(Now + 3 + i * Server.Chance.Next(3, 12), Help,
                JsonTree.Create("uid", lord.Id, "k", march.K, "x", place.X, "y", place.Y));
    }

    /// <summary>Sends an army to raise, mend or guard a building of its lord's own alliance.</summary>
    void CheckWork(Player owner, March march, Site site)
    {
        if (march.Kind is not (MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH or MARCH_TP.MARCH_TP_DEF)
            || site.State == FlagState.FLAG_STATE_REMOVE)
            throw new Refusal(Refusal.BadRequest);
        if (!IsHeldBy(owner, site))
            throw new Refusal(MarchActions.OthersThere);
        // A refusal here leaves nothing on the agenda, since views and helpers come after it.
        Garrisons.Check(owner, march);
        TellSoon(march);
        if (owner.HasAccount)
            CallHelpers(owner, march);
    }

    /// <summary>
    /// The holder counts, not the builder. Once a building is taken, its builders are the ones who
    /// come as enemies.
    /// </summary>
    bool IsHeldBy(Player lord, Site site) => Alliances.Of(lord)?.Id == site.Holder;

    /// <summary>A building with those who are there or on their way.</summary>
    JsonTree View(Kingdom kingdom, Site site, int x, int y)
    {
        var view = Garrisons.Describe(kingdom.Number, (x, y));
        var state = Describe(kingdom, site, x, y);
        if (site.Kind == MAP_TP.RES)
            state["mapResDetail"] = JsonTree.Create("clearTime", site.Notes.GetInt64("clear"), "status", (int)site.State);
        view[site.Kind == MAP_TP.RES ? "groupResourceInfo" : "flagInfo"] = state;
        return view;
    }
}
