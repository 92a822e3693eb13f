/*
 * Splits the frames into own and lacking ones by IsOwn, shows both counts and sums the bonuses of
 * the own ones, afresh on each showing.
 */
namespace Crownmere;

/// <summary>How many frames the lord has, and what they give him together.</summary>
public sealed class UILordHeadBorderRule : XUI
{
    public UILordHeadBorderRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The faces and frames, as "LordAction.avatarView" told them.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("LordHeadBorderRuleUI", JsonTree.Create("data", data));

    public override void OnShow(XEvent e)
    {
        var all = HeadFrame.All(e.ps.GetSubJsonTree("data") ?? new());
        var own = all.FindAll(static frame => frame.IsOwn);
        xLabel("label1").SetText($"{Localization.Get("head_frame_tip_1")} {own.Count}");
        xLabel("label2").SetText($"{Localization.Get("head_frame_tip_2")} {all.Count - own.Count}");
        // OfType drops frames whose bonus is null. The others are grouped by key, so 2 and 3 for
        // the same key make one line with 5; with no bonus at all, head_frame_tip_4 is shown
        // instead.
        var sums = own.Select(static frame => frame.Bonus("2")).OfType<(string Key, float Value)>().GroupBy(static bonus => bonus.Key)
            .Select(static same => HeadFrame.Text((same.Key, same.Sum(static bonus => bonus.Value)))).ToList();
        xLabel("attri").SetText(sums.Count > 0 ? string.Join('\n', sums) : Localization.Get("head_frame_tip_4"));
    }
}
