/*
 * Shows one won lover and opens all that can be done with her. The field id says who it is:
 * UpdateUI sets it and draws everything, while UpdateInfo draws the same one again when her data
 * change. Row and Record look up her configuration and her current state at each use, so nothing
 * of them has to be kept in step. The buttons get their handlers once in OnStart and read id when
 * they are tapped, so they follow when Step changes to a neighbour.
 */
namespace Crownmere;

/// <summary>A lover who is won: how she stands to the lord, and all that he can do for her.</summary>
public sealed class UILoverDetails : XUI
{
    /// <summary>
    /// An intimacy_lock of this value says that her talents are not open at all, rather than at a
    /// certain closeness.
    /// </summary>
    const int TalentsClosed = 999999;

    /// <summary>So many lines each of them knows.</summary>
    const int Lines = 3;

    const float FoldSeconds = 0.25f;

    string id = "";
    bool openInfo = true;
    /// <summary>
    /// Where the numbers stand when unfolded. Null until the first fold, which is the last moment
    /// to read it from the widget itself.
    /// </summary>
    Vector3? m_infoPlace;

    LoverStage Stage => xWidget<LoverStage>("stage");

    JsonTree Row => LoverController.GetRow(id);

    /// <summary>
    /// The empty tree stands in for a missing record, so that the readers need no test for null.
    /// </summary>
    JsonTree Record => Lovers.GetGirlInfo(id) ?? JsonTree.Empty;

