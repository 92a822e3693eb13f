/*
 * Runs the page of the day's points, boxes and tasks, along with its two tips. UpdateTodayTheme
 * redraws all of it from the current battle view, both when the tab shows and after a box has been
 * opened. Boxes are numbered from 1 through all pages while pages count from 0, and most of the
 * arithmetic converts between the two. IsReached and CanOpen decide how a box looks and what a
 * click on it does. WireTheme has to run once before, as it sets the buttons and the pager's
 * listener.
 */
namespace Crownmere;

/// <remarks>What today asks for: the player's points, the boxes that they open, page by page, and the tasks that bring them.</remarks>
public sealed partial class UIUnionBattleMain
{
    const string Pages = "RewardPanel/SubPanel", Dots = "RewardPage/xlist";

    const float ByHand = 4;

    /// <summary>Beyond the last box of a page its bar goes on slowly.</summary>
    const float PointsBeyond = 10000;

    /// <summary>Where the boxes of a page stand along its bar.</summary>
    static readonly float[] s_steps = [0.13f, 0.5f, 0.85f];

    /// <summary>Bonuses are green.</summary>
    const string More = Tints.Better, Plain = Tints.Plain;

    /// <summary>
    /// Indexed by page from 0 and read only for a locked page, so a day with more than three pages
    /// needs more entries.
    /// </summary>
    static readonly string[] s_locks = ["", "unlock_teck_tip_1", "unlock_teck_tip_2"];

    /// <summary>The day whose boxes show.</summary>
    int m_boxDay;

    static long Score => View.GetInt64("score");

    static JsonTree Technologies => ZemCityController.GetTechnologyCfgByType("10") ?? JsonTree.Empty;

    /// <summary>How much of a page's bar a score fills.</summary>
    /// <param name="page">The first one is 0.</param>
    /// <param name="score">The points.</param>
    /// <param name="rows">The boxes of the day.</param>
    /// <param name="steps">Where the three boxes of a page stand along the bar, if not as on this screen.</param>
    public static float GetRewardProcess(int page, long score, JsonTree rows, float[]? steps = null)
    {
        steps ??= s_steps;
        var first = BattleRules.BoxesOnPage * page + 1;
        // Finds the first box on this page that the score hasn't passed. With boxes at 100, 200
        // and 400 points, a score of 150 on page 0 finds box 2, lying between 100 and 200, and the
        // bar fills to 0.13 + 0.5 * (0.5 - 0.13) = 0.315.
        var box = Enumerable.Range(first, BattleRules.BoxesOnPage).FirstOrDefault(box => PointsOf(rows, box) >= score);
        // Box numbers start at 1, so 0 means that the score is beyond the whole page. With the
        // last box at 400, a score of 1400 gives 0.85 + 1000 / 10000 = 0.95.
        if (box == 0)
            return steps[^1] + (score - PointsOf(rows, first + BattleRules.BoxesOnPage - 1)) / PointsBeyond;
        // For the first box of a later page, the one before is the last of the previous page, so
        // that page's points aren't counted again here.
        var (before, after) = (PointsOf(rows, box - 1), PointsOf(rows, box));
        // The score is still on an earlier page, so this bar stays empty.
        if (score < before)
            return 0;
        var from = box > first ? steps[box - first - 1] : 0;
        // Two boxes with equal points would divide by zero, so the bar stops at the earlier mark.
        return after == before ? from : from + (score - before) / (float)(after - before) * (steps[box - first] - from);
    }

    /// <summary>The points that a box asks for; 0 for box 0, which there isn't.</summary>
    internal static long PointsOf(JsonTree rows, int box) => rows.GetInt64($"{box}.point");

    UICenterXListOnScrollView Pager => xWidget<UICenterXListOnScrollView>(Pages);

    void WireTheme()
    {
        WirePages();
        xButton("btn_get_score").SetListener(_ => ShowGetScoreTip(true));
        xButton("ContainerScoreTip/ContainerBtn").SetListener(_ => ShowGetScoreTip(false));
        xButton("btn_tip").SetListener(_ => ShowTip(true));
        xButton("ContainerTip/Panel/ContainerBtn").SetListener(_ => ShowTip(false));
        xButton("btn_go").SetListener(_ => GoTech());
        xButton("btn_go_tech").SetListener(_ => GoTech());
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Paired with OnDisable, so that clicks reach CloseBoxTip only while the screen is enabled
        // and it isn't registered twice.
        Touches.Clicked += CloseBoxTip;
    }

    protected override void OnDisable()
    {
        Touches.Clicked -= CloseBoxTip;
        base.OnDisable();
    }

    public void UpdateTodayTheme()
    {
        xLabel("TodayThemeTitle").SetTextKey($"union_battle_{Day}D");
        CountTo(Page(TodayTheme).GetWidget<XCountdown>("Time"), View.GetInt("times.day_et"));
        Page(TodayTheme).GetWidget<Label>("Score").SetText(XUtil.ToFormatString(Score, 1));
        UpdateRewardPanel(ZemUnionController.BattleBoxes ?? JsonTree.Empty);
        UpdateThemeTask();
    }

