namespace Crownmere;

/// <remarks>The mine war has a map of its own, with buttons for what can be done there.</remarks>
public sealed partial class UIMain
{
    const string MineSkills = "MineWarAction.skill_list";

    static JsonTree SkillTable => ConfigManager.GetTable("mine_war_skill");

    /// <summary>Asks before the player leaves the mines; he can spare himself the question for the rest of the day.</summary>
    public static void LeaveMines(Action leave) =>
        UIMgr.instance.AskDaily(Lord.uidk + "ClickMineCityBtn", Localization.Get("wold_diggings_LK"), leave);

    void ShowFreeMove(UIFunctionButton button)
    {
        if (ActivityController.GetMineWarFreeMigrateCD() is > 0 and var left)
            CountTo(button, Now + left);
        else
            button.SetActiveTimeText(Localization.Get("free_shop"));
    }

    /// <summary>Skills come in pairs, of which the player takes one; shows how much ore he has of what the next pair needs.</summary>
    static void ShowSkillProgress(UIFunctionButton button)
    {
        var progress = button.gameObject.Find("mine_skill_progress")
            ?? GlobalManager.CreatePrefab(button.gameObject, "UI/mine_skill_progress")!;
        progress.SetActive(true);
        button.ShowIconName(false);
        var firsts = Enumerable.Range(0, SkillTable.Count / 2).Select(static pair => pair * 2 + 1).ToArray();
        var next = Array.Find(firsts, static first => !IsTaken(first) && !IsTaken(first + 1));
        var needed = SkillTable.GetInt($"{(next > 0 ? next : firsts.LastOrDefault())}.exp");
        var ore = Player.GetInt("MineWarAction.mineral_exp");
        progress.GetWidget<Label>("progressLbl").SetText(XUtil.OutOf(ore, needed));
        progress.GetWidget<Sprite>("progressIcon").FillAmount = needed > 0 ? Math.Clamp((float)ore / needed, 0, 1) : 0;

        static bool IsTaken(int skill) => Player.GetInt($"{MineSkills}.{skill}.add_time") > 0;
    }
}
