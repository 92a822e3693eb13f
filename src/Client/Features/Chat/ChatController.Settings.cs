namespace Crownmere;

/// <remarks>What the player has set: which channels tell of news, their colours, and which notices stay out.</remarks>
public sealed partial class ChatController
{
    /// <summary>Begins the name of a switch that keeps a kind of notices out of the chat.</summary>
    public const string Hidden = "Set_System_Remind_";

    const int FirstKind = 6, LastKind = 11;

    /// <summary>Behind a channel's name stands whether it tells of news from the start.</summary>
    static readonly Dictionary<string, (string Key, int Usual)> s_reminders = new()
    {
        ["world"] = ("Set_Chat_Remind_World", 0), ["union"] = ("Set_Chat_Remind_Union", 1),
        ["local"] = ("Set_Chat_Remind_Local", 1), ["ancient"] = ("Set_Chat_Remind_Ancient", 0),
    };

    /// <summary>1 for each channel that tells of news, by <see cref="GetSetKey(string)"/>.</summary>
    public JsonTree value_set { get; } = new();

    /// <summary>The row of "chat_bg" behind each channel.</summary>
    public JsonTree value_color { get; } = new();

    /// <summary>1 for each kind of notices that stays out of the chat.</summary>
    public JsonTree value_hide_system { get; } = new();

    /// <param name="channel_name">"world", "union", "local" or "ancient".</param>
    public static string GetSetKey(string channel_name) => s_reminders.GetValueOrDefault(channel_name).Key ?? "";

    public static string GetSetKey(ChatType channel) => GetSetKey(channel switch
    {
        ChatType.World => OPEN_ANCIENT_CHANNEL ? "ancient" : "world",
        ChatType.Union => "union",
        ChatType.CurLang => "local",
        ChatType.Ancient_Pre_K => "world",
        _ => "",
    });

    public static string GetSetKeyColor(ChatType channel) => GetSetKey(channel) is { Length: > 0 } key ? ColorKey(key) : "";

    public static string ColorKey(string key) => key + "_Color";

    /// <summary>The player wants to be told of news in the channel of a key.</summary>
    public bool GetNeedRemind(string key) => key != "" && value_set.GetInt(key) == 1;

    public void SaveData()
    {
        foreach (var (key, _) in s_reminders.Values)
            PlayerPrefs.SetInt(key, value_set.GetInt(key));
    }

    public void saveValueColor()
    {
        foreach (var (key, _) in s_reminders.Values)
            PlayerPrefs.SetString(ColorKey(key), value_color.GetString(ColorKey(key)));
        PlayerEvents.FireEvent("Update_Chat_Bg");
    }

    public void SaveSystemRemind()
    {
        for (var kind = FirstKind; kind <= LastKind; kind++)
            PlayerPrefs.SetInt(Hidden + kind, value_hide_system.GetInt(Hidden + kind));
    }

    void LoadSettings()
    {
        foreach (var (key, usual) in s_reminders.Values)
            (value_set[key], value_color[ColorKey(key)]) = (PlayerPrefs.GetInt(key, usual), PlayerPrefs.GetString(ColorKey(key), "1"));
        for (var kind = FirstKind; kind <= LastKind; kind++)
            value_hide_system[Hidden + kind] = PlayerPrefs.GetInt(Hidden + kind);
    }
}
