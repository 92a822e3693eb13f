/*
 * Opens the four mini map screens with made-up allies and battles. An entry of Screens first
 * writes what its screen needs into Player and WorldMap, or passes it along as data, and then
 * shows the screen. What is written there stays after the screen closes.
 */
namespace Crownmere;

/// <summary>The mini maps, full of allies, bases and battles.</summary>
sealed class MiniMapSamples : ISamples
{
    const string Gid = "101";

    static readonly (int Post, int X, int Y)[] s_allies =
        [(9, 96, 180), (8, 130, 222), (8, 60, 120), (7, 182, 90), (7, 40, 260), (6, 120, 300), (1, 150, 170), (1, 100, 100)];

    public Dictionary<string, Action> Screens => new()
    {
        ["MiniWorldUI"] = static () =>
        {
            Player.SetString("group.gid", Gid, false);
            // Two battles, one of each kind, keyed by their cell in the player's kingdom and
            // ending 600 after Now.
            foreach (var (x, y, kind) in new[] { (118, 246, 1), (250, 470, 2) })
                WorldMap.battleInfo[WorldController.GetMapGridKey(Player.GetInt("k"), x, y)] = JsonTree.Create("et", Now + 600, "tp", kind);
            MiniWorld.Show();
        },
        ["MiniWorldGuideUI"] = static () => MiniWorldGuide.Show(),
        ["WorldMiniMapUI"] = static () => UIMgr.instance.ShowUI("WorldMiniMapUI",
            JsonTree.Create("curX", 120, "curY", 240, "view", 0, "openTime", Now + 300_000, "pos", Allies)),
        ["WorldMiniMapSettingUI"] = static () =>
        {
            Player.SetInt("group.status", 9, true);
            UIWorldMiniMapSetting.Show(1);
        },
    };

    static JsonTree Allies
    {
        get
        {
            var allies = new JsonTree();
            // Gathers the cells of a post under its number: key 8 holds [k, 130, 222] and [k, 60,
            // 120], with the player's kingdom first.
            foreach (var post in s_allies.GroupBy(static ally => ally.Post))
                allies[$"{post.Key}"] = post.Select(static ally => new List<int> { Player.GetInt("k"), ally.X, ally.Y }).ToList<object?>();
            return allies;
        }
    }
}
