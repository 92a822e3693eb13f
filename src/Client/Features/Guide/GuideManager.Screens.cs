using System.Collections;

namespace Crownmere;

/// <remarks>
/// Lines that need no battle: they go home, bring something on a screen into view, or go on at another line. What they name can
/// depend on what the player has come for, which the caller of the run says.
/// </remarks>
public sealed partial class GuideManager
{
    const float ScreenPause = 0.1f;

    static readonly Dictionary<string, Func<JsonTree, IEnumerator?>> s_everywhere = new()
    {
        ["BackToCity"] = static _ => GlobalManager.currentState?.name == GlobalManager.SN_CITY ? null : CityMgr.instance.EnterCityAsync([]),
        ["ScrollUIWidgetOnView"] = static line => ScrollUIWidgetOnView(line, instance.m_ps),
        ["ScrollUIOnCenter"] = ScrollUIOnCenter,
        ["CheckAndGoto"] = static line =>
        {
            if (CheckAndGoto(line, instance.m_ps))
                instance.m_next = line.GetInt("line");
            return null;
        },
    };

    /// <summary>What the player has come for, such as a "hero_id".</summary>
    JsonTree m_ps = JsonTree.Empty;

    /// <summary>The path of an element, with the one thing in it that differs from time to time.</summary>
    internal static string GetWidgetpath(JsonTree cfg, JsonTree ps) // sic
    {
        var condition = cfg.GetString("widget_path_condition");
        var value = condition switch
        {
            "hero_id" or "slot_id" or "skill_idx" or "handbook_type" or "handbook_id" or "task_id" or "fruit_id" => ps.GetString(condition),
            "fruit_exp_item_id" => ps.GetString("item_id"),
            "property" => $"{Player.GetInt(cfg.GetString("property"))}",
            "on_daily_task_cave_scroll" => $"{XDateEx.GetWeekDay(GlobalManager.serverUTCTime)}",
            "master_hero_id" => Player.GetString("master_hero"),
            _ => null,
        };
        return value is null ? cfg.GetString("widget_path") : cfg.GetString("widget_path").Replace("{0}", value);
    }

    /// <summary>Whether the run goes on at another line.</summary>
    internal static bool CheckAndGoto(JsonTree cfg, JsonTree ps) => cfg.GetString("goto_condition") switch
    {
        "daily_task_cave_scroll_had_get" => !Tasks.IsCanTakeReward(GetWidgetpath(cfg, ps)),
        "daily_task_upgrade_skill_can_take" => Tasks.IsCanTakeReward(GetWidgetpath(cfg, ps)),
        "is_auto_battle" => Battle?.IsTeamAutoUseActiveSkill() == true,
        _ => false,
    };

    static IEnumerator ScrollUIWidgetOnView(JsonTree line, JsonTree ps)
    {
        var screen = line.GetString("ui");
        while (IsAwaited(screen))
            yield return new WaitSeconds(ScreenPause);
        var thing = GetWidgetpath(line, ps).Split('.').Aggregate(UIMgr.instance.FindUI(screen),
            static (part, name) => part?.FindDeep(name));
        thing?.GetComponentInParent<ScrollView>().SetGameObjectOnView(thing, true);
        yield return new WaitSeconds(Seconds(line));
        yield return null;
    }

    /// <summary>The screen itself turns to one of its pages.</summary>
    static IEnumerator ScrollUIOnCenter(JsonTree line)
    {
        var screen = line.GetString("ui");
        while (IsAwaited(screen))
            yield return new WaitSeconds(ScreenPause);
        yield return new WaitSeconds(Seconds(line));
        UIMgr.instance.OnEvent(screen, line.GetString("OnEvent"), JsonTree.Create("param_1", line.GetInt("page")));
        yield return null;
    }

    static bool IsAwaited(string screen) => screen != "" && instance.state == STATE.IN_GUIDE && !UIMgr.instance.IsUIActive(screen);

    static float Seconds(JsonTree line) => line.GetFloat("second") is > 0 and var seconds ? seconds : ScreenPause;
}
