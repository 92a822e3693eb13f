namespace Crownmere;

/// <summary>
/// The magic door: a hero who sits in one of its slots has the level of the lord's best ones. The server says who they are, and how long a
/// slot rests after its hero has left.
/// </summary>
public sealed class MagicDoorController : XActorBehaviour
{
    public const string LAN_ID = nameof(LAN_ID);
    public const string S_LAN_TYPE_NO_HERO = nameof(S_LAN_TYPE_NO_HERO);
    public const string S_LAN_TYPE_UNLOCK = nameof(S_LAN_TYPE_UNLOCK);
    public const string S_LAN_TYPE_LOCK = nameof(S_LAN_TYPE_LOCK);
    public const string S_LAN_TYPE_COUNTDOWN = nameof(S_LAN_TYPE_COUNTDOWN);
    public const string S_LAN_TYPE_HAVE_HERO = nameof(S_LAN_TYPE_HAVE_HERO);

    const string View = "hero_slot_view", Slots = View + ".hero_slot_list", Best = View + ".hero_strong_list";
    const string Rune = "RUNE", Diamonds = "D";
    const int HeroMoved = 0, SlotChanged = 1;

    /// <summary>How many slots there are.</summary>
    public static int maxLanCount => ConfigManager.GetConfig("vacancy")?.Count ?? 0;

    /// <summary>How many of them are open, from the first on.</summary>
    public int GetUnlockLanCount() => Player.GetInt(View + ".hero_slot_num");

    public void SetUnlockLanCount(int value) => Player.SetInt(View + ".hero_slot_num", value, true);

    /// <summary>The strongest heroes, by their ids.</summary>
    public JsonTree? GetStrongeHero() => Player.GetSubJsonTree(Best); // sic

    public void SetStrongeHero(JsonTree? jt) => Player.SetSubJsonTree(Best, jt ?? new(), true);

    public bool CheckHeroIsStronge(string heroId) => GetStrongeHero()?.ContainsKey(heroId) == true;

    public JsonTree GetLanInfoList() => Player.GetSubJsonTree(Slots) ?? new();

    public int GetHeroInLanNums() => GetLanInfoList().Values.OfType<JsonTree>().Count(static slot => slot.GetString("id") != "");

    /// <summary>The slot that a hero sits in; 0 for none.</summary>
    public int CheckHeroIsInLan(string heroId)
    {
        foreach (var (slot, record) in GetLanInfoList())
            if (heroId != "" && record is JsonTree entry && entry.GetString("id") == heroId)
                return int.Parse(slot);
        return 0;
    }

    /// <summary>What it costs to open a slot, in runes ("RUNE") or diamonds ("D").</summary>
    public static int GetUnlockLanNeedNums(string lanId, string itemId) =>
        itemId is Rune or Diamonds ? ConfigManager.GetRow("vacancy", lanId).GetInt("item." + itemId) : 0;

    /// <summary>A slot as it is shown: its record, its number (<see cref="LAN_ID"/>) and in "type" what can be done with it.</summary>
    public JsonTree GetLanInfoById(string id)
    {
        var slot = new JsonTree();
        var record = GetLanInfoList().GetSubJsonTree(id);
        var place = int.Parse(id) - GetUnlockLanCount();
        foreach (var key in record?.GetKeys() ?? [])
            slot[key] = record![key];
        slot[LAN_ID] = id;
        slot["type"] = place switch
        {
            _ when record?.GetInt64("time") > Now => S_LAN_TYPE_COUNTDOWN,
            <= 0 => slot.GetString("id") == "" ? S_LAN_TYPE_NO_HERO : S_LAN_TYPE_HAVE_HERO,
            1 => S_LAN_TYPE_UNLOCK,
            _ => S_LAN_TYPE_LOCK,
        };
        return slot;
    }

    public void ReqViewData(UIEventCallback? cb) => Ask("HeroAction.heroSlotView", new(), reply =>
    {
        if (!reply.ContainsKey(View))
            return;
        UpdateHeroData(reply);
        cb?.Invoke(reply);
    });

