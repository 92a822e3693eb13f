namespace Crownmere;

/// <summary>All heroes: the player's own, and below them those whom he can win.</summary>
public sealed class UIAllHeroList : XUI
{
    const string All = "all", Liked = "collect";

    /// <summary>Heroes who would come at once stand first, the others by their grade.</summary>
    static readonly int[] s_lines = [0, 4, 3, 2, 1];

    string m_toggleIndex = All;

    /// <summary>The arrow to the campaign comes back when the player is done with his heroes.</summary>
    bool m_needEventLevelArrow = true;

    public UIAllHeroList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="toggleType">The tab to begin with: "all", a kind of soldiers, or "collect"; empty for the last one.</param>
    public static void Show(string toggleType) => UIMgr.instance.ShowUI("AllHeroListUI", JsonTree.Create("toggleType", toggleType));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("toggle").SetListener(OnTab);
        RefreshOn("heroView", "user_info.score");
        Guide.SetEventListener("hero", this, OnNews);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_needEventLevelArrow = true;
        if (e.ps.GetString("toggleType") is { Length: > 0 } tab)
            m_toggleIndex = tab;
        xWidget<UIToggleEx>("toggle").SetTab(m_toggleIndex, false);
        Refresh();
        xWidget<ScrollView>("HeroPanel").ResetPosition();
        GuideActionManager.ForceAddClickRect("btn_hero_list_close", xSubObject("Close"));
        GuideManager.Tell("EnterView", "view_hero_list");
        NextFrame(_ => PointAtTask());
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (m_needEventLevelArrow)
            GlobalManager.main_actor.Alive()?.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
    }

    void OnTab()
    {
        m_toggleIndex = xWidget<UIToggleEx>("toggle").currentTab!.gameObject.Name;
        Refresh();
        xWidget<ScrollView>("HeroPanel").ResetPosition();
    }

    void OnNews(XEvent e)
    {
        if (gameObject.Active)
            NextFrameOnce(nameof(Refresh), _ => Refresh());
    }

    protected override void Refresh()
    {
        var (own, others) = (Heroes.SortUnLockHero(), Heroes.GetNoActivateHeros(static _ => true));
        xLabel("hero_nums").SetText($"[F5D58A]{own.Count}[-]/{own.Count + others.Count}");
        foreach (var amount in xSubObject("conditionG").GetComponentsInChildren<Amount>())
            amount.ShowOwned();

        own = own.FindAll(Belongs);
        ShowLine("UnLockList", own, true);
        others = [.. others.Where(Belongs).OrderByDescending(Progress)];
        var lines = others.ToLookup(static hero => Heroes.CanSummon(hero) ? 0 : hero.GetInt("grade"));
        foreach (var line in s_lines)
        {
            xSubObject("Content").GetElement($"title_{line}").SetActive(lines.Contains(line));
            ShowLine($"line_{line}", [.. lines[line]], false);
        }
        xSubObject("empty").SetActive(own.Count + others.Count == 0);
        xWidget<UIGridEx>("Content").ResetPositionAndAdjustParentSize();
    }

    bool Belongs(JsonTree hero) => m_toggleIndex switch
    {
        All => true,
        Liked => Heroes.CheckFagHero(hero.GetString("id")),
        _ => hero.GetString("soldier_type") == m_toggleIndex,
    };

    /// <summary>How much of what calls a hero the player has.</summary>
    static float Progress(JsonTree hero) => Stones(hero) / (float)Math.Max(1, HeroController.StonesToSummon(hero));

    static int Stones(JsonTree hero) => Bag.GetItemCount(hero.GetString("soulstone"));

    void ShowLine(string name, List<JsonTree> heroes, bool isOwn)
    {
        var line = xSubObject("Content").GetElement(name);
        line.SetActive(heroes.Count > 0);
        var ids = heroes.ConvertAll(static hero => hero.GetString("id"));
        line.GetComponent<XList>().Fill(heroes, (card, hero) =>
        {
            var id = hero.GetString("id");
            var canSummon = !isOwn && Heroes.CanSummon(hero);
            card.Name = id;
            card.GetWidget<XHeroHead>("vb").SetHead(hero, isOwn, isOwn, "", isOwn, true, true);
            card.GetWidget<Label>("name").SetTextKey(hero.GetString("name"));
            card.GetWidget<Label>("stones").SetText(isOwn ? "" : $"{Stones(hero)}/{HeroController.StonesToSummon(hero)}");
            card.GetElement("light").SetActive(canSummon);
            card.SetGuidePoint(Guide.IsNeedHandle("hero." + id));
            card.SetListener(_ => OnHero(id, ids, canSummon));
            GuideActionManager.ForceAddClickRect((canSummon ? "btn_hero_summon_" : "btn_hero_list_") + id, card);
        });
    }

    void OnHero(string id, List<string> ids, bool canSummon)
    {
        if (canSummon)
        {
            Heroes.SummonHero(id, null);
            return;
        }
        m_needEventLevelArrow = false;
        CloseUI();
        UIHero.Show(id, ids, false);
    }

    /// <summary>A hero who can be called comes first, then the one whom the player's task is about.</summary>
    void PointAtTask()
    {
        var summoned = xSubObject("Content").GetElement("line_0");
        if (summoned.ActiveSelf)
            ArrowManager.ShowArrowAtObj(summoned.GetComponent<XList>()![0].gameObject, ArrowDirection.RIGHT);
        else if (TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.HERO_UP_LV or TASK_SUB_TYPE.HERO_UP_STAR } task
            && xSubObject("UnLockList").GetComponent<XList>() is { count: > 0 } own)
            ArrowManager.ShowArrowAtObj(own.gameObject.Find(task.target) ?? own[0].gameObject, ArrowDirection.RIGHT);
    }
}
