namespace Crownmere;

/// <remarks>
/// The temples of the ancient realm: what they bring to those who hold them, the titles that go with them, and the store that takes the
/// merit won there.
/// </remarks>
public sealed partial class WorldController
{
    /// <summary>The title of the one who rules the realm.</summary>
    const int HolyTitle = 20;

    const string MilitaryStore = "ancientView.military_store";

    /// <summary>The merit that the player can spend.</summary>
    public int MilitaryScore
    {
        get => Player.GetInt("ancientView.EXPLOIT");
        set => Player.SetInt("ancientView.EXPLOIT", value, true);
    }

    /// <summary>How many pieces of each thing the player has bought for merit.</summary>
    public JsonTree GetMilitaryStoreData()
    {
        if (Player.GetSubJsonTree(MilitaryStore) is { } bought)
            return bought;
        Player.SetSubJsonTree(MilitaryStore, new(), false);
        return Player.GetSubJsonTree(MilitaryStore)!;
    }

    public void MilitaryStoreView(UIEventCallback? cb) => Ask("AncientAction.militaryStoreView", then: info =>
    {
        MilitaryScore = info.GetInt("EXPLOIT");
        Player.UpdatePropertySet(new() { [MilitaryStore] = info.GetSubJsonTree("military_store") ?? new() });
        cb?.Invoke(info);
    });

    public void BuyMilitaryStoreItem(string id, int num, UIEventCallback? cb) =>
        Ask("AncientAction.militaryStoreBuy", JsonTree.Create("id", id, "num", num), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            GetMilitaryStoreData().AddInt(id, num);
            var row = ConfigManager.GetRow("ancient_holy_store", id);
            MilitaryScore -= row.GetInt("cost_num") * num;
            // Whoever has bought the right to the title keeps it.
            if (row.GetInt("type") == 1)
                Lord.holyCanTransfer = false;
            cb?.Invoke(info);
        });

    /// <summary>What the store is, with the merit that victories bring.</summary>
    public static string MilitaryTip()
    {
        var rules = ConfigManager.rules;
        return Localization.Get("HolyWarRule", 1, rules.GetString("exploit_get.4"), 1, rules.GetString("exploit_get.5"),
            1, rules.GetString("exploit_get2.4"), 1, rules.GetString("exploit_get2.5"));
    }

    public static bool IsHoly() => Lord.holyTitleID == HolyTitle;

    /// <summary>Hands the player's title on to another lord.</summary>
    public static void TransferHoly(string targetUid, UIEventCallback? cb) =>
        Ask("AncientAction.transferHoly", JsonTree.Create("uid", targetUid), info =>
        {
            Lord.holyTitleID = 0;
            cb?.Invoke(info);
        });

    public static void AncientTitleViewData(UIEventCallback? cb) => Ask("AncientAction.ancientTitleView", then: cb);

    public static void SetAncientTitleId(int titleId, string uid, UIEventCallback? cb) =>
        Ask("AncientAction.setAncientTitle", JsonTree.Create("id", titleId, "uid", uid), cb);

    public static void CancleAncientTitleId(int titleId, UIEventCallback? cb) => // sic
        Ask("AncientAction.cancelAncientTitle", JsonTree.Create("id", titleId), cb);

    public static void SetHolyReward(int id, string uid, UIEventCallback? cb) =>
        Ask("AncientAction.setHolyReward", JsonTree.Create("id", id, "uid", uid), cb);

    public static void HolyRewardView(string k, UIEventCallback? cb) => Ask("AncientAction.holyRewardView", JsonTree.Create("k", k), cb);

    public static void HolyRankView(string wonderId, UIEventCallback? cb) =>
        Ask("RankingAction.wonderHoldUserRank", JsonTree.Create("id", wonderId), cb);

    public static void UnionRankView(string wonderId, UIEventCallback? cb) =>
        Ask("RankingAction.wonderHoldGroupRank", JsonTree.Create("id", wonderId), cb);

    public static void AncientExploitRank(int type, UIEventCallback? cb) =>
        Ask("RankingAction.ancientExploitRank", JsonTree.Create("type", type), cb);

    /// <summary>What a temple is to the player's alliance; -1 when it isn't one of theirs.</summary>
    public int TempleState(string wonder_id) => Temples(wonder_id).LastOrDefault()?.GetInt("status") ?? -1;

    /// <summary>Other than 0 when the temple has a reward for the player.</summary>
    public int TempleRewardState(string wonder_id) => Temples(wonder_id).LastOrDefault()?.GetInt("temple_reward_get") ?? 0;

    /// <summary>Takes a temple's reward.</summary>
    public void RewardTemple(string wonder_id, string index, UIEventCallback? cb) =>
        Ask("AncientAction.getTempleReward", JsonTree.Create("id", wonder_id, "index", index), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            foreach (var temple in Temples(wonder_id))
                temple["temple_reward_get"] = 0;
            cb?.Invoke(info);
        });

    List<JsonTree> Temples(string id) => Alliance.gid == "" || id == "" ? []
        : Player.GetSubJsonTreeList("group.wonder").FindAll(temple => temple.GetString("wonderId") == id);
}
