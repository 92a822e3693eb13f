/*
 * Asks the player to confirm a level by showing the skills at their present and coming levels, the
 * hero's power before and after, and the costs. Show passes the list and the callback as view
 * data, OnShow fills the page from it, and the "enter" button closes the page and runs the
 * callback.
 */
namespace Crownmere;

/// <summary>Shows which skills a costly level makes stronger, before the player pays for it.</summary>
public sealed class UIHeroUpLvTip : XUI
{
    public UIHeroUpLvTip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="list">The skills with the level ("lv") that they reach.</param>
    /// <param name="cb">The player wants the level.</param>
    public static void Show(string hero_id, List<JsonTree> list, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("HeroUpLvTipUI", JsonTree.Create("hero_id", hero_id, "skill_list", list, "cb", cb));

    public override void OnStart()
    {
        xButton("enter").SetListener(_ =>
        {
            // Taken out before closing, so that the call below no longer depends on the page's
            // view data.
            var cb = viewData!.GetUIEventCallback("cb");
            CloseUI();
            cb?.Invoke(JsonTree.Empty);
        });
    }

    public override void OnShow(XEvent e)
    {
        var hero = Heroes.GetHeroByID(e.ps.GetString("hero_id"))!;
        xWidget<XList>("skillList").Fill(e.ps.GetSubJsonTreeList("skill_list"), (row, next) =>
        {
            var id = next.GetString("id");
            var skill = ConfigManager.GetRow("skill", id);
            row.GetWidget<XZemViewBox>("CurSkill").SetHeroSkill(skill, hero.GetInt("skills." + id), false);
            row.GetWidget<XZemViewBox>("NextSkill").SetHeroSkill(skill, next.GetInt("lv"), false);
            row.GetWidget<Label>("name").SetTextKey(skill.GetString("name"));
        });

        var level = hero.GetInt("lv");
        // Only the level differs from the hero's present state: at level 20 this asks for his
        // power at 21 with the same stars and quality.
        var next = Heroes.PowerAt(hero.GetString("id"), level + 1, hero.GetInt("star"), hero.GetInt("quality"));
        xLabel("curPower").SetText(XUtil.ToFormatString(HeroController.GetHeroSword(hero), 1));
        xLabel("nextPower").SetText(XUtil.ToFormatString(next, 1));
        HeroController.GetHeroNextLvUpCondition(level, out var exp, out var gold, out var dust);
        HeroCosts.Show(xSubObject("conditionG"), exp, gold, dust);
    }
}
