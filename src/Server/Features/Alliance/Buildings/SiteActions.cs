/*
 * Leads alliance buildings from being marked out to their fall, and answers the players' orders
 * about them. Begin sets a deadline, Turn changes state and speed, and End runs from the agenda
 * when a site is whole, burnt down or out of time; it either settles the site through Rest or
 * removes it through Fall. A site has one agenda entry at a time, kept in its "entry" note, and
 * Plan replaces it. Whoever changes state or speed must therefore plan the end anew, as Turn does,
 * or the old entry will meet a site that has moved on.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// What becomes of the buildings of alliances: lords raise and mend them, the more soldiers the sooner; enemies set them on fire, and
/// officers have them pulled down.
/// </summary>
[Answers("GroupAction")]
public sealed partial class SiteActions(GameServer server) : ActionGroup(server)
{
    const string OnlyOfficers = "msg_leaderNofficer_only";

    /// <summary>The types of items that hurry builders, feed a fire, and mend.</summary>
    const int Haste = 431, Fuel = 432, Repair = 510;

    /// <summary>What nobody finishes in that time falls down.</summary>
    const int TimeToFinish = Span.Day;

    /// <summary>Where a building notes who has it pulled down, and the log's entry about that.</summary>
    const string By = "cleared_by";
    const int Cleared = 9;

    /// <summary>So long a new building can't be pulled down.</summary>
    const int LeastLife = Span.Hour;

    Territories Territories => Group<Territories>();

    /// <summary>
    /// Plans anew what buildings still wait for when the agenda no longer knows the entry they have
    /// noted. Kingdoms are read first and taken for change only where an entry is missing.
    /// </summary>
    public override void Resume()
    {
        foreach (var kingdom in Kingdoms.Known.ToList())
            foreach (var (x, y) in Territories.Places(kingdom).ToList())
                if (Territories.At(kingdom, x, y)!.Notes.GetString("entry") is { Length: > 0 } entry && !Server.Agenda.Has(entry))
                {
                    var site = Territories.At(Kingdoms.Take(kingdom.Number), x, y)!;
                    // The end is worked out from the site's present speed and notes, and Plan
                    // writes the new entry over the lost one.
                    Plan(kingdom, site, x, y, EndOf(site));
                }
    }

    /// <summary>
    /// Answers the asking player alone, and not at all where no building stands.
    /// </summary>
    public void REQ_GROUP_BUILD_VIEW(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        if (Territories.At(kingdom, x, y) is { } site)
            Tell(player, View(kingdom, site, x, y), Garrisons.Supplies(kingdom.Number, (x, y)));
    }

    /// <summary>Pulls a building down. One that isn't finished goes at once.</summary>
    public void REQ_GROUP_BUILD_REMOVE(Player player, JsonTree message)
    {
        var (kingdom, x, y, site) = OwnSite(player, message);
        var isRaised = site.State == FlagState.FLAG_STATE_BUILDING;
        // OwnSite lets deputies through, but a stronghold that is still being raised is for the
        // leader alone to give up.
        if (isRaised && site.Kind == MAP_TP.GUILD_BASE && Alliances.Of(player)!.PostOf(player.Id) < Alliance.Leader)
            throw new Refusal(OnlyOfficers);
        // The "cool" note binds finished buildings only. End sets it to LeastLife after the
        // completion, so a flag finished half an hour ago is refused, while one still being raised
        // may go at once.
        if (site.State is FlagState.FLAG_STATE_REMOVE or FlagState.FLAG_STATE_FIRE || !isRaised
            && site.Notes.GetInt64("cool") > Now)
            throw new Refusal(Refusal.BadRequest);
        // Comes before the log, because it may refuse, and before Fall, which tells by its note
        // whether the building was pulled down or just went.
        Condemn(player, site);
        Group<AllianceNews>().Log(Alliances.TakeOf(player), Cleared, player);
        if (isRaised)
            Fall(kingdom, site, x, y);
        else
            PullDown(player, kingdom, site, x, y);
    }

    /// <summary>Takes down all flags that are in one of the chosen states.</summary>
    public JsonTree? removeGroupFlag(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal(OnlyOfficers);
        var states = request.Ids("flag_status");
        // States are compared as the text of their numbers, since that is how the request's ids
        // come. Clear leaves out flags that burn or are being pulled down already, so a flag may
        // match and still not be counted.
        if (Clear(player, alliance, cell => cell.Info.BuildId == AllianceRules.Flag && states.Contains(StateOf(cell))) == 0)
            throw new Refusal("site_flags_none");
        return new();

        // Flags that are cut off count as such, whatever else they are.
        static string StateOf(MapCellData cell) => $"{(cell.Info.IsActivity == (int)TerritoryStatus.T_NOT_ACTIVITY
            && cell.Info.GroupbuildStatus != (int)FlagState.FLAG_STATE_BUILDING ? (int)FlagState.FLAG_STATE_INVALID
                : cell.Info.GroupbuildStatus)}";
    }

    /// <summary>Takes down whatever the leader's alliance has built in the kingdom where he is.</summary>
    public void delAllGroupBuild(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        if (alliance.PostOf(player.Id) < Alliance.Leader)
            throw new Refusal("minimap_leader");
        // Finding nothing to take down is no refusal here, unlike with the flags.
        Clear(player, alliance, static _ => true);
    }

    public void REQ_RECALL_GROUP_BUILD_REMOVE(Player player, JsonTree message)
    {
        var (kingdom, x, y, site) = OwnSite(player, message);
        if (site.State != FlagState.FLAG_STATE_REMOVE)
            throw new Refusal(Refusal.BadRequest);
        // Both notes go: "clear" is shown to players as the time of the end, and with By left
        // behind a later fall would be reported as pulled down. Rest then cancels the planned end.
        site.Notes.Remove("clear");
        site.Notes.Remove(By);
        Rest(kingdom, site, x, y);
    }

    /// <summary>Hurries those who raise a building.</summary>
    public void REQ_GROUP_BUILD_QUICK(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        var site = HeldSite(player, kingdom, x, y);
        // With nobody at work the speed is 0 and the item would add nothing, so this is refused
        // before the item is spent.
        if (site.State != FlagState.FLAG_STATE_BUILDING || site.Speed <= 0)
            throw new Refusal(Refusal.BadRequest);
        var seconds = Spend(player, message, Haste).GetInt("effect.build_time");
        // The work of that many seconds is added at once, and the speed stays: at a speed of 2, an
        // item of 300 seconds gives 600 durability. Turn plans the earlier end.
        Turn(kingdom, site, x, y, site.State, site.Speed, site.Speed * seconds);
        player.Push(ZemMsgNo.ACK_GROUP_BUILD_QUICK_INFO,
            JsonTree.Create("k", kingdom.Number, "x", x, "y", y, "hp", site.Hp, "buildLastTime", site.Left));
    }

    /// <summary>Feeds the fire in a building that was taken from others.</summary>
    public void REQ_GROUP_BUILD_BURN_QUICK(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        var site = HeldSite(player, kingdom, x, y);
        if (site.State != FlagState.FLAG_STATE_FIRE || site.Builder == site.Holder)
            throw new Refusal(Refusal.BadRequest);
        var seconds = Spend(player, message, Fuel).GetInt("effect.burn_time");
        // The speed of a fire is negative, so this takes durability away: -2 * 300 = -600.
        Turn(kingdom, site, x, y, site.State, site.Speed, site.Speed * seconds);
        player.Push(ZemMsgNo.ACK_GROUP_BUILD_BURN_QUICK_INFO,
            JsonTree.Create("k", kingdom.Number, "x", x, "y", y, "hp", site.Hp, "burnSpeed", site.BurnSpeed));
    }

    /// <summary>Mends a building with what officers buy for the points of their alliance. Then it rests for a while.</summary>
    public void REQ_GROUP_BUILD_ADD_HP(Player player, JsonTree message)
    {
        // OwnSite goes by the builder, so officers can mend their building even while others hold
        // it and it burns.
        var ((kingdom, x, y, site), item, count) = (OwnSite(player, message), message.Id("itemId"), message.Count("num"));
        var (row, price) = (Server.Tables.Row("item", item), Server.Tables.Row("item_sell", item));
        if (row.GetInt("type") != Repair || count > price.GetInt("POINT_U_limit") || site.Notes.GetInt64("mended") > Now
            || !site.IsFinished
            || site.State is not (FlagState.FLAG_STATE_DAMAGE or FlagState.FLAG_STATE_FIRE))
            throw new Refusal(Refusal.BadRequest);
        Group<StockActions>().Spend(Alliances.TakeOf(player), player, StockActions.Use.Repairs, item,
            JsonTree.Create(StockActions.Points, price.GetInt64("POINT_U") * count), count);
        // Despite its name, the note holds the time from which mending is allowed again, not when
        // it was done.
        site.Notes["mended"] = Now + Rules.GetInt64("flag_fix_cd");
        // State and speed stay as they are, so a fire burns on and merely has more to burn: two
        // items with a build_hp of 500 add 1000.
        Turn(kingdom, site, x, y, site.State, site.Speed, row.GetDouble("effect.build_hp") * count);
        // A damaged building that is whole now is finished by hand, because with a speed of 0
        // nothing is planned that would do it. End counts the repair, sends the armies home and
        // sets the new state.
        if (site.State == FlagState.FLAG_STATE_DAMAGE && site.Hp == site.MaxHp)
            End(JsonTree.Create("k", kingdom.Number, "x", x, "y", y));
        player.Push(ZemMsgNo.ACK_GROUP_BUILD_STATUS_INFO, JsonTree.Create("flagInfo", Describe(kingdom, site, x, y)));
    }

    [Command(": what the alliances of all who have logged in build is finished")]
    public void raise(string arguments)
    {
        // Several players may share an alliance, whose buildings are to be finished once.
        foreach (var alliance in Server.Players.TakePresent().Select(Alliances.Of).OfType<Alliance>().Distinct().ToList())
            foreach (var cell in Territories.Of(Kingdoms.Of(alliance.State.GetInt("s_id")), alliance.Id)
                .Where(static cell => cell.Info.GroupbuildStatus == (int)FlagState.FLAG_STATE_BUILDING))
            {
                // Calls the site's own Turn, which neither plans nor tells, as End does both right
                // after. Durability has to be full by then, for at a speed of 0 End would let the
                // building fall.
                Territories.At(Kingdoms.Take(cell.K), cell.X, cell.Y)!.Turn(FlagState.FLAG_STATE_BUILDING, 0, int.MaxValue);
                End(JsonTree.Create("k", cell.K, "x", cell.X, "y", cell.Y));
            }
    }

    /// <summary>What somebody sees who taps a building.</summary>
    internal void Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var kingdom = Kingdoms.Of(cell.K);
        var site = Territories.At(kingdom, cell.X, cell.Y)!;
        var holder = Alliances.Find(site.Holder)?.State ?? JsonTree.Empty;
        // Time left is shown only while durability grows. A fire has a negative speed and shows as
        // BurnSpeed instead.
        var lasts = site.Speed > 0 ? (int)site.Left : 0;
        var clear = site.Notes.GetInt64("clear").ToString();
        // Mines and other buildings fill different parts of the answer, and just one of them is
        // set.
        if (site.Kind == MAP_TP.RES)
        {
            detail.MapResDetail = new()
            {
                BuildId = site.BuildId, Hp = site.Hp, MaxHp = site.MaxHp, Status = (int)site.State,
                IsActivity = cell.Info.IsActivity, Lv = cell.Lv, BuildLastTime = lasts, ClearTime = clear,
                Gid = site.Holder, Gname = holder.GetString("g_name"), GSName = holder.GetString("g_s_name"),
                GImg = holder.GetString("g_img"), GKid = holder.GetInt("s_id"),
                CreateGid = site.Builder, CreateGName = cell.CreateGName, CreateGSName = cell.CreateGSName,
            };
            return;
        }
        detail.MapFlagDetail = new()
        {
            BuildId = site.BuildId, Hp = site.Hp, MaxHp = site.MaxHp, Status = (int)site.State, IsActivity = cell.Info.IsActivity,
            BuildLastTime = lasts, ClearTime = clear,
            Gid = site.Holder, Gname = holder.GetString("g_name"), GSName = holder.GetString("g_s_name"),
            GImg = holder.GetString("g_img"), GKid = holder.GetInt("s_id"),
            CreateGid = site.Builder, CreateGName = cell.CreateGName, CreateGSName = cell.CreateGSName,
            OKid = Alliances.Find(site.Builder)?.State.GetInt("s_id") ?? 0,
            BurnSpeed = site.BurnSpeed, BurnNum = site.Notes.GetInt("burnt"), FixNum = site.Notes.GetInt("fixed"),
        };
    }

    /// <summary>A building as lists and its own screens show it.</summary>
    internal JsonTree Describe(Kingdom kingdom, Site site, int x, int y)
    {
        // The cell has to exist, since whether the land is active is read from it and not from the
        // site.
        var cell = Kingdoms.At(kingdom.Number, x, y)!;
        return JsonTree.Create("k", kingdom.Number, "x", x, "y", y, "mapTp", (int)site.Kind, "buildId", site.BuildId,
            "status", (int)site.State,
            "hp", site.Hp, "maxHp", site.MaxHp, "isActivity", cell.Info.IsActivity, "burnSpeed", site.BurnSpeed,
            "buildLastTime", site.Speed > 0 ? site.Left : 0,
                "firstFinishTime", site.IsFinished ? site.Notes.GetInt64("first", site.Notes.GetInt64("time")) : 0,
            "fixEndTime", site.Notes.GetInt64("mended"), "removeCoolTime", site.Notes.GetInt64("cool"),
            "marginNum", site.Kind == MAP_TP.RES ? MineActions.Left(site) : 0);
    }

    /// <summary>Lets an alliance mark out a building, and its lords come to help.</summary>
    internal void Begin(Kingdom kingdom, string gid, string buildId, int x, int y)
    {
        var site = Territories.Put(kingdom, gid, buildId, x, y);
        // The deadline is noted as well as planned. When builders arrive, Turn puts the expected
        // completion in place of this entry; when the last one leaves, EndOf finds the deadline
        // again in "clear".
        site.Notes["clear"] = Now + TimeToFinish;
        site.Notes["entry"] = Server.Agenda.Add(Now + TimeToFinish, End, JsonTree.Create("k", kingdom.Number, "x", x, "y", y));
    }

    /// <summary>The building is whole, has burnt down, or its time is over.</summary>
    internal void End(JsonTree about)
    {
        var kingdom = Kingdoms.Take(about.GetInt("k"));
        var x = about.GetInt("x");
        var y = about.GetInt("y");
        // The building may be gone by the time its entry comes up.
        if (Territories.At(kingdom, x, y) is not { } site)
            return;
        // Without builders, a site that isn't whole has either burnt down or missed its deadline:
        // at a speed of 0 and 400 of 1000 it falls. With a speed above 0 it counts as complete,
        // and the rest is filled up below. What is being pulled down falls whatever its
        // durability.
        if (site.Speed <= 0 && site.Hp < site.MaxHp || site.State == FlagState.FLAG_STATE_REMOVE)
        {
            Fall(kingdom, site, x, y);
            return;
        }
        if (site.State == FlagState.FLAG_STATE_BUILDING)
        {
            Group<StockActions>().BookYields(site.Builder);
            // Written before the armies are sent home, because the mail names the owner of the
            // first guard. With no guard there it names the leader of the builders' alliance.
            Write(site, kingdom, (x, y), "built", Garrisons.Guards(kingdom.Number, (x, y)).FirstOrDefault()?.Owner
                ?? Alliances.Find(site.Builder)?.LeaderId);
            (site.Notes["first"], site.Notes["cool"]) = (Now, Now + LeastLife);
            if (site.Kind == MAP_TP.RES && Alliances.Find(site.Builder) is not null)
                Group<GoalActions>().NoteMine(site.Builder);
        }
        else
        {
            site.Notes.AddInt("fixed", 1);
        }
        // The deadline goes before the armies do. Each one that leaves calls Work, which could
        // otherwise plan the end for that deadline again.
        site.Notes.Remove("clear");
        // The state must still be the old one here, as ITarget.Leave pays builders only while it
        // is FLAG_STATE_BUILDING.
        Garrisons.SendHome(kingdom.Number, (x, y));
        // Those who left have changed the speed, and durability may be short of the full amount,
        // so both are set before Rest chooses the state by them.
        site.Turn(site.State, 0, site.MaxHp);
        Rest(kingdom, site, x, y);
    }

    /// <summary>Takes down some buildings of an alliance. What burns is left to the fire.</summary>
    /// <returns>How many.</returns>
    int Clear(Player player, Alliance alliance, Func<MapCellData, bool> isMeant)
    {
        var (kingdom, count) = (Kingdoms.Take(Castles.Place(player).K), 0);
        // The list is copied first, since Fall removes buildings from the land that is being gone
        // through.
        foreach (var cell in Territories.Of(kingdom, alliance.Id).Where(isMeant).ToList())
        {
            var site = Territories.At(kingdom, cell.X, cell.Y)!;
            Condemn(player, site);
            if (site.State == FlagState.FLAG_STATE_BUILDING)
                Fall(kingdom, site, cell.X, cell.Y);
            else if (site.State is not (FlagState.FLAG_STATE_NULL or FlagState.FLAG_STATE_FIRE or FlagState.FLAG_STATE_REMOVE))
                PullDown(player, kingdom, site, cell.X, cell.Y);
            else
                continue;
            count++;
        }
        // However many buildings go, the log gets a single entry.
        if (count > 0)
            Group<AllianceNews>().Log(alliance, Cleared, player);
        return count;
    }

    /// <summary>Notes who has a building pulled down, if he may.</summary>
    void Condemn(Player player, Site site)
    {
        // The result isn't used, so a refusal has to come as an exception, and then By stays
        // unwritten.
        Alliances.CheckMayEnd(Alliances.TakeOf(player), player, site.Notes.GetInt64("time"));
        site.Notes[By] = player.Id;
    }

    void PullDown(Player player, Kingdom kingdom, Site site, int x, int y)
    {
        // Guards and gatherers alike are sent away first. Their leaving may plan the end anew,
        // which the Plan below then overrides.
        foreach (var army in Garrisons.Armies(kingdom.Number, (x, y)).Concat(Mines.Gatherers(kingdom.Number, (x, y))).ToList())
            Marches.Dismiss(army, player);
        var end = Now + site.Row.GetInt64("demolish_cooltime");
        // At a speed of 0 durability stands still. The building remains on the map until End finds
        // it in this state and lets it fall.
        site.Turn(FlagState.FLAG_STATE_REMOVE, 0);
        site.Notes["clear"] = end;
        Plan(kingdom, site, x, y, end);
        Tell(kingdom, site, x, y);
    }

    /// <summary>The building is gone, and with it the land that it gave.</summary>
    internal void Fall(Kingdom kingdom, Site site, int x, int y)
    {
        // If the builders still hold it, By decides between "pulled" and "gone", the latter
        // without a name. If others hold it, it has burnt down, and the mail names the lord who
        // took it. All this is read before Clear removes the site.
        if (site.Holder == site.Builder)
            Write(site, kingdom, (x, y), site.Notes.ContainsKey(By) ? "pulled" : "gone", site.Notes.GetString(By));
        else
            Write(site, kingdom, (x, y), "destroyed", site.Notes.GetString("taker"));
        Clear(kingdom, site, x, y);
    }

    /// <summary>
    /// Removes a site without any mail; Fall writes that first, and GiveUp does without.
    /// </summary>
    void Clear(Kingdom kingdom, Site site, int x, int y)
    {
        Garrisons.SendHome(kingdom.Number, (x, y));
        Mines.SendHome(kingdom.Number, (x, y));
        // Those who leave have just planned its end anew, which would meet whatever stands there by then.
        Plan(kingdom, site, x, y, 0);
        // Holder and builder are still needed here, so the goals are noted before the site is
        // removed.
        if (site.Holder != site.Builder && Alliances.Find(site.Holder) is not null)
            Group<GoalActions>().NoteRuin(site.Holder);
        Group<GoalActions>().Note(site.Builder);
        Territories.Remove(kingdom, site, x, y);
        // In peace the builder is the holder too, and Distinct keeps that alliance from being told
        // twice.
        foreach (var gid in new[] { site.Builder, site.Holder }.Distinct())
            if (Alliances.Find(gid) is { } alliance)
                Group<AllianceNews>().Push(alliance, ZemMsgNo.ACK_GROUP_BUILD_REMOVE, JsonTree.Create("k", kingdom.Number, "x", x, "y", y));
    }

    /// <summary>What an alliance has built or taken belongs to another one from now on, with all who work and stand there.</summary>
    internal void PassOn(Alliance from, Alliance to)
    {
        // Kingdoms without such buildings aren't taken. The list is complete before the first is
        // taken for change.
        foreach (var kingdom in Kingdoms.Known.Where(kingdom => kingdom.Buildings.Rows.Any(IsTheirs)).ToList()
            .ConvertAll(kingdom => Kingdoms.Take(kingdom.Number)))
        {
            // Either side may be the old alliance, as builder, as holder or as both. A row without
            // a "holder" is left without one, which means that the builders hold it.
            foreach (var (_, building) in kingdom.Buildings.Rows.Where(IsTheirs).ToList())
                foreach (var side in (ReadOnlySpan<string>)["gid", "holder"])
                    if (building.GetString(side) == from.Id)
                        building[side] = to.Id;
            // Nobody burns what is his own.
            foreach (var (x, y) in Territories.Places(kingdom).ToList())
                if (Territories.At(kingdom, x, y)! is { State: FlagState.FLAG_STATE_FIRE } site && site.Builder == site.Holder)
                    PutOut(kingdom, site, x, y);
            // Comes last, so that the map shows the new owner and the fires that have been put
            // out.
            Territories.TellAll(kingdom, to.Id);
        }

        bool IsTheirs((string Id, JsonTree Row) building) => building.Row.GetString("gid") == from.Id || building.Row.GetString("holder") == from.Id;
    }

    /// <summary>With an alliance goes all that it has built.</summary>
    internal void GiveUp(Alliance alliance)
    {
        // All cells are gathered before the first building goes, because Clear changes the
        // territories they come from.
        foreach (var cell in Kingdoms.Known.ToList().SelectMany(kingdom => Territories.Of(kingdom, alliance.Id)).ToList())
        {
            var kingdom = Kingdoms.Take(cell.K);
            Clear(kingdom, Territories.At(kingdom, cell.X, cell.Y)!, cell.X, cell.Y);
        }
    }

    /// <summary>Nothing is done to the building any more.</summary>
    void Rest(Kingdom kingdom, Site site, int x, int y)
    {
        // Without this note the building is its builders' again.
        site.Notes.Remove("holder");
        // Anything short of full durability counts as damaged, even if it was being pulled down a
        // moment ago: 800 of 1000 gives FLAG_STATE_DAMAGE. A whole mine opens for gathering, and
        // other buildings are normal. At a speed of 0 none of these has an end planned.
        Turn(kingdom, site, x, y, site.Hp < site.MaxHp ? FlagState.FLAG_STATE_DAMAGE
            : site.Kind == MAP_TP.RES ? FlagState.FLAG_STATE_CAN_COLLECT : FlagState.FLAG_STATE_NORMAL, 0);
    }

    /// <summary>Lets a building's durability change, until it is whole or gone.</summary>
    void Turn(Kingdom kingdom, Site site, int x, int y, FlagState state, double speed, double more = 0)
    {
        // The site changes first, since EndOf reads the new speed and state from it, and the
        // players are told last, so that they see the result.
        site.Turn(state, speed, more);
        Plan(kingdom, site, x, y, EndOf(site));
        Tell(kingdom, site, x, y);
    }

    /// <summary>When something happens to a building by itself; 0 for never.</summary>
    long EndOf(Site site) => site.Speed != 0 ? Now + site.Left
        : site.State is FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_REMOVE ? site.Notes.GetInt64("clear") : 0;

    /// <summary>
    /// Cancels the old entry before noting a new one, so that End never comes twice for the same
    /// plan. An end of 0 only cancels. Of the kingdom just the number is used.
    /// </summary>
    void Plan(Kingdom kingdom, Site site, int x, int y, long end)
    {
        if (site.Notes.GetString("entry") is { Length: > 0 } entry)
            Server.Agenda.Cancel(entry);
        site.Notes.Remove("entry");
        if (end > 0)
            site.Notes["entry"] = Server.Agenda.Add(end, End, JsonTree.Create("k", kingdom.Number, "x", x, "y", y));
    }

    /// <summary>Shows a building anew on the map, and to the alliances whose it is.</summary>
    void Tell(Kingdom kingdom, Site site, int x, int y)
    {
        Territories.TellAll(kingdom, site.Builder);
        // View and supplies are put together once and sent alike to all present members of both
        // alliances.
        var view = View(kingdom, site, x, y);
        var supplies = Garrisons.Supplies(kingdom.Number, (x, y));
        foreach (var player in Server.Players.Present.Where(player => Alliances.Of(player)?.Id is { } gid && (gid == site.Builder
            || gid == site.Holder)))
            Tell(player, view, supplies);
    }

    static void Tell(Player player, JsonTree view, JsonTree supplies)
    {
        player.Push(ZemMsgNo.ACK_FILL_SOLDIER, supplies);
        player.Push(ZemMsgNo.ACK_GROUP_BUILD_VIEW, view);
    }

    /// <summary>The building of a message, if the player may decide about it, to change.</summary>
    (Kingdom Kingdom, int X, int Y, Site Site) OwnSite(Player player, JsonTree message)
    {
        var (kingdom, x, y) = Place(message);
        // The builders decide about a building here even when others hold it; HeldSite asks for
        // the holder instead. The rank is checked afterwards, so strangers get the plain refusal.
        if (Territories.At(Kingdoms.Take(kingdom.Number), x, y) is not { } site || Alliances.Of(player) is not { } alliance
            || alliance.Id != site.Builder)
            throw new Refusal(Refusal.BadRequest);
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal(OnlyOfficers);
        return (kingdom, x, y, site);
    }

    /// <summary>A building that a player's alliance holds, to change.</summary>
    Site HeldSite(Player player, Kingdom kingdom, int x, int y) =>
        Territories.At(Kingdoms.Take(kingdom.Number), x, y) is { } site && Alliances.Of(player)?.Id == site.Holder
            ? site : throw new Refusal(Refusal.BadRequest);

    (Kingdom Kingdom, int X, int Y) Place(JsonTree message) =>
        Kingdoms.PlaceIn(message) is var (k, x, y) ? (Kingdoms.Of(k), x, y) : default;

    JsonTree Spend(Player player, JsonTree message, int type)
    {
        var item = message.Id("itemId");
        var row = Server.Tables.Row("item", item);
        // An item of another type is refused before anything is taken or bought. The row goes back
        // to the caller, who reads the item's effect from it.
        if (row.GetInt("type") != type)
            throw new Refusal(Refusal.BadRequest);
        Prices.TakeOrBuy(player, item, 1);
        return row;
    }
}
