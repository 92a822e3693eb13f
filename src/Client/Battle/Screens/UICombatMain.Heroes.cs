/*
 * Binds each hero's button to his data, guide target and taps, and keeps it right when he changes
 * or dies. ShowHero registers a button under the name of its game object, which is the hero's id,
 * and the handlers look him up by it. OnTap leads either to the improvement screen or to a skill
 * input for the current tick. ShowPoint draws the red dot by the same test that OnTap asks, so dot
 * and tap agree.
 */
namespace Crownmere;

/// <remarks>The player's heroes: a tap on a head uses the hero's active skill.</remarks>
public sealed partial class UICombatMain
{
    const string GuideTarget = "battle_hero_skill_btn_";

    static readonly string[] s_improvements = [".up_star", ".brech", ".up_lv", ".equip"];

    /// <summary>Whether the hero could be made stronger, which the button says while he fights by himself.</summary>
    public bool CheckShowSkillBtnPoint(string heroId, GameObject? hero) =>
        Battle.IsTeamAutoUseActiveSkill() && !hero.IsNullOrDead() && Actor?.GetGuideController() is { } dots
        && Array.Exists(s_improvements, change => dots.IsNeedHandle("hero." + heroId + change));

    protected override void ShowHero(XActiveSkillButtonNew button, GameObject hero)
    {
        var id = button.gameObject.Name;
        GuideActionManager.ForceAddClickRect(GuideTarget + id, button.HeroHead!.gameObject);
        // The player's own record comes first; without one, the button shows the properties of the
        // unit itself.
        button.SetHeroJson(Actor?.GetHeroController()?.GetHeroByID(id) ?? hero.GetPropController().__GetJsonTree());
        ShowPoint(button);
        button.SetListener(JsonTree.Empty, _ => OnTap(button));
        Actor?.GetPropController().SetPropertyChangeEventListener("heroView.had." + id, this, HeroPropChange);
    }

    protected override void OnDie(XEvent e)
    {
        base.OnDie(e);
        ButtonOf(e.ps.GetGameObject("gameObject"))?.SetRedPoint(false, null);
    }

    void ForgetGuideTargets()
    {
        // The key is built from the button's name, so this must run while the buttons still bear
        // the names they were registered with; OnShow calls it ahead of base.OnShow.
        foreach (var old in m_skillBtnList)
            GuideActionManager.RemoveClickRect(GuideTarget + old.gameObject.Name);
    }

    void OnTap(XActiveSkillButtonNew button)
    {
        var id = button.gameObject.Name;
        // True only while the team fights by itself, so in manual play a tap goes on to the skill
        // even if the hero could be improved.
        if (CheckShowSkillBtnPoint(id, button.m_heroObj))
            Improve(id);
        else if (!GlobalManager.isPlaybackBattle && button.m_heroObj.Alive()?.GetActiveSkillController().IsCanUseActiveSkill() == true)
        {
            UIMgr.instance.PlayFX(button.gameObject.GetWidget<Widget>("hero_list"), "ui/ui_fx_nuqi02", 1);
            button.SetCanUseSkill(false);
            Inputs.ManualUseSkill(Tick, id);
        }
    }

    /// <summary>The battle waits while the player looks after a hero; the hero's screen lets it go on.</summary>
    static void Improve(string heroId)
    {
        GlobalManager.currentBattleState?.Pause();
        StandUpright();
        UIHeroMini.Show(heroId, []);
    }

    /// <summary>The player has changed a hero who is in the fight: it counts at once.</summary>
    void HeroPropChange(XEvent e)
    {
        if (GlobalManager.currentBattleState is not { battleState: not BATTLE_STATE.END } battle)
            return;
        // The id is the fourth dotted part of the event's name; a shorter name would throw here.
        var id = e.eventName.Split('.')[3];
        if (battle.aPlayerFormation.GetHero(id) is not { } hero || hero.IsDead())
            return;
        var combat = hero.GetCombatController();
        // Read before the refresh, since only the difference is added to the total: a rise from
        // 1000 to 1200 adds 200.
        var before = combat.GetMaxHP();
        combat.RefreshCombatProps();
        m_aMaxHp += combat.GetMaxHP() - before;
        ShowOwnHp();
        if (ButtonOf(hero) is not { } button)
            return;
        button.SetHeroJson(Actor!.GetHeroController().GetHeroByID(id)!);
        ShowPoint(button);
        ShowHp(button);
        ShowRage(button);
    }

    void OnHeroNews(XEvent e) => UpdateUpdateSkillBtnPoint();

    void UpdateUpdateSkillBtnPoint() => m_skillBtnList.ForEach(ShowPoint);

    void ShowPoint(XActiveSkillButtonNew button) => button.SetRedPoint(
        CheckShowSkillBtnPoint(button.gameObject.Name, button.m_heroObj), static tapped => Improve(tapped.GetString("heroId")));
}
