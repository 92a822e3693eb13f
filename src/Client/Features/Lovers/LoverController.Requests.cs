namespace Crownmere;

/// <remarks>What the player asks of the server for his lovers.</remarks>
public sealed partial class LoverController
{
    public void AddLuck(int num) => AskMerged("LadyAction.FindAddLucky", JsonTree.Create("item_id", LUCK_NUM_ITEM, "item_num", num),
        static _ => UIMgr.instance.ShowMessage("word_suOperation"));

    public void AddFind(int item_num) => AskMerged("LadyAction.FindRecoverTimes", Items(FIND_NUM_ITEM, item_num));

    public void AddCall(int item_num) => AskMerged("LadyAction.CallRecoverTimes", Items(LOVE_DAN, item_num));

    public void RequestGive(string loverId, string itemId, int num) =>
        AskMerged("LadyAction.Give", JsonTree.Create("id", loverId, "item_id", itemId, "item_num", num));

    /// <summary>Trains a skill by some steps.</summary>
    public void RequestSkillAdd(string loverId, string skillId, int num) =>
        AskMerged("LadyAction.SkillAddCulture", JsonTree.Create("id", loverId, "skill_id", skillId, "num", num),
            static _ => UIMgr.instance.ShowMessage("lover_42"));

    public void RequestSkillLvUp(string loverId, string skillId) =>
        AskMerged("LadyAction.SkillUp", JsonTree.Create("id", loverId, "skill_id", skillId),
            static _ => UIMgr.instance.ShowMessage("lover_45"));

    /// <summary>Lets her forget a skill, once, and gives back what it cost.</summary>
    public void RequestResetSkill(string loverId, string skillId, UIEventCallback? cb = null) =>
        AskMerged("LadyAction.resetSkill", JsonTree.Create("id", loverId, "skill_id", skillId), cb);

    public void RequestChangeDress(string loverId, string dressId) =>
        AskMerged("LadyAction.UpdateSuit", JsonTree.Create("girlId", loverId, "suitId", dressId),
            static _ => UIMgr.instance.OnEvent("LoverDressUI", nameof(XUI.CloseUI)));

    /// <summary>The player has seen her new dresses.</summary>
    public void RequestClearDressRed(string loverId) => AskMerged("LadyAction.clearNewSuitCount", JsonTree.Create("girlId", loverId));

    /// <summary>Shows a lady as a gentleman, or him as a lady.</summary>
    public void RequestChangeSex(string loverId, UIEventCallback? cb) =>
        AskMerged("LadyAction.changeSex", JsonTree.Create("id", loverId), cb);

    /// <summary>Asks who has joined the lord since he last looked. He marries one after the other.</summary>
    public void RequestCheckNewLady(UIEventCallback? cb) => Ask("LadyAction.checkNewLady", new(), info =>
    {
        UpdateLoverViewInfo(info);
        UISearchLoverPlot.Marry(info.GetStringList("newLady"));
        cb?.Invoke(info);
    });

    /// <summary>Tells that a wedding is over. Until then it waits for the lord.</summary>
    public static void TellWedding(string loverId) => ZemBridge.Quietly(() =>
        Ask("LadyAction.checkNewLady", JsonTree.Create("seen", loverId), static _ => { }));

    /// <summary>Puts a lover into a hero's care.</summary>
    public void SetGuardHero(string girlid, string heroid, UIEventCallback? cb) =>
        Ask("LadyAction.setGuardHero", JsonTree.Create("girlid", girlid, "heroid", heroid), info =>
        {
            if (GetGirlInfo(girlid) is { } lover)
            {
                (lover["GuardHeroID"], lover["D4"]) = (heroid, info.GetInt("D4"));
                Player.UpdatePropertySet(new() { ["ladyInfo.PYList." + girlid] = lover });
            }
            cb?.Invoke(info);
        });

    /// <summary>Wins a lover for the tokens of hers that the player has gathered.</summary>
    public static void AddGirlDebris(string girlId, UIEventCallback? cb) =>
        Ask("LadyAction.addGirlDebris", JsonTree.Create("girlId", girlId), info => cb?.Invoke(info));

    static JsonTree Items(string item, int count) =>
        count > 0 ? JsonTree.Create("item_id", item, "item_num", count) : JsonTree.Create("item_id", item);

    void AskMerged(string action, JsonTree request, UIEventCallback? then = null) => Ask(action, request, info =>
    {
        UpdateInfo(info);
        then?.Invoke(info);
    });
}
