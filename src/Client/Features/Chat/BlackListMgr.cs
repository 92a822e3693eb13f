/*
 * Keeps the lords whom the player has blocked in two forms: the pages read from the server, kept
 * as full records, and a list of plain uids in the player's own data. ReqBlackList fills the
 * pages, and IsUidInBlackList counts a lord as blocked when either form has him. Blocking and
 * unblocking ask the server first and change both forms only in its answer, then have the chat
 * drawn anew. The lists of an alliance aren't kept here; those calls only hand the server's answer
 * on.
 */
namespace Crownmere;

/// <summary>The lords whom the player has blocked, and those whom an alliance has.</summary>
public sealed class BlackListMgr : ActorSingleton<BlackListMgr>
{
    public const string Blocked = "BlackListNew";

    /// <summary>The pages that were read so far, the newest lord first; null before the first one.</summary>
    List<JsonTree>? friendBlackList;

    /// <summary>
    /// The server's count as the last page told it, moved by one when a lord is blocked or freed.
    /// ReqBlackList takes the end of the list from it.
    /// </summary>
    public int friend_black_list_total { get; private set; }

    public bool black_list_init => friendBlackList is not null;

    /// <summary>Hands out a page of the blocked lords: "black_list", which is missing behind the end, and "total".</summary>
    public void ReqBlackList(int offset, int limit, UIEventCallback? cb)
    {
        if (friendBlackList is { } known)
        {
            // Cuts the page at the end of the list: with a total of 25, offset 20 and limit 10
            // leave 5. Those come from memory if 25 lords are known; else the server is asked for
            // just these 5.
            limit = Math.Min(limit, friend_black_list_total - offset);
            if (limit <= 0 || offset + limit <= known.Count)
            {
                // At or behind the end nothing is left to read, so the page is null and the server
                // isn't asked.
                var page = limit <= 0 ? null : known.GetRange(offset, limit);
                cb?.Invoke(JsonTree.Create("black_list", page, "total", friend_black_list_total));
                return;
            }
        }
        Ask("FriendAction.blackList", JsonTree.Create("offset", offset, "limit", limit), page =>
        {
            // The list comes into being with the first answer, even an empty one, and from then on
            // black_list_init is true.
            var all = friendBlackList ??= [];
            friend_black_list_total = page.GetInt("total");
            foreach (var (i, lord) in page.GetSubJsonTreeList("black_list").Index())
            {
                // A lord's index must equal his offset on the server, since GetRange above relies
                // on it. Pages are therefore to be read without gaps. With 20 known, a page of 20
                // from offset 10 replaces 10 to 19 and adds the other ten.
                if (offset + i < all.Count)
                    all[offset + i] = lord;
                else
                    all.Add(lord);
            }
            cb?.Invoke(page);
        });
    }

    /// <param name="uid">A player's key in either form.</param>
    public bool IsUidInBlackList(string uid)
    {
        var plain = MainActorController.UidkDecryption(uid);
        return IsInFriendBlackList(plain) || IsInBlackListNew(plain);
    }

    public bool IsInFriendBlackList(string uid) => GetFriendBlackListIndex(uid) >= 0;

    /// <summary>
    /// Works before any page was read, since it looks only into the player's own data. It needs the
    /// plain uid.
    /// </summary>
    public bool IsInBlackListNew(string uid) => Player.GetStringList(Blocked).Contains(uid);

    /// <summary>
    /// Gives -1 both for a lord who isn't in the pages and while no page was read. The uid must be
    /// plain, as the records are compared with it directly.
    /// </summary>
    public int GetFriendBlackListIndex(string uid) => friendBlackList?.FindIndex(lord => lord.GetString("uid") == uid) ?? -1;

    /// <param name="message_box">Asks first.</param>
    public void AddBlackMem(string uid, StdCallbackFunc? cb, bool message_box)
    {
        if (message_box)
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("block_confirm"), () => _AddBlackMem(uid, cb));
        else
            _AddBlackMem(uid, cb);
    }

    public void _AddBlackMem(string uid, StdCallbackFunc? cb)
    {
        var plain = MainActorController.UidkDecryption(uid);
        Ask("UserAction.blackAdd", JsonTree.Create("uid", plain), lord =>
        {
            UIMgr.instance.ShowMessage(Localization.Get("Maincity_269", Markup.Escape(lord.GetString("name"))));
            // Keeps a lord who is known already from being counted and listed twice. Before the
            // first page only the count moves, and that page then overwrites it.
            if (!IsInFriendBlackList(plain))
            {
                friend_black_list_total++;
                // The newest lord stands first, so the others move back by one.
                friendBlackList?.Insert(0, lord);
            }
            if (!IsInBlackListNew(plain))
                Player.SetObject(Blocked, new List<string> { plain }.Concat(Player.GetStringList(Blocked)).ToList(), false);
            Friends.Forget(plain);
            ShowWordsAnew();
            cb?.Invoke();
        });
    }

    public void DelBlackList(string uid, StdCallbackFunc? cb, bool show_message)
    {
        var plain = MainActorController.UidkDecryption(uid);
        Ask("UserAction.blackDel", JsonTree.Create("uid", plain), lord =>
        {
            if (show_message)
                UIMgr.instance.ShowMessage(Localization.Get("Maincity_268", Markup.Escape(lord.GetString("name"))));
            if (GetFriendBlackListIndex(plain) is >= 0 and var place)
            {
                friend_black_list_total--;
                friendBlackList!.RemoveAt(place);
            }
            // FindAll builds a new list without him; a uid that isn't in it does no harm.
            Player.SetObject(Blocked, Player.GetStringList(Blocked).FindAll(other => other != plain), false);
            ShowWordsAnew();
            cb?.Invoke();
        });
    }

    public void GetGroupBlackList(string gid, int offset, int limit, UIEventCallback? cb) =>
        Ask("GroupAction.getGroupBlackList", JsonTree.Create("gid", gid, "offset", offset, "limit", limit), cb);

    public void SetGroupBlackList(string gid, string fidk, UIEventCallback? cb) =>
        Ask("GroupAction.setGroupBlackList", JsonTree.Create("gid", gid, "fidk", fidk), cb);

    public void DelGroupBlackList(string gid, string fidk, UIEventCallback? cb) =>
        Ask("GroupAction.delGroupBlackList", JsonTree.Create("gid", gid, "fidk", fidk), cb);

    /// <summary>What he has said goes from the chat, or comes back.</summary>
    static void ShowWordsAnew()
    {
        // Must run after the lists have changed, because ChatController.Shows looks a speaker up
        // in them. Lines may vanish or return anywhere, not just at the end, hence "isBetween".
        // The second event is needed as unread counts leave out blocked lords too.
        PlayerEvents.FireEvent("new_chat", JsonTree.Create("isBetween", true));
        PlayerEvents.FireEvent(CommonEventName.Update_Chat_Remind_Tip);
    }
}
