namespace Crownmere;

/// <summary>
/// Draws lots in the tavern and books what they bring. What the server says about the tavern stands in the player's data, under "lottery".
/// </summary>
public sealed class ZemLotteryController : XActorBehaviour
{
    const string Free = "lottery.free_normal", FreeTop = "lottery.free_top", Call = "lottery.mythic_call",
        FreeMark = "maincity.is_lottery_free";
    const float NewsDelay = 0.5f;

    /// <summary>How often the server was asked for the tavern's state.</summary>
    int openI;

    public override void OnStart() => ViewLottery(null);

    public void ViewLottery(UIEventCallback? cb) => Ask("FeedAction.viewLottery", JsonTree.Create("openI", ++openI), reply =>
    {
        Player.UpdatePropertySet(new() { ["lottery"] = reply });
        CheckMythicHeroRedPoint();
        cb?.Invoke(reply);
    });

    /// <param name="type">A row of the table "f_hero_call".</param>
    public void Lottery(int type, UIEventCallback? cb) => Ask("FeedAction.lottery", JsonTree.Create("type", type, "openI", openI), reply =>
    {
        var (reward, changes) = (reply.GetSubJsonTree("reward"), new JsonTree());
        WeakGuideManager.lastLotteryType = type;
        if (reply.ContainsKey("next_free_time"))
        {
            TakeFreeDraws(type, reply, changes);
            Tasks.Count(TavernPurse.TakesLetters(type) ? Deed.LetterDraw : Deed.SealDraw, reward?.Count ?? 0);
        }
        changes[Call] = reply["mythic_call"];
        Player.UpdatePropertySet(changes);
        AddRewardData(reward);
        Tasks.Count(Deed.Draw, reward?.Count ?? 0);
        CheckMythicHeroRedPoint();
        cb?.Invoke(reply);
        foreach (var (stone, count) in reply.GetSubJsonTree("soulstone_list") ?? [])
            Bag.SetItemData(stone, Convert.ToInt32(count));
        if (reply.GetSubJsonTree("week") is { Count: > 0 } week)
            Player.UpdatePropertySet(new() { ["limit_call.score"] = week["score"], ["limit_call.id"] = week["id"] });
    });

    /// <summary>Chooses the hero whom the stars bring most often.</summary>
    public void SetMythicCallHero(string heroStoneId, UIEventCallback? cb) =>
        Ask("FeedAction.setMythicCallHero", JsonTree.Create("hero_id", heroStoneId), cb);

    /// <param name="index">The draws that the box takes.</param>
    public void GetMythicCallBox(string index, UIEventCallback? cb) =>
        Ask("FeedAction.getMythicCallBox", JsonTree.Create("index", index), reply =>
        {
            Player.UpdatePropertySet(new() { [Call] = reply["mythic_call"] });
            ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
            CheckMythicHeroRedPoint();
            cb?.Invoke(reply);
        });

    /// <summary>The next free draw is there.</summary>
    public void UpdataLotteryFreeState() // sic
    {
        Player.UpdatePropertySet(new() { [Free + ".time"] = 0 });
        gameObject.FireEvent("update_lottery");
    }

    /// <summary>Books drawn items and heroes. The server gives soul stones for a hero who is here already.</summary>
    public void AddRewardData(JsonTree? rewardCfg)
    {
        var items = new JsonTree();
        var heroes = Heroes.ownHero;
        var power = Player.GetInt64("lord.sword");
        foreach (var entry in rewardCfg?.Values.OfType<JsonTree>() ?? [])
        {
            var id = entry.GetString("id");
            if (entry.GetString("hero_idu") == "")
            {
                items[id] = items.GetInt(id) + entry.GetInt("num");
            }
            else if (!heroes.ContainsKey(id))
            {
                heroes[id] = HeroController.SetHeroJson(entry);
                power += entry.GetInt64("sword");
            }
        }
        if (power != Player.GetInt64("lord.sword"))
            Player.UpdatePropertySet(new() { ["lord.sword"] = power, ["heroView.had"] = heroes });
        Bag.AddItemData(items, false);
    }

    /// <summary>Whether a free draw waits. The guide has other plans with a newcomer.</summary>
    public bool hasFree() => !GuideManager.IsGuiding && (Player.GetBool(FreeMark) || IsReady(Free) || IsReady(FreeTop));

    /// <summary>Lights the red dots when a box of the mythic call can be opened.</summary>
    public void CheckMythicHeroRedPoint()
    {
        var call = new MythicCallView(Player.GetSubJsonTree("lottery"));
        call.GetBoxLimit(out var canOpen);
        foreach (var node in (ReadOnlySpan<string>)["activityCalendar.MYTHIC_CALL", "publotter.mythicHero"])
            Guide.SetHandleState(node, canOpen && call.CheckMythicHeroState(out _));
    }

    void TakeFreeDraws(int type, JsonTree reply, JsonTree changes)
    {
        var (next, isFriend) = (reply.GetInt("next_free_time"), TavernPurse.TakesLetters(type));
        var place = isFriend ? Free : FreeTop;
        changes[place + ".num"] = reply.GetInt("free_num");
        changes[place + ".time"] = next;
        changes[FreeMark] = false;
        if (isFriend)
            CallInTime(next, UpdataLotteryFreeState);
        CallLater(NewsDelay, () => gameObject.FireEvent("update_lottery"));
    }

    bool IsReady(string place) => Player.GetInt(place + ".num") > 0 && Player.GetInt(place + ".time") == 0;
}

public static partial class Game
{
    public static ZemLotteryController Tavern => GlobalManager.main_actor.GetComponent<ZemLotteryController>()!;
}
