/*
 * Lists the feats of the explore_achievement table, each row with its progress, its reward and how
 * often that was taken. Rows come from the configuration, while the counts come from the journey's
 * view under "task." and "reward." with the feat's id. OnStart hands that view's place to
 * RefreshOn, and a claim goes out with no callback of its own.
 */
namespace Crownmere;

/// <summary>The feats of the strange journey, and what they bring.</summary>
public sealed class UIFantasticAdventuretTask : XUI // sic
{
    public UIFantasticAdventuretTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("FantasticAdventuretTaskUI");

    public override void OnStart() => RefreshOn(ZemActivityController.Journey.Place);

    protected override void Refresh()
    {
        var (feats, view) = (ConfigManager.GetTable("explore_achievement"), ZemActivityController.Journey.View);
        xWidget<XList>("feats").Fill(feats.GetKeys(), (row, id) =>
        {
            var (feat, task) = (feats.GetSubJsonTree(id)!, row.GetComponent<EventTask>()!);
            var (num, times, taken) = (feat.GetInt("num"), feat.GetInt("get_num"), view.GetInt("reward." + id));
            var note = Localization.Get("explore_times", taken, times);
            task.Show($"{Localization.Get("explore_feat_" + id, num)} ({note})", EventTask.Progress(view.GetInt("task." + id), num),
                feat.GetSubJsonTree("reward"));
            // With get_num 3, a third claim closes the row. Below that, a null handler is offered
            // until IsFeatDone finds progress of at least num.
            if (taken >= times)
                task.Close(true);
            else
                task.Offer("word_receive", ZemActivityController.IsFeatDone(view, id, feat)
                    ? () => Activities.FantasticAdventuretExploreReward(id, null) : null);
        });
    }
}
