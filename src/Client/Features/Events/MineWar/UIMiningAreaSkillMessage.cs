/*
 * Shows the hand-used skill that the player has learnt, or else the first two he could choose
 * from. UpdateUI reads the player's state, fills the icons and selects the first; it runs on
 * opening, after a use and when a cooldown ends. SetShowSkillUI shows the details of one skill and
 * stores it in m_selected, which is what the use and study buttons act on.
 */
namespace Crownmere;

/// <summary>The skill that a lord uses by hand in the mine war, or those among which he may still choose.</summary>
public sealed class UIMiningAreaSkillMessage : XUI
{
    /// <summary>
    /// How many skills are offered while none is learnt. They take icons 1 and 2, and icon 0
    /// belongs to a learnt skill.
    /// </summary>
    const int Choices = 2;

    JsonTree m_war = JsonTree.Empty;

    /// <summary>The skill that he has; empty when none.</summary>
    string m_learnt = "";

    string m_selected = "";

    static JsonTree Table => ConfigManager.GetTable("mine_war_skill");

    /// <summary>
    /// Follows the order of the table, which therefore decides which skills are offered.
    /// </summary>
    static IEnumerable<string> ActiveSkills => Table.GetKeys().Where(static id => Table.GetInt(id + ".isActv") == 1);

    public static void Show() => UIMgr.instance.ShowUI("MiningAreaSkillMessageUI");

    public override void OnStart()
    {
        xButton("useBtn").SetListener(_ => Calendar.MineWarActionSkillUse(m_selected, _ => UpdateUI()));
        xButton("studyBtn").SetListener(_ =>
        {
            // Hands over the selected skill, so that the tree points its arrow at it.
            UIMiningAreaSkill.Show(m_selected);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e) => UpdateUI();

    public void UpdateUI()
    {
        m_war = Player.GetTree("MineWarAction");
        m_learnt = CheckActiveSkill();
        // Runs up to and including Choices because there is one icon more than choices, the one
        // numbered 0.
        for (var i = 0; i <= Choices; i++)
            xSubObject("skillIcon" + i).SetActive(false);
        string[] offered = m_learnt == "" ? [.. ActiveSkills.Take(Choices)] : [m_learnt];
        foreach (var (i, id) in offered.Index())
        {
            // With nothing learnt the second skill (i = 1) goes to skillIcon2; a learnt one goes
            // to skillIcon0.
            var button = xButton($"skillIcon{(m_learnt == "" ? i + 1 : 0)}");
            button.gameObject.SetActive(true);
            button.GetWidget<Sprite>("icon").SetSpriteName(Table.GetString(id + ".icon"));
            button.SetListener(_ => SetShowSkillUI(button.gameObject, id));
            // Selects the first at once, so that the details and m_selected belong to what is
            // offered now.
            if (i == 0)
                SetShowSkillUI(button.gameObject, id);
        }
    }

    /// <summary>The first skill for use by hand that the player has learnt, or none.</summary>
    public string CheckActiveSkill() => ActiveSkills.FirstOrDefault(id => m_war.GetInt($"skill_list.{id}.add_time") > 0, "");

    public void SetShowSkillUI(GameObject cell, string skillId)
    {
        m_selected = skillId;
        xLabel("skillName").SetTextKey(Table.GetString(skillId + ".name"));
        xLabel("Message").SetText(ActivityController.GetMineWarSkillDesc(skillId));
        xWidget<Sprite>("nowSkillIcon").SetSpriteName(Table.GetString(skillId + ".icon"));
        xSubObject("selectSkill").LocalPosition = cell.LocalPosition;

        var isLearnt = skillId == m_learnt;
        var rest = m_war.GetInt($"skill_list.{skillId}.used_cd_expire_time") - Now;
        // Just one of the three shows: study when not learnt, use when learnt and rested, and
        // otherwise the countdown. A cooldown that expires at Now + 30 gives a rest of 30 and
        // hence the countdown.
        xSubObject("studyBtn").SetActive(!isLearnt);
        xSubObject("useBtn").SetActive(isLearnt && rest <= 0);
        xSubObject("countdownBtn").SetActive(isLearnt && rest > 0);
        // At its end UpdateUI reckons anew, and the use button takes the place of the countdown.
        if (isLearnt && rest > 0)
            xWidget<XCountdown>("countdownBtn/Text").StartCountdown(rest, UpdateUI);
    }
}
