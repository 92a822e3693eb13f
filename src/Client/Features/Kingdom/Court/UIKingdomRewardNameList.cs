/*
 * Lists the lords who have had one gift, with their faces and alliances. Both ways in fetch all
 * gifts of their family, and Open passes them on with the gift's id and a flag for the family.
 * OnShow then picks out the one list it needs.
 */
namespace Crownmere;

/// <summary>Who has had one of a ruler's gifts.</summary>
public sealed class UIKingdomRewardNameList : XUI
{
    const int LeastHeight = 240;

    public UIKingdomRewardNameList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">The gift.</param>
    public static void Show(string k, string type) => WorldController.GetKingdomRewardView(int.Parse(k),
        view => Open(view, type, "isKingdomReward"));

    /// <summary>Shows who has had a gift of the ancient realm's ruler.</summary>
    public static void ShowAncientRewards(string k, string type) => WorldController.HolyRewardView(k,
        view => Open(view, type, "isAncientReward"));

    public override void OnShow(XEvent e)
    {
        var type = e.ps.GetString("type");
        // Only the king's flag is read; without it the gift belongs to the realm. The family
        // matters just for the name of the gift.
        var gifts = e.ps.GetBool("isKingdomReward") ? UIKingdomReward.OfKingdom : UIKingdomReward.OfRealm;
        // A gift that nobody has had may lack a list, which then counts as empty and brings up
        // "nobody".
        var receivers = e.ps.GetSubJsonTree("rewards")?.GetSubJsonTreeList(type) ?? [];
        xLabel("RewardName").SetTextKey(gifts.Name + type);
        xWidget<XList>("list").Fill(receivers, static (row, lord) =>
        {
            Ruler.ShowFace(row.GetWidget<XLordHeadIcon>("LordHeadNew"), lord);
            row.GetWidget<Label>("playerName").SetText(Markup.Escape(lord.GetString("name")));
            // A lord whose "gSName" is missing or empty gets the text "Maincity_292" in place of
            // an alliance.
            row.GetWidget<Label>("guildInfo").SetText(Localization.Get("teleport_function_38",
                lord.GetString("gSName") is { Length: > 0 } tag
                ? XPlayerName.WithTag(tag, lord.GetString("gName")) : Localization.Get("Maincity_292")));
        });
        xWidget<EmptyState>("nobody").Show(receivers.Count == 0);
        // The list must be filled by now, since its height decides the size of the frame.
        topFrame!.FitTo(xWidget<ScrollView>("list"), xWidget<XList>("list").GetComponent<Widget>()!.Height, LeastHeight);
    }

    static void Open(JsonTree view, string type, string family) =>
        UIMgr.instance.ShowUI("KingdomRewardNameListUI",
            JsonTree.Create("type", type, "rewards", view.GetSubJsonTree("rewards"), family, true));
}
