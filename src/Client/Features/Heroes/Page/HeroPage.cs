namespace Crownmere;

/// <summary>
/// One hero with his figure, values, stars and skills, and all that makes him stronger. The hero screen and its small form, which
/// opens around battles, share this. Every refresh reads the hero anew.
/// </summary>
public abstract partial class HeroPage : XUI
{
    const float CountSeconds = 1;

    /// <summary>The values on the page, and the texts that explain them.</summary>
    static readonly (string Label, string Value, string Rule)[] s_values =
    [
        ("hp", "max_hp", "hero_rule_hp"), ("attack", "attack", "hero_rule_attack"),
        ("def", "physical_defense", "hero_rule_armour"), ("mdef", "magical_defense", "hero_rule_ward"),
    ];

    /// <summary>Screens that cover the lower half.</summary>
    static readonly string[] s_covers =
    [
        "HeroUpgradeStarUI", "HeroUpgradeStarMiniUI", "HeroQualityBreachUI", "HeroQualityBreachMiniUI", "LegionInfoUI", "HeroSkinUI",
        "ExchangeHeroStoneUI", "ExchangeHeroStoneMiniUI",
    ];

    /// <summary>What changes a hero without a word from his page: his gear, an army that leaves or comes home, a new rank.</summary>
    static readonly string[] s_news = ["military", "march", "military_lv"];

    /// <summary>The hero's own record with his values; empty while the player lacks him.</summary>
    protected JsonTree m_hero = JsonTree.Empty;

    protected JsonTree m_heroCfg = JsonTree.Empty;
    protected string m_hero_id = "";

    /// <summary>The heroes that the player pages through.</summary>
    protected List<string> m_heroIds = [];

    /// <summary>The figure that shows now; it is built anew only for another one.</summary>
    string m_skin_res_path = "";

    protected HeroPage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What gives way to the screens that cover the lower half.</summary>
    protected virtual string[] OwnParts => ["cover", "content", "Close"];

    protected bool m_heroIsLock => m_hero.IsEmpty();

    protected XModelPreviewer Model => xWidget<XModelPreviewer>("heroMode");

    /// <summary>The hero as he is, or as he would come.</summary>
    protected JsonTree Shown => m_heroIsLock ? m_heroCfg : m_hero;

    public override void OnStart()
    {
        xButton("nextHeroBtn").SetListener(_ => ChangeHero(1));
        xButton("preHeroBtn").SetListener(_ => ChangeHero(-1));
        xButton("btn_exp").SetListener(_ => UIAddHeroExp.Show(m_hero_id));
        xButton("btn_attribute").SetListener(_ => UIHeroAttribute.Show(m_hero_id));
        xSubObject("hero_soldier").SetTip(TellArmy);
        xSubObject("hero_power").SetTip(() => UITip.ShowTextTip(Localization.Get($"Hero_type_tips{m_heroCfg.GetInt("hero_type")}")));
        foreach (var (label, _, rule) in s_values)
            xSubObject(label).SetTip(() => UITip.ShowTextTip(Localization.Get(rule)));
        xButton("UpgradeBtn").SetListener(_ => OnUpgrade());
        xSubObject("UpgradeBtn").SetPressListener((_, pressed) => HoldOnUpLv(pressed));
        xButton("btn_soul").SetListener(_ => OnStones());
        xButton("WearEquipBtn").SetListener(_ =>
        {
            if (HasBetterGear)
                Heroes.SetAllEquip(m_hero_id, null);
            else
                UIMgr.instance.ShowMessage("gear_best_worn");
        });
        xButton("RemoveEquipBtn").SetListener(_ => Heroes.DelAllEquip(m_hero_id, null));
        GuideActionManager.ForceAddClickRect("btn_quickWear", xSubObject("WearEquipBtn"));
        GuideActionManager.ForceAddClickRect("btn_quickLvUp", xSubObject("UpgradeBtn"));
        GuideActionManager.ForceAddClickRect("btn_heroClose", xSubObject("Close"));

        PlayerEvents.SetEventListener(CommonEventName.Change_Hero, this, e => ChangeHero(e.ps.GetInt("step")));
        PlayerEvents.SetEventListener(CommonEventName.Show_Hero_Part, this, OnShowHeroPart);
        PlayerEvents.SetEventListener(CommonEventName.Show_Breach_Anim, this, OnShowBreachAnim);
        PlayerEvents.SetEventListener(CommonEventName.Show_Up_Star, this, OnShowUpStarAnim);
        PlayerEvents.SetEventListener(CommonEventName.Change_Item_HEROS, this, RefreshSoon);
        RefreshOn("bagView.item_list", "user_info.score");
        Player.SetPropertyChangeEventListener("heroView.had", this, OnHeroes);
        // The dots follow a frame after what they tell of.
        Guide.SetEventListener("hero", this, RefreshSoon);
    }

