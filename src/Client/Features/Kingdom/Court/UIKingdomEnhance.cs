/*
 * Lists the boons of the table "tolvar_kingdom_buff" and joins each with the server's record of
 * the same id, if there is one. Show asks for the records first and opens the window with them,
 * and GetData searches them for each row. A running boon has a clock that redraws its own row at
 * the end.
 */
namespace Crownmere;

/// <summary>The boons that a king can buy for his whole kingdom, and how long those that help now still last.</summary>
public sealed class UIKingdomEnhance : XUI
{
    public UIKingdomEnhance() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string k) =>
        WorldController.GetKingdomEnhanceView(k, static view => UIMgr.instance.ShowUI("KingdomEnhanceUI", view));

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("SpeedUp").Fill(ConfigManager.GetTable("tolvar_kingdom_buff").GetKeys(), ShowBoon);
    }

    public JsonTree? GetData(string id) => viewData!.GetSubJsonTreeList("enhance").Find(boon => boon.GetString("id") == id);

    void ShowBoon(GameObject row, string id)
    {
        var (boon, record) = (ConfigManager.GetConfig("tolvar_kingdom_buff", id)!, GetData(id));
        // Without a record this compares null with Now, which is false, so the record is surely
        // there once isRunning is true.
        var isRunning = record?.GetInt("eTime") > Now;
        row.Name = id;
        row.GetWidget<Sprite>("Icon").SetSpriteName("kingdom_buff_" + id, 68, 68);
        row.GetWidget<Label>("Name").SetTextKey(boon.GetString("buff_name1"));
        row.GetElement("Desc").SetActive(!isRunning);
        row.GetWidget<Label>("Desc").SetTextKey(boon.GetString("buff_describe1"));
        row.GetElement("Process").SetActive(isRunning);
        row.GetElement("Goto").SetListener(_ => UIKingdomEnhanceUse.Show($"{Servers.GetCurKid()}", id, Lord.IsKing));
        if (!isRunning)
            return;
        var left = record!.GetInt("eTime") - Now;
        var clock = row.GetWidget<XCountdown>("Process/Clock");
        // The bar needs the whole length as well: from 100 to 700, with Now at 400, 300 of 600 are
        // left.
        row.GetWidget<XCountDownSlideBar>("Process/Bar").StartCountDown(left, record.GetInt("eTime") - record.GetInt("sTime"), true);
        clock.StartCountdown(left, XCountdown.MODE.H_M_S, () => ShowBoon(row, id));
    }
}
