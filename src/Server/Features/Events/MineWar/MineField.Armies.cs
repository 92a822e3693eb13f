/*
 * Decides what armies may do on the mine field and what comes of it. Check tests an order, Arrive
 * tests the target again and scouts, fetches, hunts or fights, and Hold settles an army on a mine
 * or the smeltery. Hold leaves a note on the march and the march's id on the cell or the ground;
 * Leave reads the note to book the yield and clears both. A fight takes the fallen from both
 * armies and injures the loser's heroes.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <remarks>What armies do there. Their soldiers are only lent, so nobody loses any; but a hero who is beaten has to rest.</remarks>
public sealed partial class MineField : ITarget
{
    /// <summary>So many seconds a beaten hero, a patrol and an empty mine need.</summary>
    const int HeroRests = 180, PatrolRests = 120, MineRests = 180;

    const string TooEarly = "wold_diggings_caozuo1", NotOpen = "mine_smeltery_shut";

    MineWarActions War => Group<MineWarActions>();

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        // A round that is running but not yet ready counts as too early as well.
        if (Rounds.Running is not { } round || round.Ready > Now)
            throw new Refusal(TooEarly);
        if (!Fits(owner, march.Kind, cell))
            throw new Refusal(Refusal.BadRequest);
        if (cell.Tp == (int)MAP_TP.MAP_TP_EVENT_BUILDING && cell.Info.State == 0)
            throw new Refusal(NotOpen);
        // Mines and patrols have a row that gives the longest time; the smeltery has none and gets
        // 0.
        var row = cell.Tp == (int)MAP_TP.RES ? RowOf(cell) : cell.Tp == (int)MAP_TP.MONSTER_NEW ? PatrolRow(cell) : null;
        march.State["longest"] = row?.GetInt("time_max") ?? 0;
        if (Server.Players.ByKey(cell.Uid) is { } holder && holder != owner)
            (march.State["dstUid"], march.State["dstName"]) = (holder.Key, holder.Name);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell)
    {
        // The round may have ended or the target changed while the army was on its way, so the
        // order is tested again.
        if (Rounds.Running is not { } round || !Fits(owner, march.Kind, cell))
            Marches.TellMissed(march);
        else if (march.IsScout)
            Scout(owner, cell);
        else if (march.Kind == MARCH_TP.MARCH_TP_MINE_MINERAL)
            Fetch(owner, cell);
        else if (march.Kind == MARCH_TP.MARCH_TP_MONSTER_NEW)
            Hunt(owner, march, cell);
        else if (cell.MarchId == "" || DriveOff(owner, march, cell))
            Hold(owner, march, round, Target(march)!);
    }

    /// <summary>Books what the army has dug, or what the smeltery has brought.</summary>
    void ITarget.Leave(Player owner, March march)
    {
        // Time after the planned end brings nothing, even if the army is dealt with later.
        var seconds = Math.Min(march.End, Now) - march.Start;
        if (march.Notes.GetSubJsonTree(Dug) is { } work)
        {
            // The share of the time gives the share of the amount: of 1000 planned for 500
            // seconds, 200 seconds bring 400. The lower bound of 1 avoids a division by zero.
            var dug = work.GetInt64("num") * seconds / Math.Max(1, march.End - march.Start);
            march.Notes.Remove(Dug);
            War.Earn(owner, MineWarActions.Dug, dug);
            // The lord has his crystals by now; without a round or a cell, only the mine's own
            // account is skipped.
            if (Rounds.Running is null || Target(march) is not { } mine)
                return;
            var known = TakeCell(mine);
            known.Remove(March);
            known.AddInt64(Dug, dug);
            // What all armies dug adds up on the cell. Once it reaches the mine's amount, the
            // count starts again at 0 and the mine rests for MineRests seconds.
            if (known.GetInt64(Dug) >= RowOf(mine).GetInt64("num"))
                (known[Dug], known[Rests]) = (0, Now + MineRests);
        }
        else if (march.Notes.GetBool(MineGround.Holder))
        {
            BookHold(owner, march);
            march.Notes.Remove(MineGround.Holder);
            // The mark is cleared only if it still names this march, so that of another holder
            // stays.
            if (Ground?.State.GetString(MineGround.Holder) == march.Id)
                TakeGround().State.Remove(MineGround.Holder);
        }
        Kingdoms.Tell(march.K, march.Target.X, march.Target.Y);
    }

    /// <summary>Books what the smeltery has brought by now to a lord who still holds it, since he looks.</summary>
    internal void BookHold(Player lord)
    {
        // With nobody there the search is for an empty id. A holder who belongs to another lord is
        // left alone.
        if (Marches.Find(Ground?.State.GetString(MineGround.Holder) ?? "") is { } holder && holder.Owner == lord.Id)
            BookHold(lord, Marches.Take(holder.Id));
    }

    void BookHold(Player owner, March march)
    {
        // Books only what came since the last booking, so it can run as often as the lord looks.
        // The rate in force now applies to just those seconds.
        var each = SmelteryRow.GetInt64("crystals") * (1 + War.Effect(owner, MineSkill.Smelting));
        var (held, found) = (march.Notes.GetInt64(MineWarActions.Held), march.Notes.GetDouble(MineWarActions.Found));
        var seconds = Math.Min(march.End, Now) - march.Start;
        // The note keeps fractions while the lord gets whole crystals. From 10.8, three more
        // seconds at 0.5 make 12.3, so he gets 12 less 10, that is 2, and the rest counts next
        // time. Rounding each booking by itself would lose crystals to a lord who looks often.
        var crystals = found + (seconds - held) * each;
        War.Earn(owner, MineWarActions.Held, seconds - held);
        War.Earn(owner, MineWarActions.Found, (long)crystals - (long)found);
        (march.Notes[MineWarActions.Held], march.Notes[MineWarActions.Found]) = (seconds, crystals);
    }

    /// <summary>Those whom a lord finds there: as many as he can send out by himself, and more for each star of his heroes.</summary>
    internal JsonTree Raise(ArmyGains gains, List<string> heroes)
    {
        var lord = gains.Lord;
        if (heroes.Exists(hero => War.IsInjured(lord, hero)))
            throw new Refusal(Refusal.BadRequest);
        var own = ArmyRules.Soldiers(CityOf(lord).Row(City.Castle)!, gains.Gain("10_march_size", Now), gains.Gain("10_corps_limit", Now));
        // Heroes that are not in the lord's roster add no soldiers.
        var led = heroes.Select(hero => lord.State.GetSubJsonTree($"{HeroActions.Roster}.{hero}")).OfType<JsonTree>()
            .Sum(Group<HeroActions>().StarLimit);
        // The lords of the server have no barracks. They are as good as their castles.
        var barracks = lord.HasAccount ? MineArmies.BarracksOf(lord.State.GetSubJsonTree("maincity.building_list"))
            : CityOf(lord).Level(City.Castle);
        return MineArmies.Spread(Server.Tables, barracks, lord.State.GetSubJsonTree("techView.tech"),
            own + led + (int)War.Effect(lord, MineSkill.Soldiers));
    }

    /// <summary>The round is over: all armies of a lord are home at once, with what they have.</summary>
    internal void CallHome(Player lord)
    {
        // All marches are taken into a list before the first is sent home, since that changes what
        // is being searched.
        foreach (var march in Marches.Of(lord).Where(static march => march.IsLent).Select(march => Marches.Take(march.Id)).ToList())
        {
            // Only an army that stays somewhere has a yield to book, and it must be booked before
            // the march goes home.
            if (march.Phase == MarchTo.MARCH_TO_STAY)
                ((ITarget)this).Leave(lord, march);
            Marches.ComeHome(lord, march);
        }
    }

    MapCellData? Target(March march) => Kingdoms.At(march.K, march.Target.X, march.Target.Y);

    /// <summary>
    /// Both Check and Arrive rely on this, and any pair not listed is refused. A lord cannot scout,
    /// dig or attack where he is the holder himself, and a mineral can be fetched only while one is
    /// left.
    /// </summary>
    bool Fits(Player owner, MARCH_TP kind, MapCellData cell) => ((MAP_TP)cell.Tp, kind) switch
    {
        (MAP_TP.MONSTER_NEW, MARCH_TP.MARCH_TP_MONSTER_NEW) => true,
        (MAP_TP.RES, MARCH_TP.MARCH_TP_MINE_MINERAL) => NextMineral(cell) > 0,
        (MAP_TP.RES, MARCH_TP.MARCH_TP_COLLECT) => cell.Info.Num > 0 && cell.Uid != owner.Key,
        (MAP_TP.RES or MAP_TP.MAP_TP_EVENT_BUILDING, MARCH_TP.MARCH_TP_SCOUT) => cell.Uid != owner.Key,
        (MAP_TP.MAP_TP_EVENT_BUILDING, MARCH_TP.MARCH_TP_ATK_PLAYER) => cell.Uid != owner.Key,
        _ => false,
    };

    void Scout(Player owner, MapCellData cell)
    {
        if (Marches.Find(cell.MarchId) is { } holders)
            Group<ArmyReports>().TellScout(owner, Server.Players.Take(holders.Owner), cell, holders.Soldiers);
        else
            Group<ArmyReports>().TellNobodyThere(owner, (cell.K, cell.X, cell.Y));
    }

    /// <summary>
    /// Takes the first amount above zero in the order of the keys; 0 means there is nothing to
    /// fetch, also when the cell has no such data.
    /// </summary>
    long NextMineral(MapCellData mine) => JsonTree.Parse(mine.Info.TaskData)?.GetSubJsonTree("data") is { } minerals
        ? minerals.GetKeys().Select(id => minerals.GetInt64(id)).FirstOrDefault(static amount => amount > 0) : 0;

    /// <summary>Carries off the next mineral of a mine.</summary>
    void Fetch(Player owner, MapCellData mine)
    {
        var known = TakeCell(mine);
        // The index of the last burst that has begun, or -1 before the first.
        var burst = Rounds.Running!.Bursts.FindLastIndex(time => time <= Now);
        War.Earn(owner, MineWarActions.Found, (long)(NextMineral(mine) * (1 + War.Effect(owner, MineSkill.Minerals))));
        // The count belongs to one burst. If burst 2 is noted with three fetched, another fetch in
        // it makes four, while the first one in burst 3 starts again at one.
        known[Fetched] = known.GetInt(Burst, -1) == burst ? known.GetInt(Fetched) + 1 : 1;
        known[Burst] = burst;
        Kingdoms.Tell(mine.K, mine.X, mine.Y);
    }

    void Hunt(Player owner, March march, MapCellData patrol)
    {
        var (row, hunters) = (PatrolRow(patrol), Group<AttackActions>().HuntersOf(march));
        // The guards fight with no bonus at all.
        var guards = new Host(row.GetSubJsonTree("soldiers")!, static _ => 0);
        var isWon = Fight.IsWon(Server.Tables["soldier"], hunters, guards, Server.Chance.Next());
        Group<ArmyReports>().TellHunt(owner, march, patrol, Losses(hunters), patrol.Info.Hp, isWon ? 0 : patrol.Info.Hp, new());
        if (!isWon)
        {
            Beat(owner, march);
            return;
        }
        Group<MilitaryRanks>().Win(owner, march.Heroes);
        War.Earn(owner, MineWarActions.Experience, (long)(row.GetInt64("exp") * (1 + War.Effect(owner, MineSkill.Experience))));
        // Only a beaten patrol rests; one that wins stays as it was.
        TakeCell(patrol)[Rests] = Now + PatrolRests;
        Kingdoms.Tell(patrol.K, patrol.X, patrol.Y);
    }

    /// <summary>Lets an army fight for a mine or the smeltery. Whoever is beaten goes home.</summary>
    bool DriveOff(Player owner, March march, MapCellData cell)
    {
        // If the army noted on the cell is no longer out, the place is won without a fight.
        if (Marches.TakeIfOut(cell.MarchId) is not { } other)
            return true;
        var defender = Server.Players.Find(other.Owner)!;
        var fights = Group<AttackActions>();
        var (attackers, defenders) = (fights.HostOf(march), fights.HostOf(other));
        var isWon = Fight.IsWon(Server.Tables["soldier"], attackers, defenders, Server.Chance.Next());
        Group<ArmyReports>().Tell(new(isWon, (cell.K, cell.X, cell.Y), fights.SideOf(owner, Losses(attackers), march, attackers),
            fights.SideOf(defender, Losses(defenders), other, defenders), new())
        {
            AreLent = true,
        });
        // Both sides lose their fallen, so a winner who stays meets the next army with fewer
        // soldiers.
        foreach (var (army, host) in new[] { (march, attackers), (other, defenders) })
            foreach (var id in host.Fallen.GetKeys())
                army.Soldiers[id] = army.Soldiers.GetInt64(id) - host.Fallen.GetInt64(id);
        Beat(isWon ? defender : owner, isWon ? other : march);
        // Only a beaten holder has to be called away. A beaten attacker never settled, and the
        // false result keeps Arrive from letting him hold.
        if (isWon)
            Marches.CallBack(defender, other);
        return isWon;
    }

    /// <summary>
    /// All the fallen are reported as hurt and none as dead.
    /// </summary>
    static JsonTree Losses(Host host)
    {
        var losses = new JsonTree();
        foreach (var id in host.Soldiers.GetKeys())
            losses[id] = JsonTree.Create("sum", host.Soldiers.GetInt64(id), "hurt", host.Fallen.GetInt64(id), "dead", 0);
        return losses;
    }

    /// <summary>
    /// Healing shortens the rest: an effect of 0.25 leaves 135 of the 180 seconds.
    /// </summary>
    void Beat(Player loser, March march) =>
        War.Injure(loser, march.Heroes, Now + (long)(HeroRests * (1 - War.Effect(loser, MineSkill.Healing))));

    /// <summary>Lets an army dig until the mine is empty, or keep the smeltery to the end.</summary>
    void Hold(Player owner, March march, MineRound round, MapCellData cell)
    {
        if (cell.Tp == (int)MAP_TP.RES)
        {
            // Leave shares out this amount by time, so it has to be the one the stay is reckoned
            // from.
            march.Notes[Dug] = JsonTree.Create("num", cell.Info.Num);
            // A stay lasts at least a second, even if the mine holds less than one second's work.
            Marches.Stay(owner, march, Math.Max(1, cell.Info.Num / DigSpeed(owner, cell)));
            TakeCell(cell)[March] = march.Id;
        }
        else
        {
            march.Notes[MineGround.Holder] = true;
            Marches.Stay(owner, march, round.End - Now);
            TakeGround().State[MineGround.Holder] = march.Id;
        }
        Kingdoms.Tell(cell.K, cell.X, cell.Y);
    }

    /// <summary>What a lord learns helps also those of his armies that dig already.</summary>
    internal void Hurry(Player lord)
    {
        // The note exists only between Hold and Leave, so armies on their way and the holder of
        // the smeltery are passed over. Each digging army gets the time its whole amount takes at
        // the new speed, counted in fractions of a second.
        foreach (var march in Marches.Of(lord).Where(static march => march.Notes.ContainsKey(Dug)).ToList()
            .ConvertAll(march => Marches.Take(march.Id)))
            if (Target(march) is { } mine)
                Marches.GoOn(lord, march, march.Notes.GetDouble(Dug + ".num") / DigSpeed(lord, mine));
    }

    /// <summary>Armies dig whole crystals in a second, as lords are told.</summary>
    int DigSpeed(Player owner, MapCellData mine)
    {
        var speed = RowOf(mine).GetInt("spd_collect");
        // Only the bonus is rounded, and a half goes to the even number: a speed of 5 with an
        // effect of 0.5 adds 2, not 3, and gives 7.
        return speed + (int)Math.Round(speed * War.Effect(owner, MineSkill.Digging));
    }
}
