/*
 * Builds the full hero screen on top of HeroPage, which holds the current hero's id, record and
 * table row and reloads them in UpdateUI. Show opens it with a hero and an optional list to page
 * through; OnShow and ChangeHero both lead to UpdateUI. That draws the shared page first,
 * including this class's Refresh, and then the head, the liked mark and the slogan. The overrides
 * here call their base first, because what they add reads the state that the base has just set.
 */
namespace Crownmere;

/// <summary>The hero screen: who he is, how strong he is, and what makes him stronger.</summary>
public sealed partial class UIHero : HeroPage
{
    const float GuideDelay = 0.1f;

    /// <summary>The list of heroes that closes would take the arrow with it.</summary>
    const float ClosingSeconds = 0.4f;
    /// <summary>
    /// The two qualities only lend their colours to the grade's name in UpdateHead: grade 3 takes
    /// that of quality 4, any other grade that of quality 6.
    /// </summary>
    const int SpecialGrade = 3, LesserQuality = 4, BestQuality = 6, SloganSeconds = 5;

    /// <summary>What may lie over the screen without hiding what belongs to the hero's figure.</summary>
    static readonly string[] m_list_except_ui =
    [
        "HeroUI", "EquipInfoUI", "EquipListUI", "EnhanceEquipUI", "SelectItemsUI", "AllHeroListUI", "FettersListUI", "FettersInfoUI",
        "ShowLotteryHeroUI", "StoredValueNewUI", "HeroSkinUI",
    ];

    /// <summary>Closing only closes; else the list of all heroes comes back.</summary>
    bool m_only_close;

    /// <summary>
    /// ShowParts in the base switches these off while a covering screen is open and on again
    /// otherwise.
    /// </summary>
    protected override string[] OwnParts => [.. base.OwnParts, "TopRightList", "other_btns"];

