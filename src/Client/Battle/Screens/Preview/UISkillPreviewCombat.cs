namespace Crownmere;

/// <summary>What lies over the small fight in which heroes show what they can do: a tap on a skill lets the hero use it.</summary>
public sealed class UISkillPreviewCombat : CombatScreen
{
    protected override bool HasEnd => false;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ShowSkills(m_heros[0]);
    }

    protected override void ShowHero(XActiveSkillButtonNew button, GameObject hero)
    {
        button.SetHeroJson(hero.GetPropController().__GetJsonTree());
        button.SetListener(JsonTree.Empty, _ => ShowSkills(hero));
    }

    /// <summary>Lasting skills work all the time and can't be shown.</summary>
    void ShowSkills(GameObject hero)
    {
        var skills = hero.GetCombatController().m_skills.GetKeys().ConvertAll(hero.GetCombatController().GetSkillObject)
            .OfType<ActionSkillObject>();
        xWidget<XList>("Skills").Fill(skills, (element, skill) =>
        {
            element.GetWidget<XTextureWithMask>("Icon").SetTextureBySpriteName(skill.skillProp.GetString("icon"));
            element.GetWidget<Label>("Name").SetTextKey(skill.skillProp.GetString("name"));
            element.Find("Text")!.SetActive(false);
            element.SetListener(_ => Use(hero, skill));
        });
    }

    static void Use(GameObject hero, ActionSkillObject skill)
    {
        if (hero.IsNullOrDead())
            return;
        skill.ResetCD();
        hero.GetCombatController().FillRage(true);
        if (skill.IsCanUse())
            hero.GetCombatController().SkillShowForceUseSkill(skill.SkillID);
        else
            UIMgr.instance.ShowMessage("battle_skill_wait");
    }
}
