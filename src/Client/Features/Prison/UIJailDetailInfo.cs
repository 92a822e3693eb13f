namespace Crownmere;

/// <summary>A captured lord, and what can be done with him.</summary>
public sealed class UIJailDetailInfo : XUI
{
    const int HeldForRansom = 2, Condemned = 4, WithItem = 1, InTime = 0;
    const string Axe = "FLASH_KILL";

    public UIJailDetailInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Captive => viewData!.GetTree("jailData");

    string Key => Captive.GetString("uid");

    public static void Show(JsonTree jailData) => UIMgr.instance.ShowUI("JailDetailInfoUI", JsonTree.Create("jailData", jailData));

    public override void OnStart()
    {
        base.OnStart();
        xButton("MailBtn").SetListener(_ => UIStrongestUnionWriteEmail.Show("private", Captive.GetString("name"), Key, ""));
        xButton("ExecuteBtn").SetListener(_ => Execute());
        xButton("PlayerViewBtn").SetListener(_ =>
        {
            UIViewLordInfo.Show(Key);
            CloseUI();
        });
        xButton("ReleaseBtn").SetListener(_ => City.PrisonRelease(Key, Leave));
        xButton("RansomBtn").SetListener(_ => UIRansom.Show("ransom", answer => SetRansom(answer.GetInt("value"))));
        xButton("tipBtn").SetListener(static _ => UITip.ShowTextTip(Localization.Get("prison_42")));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ShowAll();
    }

    void ShowAll()
    {
        xLabel("LordLv").SetText(Localization.Get("word_rankOfLord", Captive.GetInt("lv")));
        xLabel("LordDesc").SetText(Captives.NameOf(Captive));
        Captives.ShowTime(gameObject, Captive, Renew);
        xButton("ExecuteBtn").IsEnabled = Captive.GetInt("state") is HeldForRansom or Condemned;
        ShowRansom();
        xWidget<XModelPreviewer>("XModel").PreviewModel(MainActorController.GetLordModeResPathByHeadId(Captive.GetString("head")), 1.2f);
    }

    /// <summary>When his time is over, something else awaits him, or he has gone home.</summary>
    void Renew() => City.PrisonView(WhileOpen(info =>
    {
        if (info.GetSubJsonTreeList("jailList").Find(captive => captive.GetString("uid") == Key) is not { } now)
        {
            Leave(info);
            return;
        }
        viewData!["jailData"] = now;
        ShowAll();
    }));

    void ShowRansom() => xLabel("Num").SetText(Captive.GetInt("ransom") is >= 1 and var ransom
        ? XUtil.ToFormatString(ransom, 1) : Localization.Get("mail_function_348"));

    void SetRansom(int value) => City.PrisonRansom(Key, value, WhileOpen(_ =>
    {
        Captive["ransom"] = value;
        ShowRansom();
    }));

    void Execute()
    {
        if (Captive.GetInt("state") == HeldForRansom)
            UIUseItem.Show(Axe, 1, _ => City.PrisonSkill(Key, WithItem, Leave));
        else
            City.PrisonSkill(Key, InTime, Leave);
    }

    void Leave(JsonTree info) => CloseUI();
}
