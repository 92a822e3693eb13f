/*
 * Shows the player's knights, unmarried or married, with the training, marriage and wedding
 * actions open to the chosen one. The tabs drive it: ChangeKind sets childType and calls Refresh
 * for tab1 and tab2, while tab3 and tab4 open other screens and m_tab remembers where to return.
 * UpdateList fills the strip for childType and m_select_sex, Choose stores the choice, and
 * UpdateSelected draws the figure or couple and then the buttons through ShowWays. The buttons act
 * on selectId, which UpdateSelected sets. When a proposal or a wedding runs out, the server is
 * asked for the list again.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>The lord's grown children, who are knights: they learn on, and look for somebody to marry.</summary>
public sealed class UILoverChildMarriage : ChildScreen
{
    const int Unmarried = 1, Married = 2, Both = 0, Boys = 1, Girls = 2, Aside = 100, ToPartner = 20;
    const string Grey = Tints.Quiet, Statistics = "LoverChildStatUI";

    int childType = Unmarried, m_select_sex = Both;
    /// <summary>
    /// Name of the last chosen tab among tab1 and tab2, empty until ChangeKind has run.
    /// </summary>
    string m_tab = "";
    /// <summary>
    /// End time of the wedding for which a delayed request has been set up.
    /// </summary>
    int m_weddingEnd;

    /// <summary>
    /// Gives 2 for unmarried knights and 3 for married ones.
    /// </summary>
    protected override int TrainingKind => childType + 1;

    protected override string Rules => Localization.Get("marry_desc", LoverController.SpouseLimit);

    UIToggleEx Tabs => xWidget<UIToggleEx>("tab");

    public static void Show() => UIMgr.instance.ShowUI("LoverChildMarriageUI");

    public override void OnStart()
    {
        base.OnStart();
        Player.SetPropertyChangeEventListener(LoverController.Offers, this, _ => ShowPoints());
        Tabs.SetListener(ChangeKind);
        xButton("CancelBtn").SetListener(_ =>
            UIMgr.instance.ShowOKCancelMessageBox("marriage_18", () => Lovers.RequestProposeCancel(selectId)));
        xButton("ProposeBtn").SetListener(_ => UILoverChildSelectMarriage.Show(selectId));
        xButton("ProposeListBtn").SetListener(_ => UILoverChildProposeList.Show(selectId));
        xButton("WeddingBtn").SetListener(_ => LoverController.RequestWeddingView(selectId));
        xButton("DivorceBtn").SetListener(_ =>
            UIMgr.instance.ShowOKCancelCloseMessageBox("child_divorce_Tips1", () => Lovers.RequestDivorce(selectId)));
        // One of the two always shows.
        xButton("SeletBoysBtn").SetListener(_ => Filter(m_select_sex switch { Both => Girls, Girls => Both, _ => m_select_sex }));
        xButton("SeletGirlsBtn").SetListener(_ => Filter(m_select_sex switch { Both => Boys, Boys => Both, _ => m_select_sex }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Cleared so that no tab from the last showing is returned to; ChangeKind sets it again.
        m_tab = "";
        Tabs.SetTab("tab1", true);
        Lovers.RequestChildList();
        if (Lovers.GetKnightChilds(0, m_select_sex).Count > 0)
            Greet("sound_WH_3");
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        UIMgr.instance.CloseUI(Statistics);
    }

    /// <summary>Shows the weddings that took place while the player was away.</summary>
    public void CheckWedding() => Lovers.ShowWeddings();

    /// <summary>Says in which tabs something waits.</summary>
    public void ShowPoints()
    {
        foreach (var (tab, isRed) in (ReadOnlySpan<(string, bool)>)
            [("tab1", Lovers.KnightRed(Unmarried)), ("tab2", Lovers.KnightRed(Married)),
                ("tab3", Mails.GetMailRedNumByType(MAIL_RED_TYPE.MARRIAGE_OFFER) > 0)])
            xSubObject(tab + "/point").SetActive(isRed);
    }

    /// <summary>The overview is closed, and the tab of the knights below it is the chosen one again.</summary>
    public void LeaveOverview()
    {
        // Skipped when another tab has been chosen meanwhile, as that choice would be lost.
        if (IsActive() && Tabs.currentTab?.gameObject.Name == "tab4")
            Tabs.SetTab(m_tab, true);
    }

    protected override void UpdateList()
    {
        xSubObject("SeletBoysBtn/select").SetActive(m_select_sex != Girls);
        xSubObject("SeletGirlsBtn/select").SetActive(m_select_sex != Boys);
        ShowPoints();
        childsList = Sort(Lovers.GetKnightChilds(childType, m_select_sex));
        xWidget<XList>("list").Fill(childsList, static (slot, knight) =>
        {
            // The count is 0 for a knight who waits for an answer or for his next title, since
            // neither is offered training then.
            ChildSlot.Show(slot, knight, LoverController.IsProposing(knight) || HasRisen(knight) ? 0 : Trainings(knight));
            slot.GetElement("tips").SetActive(LoverController.IsProposing(knight));
        });
        var isEmpty = childsList.Count == 0;
        xWidget<EmptyState>("noChild").Show(isEmpty);
        foreach (var part in (ReadOnlySpan<string>)["childSp", "page", "shelf"])
            xSubObject(part).SetActive(!isEmpty);
        // The strip is given null and the method ends here, before childsList[0] below would fail
        // on an empty list.
        if (isEmpty)
        {
            xLabel("noChildLab").SetTextKey(childType == Unmarried ? "marry_Propose_Tips2" : "marry_Propose_Tips3");
            Strip.Init(null);
            return;
        }
        if (lastOffspringId == "")
            lastOffspringId = childsList[0].GetString("OffspringId");
        // The list may have shrunk: with index 4 and three knights left, the choice becomes 2.
        selectIndex = Math.Min(selectIndex, childsList.Count - 1);
        ShowChoice(Choose);
    }

    /// <summary>Also runs when the player comes back from a wedding.</summary>
    protected override void UpdateSelected()
    {
        if (childsList.ElementAtOrDefault(selectIndex) is not { } knight)
            return;
        selectId = knight.GetString("OffspringId");
        ShowName(knight, "nameSp");
        ShowCouple(knight, childType == Married ? ChildSkills.PartnerOf(knight) : null);
        var isProposing = LoverController.IsProposing(knight);
        xSubObject("Info").SetActive(!isProposing);
        xSubObject("proposingSp").SetActive(isProposing);
        if (isProposing)
        {
            xLabel("lastTimeLab").SetText(Localization.Get("marriage_17") + ":");
            // The proposal runs out at proposeTime, hence the subtraction of Now. The return
            // leaves the training and marriage buttons undrawn, as Info is hidden.
            xWidget<XCountdown>("timeLab").StartCountdown(knight.GetInt("proposeTime") - Now, Lovers.RequestChildList);
            return;
        }
        ShowWays(knight);
        ShowTraining(knight);
        // The row is laid out last, when ShowWays has settled which buttons are visible.
        xSubObject("ways").LayRow(gap: 10);
    }

    /// <summary>
    /// No callback is needed, as this page stays open during the cheering.
    /// </summary>
    protected override void ChildKngiht(JsonTree child) => UILoverChildKnight.Show(child.GetString("id"), null); // sic

    protected override List<JsonTree> Tired() =>
        childsList.FindAll(static knight => !LoverController.HasLearnedAll(knight) && !LoverController.IsProposing(knight));

    /// <summary>Knows all of his title, and waits for the next one.</summary>
    static bool HasRisen(JsonTree knight) => LoverController.HasLearnedAll(knight)
        && LoverController.StageOf(knight).GetInt("quality") != LoverController.MaxKnight();

    void Filter(int sex)
    {
        if (sex == m_select_sex)
            return;
        m_select_sex = sex;
        Refresh();
    }

    void ChangeKind()
    {
        var tab = Tabs.currentTab?.gameObject.Name ?? "";
        if (tab != "tab4")
            UIMgr.instance.CloseUI(Statistics);
        switch (tab)
        {
            case "tab1" or "tab2":
                // The choice starts over at the first knight, as the old index and id belong to
                // the other list.
                m_tab = tab;
                (selectIndex, lastOffspringId, childType) = (0, "", tab == "tab1" ? Unmarried : Married);
                Refresh();
                break;
            case "tab3":
                // The tab jumps back before the offers open, so that tab3 is not the current one
                // when they close.
                Tabs.SetTab(m_tab, true);
                UILoverChildMarriageList.Show();
                break;
            case "tab4":
                UILoverChildStat.Show();
                break;
        }
    }

    void Choose(string tab)
    {
        selectIndex = int.Parse(tab);
        lastOffspringId = childsList[selectIndex].GetString("OffspringId");
        UpdateSelected();
    }

    /// <summary>What can be done for a knight now.</summary>
    void ShowWays(JsonTree knight)
    {
        var hasLearnedAll = LoverController.HasLearnedAll(knight);
        var left = Trainings(knight);
        var isMarried = childType == Married;
        var weddingLeft = knight.GetInt("CoupleInfo.w_e_t") - Now;
        var hasGifts = LoverController.haveBlessGift(knight);
        // After a wedding with gifts left, a married knight with more to learn gets WeddingBtn but
        // no DivorceBtn; once he has learned everything, both show. While the wedding runs there
        // is no divorce. A knight without trainings left gets the restore buttons in place of the
        // training ones.
        foreach (var (button, isShown) in (ReadOnlySpan<(string, bool)>)
        [
            ("progress", !hasLearnedAll), ("OnceBtn", !hasLearnedAll && left > 0), ("AllBtn", !hasLearnedAll && left > 0),
            ("RestoreBtn", !hasLearnedAll && left == 0), ("AllRestoreBtn", !hasLearnedAll && left == 0), ("KinghtBtn", HasRisen(knight)),
            ("ProposeBtn", !isMarried), ("ProposeListBtn", !isMarried),
            ("WeddingBtn", isMarried && (weddingLeft > 0 || hasGifts)),
            ("DivorceBtn", isMarried && weddingLeft < 1 && (hasLearnedAll || !hasGifts)),
        ])
            xSubObject(button).SetActive(isShown);
        // This runs at each redraw, so the end time is compared to avoid another delayed call for
        // the wedding just timed.
        if (isMarried && weddingLeft > 0 && m_weddingEnd != Now + weddingLeft)
        {
            m_weddingEnd = Now + weddingLeft;
            CallInTime(weddingLeft, () =>
            {
                // The guests have come and gone meanwhile, and only the server knows how many.
                if (IsActive())
                    Lovers.RequestChildList();
            });
        }
    }

    void ShowCouple(JsonTree knight, JsonTree? partner)
    {
        // Beside a partner the knight moves to -100 and turns by 20; alone he goes back to the
        // middle, since the same figure is used again for the next choice.
        var isCouple = partner is not null;
        (Stage.Figure.Unarmed, Stage.Figure.ModelRotation) = (isCouple, new(0, isCouple ? ToPartner : 0, 0));
        Stage.Show(LoverController.FigureOfChild(knight));
        Stage.Figure.gameObject.LocalPosition = Stage.Figure.gameObject.LocalPosition with { X = isCouple ? -Aside : 0 };
        foreach (var (part, isShown) in (ReadOnlySpan<(string, bool)>)
            [("tarFigure", isCouple), ("infoLab", !isCouple), ("myInfoLab", isCouple), ("tarInfoLab", isCouple), ("tarInfoBtn", isCouple)])
            xSubObject(part).SetActive(isShown);
        if (partner is null)
        {
            xLabel("infoLab").SetText(Describe(knight, "marry_Peerages"));
            return;
        }
        xWidget<XModelPreviewer>("tarFigure").PreviewModel(LoverController.FigureOfChild(partner), 1);
        xLabel("myInfoLab").SetText(string.Join('\n', Line("child_8", Lovers.NameOf(knight.GetString("MumId"))),
            Line("child_10", Localization.Get($"adult_g_{knight.GetInt("Qual")}")),
            Line("marry_Peerages", Localization.Get(knight.GetString("OffspringType"))), Level(knight),
            LoverController.GetChildSKillString(knight)));
        var married = TimeMgr.instance.UnixTimeStampToDateTime(partner.GetInt("MarriageTime")).ToString("d", CultureInfo.CurrentCulture);
        // The partner's skills get the quiet colour when this marriage does not count within the
        // limit. The knights are fetched with 0 for kind and sex, so the chosen tab and filter
        // have no influence.
        var counts = LoverController.CheckCoupleBuffActive(Lovers.GetKnightChilds(0, 0), knight, LoverController.SpouseLimit);
        xLabel("tarInfoLab").SetText(string.Join('\n', Line("marry_Date", married),
            Line("marry_LoverName", Markup.Escape(partner.GetString("OffspringName"))),
            Line("marry_Relatives", Markup.Escape(partner.GetString("parentName"))), Level(partner),
            (counts ? "" : Grey) + LoverController.GetChildSKillString(partner)));
        // The lord's id is the child's without its last part: "7_15_3" gives "7_15". The id must
        // contain an underscore, or the range fails.
        var id = partner.GetString("OffspringId");
        xSubObject("tarInfoBtn").SetListener(_ => UIViewLordInfo.Show(id[..id.LastIndexOf('_')]));
    }

    static string Level(JsonTree child) => Line("word_grade_lv", $"{child.GetInt("Level")}");
}
