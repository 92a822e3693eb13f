namespace Crownmere;

/// <summary>How many lords the player has blocked, and what that means. They are listed among the friends.</summary>
public sealed class UIBlackList : XUI
{
    public UIBlackList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("BlackListUI");

    public override void OnStart()
    {
        xSubObject("DetailBtn").SetListener(static _ =>
            UIRule.Show((int)UIRule.RULE_TYPE.COMMON, Localization.Get("blackList_rule1"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e) =>
        xLabel("Count").SetText(Localization.Get("blackList_count", Player.GetStringList(BlackListMgr.Blocked).Count));
}
