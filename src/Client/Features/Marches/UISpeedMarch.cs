namespace Crownmere;

/// <summary>
/// A march on its way: the player sees how long it still takes, makes it faster with items or calls it back. An ally's army he can only
/// hurry.
/// </summary>
public sealed class UISpeedMarch : XUI
{
    const int SpeedUps = (int)enItemType.KINGDOM_MARCH_QUICKEN, RallySpeedUps = (int)enItemType.KINGDOM_MARCH_MASS_QUICKEN;

    /// <summary>The item that the player has used last, if it was his own.</summary>
    string m_used = "";

    public UISpeedMarch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Hears that an ally's army has become faster.</summary>
    Action m_hurried = static () => { };

    string marchId => viewData!.GetString("marchId");

    JsonTree? March => WorldMap.GetMyMarchData(marchId);

    /// <summary>The ally's army, as the list that opened the window showed it; null for a march of the player's.</summary>
    JsonTree? Ally => viewData!.GetSubJsonTree("ally");

    /// <summary>Shows a march of the player's that can be made faster; nothing for another one.</summary>
    public static void Show(string marchId)
    {
        if (WorldMap.GetMyMarchData(marchId) is { } march && new OwnMarch(march).CanHurry)
            UIMgr.instance.ShowUI("SpeedMarchUI", JsonTree.Create("marchId", marchId));
    }

    /// <summary>Shows an army on its way to a rally or a building of the alliance, the player's or an ally's.</summary>
    /// <param name="army">Its row there, with "uid", "name", "marchId", "startTime" and "endTime".</param>
    /// <param name="hurried">Called when the ally's army has become faster.</param>
    /// <param name="rally">The rally that it goes to.</param>
    public static void Show(JsonTree army, Action hurried, string rally = "")
    {
        if (army.GetString("uid") == Lord.uidk)
        {
            Show(army.GetString("marchId"));
            return;
        }
        UIMgr.instance.ShowUI("SpeedMarchUI", JsonTree.Create("marchId", army.GetString("marchId"), "ally", army.Clone(), "rally", rally));
        if (UIMgr.instance.FindUI("SpeedMarchUI")?.GetComponent<UISpeedMarch>() is { } screen)
            screen.m_hurried = hurried;
    }

    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, RefreshSoon);
        PlayerEvents.SetEventListener("update_rally_num", this, OnRallies);
        xButton("btnBack").SetListener(_ =>
        {
            if (March is { } march)
                new OwnMarch(march).Return();
        });
        xButton("btnEmoji").SetListener(_ => xSubObject("ContainerEmojiList").SetActive(!xSubObject("ContainerEmojiList").ActiveSelf));
        xLabel("label_target").SetListener(_ =>
        {
            if (March is not { } march)
                return;
            CloseUI();
            UIMgr.instance.CloseUI("MarchInfoUI");
            new OwnMarch(march).ShowTarget();
        });
    }

    public override void OnShow(XEvent e)
    {
        m_used = "";
        xSubObject("ContainerEmojiList").SetActive(false);
        Refresh();
        ItemRow.Fit(this);
    }

    public override void OnClose(XEvent e) => xWidget<XCountdown>("time").StopCountDown();

    /// <summary>The server tells of an army that has become faster.</summary>
    public void OnMarchUpdate(JsonTree news)
    {
        if (Ally is not { } ally || news.GetString("marchId") != marchId)
            return;
        ally["endTime"] = news.GetInt("endTime");
        Refresh();
        m_hurried();
    }

    /// <summary>The ally's army turns back, or somebody else has made it faster.</summary>
    public void OnLine(JsonTree march)
    {
        if (Ally is null || march.GetString("id") != marchId)
            return;
        if (march.GetEnum<MarchTo>("to") == MarchTo.MARCH_TO_OUT)
            OnMarchUpdate(JsonTree.Create("marchId", marchId, "endTime", march.GetInt("endTime")));
        else
            CloseUI();
    }

    /// <summary>Whoever has left a rally isn't on his way to it any more. That is told also to those who never look at the map.</summary>
    void OnRallies(XEvent e)
    {
        if (IsActive() && viewData!.GetString("rally") is { Length: > 0 } rally
            && WorldMap.massDic.GetValueOrDefault(rally)?.GetSubJsonTreeList("participant")
                .Exists(member => member.GetString("marchId") == marchId) != true)
            CloseUI();
    }

    protected override void Refresh()
    {
        xSubObject("buttomInfo").SetActive(Ally is null);
        xSubObject("page").ShowFoot(Ally is null);
        if (Ally is { } ally)
        {
            xLabel("label_target").SetText(XPlayerName.WithTag(ally.GetString("SgName"), ally.GetString("name")));
            Fill(ally.GetInt("startTime"), ally.GetInt("endTime"), SpeedUps);
            return;
        }
        if (March is not { } record || new OwnMarch(record) is not { CanHurry: true } march)
        {
            CloseUI();
            return;
        }
        xLabel("label_target").SetText(march.Target);
        xSubObject("btnBack").SetActive(march.CanReturn);
        xSubObject("buttomInfo").LayRow(gap: 12);
        ShowEmoji(record.GetString("emoji"));
        Fill(march.Start, march.End, march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH ? RallySpeedUps : SpeedUps);
    }

    /// <summary>How far it is, and what makes it faster. One that has arrived needs nothing.</summary>
    void Fill(int start, int end, int items)
    {
        var left = end - Now;
        if (left <= 0)
        {
            CloseUI();
            return;
        }
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, end - start, false);
        // Whoever was asked what it may cost him isn't asked about its way home.
        xWidget<XCountdown>("time").StartCountdown(left, CloseUI);
        ItemRow.FillList(this, ZemCityController.GetItemListByType(items).Select(static item => item.GetString("id"))
            .Select(id => ItemRow.For(id, () => Use(id), () => Use(id))));
    }

    void ShowEmoji(string emoji)
    {
        xWidget<Sprite>("sp_emoji").SetSpriteName(UIArmyMarchDetail.S_ARMY_EMOJI.GetString(emoji, "e1"));
        UIArmyMarchDetail.FillEmojis(xWidget<XList>("emojis"), emoji, id =>
            UIArmyMarchDetail.SetEmoji(marchId, emoji, id, () => xSubObject("ContainerEmojiList").SetActive(false)));
    }

    void Use(string itemId)
    {
        var isOwn = Bag.FreeItem?.Item == itemId || Bag.GetItemCount(itemId) > 0;
        if (!isOwn && !WorldController.CanPay(itemId))
            return;
        // Whoever has just used his last one may not have seen that the next one costs something.
        var isSurprise = !isOwn && m_used == itemId;
        m_used = isOwn ? itemId : "";
        if (isOwn)
            Hurry(itemId);
        else
            Shop.UseDiamond(ZemItemController.GetItemPrice(itemId), () => Hurry(itemId),
                ZemShopController.EUseDiamondTipFlag.BUY_AND_USE_SPEED_ITEM, show_message_box: isSurprise);
    }

    void Hurry(string itemId)
    {
        // It may have arrived while the player read the question.
        if (!IsActive() || (Ally ?? March) is not { } march)
            return;
        WorldMap.ReqMarchQuick(marchId, itemId,
            march.GetEnum<MARCH_TP>("marchTp") == MARCH_TP.MARCH_TP_MASS_JOIN ? "" : march.GetString("massId"));
    }
}
