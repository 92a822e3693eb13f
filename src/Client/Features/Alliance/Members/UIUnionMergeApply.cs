/*
 * Shows two alliances side by side and sends or withdraws an offer to merge them. mergeViewInfo
 * holds both sides and, while an offer stands, its terms under "apply_data"; that entry alone
 * decides what can be done. Apply adds it and Withdraw removes it once the request is answered,
 * and each then calls Refresh to swap the buttons and lock or free the tabs.
 */
namespace Crownmere;

/// <summary>
/// Offers another alliance to become one: both side by side, and the choice of who shall lead and whose name shall stay. An offer that was
/// made can be taken back.
/// </summary>
public sealed class UIUnionMergeApply : XUI
{
    /// <summary>
    /// Own and Other are keys in mergeViewInfo and also the names of the tabs, so a tab's name can
    /// be used directly as a path. Renaming one means renaming both.
    /// </summary>
    const string Own = "apply", Other = "receive", Offer = "apply_data";

    JsonTree mergeViewInfo = new();

    public UIUnionMergeApply() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// A missing entry and an empty one both count as no offer.
    /// </summary>
    bool IsOffered => mergeViewInfo.GetSubJsonTree(Offer) is { Count: > 0 };

    string OtherId => mergeViewInfo.GetString("receive.gid");

    /// <param name="mergeViewInfo">Both alliances, "apply" and "receive", and the offer if there is one.</param>
    public static void Show(JsonTree mergeViewInfo) =>
        UIMgr.instance.ShowUI("UnionMergeApplyUI", JsonTree.Create("mergeViewInfo", mergeViewInfo));

    public override void OnStart()
    {
        xButton("DetailBtn").SetTip(static () => UIRule.Show(0, Localization.Get("desc_rule_combine"), "word_ruleDescription"));
        xButton("btnApply").SetListener(_ => Apply());
        xButton("btnCancle").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox( // sic
            Localization.Get("msg_cancel_02", XMergerSide.NameOf(mergeViewInfo.GetSubJsonTree(Other), "g_name")), Withdraw));
    }

    public override void OnShow(XEvent e)
    {
        mergeViewInfo = e.ps.GetSubJsonTree("mergeViewInfo")!;
        xWidget<XMergerSide>(Own).Show(mergeViewInfo.GetSubJsonTree(Own), "combine_appli_04");
        xWidget<XMergerSide>(Other).Show(mergeViewInfo.GetSubJsonTree(Other), "combine_appli_05");
        xWidget<PriceTag>("btnApply").Show("D", ConfigManager.rules.GetInt("merge_cost"));
        Offered("ContainerUnionLeader", "uidk", "cu_name");
        Offered("ContainerUnionData", "gid", "g_name");
        // Comes after both Offered calls, because with an offer standing it locks the tabs by what
        // is chosen now.
        Refresh();
    }

    protected override void Refresh()
    {
        xSubObject("btnApply").SetActive(!IsOffered);
        xSubObject("btnCancle").SetActive(IsOffered);
        // Without an offer both sides can be chosen. With one, only the chosen side stays enabled:
        // if "receive" is chosen, "apply" is locked.
        foreach (var choice in (string[])["ContainerUnionLeader", "ContainerUnionData"])
            foreach (var side in (string[])[Own, Other])
                xWidget<UIToggleEx>(choice).SetTabEnable(side, !IsOffered || Chosen(choice) == side);
    }

    /// <summary>Names both sides of a choice, and chooses what was offered before.</summary>
    void Offered(string choice, string key, string name)
    {
        foreach (var side in (string[])[Own, Other])
            xLabel($"{choice}/{side}/Label").SetText(XMergerSide.NameOf(mergeViewInfo.GetSubJsonTree(side), name));
        // The other side is chosen only if a standing offer names its leader or alliance; with no
        // offer the choice starts at the player's own side.
        var isOther = IsOffered && mergeViewInfo.GetString($"{Offer}.{key}") == mergeViewInfo.GetString($"{Other}.{key}");
        xWidget<UIToggleEx>(choice).SetTab(isOther ? Other : Own, false);
    }

    string Chosen(string choice) => xWidget<UIToggleEx>(choice).currentTab?.gameObject.Name ?? Own;

    void Apply()
    {
        // The leader and the alliance are chosen apart, so one may come from each side:
        // "receive.uidk" together with "apply.gid", for example.
        var leader = mergeViewInfo.GetString(Chosen("ContainerUnionLeader") + ".uidk");
        var union = mergeViewInfo.GetString(Chosen("ContainerUnionData") + ".gid");
        Alliance.RequestMergeUnion(OtherId, leader, union, WhileOpen(_ =>
        {
            // Keeps the terms just sent, so that IsOffered turns true without loading the data
            // again and Withdraw can name them.
            mergeViewInfo[Offer] = JsonTree.Create("uidk", leader, "gid", union);
            Refresh();
        }));
    }

    void Withdraw()
    {
        // The terms come from the stored offer and not from the tabs, so what is withdrawn is what
        // was offered.
        var offer = mergeViewInfo.GetTree(Offer);
        Alliance.CancleMergeUnion(OtherId, MergerRules.Terms(offer.GetString("uidk"), offer.GetString("gid")), WhileOpen(_ =>
        {
            mergeViewInfo.Remove(Offer);
            Refresh();
        }));
    }
}
