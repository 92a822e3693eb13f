/*
 * Sends the player's talent actions to the server and passes the replies on to screens and
 * callbacks. Every action goes through Send, which stores the hero's returned talents before the
 * action's own handler runs. Studying first works out the price with ComprehendNeedItems and may
 * ask the player, while the other actions send their request at once.
 */
namespace Crownmere;

/// <remarks>What the player does with talents.</remarks>
public sealed partial class HeroTalentController
{
    /// <summary>
    /// Once is the request type of a single study; Shown is the least number of values that a
    /// result screen receives.
    /// </summary>
    const int Once = 1, Shown = 10;

    public void UnlockHeroTalentSlot(string hero_id, int line_id, UIEventCallback? cb) =>
        Send("unlockHeroTalent", JsonTree.Create("hero_id", hero_id, "line_id", line_id), cb);

    /// <summary>What studies cost: soul stones first, and talent stones for what is missing. With "msg" there is too little of both.</summary>
    /// <param name="type">1 for one study, 2 for ten.</param>
    public static JsonTree ComprehendNeedItems(string hero_id, string line_id, int type)
    {
        // Any type other than 1 is priced as ten studies.
        var need = type == Once ? ComprehendOneTimeNeedStoneNums(hero_id, line_id) : ComprehendTenTimesNeedStoneNums(hero_id, line_id);
        var (stone, own) = (StoneOf(hero_id), GetHeroStoneNums(hero_id));
        if (own >= need)
            return JsonTree.Create(stone, need);
        // With 3 soul stones and a need of 10, this gives 3 of them and 7 talent stones; fewer
        // than 7 in the bag adds "msg". With no soul stones their entry stays, at 0.
        var items = JsonTree.Create(stone, own, GIFT_STONE, need - own);
        if (Bag.GetItemCount(GIFT_STONE) < need - own)
            items["msg"] = "no_enough_item";
        return items;
    }

    public static string ComprehendTip(string hero_id, JsonTree tip)
    {
        // An obstacle is told first; otherwise the text depends on whether soul stones, talent
        // stones or both are used.
        var (own, others) = (tip.GetInt(StoneOf(hero_id)), tip.GetInt(GIFT_STONE));
        return tip.GetString("msg") is { Length: > 0 } obstacle ? Localization.Get(obstacle)
            : own > 0 && others == 0 ? Localization.Get("useStoneGetTa1", own)
            : own == 0 && others > 0 ? Localization.Get("useStoneGetTa2", others)
            : Localization.Get("useStoneGetTa3", own, others);
    }

    /// <summary>Studies a talent, when the player agrees to the price. He can say that he needn't be asked again today.</summary>
    public void ComprehendTalent(string hero_id, string line_id, int type, UIEventCallback? cb)
    {
        // The price is worked out again for each attempt, and a "msg" in it ends the attempt
        // before anything is sent.
        var items = ComprehendNeedItems(hero_id, line_id, type);
        if (items.ContainsKey("msg"))
            UIMgr.instance.ShowMessage(items.GetString("msg"));
        else if (PlayerPrefsManager.GetInt(FLAG_COMPREHEND_TALENT, 0) != 0)
            Study();
        else
            UIMgr.instance.ShowOKCancelMessageBox3(ComprehendTip(hero_id, items), answer =>
            {
                // The wish not to be asked is saved with a time limit; while it reads as other
                // than 0, studies start without the question.
                if (answer.GetBool("check_box"))
                    PlayerPrefsManager.SetInt(FLAG_COMPREHEND_TALENT, 1, ZemShopController.DIAMOND_NOT_TIP_TIME);
                Study();
            }, null, "word_prompt", false, ["word_ok", "word_cancel"], null, true, false, "prison_55");

        void Study() => Send("studyHeroTalent", JsonTree.Create("hero_id", hero_id, "line_id", line_id, "type", type), reply =>
        {
            var gains = reply.GetFloatList("add_values");
            // Fills up with zeros to ten values: a single result gets nine. Max keeps the count
            // from going negative, on which Repeat would throw.
            gains.AddRange(Enumerable.Repeat(0f, Math.Max(0, Shown - gains.Count)));
            if (type == Once)
                UIHeroTalentComprehend.Show(hero_id, line_id, gains);
            else
                UIHeroTalentAttr.Show(hero_id, line_id, gains);
            cb?.Invoke(reply);
        });
    }

    /// <summary>Looks for another talent. The old one stays until the player takes what was found.</summary>
    public void RefreshSlotTalent(string hero_id, string line_id, string talentId, float oldValue, UIEventCallback? cb) =>
        Send("refreshHeroTalent", JsonTree.Create("hero_id", hero_id, "line_id", line_id), reply =>
        {
            // The old and the new talent are shown side by side with their values, for the player
            // to choose.
            UIHeroTalentRefresh.Show(hero_id, line_id, talentId, reply.GetString("talent_id"), oldValue, reply.GetFloat("talent_values"));
            // The counts come from the reply and replace the stored ones, for this line of the
            // hero and for all refreshes together.
            Player.SetInt($"{Roster}.{hero_id}.talent_refresh.{line_id}", reply.GetInt("line_refresh_num"), false);
            Player.SetInt(AllRefreshes, reply.GetInt("total_refresh_num"), true);
            cb?.Invoke(reply);
            Tell();
        });

    /// <summary>Takes a talent from the list.</summary>
    public void SelectSlotTalent(string hero_id, string line_id, string selectId, UIEventCallback? cb) =>
        Send("selectTalent", JsonTree.Create("hero_id", hero_id, "line_id", line_id, "select_id", selectId), reply =>
        {
            // The callback runs while the refresh screen is still open.
            cb?.Invoke(reply);
            UIMgr.instance.CloseUI("HeroTalentRefreshUI");
        });

    /// <summary>Takes the talent that was found.</summary>
    public void ReplaceSlotTalent(string hero_id, string line_id, string newTalentId, UIEventCallback? cb) =>
        Send("replaceTalent", JsonTree.Create("hero_id", hero_id, "line_id", line_id, "talent_id", newTalentId), cb);

    /// <summary>Lets two heroes exchange all their talents.</summary>
    public void ExchangeTalent(string heroIdFrom, string heroIdTo, UIEventCallback? cb) =>
        Send("exchangeTalent", JsonTree.Create("hero_id", heroIdFrom, "target_id", heroIdTo), reply =>
        {
            // Send has already stored the talents of the first hero, whose id is the request's
            // "hero_id"; those of the other come under a key of their own and are stored here.
            if (reply.GetSubJsonTree("target_talent_data") is { } talents)
                SetHeroTalentData(heroIdTo, talents);
            ResetTalentRefershTimes(heroIdFrom);
            ResetTalentRefershTimes(heroIdTo);
            UIMgr.instance.ShowMessage("word_suOperation");
            cb?.Invoke(reply);
        });

    /// <summary>Most replies bring the hero's talents as they are then.</summary>
    static void Send(string action, JsonTree request, UIEventCallback? then) => Ask("HeroTalentAction." + action, request, reply =>
    {
        // Stored before the callback, so that a screen redrawn by it reads the new talents. A
        // reply without them leaves the stored ones alone.
        if (reply.GetSubJsonTree("talent_data") is { } talents)
            SetHeroTalentData(request.GetString("hero_id"), talents);
        then?.Invoke(reply);
    });
}
