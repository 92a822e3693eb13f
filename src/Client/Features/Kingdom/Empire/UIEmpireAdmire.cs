/*
 * Shows up to as many emperors as the layout has slots, and lets the player admire one. OnShow
 * sets the tab, whose object name is the empire's id; OnStageToggle clears the page and asks the
 * server; UpdateUI draws whatever m_data holds, and is run again after the player has admired
 * somebody. A second, smaller screen lists the prizes for this from a table.
 */
namespace Crownmere;

/// <summary>The three greatest emperors of an empire. The player admires one of them, and is rewarded for it.</summary>
public sealed class UIEmpireAdmire : XUI
{
    const string LastHero = "H21";

    /// <summary>How the figures are turned: to each other.</summary>
    static readonly int[] s_turns = [-30, -40, 30];

    string empire_id = "";
    JsonTree? m_data;
    UIToggleEx m_stageToggle = null!;

    public UIEmpireAdmire() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string empire_id) => UIMgr.instance.ShowUI("EmpireAdmireUI", JsonTree.Create("empire_id", empire_id));

    public override void OnStart()
    {
        m_stageToggle = xWidget<UIToggleEx>("StageToggle").SetListener(OnStageToggle);
        xButton("DetailBtn").SetListener(static _ => UIEmpireAdmireRule.Show());
    }

    public override void OnShow(XEvent e)
    {
        // Emptied so that OnStageToggle doesn't take the tab for one already shown when the screen
        // is opened again.
        empire_id = "";
        m_stageToggle.SetTab(e.ps.GetString("empire_id") is { Length: > 0 } id ? id : "1", true);
    }

    void OnStageToggle()
    {
        if (m_stageToggle.currentTab?.gameObject.Name is not { } tab || tab == empire_id)
            return;
        empire_id = tab;
        // Null means that the answer is still awaited. Drawing at once with it hides the emperors
        // of the last empire and keeps the list from being called empty too early.
        m_data = null;
        UpdateUI();
        ZemActivityController.RevereView(tab, WhileOpen(info =>
        {
            // An answer for a tab that the player has left meanwhile would overwrite the data of
            // the present one.
            if (tab != empire_id)
                return;
            m_data = info;
            UpdateUI();
        }));
    }

    void UpdateUI()
    {
        // Sorted here, so the order in the answer doesn't matter. Slots are filled by position and
        // not by rank: with only ranks 1 and 3 there, they take the first two slots and the third
        // is hidden.
        List<JsonTree> best = [.. (m_data?.GetSubJsonTreeList("top3") ?? []).OrderBy(static emperor => emperor.GetInt("rank"))];
        foreach (var (i, slot) in xSubObject("Heros").Children.Index())
        {
            slot.SetActive(i < best.Count);
            // A slot beyond the three listed turns gets 0 and so stands unturned.
            if (i < best.Count)
                ShowEmperor(slot, best[i], s_turns.ElementAtOrDefault(i));
        }
        // Three cases: null while waiting, true when the answer has no emperors, false when it has
        // some.
        xWidget<EmptyState>("nobody").Show(m_data is null ? null : best.Count == 0);
    }

    void ShowEmperor(GameObject slot, JsonTree emperor, int turn)
    {
        // A head that isn't in the table of heroes is replaced by the figure of LastHero, so the
        // slot isn't left without a model.
        var hero = ConfigManager.GetConfig("hero", emperor.GetString("head")) ?? ConfigManager.GetRow("hero", LastHero);
        var model = slot.GetWidget<XModelPreviewer>("Model");
        model.prefixAnimName = "Win";
        model.PreviewModel(HeroController.GetHeroSkinPath(hero.GetString("res_path"), emperor.GetInt("skin_id")),
            0.65f, new Vector3(0, turn, 0));
        slot.GetWidget<XPlayerName>("XPlayerName").SetName(emperor.GetString("name"), gs_name: emperor.GetString("gSName"),
            k: RankEntry.ForeignKingdomOf(emperor));
        // The else branch is needed because slots are used again: without it an emperor with no
        // country could keep the flag of the one shown there before.
        if (emperor.GetString("country_code") is { Length: > 0 } country)
            slot.GetWidget<XPlayerName>("XPlayerName").ShowFlag(country);
        else
            slot.GetWidget<XPlayerName>("XPlayerName").m_show_flag = false;
        slot.GetElement("XPlayerName").LayRow();
        slot.GetWidget<Label>("Lv").SetText(Localization.Get("copy_lordUnlock", emperor.GetInt("lord_lv")));
        PlaceMark.Show(slot, "RankIcon", "RankNo", emperor.GetInt("rank"));
        slot.GetWidget<Label>("OccupyPoints").SetText(Localization.Get("capturePoints",
            XUtil.ToFormatString(emperor.GetInt64("score"), 1)));
        slot.GetWidget<Label>("Date").SetText(Localization.Get("empire_since",
            TimeMgr.instance.GetServerDateString(emperor.GetInt("hold_time"), "yyyy-MM-dd")));
        slot.GetWidget<Label>("AdmireTimes").SetText(Localization.Get("emperorGloryTIMES", emperor.GetInt("r_num")));
        slot.GetElement("admirers").LayRow();
        slot.GetElement("InfoBtn").SetListener(_ => RankEntry.Visit(emperor));
        // With no data the comparison with null is false, so the button is hidden. Otherwise it
        // shows while revere_num is 0, and one admiration hides it in all slots, whoever was
        // admired.
        slot.GetElement("AdmireBtn").SetActive(m_data?.GetInt("revere_num") < 1);
        slot.GetWidget<Button>("AdmireBtn").SetListener(_ => Activities.EmpireRevere(emperor.GetString("uidk"), empire_id, WhileOpen(_ =>
        {
            // The numbers are changed on the spot instead of asking for the view again: r_num goes
            // up by one, say from 12 to 13, and revere_num becomes 1 before UpdateUI reads it.
            m_data?.SetInt("revere_num", 1);
            emperor["r_num"] = emperor.GetInt("r_num") + 1;
            UpdateUI();
        })));
    }
}

/// <summary>What the player gets for admiring an emperor.</summary>
public sealed class UIEmpireAdmireRule : XUI
{
    public UIEmpireAdmireRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("EmpireAdmireRuleUI");

    public override void OnShow(XEvent e)
    {
        // Each list of the layout is paired with its row in the table. The prizes don't depend on
        // the empire, which is why Show takes no id.
        foreach (var (list, row) in new[] { ("reward_list", "1"), ("extra_reward_list", "2") })
            XListEx.UpdateReward(xWidget<XList>(list), ConfigManager.GetConfig("empire_revere_reward", row));
    }
}
