/*
 * Shows the log of charm gifts, one row for each entry. Show asks FriendController for the log and
 * opens the window with the reply, which OnShow receives as its event data and passes to Fill.
 * Fill is static and takes the list and the record, so it depends on no open window of this class.
 */
namespace Crownmere;

/// <summary>The gifts of charm that the player has sent to others and got from them.</summary>
public sealed class UICharmRecord : XUI
{
    const int Sent = 1;

    public UICharmRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Friends.GetCharmerLog(static log => UIMgr.instance.ShowUI("CharmRecordUI", log));

    public override void OnShow(XEvent e)
    {
        Fill(xWidget<XList>("list"), e.ps);
        topFrame!.FitTo(xWidget<ScrollView>("list"), xWidget<Widget>("rows").Height, EmptyState.Room);
    }

    /// <param name="list">Its rows are the part "charm_entry".</param>
    internal static void Fill(XList list, JsonTree record)
    {
        var gift = Player.GetString("charmerView.glamor_item");
        // The log names no item, so every row shows the current gift's sprite, or a common one if
        // that gift has none.
        var sprite = XStyleMgr.CheckSpriteName(gift) ? gift : "COMMONITEM";
        list.Fill(record.GetSubJsonTreeList("log"), (row, entry) =>
        {
            var isSent = entry.GetInt("type") == Sent;
            row.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead2(entry.GetString("head"), entry.GetString("fuidk"), entry.GetInt("p_head"),
                entry.GetString("headBox"), entry.GetString("lordShow"));
            // The name is escaped before the colour is put around it, so that brackets in a name
            // are not read as markup.
            row.GetWidget<Label>("name").SetText(
                Localization.Get(isSent ? "sendOther" : "sendPlayer",
                    $"{(isSent ? Tints.Strong : Tints.Better)}{Markup.Escape(entry.GetString("name"))}[-]"));
            row.GetWidget<Label>("online").SetText(ZemUnionController.GetTimeStr(entry.GetInt("time")));
            row.GetWidget<Sprite>("item_icon").SetSpriteName(sprite);
            row.GetWidget<Label>("item_num").SetInt(entry.GetInt("num"));
        });
    }
}
