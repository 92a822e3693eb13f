/*
 * Lists the reigns of one kingdom. Show fetches them first and stores the reply under "ps" beside
 * the kingdom's number; OnShow sorts them by "bound", words each row by where the king came from,
 * and fits the window last, since the list's height depends on its rows.
 */
namespace Crownmere;

/// <summary>Who has ruled a kingdom, the latest king first.</summary>
public sealed class UIWonderKings : XUI
{
    const int LeastHeight = 260;

    public UIWonderKings() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int k) => WorldController.GetWonderKingsView(k, reply =>
        UIMgr.instance.ShowUI("WonderKingsUI", JsonTree.Create("ps", reply, "k", k)));

    public override void OnShow(XEvent e)
    {
        var k = e.ps.GetInt("k");
        var reigns = e.ps.GetSubJsonTreeList("ps.list").OrderByDescending(static reign => reign.GetInt("bound")).ToList();
        xWidget<XList>("list").Fill(reigns, (row, reign) =>
        {
            var name = Markup.Escape(reign.GetString("name"));
            var tag = reign.GetString("g_s_name");
            var from = reign.GetInt("kid");
            var full = XPlayerName.WithTag(tag, reign.GetString("name"));
            var date = LanguageCulture.Write(TimeMgr.instance.UnixTimeStampToDateTime(reign.GetInt64("t")), "yyyy-MM-dd");
            row.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead2(reign.GetString("head"), reign.GetString("uid"), reign.GetInt("p_head"),
                reign.GetString("headBox"), reign.GetString("lordShow"));
            // A king from this kingdom is shown with the number of his reign, one from elsewhere
            // with his own kingdom instead. For k 7 and a king from 12, the line holds "#12" and
            // his name, parted by a space only if he has a tag.
            row.GetWidget<Label>("labSession").SetText(from == k ? Localization.Get("EC_King_content_1", reign.GetInt("bound"), full)
                : $"{Localization.Get("exploit_name_3")}: #{from}{(tag == "" ? "" : " ")}{full}");
            // For a king from elsewhere this line names the kingdom he ruled, k, because the line
            // above gave the one he came from.
            row.GetWidget<Label>("labDesc").SetText(from == k ? Localization.Get("EC_King_content_3", date, name, name)
                : Localization.Get("union_kingdom_name", date, name, $"#{k}"));
        });
        xWidget<EmptyState>("nobody").Show(reigns.Count == 0);
        topFrame!.FitTo(xWidget<ScrollView>("list"), xWidget<XList>("list").GetComponent<Widget>()!.Height, LeastHeight);
    }
}
