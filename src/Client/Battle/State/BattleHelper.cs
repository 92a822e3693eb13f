namespace Crownmere;

/// <summary>Turns what the server, the player and the tables say into the data of the two sides of a battle.</summary>
public static class BattleHelper
{
    public static JsonTree GetPlayerData(int camp, JsonTree data, int teamID) => throw new NotImplementedException();

    public static JsonTree InitPkData(JsonTree data) => data;

    public static JsonTree InitAiyingPKData(JsonTree data, JsonTree tData) => throw new NotImplementedException();

    public static JsonTree InitMainlinePlayerPkData(JsonTree levelInfo, JsonTree team, JsonTree guardHeroEffects) =>
        throw new NotImplementedException();

    public static JsonTree InitMainlineAplayerPkData(JsonTree playerData, string levelID, JsonTree heros) => throw new NotImplementedException();

    public static JsonTree? InitLevelPkData(JsonTree levelCfg, int lordLv) => throw new NotImplementedException();
}
