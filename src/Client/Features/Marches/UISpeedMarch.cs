namespace Crownmere;

/// <summary>A march on its way: the player sees how long it still takes, makes it faster with items or calls it back.</summary>
public sealed class UISpeedMarch : XUI
{
    const int SpeedUps = (int)enItemType.KINGDOM_MARCH_QUICKEN, RallySpeedUps = (int)enItemType.KINGDOM_MARCH_MASS_QUICKEN;

    /// <summary>Two quick taps don't use an item twice.</summary>
    const float Rest = 1;

    readonly Dictionary<string, float> buttonCoolDown = [];

    public UISpeedMarch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string marchId => viewData!.GetString("marchId");

    JsonTree? March => WorldMap.GetMyMarchData(marchId);

    /// <summary>Shows a march of the player's that can be made faster; nothing for another one.</summary>
    public static void Show(string marchId)
    {
        if (WorldMap.GetMyMarchData(marchId) is { } march && new OwnMarch(march).CanHurry)
            UIMgr.instance.ShowUI("SpeedMarchUI", JsonTree.Create("marchId", marchId));
    }

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("bagView.item_list");
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, OnMarches);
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
        base.OnShow(e);
        buttonCoolDown.Clear();
        xSubObject("ContainerEmojiList").SetActive(false);
        Refresh();
        ItemRow.Fit(this);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        xWidget<XCountdown>("time").StopCountDown();
    }

    protected override void Refresh()
    {
        if (March is not { } record || new OwnMarch(record) is not { CanHurry: true } march || march.End - Now is not (> 0 and var left))
        {
            CloseUI();
            return;
        }
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, march.End - march.Start, false);
        xWidget<XCountdown>("time").StartCountdown(left, CloseUI);
        xLabel("label_target").SetText(march.Target);
        xSubObject("btnBack").SetActive(march.CanReturn);
        xSubObject("buttomInfo").LayRow(gap: 12);
        ShowEmoji(record.GetString("emoji"));
        var items = ZemCityController.GetItemListByType(march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH ? RallySpeedUps : SpeedUps);
        ItemRow.FillList(this, items.Select(item => item.GetString("id")).Select(id => RowOf(id)));
    }

    Action<GameObject> RowOf(string itemId) => row =>
    {
        ItemRow.Show(row, itemId, () => Use(itemId), () => Use(itemId));
        foreach (var button in (string[])["UseBtn", "BuyBtn"])
            row.GetElement(button).GetComponent<Button>()!.IsEnabled = !Rests(itemId);
    };

    bool Rests(string itemId) => buttonCoolDown.GetValueOrDefault(itemId) > Time.RealNow;

    void OnMarches(XEvent e)
    {
        if (IsActive())
            Refresh();
    }

    void ShowEmoji(string emoji)
    {
        xWidget<Sprite>("sp_emoji").SetSpriteName(UIArmyMarchDetail.S_ARMY_EMOJI.GetString(emoji, "e1"));
        UIArmyMarchDetail.FillEmojis(xWidget<XList>("emojis"), emoji, id =>
            UIArmyMarchDetail.SetEmoji(marchId, emoji, id, () => xSubObject("ContainerEmojiList").SetActive(false)));
    }

    void Use(string itemId)
    {
        if (March is not { } march || Rests(itemId) || Bag.FreeItem?.Item != itemId && !WorldController.CanPay(itemId))
            return;
        buttonCoolDown[itemId] = Time.RealNow + Rest;
        WorldMap.ReqMarchQuick(marchId, itemId,
            march.GetEnum<MARCH_TP>("marchTp") == MARCH_TP.MARCH_TP_MASS_JOIN ? "" : march.GetString("massId"));
        Refresh();
        DelayCall(Rest + .1f, _ =>
        {
            if (IsActive())
                Refresh();
        });
    }
}
