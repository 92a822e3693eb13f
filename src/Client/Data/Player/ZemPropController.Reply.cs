/*
 * Gathers what a reply brings into one tree, keyed by property path, and hands it to Player in a
 * single update, so that listeners don't meet a half-applied reply. The item event follows that
 * update. The growth task goes another way: it is written to Player at once, even if nothing else
 * changed.
 */
namespace Crownmere;

/// <remarks>Turns the "info" of a server reply into one set of changes, which the property bag announces together.</remarks>
public sealed partial class ZemPropController
{
    /// <param name="info">The reply's data.</param>
    /// <param name="method">The action that it answers, such as "MailAction.readMail".</param>
    public void UpdatePropertySet(JsonTree info, string method)
    {
        var changes = new JsonTree();
        Replace("money", "user_info.score");
        if (info.ContainsKey("resource_storage_time"))
            changes["resource_storage_time"] = info.GetSubJsonTree("resource_storage_time");
        if (info.GetSubJsonTree("grow_task") is { } task)
            Player.SetSubJsonTree("task_data.grow_task", task, true);
        Replace("queue", "maincity.queue");
        // The log is told of each queue before Player has the new ones, and gets null for an entry
        // that isn't a tree.
        foreach (var (_, queue) in info.GetTree("queue"))
            ZemCityController.SetBuildQueueLog(queue as JsonTree, method);
        Merge("lord");
        if (info.ContainsKey("lord_sword"))
            changes["lord.sword"] = info.GetInt64("lord_sword");
        // Written after the merge of "lord", so this value replaces an "exp" that came inside it.
        if (info.ContainsKey("lord_exp"))
            changes["lord.exp"] = info.GetInt("lord_exp");
        // The mail of a level-up is read long after it.
        if (info.ContainsKey("lord_lv") && method != "MailAction.readMail")
            changes["lord.lv"] = info.GetInt("lord_lv");

        List<int>? types = null;
        var (resources, items) = (info.GetSubJsonTreeList("resItem"), info.GetSubJsonTreeList("syncItem"));
        FillSyncItemsUpdatePropertySet(resources, changes, ref types);
        FillSyncItemsUpdatePropertySet(items, changes, ref types);

        Merge("soldier_list");
        Replace("train_data", "wall_data.traps_data");
        if (info.GetInt("not_change_buff") == 0)
        {
            Replace("update_buff", "update_buff");
            Replace("time_buff", "time_buff");
        }
        Replace("growth_stat", "growth_stat");
        if (changes.IsEmpty())
            return;
        Player.UpdatePropertySet(changes);
        // The list stays null unless one of the two fill calls above creates it; then no event is
        // fired.
        if (types is not null)
            PlayerEvents?.FireEvent(CommonEventName.Item_List_Type,
                JsonTree.Create("type_list", types, "syncItem", items, "resItem", resources));

        void Replace(string key, string path)
        {
            if (info.GetSubJsonTree(key) is { } tree)
                changes[path] = tree;
        }

        // Unlike Replace, gives each child a path of its own, such as "lord.exp", so children that
        // the reply leaves out are not in the change.
        void Merge(string key)
        {
            foreach (var (name, value) in info.GetTree(key))
                changes[$"{key}.{name}"] = value;
        }
    }
}
