/*
 * Fills the screen of head frames and lets the player wear, fetch or buy them. UpdateUI with data
 * comes first: it stores the tree and the list built from it, settles the selected id and sets the
 * button listeners. The UpdateUI without parameters then redraws the cells, the top and the bottom
 * from those fields. Clicks and server answers change the same fields and redraw the same way, and
 * status changes also go to Player through Publish.
 */
namespace Crownmere;

/// <summary>
/// The frames round a lord's face: what each is for, how he gets it, and which one he wears. They have a screen of their own, and a place
/// among his other skins.
/// </summary>
/// <param name="root">The screen.</param>
/// <param name="list">Its list, whose cells show a frame each.</param>
sealed class LordHeadFrameSkin(GameObject root, string list) : ISkinPanel
{
    const int ChangeFrame = 2;

    /// <summary>
    /// SelectShowBtn switches on the one that matches and the rest off, so each name that
    /// UpdateBottom can choose has to stand here.
    /// </summary>
    static readonly string[] s_ways = ["btn_using", "btn_use", "btn_get", "btn_buy", "UnlockTips"];

    /// <summary>The faces and frames as they were told last; what changes here is shown elsewhere too.</summary>
    JsonTree m_data = JsonTree.Empty;

    List<HeadFrame> m_list = [];
    /// <summary>
    /// Kept as an id, since SetData replaces the list and Selected has to find the frame again in
    /// the new one.
    /// </summary>
    string m_selectFrameId = "";

    public JsonTree Data => m_data;

    HeadFrame? Selected => m_list.Find(frame => frame.Id == m_selectFrameId);

    public void UpdateUI(JsonTree data, bool resetSelect, string select)
    {
        SetData(data);
        // The && binds first: a given select wins at once, while resetSelect falls back to the
        // worn frame only when the present choice isn't in the new list.
        if (select != "" || resetSelect && Selected is null)
            m_selectFrameId = select != "" ? select : Lord.headBox;
        // If the id still has no match, the first frame is taken. An empty list leaves "" and
        // Selected null, and then top and bottom are not redrawn.
        if (Selected is null)
            m_selectFrameId = m_list.FirstOrDefault()?.Id ?? "";
        root.GetWidget<Button>("other_btns/btn_use").SetListener(_ => Use());
        root.GetWidget<Button>("other_btns/btn_get").SetListener(_ => Get());
        root.GetWidget<Button>("other_btns/btn_buy").SetListener(_ => Buy());
        UpdateUI();
    }

    void SetData(JsonTree data) => (m_data, m_list) = (data, HeadFrame.All(data));

    void UpdateUI()
    {
        root.GetWidget<XList>(list).Fill(m_list, (cell, frame) =>
        {
            cell.Name = frame.Id;
            cell.GetComponent<Sprite>().SetSpriteName(frame.IsOwn ? "btn_di_2" : "btn_di_1");
            cell.GetElement("select").SetActive(frame.Id == m_selectFrameId);
            cell.GetWidget<Sprite>("icon").SetSpriteName(frame.Row.GetString("pic_name"));
            cell.GetWidget<Sprite>("icon").SetGrey(!frame.IsOwn);
            cell.GetElement("fragmentInfo").SetActive(false);
            cell.GetElement("stars").SetActive(false);
            cell.GetElement("btn_curUse").SetActive(frame.Id == Lord.headBox && !frame.IsExpired);
            cell.GetWidget<Label>("name").SetText(frame.Name);
            cell.GetWidget<Label>("inBag").SetText("");
            var clock = cell.GetWidget<XCountdown>("countDown");
            clock.gameObject.SetActive(frame.End >= 1);
            // Clock and label sit on the same countDown object, so a countdown left from an
            // earlier fill has to stop before the text for an expired frame is set.
            clock.StopCountDown();
            if (frame.IsExpired)
                cell.GetWidget<Label>("countDown").SetTextKey("msg_code_1272");
            else if (frame.End >= 1)
                clock.StartCountdown(frame.End - Now, UpdateUI, false);
            cell.SetGuidePoint(frame.Status == LookRules.New);
            cell.SetListener(_ => Select(frame));
        });
        UpdateTop();
        UpdateBottom();
    }

    void Select(HeadFrame frame)
    {
        m_selectFrameId = frame.Id;
        // The first click on a new frame makes it Owned and reports it, so later clicks only
        // select; the redraw below then clears its guide point.
        if (frame.Status == LookRules.New)
        {
            frame.Status = LookRules.Owned;
            Publish();
            Lord.SeeHeadBox(frame.Id);
        }
        UpdateUI();
    }

    void Publish() => Player.UpdatePropertySet(new() { ["avatarView"] = m_data });

