/*
 * Sorts the marches that go to a city and passes each on, keeping no state itself. Hostile ones go
 * to AttackActions, those that join a rally to Rallies, and the rest to AidActions.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <summary>Who comes to a lord's city: enemies, scouts, helpers, carts, and those who join his rally.</summary>
public sealed class CityVisits(GameServer server) : ActionGroup(server), ITarget
{
    AidActions Aid => Group<AidActions>();

    AttackActions Attacks => Group<AttackActions>();

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        MarchActions.CheckHolder(march, cell, order);
        if (march.IsHostile)
        {
            // Threaten comes first: if it throws, no alarm is raised. Scouts raise none either.
            Attacks.Threaten(owner, march, cell);
            if (!march.IsScout)
                Aid.Alarm(march);
        }
        else if (march.Kind == MARCH_TP.MARCH_TP_MASS_JOIN)
            Rallies.CheckJoin(owner, march, order.Id("massId"));
        else
            Aid.Check(owner, march, cell, order);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell)
    {
        if (march.IsHostile)
            Attacks.Meet(owner, march, cell);
        else if (march.Kind == MARCH_TP.MARCH_TP_MASS_JOIN)
            Rallies.Join(owner, march);
        else
            Aid.Arrive(owner, march, cell);
    }

    /// <summary>
    /// Hostility isn't asked for here: whatever didn't come to join a rally goes to Aid.
    /// </summary>
    void ITarget.Leave(Player owner, March march)
    {
        if (march.Kind == MARCH_TP.MARCH_TP_MASS_JOIN)
            Rallies.Leave(march);
        else
            Aid.Leave(march);
    }

    /// <summary>
    /// A joiner's rally is renewed through the agenda, due at once, and found by its id. Hostile
    /// marches leave nothing to undo here.
    /// </summary>
    void ITarget.GiveUp(March march)
    {
        if (march.Kind == MARCH_TP.MARCH_TP_MASS_JOIN)
            Server.Agenda.Add(Now, Rallies.Renew, JsonTree.Create("massId", march.Rally));
        else if (!march.IsHostile)
            Aid.Leave(march);
    }
}