    void UpdateRewardPanel(JsonTree rows)
    {
        // Whole pages only: rows that don't fill a last page aren't shown. The rows must be keyed
        // by consecutive numbers from 1, as boxes are looked up by number.
        var pages = rows.Count / BattleRules.BoxesOnPage;
        xWidget<XList>(Pages + "/xlist").Fill(Enumerable.Range(0, pages), (view, page) => ShowPage(view, page, pages, rows));
        // The dots must be there before the pager moves below, since its listener marks one of
        // them.
        xWidget<XList>(Dots).Fill(Enumerable.Range(0, pages), (dot, page) => dot.SetListener(_ => Pager.TurnTo(page, instant: true)));
        // The lowest box that can be opened now decides the page, 0 meaning none. Without one it
        // is the highest unlocked page, or -1 if there is no such page.
        var waiting = Enumerable.Range(1, pages * BattleRules.BoxesOnPage).FirstOrDefault(box => CanOpen(rows, box));
        var page = waiting > 0 ? BattleRules.PageOf(waiting)
            : Enumerable.Range(0, pages).Where(ZemUnionController.IsUnlockPageReward).DefaultIfEmpty(-1).Max();
        // Another day has other boxes.
        if (m_boxDay != Day)
            Pager.BeginAt(page);
        else
            Pager.Recenter(page, instant: true);
        m_boxDay = Day;
    }

    void ShowPage(GameObject view, int page, int pages, JsonTree rows)
    {
        var isOpen = ZemUnionController.IsUnlockPageReward(page);
        view.GetElement("ContainerMask").SetActive(!isOpen);
        if (!isOpen)
            view.GetWidget<Label>("lab_unlock_box").SetTextKey(s_locks[page]);
        view.GetWidget<Button>("btn_goto_tech").SetListener(_ => GoTech());
        for (var place = 1; place <= BattleRules.BoxesOnPage; place++)
        {
            // With three boxes on a page, place 2 on page 1 is box 5.
            var box = page * BattleRules.BoxesOnPage + place;
            ShowBox(view.GetElement($"Box_{place}"), place, box, rows, isOpen);
            view.GetWidget<Label>($"RewardScore_{place}/TargetRewardScore").SetText(XUtil.ToFormatString(PointsOf(rows, box), 1));
        }
        view.GetWidget<Slider>("RewardProcess").Value = GetRewardProcess(page, Score, rows);
        view.GetElement("LeftArrow").SetActive(page > 0);
        view.GetElement("RightArrow").SetActive(page < pages - 1);
        view.GetWidget<Button>("LeftArrow").SetListener(_ => Pager.TurnTo(page - 1, instant: true));
        view.GetWidget<Button>("RightArrow").SetListener(_ => Pager.TurnTo(page + 1, instant: true));
    }

    void ShowBox(GameObject view, int place, int box, JsonTree rows, bool isPageOpen)
    {
        var isTaken = Alliance.IsUnionBattleBoxOpen(box);
        // Reached and not yet taken, whatever the state of the page. A box on a locked page can
        // therefore be lit and grey at once, and a click on it shows its contents instead of
        // opening it.
        var isReady = IsReached(rows, box);
        var row = rows.GetSubJsonTree($"{box}")!;
        view.GetWidget<Label>("Diamond").SetInt(row.GetInt64("value"));
        view.GetWidget<Widget>("Box").SetGrey(!isPageOpen);
        view.GetWidget<Sprite>("Box").SetSpriteName($"duijuebx{place}_{(isTaken ? "kai" : "guan")}");
        view.GetWidget<Sprite>("Bg").SetSpriteName(isReady ? "lianmengduijuedibanjin" : "lianmengduijuediban");
        view.GetElement("Point").SetActive(isReady);
        view.GetElement("UI_lianmeng_baoxiang").SetActive(isReady);
        view.GetElement("HadGet").SetActive(isTaken && isPageOpen);
        view.GetElement("Box").SetListener(_ =>
        {
            // Asked anew at the click, not taken from the drawing, because the score or the box
            // may have changed since. A box that can't be opened, including one already taken,
            // shows what is in it.
            if (!CanOpen(rows, box))
                ShowBoxTipPanel(view, row);
            else if (!Alliance.isJoinUnion)
                UIMgr.instance.ShowMessage("msg_join_Clan");
            else
                Alliance.OpenUnionBattleBox(box, WhileOpen(_ => UpdateTodayTheme()));
        });
    }

    static bool IsReached(JsonTree rows, int box) => !Alliance.IsUnionBattleBoxOpen(box) && Score >= PointsOf(rows, box);

    static bool CanOpen(JsonTree rows, int box) => IsReached(rows, box) && ZemUnionController.IsUnlockPageReward(BattleRules.PageOf(box));

