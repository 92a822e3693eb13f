/*
 * Takes in items that the server sends unasked, tells screens which kinds are concerned, and keeps
 * the red dots current. The sync handlers hand their data to the prop controller, and a paid
 * delivery also announces heroes and may show its gains. WatchRedPoints ties the dots to the bag,
 * the lottery and the lord's level; UpdateRedPoints then works them all out anew from the player's
 * data, whichever of these changed.
 */
namespace Crownmere;

/// <remarks>Items that come by themselves, and the red dots that tell of items to use.</remarks>
public sealed partial class ZemItemController
{
    const string Special = "MORE.bagView.special.";

    /// <summary>Whether books wait for a lord who can still rise.</summary>
    internal bool HasBooksForLord => Lord.lordLv < Lord.maxLv && GetBagItemsByType(enItemType.LORD_EXP).Count > 0;

    /// <summary>Tells the screens which kinds of items a new bag has changed.</summary>
    public void FireItemListEvent(JsonTree? old_item_list, JsonTree? item_list)
    {
        var (old, now) = (old_item_list ?? JsonTree.Empty, item_list ?? JsonTree.Empty);
        // The comparison finds items that shrank or vanished; ids in the new list count whatever
        // their amount. From {A:2, B:1} to {A:2}, B comes in as 1 against 0, and A through the new
        // list. Ids without a row or type drop out.
        var types = old.GetKeys().Where(id => old.GetInt64(id) != now.GetInt64(id)).Concat(now.GetKeys())
            .Select(static id => GetItemCfg(id)?.GetInt("type") ?? 0).Where(static type => type != 0).Distinct().ToList();
        if (types.Count > 0)
            PlayerEvents.FireEvent(CommonEventName.Item_List_Type, JsonTree.Create("type_list", types));
    }

    void OnItemDataSync(XEvent e) => gameObject.GetZemPropController().UpdatePropertySet(e.ps, "1083");

    /// <summary>What the player paid for has arrived.</summary>
    void OnSyncPayItemDataSync(XEvent e)
    {
        var info = e.ps.GetTree("data.info");
        ShowHeroMessage(info.GetSubJsonTreeList("resItem"));
        ShowHeroMessage(info.GetSubJsonTreeList("syncItem"));
        gameObject.GetZemPropController().UpdatePropertySet(info, "1116");
        // Only the display is skipped here; the goods have been handed over above.
        if (!ZemShopController.NeedPopupReward)
            return;
        List<JsonTree> gains = [.. info.GetSubJsonTreeList("syncItem")];
        // Diamonds come as a plain number, so they get an entry shaped like the synced items to be
        // shown along with them.
        if (info.GetInt("diamond") is > 0 and var diamonds)
            gains.Add(JsonTree.Create("itemId", "D", "diff", diamonds));
        UITaskReward.ShowGetRewardsFlowToTopLeft(gains, ConfigManager.GetRow("payment_pc_h5", info.GetString("id")).GetInt("score"));
    }

    static void ShowHeroMessage(List<JsonTree> syncItem)
    {
        // Entries that brought no new hero yield null here, and OfType drops them.
        foreach (var hero in syncItem.Select(static entry => entry.GetSubJsonTree("newHeroInfo")).OfType<JsonTree>())
        {
            var row = ConfigManager.GetRow("hero", hero.GetString("id"));
            var quality = hero.GetInt("quality", 1);
            // The path runs grade, quality, star: grade 3, quality 2 and star 0 read
            // "3.2.0.stone_num".
            var stones = ConfigManager.GetConfig("hero_star")
                ?.GetString($"{row.GetString("grade")}.{quality}.{hero.GetInt("star")}.stone_num");
            UIMgr.instance.ShowMessage(Localization.Get("system_notice73", Localization.Get(row.GetString("name")),
                Localization.Get($"hero_quality_{quality}"), stones));
        }
    }

    void WatchRedPoints()
    {
        Player.SetPropertyChangeEventListener(Bag, this, UpdateRedPoints);
        Player.SetPropertyChangeEventListener("lottery", this, UpdateRedPoints);
        Player.SetPropertyChangeEventListener("lord.lv", this, UpdateRedPoints);
        // Listeners wait for a change, so this first run gives the dots their starting state.
        NextFrame(UpdateRedPoints);
    }

    void UpdateRedPoints(XEvent e)
    {
        SetDot("publotter.advance.one", Player.GetInt("lottery.free_one") > 0);
        SetDot("publotter.mythic.one", new MythicCallView(Player.GetSubJsonTree("lottery")).HasFreeDraw);
        SetDot("lord.change_name.CN1", GetItemCount("CN1") > 0);
        SetDot("lord.change_name.CN2", GetItemCount("CN2") > 0);
        // The dots above don't depend on the bag being unlocked; those below keep their last state
        // until it is.
        if (!Features.CheckFeatureIsUnlock("PACK"))
            return;
        SetDot("MORE.bagView.LORD_EXP", HasBooksForLord);
        foreach (var stone in (ReadOnlySpan<string>)["STONE1", "STONE2"])
            SetDot(Special + stone, GetItemCfg(stone) is { } item && item.GetInt("useable") != 0
                && GetItemCount(stone) >= item.GetInt("use_num"));
    }

    void SetDot(string node, bool on) => Guide.SetHandleState(node, on);
}
