/*
 * Opens the rally and lair dialogs on made-up data. Tell builds a complete rally, merges the
 * differences of the sample into it and stores it in WorldMap.massDic, where the dialogs look it
 * up by id; it therefore has to run before the dialog is shown. ShowCamp prepares the player's
 * rebel property in the same way.
 */
namespace Crownmere;

/// <summary>Lairs, and the rallies against them.</summary>
sealed class RallySamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["WorldDungeonUI"] = static () => CellSamples.OnMap(static cell => cell.GetEnum<MAP_TP>("tp") == MAP_TP.BOSS, UIWorldDungeon.Show),
        ["WorldDungeonUI rebels"] = static () => CellSamples.OnMap(static _ => true, static _ => ShowCamp()),
        ["WorldRallySelectTimeUI"] = static () => UIWorldRallySelectTime.Show(
            JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4), MAP_TP.BOSS),
        ["WorldRallySelectSoldierTypeUI"] = static () => UIWorldRallySelectSoldierType.Show("""{"1":true,"4":true}""", static _ => { }),
        ["MassAutoJoinSetUI"] = UIMassAutoJoinSet.Show,
        ["StrongestUnionWarInfoUI"] = static () =>
        {
            // Two rallies under different ids, one of the player's alliance and one against it, so
            // that both are there when the dialog opens.
            Tell(new());
            Tell(Enemy, "enemy");
            UIStrongestUnionWarInfo.Show(Alliance.gid);
        },
        ["StrongestUnionWarInfoUI empty"] = static () => UIStrongestUnionWarInfo.Show("0"),
        ["RallyShowUI"] = static () => Show(new()),
        ["RallyShowUI enemy"] = static () => Show(Enemy),
        ["RallyShowUI building"] = static () =>
            Show(JsonTree.Create("beAttack", JsonTree.Create("bossId", "", "buildId", AllianceRules.Flag, "SgName", "FOE"))),
    };

    /// <summary>
    /// Names another alliance as publisher and the player's own as the target. The empty bossId
    /// replaces the lair of the basic rally, so that a player is attacked instead.
    /// </summary>
    static JsonTree Enemy => JsonTree.Create("publisher", JsonTree.Create("gId", "9", "SgName", "FOE"),
        "beAttack", JsonTree.Create("bossId", "", "uid", "GU_2_523", "name", "Wenna", "head", "H5", "gId", Alliance.gid, "total", 9000));

    static void ShowCamp()
    {
        Player.UpdatePropertySet(new()
        {
            ["rebel.checkingProtal"] = JsonTree.Create("index", 4, "nextTime", 140, "lastTime", 1200, "gSName", "OAK",
                "gFName", "Order of the Oak"), // sic
        });
        UIMgr.instance.ShowUI("WorldDungeonUI", JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4,
            "detail", JsonTree.Create("mapBossDetail", JsonTree.Create("id", "lair9_1", "lv", 2, "endTime", Now + 1200))));
    }

    static void Show(JsonTree difference)
    {
        Tell(difference);
        UIRallyShow.Show("sample");
    }

    static void Tell(JsonTree difference, string id = "sample")
    {
        var rally = JsonTree.Create("massId", id,
            "publisher", Person("GU_2_511", "Kestrin", "H3", 2400, 0), "participant", new List<JsonTree>
            {
                Person("GU_2_502", "Berengar", "H4", 1800, 0), Person(Lord.uidk, Lord.lordName, Lord.head, 960, 80),
                Person("GU_2_506", "Fiora", "H6", 420, 45),
            },
            "beAttack", JsonTree.Create("bossId", "lair1_3", "bossLv", 3, "k", Lord.k, "x", Lord.x + 8, "y", Lord.y + 6));
        // Adds what only the leader has. His endTime of 0 from Person gives way to Now + 200,
        // which with a lastTime of 300 shows a rally that has been gathering for 100 seconds.
        rally.GetSubJsonTree("publisher")!.Merge(JsonTree.Create("gId", Alliance.gid, "SgName", "OAK", "k", Lord.k, "x", Lord.x + 2,
            "y", Lord.y + 4, "total", 12000,
            "endTime", Now + 200, "lastTime", 300, "onTime", 1, "recoSoldier", """{"1":true,"4":true}"""));
        // Keys must name a subtree that the rally already has, here "publisher" or "beAttack".
        // Fields that the difference leaves out keep their basic value: the building sample still
        // has the place from above.
        foreach (var side in difference.GetKeys())
            rally.GetSubJsonTree(side)!.Merge(difference.GetSubJsonTree(side)!);
        WorldMap.massDic[id] = rally;
        // The server knows nothing of it.
        PlayerEvents.SetEventListener("update_rally_num", GlobalManager.instance, _ => WorldMap.massDic.TryAdd(id, rally));
    }

    /// <summary>
    /// With left at 0, endTime stays 0 instead of becoming Now; 80 gives Now + 80. All soldiers are
    /// of one kind, so that sum and the list agree.
    /// </summary>
    static JsonTree Person(string uid, string name, string head, int soldiers, int left) =>
        JsonTree.Create("uid", uid, "name", name, "head", head, "sum", soldiers,
            "endTime", left == 0 ? 0 : Now + left, "soldier", new List<JsonTree> { JsonTree.Create("k", "S3", "v", soldiers) });
}
