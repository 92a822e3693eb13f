/*
 * Turns the item entries of a reply into changes of the player's data. Each entry is either a
 * resource or an item, and its new count goes into the caller's change tree under a property path,
 * without being applied here. Skins, heroes, hallows and task progress take effect at once
 * instead. The tree must be filled before it is applied, since old counts are still read from
 * Player to see what is new.
 */
namespace Crownmere;

/// <remarks>What a reply says about items: each entry names an item and its new count.</remarks>
public sealed partial class ZemPropController
{
    const int AvatarFrame = 210;
    const int AvatarPack = 99;
    const int HeroSkin = 700;
    const int ThemeItem = 63;
    const int Hallow = 216;

    /// <summary>Adds the changes of a list of items.</summary>
    /// <param name="syncItem">The list.</param>
    /// <param name="jt">The changes.</param>
    /// <param name="typeList">Gets the types of items whose count changes.</param>
    public void FillSyncItemsUpdatePropertySet(List<JsonTree> syncItem, JsonTree jt, ref List<int>? typeList)
    {
        // A set names each type once per call, however many entries share it; with no changed
        // count the caller's list stays as it was, even null.
        var types = new HashSet<int>();
        foreach (var entry in syncItem)
        {
            var id = entry.GetString("itemId");
            if (PurseRules.Holds(id))
                TakeResource(entry, id, jt);
            else if (TakeItem(entry, id, jt) is { } type)
                types.Add(type);
        }
        if (types.Count > 0)
            (typeList ??= []).AddRange(types);
    }

    /// <summary>
    /// The entry's num is the new balance and replaces the old one, while diff is only the step,
    /// counted towards collection tasks when tp is 1.
    /// </summary>
    void TakeResource(JsonTree entry, string id, JsonTree changes)
    {
        changes["user_info.score." + id] = entry.GetInt64("num");
        if (entry.GetInt("tp") == 1)
            Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.Collection_Res, id, entry.GetInt("diff"));
    }

    /// <summary>Gives the item's type when its count changes.</summary>
    int? TakeItem(JsonTree entry, string id, JsonTree changes)
    {
        // An item without a row is logged and goes on as type 0, so its count still reaches the
        // bag.
        var row = ConfigManager.GetConfig("item", id);
        if (row is null)
            GlobalManager.LogError("item.json has no itemId :" + id);
        var type = row?.GetInt("type") ?? 0;
        // Such a frame without a time limit is kept as an avatar box, not as a bag item, so it
        // leaves before any count is written.
        if (type == AvatarFrame && row!.GetInt("pack") == AvatarPack && row.GetInt("time_limit") == 0)
        {
            TakeAvatarFrame(id, changes);
            return null;
        }
        if (type == ThemeItem)
        {
            const string Count = "themeActivity.theme_item_num";
            // Several entries in one list add up: with 10 held, diffs of 3 and 4 give 13, then 17.
            // Reading Player each time would lose the 3.
            changes[Count] = entry.GetInt64("diff") + (changes[Count] as long? ?? Player.GetInt64(Count));
        }
        else if (type == HeroSkin && entry.GetInt64("useTime") > 0)
            TakeHeroSkin(id);
        var num = entry.GetInt64("num");
        if (type == Hallow)
            TakeHallow(id, num > 0, entry.GetInt("useTime"));
        // Stays false for equipment, which is stored by its own unid, so its type is not reported.
        var isNews = false;
        if (entry.GetSubJsonTree("heroEq") is { } equipment)
            changes["bagView.hero_equip_new." + equipment.GetString("unid")] =
                num == 0 ? null : new JsonTree { ["id"] = id, ["exp"] = equipment.GetInt("exp"), ["num"] = num };
        else
        {
            changes["bagView.item_list." + id] = num == 0 ? null : num;
            isNews = num != Player.GetInt64("bagView.item_list." + id);
        }
        if (entry.GetSubJsonTree("newHeroInfo") is { } hero)
            TakeHero(hero, changes);
        return isNews ? type : null;
    }

    /// <summary>
    /// Only the first row for this item counts. A state of 0 or 1 becomes 4, and a higher one is
    /// left alone.
    /// </summary>
    void TakeAvatarFrame(string id, JsonTree changes)
    {
        const int Owned = 4;
        foreach (var (key, value) in ConfigManager.GetTable("lord_head"))
        {
            if (value is not JsonTree frame || frame.GetString("item") != id)
                continue;
            if (Player.GetInt("avatarView.avatar_box_list." + key) <= 1)
                changes["avatarView.avatar_box_list." + key] = Owned;
            return;
        }
    }

    /// <summary>Marks the skin as owned when the player has the hero whom it fits.</summary>
    void TakeHeroSkin(string id)
    {
        foreach (var (hero, value) in ConfigManager.GetTable("hero_skin"))
        {
            if ((value as JsonTree)?.GetSubJsonTree(id) is not { } skin)
                continue;
            var skins = $"heroView.had.{hero}.skin_list";
            var kind = $"{skins}.{skin.GetString("cate_id")}";
            // A missing skin_list means the hero is not there, and then nothing is stored.
            if (Player.GetSubJsonTree(skins) is not null && Player.GetInt(kind) < 1)
                Player.SetInt(kind, 1, true);
            return;
        }
    }

    /// <summary>
    /// The next use time is set even when the hallow is being removed.
    /// </summary>
    void TakeHallow(string id, bool owned, int useTime)
    {
        var hallows = gameObject.GetHallowrController();
        hallows.SetHallowNextUseTime(id, useTime);
        if (owned)
            hallows.addHallowData(id);
        else
            hallows.removeHallowData(id);
    }

    /// <summary>
    /// Stores the hero in Player directly and queues its page, while the sword total waits in the
    /// changes.
    /// </summary>
    void TakeHero(JsonTree hero, JsonTree changes)
    {
        if (!changes.ContainsKey("lord.sword"))
            changes["lord.sword"] = Player.GetInt64("lord.sword") + hero.GetInt64("sword");
        var id = hero.GetString("id");
        Player.SetSubJsonTree("heroView.had." + id, hero, true);
        Guide?.SetHandleState($"hero.{id}.activate", false);
        UIShowLotteryHero.ShowInQueue(JsonTree.Create("hero_idu", id), false, null, false);
    }
}
