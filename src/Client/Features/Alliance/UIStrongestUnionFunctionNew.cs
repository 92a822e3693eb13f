/*
 * Wires a button for each alliance setting in OnStart, and decides in OnShow which of them this
 * player sees. Most go through Lead, which opens the next screen and then closes this one. The
 * leader gets the block "Down", while other members get the button to quit instead. The caller
 * passes in the leader's name and the s_id that the nation button compares, so both are as fresh
 * as the last Show.
 */
namespace Crownmere;

/// <summary>The settings of the alliance, a button for each.</summary>
public sealed class UIStrongestUnionFunctionNew : XUI
{
    const string Name = "StrongestUnionFunctionNewUI";

    /// <summary>
    /// Height given to FitTo for the block "Down" when it is visible.
    /// </summary>
    const int LeaderHeight = 214;

    int sId;

    public UIStrongestUnionFunctionNew() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static string gid => Alliance.gid;

    public static void Show(string leaderName, int s_id) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("leaderName", leaderName, "s_id", s_id));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIMgr.instance.ShowUI("UnionRightsUI"));
        Lead("UnionInfoBtn", static () => UIOthersStrongestUnion.Show(gid, false, false));
        Lead("EnlistSetBtn", UIStrongestUnionRequest.Show);
        Lead("EditorUnionNoticeBtn", static () => UIStrongestUnionEditorNotice.Show("inner"));
        Lead("EditorUnionDeclarationBtn", static () => UIStrongestUnionEditorNotice.Show("outer"));
        Lead("ChangeUnionNameBtn", static () => UIResetLordGenius.Show("CU1", "2", null, 1));
        Lead("ChangeUnionEasyNameBtn", static () => UIResetLordGenius.Show("CU2", "1", null, 1));
        Lead("ChangeUnionBadgeBtn", UIChangeStrongestUnionIcon.Show);
        Lead("ChangeUnionLeaderBtn", static () => UIStrongestUnionMember.Show("transfer", gid));
        Lead("DissolveUnionBtn", static () => UIStrongestUnionDissolve.Show("dissolve", "", null));
        xButton("QuitUnionBtn").SetListener(static _ => UIStrongestUnionDissolve.Show("exit", "", null));
        xButton("SelectLanguageBtn").SetListener(static _ => AllianceCard.ChooseLanguage());
        // sId is read at the click, not when the listener is set, because OnStart runs before
        // OnShow has filled it. When it equals Lord.k the player gets a message and no request
        // goes out.
        xButton("ChangeNationBtn").SetListener(_ =>
        {
            if (Lord.k == sId)
                UIMgr.instance.ShowMessage("Maincity_326");
            else
                Alliance.ChangeUnionNation(CloseUI);
        });
    }

    /// <summary>
    /// Leadership is judged by comparing names, so the caller must pass the leader's plain name,
    /// without the alliance's tag. For other members "Down" is hidden and its height counts as 0,
    /// so the frame keeps no empty space.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        sId = e.ps.GetInt("s_id");
        var isLeader = e.ps.GetString("leaderName") == Lord.lordName;
        xSubObject("QuitUnionBtn").SetActive(!isLeader);
        xSubObject("Down").SetActive(isLeader);
        topFrame!.FitTo(xWidget<Widget>("Down"), isLeader ? LeaderHeight : 0);
    }

    /// <summary>
    /// A null way is handed on as null instead of being wrapped, so that LeadTo can still tell that
    /// there is nowhere to go.
    /// </summary>
    void Lead(string button, Action? open) => xSubObject(button).LeadTo(open is null ? null : () =>
    {
        open();
        CloseUI();
    });
}
