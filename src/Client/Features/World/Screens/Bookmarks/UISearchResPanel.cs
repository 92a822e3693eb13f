/*
 * Keeps one chosen row of the "search" table and one level, and shows both in a list, a pager and
 * a slider. OnShow settles type, level and id from the caller, the stored last search or a waiting
 * monster task, fills the list and calls Select. Clicks on cells also go through Select, which
 * sets selectedId and then calls SetLevel; the buttons and the slider call SetLevel directly.
 * SetLevel is where the level is clamped and where the search button is compared with m_failed.
 * The row's type and highest level are read anew from selectedId each time, so selectedId has to
 * be set before them.
 */
namespace Crownmere;

/// <summary>
/// Searches the map for the nearest field, monster or lair of a level. It stays open for the next search until another screen opens, and
/// remembers what was searched for last.
/// </summary>
public sealed partial class UISearchResPanel : XUI
{
    const string Name = "SearchResPanelUI", Table = "search";

    const string Last = nameof(UISearchResPanel) + ".", LAST_SEARCH_TYPE = Last + nameof(LAST_SEARCH_TYPE),
        LAST_SEARCH_ID = Last + nameof(LAST_SEARCH_ID), SEARCH_ID_LV = Last + "SEARCH_ID_LV.";

    /// <summary>So many show beside the one in the middle.</summary>
    const int Aside = 2;

    /// <summary>Screens that come and go over the map without ending the search.</summary>
    static readonly HashSet<string> s_others =
    [
        Name, "UIMainUI", "MainCityUI", "WorldMapUI", "TaskRewardUI", "AutoHiddenMessageUI", "null", "SceneLoadingUI", "NetworkLoadingUI",
        "CloudLoadingUI", "ScreenMaskUI", "FlowTipUI", "HorseRaceLampUI", "TipUI", "HoverTipUI",
    ];

    string selectedId = "";
    int selectedLv = 1;

    /// <summary>The last search that found nothing; it can't be repeated.</summary>
    (int Type, int Level, string Id)? m_failed;

    UICenterXListOnScrollView Pager => xWidget<UICenterXListOnScrollView>("strip");

    Slider slider => xWidget<Slider>("progress");

    JsonTree Selected => ConfigManager.GetRow(Table, selectedId);

    int selectedType => Selected.GetInt("type");

    /// <summary>
    /// At least 1, because Math.Clamp in SetLevel throws if the upper bound is below the lower one.
    /// </summary>
    int slider_maxNum => Math.Max(1, Selected.GetInt(GlobalManager.IS_ANCIENT ? "ancient_lv" : "lv"));

    static bool IsTaskForMonsters => TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM;

    /// <param name="type">What to search for, a number of <see cref="MAP_TP"/>.</param>
    /// <param name="lv">Its level.</param>
    /// <param name="resId">Which one; null for the first of the kind.</param>
    /// <param name="usePlayerPrefs">Takes what was searched for last instead, if anything was.</param>
    /// <param name="cb">Called when the panel opens.</param>
    public static void Show(int type, int lv, string? resId, bool usePlayerPrefs, Action? cb) =>
        WorldMap.ReqGetKingdomFlagList(Player.GetInt("k"), 1, () =>
        {
            // Runs in the callback of the flag list request, so the panel opens only after that,
            // and cb comes after ShowUI.
            UIMgr.instance.ShowUI(Name, JsonTree.Create("type", type, "resId", resId, "lv", lv, "usePlayerPrefs", usePlayerPrefs));
            cb?.Invoke();
        });

    public override void OnStart()
    {
        Pager.SetListener(OnTurn);
        xButton("PreBtn").SetListener(_ => Pager.CenterPre());
        xButton("NextBtn").SetListener(_ => Pager.CenterNext());
        xButton("Add").SetListener(_ => SetLevel(selectedLv + 1));
        xButton("Reduce").SetListener(_ => SetLevel(selectedLv - 1));
        xButton("btnSearch").SetListener(_ => Search());
        // Maps the slider's 0 to 1 onto the levels from 1 to the highest: with 30 levels, 0.5
        // gives 14.5, which rounds to the even 14, hence level 15. isDragged keeps SetLevel from
        // writing the slider back while it is being moved.
        slider.OnChange.Add(_ => SetLevel(1 + (int)MathF.Round(slider.Value * (slider_maxNum - 1)), isDragged: true));
        // Once the drag ends, the slider snaps to the exact place of the level that was reached.
        slider.OnDragFinished = () => SetLevel(selectedLv);
        PlayerEvents.SetEventListener(CommonEventName.ShowUI, this, CloseThis);
    }

