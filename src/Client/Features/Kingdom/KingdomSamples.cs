/*
 * Offers ways to open the kingdom screens with made-up data, each under the screen's name, with a
 * word added where one screen is shown in several states. Nothing happens until an entry is run.
 * Entries that need data write it into the player's data or the server list first and open the
 * screen last.
 */
namespace Crownmere;

/// <summary>The kingdoms, and what their kings decide.</summary>
sealed class KingdomSamples : ISamples
{
    const string Word = """
        People of the north! The harvest is in and the granaries are full. From tomorrow on the roads to the middle are open again.

        Help your neighbours, keep your walls mended, and come to the great hall when the bells ring.
        """;

    public Dictionary<string, Action> Screens => new()
    {
        ["KingdomListUI"] = static () => UIKingdomList.Show(static _ => UIMgr.instance.CloseUI("KingdomListUI")),
        ["ImmigrationControlUI"] = static () => UIImmigrationControl.Show(true, true, Lord.k),
        ["ImmigrationControlUI subject"] = static () => UIImmigrationControl.Show(false, true, Lord.k),
        ["EmigrantDiscountUI"] = static () =>
        {
            // 180,000 seconds leave 50 hours on the clock.
            Player.SetInt("Immigrant_time.end_time", Now + 180_000, false);
            UIEmigrantDiscount.Show();
        },
        ["AncientServerListUI"] = static () =>
        {
            var info = ServerListController.GerServerInfo();
            // One realm for each state: 90 runs since two days, 93 begins tomorrow, 94 ended 20
            // days ago.
            info["ancient_list"] = new List<JsonTree> { Realm(90, -2, 8), Realm(93, 1, 11), Realm(94, -30, -20) };
            // Kingdoms below 4 belong to realm 90, with their own number as area: 3 gets (90, 3),
            // 4 gets (0, 0).
            foreach (var kingdom in info.GetSubJsonTreeList("server"))
                (kingdom["ancient_kid"], kingdom["ancient_area"]) = kingdom.GetInt("kid") < 4 ? (90, kingdom.GetInt("kid")) : (0, 0);
            // Needs at least one kingdom in the list; the last one gets a notice that began 9
            // seconds ago and lasts another two and a half hours.
            info.GetSubJsonTreeList("server")[^1]["ancient_notice"] = JsonTree.Create("st", Now - 9, "et", Now + 9000, "day", 1);
            UIAncientServerList.ShowUI();
        },
        ["KingdomActivityUI"] = static () => ShowActivity("1"),
        ["KingdomActivityUI hunt"] = static () => ShowActivity("2"),
        ["EditMessageUI"] = static () => UIEditMessage.Show("", Word, static _ => { }, 0, 2, "word_Release"),
        ["EditMessageUI waiting"] = static () => UIEditMessage.Show("", Word, static _ => { }, Now + 5400, 0, "word_Release"),
    };

    static void ShowActivity(string tab)
    {
        DailySamples.Fill(KingdomActivities, "kingdom", ("1", 2300), ("2", 12), ("3", 60_000));
        Player.SetInt("his_Sword", 8_412_300, false);
        UIMgr.instance.ShowUI("KingdomActivityUI", JsonTree.Create("activityId", tab));
    }

    /// <summary>
    /// Both ends are counted in days from now; negative ones lie in the past.
    /// </summary>
    static JsonTree Realm(int kid, int first, int last) =>
        JsonTree.Create("kid", kid, "start_time", Now + first * Span.Day, "end_time", Now + last * Span.Day);
}
