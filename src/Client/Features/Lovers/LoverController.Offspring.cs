namespace Crownmere;

/// <remarks>What the player asks of the server for his children.</remarks>
public sealed partial class LoverController
{
    const string MarriageUI = "LoverChildMarriageUI", WeddingUI = "ChildWeddingBlessingUI";

    public void RequestGiveChildName(string id, string cname, UIEventCallback? cb) =>
        AskMerged("OffspringAction.Naming", JsonTree.Create("OffspringId", id, "OffspringName", cname), cb);

    public void RequestAddChildNum() => AskMerged("OffspringAction.addBedNum", new());

    public void RequestCulture(string id) => AskMerged("OffspringAction.Train", Child(id));

    /// <param name="type">1 for those who grow, 2 for unmarried knights, 3 for the married ones.</param>
    public void RequestCultureAll(int type) => AskMerged("OffspringAction.TrainAll", JsonTree.Create("type", type));

    public void RequestRestore(string id, int num) =>
        AskMerged("OffspringAction.RecoverNum", JsonTree.Create("OffspringId", id, "item_num", num));

    /// <param name="children">Their ids, as JSON text.</param>
    public void RequestRestoreAll(string children) => AskMerged("OffspringAction.RecoverAll", JsonTree.Create("children", children));

    public void requestKnighted(string id, UIEventCallback cb) =>
        AskMerged("OffspringAction.Seal", Child(id), _ => cb(JsonTree.Create("id", id)));

    /// <summary>Proposes to all lords (type 0) or to the player's allies (1).</summary>
    public void RequestWholePropose(string id, string itemId, int type) =>
        AskMerged("OffspringAction.WholePropose", JsonTree.Create("OffspringId", id, "itemType", itemId, "type", type),
            _ => ShowWeddings());

    public void RequestProposeCancel(string id) => AskMerged("OffspringAction.ProposeCancel", Child(id));

    public void RequestWholeMarriageView(string id, int limit, int offset, int type, string search_soldier_type, string search_attr,
        UIEventCallback cb) => Ask("OffspringAction.WholeMarriageView", JsonTree.Create("OffspringId", id, "limit", limit, "offset", offset,
            "type", type, "search_soldier_type", search_soldier_type, "search_attr", search_attr), cb);

    public void RequestMarriageListView(UIEventCallback cb) => Ask("OffspringAction.MarriageList", new(), cb);

    /// <summary>Brings all children up to date, and shows the weddings that the player has missed.</summary>
    public void RequestChildList() =>
        AskMerged("OffspringAction.OffspringList", new(), static _ => UIMgr.instance.OnEvent(MarriageUI, "CheckWedding"));

    public void RequestMarriage(string mid, string fid, string itemID) => AskMerged("OffspringAction.Marriage",
        JsonTree.Create("myOffspringId", mid, "fOffspringId", fid, "itemType", itemID), _ => ShowWeddings());

    /// <param name="childIdList">Their ids with commas between them.</param>
    public void RequestCleanMarriageShow(string childIdList) =>
        AskMerged("OffspringAction.CleanMarriageShow", JsonTree.Create("OffspringIdList", childIdList));

    /// <summary>Opens a wedding, of the player's own children or of others.</summary>
    public static void RequestWeddingView(string id) => Ask("OffspringAction.weddingView", Child(id), UIChildWeddingBlessing.Show);

    /// <summary>Looks who has come to a wedding meanwhile, without a sign of waiting.</summary>
    public static void LookAtWedding(string id, UIEventCallback cb) => ZemBridge.instance.Request("OffspringAction.weddingView", Child(id),
        (_, _, _, info) => cb(info), showLoading: false);

    public void RequestDivorce(string id) => AskMerged("OffspringAction.divorce", Child(id));

    /// <param name="giftId">Which goal of the blessings, from 1.</param>
    public void RequestGetBlessingReward(string id, int giftId) =>
        Ask("OffspringAction.getBlessingReward", JsonTree.Create("OffspringId", id, "id", giftId), info =>
        {
            List<JsonTree> gains = [.. info.GetSubJsonTreeList("syncItem")];
            if (info.GetInt("EXP_L") is > 0 and var exp)
                gains.Add(JsonTree.Create("itemId", "EXP_L", "diff", exp));
            UITaskReward.ShowGetRewardsFlowToTopLeft(gains);
            if (info.GetSubJsonTree("OffspringInfo.CoupleInfo.w_g_t") is { } taken
                && GetChildInfo(info.GetString("OffspringInfo.OffspringId")) is { } child)
                child["w_g_t"] = taken;
            UIMgr.instance.OnEvent(WeddingUI, "UpdateView", info);
        });

    public static void RequestBlessing(string id) => Ask("OffspringAction.blessing", Child(id), static info =>
    {
        UIMgr.instance.OnEvent(WeddingUI, "Blessing", info);
        if (info.GetSubJsonTreeList("syncItem") is { Count: > 0 } gifts)
            UITaskReward.ShowGetRewardsFlowToTopLeft(gifts);
        else
            UIMgr.instance.ShowMessage("msg_code_1276");
    });

    /// <summary>Proposes a child to one lord.</summary>
    public void RequestPropose(string childId, string uid, string itemId) => AskMerged("OffspringAction.Propose",
        JsonTree.Create("OffspringId", childId, "fuidk", uid, "itemType", itemId),
        _ =>
        {
            UIMgr.instance.ShowMessage("word_suOperation");
            // The other lord may have asked too.
            ShowWeddings();
        });

    /// <summary>Says no to another lord's offer.</summary>
    public static void RequestCancelMarriage(string childId, UIEventCallback? cb) =>
        Ask("OffspringAction.MarriageReject", Child(childId), cb);

    /// <summary>Keeps whom a child wishes for.</summary>
    public static void SetProposeRule(string OffspringId, List<JsonTree?> rule_json, UIEventCallback? cb)
    {
        var rules = string.Join(',', rule_json.Select(static rule => rule?.ToString() ?? "null"));
        Ask("OffspringAction.setProposeRule", JsonTree.Create("OffspringId", OffspringId, "rule_json", $"[{rules}]"), cb);
    }

    public static void GetProposeRule(string OffspringId, UIEventCallback? cb) =>
        Ask("OffspringAction.getProposeRule", Child(OffspringId), cb);

    /// <summary>Shows the weddings that the player hasn't seen, if there are any.</summary>
    public void ShowWeddings()
    {
        if (GetNeedWeddingChildren() is { Count: > 0 } couples)
            UIChildWedding.Show(couples);
    }

    static JsonTree Child(string child) => JsonTree.Create("OffspringId", child);
}
