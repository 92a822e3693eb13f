/*
 * Registers ways to open the friend screens with made-up lords. Fill writes friends and applicants
 * into the player's data under "friendList", where FriendController reads them, so a screen that
 * needs them calls it before it opens. The blocked list does not come from that data, so its
 * sample searches for lords and blocks them through requests first.
 */
namespace Crownmere;

/// <summary>A lord with many friends, and some who would like to be.</summary>
sealed class FriendSamples : ISamples
{
    static readonly string[] s_names = ["Isolde", "Roderick", "Thyra", "Quenby", "Wenna", "Tancred", "Odila", "Perrin",
        "Maelys", "Leofric"];

    public Dictionary<string, Action> Screens => new()
    {
        ["FriendListUI"] = static () =>
        {
            Fill();
            UIMgr.instance.ShowUI("FriendListUI");
        },
        ["FriendMgrUI"] = static () => UIFriendMgr.Show(UIFriendMgr.s_ADD_FIREND),
        ["FriendMgrUI asks"] = static () =>
        {
            Fill();
            UIFriendMgr.Show(UIFriendMgr.s_APPLY_FIREND);
        },
        ["FriendMgrUI blocked"] = static () => Friends.SearchFriend("ed", static reply =>
        {
            // The game would announce each of them.
            var lords = reply.GetSubJsonTreeList("result");
            // Only the last lord's reply opens the tab, so it opens once and not for each lord. An
            // empty search result opens nothing.
            foreach (var lord in lords)
                Ask("UserAction.blackAdd", JsonTree.Create("uid", MainActorController.UidkDecryption(lord.GetString("uidk"))), _ =>
                {
                    if (lord == lords[^1])
                        UIFriendMgr.Show(UIFriendMgr.s_BLACK_LIST);
                });
        }, false),
        ["CharmRecordUI"] = static () => UIMgr.instance.ShowUI("CharmRecordUI", JsonTree.Create("log",
            s_names.Take(6).Select(static (name, i) =>
                JsonTree.Create("type", i % 2, "name", name, "head", $"H{i + 2}", "time", Now - i * 5 * Span.Hour,
                    "num", 3 * i + 1)).ToList())),
    };

    public Dictionary<string, string[]> Meant => new()
    {
        ["FriendMgrUI"] = ["empty list rows"],
    };

    internal static void Fill()
    {
        var (friends, asks) = (new JsonTree(), new JsonTree());
        // Indexes 0 to 6 become friends, 7 to 9 applicants. The remainders vary the row states:
        // Roderick, at 1, has canSend 1 and canGet 1, while Thyra, at 2, has canGet 2, which hides
        // the gift part of her row. The oldest applyTime is nine hours back, well inside the week
        // after which FriendController drops a wish.
        foreach (var (i, name) in s_names.Index())
            (i < 7 ? friends : asks)[name] = JsonTree.Create("uidk", name, "name", name, "head", $"H{i + 2}", "lord_sword", 98700 / (i + 1),
                "kill_num", 640 - 60 * i,
                "online", i % 3 == 0 ? 1 : 0, "last_login_time", Now - i * Span.Hour, "intimacy", 300 / (i + 1), "canSend", i % 2,
                "canGet", i % 3, "applyTime", Now - i * Span.Hour);
        var list = JsonTree.Create("friendList", friends, "applyList", asks, "sendCount", 3, "getCount", 2);
        Player.UpdatePropertySet(new() { ["friendList"] = list });
    }
}
