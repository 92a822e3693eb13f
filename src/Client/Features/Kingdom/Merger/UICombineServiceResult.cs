/*
 * Shows the outcome of the merger: two kingdoms side by side, or one that stays alone. ShowUI
 * requests the data first and opens the screen from the callback, so that OnShow reads the answer
 * from CombineServiceController. OnShow turns it into two Side values, and Show draws each in its
 * container, while ShowTime runs the clock by itself.
 */
using static Crownmere.CombineServiceController;

namespace Crownmere;

/// <summary>Which kingdoms have found each other.</summary>
public sealed class UICombineServiceResult : XUI
{
    public UICombineServiceResult() => (m_isNeedGoBack, m_modal) = (true, MODAL_TYPE.MODAL_WITH_DARK);

    public static void ShowUI() => KingdomMerger.RequestKingdomServerMerge(static _ => UIMgr.instance.ShowUI("CombineServiceResultUI"));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ =>
            UIRule.Show(-1, Localization.Get("wold_Combined_Servers_tesc"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        ShowTime();
        var own = new Side($"{GlobalManager.main_actor.GetZemPropController().preKid}", level, curSword, curKingName);
        // An empty confirm means that no partner is known yet; the default Side has a null Id,
        // which Show draws as unknown.
        var partner = confirm == "" ? default : new Side(confirm, GetLevelByKid(confirm), GetSwordByKid(confirm),
            Find(confirm)?.GetString("group_info.cu_name") ?? "");
        // The one that invites stands at the left.
        var (left, right) = confirm == "0" || level is not ("A" or "B") ? (own, default) : level == "A" ? (own, partner) : (partner, own);
        // Grade S and a confirm of "0" both mean no partner, so the second container goes.
        // Repositioning the grid comes after that, for it to lay out what is left.
        var isAlone = level == "S" || confirm == "0";
        xSubObject("Container2").SetActive(!isAlone);
        xWidget<UIGridEx>("Kingdoms").Reposition();
        // With own kingdom 2 and partner 3, grade A gives K2 at the left and K3 at the right;
        // grade B gives K3, then K2.
        Show("Container1", "lab_k_A", left);
        Show("Container2", "lab_k_B", right);
        if (level == "S")
            xLabel("lab_desc").SetTextKey("wold_Combined_Servers13");
        else if (confirm == "0")
            xLabel("lab_desc").SetTextKey("wold_Combined_Servers12");
        else if (left.Id is not null && right.Id is not null)
            xLabel("lab_desc").SetText(Localization.Get("wold_Combined_Servers10", $"{left.Id} {Markup.Escape(left.Name)}",
                $"{right.Id} {Markup.Escape(right.Name)}"));
        else if (confirm == "")
            xLabel("lab_desc").SetTextKey("wold_Combined_Servers16");
    }

    /// <summary>
    /// Calls itself when the countdown ends, and then writes that the time is over. The kingdoms
    /// aren't drawn again.
    /// </summary>
    void ShowTime()
    {
        var (left, clock) = (GetRemainShowEndSeconds, xWidget<XCountdown>("RemainTime"));
        clock.StopCountDown();
        if (left < 1)
            xLabel("RemainTime").SetTextKey("word_HasEnded");
        else
            clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, ShowTime);
    }

    void Show(string container, string label, Side side)
    {
        var (box, isKnown) = (xSubObject(container), side.Id is not null);
        box.GetElement("btn_huangsewenhao").SetActive(!isKnown);
        box.GetElement("kInfo").SetActive(isKnown);
        xLabel(label).SetText(isKnown ? "K" + side.Id : "");
        // A default Side has null in Grade and Name as well, so nothing below may run for it. The
        // label was already cleared above.
        if (!isKnown)
            return;
        box.GetWidget<Label>("Ruler").SetText(Markup.Escape(side.Name));
        box.GetWidget<Sprite>("Grade").SetSpriteName(levelSprite(side.Grade));
        box.GetWidget<Label>("Power").SetText(XUtil.ToFormatString(side.Power, 1));
    }

    /// <summary>A kingdom of the pair; without an id nobody.</summary>
    readonly record struct Side(string? Id, string Grade, long Power, string Name);
}
