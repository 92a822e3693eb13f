/*
 * Lists the kingdoms that may merge with the player's own and lets a king send, withdraw, accept
 * or refuse offers. The state lives in CombineServiceController, whose members are read here by
 * bare name; the screen itself keeps just the current tab. OnShow picks a tab, OnTab notes it and
 * calls Refresh, which fills the rows through ShowRow. WireLetters then sets up the buttons for
 * asking, WireAnswers those for answering, and both send through KingdomMerger and read the state
 * again when the reply comes.
 */
using static Crownmere.CombineServiceController;

namespace Crownmere;

/// <summary>Where a king looks for a partner of his kingdom, asks others and answers them.</summary>
public sealed class UICombineService : XUI
{
    /// <summary>
    /// Names of tab objects, compared with the current tab's name. A row has a button called
    /// "btn_apply" too, which is another object.
    /// </summary>
    const string List = "btn_list", Answers = "btn_apply";

    string m_tab = "";

    public UICombineService() => (m_isNeedGoBack, m_modal) = (true, MODAL_TYPE.MODAL_WITH_DARK);

    public static void ShowUI() => UIMgr.instance.ShowUI("CombineServiceUI");

    public override void OnStart()
    {
        xWidget<UIToggleEx>("ToggleInfo").SetListener(OnTab);
        // Other kings answer after a while.
        RefreshOn("kingdom_merge_act");
        xButton("DetailBtn").SetListener(static _ =>
            UIRule.Show(-1, Localization.Get("wold_Combined_Servers_tesc"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        // Forgets the last tab, or OnTab would take a reopened list for no change and skip
        // Refresh.
        m_tab = "";
        xLabel(Answers + "/Label").SetTextKey(level == "B" ? "wold_Combined_Servers7" : "wold_Combined_Servers5");
        xWidget<UIToggleEx>("ToggleInfo").SetTab(List, true);
    }

    protected override void Refresh()
    {
        // A tab that is neither of the two shows the player's own kingdom.
        var isOwn = m_tab is not (List or Answers);
        xSubObject("KingdomListView").SetActive(!isOwn);
        xSubObject("ServerInfoView").SetActive(isOwn);
        var (left, clock) = (GetRemainSeconds, xWidget<XCountdown>("RemainTime"));
        // Refresh runs again on tab changes, events and answers, so the running clock stops before
        // the text is set or a new countdown starts. At its end the countdown calls Refresh, which
        // then finds less than a second left and writes that it has ended.
        clock.StopCountDown();
        if (left < 1)
            xLabel("RemainTime").SetTextKey("word_HasEnded");
        else
            clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, Refresh);
        if (!isOwn)
            ShowKingdoms(m_tab == Answers);
        xLabel("OwnPower").SetText(XUtil.ToFormatString(curSword, 1));
        xWidget<Sprite>("OwnGrade").SetSpriteName(curLevelSprite);
    }

    void OnTab()
    {
        if (xWidget<UIToggleEx>("ToggleInfo").currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        m_tab = tab;
        Refresh();
    }

    void ShowKingdoms(bool toAnswer)
    {
        // The list tab keeps all kingdoms, the answers tab those that HasAsked accepts. A missing
        // list counts as empty.
        var kingdoms = (kingdomList ?? []).FindAll(kingdom => !toAnswer || HasAsked(kingdom.GetString("kid")));
        xWidget<XList>("list").Fill(kingdoms, (row, kingdom) => ShowRow(row, kingdom, toAnswer));
        xWidget<EmptyState>("lab_no_des").Show(toAnswer && kingdoms.Count == 0);
        xLabel("lab_no_des/content/text").SetTextKey(level == "A" ? "wold_Combined_Servers6" : "wold_Combined_Servers8");
    }

    /// <summary>Kingdoms of grade B apply to those of grade A, and are invited by them.</summary>
    static bool HasAsked(string kid) => kid == confirm || level switch
    {
        "A" => isApplyed(kid) || isApplyedAgree(kid),
        "B" => isInvited(kid) || isInvitedAgree(kid),
        _ => true,
    };

    void ShowRow(GameObject row, JsonTree kingdom, bool toAnswer)
    {
        var (kid, king) = (kingdom.GetString("kid"), kingdom.GetTree("group_info"));
        row.Name = kid;
        // The name is written by a player, so it is escaped before it goes into marked-up text.
        // Kingdom 3 passes "#3" and its king's name to the text; one without a king's name shows
        // just its number, such as "#21".
        row.GetWidget<Label>("Kingdom").SetText(king.GetString("cu_name") is { Length: > 0 } name
            ? Localization.Get("word_ms_k", "#" + kid, Markup.Escape(name)) : "#" + kid);
        row.GetWidget<Label>("Power").SetText(XUtil.ToFormatString(kingdom.GetInt64("sword"), 1));
        row.GetWidget<Sprite>("Grade").SetSpriteName(levelSprite(kingdom.GetString("level")));
        var flag = king.GetString("country_code");
        // Without a country the flag is hidden, and no sprite name is built from an empty code.
        row.GetElement("Flag").SetActive(flag != "");
        if (flag != "")
            row.GetWidget<Sprite>("Flag").SetSpriteName("flag_" + flag);
        row.GetWidget<Label>("Language").SetText(AllianceCard.Language(king.GetString("lang")));
        // Off for both kinds of row; WireLetters may turn it on again.
        row.GetElement("Agreed").SetActive(false);
        row.GetElement("btn_kingdomlist").SetActive(!toAnswer);
        row.GetElement("btn_applylist").SetActive(toAnswer);
        if (toAnswer)
            WireAnswers(row, kid);
        else
            WireLetters(row, kid, king);
    }

    void WireLetters(GameObject row, string kid, JsonTree king)
    {
        OnKing(row, "btn_youjian", () =>
        {
            if (king.GetString("cuid") is { Length: > 0 } uid)
                Mails.OpenPersonEmail(uid, king.GetString("cu_name"), king.GetString("gSName"));
            else
                UIMgr.instance.ShowMessage("word_k_no_king");
        });
        // Either side may have agreed: the other kingdom to an invitation, or the own one to an
        // application.
        row.GetElement("Agreed").SetActive(isInvitedAgree(kid) || isApplyedAgree(kid));
        row.GetElement("btn_invate").SetActive(level == "A"); // sic
        row.GetElement("btn_apply").SetActive(level == "B");
        // Grade A invites and grade B applies, so the two look at opposite records. With another
        // grade both buttons stay hidden and nothing is wired.
        if (level == "A")
            Wire("btn_invate", static kid => isInvited(kid) || isInvitedAgree(kid), "word_Invitation", "wold_Combined_Servers2");
        else if (level == "B")
            Wire("btn_apply", static kid => isApplyed(kid) || isApplyedAgree(kid), "word_apply", "wold_Combined_Servers14");

        // Makes one button both send and withdraw an offer. hasAsked is a function and not a
        // value, so that label, request and message follow the state at that moment.
        void Wire(string button, Func<string, bool> hasAsked, string ask, string asked)
        {
            row.GetElement(button).SetPossible(confirm == "");
            ShowText();
            OnKing(row, button, () =>
            {
                // Read again at the press, since a partner may have been confirmed after the row
                // was filled.
                if (confirm != "")
                {
                    UIMgr.instance.ShowMessage(Localization.Get("word_al_match", confirm));
                    return;
                }
                // The same press asks or takes back: "cancel" if an offer stands, otherwise
                // "merge".
                KingdomMerger.RequestSetKingdomServerMerge(kid, hasAsked(kid) ? "cancel" : "merge", WhileOpen(_ =>
                {
                    // hasAsked now tells the state after the reply: true means that the offer
                    // stands, false that it was withdrawn. This relies on the controller's data
                    // being renewed before the callback runs.
                    ShowText();
                    UIMgr.instance.ShowMessage(hasAsked(kid) ? Localization.Get(asked, kid) : "cancelSucc");
                }));
            });

            void ShowText()
            {
                row.GetWidget<Button>(button).SetBack(hasAsked(kid));
                row.GetWidget<Label>(button + "/Label").SetTextKey(hasAsked(kid) ? "word_cancel" : ask);
            }
        }
    }

    void WireAnswers(GameObject row, string kid)
    {
        row.GetElement("btn_agree").SetPossible(!HasAgreed());
        // One button has two meanings: before agreement it refuses, afterwards it cancels. Its
        // press handler makes the same choice anew.
        row.GetWidget<Label>("btn_refuse/Label").SetTextKey(HasAgreed() ? "word_cancel" : "word_refuse");
        OnKing(row, "btn_agree", () =>
        {
            if (!HasAgreed())
                Send("agree");
        });
        OnKing(row, "btn_refuse", () => Send(HasAgreed() ? "cancel" : "refuse"));

        bool HasAgreed() => isApplyedAgree(kid) || isInvitedAgree(kid);

        // Refreshes the whole tab and not just this row, because an answer can change which
        // kingdoms belong in it.
        void Send(string type) => KingdomMerger.RequestSetKingdomServerMerge(kid, type, WhileOpen(_ => Refresh()));
    }

    /// <summary>Only the king speaks for his kingdom.</summary>
    static void OnKing(GameObject row, string button, Action then) => row.GetElement(button).SetListener(_ =>
    {
        // Checked at the press: other players see the same buttons but get a message instead.
        if (isKing)
            then();
        else
            UIMgr.instance.ShowMessage("wold_Combined_Servers1");
    });
}