    public override void OnShow(XEvent e)
    {
        var type = e.ps.GetInt("type");
        var level = e.ps.GetInt("lv", 1);
        var id = e.ps.GetString("resId");
        // With no stored id, the caller's type, level and id stay in force.
        if (e.ps.GetBool("usePlayerPrefs") && PlayerPrefs.GetString(LAST_SEARCH_ID) is { Length: > 0 } last)
            (type, level, id) = (PlayerPrefs.GetInt(LAST_SEARCH_TYPE, EnumKingdom.TYPE_MONSTER), LastLevel(last), last);
        // A monster task outranks both the stored search and the caller's type and level. The id
        // is read from the event again, since the stored one may have replaced it above.
        if (IsTaskForMonsters)
        {
            var task = TaskManager.instance.waitTask!;
            (type, id) = (EnumKingdom.TYPE_MONSTER, e.ps.GetString("resId"));
            level = task.type == TASK_SUB_TYPE.MONSTER_LV ? task.targetState : Player.GetInt("monster_lock_lv", 1);
        }
        // Must come before Select, whose SetLevel compares with it; opening the panel anew thus
        // allows a failed search again.
        m_failed = null;
        var rows = updateList();
        // An empty id accepts the first row of the type; otherwise the id has to match too.
        var fitting = rows.Find(row =>
            ConfigManager.GetConfig(Table, row)!.GetInt("type") == type && (id == "" || IdOf(ConfigManager.GetConfig(Table, row)!) == id));
        // If nothing fits, the first row is taken with the same level, which SetLevel clamps to
        // that row's range. With no rows, nothing is selected.
        if (rows.Count > 0)
            Select(fitting ?? rows[0], level);
    }

    public override void OnClose(XEvent e)
    {
        if (GlobalManager.main_actor.IsAlive())
            PlayerEvents.FireEvent(CommonEventName.FindResGrid);
    }

    static int LastLevel(string id) => PlayerPrefs.GetInt(SEARCH_ID_LV + id, 1);

    /// <summary>What a row of the table is remembered by: monsters by their type.</summary>
    static string IdOf(JsonTree row) =>
        row.GetInt("type") == EnumKingdom.TYPE_MONSTER ? row.GetString("name").Split('_')[^1] : row.GetString("name");

    /// <summary>Lists what lives in the kingdom, and gives the rows.</summary>
    List<string> updateList()
    {
        var monsters = Player.__GetJsonTree().GetStringList("cur_monster_id");
        // Monsters are listed only if their id is in "cur_monster_id", and MINE_SPAR only on the
        // mine war map; every other row stays.
        var rows = ConfigManager.GetTable(Table).Where(row => row.Value is JsonTree target
            && (target.GetInt("type") != EnumKingdom.TYPE_MONSTER || monsters.Contains(IdOf(target)))
            && (target.GetString("name") != nameof(ResType.MINE_SPAR) || GlobalManager.is_mine_war_map))
            .Select(static row => row.Key).ToList();
        xWidget<XList>("List").Fill(rows, (cell, id) =>
        {
            var row = ConfigManager.GetConfig(Table, id)!;
            var (text, picture) = Describe(row);
            cell.Name = id;
            cell.GetWidget<Label>("name").SetText(text);
            var isMonster = row.GetInt("type") == EnumKingdom.TYPE_MONSTER;
            cell.GetElement("res").SetActive(!isMonster);
            cell.GetElement("monster").SetActive(isMonster);
            cell.GetWidget<Sprite>(isMonster ? "monster" : "res").SetSpriteName(picture);
            // A click brings back the level last searched for with this id, or 1 if there is none.
            cell.SetListener(_ => Select(id, LastLevel(IdOf(row))));
        });
        return rows;
    }

