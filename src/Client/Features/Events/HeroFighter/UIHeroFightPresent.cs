/*
 * Lets the player pick a friend and send him a copy of one card, as often as the copies allow.
 * Show loads the friends before it opens the screen, since OnShow fills the list straight from
 * Friends. The number of copies comes in as a parameter and is kept in m_cardNum, which each
 * answer to Send renews.
 */
namespace Crownmere;

/// <summary>The player's friends, each of whom he can give a copy of a hero's card.</summary>
public sealed class UIHeroFightPresent : XUI
{
    string m_cardId = "";
    int m_cardNum;
    UIEventCallback? m_cb;

    public UIHeroFightPresent() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cardNum">How many the player has.</param>
    /// <param name="cb">Runs after each gift.</param>
    public static void Show(string cardId, int cardNum, UIEventCallback? cb) => Friends.GetFriendList(_ =>
        UIMgr.instance.ShowUI("HeroFightPresentUI", JsonTree.Create("cardId", cardId, "cardNum", cardNum, "cb", cb)));

    public override void OnShow(XEvent e)
    {
        m_cardId = e.ps.GetString("cardId");
        m_cardNum = e.ps.GetInt("cardNum");
        m_cb = e.ps.GetUIEventCallback("cb");
        xLabel("firendCount").SetText($"{Localization.Get("word_FriendNum")} {Friends.FriendCount}/{Friends.MaxFriendCount}"); // sic
        ShowCard();
        xWidget<XList>("xList").Fill(Friends.FriendList, (row, friend) =>
        {
            UIFriendList.ShowLord(row, friend);
            var online = XUtil.GetOnlineDesc(friend.GetInt("online") == 1, friend.GetInt("last_login_time"), true);
            row.GetWidget<Label>("online").SetText(online);
            // Each button keeps its own friend, while the card and its number are read from the
            // fields at the time of the click.
            row.GetWidget<Button>("sendBtn").SetListener(_ => Send(friend.GetString("uidk")));
        });
        xWidget<EmptyState>("no_friends").Show(Friends.FriendCount == 0);
    }

    void ShowCard() => xLabel("card").SetText(Localization.Get("fighter_copies",
        Localization.Get(ConfigManager.GetRow(ActivityController.HeroCards, m_cardId).GetString("name")), m_cardNum));

    void Send(string friend)
    {
        // Checked against the number from the last answer, so several gifts in a row stop as soon
        // as fewer than CardRules.Spare copies are left.
        if (m_cardNum < CardRules.Spare)
        {
            UIMgr.instance.ShowMessage("Maincity_135");
            return;
        }
        ActivityController.SendHeroFighter(friend, m_cardId, 0, WhileOpen(reply =>
        {
            // Taken from the answer before anything else, as the label, the caller's callback and
            // the check of the next gift use it.
            m_cardNum = reply.GetInt("card." + m_cardId);
            ShowCard();
            m_cb?.Invoke(JsonTree.Create("cardNum", m_cardNum, "cardId", m_cardId, "card", reply.GetSubJsonTree("card")));
            UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
            UIMgr.instance.ShowMessage(reply.GetInt("state") == 1 ? "DF_tips12" : "Maincity_135");
        }), 0);
    }
}
