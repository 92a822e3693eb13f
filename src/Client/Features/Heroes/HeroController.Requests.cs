namespace Crownmere;

/// <remarks>
/// What the player asks of the server for his heroes. After a refusal nothing changes, and only who asks for that hears of it.
/// </remarks>
public sealed partial class HeroController
{
    const string Marked = "heroView.tag_hero";

    /// <summary>Calls a hero for his soul stones and presents him.</summary>
    public void SummonHero(string hero_id, UIEventCallback? cb) =>
        Ask("HeroAction.summonHero", JsonTree.Create("hero_id", hero_id), reply =>
        {
            if (reply.GetSubJsonTree("summon") is not { } heroes)
            {
                cb?.Invoke(reply);
                return;
            }
            foreach (var hero in heroes.ValuesList<JsonTree>())
                AddHeroData(hero!);
            Guide.SetHandleState($"hero.{hero_id}.activate", false);
            UIShowLotteryHero.Show(JsonTree.Create("hero_idu", hero_id), false, _ => cb?.Invoke(reply), false);
        });

    /// <summary>Gives a hero his next star; the callback gets null when he doesn't get it.</summary>
    public void LvUpStar(string hero_idu, Action<JsonTree?>? cb)
    {
        if (!HeroCanUpStar(GetHeroByID(hero_idu), out _, out var needNum))
        {
            GlobalManager.Log("can not LvUpStar " + hero_idu);
            cb?.Invoke(null);
            return;
        }
        Ask("HeroAction.lvUpStar", JsonTree.Create("hero_idu", hero_idu), reply =>
        {
            SetHeroStarData(hero_idu, GetHeroStar(hero_idu) + 1, needNum);
            SetHeroSword(hero_idu, reply.GetInt("sword"));
            cb?.Invoke(reply);
        }, () => cb?.Invoke(null));
    }

    /// <summary>Leads a hero towards his next quality.</summary>
    /// <param name="type">1 for one step, 2 for as many as the player can pay.</param>
    public void BreachHero(int type, string hero_id, int lastPower, UIEventCallback? cb) =>
        Ask("HeroAction.breachHero", JsonTree.Create("type", type, "hero_id", hero_id), reply =>
        {
            Bag.RemoveItemsData(reply.GetTree("del_item_list"));
            SetHeroQualityData(hero_id, reply.GetInt("quality"));
            SetHeroBrechData(hero_id, reply.GetInt("brech"), reply.GetBool("break_flag"));
            SetHeroSword(hero_id, reply.GetInt("sword"));
            cb?.Invoke(reply);
        });

    /// <summary>Gives a hero items to learn from.</summary>
    /// <param name="item">The items with their number.</param>
    public void AddHeroExp(string hero_id, JsonTree item, Action? cb) =>
        Ask("HeroAction.lvUp", JsonTree.Create("hero_idu", hero_id, "item", item), reply =>
    {
        SetHeroLv(reply);
        LearnDoor(reply);
        Bag.RemoveItemsData(item);
        cb?.Invoke();
    });

    /// <summary>Trains a hero up to a level. For one that he has already nothing happens.</summary>
    public void HeroUpLv(string heroId, int lv, UIEventCallback? cb)
    {
        if (GetHeroByID(heroId) is not { } before || before.GetInt("lv") >= lv)
            return;
        Ask("HeroAction.UpLv", JsonTree.Create("heroId", heroId, "lv", lv), reply =>
        {
            SetHeroExp(heroId, reply.GetInt("exp", before.GetInt("exp")));
            SetHeroLv(heroId, reply.GetInt("lv"), reply.GetInt("sword"));
            LearnDoor(reply);
            FlowPropChange(before.GetSubJsonTree("n_cp"), GetHeroByID(heroId)!.GetSubJsonTree("n_cp"));
            CheckHeroRed();
            cb?.Invoke(reply);
        });
    }

    public void RequestHeroViewData(UIEventCallback? cb) => Ask("HeroAction.heroView", new(), reply =>
    {
        if (!reply.IsEmpty())
            Player.UpdatePropertySet(new() { ["heroView"] = reply });
        cb?.Invoke(reply);
    });

    /// <summary>Whether the player has marked a hero as one whom he likes.</summary>
    public bool CheckFagHero(string hero_id) => Player.GetInt($"{Marked}.{hero_id}") == 1;

    public void FagHero(string hero_id, UIEventCallback? cb) => Mark("fagHero", hero_id, cb);

    public void DelFagHero(string hero_id, UIEventCallback? cb) => Mark("delFagHero", hero_id, cb);

    /// <summary>A hero's new level may change who is among the best, and what they lend behind the magic door.</summary>
    static void LearnDoor(JsonTree reply)
    {
        if (reply.GetSubJsonTree("hero_slot_view") is { } door)
            MagicDoor.UpdateHeroData(JsonTree.Create("hero_slot_view", door));
    }

    /// <summary>The server gives all marked heroes, so that one who isn't among them is unmarked.</summary>
    void Mark(string action, string hero_id, UIEventCallback? cb) =>
        Ask("HeroAction." + action, JsonTree.Create("hero_id", hero_id), reply =>
        {
            Player.SetSubJsonTree(Marked, reply.GetSubJsonTree("tag_hero") ?? new(), true);
            cb?.Invoke(reply);
        });
}
