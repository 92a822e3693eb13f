/*
 * Lists the player's friends with their gift buttons, in an order he chooses. Show fetches the
 * friends first and opens the window on the reply. After that Refresh redraws from the player's
 * data whenever the friends or the bag change, and the red dots follow the states that
 * FriendController sets in Guide. The chosen order is kept in PlayerPrefs and applied by Sorted,
 * while m_rows holds the order on screen, so a redraw does not reshuffle the rows until another
 * order is chosen.
 */
namespace Crownmere;

/// <summary>The player's friends: who is here, how close they are, and the gifts of the day.</summary>
public sealed class UIFriendList : XUI
{
    /// <summary>
    /// The last three are sprites of the gift buttons. Done also serves as a state: ShowGift
    /// disables a button that carries it.
    /// </summary>
    const string Feature = "FRIEND", Gift = "Aixin_zengsongchenggong", Present = "Aixin_lingquchenggong", Done = "Aixin_yizengsong";

    /// <summary>How friends can be sorted, by the text keys of the choices.</summary>
    static readonly string[] s_orders = ["word_friends_InteractionValue", "word_friends_appellation", "word_friends_Onlinetime"];

    /// <summary>Whom the rows show. Gifts make friends closer, but move none from under the finger.</summary>
    List<string> m_rows = [];

    public UIFriendList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Keeps the choice for each player of this device.</summary>
    static string m_friendSortTypeKey => "friend_sort_type_" + Lord.uidk;

