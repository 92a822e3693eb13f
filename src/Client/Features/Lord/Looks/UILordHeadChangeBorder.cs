namespace Crownmere;

/// <summary>The frames round a lord's face: what each is for, how he gets it, and which one he wears.</summary>
public sealed class UILordHeadChangeBorder : XUI
{
    const int ChangeFrame = 2;

    static readonly string[] s_ways = ["btn_using", "btn_use", "btn_get", "btn_buy", "UnlockTips"];

    /// <summary>The faces and frames as they were told last; what changes here is shown elsewhere too.</summary>
    JsonTree m_data = JsonTree.Empty;

    List<HeadFrame> m_list = [];
    string m_selectId = "";

    public UILordHeadChangeBorder() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    HeadFrame? Selected => m_list.Find(frame => frame.Id == m_selectId);

    public static void Show() => MainActorController.LordHeadViwe(static info => // sic
        UIMgr.instance.ShowUI("LordHeadChangeBorderUI", JsonTree.Create("data", info)));

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(_ => UILordHeadBorderRule.Show(m_data));
        xButton("btn_use").SetListener(_ => Use());
        xButton("btn_get").SetListener(_ => Get());
        xButton("btn_buy").SetListener(_ => Buy());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        SetData(e.ps.GetSubJsonTree("data") ?? new());
        m_selectId = Lord.headBox != "" ? Lord.headBox : m_list.FirstOrDefault()?.Id ?? "";
        UpdateUI();
        xWidget<ScrollView>("Panel").ResetPosition();
    }

    void SetData(JsonTree data) => (m_data, m_list) = (data, HeadFrame.All(data));

    void UpdateUI()
    {
        xWidget<XList>("xlist").Fill(m_list, (row, frame) =>
        {
            row.Name = frame.Id;
            row.GetElement("select").SetActive(frame.Id == m_selectId);
            row.GetWidget<Sprite>("border").SetSpriteName(frame.Row.GetString("pic_name"));
            row.GetWidget<Sprite>("border").SetGrey(!frame.IsOwn);
            row.GetElement("point").SetActive(frame.Status == HeadFrame.New);
            row.SetListener(_ => Select(frame));
        });
        UpdateTop();
        UpdateBottom();
    }

    void Select(HeadFrame frame)
    {
        m_selectId = frame.Id;
        if (frame.Status == HeadFrame.New)
        {
            frame.Status = HeadFrame.Owned;
            Publish();
        }
        UpdateUI();
    }

    void Publish() => Player.UpdatePropertySet(new() { ["avatarView"] = m_data });

    void UpdateTop()
    {
        if (Selected is not { } frame)
            return;
        xWidget<XLordHeadIcon>("SelectLordHead").SetHead2(Lord.head, Lord.uidk, Lord.lordHeadVer, frame.Id, Lord.lordHeadSkinId);
        xLabel("SelectHeadName").SetText(frame.Name);
        var needs = new[] { frame.Row.GetInt("vip_lv") is > 0 and var vip ? Localization.Get("frame_vip_level", vip) : "", frame.HeroNeeds() };
        xSubObject("Unlock").SetActive(needs.Any(static need => need != ""));
        xLabel("unlockTip").SetText(Localization.Get("dragonUnlockNeed") + string.Concat(needs.Where(static need => need != "").Select(static need => "\n" + need)));
        foreach (var (title, text, part, key) in ((string, string, string, string)[])
            [("attriTitle1", "attri1", "1", "useAttribute"), ("attriTitle2", "attri2", "2", "itemAktiveAttribute")]) // sic
        {
            xLabel(title).SetText(frame.Bonus(part) is null ? "" : Localization.Get(key));
            xLabel(text).SetText(frame.Bonus(part) is { } bonus ? HeadFrame.Text(bonus) : "");
        }
        xSubObject("Attri").SetActive(frame.Bonus("1") is not null || frame.Bonus("2") is not null);

        var clock = xWidget<XCountdown>("expirationTime");
        clock.gameObject.SetActive(frame.End > 0);
        if (frame.End <= 0)
            return;
        clock.StopCountDown();
        if (frame.IsExpired)
            xLabel("expirationTime").SetTextKey("msg_code_1272");
        else
        {
            clock.stringFormatStr = Localization.Get("frame_ends");
            clock.StartCountdown(frame.End - Now, UpdateUI);
        }
    }

    void UpdateBottom()
    {
        if (Selected is not { } frame)
            return;
        var (row, tip) = (frame.Row, "");
        SelectShowBtn(frame.IsOwn ? frame.Status == HeadFrame.InUse ? "btn_using" : "btn_use" : Way());
        xLabel("UnlockTips").SetText(tip);
        xWidget<Label>("btn_buy/Label").SetText(XUtil.ToFormatString(row.GetInt("prc_d"), 1));

        string Way()
        {
            if (row.GetInt("unlock") == 0)
                tip = Localization.Get("Maincity_not_open");
            else if (frame.HasItem)
                return "btn_use";
            else if (row.GetInt("prc_d") >= 1)
                return "btn_buy";
            else if (row.GetString("gift_id") != "")
                return "btn_get";
            else
                tip = row.GetInt("vip_lv") >= 1 ? Localization.Get("word_activationVip", row.GetInt("vip_lv"))
                    : frame.HeroNeeds() is { Length: > 0 } hero ? hero
                    : Localization.Get(row.GetString("actvt_id") is { Length: > 0 } way ? way : "frame_no_way");
            return "UnlockTips";
        }
    }

    void SelectShowBtn(string btnName)
    {
        foreach (var way in s_ways)
            xSubObject(way).SetActive(way == btnName);
    }

    /// <summary>Puts the frame on, or first uses the item that brings it.</summary>
    void Use()
    {
        if (Selected is not { } frame)
            return;
        if (!frame.IsOwn && frame.HasItem)
            UIUseAllItems.Show(enItemType.LORD_HEAD_FRAME, frame.Id, new XCallbackFunc(_ => MainActorController.LordHeadViwe(WhileOpen(info => // sic
            {
                SetData(info);
                UpdateUI();
            }))));
        else
            Lord.ChangeAvatar(frame.Id, ChangeFrame, WhileOpen(info =>
            {
                SetUseBoxId(info.GetString("avatar_box_id"));
                UpdateUI();
            }));
    }

    void SetUseBoxId(string id)
    {
        foreach (var frame in m_list.Where(static frame => frame.Status == HeadFrame.InUse))
            frame.Status = HeadFrame.Owned;
        m_data.SetInt("avatar_box_list." + id, HeadFrame.InUse);
        Publish();
    }

    /// <summary>To the pack in the store that holds the frame.</summary>
    void Get()
    {
        if (Selected?.Row.GetString("gift_id") is not { Length: > 0 } pack)
            return;
        UIStoredValueNew.ShowId(pack, "boss_tips11");
        CloseUI();
    }

    void Buy()
    {
        if (Selected is not { } frame || frame.Row.GetInt("prc_d") < 1)
            return;
        UIBuyItemMessageBox.Show("D", frame.Row.GetInt("prc_d"), Localization.Get("use_D_tips1"), _ => Lord.BuyHeadBox(frame.Id, WhileOpen(info =>
        {
            UIMgr.instance.ShowMessage("word_PS");
            m_data.SetInt("avatar_box_list." + info.GetString("avatar_box_id"), HeadFrame.Owned);
            m_data.SetInt("avatar_box_time_list." + info.GetString("avatar_box_id"), 0);
            Publish();
            UpdateUI();
        })));
    }
}
