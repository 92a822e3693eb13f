namespace Crownmere;

/// <summary>One of the player's own tasks, to begin with or to exchange.</summary>
public sealed class UIAllianceActivityTask : XUI
{
    public UIAllianceActivityTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string id => viewData!.GetString("id");

    string task_id => viewData!.GetString("task_id");

    /// <param name="id">The player's place from which the task comes.</param>
    /// <param name="task_id">The task.</param>
    /// <param name="task_rate">How much more it is worth.</param>
    /// <param name="update_cb">Called when it was exchanged.</param>
    public static void Show(string id, string task_id, float task_rate, Action? update_cb) =>
        UIMgr.instance.ShowUI("AllianceActivityTaskUI",
        JsonTree.Create("id", id, "task_id", task_id, "task_rate", task_rate, "update_cb", update_cb));

    public override void OnStart()
    {
        xButton("BtnUpdate").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("wold_Update_Tasks2", () =>
            Calendar.RefreshUserTask(id, 0, WhileOpen(_ =>
            {
                (viewData!["update_cb"] as Action)?.Invoke();
                CloseUI();
            }))));
        xButton("BtnStart").SetListener(_ =>
        {
            if (new AllianceTask(Player.GetTree("groupActivity")).GetState() != AllianceTask.State.UNACCEPT)
                UIMgr.instance.ShowMessage("msg_clan_tips3");
            else
                Calendar.sendHttpGetTask(task_id, 1, WhileOpen(_ => CloseUI()));
        });
    }

    public override void OnShow(XEvent e)
    {
        var task = new AllianceTask(JsonTree.Empty,
            JsonTree.Create("id", task_id, "task_index", id, "task_rate", e.ps.GetFloat("task_rate")));
        xLabel("LblTask").SetText(task.Text);
        xLabel("LblScore").SetText($"{Localization.Get("personal_activity_11")}{task.Score}");
        task.ShowPicture(gameObject);
    }
}
