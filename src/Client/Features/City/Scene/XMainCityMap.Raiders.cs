namespace Crownmere;

/// <remarks>
/// Raiders who burn fields in the city until the player beats them in a level of the campaign. The table says which levels have
/// some; those whose "open" is 0 stay away.
/// </remarks>
public sealed partial class XMainCityMap
{
    const string Lock = "icon_suo", Fight = "icon_SwordCross@Steel";
    const float Flight = 70;

    /// <summary>Lets raiders in, and drives them out again when their level has been won.</summary>
    public void CheckGuideAnim()
    {
        var haveFled = false;
        foreach (var (level, row) in ConfigManager.GetTable("city_raid"))
        {
            if (row is not JsonTree raid || raid.GetInt("open") == 0)
                continue;
            var isBeaten = Features.IsPassLevel(level);
            if (m_scenePanel.Find(level) is { } sign && isBeaten)
            {
                AfterKillMonster(raid, sign);
                haveFled = true;
            }
            else if (!isBeaten)
                CheckCombatState(level, raid);
        }
        if (haveFled)
            UIMgr.instance.ShowMessage("raid_over");
    }

    /// <summary>A sign above the burning fields leads to the fight if it is the next one and the player's tasks have come to it.</summary>
    void CheckCombatState(string level, JsonTree raid)
    {
        if (m_scenePanel.Find(level) is null)
            InitMonster(level, raid);
        var (sign, isNext) = (m_scenePanel.Find(level)!, IsNext(level, raid));
        sign.Find("icon")!.GetComponent<Sprite>()!.SpriteName = isNext ? Fight : Lock;
        if (isNext)
            GuideActionManager.ForceAddClickRect("battle_enter_" + level, sign);
    }

    static bool IsNext(string level, JsonTree raid)
    {
        var task = ConfigManager.GetRow("task_growth", raid.GetString("task")).GetInt("s_id");
        return Campaign.IsLevelActive(level) && Tasks.GetGrowTaskList().Exists(open => open.s_id >= task);
    }

    void InitMonster(string level, JsonTree raid)
    {
        var sign = Figure(level, "raid_sign", Place(raid.GetInt("sign.x"), raid.GetInt("sign.y")));
        var post = Place(raid.GetInt("stand.x"), raid.GetInt("stand.y"));
        var ends = Places(raid, "patrol");
        Raider(level, 0, post).Walk([post], null);
        Patrol(Raider(level, 1, ends[0]), ends[1], ends[0]);
        sign.SetListener(_ => StartKillMonster(level, raid));
        foreach (var field in Fields(raid))
            field.Raid(raid.GetString("picture"), () => StartKillMonster(level, raid));
    }

    /// <summary>Lets the player choose his team and drive the raiders out. A tired lord stays at home.</summary>
    static void StartKillMonster(string level, JsonTree raid)
    {
        if (!IsNext(level, raid))
            UIMgr.instance.ShowMessage("raid_later");
        else if (UIUseStamina.IsFitFor(ConfigManager.GetRow("barrier_reward", level).GetInt("P_win")))
            Campaign.ChooseTeam(level, enBattleType.mainLine);
    }

    /// <summary>The fires go out with a bang, and the raiders run for the gate.</summary>
    void AfterKillMonster(JsonTree raid, GameObject sign)
    {
        MoveToBuildIdu(sign.Name, null, false);
        foreach (var field in Fields(raid))
            field.Raid(null);
        for (var i = 0; i < 2; i++)
        {
            var raider = m_scenePanel.Find(Raider(sign.Name, i))!.GetComponent<CityWalker>()!;
            raider.Speed = Flight;
            raider.gameObject.Name = "fleeing";
            raider.Walk(Places(raid, "flee"), raider.gameObject.Destroy);
        }
        sign.Discard();
    }

    static void Patrol(CityWalker raider, Vector2 to, Vector2 back) => raider.Walk([to], () => Patrol(raider, back, to));

    static string Raider(string level, int number) => $"{level}_raider{number}";

    CityWalker Raider(string level, int number, Vector2 place)
    {
        var raider = Figure(Raider(level, number), "walkAnim", place).GetComponent<CityWalker>()!;
        raider.Who = "raider";
        return raider;
    }

    IEnumerable<ResourcesItem> Fields(JsonTree raid) =>
        raid.GetStringList("fields").Select(place => m_scenePanel.Find(place)!.GetComponent<ResourcesItem>()!);

    static Vector2 Place(int x, int y) => SceneItem.GetBuildingPosition(x, y);

    static Vector2[] Places(JsonTree raid, string path) =>
        [.. raid.GetIntList(path).Chunk(2).Select(static point => Place(point[0], point[1]))];
}
