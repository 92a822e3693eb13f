/*
 * Fills a dialog with one row for each level of a talent except 0. Show passes on the type and id,
 * and OnShow uses them to read the rows through UIUpgradeTech.
 */
namespace Crownmere;

/// <summary>What each level of a talent gives.</summary>
public sealed class UILordTechDetail : XUI
{
    public UILordTechDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string type, string genius_id) =>
        UIMgr.instance.ShowUI("LordTechDetailUI", JsonTree.Create("type", type, "genius_id", genius_id));

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("genius_id");
        var rows = UIUpgradeTech.Rows(e.ps.GetString("type"), id);
        // Kept as text because it is compared with the row keys below; a talent at "0" matches no
        // row, so none is highlighted.
        var present = Player.GetString("genius." + id, "0");
        foreach (var title in (ReadOnlySpan<string>)["title", "EffectTitle"])
            xLabel(title).SetTextKey(rows.GetString("0.name_key"));
        xWidget<XList>("list").Fill(rows.GetKeys().Where(static level => level != "0"), (row, level) =>
        {
            row.GetComponent<Sprite>().SetSpriteName(level == present ? "bg_hengdi" : "row");
            row.GetWidget<Label>("level").SetText(level);
            row.GetWidget<Label>("effect").SetText(XUtil.ToPercent(UIUpgradeTech.Bonus(rows.GetSubJsonTree(level))));
        });
    }
}
