using ZemPb3;

namespace Crownmere.Server;

/// <summary>Where the lords' cities stand on the map, and how they move.</summary>
[Answers("LordAction")]
public sealed class Castles(GameServer server) : ActionGroup(server), IMapCells
{
    /// <summary>Where players begin: in the middle of the first island.</summary>
    internal const int StartX = 88, StartY = 172;

    internal const string Born = "born";

    /// <summary>The bonus of a lord who has asked for peace.</summary>
    internal const string Truce = "10_peace_condition";

    /// <summary>Two cities keep so many cells between them.</summary>
    const int Apart = 2;

    const int LongestSignature = 60;

    /// <summary>What a lord of the server has left of his shield whenever somebody looks.</summary>
    const int LongShield = 5 * Span.Hour;

    /// <summary>Clients' clocks may lag so far. To a client, peace that is gone before its time was broken.</summary>
    const int ClockError = 2;

    /// <summary>A turn that never meets itself, so that the lords spread evenly around the start.</summary>
    const double GoldenAngle = 2.399963;

    /// <summary>
    /// Gives everybody a cell of his own. Before there was a map, all stood on the same one, in the kingdom that is closed.
    /// </summary>
    public override void Prepare(Player player)
    {
        if (Kingdoms.IsOpen(player.State.GetInt("lord.k")))
            return;
        var (k, place) = (HomeOf(player), FindHome(player));
        Settle(player, k, place);
        // The lords of the server are there before anybody sees the map.
        if (!Server.Tables["neighbour"].ContainsKey(player.Id)
            && Kingdoms.Watching(view => view.K == k && view.Has(place.X, place.Y)).Any())
            Server.Agenda.Add(Now, Appear, JsonTree.Create("k", k, "x", place.X, "y", place.Y));
    }

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        return Server.Players.All.Where(IsSeen).Select(Show);

