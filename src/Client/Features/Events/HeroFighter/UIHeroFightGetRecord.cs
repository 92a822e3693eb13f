/*
 * Shows the log of given and received cards as two lists. Show asks the server for the log and
 * opens the screen with the answer, and OnShow splits its entries by type and fills each list
 * through ShowEntry.
 */
namespace Crownmere;

/// <summary>The heroes' cards that the player has given to others and got from them.</summary>
public sealed class UIHeroFightGetRecord : XUI
{
    public UIHeroFightGetRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => ActivityController.HeroFighterLog(static log =>
        UIMgr.instance.ShowUI("HeroFightGetRecordUI", JsonTree.Create("data", log)));

    public override void OnShow(XEvent e)
    {
        var entries = e.ps.GetSubJsonTreeList("data.list");
        // An entry of type "s" goes to the sent cards and one of type "r" to the received; another
        // type would show in neither list.
        foreach (var (part, type) in (ReadOnlySpan<(string, string)>)[("sendOtherItem", "s"), ("sendPlayerItem", "r")])
        {
            var those = entries.FindAll(entry => entry.GetString("card_type") == type);
            xSubObject(part).GetWidget<XList>("list").Fill(those, ShowEntry);
            // Judged for each list alone, so one can say that it is empty while the other has
            // entries.
            xSubObject(part).GetWidget<EmptyState>("nothing").Show(those.Count == 0);
        }
    }

    static void ShowEntry(GameObject row, JsonTree entry)
    {
        RankEntry.ShowFace(row, entry);
        row.GetWidget<Label>("Name").SetText(RankEntry.WithTag(entry, entry.GetString("name")));
        row.GetWidget<Label>("Desc").SetText(
            TimeMgr.instance.GetClientDateString(entry.GetInt("card_time"), "yy-MM-dd HH:mm:ss"));
        // The log holds just the card's id; its name comes from the card table.
        var card = ConfigManager.GetRow(ActivityController.HeroCards, entry.GetString("card_id"));
        row.GetWidget<Label>("CardName").SetTextKey(card.GetString("name"));
    }
}
