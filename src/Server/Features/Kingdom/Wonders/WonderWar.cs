using ZemPb3;

namespace Crownmere.Server;

/// <summary>Armies that take a wonder and hold it, with their allies.</summary>
public sealed class WonderWar(GameServer server) : ActionGroup(server), ITarget
{
    const string InPeace = "wonder_peace", IsHalfOpen = "bridge_of_others", WonderLost = "march_wonder_lost";

    const int Helpers = 3;

    /// <summary>So many lords of the server live on the isles of a realm, to which no bridge leads. The others go for the rest of it.</summary>
    const int Islanders = 2;

    Garrisons Garrisons => Group<Garrisons>();

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        var wonder = At(march)!;
        if (march.IsHostile)
        {
            Threaten(owner, march, wonder);
            return;
        }
        if (march.Kind is not (MARCH_TP.MARCH_TP_DEF or MARCH_TP.MARCH_TP_HELP))
            throw new Refusal(Refusal.BadRequest);
        if (!IsOwn(owner, wonder))
            throw new Refusal(MarchActions.OthersThere);
        // A shield would end for nothing.
        if (!wonder.IsContested)
            throw new Refusal(InPeace);
        Garrisons.Check(owner, march);
        // Whoever strengthens his own there has been at war before, and isn't asked about a new shield.
        if (Garrisons.IsSupply(march))
            Castles.EndTruce(owner);
        else
            Castles.EndPeace(owner);
        Server.Agenda.Add(Now, Renew, About(wonder));
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell)
    {
        var wonder = At(march)!;
        if (march.IsHostile && (!wonder.IsContested || IsOwn(owner, wonder)))
            Marches.TellMissed(march, IsOwn(owner, wonder) ? Garrisons.IsOurs : MarchActions.Missed);
        else if (march.IsHostile)
            Storm(owner, march, cell, wonder);
        else if (!IsOwn(owner, wonder))
            Marches.TellMissed(march, WonderLost);
        else if (Garrisons.Enter(owner, march))
        {
            Lead(wonder);
            Tell(wonder);
        }
    }

    void ITarget.Leave(Player owner, March march)
    {
        Garrisons.Leave(march);
        Server.Agenda.Add(Now, Renew, About(At(march)!));
    }

    void ITarget.GiveUp(March march)
    {
        if (!march.IsHostile && At(march) is { } wonder)
            Server.Agenda.Add(Now, Renew, About(wonder));
    }

    JsonTree ITarget.Describe(March rally) => Garrisons.Describe(rally, "wonder", At(rally)!.Id);

    object[] ITarget.NameOf(March rally) => ["wonder_id", At(rally)!.Id];

    public void REQ_WONDER_VIEW(Player player, JsonTree message) => Show(player, Named(message));

    /// <summary>The leader sends an ally home.</summary>
    public void REQ_WONDER_REPATRIATE(Player player, JsonTree message)
    {
        var (wonder, uid) = (Named(message), message.Id("uid"));
        Garrisons.Dismiss(player, wonder.K, wonder.Place, uid);
    }

    /// <summary>The leader sends everybody home.</summary>
    public void REQ_WONDER_DISMISS(Player player, JsonTree message)
    {
        var wonder = Named(message);
        Garrisons.Dismiss(player, wonder.K, wonder.Place);
    }

    /// <summary>A lord calls his own armies home.</summary>
    public void REQ_WONDER_BACK(Player player, JsonTree message)
    {
        var wonder = Named(message);
        Garrisons.CallHome(player, wonder.K, wonder.Place);
    }

    /// <summary>Sends an army or a scout against a wonder. Refuses to go against allies, and in times of peace.</summary>
    void Threaten(Player owner, March march, Wonder wonder)
    {
        if (!wonder.IsContested)
            throw new Refusal(InPeace);
        if (Wonders.IsClosedTo(owner, wonder))
            throw new Refusal(IsHalfOpen);
        Garrisons.Threaten(owner, march, wonder.Notes.GetString("gid"));
    }

    /// <summary>An army or a scout has come to a wonder that others hold, or nobody.</summary>
    void Storm(Player owner, March march, MapCellData cell, Wonder wonder)
    {
        var own = OwnGuard(wonder);
        if (march.IsScout && own is null)
            Garrisons.Scout(owner, cell);
        else if (march.IsScout)
            Group<ArmyReports>().TellGuard(owner, cell, own!);
        else if (Alliances.Of(owner) is null)
            Marches.TellMissed(march, Garrisons.IsAlone);
        else if (own is null ? Garrisons.Beat(march) : BeatGuard(march, cell, own))
            Win(owner, march, wonder);
    }

    /// <summary>Lets a lord of the server go for a wonder, if one can. He is about as strong as the player who sees it.</summary>
    internal void Attack(Wonder wonder, Player player)
    {
        if (Group<Lives>().Choose("wonder", Wonders.Rivals(wonder), lord =>
            !Marches.AreOut(lord) && (CanGo(lord, wonder) || CanSettle(lord, wonder)), player) is not { } rival)
            return;
        if (!CanGo(rival, wonder))
        {
            var (x, y) = Castles.Nearest(wonder.K, wonder.Place.X, wonder.Place.Y);
            Castles.Move(Server.Players.Take(rival), wonder.K, x, y);
        }
        Send(rival, wonder, MARCH_TP.MARCH_TP_ATK_PLAYER, int.MaxValue);
    }

    /// <summary>Whoever wants a temple of the ancient realm moves his city to its isle, as players do.</summary>
    bool CanSettle(Player lord, Wonder wonder) => wonder.Type == WonderType.TypeAncientTemple && Castles.Place(lord).K == wonder.K
        && (IsIslander(lord) || Neighbours.Standing(wonder.K).Count(IsIslander) < Islanders);

    bool IsIslander(Player lord)
    {
        var (k, x, y) = Castles.Place(lord);
        return Kingdoms.Plan(k).Isles is > 0 and var first && Kingdoms.Land(k).Island(x, y) >= first;
    }

    /// <summary>An ally sends his best soldiers to those who hold a wonder.</summary>
    internal void Help(JsonTree about)
    {
        var (wonder, lord) = (Wonders.Find(about.GetInt("k"), about.GetString("id"))!, Server.Players.Find(about.GetString("uid"))!);
        if (wonder.IsContested && IsOwn(lord, wonder) && !Marches.AreOut(lord)
            && Garrisons.Armies(wonder.K, wonder.Place) is { Count: > 0 } armies && CanGo(lord, wonder))
            Send(lord, wonder, MARCH_TP.MARCH_TP_HELP, Garrisons.Room(armies) / Helpers);
    }

    /// <summary>Tells of those who have come or gone.</summary>
    internal void Renew(JsonTree about)
    {
        var wonder = Wonders.Take(about.GetInt("k"), about.GetString("id"));
        Lead(wonder);
        Tell(wonder);
    }

    /// <summary>Former allies keep what a lord has held for them, and don't wait for a contest where there is none.</summary>
    internal void Part(Alliance alliance, Player lord)
    {
        foreach (var wonder in Wonders.HeldBy(alliance).Where(wonder => wonder.IsContested && wonder.Notes.GetString("uid") == lord.Id))
            Lead(wonder);
    }

    /// <summary>Refuses to part an alliance from players who hold a place for it. They would lose what they have won.</summary>
    internal void CheckIsOver(Alliance alliance, List<Player> members)
    {
        if (Won(alliance).Exists(wonder => Garrisons.Guards(wonder.K, wonder.Place).Select(static army => army.Owner)
            .Append(wonder.Notes.GetString("uid")).Any(id => members.Exists(member => member.HasAccount && member.Id == id))))
            throw new Refusal("alliance_holds_wonder");
    }

    /// <summary>Whether lords still fight for a place that an ally has won.</summary>
    internal bool HasWon(Alliance alliance, Player lord) => Won(alliance).Exists(wonder => wonder.Notes.GetString("uid") == lord.Id);

    /// <summary>What an alliance holds for which lords fight right now.</summary>
    List<Wonder> Won(Alliance alliance) => Wonders.HeldBy(alliance).FindAll(static wonder => wonder.IsContested && wonder.End > 0);

    /// <summary>Sends a lord who can go there, if he has any soldiers.</summary>
    void Send(Player lord, Wonder wonder, MARCH_TP kind, long most)
    {
        if (Rallies.Best(lord, most) is { Count: > 0 } army)
            Marches.Send(Server.Players.Take(lord), kind, (wonder.K, wonder.Place.X, wonder.Place.Y), army, [], false);
    }

    bool CanGo(Player lord, Wonder wonder) =>
        Castles.Place(lord).K == wonder.K && !Wonders.IsClosedTo(lord, wonder) && Wonders.Way(lord, wonder.Place) is not null;

    /// <summary>The victors stay, and their allies come to help them.</summary>
    void Win(Player owner, March march, Wonder wonder)
    {
        // Without a guard there is no fight, and so no report.
        if (Wonders.HolderOf(wonder) is { HasAccount: true } lord && Garrisons.Guards(wonder.K, wonder.Place).Count == 0)
            Mail.Send(Server.Players.Take(lord), "wonder_lost", null, owner.Name, MailWord.Key($"wonder_{wonder.Id}"));
        Garrisons.SendHome(wonder.K, wonder.Place, isLost: true);
        var victors = Rallies.With(march);
        // Lords of the server have better things to do than to guard each bridge.
        if (owner.HasAccount || !wonder.IsCheckPoint)
            Garrisons.Hold(victors);
        wonder = Wonders.Take(wonder.K, wonder.Id);
        Wonders.Hold(wonder, owner);
        foreach (var victor in victors.ConvertAll(army => Server.Players.Take(army.Owner))
            .Where(victor => victor.HasAccount && Group<WarDeeds>().IsFirstToday(victor, Deed.Wonder, $"{wonder.K}_{wonder.Id}")))
            Report(victor, Deed.Wonder, wonder.Id);
        if (owner.HasAccount)
        {
            foreach (var (i, ally) in Rallies.Idle(owner).Take(Helpers).Index())
                Server.Agenda.Add(Now + 10 + i * Server.Chance.Next(5, 20), Help,
                    JsonTree.Create("k", wonder.K, "id", wonder.Id, "uid", ally.Id));
        }
        Wonders.Tell(wonder);
        Tell(wonder);
    }

    /// <summary>
    /// Those who live at a wonder keep it as long as nobody else does. In the empire they also serve the lords of the server who hold it.
    /// </summary>
    Host? OwnGuard(Wonder wonder) => (Wonders.AllianceOf(wonder) is null || wonder.Row.GetInt("serves") == 1
        && Wonders.HolderOf(wonder) is not { HasAccount: true } && Garrisons.Guards(wonder.K, wonder.Place).Count == 0)
        && wonder.Row.GetSubJsonTree("guard") is { } guard
        ? new(guard, static _ => 0) : null;

    bool BeatGuard(March march, MapCellData cell, Host guard)
    {
        var armies = Rallies.With(march);
        var hosts = armies.ConvertAll(Group<AttackActions>().HostOf);
        var isWon = Fight.IsWon(Server.Tables["soldier"], hosts, [guard], Server.Chance.Next());
        var side = Group<AttackActions>().SideOf(armies, hosts);
        Group<MeritActions>().Count(side, ArmyReports.SoldiersOf(guard), march.K);
        if (isWon)
            Group<MilitaryRanks>().Win(side);
        Group<ArmyReports>().TellGuards(side, isWon, cell, guard);
        return isWon;
    }

    /// <summary>Whoever leads the garrison is the wonder's lord. One who has left the alliance isn't any more.</summary>
    void Lead(Wonder wonder)
    {
        var holder = Wonders.HolderOf(wonder);
        var lord = Garrisons.Guards(wonder.K, wonder.Place) is [var first, ..] ? Server.Players.Find(first.Owner)
            : holder is not null && !IsOwn(holder, wonder) ? Neighbours.Get(Wonders.AllianceOf(wonder)!.LeaderId) : null;
        if (lord is null || lord == holder || !IsOwn(lord, wonder))
            return;
        // His allies guard what a player has won also while he isn't there. It stays his, unless he has left it to their leader.
        if (holder is not null && IsOwn(holder, wonder) && !Garrisons.MayRelieve(lord, holder)
            && !(Wonders.AllianceOf(wonder) is { } alliance && alliance.LeaderId == lord.Id && Alliances.MayEnd(alliance, lord)))
            return;
        Wonders.Hold(Wonders.Take(wonder.K, wonder.Id), lord);
        Wonders.Tell(wonder);
    }

    void Show(Player player, Wonder wonder)
    {
        player.Push(ZemMsgNo.ACK_FILL_SOLDIER, Garrisons.Supplies(wonder.K, wonder.Place));
        var view = Garrisons.Describe(wonder.K, wonder.Place);
        view["wonderId"] = wonder.Id;
        player.Push(ZemMsgNo.ACK_WONDER_VIEW, view);
    }

    void Tell(Wonder wonder)
    {
        if (Wonders.AllianceOf(wonder) is { } alliance)
            Group<AllianceNews>().Push(alliance, ZemMsgNo.ACK_WONDER_DATA_SYNC, About(wonder));
    }

    bool IsOwn(Player lord, Wonder wonder) => Alliances.Of(lord) is { } alliance && alliance.Id == wonder.Notes.GetString("gid");

    Wonder? At(March march) => Wonders.At(march.K, march.Target);

    Wonder Named(JsonTree message) => Wonders.Find(message.Number("k"), message.Id("wonderId")) ?? throw new Refusal(Refusal.BadRequest);

    static JsonTree About(Wonder wonder) => JsonTree.Create("k", wonder.K, "id", wonder.Id);
}
