namespace Crownmere;

/// <summary>The screens of armies before they leave and on their way.</summary>
sealed class ArmySamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["SelectArmyToMarchUI"] = static () =>
            UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4), 20000, "W"),
        ["SelectHeroToPlayUI"] = static () =>
        {
            Player.UpdatePropertySet(new() { ["heroView.had.H2.march"] = 1 });
            UISelectHeroToPlay.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, null, static _ => { });
        },
        ["WorldScoutUI"] = static () => UIWorldScout.Show(JsonTree.Create("k", Lord.k, "x", Lord.x + 6, "y", Lord.y + 4, "tp", (int)MAP_TP.CITY,
            "distance", 6, "mapCityDetail", JsonTree.Create("lv", 12))),
        ["SpeedMarchUI"] = static () =>
        {
            SendOut();
            UISpeedMarch.Show("sample");
        },
        ["MarchUseItemUI"] = static () =>
        {
            SendOut();
            UIMarchUseItem.Show("sample");
        },
    };

    /// <summary>A march on its way to a field.</summary>
    static void SendOut() => WorldMap.marchQueueList.Add(JsonTree.Create("marchId", "sample", "marchTp", (int)MARCH_TP.MARCH_TP_COLLECT,
        "marchTo", (int)MarchTo.MARCH_TO_OUT, "sTime", Now - 200, "eTime", Now + 500, "kid", Lord.k, "endPosX", Lord.x + 4, "endPosY", Lord.y + 4,
        "mapTp", (int)MAP_TP.RES, "mapInfoId", "2"));
}