    /// <summary>Opens the next slot, when the player agrees to the price.</summary>
    /// <param name="itemId">"RUNE" or "D".</param>
    public void UnlockLan(string itemId)
    {
        var next = GetUnlockLanCount() + 1;
        if (next > maxLanCount)
            return;
        var price = GetUnlockLanNeedNums($"{next}", itemId);
        Shop.Confirm([(itemId, price)], itemId == Diamonds ? "msg_magicGate_tips_7" : "msg_magicGate_tips_3", "", () =>
        {
            if ((itemId == Diamonds ? Lord.diamond : Bag.GetItemCount(itemId)) >= price)
                UnlockHeroSlot(itemId);
            else
                UIMgr.instance.ShowMessage("no_enough_item");
        });
    }

    public void UnlockHeroSlot(string itemId) => Ask("HeroAction.unlockHeroSlot", JsonTree.Create("item_id", itemId), _ =>
    {
        SetUnlockLanCount(GetUnlockLanCount() + 1);
        Tell(SlotChanged);
    });

    /// <summary>Seats a hero in a slot, which lends him a higher level.</summary>
    public void HeroUpToLan(string slot_id, string heroId) =>
        Ask("HeroAction.setHeroSlot", JsonTree.Create("hero_id", heroId, "slot_id", slot_id), reply =>
        {
            var (own, lent) = (reply.GetInt("old_lv"), reply.GetInt("lv"));
            Player.SetSubJsonTree($"{Slots}.{slot_id}", JsonTree.Create("id", heroId, "lv", lent, "old_lv", own), false);
            OnMoved(heroId, lent, own, reply);
            UIMgr.instance.CloseUI("HeroSelectUI");
        });

    /// <summary>Takes a hero out of his slot, back to his own level.</summary>
    public void HeroDownFromLan(string slot_id, string heroId) =>
        Ask("HeroAction.unHeroSlot", JsonTree.Create("slot_id", slot_id), reply =>
        {
            Player.SetSubJsonTree($"{Slots}.{slot_id}", JsonTree.Create("time", reply.GetInt64("time")), false);
            OnMoved(heroId, reply.GetInt("old_lv"), null, reply);
        });

    /// <summary>Ends a slot's rest.</summary>
    public void CleanHeroSlotTime(string slot_id) => Ask("HeroAction.cleanHeroSlotTime", JsonTree.Create("slot_id", slot_id), _ =>
    {
        GetLanInfoList().GetSubJsonTree(slot_id)?.Remove("time");
        Tell(SlotChanged);
    });

    /// <summary>Takes over what the server says of the door, and the levels that it lends.</summary>
    public void UpdateHeroData(JsonTree? resData)
    {
        if (resData is null)
            return;
        Player.UpdatePropertySet(resData);
        foreach (var slot in GetLanInfoList().Values.OfType<JsonTree>())
            if (Heroes.GetHeroServerDataByID(slot.GetString("id")) is { } hero)
                (hero["lv"], hero["old_lv"]) = (slot.GetInt("lv"), slot.GetInt("old_lv"));
    }

    void OnMoved(string heroId, int level, int? ownLevel, JsonTree reply)
    {
        SetStrongeHero(reply.GetSubJsonTree("hero_strong_list"));
        if (Heroes.GetHeroServerDataByID(heroId) is { } hero)
        {
            hero["lv"] = level;
            if (ownLevel is { } own)
                hero["old_lv"] = own;
            else
            {
                hero.Remove("old_lv");
                SkillController.ForgetSkills(hero);
            }
            Guide.SetHandleState($"hero.{heroId}.up_lv", Heroes.HeroCanUpLV(hero, false));
        }
        UIMgr.instance.CloseUI("HeroUpgradeInMagicDoorUI");
        Tell(HeroMoved);
    }

    void Tell(int type) => gameObject.FireEvent(CommonEventName.Refersh_Magic_UI, JsonTree.Create("type", type));
}

public static partial class Game
{
    public static MagicDoorController MagicDoor => GlobalManager.main_actor.GetComponent<MagicDoorController>()!;
}
