/*
 * Draws the skills two to a step and lets the player learn one through a bubble. Learn is the
 * centre: it reads the player's state into m_war and redraws everything, which closes the bubble
 * and fills m_cells anew. The guide arrow and Refresh look up cells there, so both come after
 * Learn. A tap on a skill opens the bubble by SetQipaoPanel, whose button either says that
 * experience is lacking or asks the server, and the answer leads back to Learn.
 */
namespace Crownmere;

/// <summary>The tree of skills in the mine war. Each step offers two, of which a lord learns one.</summary>
public sealed class UIMiningAreaSkill : XUI
{
    /// <summary>How far the two skills of a step stand from its middle, and how much further those of each step below.</summary>
    const int Side = 174, Spread = 10;

    /// <summary>Where a bubble and its point lie from the skill that they are about.</summary>
    const int Aside = 58, Above = 60;

    /// <summary>
    /// Measures of the bubble: where its text begins above a button, where without one, and what is
    /// added over the text. A text 40 high makes a bubble of 83 + 40 + 18 = 141, or 16 + 40 + 18 =
    /// 74 without the button.
    /// </summary>
    const int AboveButton = 83, WithoutButton = 16, OverText = 18;

    /// <summary>
    /// Finds the left or right half of a step by skill id. UpdateSkillList empties it and
    /// UpdateOneSkillCell fills it.
    /// </summary>
    readonly Dictionary<string, GameObject> m_cells = [];

    JsonTree m_war = JsonTree.Empty;

    /// <summary>The skill that the bubble is about.</summary>
    string m_asked = "";

    static JsonTree Table => ConfigManager.GetTable("mine_war_skill");

    int Experience => m_war.GetInt("mineral_exp");

