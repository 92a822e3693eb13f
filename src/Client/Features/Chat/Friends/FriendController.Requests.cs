namespace Crownmere;

/// <remarks>
/// What the player asks the server about friends. Callbacks hear of success only. With "show_message" he is told what has happened, and why
/// something isn't even asked.
/// </remarks>
public sealed partial class FriendController
{
    /// <summary>Finds lords by a part of their names; the reply lists them as "result".</summary>
    public void SearchFriend(string name, UIEventCallback? cb, bool show_message)
    {
        if (May(name != "", "Friend_System_tips2", show_message))
            Ask("FriendAction.searchFriend", JsonTree.Create("name", name), cb);
    }

    public void FriendApply(string uidk, UIEventCallback? cb, bool show_message)
    {
        if (May(FriendCount < MaxFriendCount, "msg_addFriend_tips2", show_message))
            Request("friendApply", uidk, reply =>
            {
                // Whoever has asked the player before is his friend at once.
                if (show_message)
                    UIMgr.instance.ShowMessage(IsFriend(uidk) ? "msg_addFriend_tips4" : "msg_addFriend_tips7");
                cb?.Invoke(reply);
            });
    }

    public void GetFriendList(UIEventCallback? cb) => Request("friendList", "", cb);

    public void AgreeApply(string uidk, UIEventCallback? cb) => Request("agreeApply", uidk, cb);

    /// <summary>Takes all who have asked, and tells for whom there was no room.</summary>
    public void AgreeAllApply(UIEventCallback? cb, bool show_message)
    {
        var before = FriendCount;
        Request("agreeAllApply", "", reply =>
        {
            if (show_message && FriendCount != before)
                UIMgr.instance.ShowMessage("msg_addFriend_tips4");
            foreach (var uidk in show_message ? reply.GetStringList("maxFriendList") : [])
                UIMgr.instance.ShowMessage(Markup.Escape(reply.GetString($"applyList.{uidk}.name"))
                    + Localization.Get("friend_count_limit"));
            cb?.Invoke(reply);
        });
    }

    public void IgnoreApply(string uidk, UIEventCallback? cb) => Request("ignoreApply", uidk, cb);

    public void IgnoreAllApply(UIEventCallback? cb) => Request("ignoreAllApply", "", cb);

    public void SendFriendGift(string uidk, UIEventCallback? cb, bool show_message)
    {
        if (May(CanSendMore, "msg_DF_gift_tips_1", show_message))
            Request("sendFriendGift", uidk, cb, show_message ? "DF_tips12" : "");
    }

    public void GetFriendGift(string uidk, UIEventCallback? cb, bool show_message)
    {
        if (May(CanGetMore, "word_DailyLimit", show_message))
            Request("getFriendGift", uidk, cb, show_message ? "word_ClaimSuc" : "");
    }

    /// <summary>Sends and takes all gifts of the day.</summary>
    public void GetAndSendGift(UIEventCallback? cb, bool show_message)
    {
        if (!May(CanSendMore || CanGetMore, "word_DailyLimit", show_message))
            return;
        Request("getAndSendGift", "", cb, !show_message ? "" : (HasToSend, HasToTake) switch
        {
            (true, true) => "word_ClaimAndGift_Suc",
            (true, false) => "DF_tips12",
            (false, true) => "word_ClaimSuc",
            _ => "",
        });
    }

    public void DelFriend(string uidk, UIEventCallback? cb, bool show_message) =>
        Request("delFriend", uidk, cb, show_message ? "msg_addFriend_tips8" : "");

    /// <summary>The gifts of charm that the player has sent and got, as "log".</summary>
    public void GetCharmerLog(UIEventCallback? cb) => Ask("TaskAction.getCharmerLog", new(), cb);

    static bool May(bool may, string reason, bool show_message)
    {
        if (!may && show_message)
            UIMgr.instance.ShowMessage(reason);
        return may;
    }

    /// <summary>Asks about a lord, or with "" about all, and takes in what the reply says of friends.</summary>
    void Request(string action, string uidk, UIEventCallback? cb, string message = "") =>
        Ask("FriendAction." + action, uidk == "" ? new() : JsonTree.Create("fuidk", MainActorController.UidkDecryption(uidk)), reply =>
        {
            if (message != "")
                UIMgr.instance.ShowMessage(message);
            var data = Player.GetSubJsonTree(Data)?.Clone() ?? new();
            foreach (var (key, value) in reply)
                if (key is not ("syncItem" or "maxFriendList"))
                    data[key] = value;
            Player.SetSubJsonTree(Data, data, true);
            cb?.Invoke(reply);
        });
}