    public override void OnShow(XEvent e)
    {
        ArrowManager.RemoveArrow();
        m_hero_id = e.ps.GetString("heroId");
        m_heroIds = e.ps["heroIds"] as List<string> ?? [];
        m_skin_res_path = "";
        xSubObject("flyingStar").SetActive(false);
        UpdateUI();
    }

    public override void OnClose(XEvent e) => m_force_up_lv = 0;

    /// <summary>Calls a method of the page that is open, be it the large or the small one.</summary>
    internal static void TellPages(string method)
    {
        UIMgr.instance.OnEvent("HeroUI", method);
        UIMgr.instance.OnEvent("HeroMiniUI", method);
    }

    /// <summary>Shows everything anew. Others call this by its name.</summary>
    public virtual void UpdateUI()
    {
        UpdateData(m_hero_id);
        ShowParts(true);
        UpdateModeSkin(m_hero.GetInt("skin_id"));
        UpdateAttritube(false);
        UpdateStar();
        Refresh();
    }

    protected internal override void OnRefused() => UpdateUI();

    /// <summary>Goes on in the list, round its ends.</summary>
    public virtual void ChangeHero(int step)
    {
        if (step == 0 || m_heroIds.Count == 0)
            return;
        m_hero_id = HeroPaging.Next(m_heroIds, m_hero_id, step);
        m_force_up_lv = 0;
        UpdateUI();
    }

    /// <summary>Shows the figure in a skin; -1 for the one that the hero wears. Others call this by its name.</summary>
    public void UpdateModeSkin(int sId)
    {
        var path = HeroController.GetHeroSkinPath(m_heroCfg.GetString("res_path"), sId < 0 ? m_hero.GetInt("skin_id") : sId);
        if (path == m_skin_res_path)
            return;
        m_skin_res_path = path;
        Model.PreviewModel(path, m_heroCfg.GetFloat("scale", 1));
    }

    protected void UpdateData(string hero_id)
    {
        m_hero = Heroes.GetHeroByID(hero_id) ?? JsonTree.Empty;
        m_heroCfg = ConfigManager.GetRow("hero", hero_id).Clone();
        (m_heroCfg["id"], m_heroCfg["lv"]) = (hero_id, 1);
    }

    /// <param name="use_xcount">Lets the numbers run to their new values.</param>
    protected void UpdateAttritube(bool use_xcount)
    {
        var level = Shown.GetInt("lv", 1);
        var values = HeroController.GetHeroProp(Shown).GetSubJsonTree("n_cp")!;
        foreach (var (label, value, _) in s_values)
            SetAttr(label + "/value", (int)MathF.Round(values.GetFloat(value), MidpointRounding.AwayFromZero), use_xcount);
        var (quality, star) = (Shown.GetInt("quality"), Shown.GetInt("star"));
        SetAttr("hero_power/value", m_heroIsLock ? (int)HeroGrowth.Power(Tables, m_hero_id, level, quality, star)
            : Heroes.PowerAt(m_hero_id, level, star, quality), use_xcount);
        SetAttr("hero_soldier/value", HeroController.GetHeroArmyLimit(Shown), false);
        xWidget<Sprite>("hero_power/icon").SetSpriteName(HeroController.GetHeroTypeIcon(m_heroCfg.GetInt("hero_type")));

        xSubObject("cur_lv").SetActive(!m_heroIsLock);
        if (!m_heroIsLock)
        {
            xLabel("cur_lv/value").SetText(BuildingStars.Level(level));
            HeroExperience.Show(xWidget<Slider>("cur_lv/bar"), level, m_hero.GetInt("exp"));
        }
        HeroSkills.Show(xSubObject("btn_skill"), m_heroCfg, m_heroIsLock ? 0 : level,
            skill => Model.PlayAnimation(skill.GetString("execute_action_id")));
    }

