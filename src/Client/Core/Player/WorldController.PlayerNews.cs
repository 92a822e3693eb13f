/*
 * Applies a batch of key and text pairs from the server to the player's data. Text that parses as
 * a tree is merged path by path; other text replaces the whole value under its key. Entries take
 * effect in list order, so a later one wins over an earlier one for the same key.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>What the server changes in the player's data by itself.</remarks>
public sealed partial class WorldController
{
    void OnAckNoticeKV(XEvent e) => TakeNews(e.ps);

    /// <summary>Sets values anywhere in the player's data. A tree changes only what it names.</summary>
    internal void TakeNews(JsonTree news)
    {
        foreach (var entry in news.GetSubJsonTreeList("kv"))
        {
            var (key, text) = (entry.GetString("k"), entry.GetString("v"));
            if (JsonTree.Parse(text) is { } tree)
            {
                var changed = JsonTree.Create(key, tree);
                Set(Player.GetJsonTreeAllTempKeyList(key, tree), path => changed.GetObject(path));
                if (key == "ancientView")
                    UpdateAncientRed();
                else
                    City.FollowWork(changed);
                Bag.FireItemListEvent(null, changed.GetSubJsonTree("bagView.item_list"));
            }
            else if (PropController.IsTold || Player.__GetJsonTree().ContainsKey(key))
            {
                // Empty text sets null, and text that reads as a list is stored as that list.
                // Anything else stays text, even if it deserializes to a number.
                Set([key], _ => text == "" ? null : Tovrin.TryDeserializeObject(text, out var value) && value is IList ? value : text);
            }
            else
            {
                GlobalManager.LogException(new InvalidOperationException("OnAckNoticeKV2"), JsonTree.Create("OnAckNoticeKV", key));
            }
        }
    }
}
