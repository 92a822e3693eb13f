/*
 * Shows the result of a golden egg: its sender, how many shares are taken and who got how much. It
 * can be opened with a gift's id, which first gets the egg through Chat.GetEggInfo, or with the
 * egg's tree at hand; OnShow then draws everything from that tree.
 */
namespace Crownmere;

/// <summary>An egg that was opened, and who got how much of it.</summary>
public sealed class UIGoldenEgg : XUI
{
    public UIGoldenEgg() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string giftId) => Chat.GetEggInfo(giftId, static info => Show(info.GetSubJsonTree("egg_info") ?? new()));

    public static void Show(JsonTree egg_info) => UIMgr.instance.ShowUI("GoldenEggUI", egg_info);

    public override void OnClickScreen() => CloseUI();

    public override void OnShow(XEvent e)
    {
        // "uidk" maps the id of each lord to his name, head and share "num".
        var (egg, lords) = (e.ps, e.ps.GetTree("uidk"));
        var kind = ConfigManager.GetRow("gold_egg", egg.GetString("item"));
        var prize = ZemItemController.GetItemIcon(kind.GetString("reward"));
        var taken = egg.GetInt("pickNum");
        var shares = kind.GetInt("collect_limit");
        xLabel("LabItemName").SetText(ZemItemController.GetItemName(egg.GetString("item")));
        // An egg without a "sender" of its own names him by id, and he is looked up among the
        // lords.
        ShowLord(gameObject, "HeadSender", "XNameSender", egg.GetSubJsonTree("sender") ?? lords.GetTree(egg.GetString("sendUidk")));
        xLabel("LabCount").SetText($"{Localization.Get("word_times")} {taken}/{shares}");
        xWidget<Sprite>("IconDiamond").SetSpriteName(prize);
        xLabel("LabDiamond").SetText(XUtil.OutOf(egg.GetInt("diamond"), egg.GetInt("sum")));
        // Lords with a share of 0 are left out, such as a sender who took nothing.
        xWidget<XList>("List").Fill(lords.Values.OfType<JsonTree>().Where(static lord => lord.GetInt("num") > 0), (row, lord) =>
        {
            ShowLord(row, "LordHeadNew", "XPlayerName", lord);
            row.GetWidget<Label>("LabValue").SetText($"{lord.GetInt("num")}");
            row.GetWidget<Sprite>("ItemIcon").SetSpriteName(prize);
        });
        // The order decides. The player's own share comes first, then an egg with no shares left,
        // and the deadline last. With 3 of 5 taken, none by him and time left, the label stays
        // empty.
        xLabel("LabState").SetText(Localization.Get(lords.GetInt(Lord.uidk + ".num") > 0 ? "word_aReceive"
            : taken >= shares ? "wold_Diamond_GoldenEgg_4" : Now < egg.GetInt("deadLine") ? "" : "wold_Diamond_GoldenEgg_3"));
    }

    internal static void ShowLord(GameObject at, string head, string name, JsonTree lord)
    {
        at.GetWidget<XLordHeadIcon>(head).SetHead(lord);
        at.GetWidget<XPlayerName>(name).SetName(lord.GetString("name"), gs_name: lord.GetString("gSName"));
    }
}
