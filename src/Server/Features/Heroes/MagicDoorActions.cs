/*
 * Lends levels to seated heroes and keeps them in step with the five strongest who aren't seated.
 * While a hero sits, his own level is in "old_lv" and "lv" holds the lent one; a slot's record has
 * either the "id" of its hero or the "time" at which its rest ends. Seating, freeing and
 * HeroActions.Rise all end in Lend, which ranks the heroes anew and writes the levels.
 */
namespace Crownmere.Server;

/// <summary>The magic door: who sits in one of its slots has the level of the worst of his lord's five best heroes.</summary>
[Answers("HeroAction")]
public sealed class MagicDoorActions(GameServer server) : ActionGroup(server)
{
    const string View = "hero_slot_view", Open = View + ".hero_slot_num", Best = "hero_strong_list", Slots = "hero_slot_list";
    const int Lenders = 5, FirstSlots = 1;
    const long Rest = 4 * Span.Hour;

    public override void Prepare(Player player)
    {
        player.Default(Open, FirstSlots);
        player.Default($"{View}.{Slots}", new JsonTree());
        player.Default($"{View}.{Best}", new JsonTree());
        // Comes after the defaults, because Lend expects the tree of slots to be there.
        Lend(player);
    }

    /// <summary>Two slots are left to open, and one is taken.</summary>
    public override void MakeVeteran(Player player)
    {
        player.State.SetInt(Open, Server.Tables["vacancy"].Count - 2);
        // Ranks the heroes first, since IsBest reads the stored list and the weakest must be
        // sought among the others.
        Lend(player);
        if (HeroActions.Owned(player).Where(hero => !IsBest(player, hero)).MinBy(static hero => hero.GetInt("lv")) is { } weakest)
            Seat(player, "1", weakest);
    }

    public JsonTree? heroSlotView(Player player, JsonTree request) => JsonTree.Create(View, player.State[View]);

    /// <summary>Opens the next slot for runes or diamonds.</summary>
    public void unlockHeroSlot(Player player, JsonTree request)
    {
        var (currency, next) = (request.Id("item_id"), player.State.GetInt(Open) + 1);
        var price = Server.Tables["vacancy"].GetInt64($"{next}.item.{currency}");
        if (price <= 0)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(currency, price));
        player.State.SetInt(Open, next);
    }

    public JsonTree? setHeroSlot(Player player, JsonTree request)
    {
        var slot = request.Number("slot_id", 1, player.State.GetInt(Open));
        var hero = HeroActions.Find(player, request.Id("hero_id"));
        var record = Slot(player, $"{slot}");
        // A slot never used has no record, and comparing null with Now gives false, so it passes,
        // as does one whose rest is over. One of the best can't sit down, because the level lent
        // is taken from them.
        if (record?.GetString("id") is { Length: > 0 } || record?.GetInt64("time") > Now || HeroActions.IsLent(hero)
            || IsBest(player, hero))
            throw new Refusal(Refusal.BadRequest);
        Seat(player, $"{slot}", hero);
        return JsonTree.Create("lv", hero["lv"], "old_lv", HeroActions.OwnLevel(hero), Best, player.State.GetSubJsonTree($"{View}.{Best}"));
    }

    public JsonTree? unHeroSlot(Player player, JsonTree request)
    {
        var slot = request.Id("slot_id");
        if (Slot(player, slot)?.GetString("id") is not { Length: > 0 } id)
            throw new Refusal(Refusal.BadRequest);
        var hero = HeroActions.Find(player, id);
        // Read before "old_lv" goes; afterwards OwnLevel would give the lent level.
        var own = HeroActions.OwnLevel(hero);
        hero.Remove("old_lv");
        Group<HeroActions>().SetLevel(hero, own);
        // Replaces the whole record, so the hero's id is gone before Lend runs. Otherwise Lend
        // would still find him in the slot and lend to him again.
        player.State.SetSubJsonTree($"{View}.{Slots}.{slot}", JsonTree.Create("time", Now + Rest));
        Lend(player);
        return JsonTree.Create("old_lv", own, "time", Now + Rest, Best, player.State.GetSubJsonTree($"{View}.{Best}"));
    }

    /// <summary>Ends the rest of a slot for diamonds, or for nothing when it has ended while the player read the price.</summary>
    public void cleanHeroSlotTime(Player player, JsonTree request)
    {
        var slot = Slot(player, request.Id("slot_id"));
        // Only a record with a time passes; an occupied slot has none and is refused.
        if (slot?.GetInt64("time") is not (> 0 and var end))
            throw new Refusal(Refusal.BadRequest);
        if (end > Now)
            player.PayDiamonds(DiamondPrices.Of(Server.Tables, DiamondPrices.Time, end - Now));
        slot.Remove("time");
    }

    /// <summary>Finds the best heroes anew, and lends the level of the last of them.</summary>
    internal void Lend(Player player)
    {
        if (player.State.GetSubJsonTree(View) is not { } view)
            return;
        // Lent heroes are left out, so a borrowed level never counts towards the level that is
        // lent.
        var best = HeroActions.Owned(player).Where(static hero => !HeroActions.IsLent(hero))
            .OrderByDescending(static hero => hero.GetInt("lv")).ThenByDescending(static hero => hero.GetInt64("sword"))
            .Take(Lenders).ToList();
        var names = new JsonTree();
        foreach (var hero in best)
            names[hero.GetString("id")] = 1;
        view[Best] = names;
        foreach (var slot in view.GetSubJsonTree(Slots)!.Values.OfType<JsonTree>().Where(static slot => slot.GetString("id") != ""))
        {
            var hero = HeroActions.Find(player, slot.GetString("id"));
            var own = HeroActions.OwnLevel(hero);
            // With best levels 60, 58, 55, 50 and 47, a seated hero gets 47. If his last level is
            // 40 he gets 40, and if his own is 50 he keeps 50.
            var lent = Math.Max(own, Math.Min(best.Min(static one => one.GetInt("lv")), HeroGrowth.LastLevel(Server.Tables, hero)));
            (slot["lv"], slot["old_lv"]) = (lent, own);
            // SetLevel also renews skills and power, so it runs only on a change. Rise wouldn't do
            // here: it calls Lend again.
            if (lent != hero.GetInt("lv"))
                Group<HeroActions>().SetLevel(hero, lent);
        }
    }

    void Seat(Player player, string slot, JsonTree hero)
    {
        // Marks the hero as lent, and must precede Lend, which would otherwise rank him among the
        // possible lenders.
        hero["old_lv"] = hero["lv"];
        player.State.SetSubJsonTree($"{View}.{Slots}.{slot}", JsonTree.Create("id", hero["id"]));
        Lend(player);
    }

    static JsonTree? Slot(Player player, string slot) => player.State.GetSubJsonTree($"{View}.{Slots}.{slot}");

    /// <summary>
    /// Goes by the list that the last Lend stored, not by a fresh ranking.
    /// </summary>
    static bool IsBest(Player player, JsonTree hero) => player.State.GetInt($"{View}.{Best}.{hero.GetString("id")}") > 0;
}
