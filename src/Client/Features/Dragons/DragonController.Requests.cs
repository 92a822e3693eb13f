namespace Crownmere;

/// <remarks>What the player asks for his dragon and its skills. The dragon only changes by what the server answers.</remarks>
public sealed partial class DragonController
{
    public void RequestDragonMain() => Ask("DragonAction.trainView", null, info =>
    {
        Player.SetSubJsonTree(Body, info.GetSubJsonTree("d_a"), false);
        Player.SetSubJsonTree(Skills, info.GetSubJsonTree("sk"), false);
        CheckDragonRed();
        UIMgr.instance.ShowUI("DragonMainUI");
    });

    /// <summary>Feeds the dragon until it reaches a level; the server chooses the food as the screen has shown it.</summary>
    public void RequestDragonUpLv(int lv, Action? cb) =>
        AskForBody("updateDragon", JsonTree.Create("lv", lv), cb);

    public void RequestAddDragonExp(string item_id, int num, Action? cb) =>
        AskForBody("addDragonExp", JsonTree.Create("item_id", item_id, "num", num), cb);

    /// <param name="type">1 for a star, 2 for a quality.</param>
    public void RequestDragonUpStar(int type, Action? cb) => AskForBody("updateDragonStar", JsonTree.Create("type", type), cb);

    public void RequestDragonSkillUpLv(string skillId, string itemId, int num, UIEventCallback cb) =>
        Ask("DragonAction.updateDragonSkill", JsonTree.Create("sk_id", skillId, "item", itemId, "num", num), info =>
        {
            if (SkillInfo(skillId)?.GetInt("lv") < info.GetInt($"sk.{skillId}.lv"))
                UIMgr.instance.ShowMessage("updateSu");
            StoreSkills(info);
            cb(info);
        });

    public void RequestDragonSkillUpStar(string skillId) =>
        Ask("DragonAction.updateDragonSkillStar", JsonTree.Create("sk_id", skillId), info =>
        {
            UIMgr.instance.ShowMessage("word_RSS");
            StoreSkills(info);
        });

    public void RequestDragonResetSkillLv(string skillId, Action? cb) => AskForReset("resetDragonSkillLv", skillId, cb);

    public void RequestDragonResetSkillStar(string skillId, Action? cb) => AskForReset("resetDragonSkillStar", skillId, cb);

    void AskForBody(string action, JsonTree request, Action? cb) => Ask("DragonAction." + action, request, info =>
    {
        Player.SetSubJsonTree(Body, info.GetSubJsonTree("d_a"), true);
        StoreSkills(info);
        cb?.Invoke();
    });

    /// <summary>What a skill had cost comes back.</summary>
    void AskForReset(string action, string skillId, Action? cb) => Ask("DragonAction." + action, JsonTree.Create("sk_id", skillId), info =>
    {
        UIMgr.instance.ShowMessage("dragonResetOK");
        StoreSkills(info);
        ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        cb?.Invoke();
    });

    void StoreSkills(JsonTree info) => Player.SetSubJsonTree(Skills, info.GetSubJsonTree("sk"), true);
}
