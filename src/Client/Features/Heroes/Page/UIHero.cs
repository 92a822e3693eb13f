namespace Crownmere;

/// <summary>The hero screen: who he is, how strong he is, and what makes him stronger.</summary>
public sealed class UIHero : HeroPage
{
    const float GuideDelay = 0.1f;

    /// <summary>Levels at which the arrow still shows how one rises.</summary>
    const int BeginnerLevel = 10;

    /// <summary>Closing only closes; else the list of all heroes comes back.</summary>
    bool m_only_close;

    public static void Show(string heroId, List<string>? heroIds, bool only_close) =>
        UIMgr.instance.ShowUI("HeroUI", JsonTree.Create("heroId", heroId, "heroIds", heroIds, "only_close", only_close));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_collect").SetListener(_ => ToggleLiked());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_only_close = e.ps.GetBool("only_close");
        ShowUpgradeArrow();
        CallLater(GuideDelay, static () => GuideManager.Tell("EnterView", "view_hero"));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
        if (!GuideManager.IsGuiding && !m_only_close)
            UIAllHeroList.Show("");
    }

    public override void UpdateUI()
    {
        base.UpdateUI();
        UpdateHead();
        UpdateCollectBtn();
    }

    /// <summary>The hero on the screen has just come. Others call this by its name.</summary>
    public void HeroBirth(string heroId)
    {
        if (heroId == m_hero_id)
            UpdateUI();
    }

    void UpdateHead()
    {
        var quality = Shown.GetInt("quality", 1);
        var color = XColorTable.HeroQualityToBBCode(quality);
        xLabel("HeroName").SetTextKey(m_heroCfg.GetString("name"));
        xLabel("hero_type").SetText($"{color}{HeroController.QualityToName(quality, false)}[-]  {HeroController.GetHeroGradeName(m_heroCfg.GetInt("grade"), false)}");
        xLabel("label_hero_des").SetTextKey(m_heroCfg.GetString("desc"));
        xWidget<Sprite>("soldier_type").SetSpriteName(HeroController.GetHeroSoliderTypeIcon(m_heroCfg.GetInt("soldier_type")));
        var state = m_hero.GetInt("march") == 1 ? "image_chuzhan" : Lord is var lord && lord.head == m_hero_id ? lord.stateIcon : "";
        xSubObject("heroState").SetActive(state != "");
        xSubObject("heroState").GetComponent<Sprite>().SetSpriteName(state);
    }

    void UpdateCollectBtn()
    {
        xSubObject("btn_collect").SetActive(!m_heroIsLock);
        xSubObject("btn_collect").GetWidget<Widget>("Icon").Grey = !Heroes.CheckFagHero(m_hero_id);
    }

    void ToggleLiked()
    {
        if (Heroes.CheckFagHero(m_hero_id))
            Heroes.DelFagHero(m_hero_id, _ => Tell("heroCollCanceled"));
        else
            Heroes.FagHero(m_hero_id, _ => Tell("heroCollSucc"));

        void Tell(string news)
        {
            UIMgr.instance.ShowMessage(news);
            UpdateCollectBtn();
        }
    }

    void ShowUpgradeArrow()
    {
        if (Waits(".up_lv") && m_hero.GetInt("lv") <= BeginnerLevel && TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.HERO_UP_LV)
            ArrowManager.ShowArrowAtObj(xSubObject("UpgradeBtn"), ArrowDirection.BUTTOM, Localization.Get("levelup_tips1"));
    }
}
