/*
 * Runs the exchange page and the ranking page of the screen. StartExchange and StartRanking wire
 * the buttons and tabs once, and from then on the tabs' listeners fill the lists. The exchange
 * turns on the chosen card's id: a click in the list sets it, and both asking and giving check it
 * through WhyNot before they go on. The ranking page has two layers of tabs, ranking or rewards
 * and kingdom or world, and a change in either ends in ClickPaiHangBangToggle, which asks the
 * server for lords or reads the prizes from the tables.
 */
namespace Crownmere;

/// <remarks>Cards that lords give each other, and who has the most.</remarks>
public sealed partial class UIHeroFight
{
    /// <summary>The card that the player has chosen; "" for none.</summary>
    string m_jiaoHuan_card_id = "";

    /// <summary>Whose ranking was looked at last.</summary>
    string m_serverTabs_index = "Local";

    /// <summary>
    /// Tab "2" holds the rewards; with another tab, or none chosen, it counts as the ranking.
    /// </summary>
    bool IsRanking => xWidget<UIToggleEx>("PaiHangBangToggle").currentTab?.gameObject.Name != "2";

    void StartExchange()
    {
        // Another star shows other cards, so the choice is dropped here. A mere refresh calls
        // UpdateJiaoHuanCardList directly and keeps it.
        xWidget<UIToggleEx>("JiaoHuangToggle").SetListener(() =>
        {
            m_jiaoHuan_card_id = "";
            UpdateJiaoHuanCardList();
        });
        xButton("suoyaoBtn").SetListener(_ => AskForCard());
        xButton("zengsongBtn").SetListener(_ => GiveCard());
        xButton("jiluBtn").SetListener(static _ => UIHeroFightGetRecord.Show());
    }

    void UpdateJiaoHuanCardList()
    {
        var section = xSubObject("JiaoHuan_box").GetElement("section");
        // The tab's name is the star itself and must be a number, as it is parsed below.
        var star = xWidget<UIToggleEx>("JiaoHuangToggle").currentTab?.gameObject.Name ?? "1";
        UpdateCardBook(section, int.Parse(star), id =>
        {
            m_jiaoHuan_card_id = id;
            Mark();
        });
        Mark();

        // Compares with the names that UpdateCardBook gives the cards, so the two must agree on
        // "Card_" and the id. With no choice the name is just "Card_", which fits no card, and all
        // marks go off.
        void Mark()
        {
            foreach (var card in section.GetWidget<XList>("tuce_list"))
                card.gameObject.GetElement("select").SetActive(card.gameObject.Name == "Card_" + m_jiaoHuan_card_id);
        }
    }

    /// <summary>Why a card can't change hands now, as a text key.</summary>
    string? WhyNot() => m_jiaoHuan_card_id == "" ? "chooseCard"
        : !ActivityController.CheckHeroFightIsOpenByEndTime() ? "activity_alreadyEnd" : null;

    /// <summary>Asks all lords of the kingdom in the chat.</summary>
    void AskForCard()
    {
        var id = m_jiaoHuan_card_id;
        // WhyNot comes first, so a missing choice or an ended event is named before the copies are
        // looked at. Only a card of which the player has no copy can be asked for.
        if ((WhyNot() ?? (ActivityController.CardsOf(id) > 0 ? "msg_code_1203" : null)) is { } reason)
        {
            UIMgr.instance.ShowMessage(reason);
            return;
        }
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("wantThisKard"), () =>
        {
            // When SendChat returns false, the player stays on this page; otherwise the chat opens
            // on the channel that the wish went to.
            if (!Chat.SendChat(ChatType.World, "", JsonTree.Create("chatType", ChatCard.HeroWish, "type", CardRules.Wish, "id", id, "uidk",
                Lord.uidk, "titleKey", Localization.Get("system_notice75", Localization.Get(Cards.GetString(id + ".name")))).ToString()))
                return;
            Chat.chat_channel = ChatType.World;
            UIChat.Show("");
        });
    }

    void GiveCard()
    {
        var id = m_jiaoHuan_card_id;
        // The player must have at least CardRules.Spare copies, the same bound that
        // UIHeroFightPresent checks again before each gift.
        if ((WhyNot() ?? (ActivityController.CardsOf(id) < CardRules.Spare ? "Maincity_135" : null)) is { } reason)
            UIMgr.instance.ShowMessage(reason);
        else
            UIHeroFightPresent.Show(id, ActivityController.CardsOf(id), null);
    }

    void StartRanking()
    {
        var scopes = xWidget<UIToggleEx>("ServerTabs");
        // Doesn't fill anything itself: setting the scope's tab again runs the listener below,
        // which does. So the scope chosen last also holds after a change between ranking and
        // rewards.
        xWidget<UIToggleEx>("PaiHangBangToggle").SetListener(() => scopes.SetTab(m_serverTabs_index, true));
        scopes.SetListener(() =>
        {
            m_serverTabs_index = scopes.currentTab?.gameObject.Name ?? m_serverTabs_index;
            ClickPaiHangBangToggle();
        });
    }

    void ClickPaiHangBangToggle()
    {
        var isWorld = m_serverTabs_index == "World";
        if (IsRanking)
        {
            // The server takes 1 for the world and 0 for the kingdom, whereas the prize table
            // further down has the rows "2" and "1" for them.
            AskAnew(show => ActivityController.RankHeroFighter(isWorld ? 1 : 0, show), reply =>
            {
                // The player may look at the rewards by now.
                if (IsRanking)
                    UpdatePaiHangBangList(reply?.GetSubJsonTreeList("rank_list"));
            });
            return;
        }
        ShowRankingView(false);
        var list = xWidget<XList>("RewardList");
        list.Fill(ConfigManager.GetRow("hero_fighter_rank", isWorld ? "2" : "1").Values.OfType<JsonTree>(),
            static (row, tier) => RewardRow.ShowPrize(row, tier.GetInt("rank_min"), tier.GetInt("rank_max"),
                tier.GetSubJsonTree("reward")));
        list.Layout(false);
    }

    void ShowRankingView(bool isRanking)
    {
        xSubObject("RankingView").SetActive(isRanking);
        xSubObject("RewardView").SetActive(!isRanking);
    }

    /// <param name="known">Null as long as the server hasn't answered.</param>
    internal void UpdatePaiHangBangList(List<JsonTree>? known)
    {
        var lords = known ?? [];
        ShowRankingView(true);
        var list = xWidget<XScrollList>("RankingList");
        // The callback holds on to the lords of this call, so it must be set anew before Resize;
        // otherwise rows would be filled from an earlier list.
        list.SetUpdateItemCallback((i, row, isPlaceholder) =>
        {
            // A placeholder stands for no lord, so there is nothing to look up at its index.
            if (isPlaceholder)
                return;
            row.GetComponent<XRankBoxLord>()!.SetRank(lords[i], lords[i].GetInt64("num"));
            var time = lords[i].GetInt("time");
            var since = row.GetWidget<Label>("coundDown"); // sic
            since.SetText(XCountdown.GetTimeString(XCountdown.MODE.D_H_M_S, time));
            since.gameObject.SetActive(time > 0);
            since.SetTip(static () => UITip.ShowTextTip(Localization.Get("fighter_since")));
        });
        list.Resize(lords.Count);
        // Three cases: null while the answer is awaited, true for an answer without lords, false
        // when there are some.
        xWidget<EmptyState>("nobody").Show(known is null ? null : lords.Count == 0);
    }
}
