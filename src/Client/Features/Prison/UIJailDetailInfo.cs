/*
 * Shows one captive with his remaining time and ransom, and lets the player write to him, view
 * him, release him, price him or execute him. The captive lives in viewData under "jailData", and
 * every label and button reads him from there. Refresh fetches the prison's list, looks him up by
 * uid and swaps in the new record, or closes the window if he is gone. It runs when his countdown
 * ends and when "jail_num" changes.
 */
namespace Crownmere;

/// <summary>A captured lord, and what can be done with him.</summary>
public sealed class UIJailDetailInfo : XUI
{
    /// <summary>
    /// Sent as the "free" value of the kill request: 1 goes with a used axe, 0 with a captive who
    /// is already condemned.
    /// </summary>
    const int WithItem = 1, InTime = 0;
    const string Axe = "FLASH_KILL";

    public UIJailDetailInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Captive => viewData!.GetTree("jailData");

    string Key => Captive.GetString("uid");

    public static void Show(JsonTree jailData) => UIMgr.instance.ShowUI("JailDetailInfoUI", JsonTree.Create("jailData", jailData));

    public override void OnStart()
    {
        xButton("MailBtn").SetListener(_ => UIStrongestUnionWriteEmail.Show("private", Captive.GetString("name"), Key, ""));
        xButton("ExecuteBtn").SetListener(_ => Execute());
        xButton("PlayerViewBtn").SetListener(_ =>
        {
            UIViewLordInfo.Show(Key);
            CloseUI();
        });
        xButton("ReleaseBtn").SetListener(_ => City.PrisonRelease(Key, _ => CloseUI()));
        xButton("RansomBtn").SetListener(_ => UIRansom.Show("ransom", answer => SetRansom(answer.GetInt("value"))));
        xButton("tipBtn").SetListener(_ =>
            UITip.ShowTextTip(Localization.Get(Captive.GetInt("pays_himself") == 1 ? "prison_pays_himself" : "prison_42")));
        RefreshOn("jail_num");
    }

    public override void OnShow(XEvent e) => ShowAll();

    void ShowAll()
    {
        xLabel("LordLv").SetText(Localization.Get("word_rankOfLord", Captive.GetInt("lv")));
        xLabel("LordDesc").SetText(Captives.NameOf(Captive));
        // The countdown's end calls Refresh, which draws again through here and so starts the next
        // countdown if the new record has time left.
        Captives.ShowTime(gameObject, Captive, Refresh);
        xButton("ExecuteBtn").IsEnabled = Captive.GetInt("state") is PrisonRules.HeldForRansom or PrisonRules.Condemned;
        ShowRansom();
        xWidget<XModelPreviewer>("XModel").PreviewModel(MainActorController.GetLordModeResPathByHeadId(Captive.GetString("head")), 1.2f);
    }

    /// <summary>When his time is over, something else awaits him, or he has gone home.</summary>
    protected override void Refresh() => City.PrisonView(WhileOpen(info =>
    {
        if (info.GetSubJsonTreeList("jailList").Find(captive => captive.GetString("uid") == Key) is not { } now)
        {
            CloseUI();
            return;
        }
        // Must come before ShowAll, since Captive and Key read from viewData on each use.
        viewData!["jailData"] = now;
        ShowAll();
    }));

    void ShowRansom() => xLabel("Num").SetText(Captive.GetInt("ransom") is >= 1 and var ransom
        ? XUtil.ToFormatString(ransom, 1) : Localization.Get("mail_function_348"));

    void SetRansom(int value) => City.PrisonRansom(Key, value, WhileOpen(_ =>
    {
        // The reply is not read; the amount that was sent goes into the shown record, from which
        // ShowRansom takes it.
        Captive["ransom"] = value;
        ShowRansom();
    }));

    void Execute()
    {
        // The button is enabled for two states only, so whoever is not held for ransom here is
        // condemned and needs no axe.
        if (Captive.GetInt("state") == PrisonRules.HeldForRansom)
            UIUseItem.Show(Axe, 1, _ => Kill(WithItem));
        else
            Kill(InTime);
    }

    void Kill(int way) => City.PrisonSkill(Key, way, _ => CloseUI());
}
