namespace Crownmere;

/// <summary>Where something is said.</summary>
public enum ChatType { None, World, Union, CurLang, Ancient_Pre_K }

/// <summary>What was said since the log-in, by channel, and how much of it the player hasn't seen.</summary>
public sealed partial class ChatController : XActorBehaviour
{
    /// <summary>So many lines of players a channel keeps, and so many of all kinds when the chat opens.</summary>
    const int LIMIT_NORMAL_CHAT_COUNT = 60, MostRecords = 100;

    /// <summary>Milliseconds until the time stands between two lines again, and seconds after which the kingdom forgets it.</summary>
    public const long CHAT_TIME_DIFFUSE = 120000, TIME_DIFFUSE = 12 * Span.Hour;

    /// <summary>News may come so many milliseconds out of turn and still stand where they came.</summary>
    const long Moment = 5000;

    const string Chosen = "ChatChannel", Ban = "chat_forbid";

    /// <summary>In the order of the tabs.</summary>
    public static readonly ChatType[] Channels = [ChatType.World, ChatType.Union, ChatType.CurLang, ChatType.Ancient_Pre_K];

    /// <summary>Announcements that still have to run across the main screen.</summary>
    public List<JsonTree> WaitingNews { get; } = [];

    /// <summary>What the player hasn't sent yet, by its receiver, with the text that he has changed. It outlives his log-in.</summary>
    public Dictionary<string, (string First, string Text)> Drafts => UIMgr.instance.DraftsOf(Lord.uidk);

    readonly Dictionary<ChatType, List<JsonTree>> m_chats = [];
    readonly Dictionary<ChatType, List<JsonTree>> channelsRed = [];

    /// <summary>Every line that ever came. One that comes again has changed.</summary>
    readonly HashSet<string> chatId = [];

    /// <summary>Those of them that have gone with their channel. When they are told again, they are no news.</summary>
    readonly HashSet<string> m_forgotten = [];

    static bool s_unlockAncientChat;

    /// <summary>The channel that the player reads; that of his kingdom when he has no alliance or the ancient realm has closed.</summary>
    public ChatType chat_channel
    {
        get => (ChatType)PlayerPrefs.GetInt(Chosen, (int)ChatType.World) switch
        {
            ChatType.Union when !Alliance.isJoinUnion => ChatType.World,
            ChatType.Ancient_Pre_K when !OPEN_ANCIENT_CHANNEL => ChatType.World,
            var chosen => chosen,
        };
        set => PlayerPrefs.SetInt(Chosen, (int)value);
    }

    /// <summary>The ancient realm has a channel of its own; that of the home kingdom stands beside it.</summary>
    public static bool OPEN_ANCIENT_CHANNEL => s_unlockAncientChat && WorldMap.GetCurAncientActivityState() > 0;

