namespace Crownmere;

/// <summary>Where something is said.</summary>
public enum ChatType { None, World, Union, CurLang, Ancient_Pre_K }

/// <summary>What was said since the log-in, by channel, and how much of it the player hasn't seen.</summary>
public sealed partial class ChatController : XActorBehaviour
{
    const int Kept = 60;
    const string Chosen = "ChatChannel";

    /// <summary>The settings that tell of news in a channel, and whether they are on from the start.</summary>
    static readonly Dictionary<ChatType, (string Key, int Usual)> s_reminders = new()
    {
        [ChatType.World] = ("Set_Chat_Remind_World", 0), [ChatType.Union] = ("Set_Chat_Remind_Union", 1),
        [ChatType.CurLang] = ("Set_Chat_Remind_Local", 1), [ChatType.Ancient_Pre_K] = ("Set_Chat_Remind_World", 0),
    };

    readonly Dictionary<ChatType, List<JsonTree>> m_chats = [];
    readonly Dictionary<ChatType, int> channelsRed = [];

    /// <summary>The channel that the player reads.</summary>
    public ChatType chat_channel
    {
        get => (ChatType)PlayerPrefs.GetInt(Chosen, (int)ChatType.World);
        set => PlayerPrefs.SetInt(Chosen, (int)value);
    }

    public override void OnStart()
    {
        base.OnStart();
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_CHAT, this, OnChat);
    }

    public List<JsonTree> GetChatList(ChatType channel) => m_chats.GetValueOrDefault(channel) ?? [];

    /// <summary>The last thing that was said in the player's channel; an empty record when there is none.</summary>
    public JsonTree GetNewestChatInfo() => GetChatList(chat_channel).LastOrDefault() ?? new();

    public int GetChannelRedNum(ChatType channel) => channelsRed.GetValueOrDefault(channel);

    /// <summary>The player wants to be told of news in a channel.</summary>
    public static bool GetNeedRemind(ChatType channel) =>
        s_reminders.TryGetValue(channel, out var reminder) && PlayerPrefs.GetInt(reminder.Key, reminder.Usual) == 1;

    public void ClearChannelRed(ChatType channel)
    {
        channelsRed.Remove(channel);
        PlayerEvents.FireEvent(CommonEventName.Update_Chat_Remind_Tip);
    }

    /// <summary>Forgets what was said in a channel, when its name stands for another one now.</summary>
    public void ClearChatByType(ChatType channel)
    {
        m_chats.Remove(channel);
        ClearChannelRed(channel);
        PlayerEvents.FireEvent("new_chat");
    }

    void OnChat(XEvent e)
    {
        var own = Lord.uidk;
        foreach (var line in e.ps.GetSubJsonTreeList("chatData"))
        {
            var channel = (ChatType)line.GetInt("channel");
            if (!s_reminders.ContainsKey(channel))
                continue;
            if (!m_chats.TryGetValue(channel, out var said))
                m_chats[channel] = said = [];
            said.Add(line);
            if (said.Count > Kept)
                said.RemoveAt(0);
            if (line.GetString("uid") != own && line.GetInt64("time") / 1000 > TimeMgr.instance.LoginTime)
                channelsRed[channel] = GetChannelRedNum(channel) + 1;
        }
        PlayerEvents.FireEvent("new_chat");
        PlayerEvents.FireEvent(CommonEventName.Update_Chat_Remind_Tip);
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