    void UpdateTop()
    {
        if (Selected is not { } frame)
            return;
        root.GetWidget<XLordHeadIcon>("SelectLordHead").SetHead2(Lord.head, Lord.uidk, Lord.lordHeadVer, frame.Id, Lord.lordHeadSkinId);
        root.GetWidget<Label>("SelectHeadName").SetText(frame.Name);
        var rank = frame.Row.GetInt("vip_lv");
        // Either need may be "" and is filtered out below. With vip_lv 3 and no hero needed,
        // Unlock shows two lines, the heading and the rank; with neither, it is hidden.
        var needs = new[] { rank > 0 ? Localization.Get("frame_vip_level", rank) : "", frame.HeroNeeds() };
        root.GetElement("Unlock").SetActive(needs.Any(static need => need != ""));
        root.GetWidget<Label>("unlockTip")
            .SetText(string.Join('\n', needs.Where(static need => need != "").Prepend(Localization.Get("dragonUnlockNeed"))));
        foreach (var (title, text, part, key) in ((string, string, string, string)[])
            [("attriTitle1", "attri1", "1", "useAttribute"), ("attriTitle2", "attri2", "2", "itemAktiveAttribute")]) // sic
        {
            root.GetWidget<Label>(title).SetText(frame.Bonus(part) is null ? "" : Localization.Get(key));
            root.GetWidget<Label>(text).SetText(frame.Bonus(part) is { } bonus ? HeadFrame.Text(bonus) : "");
        }
        root.GetElement("Attri").SetActive(frame.Bonus("1") is not null || frame.Bonus("2") is not null);

        var clock = root.GetWidget<XCountdown>("expirationTime");
        clock.gameObject.SetActive(frame.End > 0);
        if (frame.End <= 0)
            return;
        clock.StopCountDown();
        if (frame.IsExpired)
            root.GetWidget<Label>("expirationTime").SetTextKey("msg_code_1272");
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
        // Way also fills tip, so it has to run before the label below is set. An owned frame skips
        // it and leaves tip empty. A worn one whose CanLast is true still gets btn_use, so that
        // Use can open the item window.
        SelectShowBtn(!frame.IsOwn ? Way() : frame.Status == LookRules.InUse && !frame.CanLast ? "btn_using" : "btn_use");
        root.GetWidget<Label>("UnlockTips").SetText(tip);
        root.GetWidget<PriceTag>("btn_buy").Show("D", row.GetInt("prc_d"));

        string Way()
        {
            // The first match wins: unlock 0 blocks even when HasItem is true, and a price goes
            // before a gift pack. With unlock 1, no item, prc_d 0, no gift_id and vip_lv 4, the
            // tip names rank 4 and UnlockTips shows.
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
            root.GetElement(way).SetActive(way == btnName);
    }

    /// <summary>Puts the frame on, or first uses the item that brings it.</summary>
    void Use()
    {
        if (Selected is not { } frame)
            return;
        // Using an item asks for the whole view again afterwards and rebuilds the list; putting a
        // frame on only applies the id in the answer.
        if (frame.CanLast || !frame.IsOwn && frame.HasItem)
            UIUseAllItems.Show(enItemType.LORD_HEAD_FRAME, frame.Id,
                new XCallbackFunc(_ => MainActorController.LordHeadViwe(WhileShown(info => // sic
            {
                SetData(info);
                UpdateUI();
            }))));
        else
            Lord.ChangeAvatar(frame.Id, ChangeFrame, WhileShown(info =>
            {
                SetUseBoxId(info.GetString("avatar_box_id"));
                UpdateUI();
            }));
    }

    void SetUseBoxId(string id)
    {
        // The worn frame steps down before the new one is set. In the other order, an answer
        // naming the frame already worn would leave it as Owned.
        foreach (var frame in m_list.Where(static frame => frame.Status == LookRules.InUse))
            frame.Status = LookRules.Owned;
        m_data.SetInt("avatar_box_list." + id, LookRules.InUse);
        Publish();
    }

    /// <summary>To the pack in the store that holds the frame.</summary>
    void Get()
    {
        if (Selected?.Row.GetString("gift_id") is not { Length: > 0 } pack)
            return;
        UIStoredValueNew.ShowId(pack, "boss_tips11");
    }

    void Buy()
    {
        if (Selected is not { } frame || frame.Row.GetInt("prc_d") < 1)
            return;
        // Nothing is sent until the price is confirmed. The bought frame is entered as Owned, not
        // InUse, so wearing it takes another press.
        Shop.Confirm([("D", frame.Row.GetInt("prc_d"))], "use_D_tips1", "", () =>
            Lord.BuyHeadBox(frame.Id, WhileShown(info =>
        {
            UIMgr.instance.ShowMessage("word_PS");
            m_data.SetInt("avatar_box_list." + info.GetString("avatar_box_id"), LookRules.Owned);
            m_data.SetInt("avatar_box_time_list." + info.GetString("avatar_box_id"), 0);
            Publish();
            UpdateUI();
        })));
    }

    /// <summary>An answer that comes when the screen is closed has nothing to show.</summary>
    UIEventCallback WhileShown(UIEventCallback show) => info =>
    {
        if (root.Alive()?.Active == true)
            show(info);
    };
}
