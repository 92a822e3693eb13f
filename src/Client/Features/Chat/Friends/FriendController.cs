namespace Crownmere;

/// <summary>
/// The player's friends, those who would like to be some, and the small gifts that friends send each other every day. All of it stands in
/// his data under "friendList", by the lords' keys.
/// </summary>
public sealed partial class FriendController : XActorBehaviour
{
    public const string EVENT_Friend_ApplyList = "MORE.friend.applyList", EVENT_Friend_Onekey = "MORE.friend.onekey";

    /// <summary>So many seconds a wish waits for its answer.</summary>
    const int FirendApplyActiveTime = Span.Week; // sic

    const string Feature = "FRIEND", Data = "friendList", Friends = Data + ".friendList", Applied = Data + ".applyList",
        Asked = Data + ".applyLog";

    /// <summary>What the buttons about another lord offer.</summary>
    public enum Bond { None, Friend, Asked, Stranger }

    bool isSeeApplyList;

    public JsonTree FriendData => Player.GetSubJsonTree(Data) ?? new();

    public List<JsonTree> FriendList => Player.GetSubJsonTreeList(Friends);

    /// <summary>Those who want to be friends.</summary>
    public List<JsonTree> FriendApplyList => Player.GetSubJsonTreeList(Applied);

    public bool IsUnlock => Features.CheckFeatureIsUnlock(Feature);

    public int FriendCount => FriendList.Count;

    public int MaxFriendCount => Limit("friend_max");

    public int MaxSendFriendPointCount => Limit("love_sent");

    public int MaxGetFriendPointCount => Limit("love_got");

    public int HasFriendPointCount => Bag.GetItemCount(ItemIds.FriendsLetter);

    public int CurSendFriendPointCount => FriendData.GetInt("sendCount");

    public int CurGetFriendPointCount => FriendData.GetInt("getCount");

    bool CanSendMore => CurSendFriendPointCount < MaxSendFriendPointCount;

    bool CanGetMore => CurGetFriendPointCount < MaxGetFriendPointCount;

    /// <summary>A friend waits for a gift that the day still allows.</summary>
    bool HasToSend => CanSendMore && FriendList.Exists(static friend => friend.GetInt("canSend") == 1);

    /// <summary>A gift of a friend waits for the player, and the day still allows it.</summary>
    bool HasToTake => CanGetMore && FriendList.Exists(static friend => friend.GetInt("canGet") == 1);

    /// <summary>The player has looked at those who want to be friends since the last one came.</summary>
    public bool s_IsSeeApplyList
    {
        get => isSeeApplyList;
        set
        {
            isSeeApplyList = value;
            UpdateApplyRedPoint();
        }
    }

