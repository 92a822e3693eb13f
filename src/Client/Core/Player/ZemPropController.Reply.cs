using System.Collections;

namespace Crownmere;

/// <remarks>Turns the "info" of a server reply into one set of changes, which the property bag announces together.</remarks>
public sealed partial class ZemPropController
{
    const string Purse = "user_info.score";

    /// <summary>Where a reply's branches go whose values the player has already.</summary>
    static readonly (string Key, string Path)[] s_branches =
    [
        ("money", Purse), ("queue", "maincity.queue"), ("lord", "lord"), ("soldier_list", "soldier_list"),
        ("train_data", "wall_data.traps_data"), ("update_buff", "update_buff"), ("time_buff", "time_buff"), ("growth_stat", "growth_stat"),
    ];

    /// <param name="info">The reply's data.</param>
    /// <param name="method">The action that it answers, such as "MailAction.readMail".</param>
    public void UpdatePropertySet(JsonTree info, string method)
    {
        CheckValues(info);
        var changes = new JsonTree();
        Merge("money", Purse);
        if (info.ContainsKey("resource_storage_time"))
            changes["resource_storage_time"] = info.GetSubJsonTree("resource_storage_time");
        if (info.GetSubJsonTree("grow_task") is { } task)
            Player.SetSubJsonTree("task_data.grow_task", task, true);
        Replace("queue", "maincity.queue");
        foreach (var (_, queue) in info.GetTree("queue"))
            ZemCityController.SetBuildQueueLog(queue as JsonTree, method);
        Merge("lord", "lord");
        if (info.ContainsKey("lord_sword"))
            changes["lord.sword"] = info.GetInt64("lord_sword");
        if (info.ContainsKey("lord_exp"))
            changes["lord.exp"] = info.GetInt("lord_exp");
        // The mail of a level-up is read long after it.
        if (info.ContainsKey("lord_lv") && method != "MailAction.readMail")
            changes["lord.lv"] = info.GetInt("lord_lv");

        List<int>? types = null;
        var (resources, items) = (info.GetSubJsonTreeList("resItem"), info.GetSubJsonTreeList("syncItem"));
        FillSyncItemsUpdatePropertySet(resources, changes, ref types);
        FillSyncItemsUpdatePropertySet(items, changes, ref types);

        foreach (var kind in info.GetTree("soldier_list").Keys)
            Merge($"soldier_list.{kind}", $"soldier_list.{kind}");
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
        if (types is not null)
            PlayerEvents?.FireEvent(CommonEventName.Item_List_Type,
                JsonTree.Create("type_list", types, "syncItem", items, "resItem", resources));

        void Replace(string key, string path)
        {
            if (info.GetSubJsonTree(key) is { } tree)
                changes[path] = tree;
        }

        void Merge(string key, string path)
        {
            // Fights call both sides lords too, by their numbers.
            foreach (var (name, value) in info.GetTree(key).Where(static one => one.Key is not ("1" or "2")))
                changes[$"{path}.{name}"] = value;
        }
    }

    /// <summary>A list or a tree in place of a number would spoil the player's data for good.</summary>
    void CheckValues(JsonTree info)
    {
        foreach (var (key, path) in s_branches)
            if (info.GetObject(key) is JsonTree news && !Fits(news, Player.GetTree(path)))
                throw new InvalidDataException($"These are no values for {path}: {news}");
        foreach (var entry in info.GetSubJsonTreeList("resItem").Concat(info.GetSubJsonTreeList("syncItem")))
            if (entry.GetObject("num") is IList)
                throw new InvalidDataException($"This is no amount: {entry}");

        static bool Fits(JsonTree news, JsonTree known) => news.All(one => known[one.Key] switch
        {
            JsonTree below => one.Value is not JsonTree tree || Fits(tree, below),
            int or long or double => one.Value is not (IList or JsonTree),
            _ => true,
        });
    }
}
