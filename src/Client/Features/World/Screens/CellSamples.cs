/*
 * Supplies sample openings of the world map's windows, keyed by the window's name with an optional
 * word for the case. Most go through OnMap, which opens the map, polls until it is ready, and
 * passes the nearest fitting record to a Show method; OnLand builds on it to find an empty tile of
 * a given type. ShowCity and ShowBeast make up states that the map may not hold just now. A few
 * samples need no map and skip OnMap.
 */
namespace Crownmere;

/// <summary>The screens of what stands around the player's city.</summary>
sealed class CellSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["PlayerCastleUI"] = static () =>
            OnMap(static cell => IsLord(cell) && !MapRelations.IsOwn(cell.GetString("gid")) && cell.GetString("gid") != "",
                static cell => ShowCity(cell, "info.attack", 1)),
        ["PlayerCastleUI own"] = static () => OnMap(static cell => cell.GetString("uid") == Lord.uidk, UIPlayerCastle.Show),
        ["PlayerCastleUI ally"] = static () =>
            OnMap(static cell => IsLord(cell) && MapRelations.IsOwn(cell.GetString("gid")),
                static cell => ShowCity(cell, "info.shield", Now + 9000)),
        ["WorldResourcesMineUI"] = static () => OnMap(static cell => IsField(cell), UIWorldResourcesMine.Show),
        ["WorldMonsterUI"] = static () => OnMap(static cell => cell.GetEnum<MAP_TP>("tp") == MAP_TP.NPC, UIWorldMonster.Show),
        ["WorldNewMonsterUI"] = static () => OnMap(static cell => Is(cell, MAP_TP.MONSTER_NEW), UIWorldNewMonster.Show),
        ["WorldNewMonsterUI in need"] = static () =>
            OnMap(static _ => true, static _ => ShowBeast("type", 2, "npcId", 303, "extra", """{"id":"3"}""")),
        ["WorldNewMonsterUI patrol"] = static () =>
            OnMap(static _ => true, static _ => ShowBeast("type", 35, "npcId", 1003, "lv", 3, "power", 4800)),
        ["WorldMonsterDetailUI"] = static () => UIWorldMonsterDetail.Show(2),
        ["WorldPlayerInteractUI"] = static () => City.UserActionView($"GU_{Lord.k}_523", new(null, UIWorldPlayerInteract.Show)),
        ["WorldRuleDetailUI"] = static () => OnMap(static cell => IsField(cell), UIWorldRuleDetail.Show),
        ["MapBlockInfoUI"] = static () => OnLand(EnumKingdom.TITLE_normal),
        ["MapBlockStationedInfoUI"] = static () => OnMap(static cell => Is(cell, MAP_TP.HOLD), UIMapBlockStationedInfo.Show),
        ["TerritoryBuildingUI"] = static () => OnMap(static cell => MapRelations.IsOwn(cell.GetString("createGid")),
            static cell => UIWorldMap.ShowAndMove(cell.GetInt("x") + 10, cell.GetInt("y"), buildId: AllianceRules.Flag)),
        ["ImmigrationUI"] = static () =>
            UIImmigration.Show(JsonTree.Create("itemId", "TRANSFER_IMMIGRANT", "k", 3, "x", 90, "y", 176)),
        ["MapBlockInfoUI building"] = static () => OnMap(static cell => Is(cell, MAP_TP.GUILD_BASE),
            static cell => UIMapBlockInfo.Show(cell.GetInt("k"), cell.GetInt("x"), cell.GetInt("y"))),
        ["MapBlockInfoUI lake"] = static () => OnLand(EnumKingdom.TITLE_WATER_2),
        ["MapUnknownUI"] = static () => UIMapUnknown.Show(JsonTree.Create("k", Lord.k, "x", 90, "y", 170)),
        ["WorldBookMarkUI"] = static () => OnMap(static cell => IsField(cell), static cell => UIWorldBookMark.Show(cell, "")),
        ["BookMarkShowUI"] = UIBookMarkShow.Show,
        ["WorldMapGoToUI"] = static () => OnMap(static _ => true, static _ => UIWorldMapGoTo.Show(UIWorldMap.CurPos)),
        ["SearchResPanelUI"] = static () =>
            OnMap(static _ => true, static _ => UISearchResPanel.Show(EnumKingdom.TYPE_MONSTER, 2, "", false, null)),
    };

    public Dictionary<string, string[]> Meant => new()
    {
        // The map may be moved meanwhile.
        ["SearchResPanelUI"] = ["taps beside the window pass"],
    };

    /// <summary>Shows a city that something has befallen.</summary>
    static void ShowCity(JsonTree cell, string key, int value)
    {
        // Written into the very record found in mapGridList, so the made-up attack or shield
        // outlasts the window until something writes over it.
        cell.SetInt(key, value);
        UIPlayerCastle.Show(cell);
    }

    /// <summary>Shows somebody who doesn't stand on the map now.</summary>
    static void ShowBeast(params object?[] detail)
    {
        var beast = JsonTree.Create("lv", 1, "hp", 100, "endTime", Now + 9000);
        // Merged after the defaults so that a sample's own values win: the patrol's lv 3 replaces
        // lv 1, while hp stays 100.
        beast.Merge(JsonTree.Create(detail));
        // Opened by name with a hand-made cell, four cells off the lord's place on both axes: from
        // 100, 100 it lies at 104, 104.
        UIMgr.instance.ShowUI("WorldNewMonsterUI",
            JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "detail", JsonTree.Create("mapMonsterNewDetail", beast)));
    }

    static bool IsField(JsonTree cell) => Is(cell, MAP_TP.RES);

    static bool Is(JsonTree cell, MAP_TP kind) => cell.GetEnum<MAP_TP>("tp") == kind;

    /// <summary>
    /// The player's own city is left out, since OnMap looks for the nearest match and would choose
    /// it before a stranger's.
    /// </summary>
    static bool IsLord(JsonTree cell) => cell.GetEnum<MAP_TP>("tp") == MAP_TP.CITY && cell.GetString("uid") != Lord.uidk;

    /// <summary>Opens the map, waits until it knows what stands there, and shows the nearest thing that fits.</summary>
    internal static void OnMap(Predicate<JsonTree> fits, Action<JsonTree> show)
    {
        UIWorldMap.Show();
        // The icons of the main screen come after the map, and would lie over the window.
        GlobalManager.instance.CallLater(.5f, Wait);

        // Tries again every 0.2 seconds while the map, the main screen or a fitting record is
        // missing, and gives up once main_actor is no longer alive.
        void Wait()
        {
            // The player may have left the game meanwhile.
            if (!GlobalManager.main_actor.IsAlive())
                return;
            // Distance is counted along the axes: from 100, 100 a cell at 103, 101 is 4 away and
            // one at 101, 102 is 3, so the second wins. With no match MinBy yields null and the
            // wait goes on.
            var (x, y) = (Player.GetInt("x"), Player.GetInt("y"));
            // What opens before the map's own buttons would lie under them.
            if (UIMain.inWorld && UIMgr.instance.IsUIActive("UIMainUI")
                && WorldMap.mapGridList.Values.Where(cell => fits(cell))
                    .MinBy(cell => Math.Abs(cell.GetInt("x") - x) + Math.Abs(cell.GetInt("y") - y)) is { } cell)
                show(cell);
            else
                GlobalManager.instance.CallLater(.2f, Wait);
        }
    }

    /// <summary>
    /// The predicate takes any record, as OnMap serves here just to wait for the map; the tile is
    /// then sought round the player's own position. First throws when no tile of that type is free
    /// of a record.
    /// </summary>
    static void OnLand(int type) => OnMap(static _ => true, _ =>
    {
        var (x, y) = MapCells.Footprint(Player.GetInt("x"), Player.GetInt("y"), 40).First(cell =>
            MapMgr.instance.GetTileProperty(cell.X, cell.Y, "type") == type && WorldMap.GetMapGridData(Lord.k, cell.X, cell.Y) is null);
        UIMapBlockInfo.Show(Lord.k, x, y);
    });
}
