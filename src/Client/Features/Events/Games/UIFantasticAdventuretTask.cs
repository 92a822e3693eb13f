namespace Crownmere;

/// <summary>The feats of the strange journey, and what they bring.</summary>
public sealed class UIFantasticAdventuretTask : XUI // sic
{
    JsonTree m_data = JsonTree.Empty;
    UIEventCallback? m_cb;

    public UIFantasticAdventuretTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The journey's view.</param>
    /// <param name="cb">Gets the view as it is after a reward was taken.</param>
    public static void Show(JsonTree data, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("FantasticAdventuretTaskUI", JsonTree.Create("data", data, "cb", cb));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_data, m_cb) = (e.ps.GetTree("data"), e.ps.GetUIEventCallback("cb"));
        Refresh();
    }

    protected override void Refresh()
    {
        var feats = ConfigManager.GetTable("explore_achievement");
        xWidget<XList>("feats").Fill(feats.GetKeys(), (row, id) =>
        {
            var (feat, task) = (feats.GetSubJsonTree(id)!, row.GetComponent<EventTask>()!);
            var (num, times, taken) = (feat.GetInt("num"), feat.GetInt("get_num"), m_data.GetInt("reward." + id));
            var note = Localization.Get("explore_times", taken, times);
            task.Show($"{Localization.Get("explore_feat_" + id, num)} ({note})", EventTask.Progress(m_data.GetInt("task." + id), num),
                feat.GetSubJsonTree("reward"));
            if (taken >= times)
                task.Close(true);
            else
                task.Offer("word_receive", ZemActivityController.IsFeatDone(m_data, id, feat) ? () => Take(id) : null);
        });
    }

    void Take(string id) => Activities.FantasticAdventuretExploreReward(id, WhileOpen(view =>
    {
        m_data = view;
        Refresh();
        m_cb?.Invoke(view);
    }));
}
