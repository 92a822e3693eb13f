/*
 * Shows an alliance's black list in pages of 50 and lets lords be taken off it. OnShow starts at
 * offset 0 with a page that the caller already has, or asks for one. Turn and a removal both lead
 * through ReqBlackList back to ShowPage, which alone sets the total and decides which way the
 * player may turn.
 */
namespace Crownmere;

/// <summary>The lords with whom the alliance wants nothing to do, page by page.</summary>
public sealed class UIStrongestUnionBlock : XUI
{
    const int m_black_limit = 50;

    string m_gid = "";
    int m_black_offset, m_black_total;

    public UIStrongestUnionBlock() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string gid) => UIMgr.instance.ShowUI("StrongestUnionBlockUI", JsonTree.Create("gid", gid));

    public override void OnStart()
    {
        xButton("BtnReduce").SetListener(_ => Turn(-m_black_limit));
        xButton("BtnAdd").SetListener(_ => Turn(m_black_limit));
    }

    public override void OnShow(XEvent e)
    {
        (m_gid, m_black_offset) = (e.ps.GetString("gid"), 0);
        if (e.ps.GetSubJsonTree("known") is { } known)
            ShowPage(known);
        else
            ReqBlackList();
    }

    void Turn(int by)
    {
        // The bounds aren't checked here: ShowPage enables a button only if there is a page on
        // that side.
        m_black_offset += by;
        ReqBlackList();
    }

    void ReqBlackList() => BlackListMgr.Instance.GetGroupBlackList(m_gid, m_black_offset, m_black_limit, WhileOpen(ShowPage));

    void ShowPage(JsonTree page)
    {
        m_black_total = page.GetInt("total");
        // The last lord of the last page was let go.
        if (m_black_offset > 0 && m_black_offset >= m_black_total)
        {
            // With 51 lords the second page begins at 50; once its only lord is gone the total is
            // 50, and the offset goes back to 0. The first page is shown even when empty.
            Turn(-m_black_limit);
            return;
        }
        xWidget<XList>("List").Fill(page.GetSubJsonTreeList("list"), (row, lord) =>
        {
            row.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead(lord);
            row.GetWidget<Label>("name").SetText(Markup.Escape(lord.GetString("name")));
            row.GetWidget<Label>("sword").SetText(XUtil.ToFormatString(lord.GetInt64("lord_sword"), 1));
            row.GetWidget<Label>("kill_num").SetText(XUtil.ToFormatString(lord.GetInt64("kill_num"), 1));
            row.GetWidget<Button>("CommitBtn")
                .SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("allianceBlackListDeletePlayer", () =>
                    BlackListMgr.Instance.DelGroupBlackList(m_gid, lord.GetString("uidk"), WhileOpen(_ =>
                    {
                        UIMgr.instance.ShowMessage("success");
                        ReqBlackList();
                    }))));
        });
        // Offset 50 is page 2; an empty list is page 0, which turns both buttons off.
        var current = m_black_total < 1 ? 0 : m_black_offset / m_black_limit + 1;
        // Rounded up: 101 lords give 150 / 50 = 3 pages, 100 give 2.
        var count = (m_black_total + m_black_limit - 1) / m_black_limit;
        xLabel("LblPage").SetText(count > 0 ? $"{current}/{count}" : "");
        xButton("BtnReduce").IsEnabled = current > 1;
        xButton("BtnAdd").IsEnabled = current < count;
    }
}
