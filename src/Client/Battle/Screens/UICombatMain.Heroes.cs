namespace Crownmere;

/// <remarks>The player's heroes: a tap on a head uses the hero's active skill.</remarks>
public sealed partial class UICombatMain
{
    const int MostButtons = 7;
    const string GuideTarget = "battle_hero_skill_btn_";

    static readonly string[] s_improvements = [".up_star", ".brech", ".up_lv", ".equip"];

    readonly List<XActiveSkillButtonNew> m_skillBtnList = [];

    /// <summary>Whether the hero could be made stronger, which the button says while he fights by himself.</summary>
    public bool CheckShowSkillBtnPoint(string heroId, GameObject? hero) =>
        Battle.IsTeamAutoUseActiveSkill() && !hero.IsNullOrDead() && Actor?.GetGuideController() is { } dots
        && Array.Exists(s_improvements, change => dots.IsNeedHandle("hero." + heroId + change));

    void UpdateSkillBtn()
    {
        var list = xWidget<XList>("SkillBtnList")!;
        foreach (var old in list)
            GuideActionManager.RemoveClickRect(GuideTarget + old.gameObject.Name);
        list.Resize(m_heros.Count);
        m_skillBtnList.Clear();
        foreach (var element in list)
            m_skillBtnList.Add(element.GetComponent<XActiveSkillButtonNew>()!);
        m_aMaxHp = GetMaxHp(m_heros);
        ShowOwnHp();
        for (var i = 0; i < m_skillBtnList.Count; i++)
        {
            var isShown = i < MostButtons && !m_heros[i].IsTower();
            m_skillBtnList[i].gameObject.SetActive(isShown);
            if (isShown)
                Bind(m_skillBtnList[i], m_heros[i]);
        }
        list.Layout(false);
    }

    void Bind(XActiveSkillButtonNew button, GameObject hero)
    {
        var id = hero.GetPropController().GetString("id");
        button.gameObject.Name = id;
        button.m_heroObj = hero;
        GuideActionManager.ForceAddClickRect(GuideTarget + id, button.HeroHead!.gameObject);
        button.SetHeroJson(Actor?.GetHeroController()?.GetHeroByID(id) ?? hero.GetPropController().__GetJsonTree());
        ShowPoint(button);
        button.SetListener(JsonTree.Empty, _ => OnTap(button));
        ShowHp(button);
        ShowRage(button);
        var events = hero.GetEventController();
        events.SetEventListener("property_change.hp", this, OnHp);
        events.SetEventListener("property_change.rage", this, OnRage);
        events.SetEventListener("die", this, OnDie);
        Actor?.GetPropController().SetPropertyChangeEventListener("heroView.had." + id, this, HeroPropChange);
    }

    void OnTap(XActiveSkillButtonNew button)
    {
        var id = button.gameObject.Name;
        if (CheckShowSkillBtnPoint(id, button.m_heroObj))
            Improve(id);
        else if (!GlobalManager.isPlaybackBattle && button.m_heroObj.Alive()?.GetActiveSkillController().IsCanUseActiveSkill() == true)
        {
            UIMgr.instance.PlayFX(button.gameObject.GetWidget<Widget>("hero_list")!, "ui/ui_fx_nuqi02", 1);
            button.SetCanUseSkill(false);
            Inputs.ManualUseSkill(Tick, id);
        }
    }

    /// <summary>The battle waits while the player looks after a hero; the hero's screen lets it go on.</summary>
    static void Improve(string heroId)
    {
        if (Doors.Exists("UIHeroMini", 2))
            GlobalManager.currentBattleState?.Pause();
        Doors.Open("UIHeroMini", heroId, new List<string>());
    }

    XActiveSkillButtonNew? ButtonOf(GameObject? hero) => m_skillBtnList.Find(button => button.m_heroObj == hero);

    void OnHp(XEvent e)
    {
        if (ButtonOf(e.ps.GetGameObject("go")) is not { } button || button.m_heroObj!.IsCaptive())
            return;
        ShowHp(button);
        ShowOwnHp();
    }

    void OnRage(XEvent e)
    {
        if (ButtonOf(e.ps.GetGameObject("go")) is { } button && !button.m_heroObj!.IsCaptive())
            ShowRage(button);
    }

    void OnDie(XEvent e)
    {
        if (ButtonOf(e.ps.GetGameObject("gameObject")) is { } button)
        {
            button.SetGray();
            button.SetRedPoint(false, null);
        }
        if (m_isPVPMode && Battle.aPlayerFormation.IsAllDead())
            xWidget<XActiveSkillButton>("a_player_head")!.SetRageBar(0);
    }

    /// <summary>The player has changed a hero who is in the fight: it counts at once.</summary>
    void HeroPropChange(XEvent e)
    {
        if (GlobalManager.currentBattleState is not { battleState: not BATTLE_STATE.END } battle)
            return;
        var id = e.eventName.Split('.')[3];
        if (battle.aPlayerFormation.GetHero(id) is not { } hero || hero.IsDead())
            return;
        hero.GetCombatController().RefreshCombatProps();
        if (ButtonOf(hero) is not { } button)
            return;
        button.SetHeroJson(Actor!.GetHeroController().GetHeroByID(id)!);
        ShowPoint(button);
        ShowRage(button);
    }

    void OnHeroNews(XEvent e) => UpdateUpdateSkillBtnPoint();

    void UpdateUpdateSkillBtnPoint() => m_skillBtnList.ForEach(ShowPoint);

    void ShowPoint(XActiveSkillButtonNew button) => button.SetRedPoint(
        CheckShowSkillBtnPoint(button.gameObject.Name, button.m_heroObj), static tapped => Improve(tapped.GetString("heroId")));

    static void ShowHp(XActiveSkillButtonNew button)
    {
        var combat = button.m_heroObj!.GetCombatController();
        button.SetHpBar(Share(combat.GetHP(), combat.GetMaxHP()));
    }

    static void ShowRage(XActiveSkillButtonNew button)
    {
        var combat = button.m_heroObj!.GetCombatController();
        button.SetRageBar(Share(combat.GetRage(), combat.GetMaxRage()));
    }

    static float Share(long part, long whole) => whole > 0 ? (float)part / whole : 0;
}