    /// <param name="guideId">The skill at which the arrow points; may be empty.</param>
    public static void Show(string guideId) =>
        Calendar.MineWarActionGetInfo(_ => UIMgr.instance.ShowUI("MiningAreaSkillUI", JsonTree.Create("guideId", guideId)));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("wold_diggings_jn1"), "wold_diggings_jn"));
        xButton("GotoBtn").SetListener(_ => GoHunting());
        xButton("jingyanAddBtn").SetListener(_ => GoHunting());
        xSubObject("QipaoClose").SetListener(_ => SetQipaoPanel(false, null, ""));
        RefreshOn(ActivityController.MineWar);
    }

    public override void OnShow(XEvent e)
    {
        // Has to come first, because the guide looks for its skill among the cells that this
        // fills.
        Learn();
        CheckSkillGuide(e.ps.GetString("guideId"));
    }

    /// <summary>Hunters bring experience while he looks. What he reads stays open.</summary>
    protected override void Refresh()
    {
        // Learn closes the bubble and clears m_asked, so the id is saved before it. If no bubble
        // was open the id is empty, matches no cell, and nothing opens.
        var asked = m_asked;
        Learn();
        if (m_cells.TryGetValue(asked, out var cell))
            SetQipaoPanel(true, cell.GetElement("skill"), asked);
    }

    public void UpdateUI()
    {
        SetQipaoPanel(false, null, "");
        UpdateJingYanInfo();
        UpdateSkillList();
    }

    /// <summary>
    /// An empty or unknown id finds no cell and shows no arrow.
    /// </summary>
    public void CheckSkillGuide(string skillId)
    {
        if (m_cells.TryGetValue(skillId, out var cell))
            ArrowManager.ShowArrowAtObj(cell.GetElement("skill"));
    }

    /// <summary>Shows in a bubble what a skill does, with a button to learn it where that may still be.</summary>
    public void SetQipaoPanel(bool isShow, GameObject? skillCell, string skillId)
    {
        var panel = xSubObject("QipaoPanel");
        panel.SetActive(isShow);
        // Remembered so that Refresh can open the same bubble again.
        m_asked = isShow ? skillId : "";
        if (!isShow || skillCell is null)
            return;
        var learn = xButton("gotoBtn");
        var bubble = xWidget<Widget>("Tips");
        var text = xLabel("TipsDesc");
        var isFar = Experience < Table.GetInt(skillId + ".exp");
        // The button stays hidden only when the experience is enough but the step is already
        // decided. With 300 of 500 it shows as not possible and a tap explains why; with 600 and
        // nothing learnt in that step it learns.
        learn.gameObject.SetActive(isFar || CheckCanStudy(skillId));
        learn.gameObject.SetPossible(!isFar);
        learn.SetListener(_ =>
        {
            if (isFar)
                UIMgr.instance.ShowMessage("wold_diggings_jn3");
            else
                Calendar.MineWarActionSkillUpgrade(skillId, _ => Learn());
        });
        text.SetText(ActivityController.GetMineWarSkillDesc(skillId));
        // Reads back the state set above, so the button must be switched before the bubble is
        // measured.
        var foot = learn.gameObject.ActiveSelf ? AboveButton : WithoutButton;
        text.gameObject.LocalPosition = text.gameObject.LocalPosition with { Y = foot };
        // The text must be set by now, since its height decides that of the bubble.
        bubble.Height = foot + text.Height + OverText;

        var place = panel.ToLocal(skillCell.Position);
        var (x, y) = (MathF.Round(place.X), MathF.Round(place.Y));
        // The bubble leans towards the middle. A skill at x = -174 gets it at -174 + 58 = -116,
        // one at 174 gets it at 116; the point is moved the opposite way, back to the skill.
        var aside = x < 0 ? Aside : -Aside;
        bubble.gameObject.LocalPosition = new(x + aside, y + Above, place.Z);
        var point = xSubObject("sanjiao");
        point.LocalPosition = point.LocalPosition with { X = -aside };
    }

    public void UpdateJingYanInfo() => xLabel("jingyanNum").SetInt(Experience);

    public void UpdateSkillList()
    {
        m_cells.Clear();
        // Ids have to run from 1 without gaps, two to a step: step 0 holds 1 and 2, step 2 holds 5
        // and 6.
        xWidget<XList>("SkillList").Fill(Enumerable.Range(0, Table.Count / 2),
            (cell, step) => UpdateSkillCell(cell, 2 * step + 1, 2 * step + 2));
    }

    public void UpdateSkillCell(GameObject cell, int skillId1, int skillId2)
    {
        // The id before the left skill is the right one of the step above, so the bar starts where
        // that step ended.
        var (needed, before) = (Table.GetInt($"{skillId1}.exp"), Table.GetInt($"{skillId1 - 1}.exp"));
        var isLearnt = IsLearnt(skillId1) || IsLearnt(skillId2);
        // Reached means that a choice is waiting: enough experience, and neither of the two
        // learnt.
        var isReached = !isLearnt && Experience >= needed;
        // With before = 200, needed = 500 and 350 experience the bar stands at 150 / 300 = 0.5.
        // The table must rise from step to step: Math.Clamp throws when its upper bound lies below
        // the lower, and equal values would divide by zero.
        cell.GetWidget<Slider>("ProgressBar").Value = (float)Math.Clamp(Experience - before, 0, needed - before) / (needed - before);
        cell.GetWidget<Label>("Lv").SetText(BuildingStars.Level(Table.GetInt($"{skillId1}.lv")));
        cell.GetWidget<Sprite>("yuan").SetSpriteName(isLearnt ? "dengji_yuanliang" : isReached ? "dengji_yuanliang2" : "dengji_yuanan");
        cell.GetElement("guang").SetActive(isReached);
        var label = cell.GetWidget<Label>("exp");
        label.SetText(isLearnt ? "" : $"{needed:N0}");
        label.Color = XColorTable.BBCodeToColor(isReached ? "D1FDFF" : "7EA3B0");
        UpdateOneSkillCell(cell.GetElement("left"), skillId1);
        UpdateOneSkillCell(cell.GetElement("right"), skillId2);
    }

    public void UpdateOneSkillCell(GameObject cell, int skillId)
    {
        var id = $"{skillId}";
        var isLearnt = IsLearnt(skillId);
        var button = cell.GetElement("skill");
        m_cells[id] = cell;
        cell.GetElement("line1").SetActive(!isLearnt);
        cell.GetElement("line2").SetActive(isLearnt);
        // The lock depends on experience alone, the mask below on whether this very skill is
        // learnt.
        cell.GetElement("skill/suo").SetActive(Experience < Table.GetInt(id + ".exp"));
        cell.GetElement("skill/zhezhao").SetActive(!isLearnt);
        cell.GetWidget<Sprite>("skillIcon").SetSpriteName(Table.GetString(id + ".icon"));
        cell.GetWidget<Label>("skillName").SetTextKey(Table.GetString(id + ".name"));
        button.SetListener(_ => SetQipaoPanel(true, button, id));
        // The whole-number division gives both skills of a step the same distance: ids 1 and 2
        // stand 174 from the middle, ids 5 and 6 stand 174 + 2 * 10 = 194.
        var far = Side + (skillId - 1) / 2 * Spread;
        button.LocalPosition = button.LocalPosition with { X = cell.Name == "left" ? -far : far };
    }

    /// <summary>Whether the player has the experience, and nothing of that step yet.</summary>
    public bool CheckCanStudy(string skillId)
    {
        var row = Table.GetSubJsonTree(skillId);
        // An unknown id has no row, and the comparison with null is false, so it can't be learnt.
        // Skills with the same lv form a step, and one learnt among them, this one included, rules
        // out the rest.
        return Experience >= row?.GetInt("exp")
            && !Table.Any(other => other.Value is JsonTree skill && skill.GetInt("lv") == row.GetInt("lv") && IsLearnt(other.Key));
    }

    /// <summary>
    /// Takes an object so that both numbers and strings can serve as the id in the path.
    /// </summary>
    bool IsLearnt(object skillId) => m_war.GetInt($"skill_list.{skillId}.add_time") > 0;

    /// <summary>Shows what the player has learnt by now.</summary>
    void Learn()
    {
        // Read from the player's own data rather than from a reply, which is why the callbacks
        // above ignore theirs.
        m_war = Player.GetTree("MineWarAction");
        UpdateUI();
    }

    /// <summary>Experience comes from patrols.</summary>
    void GoHunting()
    {
        CloseUI();
        PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Btn_Arrow, JsonTree.Create("targetId", "MINE_PATROL_SEARCH"));
    }
}
