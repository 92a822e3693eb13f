/*
 * Shows a row for each key of "union_rank_score" with the member who is first there. Show fetches
 * the alliance's data once, and a click on a row hands the same data to UIStrongestUnionPowerRank,
 * which needs no request of its own.
 */
namespace Crownmere;

/// <summary>Who is the first in each ranking of an alliance.</summary>
public sealed class UIStrongestUnionRankMain : XUI
{
    public UIStrongestUnionRankMain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string unionName, string gid) => Alliance.GetUnionMemberRank(gid, data =>
        UIMgr.instance.ShowUI("StrongestUnionRankMainUI", JsonTree.Create("data", data, "unionName", unionName)));

    public override void OnShow(XEvent e)
    {
        var (data, unionName) = (e.ps.GetSubJsonTree("data") ?? new(), e.ps.GetString("unionName"));
        xWidget<XList>("list").Fill(ConfigManager.GetTable("union_rank_score").GetKeys(), (row, id) =>
        {
            // Null when nobody has place 1 in this ranking; the row then gets a plain icon and
            // empty names, but can still be clicked.
            var first = data.GetSubJsonTreeList("rank")
                .Find(member => member.GetInt64(UIStrongestUnionPowerRank.GetRankPath(id)) == 1);
            var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
            if (first is null)
                head.SetIcon("icon_Account@Stone", "");
            else
                head.SetHead(first);
            row.GetWidget<Label>("Union").SetText(first is null ? "" : Markup.Escape(unionName));
            row.GetWidget<Label>("Name").SetText(Markup.Escape(first?.GetString("name") ?? ""));
            row.GetElement("who").LayRow(Pivot.Left, 6);
            row.GetWidget<Label>("flagName").SetTextKey(ConfigManager.GetConfig("union_rank_score", id)!.GetString("rank_name"));
            row.GetElement("Bg").SetListener(_ => UIStrongestUnionPowerRank.Show(data, unionName, id));
        });
    }
}