    /// <summary>The evening's curtain is skipped until the player wants to see it. 0 skips it.</summary>
    static string SkipKey => "TAG_SKIP_CALL_ANI_" + Lord.uidk;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverDetailsUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        Stage.Figure.gameObject.SetListener(_ => Talk());
        xButton("preLoverBtn").SetListener(_ => Step(-1));
        xButton("nextLoverBtn").SetListener(_ => Step(1));
        xButton("toggleBtn").SetListener(_ => Fold());
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0,
            Localization.Get(id == LoverController.FirstLover ? "desc_lover_01" : "desc_lover_02"), "word_ruleDescription"));
        xButton("dressBtn").SetListener(_ => ChangeClothes());
        xButton("loveBtn").SetListener(_ => Call());
        xButton("skillBtn").SetListener(_ => UILoverSkill.Show(id));
        xButton("giftBtn").SetListener(_ => UILoverGift.Show(id));
        xButton("talentBtn").SetListener(_ => OpenTalents());
        xButton("gameBtn").SetListener(_ =>
        {
            UILoverGame.Show(id);
            CloseUI();
        });
        xButton("ChangeSexBtn").SetListener(_ => UIMgr.instance.ShowOKCancelCloseMessageBox("notice_confirm_changeGender",
            () => Lovers.RequestChangeSex(id, WhileOpen(_ => UpdateInfo()))));
        xButton("SetGuard").SetListener(_ => ChooseGuard());
        RefreshOn("ladyInfo.PYList", "ladyInfo.SkillList");
        // A change of the bag can only touch the dots here, so it does not redraw the figure and
        // the numbers.
        Player.SetPropertyChangeEventListener("bagView.item_list", this, _ => CheckRed());
    }

    public override void OnShow(XEvent e) => UpdateUI(e.ps.GetString("id"));

    /// <summary>Shows another one.</summary>
    public void UpdateUI(string showId)
    {
        // Must come first: Row, Record and LineOf below all read it.
        id = showId;
        xSubObject("ChangeSexBtn").SetActive(Row.GetInt("man") == 1);
        // Comes after the button was shown or hidden, as that changes what the grid has to place.
        xWidget<UIGridEx>("ContainerGird").Reposition();
        UpdateInfo();
        Stage.Hush();
        if (LineOf(GlobalManager.random.Next(Lines)) is { } line)
            Stage.Speak(line);
    }

    /// <summary>Also runs when the lord has got another face, who guards the first lover.</summary>
    public void UpdateInfo()
    {
        Stage.Show(Lovers.FigureOf(id));
        xLabel("loverName").SetText(Lovers.NameOf(id));
        foreach (var (label, counter) in (ReadOnlySpan<(string, string)>)[("d2Label", "D2"), ("d3Label", "D3"), ("d4Label", "D4")])
            xLabel(label).SetText(XUtil.ToFormatString(Record.GetInt(counter), 1));
        xLabel("childLabel").SetText(XUtil.ToFormatString(Lovers.GetChildNumByGirl(id), 1));
        xLabel("lab_sword").SetText(XUtil.ToFormatString(Lovers.girl_sword(id), 1));
        xWidget<Sprite>("ChangeSexBtn/Icon").SetSpriteName(Record.GetInt("sex") == 1 ? "xingbie_nv" : "xingbie_nan");
        xWidget<Sprite>("talentBtn").SetGrey(Record.GetInt("D2") < Row.GetInt("intimacy_lock"));
        ShowGuard();
        CheckRed();
    }

    /// <summary>
    /// UILoverSkill also calls this by its name through UIMgr.OnEvent when it closes. The name has
    /// to stay the same as that of UILover.CheckRed.
    /// </summary>
    public void CheckRed()
    {
        xSubObject("dressBtn/point").SetActive(Lovers.RedDress(id));
        xSubObject("skillBtn/point").SetActive(Lovers.RedSkill(id));
        xSubObject("talentBtn/point").SetActive(LoverTalentController.RedTalent(id));
        Count("gameBtn", LoverController.RedGame());
        Count("giftBtn", LoverController.RedGift());

        void Count(string button, int count)
        {
            xSubObject(button + "/point").SetActive(count > 0);
            xLabel(button + "/point/Label").SetText($"{count}");
        }
    }

    protected override void Refresh() => UpdateInfo();

    /// <summary>The lord himself guards his first lover.</summary>
    void ShowGuard()
    {
        // Three cases: the first lover shows the lord's own head, another one her chosen hero, and
        // one without a guard shows the SetGuard button instead.
        var (isFirst, guard) = (id == LoverController.FirstLover, Record.GetString("GuardHeroID"));
        xSubObject("guard").SetActive(isFirst || guard != "");
        xSubObject("SetGuard").SetActive(!isFirst && guard == "");
        var hero = isFirst ? Lord.head : guard;
        if (hero == "")
            return;
        if (Heroes.GetHeroByID(hero) is { } record)
            xWidget<XHeroHead>("guard").SetHead(record, true, false, "", false, false, false);
        // Set anew at each drawing, because isFirst is captured and may differ for the next lover
        // shown.
        xSubObject("guard").SetListener(_ =>
        {
            if (isFirst)
                UILordGuardHero.Show(Lovers.NameOf(id));
            else
                ChooseGuard();
        });
    }

    void ChooseGuard() => UIHeroSelect.Show(JsonTree.Create("girlid", id, "sex", Record.GetInt("sex")), UIHeroSelect.EntryType.Lover);

    string? LineOf(int number) => Row.GetSubJsonTree("inter_sound") is { Count: > 0 } lines
        && lines.Values.ElementAtOrDefault(number % lines.Count) is string line ? Lovers.KeyFor(id, line) : null;

    void Talk()
    {
        Stage.Figure.PlayAnimation("Dance");
        if (LineOf(GlobalManager.random.Next(Lines)) is { } line)
            Stage.Say(line);
    }

    /// <summary>Moves the numbers out of her picture, or back.</summary>
    void Fold()
    {
        openInfo = !openInfo;
        var info = xSubObject("info");
        // Read just once. A later reading could find the panel folded or in mid tween, and it
        // would drift further with each tap.
        var place = m_infoPlace ??= info.LocalPosition;
        // Folded means moved along x by its own width and 20 more: a panel 300 wide moves by 320.
        TweenPosition.Begin(info, FoldSeconds, openInfo ? place : place + new Vector3(info.GetComponent<Widget>()!.Width + 20, 0, 0));
        xWidget<Sprite>("toggleBtn/Icon").SetSpriteName(openInfo ? "icon_ChevronRight@Cream" : "icon_ChevronLeft@Cream");
    }

    /// <summary>The one beside her among the won ones; after the last comes the first.</summary>
    void Step(int by)
    {
        var won = Lovers.GetAllGirlsIdSort(1);
        // Adding the count keeps the step back from going below zero: with five won ones, from
        // index 0 by -1, (0 - 1 + 5) % 5 = 4. One who is not in the list counts as index 0. An
        // empty list is left out, as it would divide by zero.
        if (won.Count > 0)
            UpdateUI(won[(Math.Max(0, won.IndexOf(id)) + by + won.Count) % won.Count]);
    }

    void ChangeClothes()
    {
        if (Lovers.GetDressList(id).Count <= 1)
        {
            UIMgr.instance.ShowMessage("keineKostume");
            return;
        }
        // The wardrobe opens this page again from its own OnClose, so this one can go.
        UILoverDress.Show(id);
        CloseUI();
    }

    /// <summary>An evening with her has a price, which the server takes.</summary>
    void Call()
    {
        // The price grows with her closeness: at a D2 of 40 it is 50. All three are fixed before
        // the box opens, so the price shown is also the one handed to Agreement.To.
        var (key, price, isClosest) = (SkipKey, Record.GetInt("D2") + 10, Record.GetInt("D2") >= Row.GetInt("intimacy_limit"));
        UIBuyItemMessageBox.Show("D", price,
            Localization.Get(isClosest ? "lover_call_closest" : "lover_call_price", Lovers.NameOf(id)), answer =>
        {
            var isSkip = answer.GetBool("checkbox_value");
            // Stored the other way round: a ticked box writes 0, which is also what a player
            // without a stored choice reads, so the box starts ticked.
            PlayerPrefs.SetInt(key, isSkip ? 0 : 1);
            Agreement.To([("D", price)], () => Lovers.RequestCallOne(id, isSkip));
        }, true, check_box_msg: "skipAni", check_box_value: PlayerPrefs.GetInt(key) == 0);
    }

    void OpenTalents()
    {
        var needed = Row.GetInt("intimacy_lock");
        // Asked before the comparison below, which would otherwise tell the player to reach
        // 999999.
        if (needed == TalentsClosed)
            UIMgr.instance.ShowMessage("Maincity_not_open");
        else if (Record.GetInt("D2") < needed)
            UIMgr.instance.ShowMessage(Localization.Get("change_clothe_4", needed));
        else if (LoverTalentController.GetHeroTalentData(id) is not null)
            UILoverTalentNew.Show(id);
        else
            LoverTalentController.UnlockLoverTalent(id, WhileOpen(_ => UILoverTalentNew.Show(id)));
    }
}
