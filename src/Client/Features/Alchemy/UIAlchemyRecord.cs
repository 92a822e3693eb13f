/*
 * Lists what the alchemist has made, from the logList that the server sends each time the window
 * is shown, with the rewards and the time of each record.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>What the alchemist has made so far.</summary>
public sealed class UIAlchemyRecord : XUI
{
    const int LeastHeight = EmptyState.Room;

    public UIAlchemyRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("AlchemyRecordUI");

    public override void OnShow(XEvent e) => City.GetAlchemyView(WhileOpen(UpdateUI));

    void UpdateUI(JsonTree reply)
    {
        var records = reply.GetSubJsonTreeList("logList");
        xSubObject("no_record").SetActive(records.Count == 0);
        xWidget<XList>("xlist").Fill(records, static (row, record) =>
        {
            // rewardList maps item IDs to amounts, so its keys fill the boxes.
            var rewards = record.GetTree("rewardList");
            row.GetWidget<XList>("item_list").Fill(rewards.GetKeysArray(),
                (box, id) => box.GetComponent<XZemViewBox>()!.SetItem(id, rewards.GetInt(id)));
            var time = XDateEx.UnixTimeStampToDateTime(record.GetInt("time"));
            row.GetWidget<Label>("txt_time").SetText(time.ToString("g", CultureInfo.CurrentCulture));
        });
        // Comes last, since the list's height depends on the rows that Fill made; LeastHeight is
        // the lower limit for few or none.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("xlist").Height, LeastHeight);
    }
}
