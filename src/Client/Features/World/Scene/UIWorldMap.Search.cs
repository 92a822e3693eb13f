namespace Crownmere;

/// <remarks>
/// Ways into the search of the map, for tasks and other screens. What is searched for is a number of <see cref="MAP_TP"/>.
/// </remarks>
public sealed partial class UIWorldMap
{
    const string EveryField = "res";
    const float SearchDelay = 0.5f, DelayAfterClouds = 0.2f;

    /// <summary>Opens the search over the map.</summary>
    /// <param name="type">What to search for.</param>
    /// <param name="lv">Its level; 0 for the highest monster that the player may fight, or else the lowest.</param>
    /// <param name="resId">Which field.</param>
    public static void openSearchRes(int type = EnumKingdom.TYPE_MONSTER, int lv = 0, string? resId = null)
    {
        if (GlobalManager.is_mine_war_map)
        {
            UIMgr.instance.ShowMessage("wold_diggings_caozuo2");
            return;
        }
        // A hunt that the player has put off would have him look for its game, whatever he is after now.
        var game = TaskManager.instance.waitTask?.type switch
        {
            TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM => EnumKingdom.TYPE_MONSTER,
            TASK_SUB_TYPE.PUBLISH_MASS => EnumKingdom.TYPE_NEST,
            _ => type,
        };
        if (game != type)
            TaskManager.instance.waitTask = null;
        if (!UIMain.inWorld || WorldMap.IsAbroad)
            Show();
        openSearchResView(type, lv, resId);
    }

    public static void openSearchResView(int type, int lv, string? resId, float delayTime = SearchDelay)
    {
        if (!Features.CheckFeatureIsUnlock(Search))
            return;
        // What the search finds must not lie behind the window from which the player came.
        if (UIMain.inWorld)
            UIMgr.instance.CloseAllActivityUIWithout([UIMain.Name, Name]);
        var level = lv != 0 ? lv : type == EnumKingdom.TYPE_MONSTER ? Player.GetInt("monster_lock_lv", 1) : 1;
        var field = type == EnumKingdom.TYPE_RES && resId == EveryField ? null : resId;
        WorldMap.CallLater(delayTime, () => UISearchResPanel.Show(type, level, field, false, null));
    }

    /// <summary>Goes to the castle first.</summary>
    public static void openSearchResByCloud(int type = EnumKingdom.TYPE_MONSTER, int lv = 0, string? resId = null, Action? cb = null)
    {
        var isOpen = UIMain.inWorld && !UIMgr.instance.IsUIActive("LevelUI");
        ShowAndMove(Lord.x, Lord.y, k: Lord.k, cloudEndcb: isOpen ? null : Go);
        if (isOpen)
            Go();

        void Go()
        {
            openSearchResView(type, lv, resId, DelayAfterClouds);
            cb?.Invoke();
        }
    }

    /// <summary>Goes to the nearest thing of a kind.</summary>
    /// <param name="type">What to look for.</param>
    /// <param name="resName">Which one of the kind; for fields the name of a <see cref="ResType"/>.</param>
    /// <param name="lv">Its level.</param>
    /// <param name="checkSearch">Only what the player may search for by himself.</param>
    public static void SearchResAndMoveWorldMap(int type, string resName, int lv, bool checkSearch = true)
    {
        if (checkSearch && !ConfigManager.GetTable("search").Values.OfType<JsonTree>()
            .Any(row => row.GetInt("type") == type && row.GetString("name") == resName))
        {
            UIMgr.instance.ShowMessage("msg_code_303");
            return;
        }
        var limits = checkSearch ? ConfigManager.GetConfig("search_new", $"{City.GetBuildLv(EnumBuildName.Castle)}") : null;
        var level = (type, limits) switch
        {
            (EnumKingdom.TYPE_NEST, { } row) => Math.Max(row.GetInt("lair_min"), Math.Min(lv, row.GetInt("lair_max"))),
            ((int)MAP_TP.MONSTER_NEW, { } row) => Math.Max(row.GetInt("monste_min"), Math.Min(lv, row.GetInt("monste_max"))), // sic
            _ => lv,
        };
        var id = type switch
        {
            EnumKingdom.TYPE_RES when Enum.TryParse<ResType>(resName, out var field) => $"{(int)field}",
            EnumKingdom.TYPE_NEST => WorldController.GetLairIdByLv(level),
            (int)MAP_TP.MONSTER_NEW => resName,
            _ => "",
        };
        WorldMap.GetSearchResPos(type, level, id, found => GoToFound(type, found.GetSubJsonTree("pos")), task: 1);
    }

    /// <summary>Goes to the field nearest to the castle of those that the map knows.</summary>
    /// <param name="target">The name of a <see cref="ResType"/>, or any.</param>
    void GoToField(string target)
    {
        var wanted = Enum.TryParse<ResType>(target, out var kind) ? kind : ResType.ALL;
        if (WorldMap.FindNearestRes(MAP_TP.RES, wanted, "", 0, isCurPos: false) is { } nearest)
            OnScrollTo(nearest.GetInt("x"), nearest.GetInt("y"));
    }

    static void GoToFound(int type, JsonTree? pos)
    {
        if (pos is null or { Count: 0 })
        {
            UIMgr.instance.ShowMessage("search_kingdom_tips2");
            TaskManager.instance.waitTask = null;
            return;
        }
        if (UIMain.inWorld)
            UIMgr.instance.CloseAllActivityUIWithout([UIMain.Name, Name]);
        ShowAndMove(pos.GetInt("x"), pos.GetInt("y"), k: Lord.k);
        if (type == EnumKingdom.TYPE_RES)
            PlayerEvents.FireEvent(CommonEventName.FindResGrid, JsonTree.Create("pos", pos));
    }

    /// <summary>The task for whose sake the player has come here may want him to search first.</summary>
    void PointAtSearch()
    {
        if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM or TASK_SUB_TYPE.PUBLISH_MASS
            && xSubObject(Search) is { Active: true } button)
            ArrowManager.ShowArrowAtObj(button, ArrowDirection.BUTTOM);
    }
}
