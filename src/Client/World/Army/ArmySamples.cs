/*
 * Pairs the names of army screens with actions that open them on made-up data. Screens that read
 * their state from elsewhere get it first: a value in the player's data or a march in
 * WorldMap.marchQueueList. The others receive all their data as arguments. OnMap and SendOut build
 * marches that began 200 before Now and end 500 after it, so 200 of 700 have passed when a screen
 * opens.
 */
namespace Crownmere;

/// <summary>The screens of armies before they leave and on their way.</summary>
sealed class ArmySamples : ISamples
{
    /// <summary>
    /// Builds a new dictionary on each read, but nothing opens or changes until an action is run.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["SelectArmyToMarchUI"] = static () =>
            UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4), 20000, "W"),
        ["TroopFormationUI"] = static () => UITroopFormation.Show(1, static _ => { }),
        ["SelectHeroToPlayUI"] = static () =>
        {
            // Written before the screen opens, so that its first drawing already finds hero H2
            // with this value.
            Player.UpdatePropertySet(new() { ["heroView.had.H2.march"] = 1 });
            UISelectHeroToPlay.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, null, static _ => { });
        },
        ["WorldScoutUI"] = static () => UIWorldScout.Show(JsonTree.Create("k", Lord.k, "x", Lord.x + 6, "y", Lord.y + 4, "tp", (int)MAP_TP.CITY,
            "distance", 6, "mapCityDetail", JsonTree.Create("lv", 12))),
        ["SpeedMarchUI"] = static () =>
        {
            // Must come first: the next line passes only the id "sample", which has to match the
            // marchId that SendOut puts in the queue.
            SendOut();
            UISpeedMarch.Show("sample");
        },
        ["ArmyMarchDetailUI"] = static () => UIArmyMarchDetail.Show(OnMap(Lord.uidk, Lord.lordName, "12")),
        ["ArmyMarchDetailUI foreign"] = static () => UIArmyMarchDetail.Show(OnMap("GU_2_523", "Wenna", "")),
        ["ArmySelectUI"] = static () => UIArmySelect.Show(
            [JsonTree.Create("tp", (int)MAP_TP.RES, "lv", 4, "info", JsonTree.Create("id", "2")), JsonTree.Create("tp", (int)MAP_TP.CITY, "lv", 17, "uN", "Valdemar", "gN", "OAK")],
            [OnMap(Lord.uidk, Lord.lordName, ""), OnMap("GU_2_523", "Wenna", "")]),
        ["MarchUseItemUI"] = static () =>
        {
            // As for the speed screen, the march has to be queued under "sample" before its id is
            // handed over.
            SendOut();
            UIMarchUseItem.Show("sample");
        },
    };

    /// <summary>A march as the map knows it.</summary>
    static JsonTree OnMap(string lord, string name, string emoji) => JsonTree.Create("id", lord, "tp", (int)MARCH_TP.MARCH_TP_MONSTER,
        "to", (int)MarchTo.MARCH_TO_OUT, "uid", lord, "name", name, "gName", "OAK", "startTime", Now - 200, "endTime", Now + 500,
        "endPosX", Lord.x + 4, "endPosY", Lord.y + 4, "emoji", emoji);

    /// <summary>A march on its way to a field.</summary>
    static void SendOut() => WorldMap.marchQueueList.Add(JsonTree.Create("marchId", "sample", "marchTp", (int)MARCH_TP.MARCH_TP_COLLECT,
        "marchTo", (int)MarchTo.MARCH_TO_OUT, "sTime", Now - 200, "eTime", Now + 500, "kid", Lord.k, "endPosX", Lord.x + 4, "endPosY", Lord.y + 4,
        "mapTp", (int)MAP_TP.RES, "mapInfoId", "2"));
}
