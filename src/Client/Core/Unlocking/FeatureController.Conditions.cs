namespace Crownmere;

/// <remarks>The general conditions: what nearly every feature asks of the player.</remarks>
public sealed partial class FeatureController
{
    public bool IsLordLvEnough(JsonTree cfg) => Player.GetInt("lord.lv") >= cfg.GetInt("lord_lv");

    /// <summary>One building of the kind has the level. A row that names no building never opens by itself.</summary>
    public bool IsBuildLvEnough(JsonTree cfg)
    {
        var (kind, level) = (cfg.GetString("need_build"), cfg.GetInt("build_lv"));
        if (kind == "" || Player.GetSubJsonTree("maincity.building_list") is not { } buildings)
            return false;
        foreach (var (_, building) in buildings)
        {
            if (building is JsonTree b && b.GetString("build_id") == kind && b.GetInt("build_lv") >= level)
                return true;
        }
        return false;
    }

    public bool IsParentUnlock(JsonTree? cfg) =>
        cfg?.GetString("farther_entrance") is null or "" || CheckFeatureIsUnlock(cfg.GetString("farther_entrance"));

    /// <summary>A growth task is done when the player's open tasks all come later in the line.</summary>
    public bool IsTaskComplete(JsonTree cfg) => cfg.GetString("task_id").Split('_')[0] switch
    {
        "GD" => IsPassGrowTask(cfg.GetString("task_id")),
        "MQ" => Tasks.IsTold(cfg.GetString("task_id")),
        _ => true,
    };

    public bool IsPassGrowTask(string task_id)
    {
        if (ConfigManager.GetConfig("task_growth", task_id) is not { } task)
        {
            GlobalManager.LogError($"cfg == null, task_id={task_id}");
            return false;
        }
        var open = Player.GetStringList("task_data.grow_task");
        return open.Count > 0 && open.All(id => ConfigManager.GetConfig("task_growth", id) is not { } other
            || other.GetInt("first") != task.GetInt("first") || other.GetInt("s_id") > task.GetInt("s_id"));
    }

    /// <summary>The player's home server is old enough.</summary>
    public bool IsServerDayEnough(JsonTree cfg)
    {
        var age = cfg.GetInt("server_day");
        return age <= 0 || Now - Servers.GetSourceServerStartTime() >= age;
    }

    public bool IsPassLevel(JsonTree cfg) => IsPassLevel(cfg.GetString("arrier_auto_fire")); // sic

    /// <summary>Whether the player has passed a level of the campaign; the empty name stands for none.</summary>
    public bool IsPassLevel(string needed)
    {
        var passed = Player.GetString("dungeonView.dungeon");
        return needed == "" || (passed != "" && LevelOrder(passed) >= LevelOrder(needed));
    }

    public bool IsVipWorks(JsonTree cfg) => Player.GetInt("user_info.vip_lv") >= cfg.GetInt("vip_level");

    static int LevelOrder(string level) => ConfigManager.GetRow("barrier", level).GetInt("sort");
}