    public override void OnStart()
    {
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_ADD_FRIEND_INFO, this, NewFriendInfo);
        Player.SetPropertyChangeEventListener(Data, this, OnFriends);
        Player.SetPropertyChangeEventListener(Applied, this, OnApplicants);
        UpdateRedPoint();
        CheckExpiredApplyList();
    }

    /// <param name="uidk">A lord's key in either form.</param>
    public bool IsFriend(string uidk) => KeyOf(Friends, uidk) is not null;

    /// <summary>The player has asked this lord and waits for his answer.</summary>
    public bool IsOnApply(string uidk) => KeyOf(Asked, uidk) is { } key && Now - Player.GetInt($"{Asked}.{key}") < FirendApplyActiveTime;

    public Bond GetFriendBtnState(string uidk) =>
        BlackListMgr.Instance.IsUidInBlackList(uidk) || IsSame(uidk, Lord.uidk) || !IsUnlock ? Bond.None
        : IsFriend(uidk) ? Bond.Friend : IsOnApply(uidk) ? Bond.Asked : Bond.Stranger;

    /// <summary>Lets a button say and do what there is to do about a lord, or hides it.</summary>
    /// <param name="done">Runs after he was asked, or is no friend any more.</param>
    public void SetFriendBtnListener(Button button, string uidk, Action done)
    {
        var state = GetFriendBtnState(uidk);
        button.gameObject.SetActive(state != Bond.None);
        button.SetTextKey(state switch
        {
            Bond.Friend => "word_deleteFriend",
            Bond.Asked => "Friend_System_applying",
            _ => "word_applyFriend",
        });
        button.SetListener(_ =>
        {
            if (state == Bond.Friend)
                UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("Friend_System_tips4"), () => DelFriend(uidk, _ => done(), true));
            else if (state == Bond.Asked)
                UIMgr.instance.ShowMessage("Friend_System_applying");
            else
                FriendApply(uidk, _ => done(), true);
        });
    }

    /// <summary>Nothing is left between the player and a lord whom he has blocked.</summary>
    public void Forget(string uidk)
    {
        foreach (var place in (ReadOnlySpan<string>)[Friends, Applied, Asked])
            Change(place, uidk, null);
    }

    public void UpdateRedPoint()
    {
        UpdateApplyRedPoint();
        UpdateOneKeyRedPoint();
    }

    static bool IsSame(string one, string other) => MainActorController.UidkDecryption(one) == MainActorController.UidkDecryption(other);

    static int Limit(string rule) => ConfigManager.GetTable("tolvar_rule").GetInt(rule);

    /// <summary>The key under which a lord stands somewhere; keys come in two forms.</summary>
    string? KeyOf(string place, string uidk) => Player.GetSubJsonTree(place)?.GetKeys().Find(key => IsSame(key, uidk));

    /// <summary>Puts a lord into one of the lists, or with null takes him out.</summary>
    void Change(string place, string uidk, object? entry)
    {
        if (uidk != "" && (entry is not null || KeyOf(place, uidk) is not null))
            Player.UpdatePropertySet(new() { [$"{place}.{KeyOf(place, uidk) ?? uidk}"] = entry });
    }

    void NewFriendInfo(XEvent e)
    {
        var uidk = e.ps.GetString("uidk");
        var record = JsonTree.Parse(e.ps.GetString("json")) ?? new();
        switch ((FriendNews)e.ps.GetInt("type", -1))
        {
            case FriendNews.Asks:
                record.SetInt("applyTime", Now);
                Change(Applied, record.GetString("uidk"), record);
                break;
            case FriendNews.IsFriend:
                Change(Friends, record.GetString("uidk"), record);
                Change(Applied, uidk, null);
                Change(Asked, uidk, null);
                break;
            case FriendNews.HasSentGift when KeyOf(Friends, uidk) is { } friend:
                Player.UpdatePropertySet(new() { [$"{Friends}.{friend}.canGet"] = 1 });
                break;
            case FriendNews.IsGone:
                Change(Friends, uidk, null);
                break;
            case FriendNews.HasRefused:
                Change(Asked, uidk, null);
                break;
            case FriendNews.TakesBack:
                Change(Applied, uidk, null);
                break;
        }
    }

    void OnFriends(XEvent e) => UpdateRedPoint();

    void OnApplicants(XEvent e)
    {
        s_IsSeeApplyList = false;
        CheckExpiredApplyList();
    }

    void UpdateApplyRedPoint()
    {
        if (IsUnlock)
            Guide.SetHandleState(EVENT_Friend_ApplyList, !isSeeApplyList && FriendApplyList.Count > 0);
    }

    /// <summary>Lights the dot while the day still allows a gift.</summary>
    void UpdateOneKeyRedPoint()
    {
        if (IsUnlock)
            Guide.SetHandleState(EVENT_Friend_Onekey, HasToSend || HasToTake);
    }

    /// <summary>Forgets wishes that have waited too long.</summary>
    void CheckExpiredApplyList()
    {
        if (!IsUnlock || FriendApplyList.MinBy(static lord => lord.GetInt("applyTime")) is not { } oldest)
            return;
        if (!TimerMgr.instance.SetEndTimeTimer(this, nameof(CheckExpiredApplyList), oldest.GetInt("applyTime") + FirendApplyActiveTime,
            CheckExpiredApplyList))
            Change(Applied, oldest.GetString("uidk"), null);
    }
}

public static partial class Game
{
    public static FriendController Friends => GlobalManager.main_actor.GetComponent<FriendController>()!;
}
