namespace Crownmere;

/// <summary>Presents a hero who has just joined the player: a flash, then he stands there and cheers.</summary>
public sealed class UIShowLotteryHero : XUI
{
    const string ContinueTarget = "btn_tavern_click_continue";

    const float FlashDelay = 0.2f, FlashSeconds = 0.8f, GrowSeconds = 0.5f, Smallest = 0.02f;

    UIEventCallback? cb;
    string m_heroId = "";
    JsonTree m_heroCfg = JsonTree.Empty;

    public UIShowLotteryHero() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XModelPreviewer Model => xWidget<XModelPreviewer>("heroMode");

    /// <param name="rewardCfg">Names the hero as "hero_idu", or as "hero" where soul stones of his were won.</param>
    /// <param name="isStone">The reward is soul stones.</param>
    /// <param name="cb">Called when the player has seen enough.</param>
    /// <param name="isUseStone">The hero came for soul stones.</param>
    public static void Show(JsonTree rewardCfg, bool isStone, UIEventCallback? cb, bool isUseStone) =>
        UIMgr.instance.ShowUI("ShowLotteryHeroUI", Arguments(rewardCfg, isStone, cb, isUseStone));

    /// <summary>Presents a hero as soon as no other pop-up of its kind is up. Each hero waits there once.</summary>
    public static void ShowInQueue(JsonTree rewardCfg, bool isStone, UIEventCallback? cb, bool isUseStone) =>
        UIShowQueueMgr.instance?.ShowUI("ShowLotteryHeroUI", Arguments(rewardCfg, isStone, cb, isUseStone),
            rewardCfg.GetString("hero_idu"));

    public override void OnStart() => UIMgr.instance.eventService.SetEventListener("ui_close", this, OnOtherClosed);

    public override void OnShow(XEvent e)
    {
        ArrowManager.RemoveArrow();
        UIMgr.instance.PlaySound("sound/Lottery_Start", OtherManager.Voice_Sound);
        cb = e.ps.GetUIEventCallback("cb");
        m_heroId = e.ps.GetString(e.ps.GetBool("isStone") && !e.ps.GetBool("isUseStone") ? "rewardCfg.hero" : "rewardCfg.hero_idu");
        m_heroCfg = ConfigManager.GetRow("hero", m_heroId);
        var hero = Heroes.GetHeroByID(m_heroId) ?? m_heroCfg;

        var quality = hero.GetInt("quality", 1);
        var color = XColorTable.HeroQualityToBBCode(quality);
        xLabel("HeroName").SetText($"{color}{Localization.Get(m_heroCfg.GetString("name"))}[-]");
        // All begin with the plainest quality. What the kingdom hears of is the grade.
        var grade = Localization.Get("hero_grade_" + m_heroCfg.GetString("grade"));
        xLabel("hero_type").SetText($"{color}{(quality > 1 ? $"{grade}, {Localization.Get($"hero_quality_{quality}")}" : grade)}[-]");
        HeroSkills.Show(xSubObject("skillBg"), m_heroCfg, hero.GetInt("lv"),
            skill => Model.PlayAnimation(skill.GetString("execute_action_id")));
        ShowLegionSkills(hero);
        Enter();
    }

    public override void OnClose(XEvent e)
    {
        cb?.Invoke(JsonTree.Empty);
        if (GuideManager.IsGuiding)
            foreach (var target in (ReadOnlySpan<string>)["btn_tavern_close", "btn_tavern_diamond_one", "btn_tavern_gold_one"])
                GuideManager.Tell("RegisteredControl", target);
        if (TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.HERO_NUM)
            GlobalManager.main_actor.FireEvent("Show_Close_Pub_Arrow", JsonTree.Create("isShow", true));
        UIMgr.instance.OnEvent("HeroUI", "HeroBirth", m_heroId);
    }

    static JsonTree Arguments(JsonTree rewardCfg, bool isStone, UIEventCallback? cb, bool isUseStone) =>
        JsonTree.Create("rewardCfg", rewardCfg, "isStone", isStone, "cb", cb, "isUseStone", isUseStone);

    /// <summary>The note that the hero became soul stones takes this screen along.</summary>
    void OnOtherClosed(XEvent e)
    {
        if (IsActive() && e.ps.GetString("ui_name") == "LotteryHeroToStoneUI")
            CloseUI();
    }

    /// <summary>The player can't go on before the hero has had his moment.</summary>
    void Enter()
    {
        var close = xSubObject("Close");
        GuideActionManager.ForceAddClickRect(ContinueTarget, close);
        close.SetActive(false);
        Model.__StopPreview();
        var flash = xSubObject("whiteLight");
        flash.GetComponent<Widget>()!.Alpha = 0;
        var light = TweenAlpha.Begin(flash, FlashSeconds, 1);
        light.Delay = FlashDelay;
        light.SetOnFinished(() =>
        {
            flash.GetComponent<Widget>()!.Alpha = 0;
            Model.Growth = Smallest;
            Model.PreviewModel(m_heroCfg.GetString("res_path"), m_heroCfg.GetFloat("scale", 1));
            TweenValue.Begin(Model.gameObject, GrowSeconds, Smallest, 1, share => Model.Growth = share).SetOnFinished(() =>
            {
                Model.PlayAnimation("Win");
                close.SetActive(true);
                GuideManager.Tell("RegisteredControl", ContinueTarget);
            });
        });
    }

    void ShowLegionSkills(JsonTree hero)
    {
        var text = LegionText.Of(hero);
        xLabel("LegionSkillTitle").SetText(text == ""
            ? ""
            : $"{Localization.Get("boss_legionSkills")}  ({Localization.Get("maxLevel_skill_tips1")})");
        xLabel("skillDesc").SetText(text);
        xSubObject("buttomBg").FitTo(xLabel("skillDesc"), text == "" ? 0 : 102);
    }
}
