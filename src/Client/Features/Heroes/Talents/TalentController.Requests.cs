namespace Crownmere;

/// <remarks>What the player does with talents.</remarks>
public abstract partial class TalentController
{
    protected abstract TalentRequests Requests { get; }

    /// <summary>The flag that lets the player study without being asked.</summary>
    protected abstract string SilentFlag { get; }

    /// <summary>What the texts that name a price begin with.</summary>
    protected abstract string PriceTexts { get; }

    public void UnlockHeroTalentSlot(string hero_id, int line_id, UIEventCallback? cb) =>
        Send(Requests.Unlock, hero_id, JsonTree.Create("line_id", line_id), cb);

    /// <summary>
    /// What studies cost: their own stones first, and talent stones for what is missing. With "msg" there is too little of both.
    /// </summary>
    /// <param name="type">1 for one study, 2 for ten.</param>
    public JsonTree ComprehendNeedItems(string hero_id, string line_id, int type)
    {
        var need = type == HeroGrowth.Once ? ComprehendOneTimeNeedStoneNums(hero_id, line_id)
            : ComprehendTenTimesNeedStoneNums(hero_id, line_id);
        var (stone, own) = (StoneOf(hero_id), GetHeroStoneNums(hero_id));
        if (own >= need)
            return JsonTree.Create(stone, need);
        var items = JsonTree.Create(stone, own, Stone, need - own);
        if (Bag.GetItemCount(Stone) < need - own)
            items["msg"] = "no_enough_item";
        return items;
    }

    public string ComprehendTip(string hero_id, JsonTree tip)
    {
        var (own, others) = (tip.GetInt(StoneOf(hero_id)), tip.GetInt(Stone));
        return tip.GetString("msg") is { Length: > 0 } obstacle ? Localization.Get(obstacle)
            : own > 0 && others == 0 ? Localization.Get(PriceTexts + "1", own)
            : own == 0 && others > 0 ? Localization.Get(PriceTexts + "2", others)
            : Localization.Get(PriceTexts + "3", own, others);
    }

    /// <summary>Studies a talent, when the player agrees to the price. He can say that he needn't be asked again today.</summary>
    public void ComprehendTalent(string hero_id, string line_id, int type, UIEventCallback? cb)
    {
        var items = ComprehendNeedItems(hero_id, line_id, type);
        if (items.ContainsKey("msg"))
            UIMgr.instance.ShowMessage(items.GetString("msg"));
        else
            Agreement.To(items.GetKeys().Select(stone => (stone, items.GetInt64(stone))), () =>
                UIMgr.instance.AskDaily(SilentFlag, ComprehendTip(hero_id, items), Study));

        void Study() => Send(Requests.Study, hero_id, JsonTree.Create("line_id", line_id, "type", type), reply =>
        {
            TalentStudy.Show(this, type == HeroGrowth.Once, hero_id, line_id, reply.GetFloatList("add_values"));
            cb?.Invoke(reply);
        });
    }

    /// <summary>Looks for another talent. The old one stays until the player takes what was found.</summary>
    public void RefreshSlotTalent(string hero_id, string line_id, string talentId, float oldValue, UIEventCallback? cb) =>
        Send(Requests.Refresh, hero_id, JsonTree.Create("line_id", line_id), reply =>
        {
            Player.SetString($"{AllFound}.{hero_id}.{line_id}", reply.GetString("talent_id"), false);
            TalentFound.Show(this, hero_id, line_id, talentId, reply.GetString("talent_id"), oldValue, reply.GetFloat("talent_values"));
            Player.SetInt($"{Roster}.{hero_id}.talent_refresh.{line_id}", reply.GetInt("line_refresh_num"), false);
            Player.SetInt(AllRefreshes, reply.GetInt("total_refresh_num"), true);
            cb?.Invoke(reply);
            Tell();
        });

    /// <summary>Shows what was found for somebody when the player left before he had decided.</summary>
    public void OfferFound(string hero_id)
    {
        // The player may have chosen the same for another place since.
        var own = SlotsOf(hero_id).Select(slot => HeroTalentIdBySlot(hero_id, slot)).ToList();
        if (SlotsOf(hero_id).FirstOrDefault(slot => Found(slot) is not "" and var found && !own.Contains(found)
            && IsUnlockHeroTalentSlot(hero_id, slot)) is not { } open)
            return;
        var value = HeroTalentBuffValueBySlot(hero_id, open);
        TalentFound.Show(this, hero_id, open, HeroTalentIdBySlot(hero_id, open), Found(open), value, value);

        string Found(string slot) => Player.GetString($"{AllFound}.{hero_id}.{slot}");
    }

    /// <summary>Takes a talent from the list.</summary>
    public void SelectSlotTalent(string hero_id, string line_id, string selectId, UIEventCallback? cb) =>
        Send(Requests.Select, hero_id, JsonTree.Create("line_id", line_id, "select_id", selectId), reply =>
        {
            ForgetFound(hero_id, line_id);
            cb?.Invoke(reply);
            UIMgr.instance.CloseUI(Screens.Found);
        });

    /// <summary>Takes the talent that was found, or keeps the one that is there.</summary>
    public void ReplaceSlotTalent(string hero_id, string line_id, string newTalentId, UIEventCallback? cb) =>
        Send(Requests.Replace, hero_id, JsonTree.Create("line_id", line_id, "talent_id", newTalentId), reply =>
        {
            ForgetFound(hero_id, line_id);
            cb?.Invoke(reply);
        });

    /// <summary>Lets two of them exchange all their talents.</summary>
    public void ExchangeTalent(string heroIdFrom, string heroIdTo, UIEventCallback? cb) =>
        Send(Requests.Exchange, heroIdFrom, JsonTree.Create("target_id", heroIdTo), reply =>
        {
            if (reply.GetSubJsonTree("target_talent_data") is { } talents)
                SetHeroTalentData(heroIdTo, talents);
            ResetTalentRefershTimes(heroIdFrom);
            ResetTalentRefershTimes(heroIdTo);
            var (mine, theirs) = (Player.GetTree($"{AllFound}.{heroIdFrom}").Clone(), Player.GetTree($"{AllFound}.{heroIdTo}").Clone());
            Player.SetSubJsonTree($"{AllFound}.{heroIdFrom}", theirs, false);
            Player.SetSubJsonTree($"{AllFound}.{heroIdTo}", mine, false);
            UIMgr.instance.ShowMessage("word_suOperation");
            cb?.Invoke(reply);
        });

    void ForgetFound(string hero_id, string line_id) => Player.SetString($"{AllFound}.{hero_id}.{line_id}", "", false);

    /// <summary>Most replies bring the talents as they are then.</summary>
    void Send(string action, string id, JsonTree request, UIEventCallback? then)
    {
        var whole = JsonTree.Create(Requests.Id, id);
        whole.Merge(request);
        Ask(action, whole, reply =>
        {
            if (reply.GetSubJsonTree("talent_data") is { } talents)
                SetHeroTalentData(id, talents);
            then?.Invoke(reply);
        });
    }
}

/// <summary>The names of the screens on which a talent is chosen, studied or found.</summary>
public sealed record TalentScreens(string Choice, string OneStudy, string TenStudies, string Found);

/// <summary>The server's actions, and what they call the one whose talents it is about.</summary>
public sealed record TalentRequests(
    string Id, string Unlock, string Study, string Refresh, string Select, string Replace, string Exchange);
