/*
 * Opens dialogs of the bag by name, with arguments and player data that bring out one of their
 * states. Entries that go through OpenFull first write a bag and gear to Player and then show the
 * screen. The others call a dialog's own method, two of them after setting one value of Player, or
 * hand a tree to UIMgr. What is written to Player stays for entries that run later, as nothing
 * here takes it back.
 */
namespace Crownmere;

/// <summary>The bag and its dialogs.</summary>
sealed class ItemSamples : ISamples
{
    /// <summary>
    /// A read builds a new dictionary and opens nothing. Clock, Now and the player's stock are read
    /// when an entry runs, so times and amounts fit that moment. A name used twice would silently
    /// replace the earlier entry, because the indexer sets and doesn't add.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["PacketUI"] = static () => OpenFull("PacketUI"),
        ["PacketUI supplies"] = static () => OpenFull("PacketUI", "select", "resource"),
        ["PacketUI other"] = static () => OpenFull("PacketUI", "select", "other"),
        ["PacketUI gear"] = static () => OpenFull("PacketUI", "select", "equip"),
        ["ResourceSpeedStatisticsUI"] = static () => OpenFull("ResourceSpeedStatisticsUI"),
        ["UseItemsUI"] = static () => UIUseItems.ShowUI("RW1", 9, 0, true, null),
        ["UseItemsUI need"] = static () => UIUseItems.ShowUI("RW1", 9, 6500, true, null, get_cb: static () => { }),
        ["UseItemUI"] = static () => UIUseItem.Show("BUILD_HIRE", 3, null),
        ["UseAllItemsUI"] = static () =>
        {
            // Written before the dialog opens, so that one FRAME_STAR and three FRAME_STAR7 are
            // there when it is shown.
            Player.UpdatePropertySet(new() { ["bagView.item_list"] = JsonTree.Create("FRAME_STAR", 1, "FRAME_STAR7", 3) });
            UIUseAllItems.Show(enItemType.LORD_HEAD_FRAME, "15", null);
        },
        ["OptionalBoxItemUI"] = static () => UIOptionalBoxItem.ShowUI("CHEST_CHOICE", 4, "", 0, null),

        ["UseSpeedItemUI"] = static () => SpeedUp(enItemType.BUILD_SPEED_UP, ""),
        ["UseSpeedItemUI training"] = static () => SpeedUp(enItemType.TRAIN_SPEED_UP, "soldierTraining"),
        ["UseSpeedItemsUI"] = static () => UIUseSpeedItems.Show("SPDB1", Clock, static _ => { }, false),
        ["UseSpeedItemsUI buy"] = static () => UIUseSpeedItems.Show("SPDA5", Clock, static _ => { }, false),
        ["UseTrainSpeedUpItemUI"] = static () => UIMgr.instance.ShowUI("UseTrainSpeedUpItemUI", JsonTree.Create("trainItems",
            new List<JsonTree> { JsonTree.Create("id", "SPDT2", "num", -3), JsonTree.Create("id", "SPDT1", "num", 2) })),

        ["UseResourceItemsUI"] = static () => UIUseResourceItems.ShowResMultipleType(Needs("W", 60000, "S", 2500, "I", 900)),
        ["UseResourceItemsUI officer"] = static () =>
        {
            // UIUseResourceItems shows its "ResourceAssistance" button from this rank upwards, for
            // goods other than the wall, so the rank has to be set first.
            Player.SetInt("group.status", (int)UNION_MEMBER_POST.DEPUTY_LEADER, false);
            UIUseResourceItems.ShowUI("W", 50000);
        },
        ["UseResourceItemsUI none"] = static () => UIUseResourceItems.ShowUI("I", 20000),
        ["UseResourceItemsUI store"] = static () => UIUseResourceItems.ShowUI("W", 0, showStorageLimit: true),
        ["UseResourceOneKeyUI"] = static () => UIUseResourceOneKey.ShowResMultipleType(Needs("W", 9000, "S", 12000)),

