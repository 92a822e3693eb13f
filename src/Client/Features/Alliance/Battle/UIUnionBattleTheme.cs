/*
 * Fills a dark-backed window for one day of the alliance battle, with the day number that Show
 * sends along as event data. The tasks come from the config table through
 * ZemUnionController.GetTaskList, the points from the battle view in the player's data. When that
 * view is missing, an empty tree stands in for it.
 */
namespace Crownmere;

/// <summary>A day of the alliance battle: what brings points on it, and how it has gone.</summary>
public sealed class UIUnionBattleTheme : XUI
{
    public UIUnionBattleTheme() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int day) => UIMgr.instance.ShowUI("UnionBattleThemeUI", JsonTree.Create("day", day));

    public override void OnStart() => xButton("Info").SetListener(static _ => UIUnionBattleRule.Show("union_battle_rule"));

    public override void OnShow(XEvent e)
    {
        var (day, view) = (e.ps.GetInt("day"), Alliance.unionBattleView ?? JsonTree.Empty);
        xLabel("Title").SetTextKey($"union_battle_{day}D");
        xLabel("Day").SetText(Localization.Get("word_manyday", day));
        // A hide_battle of 1 leaves out the tasks of type 13.
        xWidget<XList>("DetailList").Fill(ZemUnionController.GetTaskList(day, view.GetInt("hide_battle") == 1).Index(),
            static (row, task) =>
        {
            row.GetWidget<Label>("Desc").SetTextKey(task.Item.GetString("key"));
            row.GetWidget<Label>("AddScore").SetText("+" + XUtil.ToFormatString(task.Item.GetInt("score"), 1));
            // Index() counts from 0, so the second row is the first with a background.
            row.GetElement("bg").SetActive(task.Index % 2 == 1);
        });
        // Null when the view holds no points for this day; the title is then hidden and the result
        // emptied.
        var points = view.GetSubJsonTree($"everyDay_data.{day}.vs");
        xSubObject("BattleResultTitle").SetActive(points is not null);
        var (own, other) = BattleSide.Split(points ?? JsonTree.Empty);
        // Square brackets also enclose label tags such as [-], so the finished line is escaped to
        // show [WOG] as text.
        xLabel("BattleResult").SetText(points is null ? "" : Markup.Escape(
            $"[{own.GetString("gSName")}]{Score(own)}  VS  {Score(other)}[{other.GetString("gSName")}]"));

        static string Score(JsonTree side) => XUtil.ToFormatString(side.GetInt64("score"), 1);
    }
}
