namespace Crownmere;

/// <remarks>What happens when the player uses an item of his bag: almost every kind has its own way.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>One use of an item: the item with its row behind it, how many he has, how many he needs, and who wants to know.</summary>
    readonly record struct Use(JsonTree Item, string Id, int Count, int Need, XCallbackFunc? Then, string Wanted);

    static readonly Dictionary<enItemType, Action<ZemItemController, Use>> s_uses = Ways(
        (static (bag, use) => bag.UseSome(use),
            [enItemType.RES_UP, enItemType.GOLD_RES, enItemType.WOOD_RES, enItemType.STONE_RES, enItemType.IRON_RES, enItemType.RICE_RES,
                enItemType.CRYSTAL_BOX, enItemType.EQ_BOX, enItemType.UNITY_BOX, enItemType.ANCIENT_BOX]),
        (static (bag, use) => ChooseNumber(use, number => bag.Openbag(number, use.Id)),
            [enItemType.MIT_EQUIP_PACK, enItemType.MIT_RANDOM_PACK, enItemType.GEM_BOX_RANDOM, enItemType.SOLDIER_BOX,
                enItemType.FIXED_REWARD_BOX, enItemType.MOUNTS_RANDOM_BOX3, enItemType.MOUNTS_RANDOM_BOX4, enItemType.HEP_GJ_TIME,
                enItemType.M_GJ_TIME, enItemType.H_D_GJ_TIME, enItemType.SOULSTONE_BOX, enItemType.D_BOX, enItemType.SKIN_STONE_BOX,
                enItemType.JungleBox, enItemType.BenefitsBox, enItemType.EASTER_EGG]),
        (static (bag, use) => ChooseNumber(use, number => bag.ActivateVip(number, use.Id, TellSuccess)), [enItemType.VIP_ACTIVATION]),
        (static (bag, use) => ChooseNumber(use, number => bag.AddVipPoint(number, use.Id, TellSuccess)), [enItemType.VIP_SCORE]),
        (static (bag, use) => bag.UseIncreaseItem(use.Id),
            [enItemType.KINGDOM_COLLECT_QUICKEN, enItemType.KINGDOM_BUFF_SHIELD, enItemType.KINGDOM_RESEARCH_SPEED,
                enItemType.KINGDOM_EXP_UP,
                enItemType.KINGDOM_HUNT_DMG, enItemType.KINGDOM_FOOD_PRODUCTION, enItemType.KINGDOM_TIMBER_PRODUCTION,
                enItemType.KINGDOM_STONE_PRODUCTION, enItemType.KINGDOM_ORE_PRODUCTION, enItemType.KINGDOM_GOLD_PRODUCTION,
                enItemType.WEIGHT_UP, enItemType.KINGDOM_RES_CARRY, enItemType.KINGDOM_ANTI_SCOUT, enItemType.KINGDOM_FALSE_INFO,
                enItemType.KINGDOM_ARMY_ATK, enItemType.KINGDOM_ARMY_DEF, enItemType.KINGDOM_ARMY_SIZE]),
        (static (_, use) => UIUseItems.ShowUI(use.Id, use.Count, 1, true, null),
            [enItemType.MILITARY_BOX, enItemType.LORE_EQ_BOX, enItemType.HERO_UP_STONE_BOX]),
        (static (_, use) => UIUseItems.ShowUI(use.Id, use.Count, use.Need, true, use.Then), [enItemType.HOLY_WATER]),
        (static (_, use) => UIOptionalBoxItem.ShowUI(use.Id, use.Count, use.Wanted, use.Need, use.Then), [enItemType.OPTIONAL_BOX]),
        (static (bag, use) => bag.UseStone(use.Id), [enItemType.STONE1, enItemType.STONE2]),
        (static (bag, use) => bag.UseEnergy(use), [enItemType.ENERGY_ADD]),
        (static (bag, use) => bag.UseLordExp(use), [enItemType.LORD_EXP]),
        (static (bag, use) => bag.UseHeadFrame(use), [enItemType.LORD_HEAD_FRAME]),
        (static (bag, use) => bag.UseSkin(use), [enItemType.CastleSkin, enItemType.MarchSkin, enItemType.SignSkin]),
        (static (_, use) => UIDarknessActivity.Lure(use.Id), [enItemType.LURE_DRUG]),
        (static (bag, _) => bag.OpenMagicDoor(), [enItemType.Magic_Crystal]),
        (static (_, use) => UIAddHeroListExp.Show(use.Item), [enItemType.HERO_EXP]),
        (static (_, use) => UIResetLordGenius.Show(use.Id, use.Id, null, 1), [enItemType.KINGDOM_RANDOM_CITY]),
        (static (_, use) => UIStrongestUnionChangeName.Show("changeName", use.Id), [enItemType.RENAME_CARD]),
        (static (_, use) => UIStrongestUnionChangeName.Show("changeNickName", use.Id), [enItemType.RENICKNAME_CARD]),
        (static (_, _) => UIDarknessActivity.Show(), [enItemType.LURE_DRUG_STUFF]),
        (static (_, _) => UIAllHeroList.Show(""), [enItemType.HEROS1, enItemType.HEROS2]),
        (static (_, use) => UIHeroSkin.ShowBySkinId(use.Id), [enItemType.HeroSkin, enItemType.HeroSkinFrag]),
        (static (_, use) => UIGoldenEggBackpack.Show(use.Id), [enItemType.GOLDEN_EGG]));

    /// <summary>What a row's "use_screen" names.</summary>
    static readonly Dictionary<string, Action> s_screens = new()
    {
        ["UIBuildHireTip"] = UIBuildHireTip.Show,
        ["UIDiamondFactory"] = UIDiamondFactory.Show,
        ["UILordTech"] = static () => UILordTech.Show(),
        ["UIUseStamina"] = UIUseStamina.Show,
    };

    /// <summary>Uses an owned item. Speed-ups and some others have no use of their own.</summary>
    /// <param name="needNum">How much the caller needs of what the item brings.</param>
    /// <param name="cb">Not all ways have something to tell.</param>
    /// <param name="needItemId">What the caller hopes to find in a box that lets one choose.</param>
    public void bagUseItem(string item_id, int needNum = 0, XCallbackFunc? cb = null, string needItemId = "") =>
        bagUseItem(GetItemFormBag(item_id, true), needNum, cb, needItemId);

    /// <inheritdoc cref="bagUseItem(string, int, XCallbackFunc?, string)"/>
    public void bagUseItem(JsonTree? itemData, int needNum = 0, XCallbackFunc? cb = null, string needItemId = "")
    {
        if (itemData?.GetString("use_screen") is { Length: > 0 } screen)
            s_screens[screen]();
        else if (itemData is not null && s_uses.TryGetValue((enItemType)itemData.GetInt("type"), out var way))
            way(this, new(itemData, itemData.GetString("id"), itemData.GetInt("count"), needNum, cb, needItemId));
    }

    /// <summary>Opens as many hero stones as it takes to wake a hero.</summary>
    public void UseStone(string item_id)
    {
        var count = GetItemCfg(item_id)?.GetInt("use_num") ?? 1;
        Ask("ItemAction.openbag", JsonTree.Create("item_id", item_id, "item_num", count), info =>
        {
            RemoveItemData(item_id, count);
            if (info.GetSubJsonTree("reward_list") is { Count: > 0 } rewards)
                UITaskReward.ShowGetRewardsFlowToTopLeft(rewards);
        });
    }

    /// <summary>Uses draughts of energy. More than a lord can hold is lost, so he is asked first.</summary>
    public void EnergyLimitTip(string itemId, int addEnergy, int selectNum, XCallbackFunc? cb)
    {
        if (Lord.energy >= Lord.UseItemEnergy)
            UIMgr.instance.ShowMessage("msg_unable_transmute");
        else if (Lord.energy + addEnergy * selectNum > Lord.UseItemEnergy)
            UIMgr.instance.ShowOKCancelMessageBox("EN_max_tips", () => UseItems(itemId, selectNum, cb));
        else
            UseItems(itemId, selectNum, cb);
    }

    static Dictionary<enItemType, Action<ZemItemController, Use>> Ways(params (Action<ZemItemController, Use> Way,
        enItemType[] Kinds)[] ways)
    {
        var all = new Dictionary<enItemType, Action<ZemItemController, Use>>();
        foreach (var (way, kinds) in ways)
            foreach (var kind in kinds)
                all.Add(kind, way);
        return all;
    }

    /// <summary>One is used at once; of several the player says how many.</summary>
    void UseSome(Use use)
    {
        if (use.Count < 2)
            UseItems(use.Id, 1, use.Then);
        else
            UIUseItems.ShowUI(use.Id, use.Count, 0, true, use.Then);
    }

    static void ChooseNumber(Use use, Action<int> then)
    {
        if (use.Count == 1)
            then(1);
        else if (use.Count > 1)
            UIUseItems.ShowUI(use.Id, use.Count, 0, false, chosen => then(chosen.GetInt("useNum")));
    }

    void UseEnergy(Use use)
    {
        var (owned, each) = (GetItemCount(use.Id), Math.Max(1, use.Item.GetInt("effect.en")));
        var missing = Math.Max(0, use.Need - Lord.energy);
        if (owned == 1)
            EnergyLimitTip(use.Id, each, 1, use.Then);
        else
            UIUseItems.ShowUI(use.Id, owned, (missing + each - 1) / each, false,
                chosen => EnergyLimitTip(use.Id, each, chosen.GetInt("useNum"), use.Then));
    }

    void UseLordExp(Use use)
    {
        if (Lord.lordLv >= Lord.maxLv)
            UIMgr.instance.ShowMessage("hero_tips3");
        else
            UIUseItems.ShowUI(use.Id, use.Count, 0, true, null);
    }

    /// <summary>A frame that the lord has for a time gets more of it.</summary>
    void UseHeadFrame(Use use)
    {
        if (use.Count < 1)
            return;
        GetLordHeadId(use.Id, out var frame);
        if (use.Item.GetInt("time_limit") != 0 && HeadFrame.Of(frame) is { IsOwn: true, IsForGood: false })
            UIMgr.instance.ShowOKCancelMessageBox("change_headBox_tips", () => UseItems(use.Id, 1, use.Then));
        else
            UseItems(use.Id, 1, use.Then);
    }

    /// <summary>Skins are put on; pieces of them lead to what they can become.</summary>
    void UseSkin(Use use)
    {
        var type = (enItemType)use.Item.GetInt("type");
        if (!IsOpen(MarchSkinController.GetUnlockKey(type)))
            return;
        if (SkinRow(type, use.Id) is { Count: > 0 } skin)
            UseSkinItem(type, use.Id, use.Count, skin.GetString("cate_id"), true, null);
        else if (use.Id.Split('_') is [_, var piece])
            UIMarchFragment.Show(type, piece);
    }

    /// <summary>Puts on a skin whose items are in the bag; of several the player chooses one.</summary>
    /// <param name="count">How many items there are.</param>
    /// <param name="showMsgBox">Asks him first, as he may wear another one.</param>
    /// <param name="cancelMapCb">Told when he then lets the map show what he wears.</param>
    public void UseSkinItem(enItemType type, string itemId, int count, string cate_id, bool showMsgBox, Action? cancelMapCb)
    {
        if (count == 1)
            UseMarchSkinItemBox(type, itemId, null, showMsgBox, cancelMapCb);
        else if (count > 1)
            UIUseAllItems.Show(type, cate_id, null);
    }

    /// <summary>Puts on the skin of one item.</summary>
    public void UseMarchSkinItemBox(enItemType type, string itemId, Action? cb, bool showMsgBox, Action? cancelMapCb)
    {
        if (showMsgBox && !Skins.ActivatedPerpetualSkin(type, itemId))
            MarchSkinController.AskFirst("Marsch_effektedesc1", Use);
        else
            Use();

        void Use() => Skins.UseMarchSkin(type, itemId, _ =>
        {
            UIMgr.instance.OnEvent("MarchSkinUI", nameof(UIMarchSkin.RefreshUI));
            cb?.Invoke();
        }, cancelMapCb);
    }

    void OpenMagicDoor()
    {
        if (IsOpen("MAGIC_GATE"))
            UIMagicDoor.Show();
    }

    /// <summary>What was used shows in no list here.</summary>
    static void TellSuccess(JsonTree reply) => UIMgr.instance.ShowMessage("event_item_success");

    /// <summary>Tells the player what a closed feature waits for.</summary>
    bool IsOpen(string feature)
    {
        var isOpen = Features.CheckFeatureIsUnlock(feature);
        if (!isOpen)
            Features.ShowUnlockTip(feature, true);
        return isOpen;
    }
}