        ["UseIncreaseItemsUI"] = static () =>
            UIUseIncreaseItems.Show(ConfigManager.GetConfig("tolvar_increase")!.GetSubJsonTree("1.1")!, ""),
        ["UseLordExpItemsUI"] = static () => OpenFull("UseLordExpItemsUI"),
        ["BuyAndUseEnItemUI"] = static () => UIBuyAndUseEnItem.Show((int)enItemType.ENERGY_ADD, 130),
        ["UseStaminaUI"] = static () => UIUseStamina.Show(),
        ["GetItemUI"] = static () => UIGetItem.Show("Item", "SPDA4", null, 10),
        ["GetItemUI stones"] = static () => UIGetItem.Show("soulStone", "H1S", null, 30),
        ["GetItemUI levels"] = static () => UIGetItem.Show("Item", "TRAIN_DAN", null, 3),
        ["ItemOutputUI"] = static () => UIItemOutput.ShowSpecial("HERO_MEDAL", 8),
    };

    // There are no frames for lords yet.
    /// <summary>Ten minutes, for what looks at the clock of another dialog.</summary>
    static XCountdown Clock
    {
        get
        {
            // Reuses the countdown that already sits on the target; dialogs opened one after the
            // other look at the same clock.
            var clock = Samples.Target.GetOrAdd<XCountdown>();
            // Starts again at 600 seconds with each read, so a dialog opened late doesn't get a
            // clock that has nearly run out.
            clock.StartCountdown(600, null);
            return clock;
        }
    }

    /// <summary>With the bag of somebody who has played for some weeks.</summary>
    static void OpenFull(string screen, params ReadOnlySpan<object?> ps)
    {
        // Ids and their counts in turn, the form in which ItemController reads the bag.
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list"] = JsonTree.Create("CHEST1", 4, "CHEST2", 2, "CHEST_CHOICE", 3, "LORE1", 36, "LORE2", 11,
                "EXP1", 8, "EXP2", 3,
                "VIPS1", 5, "RW1", 42, "RW2", 9, "RS1", 25, "RR1", 38, "RR2", 6, "RI1", 14, "RG1", 17, "SPDB1", 20, "SPDB2", 7, "SPDT2", 5,
                "SPDR2", 3, "SPDA3", 4, "SPDH1", 6, "TRUCE_1", 2, "MAT_LEATHER1", 60, "MAT_ORE2", 22, "MAT_SILK3", 5, "GEM1_2", 9,
                "GEM3_4", 1, "H1S", 12, "H2S", 31, "WHET1", 48, "HERO_MEDAL", 15),
        });
        // Gear lies outside the item list, in piles whose key is made from id and experience.
        // GEAR11_4 with 700 experience is thus a pile of one, apart from the seven fresh GEAR11_1.
        foreach (var (id, exp, count) in (ReadOnlySpan<(string, int, int)>)[("GEAR11_1", 0, 7), ("GEAR11_4", 700, 1), ("GEAR22_2", 0, 5),
            ("GEAR31_1", 0, 12), ("GEAR24_3", 400, 1), ("GEAR34_5", 0, 1)])
            Player.SetSubJsonTree($"{HeroGear.Bag}.{HeroGear.Pile(id, exp)}", JsonTree.Create("id", id, "exp", exp, "num", count), false);
        // Comes last, so that the screen finds bag and gear at its first showing.
        Open(screen, ps);
    }

    /// <summary>
    /// Names and values in turn: "select", "other" becomes {"select": "other"}.
    /// </summary>
    static void Open(string screen, params ReadOnlySpan<object?> ps) => UIMgr.instance.ShowUI(screen, JsonTree.Create(ps));

    /// <summary>
    /// The first time passed on lies 2400 seconds, forty minutes, after the moment of the call. An
    /// empty effect also turns the flag before the last two arguments on, as for building;
    /// "soldierTraining" turns it off.
    /// </summary>
    static void SpeedUp(enItemType kind, string effect) =>
        UIUseSpeedItem.Show((int)kind, Now + 2400, Span.Hour, "1", static _ => { }, static () => { }, effect == "", true, effect);

    /// <summary>So much more than the player has.</summary>
    static List<JsonTree> Needs(params ReadOnlySpan<object?> needs)
    {
        // Letters and missing amounts in turn.
        var all = JsonTree.Create(needs);
        // A need holds the whole amount and not the gap, so the stock is added: with 15000 W
        // owned, "W", 60000 gives a need of 75000. That keeps the dialogs short of goods, however
        // rich the player is.
        return all.GetKeys().ConvertAll(res => UIUseResourceItems.Need(res, UIUseResourceItems.Owned(res) + all.GetInt64(res)));
    }
}
