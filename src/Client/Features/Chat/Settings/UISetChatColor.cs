/*
 * Lists the entries of the chat_bg table and marks the one chosen for a single setting, whose name
 * comes with the view data. A tap writes the choice into Chat.value_color and draws the list
 * again; closing the screen calls saveValueColor.
 */
namespace Crownmere;

/// <summary>The colours that a channel of the chat can have.</summary>
public sealed class UISetChatColor : XUI
{
    public UISetChatColor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string m_channel_tip => viewData!.GetString("channel_tip");

    /// <param name="channel_tip">The name of the channel's colour among the settings.</param>
    public static void Show(string channel_tip) => UIMgr.instance.ShowUI("SetChatColorUI", JsonTree.Create("channel_tip", channel_tip));

    public override void OnClose(XEvent e) => Chat.saveValueColor();

    protected override void Refresh()
    {
        // Read anew at each Refresh, so the mark moves to the row just tapped.
        var chosen = Chat.value_color.GetString(m_channel_tip);
        xWidget<XList>("ContainerInfo").Fill(ConfigManager.GetTable("chat_bg"), (row, colour) =>
        {
            row.Name = colour.Key;
            row.GetWidget<Sprite>("color").SetSpriteName(((JsonTree)colour.Value!).GetString("set"));
            row.GetElement("selectedInfo").SetActive(colour.Key == chosen);
            row.GetElement("color").SetListener(_ =>
            {
                Chat.value_color[m_channel_tip] = colour.Key;
                Refresh();
            });
        });
    }
}
