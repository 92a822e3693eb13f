namespace Crownmere;

/// <summary>The row of a hero's four skills, each with the level that it has reached. A part of the name "hero_skill" shows one.</summary>
static class HeroSkills
{
    /// <summary>The order in which they are shown: the active one comes first.</summary>
    static readonly string[] s_order = ["sk3", "sk1", "sk2", "sk4"];

    /// <param name="row">Holds the skills, named from "1".</param>
    /// <param name="hero">His row of the table "hero".</param>
    /// <param name="lv">His level.</param>
    /// <param name="onSkill">What a tap does besides telling about the skill.</param>
    public static void Show(GameObject row, JsonTree hero, int lv, Action<JsonTree> onSkill)
    {
        for (var i = 0; i < s_order.Length; i++)
        {
            var slot = row.GetElement($"{i + 1}");
            var skill = ConfigManager.GetConfig("skill", hero.GetString(s_order[i]));
            slot.SetActive(skill is not null);
            if (skill is null)
                continue;
            var level = SkillController.getSkillUnlockLvById(hero.GetString("id"), lv, skill.GetString("id"));
            var icon = slot.GetWidget<XTextureWithMask>("Icon");
            icon.SetTextureBySpriteName(skill.GetString("icon"));
            icon.SetGray(level == 0);
            slot.GetWidget<Label>("Name").SetTextKey(skill.GetString("name"));
            slot.GetElement("Text").SetActive(level > 0);
            slot.GetElement("Text").GetComponentInChildren<Label>(inactiveToo: true).SetInt(level);
            slot.SetListener(_ =>
            {
                var shown = skill.Clone();
                shown["level"] = level;
                UITip.ShowZemHeroSkillTip(shown);
                onSkill(skill);
            });
        }
        row.LayRow(gap: 10);
    }
}
