/*
 * Shows the player's teams in rows opposite the opponent's and hands back the order that he makes
 * by dragging. OnShow fills the rows, a drag event lets TeamRow.Exchange swap the data of two of
 * them, and saving reads the rows again. Until then the swaps live in the rows alone, so closing
 * without saving leaves the caller's teams in their old order.
 */
namespace Crownmere;

/// <summary>Lets the player choose which of his teams meets which of his opponent's, by carrying them up and down.</summary>
public sealed class UIChangeTeamOrder : XUI
{
    UIEventCallback? cb;

    public UIChangeTeamOrder() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="myTeams">The player's teams as the server takes them.</param>
    /// <param name="cb">Gets them in their new order.</param>
    public static void ShowUI(JsonTree myTeams, JsonTree opTeams, JsonTree opLordData, UIEventCallback cb) => UIMgr.instance.ShowUI(
        "ChangeTeamOrderUI", JsonTree.Create("my_teams", myTeams, "op_teams", opTeams, "op_lord_data", opLordData, "cb", cb));

    public override void OnStart()
    {
        xButton("BtnSave").SetListener(_ =>
        {
            // A row keeps its number while its team moves. After team 1 is carried onto row 3, "3"
            // holds the old first team and "1" the old third.
            var order = new JsonTree();
            for (var i = 0; i < ArenaRules.Teams; i++)
                order[$"{Row("My", i).teamIndex}"] = Row("My", i).teamData;
            cb?.Invoke(order);
            CloseUI();
        });
        PlayerEvents.SetEventListener(nameof(XDragItem.DragGroup.TeamOrder), this, e =>
        {
            if (IsActive())
                TeamRow.Exchange(e.ps);
        });
    }

    public override void OnShow(XEvent e)
    {
        cb = e.ps.GetUIEventCallback("cb");
        var rival = e.ps.GetTree("op_lord_data");
        xLabel("MyName").SetText(Markup.Escape(Lord.lordName));
        xLabel("OpName").SetText(Markup.Escape(RankEntry.NameOf(rival)));
        xWidget<XLordHeadIcon>("MyLordHeadNew").SetSelfHead();
        RankEntry.ShowFace(xSubObject("Op"), rival);
        for (var i = 0; i < ArenaRules.Teams; i++)
        {
            var team = e.ps.GetSubJsonTree($"my_teams.{i + 1}");
            // The numbers must be set before UpdateTeam, which picks the row's title by them.
            Row("My", i).teamIndex = Row("Op", i).teamIndex = i + 1;
            Row("My", i).UpdateTeam(team, true);
            // An empty row can be neither carried nor dropped on, since Exchange also asks whether
            // the target's handle is enabled.
            Row("My", i).SetDragAble(team is { Count: > 0 });
            // With false the heads are built from the entries themselves, not looked up among the
            // player's heroes.
            Row("Op", i).UpdateTeam(e.ps.GetSubJsonTree($"op_teams.{i + 1}"), false);
            Row("Op", i).SetDragAble(false);
        }
    }

    /// <summary>
    /// Rows count from 0 here, while team numbers and record keys count from 1.
    /// </summary>
    XChangeTeamOrderDragDropItem Row(string side, int index) => xWidget<XChangeTeamOrderDragDropItem>($"{side}TeamList/{index}");
}