    public static void Show()
    {
        if (Friends.IsUnlock)
            Friends.GetFriendList(static _ => UIMgr.instance.ShowUI("FriendListUI"));
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(Feature));
    }

    /// <summary>
    /// The bag is watched besides the friends because "friendPoint" shows how many letters lie in
    /// it.
    /// </summary>
    public override void OnStart()
    {
        xButton("MgrBtn").SetListener(static _ => UIFriendMgr.Show(UIFriendMgr.s_ADD_FIREND));
        xButton("SendAndGetBtn").SetListener(static _ => Friends.GetAndSendGift(null, true));
        xSubObject("InfoBtn").SetListener(static _ => UIRule.Show((int)UIRule.RULE_TYPE.FRIEND, "", "word_ruleDescription"));
        Guide.SetEventListener("MORE.friend", this, OnNews);
        RefreshOn("friendList", "bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        var orders = xWidget<XDropList>("popupList");
        // A stored key that is not among the choices gives -1, which becomes 0 and so selects the
        // first choice.
        orders.defaultIndex = Math.Max(0, Array.IndexOf(s_orders, PlayerPrefs.GetString(m_friendSortTypeKey, s_orders[0])));
        orders.SetInfo(s_orders, static choice =>
            (choice["cell"] as GameObject).GetWidget<Label>("name").SetTextKey(choice.GetString("data")), OnPopupListChange);
    }

    protected override void Refresh()
    {
        xLabel("friendPoint").SetInt(Friends.HasFriendPointCount);
        xLabel("firendCount").SetText($"{Localization.Get("word_FriendNum")} {Friends.FriendCount}/{Friends.MaxFriendCount}"); // sic
        xLabel("dayCount")
            .SetText($"{Localization.Get("word_giftD_num")}: {Friends.CurSendFriendPointCount}/{Friends.MaxSendFriendPointCount}");
        // Friends already shown keep their place, and new ones share the key m_rows.Count, which
        // puts them at the end. OrderBy is stable, so those stay as Sorted has them. With rows A,
        // B and a sorted list C, B, A the keys are 2, 1, 0 and the result is A, B, C. When m_rows
        // is empty all keys are 0 and the sorted order stands.
        var friends = Sorted().OrderBy(friend => m_rows.IndexOf(friend.GetString("uidk")) is >= 0 and var row ? row : m_rows.Count)
            .ToList();
        m_rows = friends.ConvertAll(static friend => friend.GetString("uidk"));
        xWidget<XList>("xList").Fill(friends, ShowFriend);
        UpdateRedPoint();
    }

    /// <summary>A name without the alliance or the kingdom before it.</summary>
    public static string GetUserName(string name) => name[(name.LastIndexOf(name.Contains(']') ? ']' : '#') + 1)..];

    /// <summary>The title of a friendship, by how close it is.</summary>
    public static string GetHuDongZhiTag(int intimacy) =>
        ConfigManager.GetConfig("friendship_title")
            ?.Values.OfType<JsonTree>().LastOrDefault(row => row.GetInt("score") <= intimacy) is { } title
            ? Localization.Get(title.GetString("title_key")) : "";

    void OnPopupListChange(JsonTree choice)
    {
        var order = choice.GetString("data");
        PlayerPrefs.SetString(m_friendSortTypeKey, order);
        xLabel("popupList/value").SetTextKey(order);
        // Without this, Refresh would hold the friends in their old places and the new order would
        // not show.
        m_rows.Clear();
        Refresh();
    }

    static List<JsonTree> Sorted()
    {
        // Names are sorted first for every order. The later sorts are stable, so two friends with
        // intimacy 50 stay in name order behind one with 80. The name is taken without its
        // alliance or kingdom, which would otherwise decide the place.
        var names = Friends.FriendList.OrderBy(static friend => Letters.PlaceOf(GetUserName(friend.GetString("name"))),
            StringComparer.Ordinal);
        // The cases are the keys in s_orders, which are also what is stored. Any other stored
        // value sorts by intimacy, as the first choice does, so a new order needs both an entry
        // there and a case here.
        return PlayerPrefs.GetString(m_friendSortTypeKey, s_orders[0]) switch
        {
            "word_friends_appellation" => [.. names],
            "word_friends_Onlinetime" => [.. names.OrderByDescending(static friend => friend.GetInt("last_login_time"))],
            _ => [.. names.OrderByDescending(static friend => friend.GetInt("intimacy"))],
        };
    }

    void OnNews(XEvent e) => UpdateRedPoint();

    void UpdateRedPoint()
    {
        // FriendController sets this state when a gift can be sent or taken within the day's
        // limits, so the button is enabled just when its dot is lit.
        var hasGifts = Guide.IsNeedHandle(FriendController.EVENT_Friend_Onekey);
        xSubObject("MgrBtn/point").SetActive(Guide.IsNeedHandle(FriendController.EVENT_Friend_ApplyList));
        xSubObject("SendAndGetBtn/point").SetActive(hasGifts);
        xButton("SendAndGetBtn").IsEnabled = hasGifts;
    }

    static void ShowFriend(GameObject row, JsonTree friend)
    {
        var (uidk, isOnline) = (friend.GetString("uidk"), friend.GetInt("online") == 1);
        row.Name = uidk;
        ShowLord(row, friend);
        row.GetWidget<Sprite>("onlineTip").SetSpriteName(isOnline ? "image_zaixianlv" : "image_buzaixian");
        row.GetWidget<Label>("online").SetText(XUtil.GetOnlineDesc(isOnline, friend.GetInt("last_login_time"), true));
        row.GetWidget<Label>("lab_hudong").SetText(GetHuDongZhiTag(friend.GetInt("intimacy")));
        ShowGift(row.GetWidget<Button>("sendBtn"), friend.GetInt("canSend") == 1 ? Gift : Done,
            () => Friends.SendFriendGift(uidk, null, true));
        ShowGift(row.GetWidget<Button>("getBtn"), friend.GetInt("canGet") == 1 ? Present : Done,
            () => Friends.GetFriendGift(uidk, null, true));
        // canGet 1 means a gift waits and 0 leaves the button disabled. With any other value, such
        // as 2, the whole gift part is hidden.
        row.GetElement("gift").SetActive(friend.GetInt("canGet") is 0 or 1);
    }

    static void ShowGift(Button button, string sprite, Action act)
    {
        button.SetButtonSpriteName(sprite);
        button.IsEnabled = sprite != Done;
        button.SetListener(_ => act());
    }

    /// <summary>What all rows of lords have: a face, a name, the power. A click leads to the lord's page.</summary>
    public static void ShowLord(GameObject row, JsonTree lord)
    {
        row.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead(lord);
        row.GetWidget<Label>("name").SetText(Markup.Escape(lord.GetString("name")));
        // Records name the power "sword" or "lord_sword", and the lord "uid" or "uidk", so the key
        // that is present decides. UIFriendMgr uses this method for its rows too.
        row.GetWidget<Label>("sword").SetText(XUtil.ToFormatString(lord.GetInt64(lord.ContainsKey("sword") ? "sword" : "lord_sword"), 1));
        row.SetListener(_ => UIViewLordInfo.Show(lord.GetString(lord.ContainsKey("uid") ? "uid" : "uidk")));
    }
}
