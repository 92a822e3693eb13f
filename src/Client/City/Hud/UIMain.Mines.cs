namespace Crownmere;

/// <remarks>The mine war has a map of its own, with buttons for what can be done there.</remarks>
public sealed partial class UIMain
{
    const string MineSkills = "MineWarAction.skill_list";

    static JsonTree SkillTable => ConfigManager.GetConfig("mine_war_skill") ?? JsonTree.Empty;

    /// <summary>When the player's camp may move for free again.</summary>
    public static int FreeMoveAt => Player.GetInt("MineWarAction.move_cd_expire_time");

    /// <summary>Asks before the player leaves the mines; he can spare himself the question for the rest of the day.</summary>
    public static void LeaveMines(Action leave) =>
        UIMgr.instance.AskDaily(Lord.uidk + "ClickMineCityBtn", Localization.Get("wold_diggings_LK"), leave);

    /// <summary>The first skill that the player has used and that rests now.</summary>
    static int SkillRestsUntil() => Player.GetSubJsonTree(MineSkills) is not { } skills ? 0 : skills
        .Where(static skill => SkillTable.GetInt(skill.Key + ".isActv") > 0 && skill.Value is JsonTree own && own.GetInt("add_time") > 0)
        .Select(static skill => ((JsonTree)skill.Value!).GetInt("used_cd_expire_time")).FirstOrDefault(static end => end > Now);

    void ShowFreeMove(UIFunctionButton button)
    {
        if (FreeMoveAt > Now)
            CountTo(button, FreeMoveAt);
        else
            button.SetActiveTimeText(Localization.Get("free_shop"));
    }

    /// <summary>Skills come in pairs, of which the player takes one; shows how much ore he has of what the next pair needs.</summary>
    static void ShowSkillProgress(UIFunctionButton button)
    {
        var progress = button.gameObject.Find("mine_skill_progress") ?? GlobalManager.CreatePrefab(button.gameObject, "UI/mine_skill_progress")!;
        progress.SetActive(true);
        button.ShowIconName(false);
        var firsts = Enumerable.Range(0, SkillTable.Count / 2).Select(static pair => pair * 2 + 1).ToArray();
        var next = Array.Find(firsts, static first => !IsTaken(first) && !IsTaken(first + 1));
        var (ore, needed) = (Player.GetInt("MineWarAction.mineral_exp"), SkillTable.GetInt($"{(next > 0 ? next : firsts.LastOrDefault())}.exp"));
        progress.GetWidget<Label>("progressLbl").SetText($"{ore}/{needed}");
        progress.GetWidget<Sprite>("progressIcon").FillAmount = needed > 0 ? Math.Clamp((float)ore / needed, 0, 1) : 0;

        static bool IsTaken(int skill) => Player.GetInt($"{MineSkills}.{skill}.add_time") > 0;
    }
}