        bool IsSeen(Player lord)
        {
            var (k, x, y) = Place(lord);
            return k == kingdom.Number && area.Has(x, y);
        }
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var lord = Server.Players.ByKey(cell.Uid)!;
        detail.MapCityDetail = Describe(lord);
        Courts.Describe(lord, detail.MapCityDetail);
        detail.MapCityDetail.HasEmbassy = CityOf(lord).LevelOf(EnumBuildName.Embassy) > 0 ? 1 : 0;
        foreach (var (name, reward) in Group<PrisonActions>().HeldBy(lord))
            detail.MapCityDetail.JailList.Add(new KV { K = name, V = $"{reward}" });
    }

    ITarget IMapCells.Target(MapCellData cell) => Group<CityVisits>();

    /// <summary>Who a lord is, for all who tap his city or his camp.</summary>
    internal MapCityDetail Describe(Player lord)
    {
        var alliance = Alliances.Of(lord);
        var allies = alliance?.State ?? JsonTree.Empty;
        return new()
        {
            Uid = lord.Key, Name = lord.Name, Lv = CityOf(lord).Level(City.Castle), Kid = Place(lord).K, Lord = 1,
            Power = $"{lord.State.GetInt64("lord.sword")}", KillNum = $"{lord.State.GetInt64("lord.kill_num")}",
            Img = lord.State.GetString("lord.img"), Head = lord.State.GetString("lord.head"),
            HeadBox = lord.State.GetString("lord.headBox"), PHead = lord.State.GetInt("lord.p_head"),
            LordShow = lord.State.GetString("lord.lordShow"), VipLv = lord.State.GetInt("user_info.vip_lv"),
            CastleSkin = Group<CastleSkinActions>().Shown(lord),
            Gid = alliance?.Id ?? "", GSName = allies.GetString("g_s_name"), Gname = allies.GetString("g_name"),
            GFName = allies.GetString("g_name"), CountryCode = lord.State.GetString("lord.country_code"),
            GuildOrder = $"{alliance?.PostOf(lord.Id) ?? 0}", UnionTitle = Alliances.TitleOf(lord),
            AncientPrePosKid = SourceOf(lord),
        };
    }

    /// <summary>Writes a few words under the player's city, for all who pass by.</summary>
    public void setSignature(Player player, JsonTree request)
    {
        player.Notes.SetString("signature", request.Text("content", LongestSignature));
        Tell(player);
    }

    [Command("<x> <y>: moves the city of everyone who is here")]
    public void move(string arguments)
    {
        var place = arguments.Split(' ').Select(int.Parse).ToArray();
        foreach (var player in Server.Players.TakePresent())
            Move(player, player.State.GetInt("lord.k"), place[0], place[1]);
    }

    /// <summary>Moves a player's city, also to another kingdom, and his game with it.</summary>
    /// <param name="player">Whose city.</param>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell, or one nearby when a city can't stand there.</param>
    /// <param name="y">The cell.</param>
    /// <param name="isEndOfMineWar">His game shows first what he has earned there.</param>
    internal void Move(Player player, int k, int x, int y, bool isEndOfMineWar = false)
    {
        // Their lords may come home now, where he wants to go.
        Group<AidActions>().SendHome(player);
        var old = Place(player);
        if (!IsFree(k, x, y, withoutWilds: true))
            (x, y) = Nearest(k, x, y);
        // Nothing wild stays next to a city.
        var driven = Kingdoms.In(new(k, x, y, 2, 2));
        Settle(player, k, (x, y));
        Marches.Follow(player);
        Rallies.Move(player);
        Group<PrisonActions>().Move(player);
        Alliances.NoteMove(player);
        if (k != old.K)
            Kingdoms.Follow(player);
        player.Push(ZemMsgNo.ACK_MOVE_CITY_POS,
            JsonTree.Create("mapCellData", Kingdoms.ToTree(Show(player)), "back", isEndOfMineWar ? 1 : 0));
        if (k != old.K)
            Group<ChatActions>().Recall(player);
        var back = Kingdoms.In(new(old.K, old.X, old.Y, 2, 2));
        foreach (var cell in driven.Concat(back).Select(static cell => (cell.K, cell.X, cell.Y)).Append(old).Append(Place(player))
            .Distinct())
            Kingdoms.Tell(cell.K, cell.X, cell.Y);
    }

    /// <summary>Moves a player's city somewhere around its place. No wind carries it over a closed bridge.</summary>
    /// <param name="far">How many cells it may be in each direction.</param>
    internal void Scatter(Player player, int far)
    {
        const int Tries = 20;
        var (k, x, y) = Place(player);
        var (newX, newY) = Enumerable.Range(0, Tries)
            .Select(_ => Nearest(k, Math.Max(0, x + Server.Chance.Next(-far, far)), Math.Max(0, y + Server.Chance.Next(-far, far))))
            .FirstOrDefault(place => Wonders.Way(player, place) is not null, (x, y));
        Move(player, k, newX, newY);
    }

    /// <summary>Whether a city may be moved to a cell.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="withoutWilds">Fields and monsters give way.</param>
    internal bool IsFree(int k, int x, int y, bool withoutWilds = false) => Kingdoms.Land(k).Type(x, y)
        is EnumKingdom.TITLE_normal or EnumKingdom.TITLE_SAFE_AREA or EnumKingdom.TITLE_WONDER_PROVINCE
        && (Kingdoms.At(k, x, y) is not { } cell
            || withoutWilds && (MAP_TP)cell.Tp is MAP_TP.RES or MAP_TP.NPC or MAP_TP.BOSS && cell.Uid == "");

    /// <summary>A place not far from a lord's city, with free land around it.</summary>
    /// <param name="near">How many steps lie between at least.</param>
    /// <param name="far">How many it may be in each direction.</param>
    internal (int K, int X, int Y) FreePlaceNear(Player lord, int near, int far)
    {
        var (k, x, y) = Place(lord);
        for (var i = 0; i < 100; i++)
        {
            var (right, down) = (Server.Chance.Next(-far, far), Server.Chance.Next(-far, far));
            if ((right + down) % 2 == 0 && Math.Abs(right) + Math.Abs(down) >= near
                && MapCells.Footprint(x + right, y + down, 1).All(cell => IsFree(k, cell.X, cell.Y)))
                return (k, x + right, y + down);
        }
        // All is taken there, and his own place too.
        var (freeX, freeY) = Nearest(k, x, y);
        return (k, freeX, freeY);
    }

    /// <summary>Shows a newcomer's city to those who look there, and that nothing wild is left beside it.</summary>
    internal void Appear(JsonTree place) => Kingdoms.TellAround(place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));

    /// <summary>Shows those who look what has changed about a lord. His name also stands with his armies, and where they stay.</summary>
    internal void Tell(Player lord)
    {
        var (k, x, y) = Place(lord);
        Kingdoms.Tell(k, x, y);
        foreach (var army in Marches.Of(lord).ToList())
        {
            Marches.Show(lord, army);
            if (army.Phase == MarchTo.MARCH_TO_STAY)
                Kingdoms.Tell(army.K, army.Target.X, army.Target.Y);
        }
    }

    /// <summary>Shows those who look there that nobody can attack a lord's city, and later that this is over.</summary>
    internal void TellOfPeace(Player lord, long end)
    {
        Tell(lord);
        Server.Agenda.Add(end + ClockError, Bare, JsonTree.Create("uid", lord.Id));
    }

    internal void Bare(JsonTree about)
    {
        if (Server.Players.Find(about.GetString("uid")) is { } lord)
            Tell(lord);
    }

    /// <summary>The kingdom in which somebody who plays has begun, wherever his city stands now.</summary>
    internal static int BornIn(Player player) => player.Notes.GetInt(Born, EntryActions.Kingdom);

    /// <summary>Where a lord's city stands.</summary>
    internal static (int K, int X, int Y) Place(Player lord)
    {
        var card = lord.State.GetTree("lord");
        return (card.GetInt("k"), card.GetInt("x"), card.GetInt("y"));
    }

    /// <summary>Where a lord's city stands within its kingdom, for distances there.</summary>
    internal static (int X, int Y) Cell(Player lord) => (lord.State.GetInt("lord.x"), lord.State.GetInt("lord.y"));

    /// <summary>Whether a shield or a truce keeps a lord's city from harm.</summary>
    internal bool IsSafe(Player lord) => Math.Max(ShieldEnd(lord), PeaceEnd(lord)) > 0;

    /// <summary>Whoever attacks others is safe no longer.</summary>
    internal void EndPeace(Player lord)
    {
        Group<CastleActions>().EndShield(lord);
        EndTruce(lord);
    }

    /// <summary>Whoever sends soldiers into the wars of others gives up the truce that he asked for; a shield stays.</summary>
    internal void EndTruce(Player lord)
    {
        if (!HasTruce(lord))
            return;
        lord.State.GetSubJsonTree("time_buff")!.Remove(Truce);
        // His game would else end it too when it hears the answer, and reckon its pause from then.
        lord.Tell("time_buff", JsonTree.Create(Truce, new List<JsonTree>()));
        Tell(lord);
    }

    internal bool HasTruce(Player lord) => PeaceEnd(lord) > 0;

    void Settle(Player player, int k, (int X, int Y) place)
    {
        var map = Server.Tables["kingdom"].GetInt($"{k}.map_id");
        player.State.SetInt("mapId", map);
        player.Tell("mapId", $"{map}");
        foreach (var prefix in (string[])["", "lord."])
        {
            player.State.SetInt(prefix + "k", k);
            player.State.SetInt(prefix + "x", place.X);
            player.State.SetInt(prefix + "y", place.Y);
        }
    }

    /// <summary>A place for somebody who comes into the world. The stronger the lords, the further from the start they live.</summary>
    (int X, int Y) FindHome(Player player)
    {
        var order = Neighbours.In(HomeOf(player)).IndexOf(player.Id);
        var (distance, angle) = order < 0 ? (Server.Chance.Next(7), Server.Chance.Next(100)) : (4 + order, order * GoldenAngle);
        return Nearest(HomeOf(player), StartX + (int)(Math.Cos(angle) * distance), StartY + (int)(Math.Sin(angle) * distance * 2));
    }

    int HomeOf(Player player) => Server.Tables["neighbour"].GetInt(player.Id + ".k", BornIn(player));

    /// <summary>The free cell that is nearest to a place, with some room around it.</summary>
    internal (int X, int Y) Nearest(int k, int x, int y)
    {
        var land = Kingdoms.Land(k);
        var cities = Server.Players.All.Select(Place).Where(place => place.K == k).ToList();
        return Enumerable.Range(0, land.Plan.Columns).SelectMany(ring => MapCells.Ring(x, y + (x + y & 1), ring)).First(cell =>
            land.Type(cell.X, cell.Y) is EnumKingdom.TITLE_normal or EnumKingdom.TITLE_SAFE_AREA
            && !cities.Exists(city => Math.Abs(city.X - cell.X) + Math.Abs(city.Y - cell.Y) <= 2 * Apart)
            && !Kingdoms.In(new(k, cell.X, cell.Y, Apart, Apart)).Exists(near => (near.X, near.Y) == cell || Stays(near)));

        // What grows in the wild goes when a city comes beside it, but no mine, nor who waits there for help.
        bool Stays(MapCellData near) =>
            Kingdoms.Plan(k) == LandPlan.MineWar || near.Tp == (int)MAP_TP.MONSTER_NEW && near.Uid != "";
    }

    MapCellData Show(Player lord)
    {
        var ((k, x, y), alliance) = (Place(lord), Alliances.Of(lord));
        var (look, home) = (Look(lord), MoveActions.HomeOf(lord));
        return new()
        {
            K = k, X = x, Y = y, Tp = (int)MAP_TP.CITY, Uid = lord.Key, UN = lord.Name, Lv = CityOf(lord).Level(City.Castle),
            Gid = alliance?.Id ?? "", GN = alliance?.State.GetString("g_s_name") ?? "",
            AncientPrePosKid = SourceOf(lord),
            Info = new()
            {
                Shield = $"{ShieldEnd(lord)}", Peace = $"{PeaceEnd(lord)}",
                Attack = FireActions.IsBurning(lord, Now) ? "2" : look.GetString("burns"), Jail = $"{lord.State.GetInt("jail_num")}",
                CountryCode = lord.State.GetString("lord.country_code"),
                CastleSkin = Group<CastleSkinActions>().Shown(lord), SignSkin = Group<SignSkinActions>().Shown(lord),
                Signature = lord.Notes.GetString("signature", MottoOf(look)), Title = lord.State.GetString("lord.titleId"),
                HallowId = HallowActions.Worn(lord) ?? "",
                AncientTitle = lord.State.GetString("lord.ancientTitle"),
                AncientTitleEndTime = lord.State.GetInt("lord.ancientTitleEndTime"),
                CrossKid = home != k && Kingdoms.Plan(k) != LandPlan.Ancient ? $"{home}" : "",
            },
        };
    }

    /// <summary>The kingdom from which a lord has come to the ancient realm; "" while he is elsewhere.</summary>
    string SourceOf(Player lord) => Kingdoms.Plan(Place(lord).K) == LandPlan.Ancient ? $"{MoveActions.HomeOf(lord)}" : "";

    /// <summary>No shield holds there, and nobody finds peace.</summary>
    internal bool IsOnWondersLand(Player lord)
    {
        var (k, x, y) = Place(lord);
        return Kingdoms.Land(k).Type(x, y) == EnumKingdom.TITLE_WONDER_PROVINCE;
    }

    long ShieldEnd(Player lord) => IsOnWondersLand(lord) ? 0 : Math.Max(Look(lord).GetInt("is_shielded") * (Now + LongShield),
        LastEnd(lord.State.GetSubJsonTreeList("time_buff." + CastleActions.Shield)));

    /// <summary>How a lord of the server lives.</summary>
    JsonTree Look(Player lord) => Server.Tables["neighbour"].GetTree(lord.Id);

    string MottoOf(JsonTree look) =>
        look.ContainsKey("signature") ? GameTables.In(Group<Languages>().OfWorld, look).GetString("signature") : "";

    long PeaceEnd(Player lord) => LastEnd(lord.State.GetSubJsonTreeList("time_buff." + Truce));

    /// <summary>0 when all is over.</summary>
    long LastEnd(IEnumerable<JsonTree> buffs) =>
        buffs.Select(static buff => buff.GetInt64("endTime")).Where(end => end > Now).DefaultIfEmpty().Max();
}