    public override void OnStart()
    {
        LoadSettings();
        var messages = gameObject.GetComponent<ZemMsgDispatch>();
        messages?.RegisterHandler(ZemMsgNo.ACK_CHAT, this, OnChat);
        messages?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_MESSAGE, this, UpdateSystem);
        PlayerEvents.SetEventListener(CommonEventName.OnRemoveGroup, this, OnRemoveGroup);
        s_unlockAncientChat = Features.CheckFeatureIsUnlock("ANCIENT_CHAT");
    }

    public List<JsonTree> GetChatList(ChatType channel) => m_chats.GetValueOrDefault(channel) ?? [];

    /// <summary>The last thing that was said in the player's channel by somebody whom he hasn't blocked; else an empty record.</summary>
    public JsonTree GetNewestChatInfo() => GetChatList(chat_channel).FindLast(Shows) ?? new();

    /// <summary>How much in a channel comes from lords whom the player has blocked.</summary>
    public int GetBlackIdNum(ChatType channel) => GetChatList(channel).Count(IsBlocked);

    public int GetChannelRedNum(ChatType channel) =>
        channel == ChatType.Ancient_Pre_K && !GlobalManager.SELF_IN_ANCIENT ? 0 : channelsRed.GetValueOrDefault(channel)?.Count(Shows) ?? 0;

    public void ClearChannelRed(ChatType channel)
    {
        channelsRed.Remove(channel);
        PlayerEvents.FireEvent(CommonEventName.Update_Chat_Remind_Tip);
    }

    /// <summary>Forgets what was said in a channel, when its name stands for another one now. It may be told again later.</summary>
    public void ClearChatByType(ChatType channel)
    {
        m_forgotten.UnionWith(GetChatList(channel).Select(static line => line.GetString("msgId")));
        GetChatList(channel).Clear();
        ClearChannelRed(channel);
        PlayerEvents.FireEvent("new_chat");
    }

    /// <summary>The player reads another language now.</summary>
    public void ClearLocalChatMsg() => ClearChatByType(ChatType.CurLang);

    public void CheckChatList()
    {
        foreach (var lines in m_chats.Values.Where(static lines => lines.Count > MostRecords))
            lines.RemoveRange(0, lines.Count - MostRecords);
    }

    /// <summary>Says something, unless the player is banned from the chat.</summary>
    /// <param name="json">A card that goes with the words or in their place; it names its kind as "chatType".</param>
    /// <returns>False when he is.</returns>
    public bool SendChat(ChatType channel, string content, string json = "")
    {
        if (BanLeft is { } left)
            UIMgr.instance.ShowMessage(left < 0 ? Localization.Get("banForever")
                : Localization.Get("forbidCD", XCountdown.GetTimeString(left)));
        else
            gameObject.GetComponent<ZemSocketController>()?.SendMsg(ZemMsgNo.REQ_CHAT,
                JsonTree.Create("tp", (int)channel, "content", content, "json", json));
        return BanLeft is null;
    }

    /// <summary>The seconds for which the player may not speak yet; -1 for ever, null when he may.</summary>
    public int? BanLeft
    {
        get
        {
            if (Player.GetInt(Ban + ".forbid") != 1)
                return null;
            var end = Player.GetInt(Ban + ".cd_time");
            return end == -1 ? -1 : end > Now ? end - Now : null;
        }
    }

    /// <summary>Asks anew whether the player may speak.</summary>
    public void UserForbid(UIEventCallback? cb) => Ask("UserAction.getUserForbid", null, info =>
    {
        Player.UpdatePropertySet(new() { [Ban] = info });
        cb?.Invoke(info);
    });

    /// <summary>Tells the game's staff of something that a player has written.</summary>
    /// <param name="type">The numbers of the reasons.</param>
    /// <param name="cate">Where it was written: 1 in the chat.</param>
    public void Report(string type, int cate, string content, UIEventCallback? cb) =>
        Ask("ChatAction.tipoff", JsonTree.Create("type", type, "cate", cate, "content", content), info =>
        {
            UIMgr.instance.ShowMessage("report_succes");
            cb?.Invoke(info);
        });

    /// <summary>Takes in what was said, in the order of its times. A line that is known already has changed and is replaced.</summary>
    public void UpdateChat(IEnumerable<JsonTree> records)
    {
        var (changed, replaced, isBetween) = (new HashSet<ChatType>(), new List<string>(), false);
        foreach (var line in records)
        {
            var (channel, id) = ((ChatType)line.GetInt("channel"), line.GetString("msgId"));
            if (line.GetInt("tpId") != 0 ? IsUnwanted(line) : chatId.Contains(id) && !m_forgotten.Remove(id))
            {
                var lines = GetChatList(channel);
                if (line.GetInt("tpId") == 0 && lines.FindIndex(known => known.GetString("msgId") == id) is >= 0 and var old)
                {
                    lines[old] = line;
                    replaced.Add(id);
                }
                continue;
            }
            var isNews = chatId.Add(id);
            if (!Channels.Contains(channel))
                continue;
            if (!m_chats.TryGetValue(channel, out var said))
                m_chats[channel] = said = [];
            // What was said before the player came arrives after the first notices.
            var place = said.FindLastIndex(known => known.GetInt64("time") <= line.GetInt64("time") + Moment) + 1;
            isBetween |= place < said.Count;
            said.Insert(place, line);
            changed.Add(channel);
            if (isNews && line.GetInt64("time") / 1000 > TimeMgr.instance.LoginTime)
                Notice(channel, line);
        }
        foreach (var (channel, said) in m_chats)
        {
            said.RemoveAll(IsTimeTag);
            if (changed.Contains(channel))
                Trim(said);
            MarkTimes(said, channel == ChatType.World ? TIME_DIFFUSE : long.MaxValue);
        }
        PlayerEvents.FireEvent("new_chat", JsonTree.Create("isBetween", isBetween));
        PlayerEvents.FireEvent(CommonEventName.Update_Chat_Remind_Tip);
        if (replaced.Count > 0)
            PlayerEvents.FireEvent("update_chat", JsonTree.Create("mids", replaced));
    }

    public static bool IsTimeTag(JsonTree record) => record.GetBool("isTimeTag");

    /// <summary>The kind of card that a line carries and the card itself; empty for plain words.</summary>
    public static JsonTree CardOf(JsonTree line) =>
        line.GetString("json") is { Length: > 0 } json ? JsonTree.Parse(json) ?? JsonTree.Empty : JsonTree.Empty;

    /// <summary>Whether a record is a line that the player reads. What a lord says whom he has blocked is none, and no news.</summary>
    public static bool Shows(JsonTree record) => !IsTimeTag(record) && !IsBlocked(record);

    static bool IsBlocked(JsonTree line) =>
        !line.GetBool("isSystem") && line.GetString("uid") is { Length: > 0 } uid && BlackListMgr.Instance.IsUidInBlackList(uid);

    /// <summary>What others say is news; what the player himself tells his allies is a task of the day.</summary>
    void Notice(ChatType channel, JsonTree line)
    {
        if (!Shows(line))
            return;
        if (line.GetString("uid") != Lord.uidk)
        {
            if (!channelsRed.TryGetValue(channel, out var unread))
                channelsRed[channel] = unread = [];
            unread.Add(line);
            Trim(unread);
        }
        else if (channel == ChatType.Union && CardOf(line).GetString("chatType") != ChatCard.Egg)
            Tasks.Count(Deed.Talk, 1);
    }

    /// <summary>Notices stay; the oldest words go.</summary>
    static void Trim(List<JsonTree> said)
    {
        var tooMany = said.Count(static line => line.GetInt("tpId") == 0) - LIMIT_NORMAL_CHAT_COUNT;
        said.RemoveAll(line => line.GetInt("tpId") == 0 && tooMany-- > 0);
    }

    static void MarkTimes(List<JsonTree> said, long oldest)
    {
        long last = 0;
        for (var i = 0; i < said.Count; i++)
        {
            var time = said[i].GetInt64("time");
            if (time - last <= CHAT_TIME_DIFFUSE || Now - time / 1000 > oldest)
                continue;
            last = time;
            said.Insert(i++, JsonTree.Create("isTimeTag", true, "time", time.ToString()));
        }
    }

    void OnChat(XEvent e) => UpdateChat(e.ps.GetSubJsonTreeList("chatData"));

    void OnRemoveGroup(XEvent e)
    {
        ClearChatByType(ChatType.Union);
        PlayerEvents.FireEvent("Update_Chat_Channel");
    }
}

public static partial class Game
{
    public static ChatController Chat => GlobalManager.main_actor.GetChatController();
}

public static partial class GameObjectComponentEx
{
    public static ChatController GetChatController(this GameObject go) => go.GetComponent<ChatController>()!;
}
