/*
 * Draws one finished match from pk_data: both lords by side, then a row for each entry of replay
 * with the heroes of both teams. A press on a row's button hands that round to
 * UIArenaReport.Replay, which decides whether it can be played.
 */
namespace Crownmere;

/// <summary>A match of the past: who fought in each round, and the way to see it again.</summary>
public sealed class UIAdvancedArenaReplayDetail : XUI
{
    public UIAdvancedArenaReplayDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The match as "pk_data".</param>
    public static void ShowUI(JsonTree data) => UIMgr.instance.ShowUI("AdvancedArenaReplayDetailUI", data);

    public override void OnShow(XEvent e)
    {
        var match = e.ps.GetTree("pk_data");
        foreach (var side in (ReadOnlySpan<string>)["1", "2"])
        {
            var lord = match.GetTree("lord." + side);
            RankEntry.ShowFace(xSubObject("Lords"), lord, name: "Head" + side);
            xLabel("Name" + side).SetText(Markup.Escape(UIAdvancedArenaCombatResult.NameOf(lord)));
        }
        xWidget<XList>("TeamList").Fill(match.GetSubJsonTreeList("replay").Index(), (row, round) =>
        {
            // Rounds are indexed from 0 but named from round1.
            row.GetWidget<Label>("title").SetTextKey($"round{round.Index + 1}");
            foreach (var side in (ReadOnlySpan<int>)[1, 2])
                XHeads.Show(row.GetWidget<XList>($"team{side}/heroList"), XHeads.Of(round.Item.GetSubJsonTree($"playerdata.{side}.heros")));
            // Wraps the round under replay, because Replay looks for its version at replay.ver.
            row.GetElement("replay").SetListener(_ =>
                UIArenaReport.Replay(JsonTree.Create("replay", round.Item, "pk_type", match.GetInt("pk_type"))));
        });
    }
}
