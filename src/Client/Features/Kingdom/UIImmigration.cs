/*
 * Shows what a move to another kingdom costs and whether marches, an alliance or soldiers awaiting
 * revival still hold the city back. Show gathers the kingdom's rules, the soldiers and, where
 * unlocked, a discount, one after another, and then opens the screen. Refresh turns them into
 * m_owned, m_needed and m_isFree, on which Go relies when the button is pressed. From there the
 * move goes on in MoveOnNewMap or MoveOnOldMap.
 */
namespace Crownmere;

/// <summary>Moves the player's city into another kingdom for good: what must be settled first, and what it costs.</summary>
public sealed partial class UIImmigration : XUI
{
    /// <summary>The player has settled what keeps a city where it is.</summary>
    bool m_isFree;

    /// <summary>
    /// Set together by Refresh. Move works out from them what is paid and what is left.
    /// </summary>
    int m_owned, m_needed;

    public UIImmigration() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string itemId => viewData!.GetString("itemId");

    /// <summary>There is more in the city than its storehouse hides. It comes along, but may be robbed on the way.</summary>
    static bool IsRich => PurseRules.Goods.Any(static good => City.SelfRes.GetInt64(good) > City.GetResLimit(good));

    /// <param name="msg">The item that pays for it ("itemId"), and where to: "k", "x" and "y".</param>
    public static void Show(JsonTree msg, UIEventCallback? cb = null) =>
        WorldMap.ReqChangeKidRuleInfo(msg.GetInt("k"), _ => Church.GetIcuSoldierInfo(_ =>
        {
            msg["cb"] = cb;
            // The full price, which stands unless GetImmigrantActivity brings another one.
            msg["discount"] = 1f;
            if (Features.CheckFeatureIsUnlock("IMGRANT_DISCOUNT"))
                ServerListController.GetImmigrantActivity(Lord.k, msg.GetInt("k"), event_ =>
                {
                    msg["discount"] = event_.GetFloat("discount", 1);
                    UIMgr.instance.ShowUI("ImmigrationUI", msg);
                });
            else
                UIMgr.instance.ShowUI("ImmigrationUI", msg);
        }));

    public override void OnStart()
    {
        xButton("btn").SetListener(_ => Go());
        RefreshOn("bagView.item_list", "user_info.score", "group");
        // The march row reads WorldMap.marchQueueList, so it has to follow this event besides the
        // data paths above.
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, RefreshSoon);
    }

    public override void OnClickScreen() => CloseUI();

    protected override void Refresh()
    {
        var discount = viewData!.GetFloat("discount", 1);
        (m_owned, m_needed) = (Bag.GetItemCount(itemId), MoveRules.Cost(itemId, Player.GetInt("ChangeKidRuleInfo.costItemNum"), discount));
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(itemId, m_owned);
        xLabel("ItemName").SetText(ZemItemController.GetItemName(itemId));
        xLabel("place").SetText(Localization.Get("Maincity_147", k, viewData.GetInt("x"), viewData.GetInt("y")));
        xLabel("need").SetText(Localization.Get("mail_function_363", HasEnough ? $"{m_needed}" : $"{Tints.Worse}{m_needed}[-]"));
        xSubObject("discount").SetActive(discount < 1);
        xLabel("discount")
            .SetText($"{Localization.Get("word_function_migrant2")} {XUtil.ToDiscount(discount)}");
        // Only a warning: the result doesn't enter m_isFree, and AskForGoods brings the matter up
        // again before the move.
        Check("res", IsRich, "Maincity_318", "Maincity_319");
        // The single | runs all three checks. With || a march under way would end the expression
        // early and leave the union and revival rows without their sign and text.
        m_isFree = !(Check("march", WorldMap.marchQueueList.Count > 0, "Maincity_320", "Maincity_321")
            | Check("union", Alliance.isJoinUnion, "impossible_immigrate_joined", "not_join_clan")
            | Check("revival", Church.soliderReviveList.Count > 0, "emergencyRoom_migrantza", "emergencyRoom_migrantzb"));
        xSubObject("btn").SetPossible(m_isFree);
        // The second text needs both: too few items, and nothing else that holds the city back.
        xLabel("btn/Label").SetTextKey(HasEnough || !m_isFree ? "word_use" : "DF_tips25");
    }

    /// <summary>
    /// A Novice item counts as enough at any number, even when m_owned is 0.
    /// </summary>
    bool HasEnough => itemId == MoveRules.Novice || m_owned >= m_needed;

    bool Check(string row, bool isWrong, string wrong, string right)
    {
        xWidget<Sprite>(row + "/sign").SetSpriteName(isWrong ? "icon_Alert@Copper" : "icon_Check@Leaf");
        xLabel(row + "/text").SetText($"{(isWrong ? Tints.Worse : Tints.Better)}{Localization.Get(isWrong ? wrong : right)}[-]");
        return isWrong;
    }

    void Go()
    {
        if (!m_isFree)
            return;
        if (HasEnough)
        {
            if (GlobalManager.IS_NEW_MAP)
                MoveOnNewMap();
            else
                MoveOnOldMap();
        }
        else if (itemId == MoveRules.ForEmpire)
            UIMgr.instance.ShowMessage("bidGetItem");
        else
            UIStoredValueNew.Show("transnational", "msg_chance_immigrant");
    }
}