    /// <summary>
    /// A null list becomes an empty one in the base's OnShow: then there are no paging arrows,
    /// ChangeHero stays on the same hero, and no slogan appears.
    /// </summary>
    public static void Show(string heroId, List<string>? heroIds, bool only_close) =>
        UIMgr.instance.ShowUI("HeroUI", JsonTree.Create("heroId", heroId, "heroIds", heroIds, "only_close", only_close));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_collect").SetListener(_ => ToggleLiked());
        xButton("btn_legon").SetListener(_ => UILegionInfo.Show(m_hero_id, m_heroIds));
        xButton("btn_show").SetListener(_ => UIHeroExhibition.Show(m_hero_id, m_heroIds));
        xButton("rule_btn").SetListener(_ => TellStory());
        xButton("heroState").SetListener(_ => OnState());
        PlayerEvents.SetEventListener(CommonEventName.Hero_Awake_Up, this, _ => UpdateUI());
        xSubObject("hero_g").SetTip(() => UITip.ShowTextTip(Localization.Get("hero_generation", m_heroCfg.GetInt("hero_g"))));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_only_close = e.ps.GetBool("only_close");
        // PointAtNextStep reads the hero's id when it runs, so it judges the hero on the page at
        // that moment, not the one the screen opened with.
        CallLater(ClosingSeconds, PointAtNextStep);
        CallLater(GuideDelay, static () => GuideManager.Tell("EnterView", "view_hero"));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The actor may be gone by the time the screen closes; then the event is skipped.
        GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
        if (IsLeft && !GuideManager.IsGuiding && !m_only_close)
            UIAllHeroList.ComeBack();
    }

    public override void UpdateUI()
    {
        // Must come first: it loads the hero's record and table row, from which the three calls
        // below draw.
        base.UpdateUI();
        UpdateHead();
        UpdateCollectBtn();
        ShowSlogan();
    }

    protected override void Refresh()
    {
        base.Refresh();
        var hasSkins = Features.CheckFeatureIsUnlock("HERO_SKIN") && ConfigManager.GetConfig("hero_skin", m_hero_id) is not null;
        xSubObject("btn_skin").LeadTo(hasSkins ? () => UIHeroSkin.Show(m_hero_id) : null);
        xSubObject("btn_skinbuff").LeadTo(hasSkins ? () => UIHeroSkinBuff.Show(m_hero_id) : null);
        xSubObject("btn_skin").SetGuidePoint(Waits(".up_skin"));
        // UpdateRedPoint has already laid out this grid within base.Refresh, but before the skin
        // ways were settled, so it is laid out once more.
        xWidget<UIGridEx>("other_btns").Reposition();
    }

    /// <summary>His clothes, which may lie over the page, change with him.</summary>
    public override void ChangeHero(int step)
    {
        // The base moves m_hero_id on, so the skin screen is told of the new hero. With a step of
        // 0 or an empty list it gets the same hero again.
        base.ChangeHero(step);
        UIMgr.instance.OnEvent("HeroSkinUI", "SetAndRefreshHero", JsonTree.Create("heroId", m_hero_id, "cate_id", -1));
    }

    /// <summary>The hero on the screen has just come. Others call this by its name.</summary>
    public void HeroBirth(string heroId)
    {
        if (heroId == m_hero_id)
            UpdateUI();
    }

    /// <summary>Names the hero by a skin; -1 for the one that he wears. Others call this by its name.</summary>
    public void UpdateModelSkinName(int sId) => xLabel("HeroName").SetText(Heroes.GetHeroSkinName(m_hero_id, sId));

    protected override void OnUpgrade()
    {
        base.OnUpgrade();
        // With false, the arrow comes back only while a level-up still waits and the hero is at
        // level 10 or below.
        ShowUpgradeArrow(false);
    }

    protected override void OnShowHeroPart(XEvent e)
    {
        base.OnShowHeroPart(e);
        // Only hides the slogan. Showing the parts again doesn't bring it back; that takes
        // ShowSlogan.
        if (!e.ps.GetBool("isShow"))
            xSubObject("np_btng").SetActive(false);
    }

    void UpdateHead()
    {
        // For a hero the player lacks, Shown is his table row, so the head shows the quality he
        // would come with, or 1 if none is given.
        var (quality, grade) = (Shown.GetInt("quality", 1), m_heroCfg.GetInt("grade"));
        UpdateModelSkinName(-1);
        xLabel("hero_type").SetText(XColorTable.HeroQualityToBBCode(quality) + HeroController.QualityToName(quality, false) + "[-]  "
            + XColorTable.HeroQualityToBBCode(grade == SpecialGrade ? LesserQuality : BestQuality)
            + HeroController.GetHeroGradeName(grade, false) + "[-]");
        xWidget<Sprite>("soldier_type").SetSpriteName(HeroController.GetHeroSoliderTypeIcon(m_heroCfg.GetInt("soldier_type")));

        // The hero's own march comes before the lord's state: a hero who is the lord's head and
        // has march 1 shows the march icon. An empty name hides the badge below.
        var state = m_hero.GetInt("march") == 1 ? "image_chuzhan" : Lord.head == m_hero_id ? Lord.stateIcon : "";
        var generation = m_heroCfg.GetInt("hero_g");
        xSubObject("heroState").SetActive(state != "");
        xWidget<Sprite>("heroState/icon").SetSpriteName(state);
        // A generation of 0 or none hides the badge; 2 shows the sprite "S2dai".
        xSubObject("hero_g").SetActive(generation > 0);
        xWidget<Sprite>("hero_g").SetSpriteName($"S{generation}dai");
        var rank = m_hero.GetInt("military_lv");
        xSubObject("rank").LeadTo(rank > 0 ? () => UIHeroMilitaryRank.Show(m_hero_id) : null);
        xWidget<Sprite>("rank").SetSpriteName(rank > 0 ? $"RK{rank}" : "");
        xSubObject("TopLeft").LayRow(Pivot.Left, 6);

        var canUse = Lord.CheckHeroCanUse(m_hero_id, out var reason);
        xSubObject("heroUnlockDesBg").SetActive(!canUse);
        xLabel("hero_unlock_des").SetText(reason);
    }

    /// <summary>What the hero says when he appears.</summary>
    void ShowSlogan()
    {
        // Runs with every UpdateUI, so any full refresh, not just a new hero, can bring the words
        // back for another 5 seconds. Refresh alone leaves them as they are.
        xLabel("label_hero_des").SetTextKey("hero_slogan_" + m_hero_id);
        xSubObject("np_btng").SetActive(m_heroIds.Count > 0 && !UIMgr.instance.CheckUIOpenExceptList(m_list_except_ui, 1));
        // The time of the hero before him doesn't count for him.
        TimerMgr.instance.SetDelayTimer(this, "hero slogan", SloganSeconds, () => xSubObject("np_btng").SetActive(false));
    }

    void TellStory()
    {
        var story = Localization.Get("hero_hDescribe_" + m_hero_id);
        // An open_day of 0 or none adds nothing; 7 appends the limit text, filled with 7, after
        // two blank lines.
        if (m_heroCfg.GetInt("open_day") is > 0 and var day)
            story += "\n\n\n" + Localization.Get("speLimit", day);
        UIRule.Show((int)UIRule.RULE_TYPE.COMMON, story, "word_ruleDescription");
    }

    /// <summary>Leads to where the hero is.</summary>
    void OnState()
    {
        // The lord's state counts only if this hero is his head. Shelter is tested first, so it
        // wins even when the hero's march is 1; with neither shelter nor march, a tap does
        // nothing.
        var lord = Lord.head == m_hero_id ? Lord.state : LordState.LORD_STATE_NULL;
        if (lord == LordState.LORD_STATE_SHELTER)
            UIRefugeBuildingInfo.Show(City.GetBuildIduById(EnumBuildName.Soldiers_Cave));
        else if (lord == LordState.LORD_STATE_MARCH || m_hero.GetInt("march") == 1)
            UIMarchInfo.ShowUI();
    }

    /// <summary>
    /// The icon is grey unless CheckFagHero holds for the hero on the page.
    /// </summary>
    void UpdateCollectBtn() => xSubObject("btn_collect").GetWidget<Widget>("Icon").Grey = !Heroes.CheckFagHero(m_hero_id);

    void ToggleLiked()
    {
        // The message and the icon wait for the callback, so a tap alone changes nothing on the
        // page.
        if (Heroes.CheckFagHero(m_hero_id))
            Heroes.DelFagHero(m_hero_id, _ => Tell("heroCollCanceled"));
        else
            Heroes.FagHero(m_hero_id, _ => Tell("heroCollSucc"));

        void Tell(string news)
        {
            UIMgr.instance.ShowMessage(news);
            // Reads m_hero_id anew, so if the player has paged on before the answer, the icon
            // still fits the hero now shown.
            UpdateCollectBtn();
        }
    }
}
