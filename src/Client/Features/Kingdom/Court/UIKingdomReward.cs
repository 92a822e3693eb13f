/*
 * Lists the gifts of a king or of the holy city's lord, with how many of each are left. Show and
 * ShowAncientRewards fetch the view and open the window through Open, and the flag isKingdomReward
 * then picks the table, the pictures and the requests. With isEdit a gift can be given to the lord
 * uid; without it a row leads to those who have had the gift. After giving, RefreshData fetches
 * the receivers again and redraws the list.
 */
namespace Crownmere;

/// <summary>The gifts of a king and of the lord of the holy city. Of each there are only so many.</summary>
public sealed class UIKingdomReward : XUI
{
    /// <param name="Type">The rows of the table that belong to it.</param>
    /// <param name="Name">What the names of the gifts are called before their numbers.</param>
    internal sealed record Family(string Table, int Type, string Name);

    internal static readonly Family OfKingdom = new("tolvar_kingdom_reward", 1, "salary_name_"),
        OfRealm = new("ancient_holy_reward", 2, "holy_reward_name_");

    /// <summary>
    /// Lists of receivers by the id of the gift. Null counts as nobody having had anything.
    /// </summary>
    JsonTree? data;
    bool isEdit, isKingdomReward;
    string uid = "";
    int k;

    public UIKingdomReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    Family Gifts => isKingdomReward ? OfKingdom : OfRealm;

    /// <param name="k">Whose gifts.</param>
    /// <param name="isEdit">Whether a lord shall have one.</param>
    /// <param name="uid">That lord.</param>
    public static void Show(int k, bool isEdit, string uid) => WorldController.GetKingdomRewardView(k,
        view => Open(view, k, isEdit, uid, "isKingdomReward"));

    /// <summary>Opens the gifts of the ancient realm's ruler.</summary>
    public static void ShowAncientRewards(int k, bool isEdit, string uid) =>
        WorldController.HolyRewardView($"{k}", view => Open(view, k, isEdit, uid, "isAncientReward"));

    public override void OnStart() => EndOn(LoseRule, "lord.titleId", "lord.ancientTitle");

    public override void OnShow(XEvent e)
    {
        data = e.ps.GetSubJsonTree("rewards");
        isEdit = e.ps.GetBool("isEdit");
        uid = e.ps.GetString("uid");
        k = e.ps.GetInt("k");
        isKingdomReward = e.ps.GetBool("isKingdomReward");
        UpdateRewards();
    }

    /// <summary>Whoever rules no more has nothing to give.</summary>
    void LoseRule()
    {
        // Only a page for giving closes; one that is just read stays open. Each family asks for
        // its own kind of rule.
        if (isEdit && !(isKingdomReward ? Lord.IsKing : WorldController.IsHoly()))
            CloseUI();
    }

    /// <summary>
    /// The family is passed as the name of a flag. OnShow reads only "isKingdomReward", so
    /// "isAncientReward" leaves that one unset and leads to OfRealm.
    /// </summary>
    static void Open(JsonTree view, int k, bool isEdit, string uid, string family) => UIMgr.instance.ShowUI("KingdomRewardUI",
        JsonTree.Create("rewards", view.GetSubJsonTree("rewards"), "isEdit", isEdit, "uid", uid, "k", k, family, true));

    void UpdateRewards() => xWidget<XList>("Rewards").Fill(
        ConfigManager.GetTable(Gifts.Table).Rows.Where(gift => gift.Row.GetInt("type") == Gifts.Type), ShowGift);

    void ShowGift(GameObject row, (string Id, JsonTree Row) gift)
    {
        var receivers = data?.GetSubJsonTreeList(gift.Id) ?? [];
        // What is left isn't sent but counted: of 5 gifts with 3 receivers, 2 are left.
        var left = gift.Row.GetInt("num") - receivers.Count;
        var hasIt = receivers.Exists(lord => lord.GetString("uid") == uid);
        row.Name = gift.Id;
        var icon = isKingdomReward ? "kingdom_reward_icon_" + gift.Id : gift.Row.GetString("icon");
        row.GetWidget<Sprite>("Icon").SetSpriteName(icon, 72, 72);
        row.GetWidget<Label>("Name").SetTextKey(Gifts.Name + gift.Id);
        row.GetWidget<Label>("Desc").SetTextKey(gift.Row.GetString("describe_key"));
        row.GetWidget<Label>("Info").SetText(Localization.Get("court_gift_left", left));
        // A gift without a "reward" opens an empty list.
        row.GetElement("RewardDetailBtn").SetListener(_ => UIKingdomRewardDetail.Show(gift.Row.GetSubJsonTree("reward") ?? new()));
        row.GetElement("playerBtn").LeadTo(isEdit ? null : () => ShowReceivers(gift.Id));
        row.GetElement("FuncBtn").LeadTo(isEdit ? () => Give(gift.Id, left) : null);
        // A lord can't have the same gift twice, however many are left.
        row.GetWidget<Button>("FuncBtn").IsEnabled = !hasIt && left != 0;
    }

    void ShowReceivers(string gift)
    {
        if (isKingdomReward)
            UIKingdomRewardNameList.Show($"{k}", gift);
        else
            UIKingdomRewardNameList.ShowAncientRewards($"{k}", gift);
    }

    void Give(string gift, int left)
    {
        // Stops a request for a gift that has run out.
        if (left < 1)
            return;
        // The ids of the table must be whole numbers, or this throws.
        var number = int.Parse(gift);
        var then = WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("clan_power35");
            RefreshData();
        });
        // Mind the order: the king's request takes the lord first, the other one the gift first.
        if (isKingdomReward)
            WorldController.GiveKingdomReward(uid, number, then);
        else
            WorldController.SetHolyReward(number, uid, then);
    }

    void RefreshData()
    {
        // Only the receivers are replaced. The lord, the kingdom and the mode stay as the window
        // was opened with them.
        var show = WhileOpen(view =>
        {
            data = view.GetSubJsonTree("rewards");
            UpdateRewards();
        });
        if (isKingdomReward)
            WorldController.GetKingdomRewardView(k, show);
        else
            WorldController.HolyRewardView($"{k}", show);
    }
}
