/*
 * Lists the turns of a many-dig answer row by row and tells the caller how the player left. ShowUI
 * packs data, texts and callback into the event that OnShow unpacks, and Leave closes the screen
 * and passes on the type of the button. DigMany uses that callback to show the sum of the finds.
 */
namespace Crownmere;

/// <summary>What many digs have turned up, one by one.</summary>
public sealed class UIDigTreasureShowItem : XUI
{
    const int Many = 3;

    UIEventCallback? m_cb;

    public UIDigTreasureShowItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The dig as the server told it.</param>
    /// <param name="cb">Gets "type": 1 from the main button, 0 from the cross.</param>
    public static void ShowUI(JsonTree data, string title, string btnTxt, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("DigTreasureShowItemUI",
        JsonTree.Create("data", data, "title", title == "" ? "visit_8" : title, "btnTxt", btnTxt == "" ? "word_ok" : btnTxt, "cb", cb));

    public override void OnStart()
    {
        xButton("Close").SetListener(_ => Leave(0));
        xButton("ok").SetListener(_ => Leave(1));
    }

    public override void OnShow(XEvent e)
    {
        m_cb = e.ps["cb"] as UIEventCallback;
        xLabel("title").SetTextKey(e.ps.GetString("title"));
        xLabel("ok/Label").SetTextKey(e.ps.GetString("btnTxt"));
        // A row with num 3 becomes three equal rows. Math.Max is needed because Repeat throws on a
        // negative count.
        var turns = e.ps.GetSubJsonTreeList("data.winIconAry_list")
            .SelectMany(static turn => Enumerable.Repeat(turn, Math.Max(0, turn.GetInt("num"))));
        var all = xWidget<ScrollView>("turns");
        xWidget<XList>("turns").Fill(turns.Index(), (row, turn) =>
        {
            row.GetWidget<Label>("name").SetText(Localization.Get("XroundResult", turn.Index + 1));
            row.GetWidget<XList>("pictures").Fill(turn.Item.GetStringList("pictureArr"),
                static (cell, picture) => cell.GetComponent<Sprite>()!.SetSpriteName(picture));
            var (items, times) = (turn.Item.GetTree("item"), turn.Item.GetInt("num"));
            row.GetWidget<XList>("items").Fill(items.GetKeys(), (box, item) =>
            {
                // The amount stands for all num turns, so 30 over 3 shows 10 in each row, and a
                // remainder is dropped. times can't be 0 here, as such a row was repeated no
                // times.
                box.GetComponent<XZemViewBox>()!.SetItem(item, items.GetInt64(item) / times);
                // A row with many finds scrolls by itself; the others move with the list.
                box.GetComponent<DragArea>()!.View = items.Count < Many ? all : row.GetWidget<ScrollView>("strip");
            });
        });
    }

    void Leave(int type)
    {
        // Closes first, so that a screen opened by the callback comes after this one.
        CloseUI();
        m_cb?.Invoke(JsonTree.Create("type", type));
    }
}
