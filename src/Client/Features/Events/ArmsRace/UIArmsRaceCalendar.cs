/*
 * Lays out the arms race plan as a list of days, each with a list of its stages, and marks the
 * running stage. Show passes the data on, and OnShow looks up the stages and themes of the days in
 * the config tables. ShowToday comes last because it measures a row that must be filled already.
 */
namespace Crownmere;

/// <summary>The plan of the arms race: which stage comes when.</summary>
public sealed class UIArmsRaceCalendar : XUI
{
    public UIArmsRaceCalendar() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("ArmsRaceCalendarUI", data);

    public override void OnShow(XEvent e)
    {
        var (plan, stage) = (e.ps.GetTree("task_plan.list"), e.ps.GetString("stage_index"));
        xWidget<XList>("weekList").Fill(plan.GetKeys(), (row, day) =>
        {
            var stages = ConfigManager.GetRow("arms_race_time_list", plan.GetString(day));
            var isToday = day == e.ps.GetString("task_plan.day");
            row.GetWidget<Label>("lblDay").SetText(Localization.Get("word_manyday", day));
            row.GetWidget<XList>("dayList").Fill(stages.GetKeys(), (cell, id) =>
            {
                cell.GetWidget<Label>("lblDate").SetText(stages.GetString(id + ".start_time"));
                cell.GetWidget<Label>("lblTheme").SetTextKey(ConfigManager.GetRow("arms_race_task", stages.GetString(id + ".group"))
                    .GetString("1.group_name"));
                // The stage id is compared for today's row alone, since another day may hold the
                // same id.
                cell.GetElement("Select").SetActive(isToday && id == stage);
            });
        });
        ShowToday(plan.GetKeys().IndexOf(e.ps.GetString("task_plan.day")));
    }

    /// <summary>Brings the present day into the middle, as far as the list goes.</summary>
    void ShowToday(int day)
    {
        var (view, list) = (xWidget<ScrollView>("WeekPanel"), xWidget<XList>("weekList"));
        // A day that the plan lacks gives -1 and moves nothing. With rows of 100, a padding of 10
        // and a view of 400, day 3 gives 3.5 * 110 - 200 = 185.
        if (day >= 0)
            view.ResetPosition(new(0, (day + 0.5f) * (list[day].Height + list.y_padding) - view.Panel.Height / 2));
    }
}
