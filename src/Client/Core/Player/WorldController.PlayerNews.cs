namespace Crownmere;

/// <remarks>What the server changes in the player's data by itself.</remarks>
public sealed partial class WorldController
{
    /// <summary>Sets values anywhere in the player's data. A tree changes only what it names.</summary>
    void OnAckNoticeKV(XEvent e)
    {
        foreach (var entry in e.ps.GetSubJsonTreeList("kv"))
        {
            var (key, text) = (entry.GetString("k"), entry.GetString("v"));
            if (JsonTree.Parse(text) is { } tree)
            {
                var news = JsonTree.Create(key, tree);
                Set(Player.GetJsonTreeAllTempKeyList(key, tree), path => news.GetObject(path));
                if (key == "ancientView")
                    UpdateAncientRed();
                else
                    City.FollowWork(news);
            }
            else if (Player.__GetJsonTree().ContainsKey(key))
            {
                Player.SetString(key, text, true);
            }
            else
            {
                GlobalManager.LogException(new InvalidOperationException("OnAckNoticeKV2"), JsonTree.Create("OnAckNoticeKV", key));
            }
        }
    }
}
