namespace Crownmere;

/// <summary>Finds the sounds, effects and models that a unit's skills may need, so that they can be loaded before the fight.</summary>
public sealed class PreloadController : XBattleSmartBehaviour
{
    /// <summary>Adds what one unit of a battle may need, before that unit exists.</summary>
    public static void GetPreLoadSkillFxResources(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, JsonTree data) =>
        throw new NotImplementedException();

    public static void GetSummonMonsterSkillFxResource(string summonID, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) =>
        throw new NotImplementedException();

    /// <summary>Adds what the skills of this unit may need.</summary>
    public void GetPreLoadSkillFxResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) => throw new NotImplementedException();

    public JsonTree? GetSkillProp(string skillID) => throw new NotImplementedException();
}

public static partial class GameObjectComponentEx
{
    public static PreloadController GetPreloadController(this GameObject go) => go.GetComponent<PreloadController>()!;
}
