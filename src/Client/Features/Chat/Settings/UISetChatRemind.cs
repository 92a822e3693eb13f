/*
 * Lets the player switch channels and kinds of notice on or off, singly or all together, and opens
 * the colour screen for a channel. Channel switches change a copy, m_value, which OnShow takes and
 * OnClose merges back; switches for notices write straight into Chat's own values. Each tap ends
 * in Refresh, which draws all checks from those two sets, and so does a change of colours.
 */
namespace Crownmere;

/// <summary>Which channels tell of news, which notices stay out of the chat, and the colour behind each channel.</summary>
public sealed class UISetChatRemind : XUI
{
    const int RowHeight = 44;

    /// <summary>
    /// Each name is also that of a child under Container and ContainerColor, and GetSetKey turns it
    /// into the key of the setting. A new channel needs all three.
    /// </summary>
    static readonly string[] s_channels = ["world", "union", "local", "ancient"];

    /// <summary>What the player has set here; it counts when the screen closes.</summary>
    JsonTree m_value = new();

    public UISetChatRemind() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The rows that show: the ancient realm has one while it is open.</summary>
    static IEnumerable<string> Shown => s_channels.Where(static name => name != "ancient" || ChatController.OPEN_ANCIENT_CHANNEL);

    /// <summary>
    /// The children in the scene decide which kinds there are: a child's name behind the Hidden
    /// prefix is the key of its setting.
    /// </summary>
    IEnumerable<GameObject> Kinds => xSubObject("ContainerSystem").Children;

    IEnumerable<string> KindKeys => Kinds.Select(static kind => ChatController.Hidden + kind.Name);

    static JsonTree HiddenKinds => Chat.value_hide_system;

    public static void Show() => UIMgr.instance.ShowUI("SetChatRemindUI");

    public static string GetChannelColorString(string channel_name) =>
        ChatController.GetSetKey(channel_name) is { Length: > 0 } key ? ChatController.ColorKey(key) : "";

    public override void OnStart()
    {
        // All channels get their listeners, also one that is hidden now, since Refresh may show it
        // later.
        foreach (var name in s_channels)
        {
            xSubObject("Container/" + name).SetListener(_ => Switch(m_value, ChatController.GetSetKey(name)));
            xSubObject("ContainerColor/" + name).SetListener(_ => UISetChatColor.Show(GetChannelColorString(name)));
        }
        foreach (var kind in Kinds)
            kind.SetListener(_ => Switch(HiddenKinds, ChatController.Hidden + kind.Name));
        // The rows that show decide the direction, but the value goes to all channels, also to a
        // hidden one.
        xSubObject("ContainerRemindSet").SetListener(_ =>
            SwitchAll(m_value, Shown.Select(ChatController.GetSetKey), s_channels.Select(ChatController.GetSetKey)));
        xSubObject("ContainerSystemRemindSet").SetListener(_ =>
            SwitchAll(HiddenKinds, KindKeys, KindKeys));
        PlayerEvents.SetEventListener(CommonEventName.Update_Chat_Bg, this, OnColours);
    }

    public override void OnShow(XEvent e)
    {
        // Without the clone, each tap would change the settings in use at once.
        m_value = Chat.value_set.Clone();
        Refresh();
    }

    public override void OnClose(XEvent e)
    {
        // The merge comes before saving and before the event, so that both find the new values.
        Chat.value_set.Merge(m_value);
        Chat.SaveData();
        Chat.SaveSystemRemind();
        PlayerEvents.FireEvent("UpdateChatChannelShow");
    }

    protected override void Refresh()
    {
        foreach (var name in s_channels)
        {
            xSubObject("Container/" + name).SetActive(Shown.Contains(name));
            xSubObject("ContainerColor/" + name).SetActive(Shown.Contains(name));
            xSubObject("Container/" + name).GetElement("check").SetActive(m_value.GetInt(ChatController.GetSetKey(name)) == 1);
            // A channel whose colour isn't in the table gets the sprite name "null".
            xWidget<Sprite>($"ContainerColor/{name}/color").SetSpriteName(
                ConfigManager.GetConfig("chat_bg", Chat.value_color.GetString(GetChannelColorString(name)))?.GetString("set") ?? "null");
        }
        // Three rows make 132, four make 176. The heights are set before the grid below places its
        // parts by them.
        foreach (var group in (ReadOnlySpan<string>)["Container", "ContainerColor"])
            xWidget<Widget>(group).Height = Shown.Count() * RowHeight;
        xWidget<UIGridEx>("ContainerInfo").Reposition();
        foreach (var kind in Kinds)
            kind.GetElement("check").SetActive(HiddenKinds.GetInt(ChatController.Hidden + kind.Name) == 1);
        // The common check is on only while each channel that shows is on; a hidden one doesn't
        // count.
        xSubObject("ContainerRemindSet").GetElement("check")
            .SetActive(Shown.All(name => m_value.GetInt(ChatController.GetSetKey(name)) == 1));
        xSubObject("ContainerSystemRemindSet").GetElement("check").SetActive(KindKeys.All(static key => HiddenKinds.GetInt(key) == 1));
    }

    void OnColours(XEvent e) => Refresh();

    /// <summary>Turns a switch. A value that is neither on nor off is somebody else's.</summary>
    void Switch(JsonTree values, string key)
    {
        // 1 becomes 0 and 0 becomes 1; a 2 would stay as it is.
        if (values.GetInt(key) is 0 or 1)
            values[key] = 1 - values.GetInt(key);
        Refresh();
    }

    /// <summary>All are on when those that show are on; else it turns all on.</summary>
    void SwitchAll(JsonTree values, IEnumerable<string> shown, IEnumerable<string> all)
    {
        // With world on and union off the value is 1, so both end up on; the next tap finds all on
        // and gives 0.
        var value = shown.All(key => values.GetInt(key) == 1) ? 0 : 1;
        foreach (var key in all)
            values[key] = value;
        Refresh();
    }
}