    void WirePages()
    {
        Pager.springStrength = ByHand;
        // Lights the dot of the chosen page and puts out the others. It looks the dots up on each
        // call, because UpdateRewardPanel fills that list again.
        Pager.SetListener((_, _, chosen) =>
        {
            foreach (var (i, dot) in xWidget<XList>(Dots).children.Index())
                dot.gameObject.GetElement("Sprite").SetActive(i == chosen);
        });
    }

    void ShowBoxTipPanel(GameObject box, JsonTree row)
    {
        xSubObject("BoxTip").SetActive(true);
        // The panel lies below all boxes; its mark tells which one is meant.
        xSubObject("BoxTipMark").Position = xSubObject("BoxTipMark").Position with { X = box.Position.X };
        xLabel("BoxTipTile").SetText(Localization.Get("mail_function_183") + row.GetInt("value"));
        xWidget<XList>("ItemList").Fill(JsonTree.ToID_CountArray(row.GetTree("reward")), static (cell, item) =>
        {
            ShowItem(cell.GetWidget<XZemViewBox>("XZemViewBox"), item.id, item.count);
            cell.GetWidget<Label>("Name").SetTextKey(ConfigManager.GetConfig("item", item.id)?.GetString("name"));
        });
        ShowItem(xWidget<XZemViewBox>("ContainerUC/UC"), "UC", 0);
    }

    /// <summary>
    /// A count of 0 shows the item without a number, as for UC in the box tip.
    /// </summary>
    static void ShowItem(XZemViewBox? box, string item, int count)
    {
        if (box is null)
            return;
        (box.showTip, box.showCount) = (true, count > 0);
        box.SetItem(item, count);
    }

    void CloseBoxTip(GameObject tapped)
    {
        // Climbs from the tapped object through its parents. A tap within a box or the tip's panel
        // leaves the tip open, since a box's own listener decides what to show; any other tap
        // closes it.
        for (var at = tapped; at.IsAlive(); at = at.Parent)
            if (at.Name is "Box" or "BoxTipPanel")
                return;
        xSubObject("BoxTip").SetActive(false);
    }

    void UpdateThemeTask() => xWidget<XList>("Task/SubPanel/xlist").Fill(
        ZemUnionController.GetTaskList(Day, View.GetInt("hide_battle") == 1).Index(), static (row, one) =>
        {
            // The bonus is a fraction of the task's score: 0.25 on 50 points shows +62.5, in
            // green. Without a bonus the plain colour and the bare score remain.
            var bonus = BattleRules.BonusOf(one.Item, Technologies, City.TechLv);
            row.GetWidget<Label>("Desc").SetTextKey(one.Item.GetString("key"));
            row.GetWidget<Label>("AddScore").SetText(
                $"{(bonus > 0 ? More : Plain)}+{(1 + bonus) * one.Item.GetDouble("score"):#,0.##}[-]");
            row.GetElement("Bg").SetActive(one.Index % 2 == 0);
        });

    /// <summary>
    /// The text is set on hiding too, which does no harm, and depends on whether the technology is
    /// unlocked at this moment.
    /// </summary>
    void ShowGetScoreTip(bool isShown)
    {
        xSubObject("ContainerScoreTip").SetActive(isShown);
        xSubObject("ContainerScoreTip").GetWidget<Label>("Label").SetText(City.IsUnlockUnionBattleTech(out var level)
            ? Localization.Get("allianzBattleFasterPoint") : Localization.Get("allianzBattleAddPoint", level));
    }

    /// <summary>Sums up what the player's technologies add, one line for each effect.</summary>
    void ShowTip(bool isShown)
    {
        xSubObject("ContainerTip").SetActive(isShown);
        var effects = new Dictionary<string, float>();
        // The technologies with keys 1 and 2 are left out of the sum.
        foreach (var id in Technologies.GetKeys().Where(static id => BattleRules.KeyOf(1) != id && BattleRules.KeyOf(2) != id))
        {
            var level = Technologies.GetTree($"{id}.{City.TechLv(id)}");
            // Only the first entry of buff_effect counts, and a level without one adds 0. Its
            // effect still gets a line, because the key is entered below in either case.
            var bonus = level.GetSubJsonTree("buff_effect") is { Count: > 0 } buffs ? buffs.GetFloat(buffs.GetKeys()[0]) : 0;
            var key = level.GetString("effect_key");
            // Technologies with the same effect_key share a line: 0.05 and 0.1 add up to 0.15.
            effects[key] = effects.GetValueOrDefault(key) + bonus;
        }
        xWidget<XList>("list_tip").Fill(effects, static (row, effect) =>
        {
            row.GetWidget<Label>("lab_des").SetTextKey(effect.Key);
            row.GetWidget<Label>("lab_value").SetText(XUtil.ToPercent(effect.Value));
        });
    }

    void CloseTips()
    {
        ShowGetScoreTip(false);
        ShowTip(false);
    }

    /// <summary>Shows the player where battles are studied.</summary>
    void GoTech()
    {
        TaskManager.Leave(CloseUI);
        City.FindBuildingById(EnumBuildName.Institute);
    }
}