    static (string Text, string Picture) Describe(JsonTree row)
    {
        var name = row.GetString("name");
        switch (row.GetInt("type"))
        {
            case EnumKingdom.TYPE_RES:
                var field = (int)Enum.Parse<ResType>(name);
                return (Localization.Get($"res_point_{field}"), Tile(MAP_TP.RES, field));
            case EnumKingdom.TYPE_MONSTER:
                return (Localization.Get(name), WorldController.GetMonsterCfg(int.Parse(IdOf(row)), 1)
                    ?.GetString("icon") ?? "");
            default:
                return (Localization.Get("dungeon_function_1"), Tile(MAP_TP.BOSS, 0));
        }

        static string Tile(MAP_TP kind, int id) =>
            MapMgr.instance.GetTileIdByBuildType((int)kind, id, 1).ToString();
    }

    void Select(string id, int level)
    {
        // Set before SetLevel, which finds the row, its highest level and its cell by this id.
        selectedId = id;
        foreach (var (i, cell) in xWidget<XList>("List").Index())
        {
            cell.gameObject.GetElement("effect").SetActive(cell.gameObject.Name == id);
            // Clears the level on each cell; SetLevel below writes it on the chosen one alone.
            cell.gameObject.GetWidget<Label>("lv").SetText("");
            // Keeps two cells on either side of the middle: with 10 cells the centre ranges from 2
            // to 7, so cell 0 centres 2 and cell 9 centres 7. With five cells or fewer it is 2
            // each time.
            if (cell.gameObject.Name == id)
                Pager.CenterPageIndex(Math.Clamp(i, Aside, Math.Max(Aside, xWidget<XList>("List").count - 1 - Aside)), true);
        }
        SetLevel(level);
        // While such a task waits, choosing a monster points the arrow at the search button;
        // choosing anything else drops the task.
        if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM or TASK_SUB_TYPE.PUBLISH_MASS)
        {
            if (selectedType == EnumKingdom.TYPE_MONSTER)
                ArrowManager.ShowArrowAtObj(xSubObject("btnSearch"), ArrowDirection.BUTTOM);
            else
                TaskManager.instance.waitTask = null;
        }
    }

    /// <summary>The strip ends with its first and its last thing.</summary>
    void OnTurn(GameObject middle, int count, int index)
    {
        var last = Math.Max(Aside, count - 1 - Aside);
        xSubObject("PreBtn").SetPossible(index > Aside);
        xSubObject("NextBtn").SetPossible(index < last);
        // Turning beyond the ends is pushed back to the nearest allowed page. A clamped index
        // fails this test, so the correction doesn't repeat itself.
        if (index < Aside || index > last)
            Pager.CenterPageIndex(Math.Clamp(index, Aside, last));
    }

    void SetLevel(int level, bool isDragged = false)
    {
        // Callers may pass a level out of range, as the plus and minus buttons do at the ends.
        selectedLv = Math.Clamp(level, 1, slider_maxNum);
        xLabel("num").SetInt(selectedLv);
        xLabel("Sum").SetText("/ " + slider_maxNum);
        var cell = xWidget<XList>("List").FirstOrDefault(cell => cell.gameObject.Name == selectedId);
        cell?.gameObject.GetWidget<Label>("lv").SetText(BuildingStars.Level(selectedLv));
        // The reverse of the slider's formula: level 15 of 30 gives 14 / 29. A highest level of 1
        // would divide by zero, so the slider is then left alone.
        if (!isDragged && slider_maxNum > 1)
            slider.Value = (selectedLv - 1f) / (slider_maxNum - 1);
        // The button is off only while type, level and map id all equal the failed search; if
        // m_failed is null, they differ and it is on.
        xSubObject("btnSearch").SetPossible(m_failed != (selectedType, selectedLv, MapId));
    }

    void CloseThis(XEvent e)
    {
        // The panel's own name is in s_others, so the event of its own opening doesn't close it.
        if (IsActive() && !s_others.Contains(e.ps.GetString("uiName")))
            CloseUI();
    }
}
