namespace Crownmere;

/// <summary>The bag and its dialogs.</summary>
sealed class ItemSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["PacketUI"] = static () => Open("PacketUI"),
        ["PacketUI supplies"] = static () => Open("PacketUI", "select", "resource"),
        ["ResourceSpeedStatisticsUI"] = static () => Open("ResourceSpeedStatisticsUI"),
        ["UseItemsUI"] = static () => UIUseItems.ShowUI("RW1", 9, 0, true, null),
        ["UseItemsUI need"] = static () => UIUseItems.ShowUI("RW1", 9, 6500, true, null, get_cb: static () => { }),
        ["UseItemUI"] = static () => UIUseItem.Show("BUILD_HIRE", 3, null),
        ["UseAllItemsUI"] = static () => UIUseAllItems.Show(enItemType.LORD_HEAD_FRAME, "", null),
        ["OptionalBoxItemUI"] = static () => UIOptionalBoxItem.ShowUI("CHEST_CHOICE", 4, "", 0, null),

        ["UseSpeedItemUI"] = static () => SpeedUp(enItemType.BUILD_SPEED_UP, ""),
        ["UseSpeedItemUI training"] = static () => SpeedUp(enItemType.TRAIN_SPEED_UP, "soldierTraining"),
        ["UseSpeedItemsUI"] = static () => UIUseSpeedItems.Show("SPDB1", Clock, static _ => { }, false),
        ["UseSpeedItemsUI buy"] = static () => UIUseSpeedItems.Show("SPDA5", Clock, static _ => { }, false),
        ["UseTrainSpeedUpItemUI"] = static () => UIMgr.instance.ShowUI("UseTrainSpeedUpItemUI", JsonTree.Create("trainItems",
            new List<JsonTree> { JsonTree.Create("id", "SPDT2", "num", -3), JsonTree.Create("id", "SPDT1", "num", 2) })),

        ["UseResourceItemsUI"] = static () => UIUseResourceItems.ShowResMultipleType(Needs("W", 60000, "S", 2500, "I", 900)),
        ["UseResourceItemsUI store"] = static () => UIUseResourceItems.ShowUI("W", 0, showStorageLimit: true),
        ["UseResourceOneKeyUI"] = static () => UIUseResourceOneKey.ShowResMultipleType(Needs("W", 9000, "S", 12000)),

        ["UseIncreaseItemsUI"] = static () => UIUseIncreaseItems.Show(ConfigManager.GetConfig("tolvar_increase")!.GetSubJsonTree("1.1")!, ""),
        ["UseLordExpItemsUI"] = static () => Open("UseLordExpItemsUI"),
        ["BuyAndUseEnItemUI"] = static () => UIBuyAndUseEnItem.Show((int)enItemType.ENERGY_ADD, 130),
        ["UseStaminaUI"] = static () => UIUseStamina.Show(),
        ["GetItemUI"] = static () => UIGetItem.Show("Item", "SPDA4", null, 10),
        ["ItemOutputUI"] = static () => UIItemOutput.ShowSpecial("HERO_MEDAL", 8),
    };

    // There are no frames for lords yet.
    public Dictionary<string, string[]> Meant => new() { ["UseAllItemsUI"] = ["empty list rows"] };

    /// <summary>Ten minutes, for what looks at the clock of another dialog.</summary>
    static XCountdown Clock
    {
        get
        {
            var clock = Samples.Target.GetOrAdd<XCountdown>();
            clock.StartCountdown(600, null);
            return clock;
        }
    }

    static void Open(string screen, params ReadOnlySpan<object?> ps) => UIMgr.instance.ShowUI(screen, JsonTree.Create(ps));

    static void SpeedUp(enItemType kind, string effect) =>
        UIUseSpeedItem.Show((int)kind, Now + 2400, 3600, "1", static _ => { }, static () => { }, effect == "", true, effect);

    /// <summary>So much more than the player has.</summary>
    static List<JsonTree> Needs(params ReadOnlySpan<object?> needs)
    {
        var all = JsonTree.Create(needs);
        return all.GetKeys().ConvertAll(res => UIUseResourceItems.Need(res, UIUseResourceItems.Owned(res) + all.GetInt64(res)));
    }
}
