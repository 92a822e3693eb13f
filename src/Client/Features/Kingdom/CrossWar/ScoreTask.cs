namespace Crownmere;

/// <summary>What earns points in the war. The layout is the part "score_task".</summary>
static class ScoreTask
{
    /// <param name="ids">Rows of the table "cross_war_task", which says in which order they stand.</param>
    public static void Fill(XList list, IEnumerable<string> ids) =>
        list.Fill(ids.Where(static id => Row(id) is not null).OrderBy(static id => Row(id)!.GetInt("sort")), static (row, id) =>
        {
            row.GetWidget<Label>("label_des").SetTextKey(Row(id)!.GetString("panel_key"));
            row.GetElement("btn_info").SetTip(() => UITip.ShowTextTip(CrossWarController.GetTaskTipsKey(id)));
        });

    static JsonTree? Row(string id) => ConfigManager.GetConfig("cross_war_task", id);
}
