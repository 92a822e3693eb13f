/*
 * Fills the bubbles for hero skills, lord skills and suit parts. A hero skill gets a title, a
 * description and the text that LevelTexts builds for its present and next level. The other two
 * set their picture box and then share ShowNameAndText, each with its own style.
 */
namespace Crownmere;

/// <remarks>Skills of heroes and of the lord, and parts of suits.</remarks>
public sealed partial class UITip
{
    void ShowHeroSkill(GameObject bubble, JsonTree skill)
    {
        var (id, level) = (skill.GetString("id"), skill.GetInt("level"));
        var row = ConfigManager.GetConfig("skill", id)!;
        bubble.GetWidget<Label>("label_title").SetText(
            Localization.Get(skill.GetString("name")) + (level == 0 ? "" : $"  {BuildingStars.Level(level)}"));
        bubble.GetWidget<Label>("label_desc").SetText(Cream(Localization.Get(row.GetString("desc"))));
        var text = LevelTexts(skill, level, Localization.Get(row.GetString("levelup_desc")));
        bubble.GetWidget<Label>("label_effect").SetText(text);
        // Both go when there is no level text, and come back for the next skill that has one.
        foreach (var name in new[] { "line2", "label_effect" })
            bubble.GetElement(name).SetActive(text != "");
    }

    void ShowLordSkill(GameObject bubble, JsonTree skill)
    {
        bubble.GetWidget<XZemViewBox>("zemVb").SetLordSkill(skill);
        ShowNameAndText(bubble, skill, "build_upgrade_effect/title");
    }

    void ShowSuitPart(GameObject bubble, JsonTree part)
    {
        bubble.GetWidget<XZemViewBox>("zemVb").SetSuitPart(part);
        ShowNameAndText(bubble, part, "tip_desc");
    }

    /// <summary>Puts the values of a skill into its text.</summary>
    public static string skillDesc(JsonTree skill, string desc) => TagParser.ParseSkillDesc(skill, desc);

    /// <summary>What the skill does now and at its next level, and when the hero gets there.</summary>
    static string LevelTexts(JsonTree skill, int level, string text)
    {
        var id = skill.GetString("id");
        // An inactive skill at level 0 shows nothing; at level 3 it shows that level's effect and
        // the hero level it needs.
        if (!SkillController.SkillIsActive(id))
            return level == 0 ? "" : $"{At(level)}\n\n{Needed(level)}";
        // An active skill at level 2 also shows level 3 with its hero level, unless
        // show_next_lv_desc is false or the needed hero level is 0, which counts as no next level.
        return skill.GetBool("show_next_lv_desc", true) && SkillController.GetSkillLvUnLockNeedHeroLv(id, level + 1) > 0
            ? $"{At(level)}\n\n{At(level + 1)}\n{Needed(level + 1)}" : At(level);

        string At(int level)
        {
            // The level lies over the skill, which serves as prototype, so the text gets its
            // values for that level while the skill keeps its own.
            var then = JsonTree.Create("level", level);
            then.prototype = skill;
            return $"{ColorConst.Gold}{Localization.Get("Hero_Skill_Effect", level)}:\n{ColorConst.White}{skillDesc(then, text)}[-]";
        }

        string Needed(int level) =>
            $"{Tints.Worse}({Localization.Get("word_HG")}: {SkillController.GetSkillLvUnLockNeedHeroLv(id, level)})[-]";
    }

    static void ShowNameAndText(GameObject bubble, JsonTree thing, string style)
    {
        bubble.GetWidget<Label>("name").SetTextKey(thing.GetString("name"));
        var rows = Begin(bubble);
        AddLine(rows, Localization.Get(thing.GetString("describe")), style);
        rows.Layout();
    }
}
