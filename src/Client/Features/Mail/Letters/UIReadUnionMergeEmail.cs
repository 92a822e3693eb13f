namespace Crownmere;

/// <summary>
/// The offer of one alliance to become one with another. It says who would lead and whose name would stay; the leader who gets it agrees or
/// refuses, and the one who made it can take it back.
/// </summary>
public sealed class UIReadUnionMergeEmail : MailReader
{
    JsonTree m_info = JsonTree.Empty;

    JsonTree Offer => m_info.GetTree("param");

    /// <summary>What the player reads here; the other alliance may offer something else by now.</summary>
    string Terms => MergerRules.Terms(Offer.GetString("uidk"), Offer.GetString("gid"));

    bool IsOwn => Offer.GetString("apply.uidk") == Lord.uidk;

    /// <param name="msg">"mailId", "mailType" and the whole mail as "data".</param>
    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI("ReadUnionMergeEmailUI", msg);

    public override void OnStart()
    {
        base.OnStart();
        xButton("AgreeBtn").SetListener(_ => Answer("combine_appli_13", [Chosen("uidk", "cu_name"), Chosen("gid", "g_name")],
            "agree_time", done => Alliance.AgreeMergeUnion(Offer.GetString("apply.gid"), Terms, done)));
        xButton("RefuseBtn").SetListener(_ => Answer("combine_appli_12", [Side("apply")],
            "refuse_time", done => Alliance.RefuseMergeUnion(Offer.GetString("apply.gid"), Terms, done)));
        xButton("CancleBtn").SetListener(_ =>
        {
            if (HasBeen("agree_time") || HasBeen("refuse_time"))
                UIMgr.instance.ShowMessage("msg_cancel_03");
            else
                Answer("msg_cancel_02", [Side("receive")], "cancel_time",
                    done => Alliance.CancleMergeUnion(Offer.GetString("receive.gid"), Terms, done));
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_info = e.ps.GetTree("data");
        xLabel("preview1").SetText(MailText.Title(m_info));
        xLabel("preview2").SetText(MailText.Subtitle(m_info));
        xLabel("TimeLbl").SetText(MailText.Date(m_info));
        xLabel("Desc").SetText(MailText.Line(m_info.GetSubJsonTree("content")));
        xWidget<XMergerSide>("apply").Show(Offer.GetSubJsonTree("apply"), "combine_appli_04");
        xWidget<XMergerSide>("receive").Show(Offer.GetSubJsonTree("receive"), "combine_appli_05");
        xLabel("leader").SetText(Localization.Get("combine_appli_09", Chosen("uidk", "cu_name")));
        xLabel("name").SetText(Localization.Get("combine_appli_10", Chosen("gid", "g_name")));
        UpdateBtn();
    }

    /// <summary>It may have been answered or taken back while he thought about it.</summary>
    protected internal override void OnRefused() => Mails.ReadMail(m_mailtype, mailId, WhileOpen(mail =>
    {
        m_info = mail;
        UpdateBtn();
    }));

    string Side(string side) => XMergerSide.NameOf(Offer.GetSubJsonTree(side), "g_name");

    /// <summary>What the offer says of both together: it names a side by a key or an id.</summary>
    string Chosen(string by, string name) =>
        XMergerSide.NameOf(Offer.GetSubJsonTree(Offer.GetString(by) == Offer.GetString("receive." + by) ? "receive" : "apply"), name);

    bool HasBeen(string moment) => Offer.GetInt(moment) is > 0 and var time && time <= Now;

    void UpdateBtn()
    {
        var left = Offer.GetInt("eTime") - Now;
        var isOver = HasBeen("agree_time") || HasBeen("refuse_time") || HasBeen("cancel_time");
        xSubObject("ContainerRemain").SetActive(left > 0 && !isOver);
        xSubObject("label_time_des").SetActive(left <= 0 || isOver);
        xLabel("label_time_des").SetTextKey(HasBeen("agree_time") ? "combine_agreed" : HasBeen("refuse_time") ? "combine_refused"
            : HasBeen("cancel_time") ? "combine_withdrawn" : "combine_over");
        if (left > 0)
            xWidget<XCountdown>("label_remain_time").StartCountdown(left, UpdateBtn);
        foreach (var (button, isShown) in (ReadOnlySpan<(string, bool)>)[("AgreeBtn", !IsOwn), ("RefuseBtn", !IsOwn), ("CancleBtn", IsOwn)])
        {
            xSubObject(button).SetActive(isShown && (button == "CancleBtn" || !isOver));
            xButton(button).IsEnabled = left > 0 && !HasBeen("cancel_time");
        }
        xSubObject("ContainerBtn").LayRow(gap: 12);
    }

    /// <summary>Asks once more, and notes the moment when the server has agreed. Only leaders may answer.</summary>
    void Answer(string question, string[] names, string moment, Action<UIEventCallback> ask)
    {
        if (!Alliance.IsLeader)
            UIMgr.instance.ShowMessage("guild_jurisdiction");
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get(question, [.. names]), () => ask(WhileOpen(_ =>
            {
                Offer.SetInt(moment, Now);
                UpdateBtn();
            })));
    }
}
