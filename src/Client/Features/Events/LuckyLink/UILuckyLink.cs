/*
 * Draws a board of cells from a config table and the player's progress from the shared LuckyLinks
 * view. Every row but the last is a cell, either a task or a gift; the last row is the great gift,
 * shown below the board with a button of its own. IsTaken and IsDone decide the state of each,
 * here and in the window that a pressed cell opens. Nothing is stored from the replies, so Refresh
 * always starts from the view.
 */
namespace Crownmere;

/// <summary>The lucky links: a board of tasks and gifts, and a great gift for whoever clears all of it.</summary>
public sealed class UILuckyLink : XUI
{
    /// <summary>
    /// Put before a name from s_icons: type 2 when done gives "jin_gongjimowu". A type without an
    /// entry has one picture for both states.
    /// </summary>
    const string Silver = "yin_", Gold = "jin_";

    static readonly Dictionary<int, string> s_icons = new()
    {
        [1] = "leijidenglu", [2] = "gongjimowu", [3] = "jiuguangaojizhaomu", [4] = "xiaohaozuanshishuliang",
        [14] = "gongjiemodixue", [15] = "leijishengchanshibing", [16] = "leijijishashibing",
    };

    JsonTree task_cfg = JsonTree.Empty;
    Button m_allReceiveBtn = null!;

    public UILuckyLink() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.LuckyLinks);

    static JsonTree m_data => ZemActivityController.LuckyLinks.View;

    /// <summary>The row of the great gift.</summary>
    string Last => $"{task_cfg.Count}";

    public static void Show() => Activities.LianLianKanView(static _ => UIMgr.instance.ShowUI("LuckyLinkUI"));

    /// <param name="showGold">Gold is for what is done.</param>
    public static string GetIcon(int type, bool showGold) =>
        s_icons.TryGetValue(type, out var icon) ? (showGold ? Gold : Silver) + icon : "COMMONITEM";

    public override void OnStart()
    {
        task_cfg = ConfigManager.GetTable("lianliankan_task");
        m_allReceiveBtn = xButton("AllReceiveBtn");
        m_allReceiveBtn.SetListener(static _ => Take(RewardState.All));
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("luckPairsRule"), "word_ruleDescription"));
    }

    internal static bool IsTaken(JsonTree view, string id) => view.GetInt("get_task." + id) == 1;

    /// <summary>
    /// Done says nothing of taken, so callers ask for both. A missing row is never done.
    /// </summary>
    internal static bool IsDone(JsonTree view, string id, JsonTree? row) =>
        row is not null && view.GetInt64("task." + id) >= row.GetInt64("num");

    static void Take(string index) => Activities.GetLianLianKanAward(index, null);

    protected override void Refresh()
    {
        Phase.Count(xWidget<XCountdown>("CountDown"), Refresh,
            ("", m_data.GetInt("end_time")), ("activity_tips1", m_data.GetInt("prize_time")));
        // SkipLast drops the last key, while Last uses the number of rows as an id. Both mean the
        // same row only if the ids run from 1 without gaps and in order: of 10 rows, 9 become
        // cells and "10" is the great gift.
        xWidget<XList>("List").Fill(task_cfg.GetKeys().SkipLast(1), ShowCell);
        UpdateDownInfo();
        // All rows are asked, the great gift's too, so the button also works when only that one
        // waits.
        m_allReceiveBtn.IsEnabled = task_cfg.GetKeys().Exists(IsWaiting);
    }

    bool IsWaiting(string id) => !IsTaken(m_data, id) && IsDone(m_data, id, task_cfg.GetSubJsonTree(id));

    void ShowCell(GameObject cell, string id)
    {
        var row = task_cfg.GetSubJsonTree(id)!;
        // An empty "task_key" marks a gift, which shows its goods in place of a task's icon.
        var isTask = row.GetString("task_key") != "";
        var isTaken = IsTaken(m_data, id);
        var isDone = IsDone(m_data, id, row);
        cell.GetElement("ItemIcon").SetActive(isTask);
        cell.GetElement("vb").SetActive(!isTask);
        if (isTask)
            cell.GetWidget<Sprite>("ItemIcon").SetSpriteName(GetIcon(row.GetInt("type"), isTaken || isDone));
        else
            ShowGift(cell.GetWidget<XZemViewBox>("vb"), row.GetSubJsonTree("reward"));
        cell.GetElement("Hook").SetActive(isTaken);
        cell.GetElement("Fx").SetActive(isDone && !isTaken);
        var aim = row.GetInt64("num");
        // Progress beyond the aim is cut off, so 12 of 10 shows as 10 of 10.
        cell.GetWidget<Label>("Num").SetText(XUtil.OutOf(Math.Min(m_data.GetInt64("task." + id), aim), aim));
        // The gift's box gets the same listener as the cell around it, so a press on either opens
        // the window.
        foreach (var target in (ReadOnlySpan<GameObject>)[cell, cell.GetElement("vb")])
            target.SetListener(_ => UILuckyLinkTask.Show(id, row));
    }

    static void ShowGift(XZemViewBox box, JsonTree? reward)
    {
        box.Clear();
        box.showCount = true;
        // Only the first item is shown. A null or empty reward fails the pattern and gets a plain
        // picture.
        if (reward?.GetKeys() is [var item, ..])
            box.SetItem(item, reward.GetInt64(item));
        else
            box.SetIcon("image_80fang");
    }

    void UpdateDownInfo()
    {
        var row = task_cfg.GetSubJsonTree(Last);
        // If the table has no such row, isDone is false here, the button can't be used and its
        // listener is null.
        var (isTaken, isDone) = (IsTaken(m_data, Last), IsDone(m_data, Last, row));
        XListEx.UpdateReward(xWidget<XList>("rewardList"), row?.GetSubJsonTree("reward"));
        var button = xButton("TakeBtn");
        button.gameObject.SetPossible(isDone && !isTaken);
        // The three texts stand for waiting, taken and not yet done. A missing row shares the
        // first, though its button does nothing.
        button.SetTextKey(row is null || isDone && !isTaken ? "word_receive" : isTaken ? "word_aReceive" : "task_fn_2");
        button.SetListener(row is null ? null : _ =>
        {
            if (isTaken || !isDone)
                UIMgr.instance.ShowMessage(isTaken ? "word_aReceive" : "link_not_full");
            else
                Take(Last);
        });
    }
}