    protected void UpdateStar()
    {
        xWidget<Sprite>("StarGroup/star_quality").SetSpriteName($"image_s_q_{Shown.GetInt("quality", 1)}");
        for (var star = 1; star <= HeroGrowth.Stars; star++)
        {
            var sprite = xSubObject($"StarGroup/star/star{star}");
            sprite.SetActive(star <= Shown.GetInt("max_star", HeroGrowth.Stars));
            sprite.GetComponent<Sprite>().SetSpriteName(star <= Shown.GetInt("star", 1) ? "star_on" : "star_off");
        }
    }

    protected virtual void UpdateRedPoint()
    {
        xSubObject("btn_soul").SetGuidePoint(Waits(".up_star") || Waits(".brech") || Waits(".activate"));
        xSubObject("UpgradeBtn").SetGuidePoint(Waits(".up_lv"));
        xSubObject("WearEquipBtn").SetGuidePoint(Waits(".equip"));
    }

    protected bool Waits(string change) => Guide.IsNeedHandle($"hero.{m_hero_id}{change}");

    protected bool HasBetterGear => Guide.IsSet($"hero.{m_hero_id}.equip");

    /// <summary>What the player owns decides what he can do with the hero.</summary>
    protected override void Refresh()
    {
        UpdateButtons();
        UpdateHeroStone();
        UpdateEquips();
        UpdateRedPoint();
        xSubObject("buttons").LayRow(gap: 14);
    }

    protected virtual void OnShowHeroPart(XEvent e) => ShowParts(e.ps.GetBool("isShow"));

    /// <summary>
    /// The screens that come from here want the player's eyes on one hero, and have his only buttons. One of them may open while
    /// another closes.
    /// </summary>
    void ShowParts(bool isShown)
    {
        var isCovered = Array.Exists(s_covers, UIMgr.instance.IsUIActive);
        HeroPaging.ShowArrows(gameObject, isShown && !isCovered && m_heroIds.Count > 1);
        foreach (var part in OwnParts)
            xSubObject(part).SetActive(!isCovered);
        xSubObject("HeroNeedInfo").SetActive(!isCovered && !m_heroIsLock);
    }

    void UpdateEquips()
    {
        if (m_heroIsLock)
            return;
        for (var place = 1; place <= HeroGear.Places; place++)
            xWidget<XEquipViewBox>($"HeroNeedItems/{place}").SetHeroAndSlot(m_hero, place, true);
        xSubObject("WearEquipBtn").SetPossible(HasBetterGear);
        xSubObject("RemoveEquipBtn").SetActive(m_hero.GetSubJsonTree("military") is { Count: > 0 });
    }

    void OnHeroes(XEvent e)
    {
        var changes = e.ps.GetTree("change_set");
        if (!gameObject.Active)
            return;
        if (Array.Exists(s_news, Tells))
        {
            Heroes.CheckHeroCanEquipRed(Heroes.GetHeroByID(m_hero_id)!);
            UpdateUI();
        }
        else if (Tells("lv"))
        {
            // He may have learned more than his lord let him use, until that one has risen too.
            UpdateData(m_hero_id);
            UpdateAttritube(true);
            RefreshSoon(e);
        }

        bool Tells(string key) => changes.GetObject($"heroView.had.{m_hero_id}.{key}") is not null;
    }

    void SetAttr(string label, int value, bool isCounted)
    {
        var counter = xSubObject(label).GetOrAdd<XCounter>();
        if (isCounted)
            counter.CountOn(value, CountSeconds);
        else
            counter.SetTarget(value);
    }

    void TellArmy() => UITip.ShowTextTip(string.Join('\n',
        Localization.Get("Hero_Soldier_Number"),
        $"{Localization.Get("Hero_Addition_Star")}: {HeroController.GetStarArmyLimit(Shown)}",
        $"{Localization.Get("Hero_Addition_Quality")}: {HeroController.GetQualityArmyLimit(Shown)}",
        $"{Localization.Get("Hero_Addition_Lv")}: {HeroController.GetHeroLvArmyLimit(Shown)}"));
}
