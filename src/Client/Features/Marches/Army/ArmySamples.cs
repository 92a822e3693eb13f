/*
 * Maps the names of screens to actions that open them with made-up data. Each action runs only
 * when it is called, and sets up what its screen will look for before it opens it. Targets lie a
 * few fields from the lord's own place, and times count from Now, so that marches are always under
 * way. The screens about the player's own marches read WorldMap.marchQueueList, which SendOut
 * fills, while OnMap and Ally build trees that are handed over directly.
 */
namespace Crownmere;

/// <summary>The screens of armies before they leave and on their way.</summary>
sealed class ArmySamples : ISamples
{
    public string[] OnlyHere => ["AttackAlertUI"];

    /// <summary>
    /// Each access builds a new dictionary. A second word in a key, as in "SpeedMarchUI ally",
    /// tells variants of one screen apart; an entry with a key that is already there would silently
    /// replace the earlier one.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["SelectArmyToMarchUI"] = static () =>
            UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4), 20000, "W"),
        ["SelectArmyToMarchUI more"] = static () => UISelectArmyToMarch.ShowUnionBuildSupplyTroops(4000, JsonTree.Create("soldiers", 60,
            "heroes", new List<string> { "H2" }, "leads", true), JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4),
            static _ => { }),
        ["SelectArmyToMarchUI camp"] = static () =>
            UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_OCCUPY, JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4)),
        ["TroopFormationUI"] = static () => UITroopFormation.Show(1, static _ => { }),
        ["SelectHeroToPlayUI"] = static () =>
        {
            // This has to come before Show, so that the screen finds H2 with a march of 1. It
            // changes the player's own data, and no entry here sets it back.
            Player.UpdatePropertySet(new() { ["heroView.had.H2.march"] = 1 });
            UISelectHeroToPlay.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, null, static _ => { });
        },
        ["WorldScoutUI"] = static () =>
            UIWorldScout.Show(JsonTree.Create("k", Lord.k, "x", Lord.x + 6, "y", Lord.y + 4, "tp", (int)MAP_TP.CITY,
            "distance", 6, "mapCityDetail", JsonTree.Create("lv", 12))),
        ["WorldSupportAllyUI"] = static () => UIWorldSupportAlly.Show(JsonTree.Create("k", Lord.k, "x", Lord.x, "y", Lord.y)),
        ["TransportResourcesUI"] = static () => UITransportResources.Show(Ally()),
        ["SpeedMarchUI"] = static () =>
        {
            // The screen gets only the id "sample", so a march with that id must be in the queue
            // first.
            SendOut();
            UISpeedMarch.Show("sample");
        },
        ["SpeedMarchUI ally"] = static () => UISpeedMarch.Show(JsonTree.Create("marchId", "ally", "uid", "GU_2_523", "name", "Wenna",
            "SgName", "OAK", "startTime", Now - 200, "endTime", Now + 500), static () => { }),
        ["ArmyMarchDetailUI"] = static () => UIArmyMarchDetail.Show(OnMap(Lord.uidk, Lord.lordName, "12")),
        ["ArmyMarchDetailUI foreign"] = static () => UIArmyMarchDetail.Show(OnMap("GU_2_523", "Wenna", "")),
        ["ArmySelectUI"] = static () => UIArmySelect.Show(
            [JsonTree.Create("tp", (int)MAP_TP.RES, "lv", 4, "info", JsonTree.Create("id", "2")),
                JsonTree.Create("tp", (int)MAP_TP.CITY, "lv", 17, "uN", "Valdemar", "gN", "OAK")],
            [OnMap(Lord.uidk, Lord.lordName, ""), OnMap("GU_2_523", "Wenna", "")]),
        ["MarchInfoUI"] = static () => ShowMarches(static () =>
        {
            // Marches that the server told of are kept and shown; the made-up ones only fill an
            // empty queue.
            if (WorldMap.marchQueueList.Count == 0)
                SendOut();
        }),
        ["MarchInfoUI empty"] = static () => ShowMarches(static () => WorldMap.marchQueueList.Clear()),
        ["MarchDetailInfoUI"] = static () =>
        {
            SendOut();
            // SendOut adds "attack" last, so this shows the march against the city, the only one
            // with a "dstName". Another order of the calls there would change what is shown here.
            UIMarchDetailInfo.ShowUI(WorldMap.marchQueueList[^1]);
        },
        ["MarchEmojiUI"] = static () => UIMarchEmoji.Show("3", null),
        ["AttackAlertUI"] = static () => UIAttackAlert.Show(JsonTree.Create("time", Now + 60)),
        ["MarchUseItemUI"] = static () =>
        {
            // As with SpeedMarchUI, the screen knows the march only by its id.
            SendOut();
            UIMarchUseItem.Show("sample");
        },
    };

    /// <summary>A march as the map knows it.</summary>
    static JsonTree OnMap(string lord, string name, string emoji) => JsonTree.Create("id", lord, "tp", (int)MARCH_TP.MARCH_TP_MONSTER,
        "to", (int)MarchTo.MARCH_TO_OUT, "uid", lord, "name", name, "gName", "OAK", "startTime", Now - 200, "endTime", Now + 500,
        "endPosX", Lord.x + 4, "endPosY", Lord.y + 4, "emoji", emoji);

    /// <summary>
    /// The distance is given, not worked out from the place, so both have to be changed together.
    /// </summary>
    static JsonTree Ally() => JsonTree.Create("k", Lord.k, "x", Lord.x + 6, "y", Lord.y + 4, "distance", 6,
        "mapCityDetail", JsonTree.Create("name", "Berengar", "head", "H4", "guildOrder", 3));

    /// <summary>Opens the list of marches and changes it once the server has said who is out.</summary>
    static void ShowMarches(Action change)
    {
        // The listener is set before the screen opens, so that it can't miss an update which the
        // opening brings about. It hears one update only; later ones leave the queue as the server
        // tells it.
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", GlobalManager.instance, _ => change(), once: true);
        UIMarchInfo.ShowUI();
    }

    /// <summary>Some marches; the first one goes to a field.</summary>
    static void SendOut()
    {
        // The id "sample" is what SpeedMarchUI and MarchUseItemUI ask for. With 500 left and 200
        // gone by, this march has done 200 of 700.
        Add("sample", MARCH_TP.MARCH_TP_COLLECT, MarchTo.MARCH_TO_OUT, MAP_TP.RES, "2", 500);
        Add("hunt", MARCH_TP.MARCH_TP_MONSTER, MarchTo.MARCH_TO_BACK, MAP_TP.NPC, "1", 40);
        // Together the marches cover all three directions used here: out, back and staying at the
        // target.
        Add("camp", MARCH_TP.MARCH_TP_COLLECT, MarchTo.MARCH_TO_STAY, MAP_TP.RES, "4", 5000);
        Add("attack", MARCH_TP.MARCH_TP_ATK_PLAYER, MarchTo.MARCH_TO_OUT, MAP_TP.CITY, "", 90);

        // The keys differ from those of OnMap ("marchTp" for "tp", "sTime" for "startTime"), so
        // the two kinds of tree can't stand in for each other. Each army has 1200 + 640 + 90 =
        // 1930 soldiers and the first four heroes of the player, or fewer if he has fewer.
        static void Add(string id, MARCH_TP kind, MarchTo to, MAP_TP target, string info, int left) =>
            WorldMap.marchQueueList.Add(JsonTree.Create(
                "marchId", id, "marchTp", (int)kind, "marchTo", (int)to, "sTime", Now - 200, "eTime", Now + left, "kid", Lord.k, "lv", 3,
                "startPosX", Lord.x, "startPosY", Lord.y, "endPosX", Lord.x + 4, "endPosY", Lord.y + 4, "mapTp", (int)target,
                "mapInfoId", info,
                "dstName", target == MAP_TP.CITY ? "Valdemar" : "", "formation", JsonTree.Create(
                    "soldier", new List<JsonTree> { JsonTree.Create("k", "S3", "v", 1200), JsonTree.Create("k", "S12", "v", 640),
                        JsonTree.Create("k", "S22", "v", 90) },
                    "hero", Heroes.ownHero.GetKeys().Take(4).Select(static hero => JsonTree.Create("k", hero)).ToList())));
    }
}
