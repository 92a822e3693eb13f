/*
 * Moves gear between a player's bag, where like pieces lie in piles with a count, and the places
 * of a hero, which hold one piece each. Requests find the hero, check what is asked and pass the
 * change to Dressed, which runs it, renews the hero's power and builds the reply with the bag.
 * Wear and TakeOff do the moving for single places, whole sets and veterans alike. A piece's level
 * isn't stored but worked out from its "exp", which also helps to name its pile.
 */
namespace Crownmere.Server;

/// <remarks>What heroes wear, and how it becomes better.</remarks>
public sealed partial class HeroActions
{
    /// <summary>
    /// Together they form the path of a worn piece, such as "military.pos_3".
    /// </summary>
    const string Worn = "military", Place = "pos_";

    /// <summary>Lets a hero wear a piece of the bag; what he wore there goes back.</summary>
    public JsonTree? militarySet(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("hero_idu"));
        var place = request.Number("position", 1, HeroGear.Places);
        var pile = request.Id("hero_equip_id");
        if (player.State.GetSubJsonTree($"{HeroGear.Bag}.{pile}") is not { } piece || !Fits(hero, place, piece))
            throw new Refusal(Refusal.BadRequest);
        return Dressed(player, hero, () => Wear(player, hero, place, piece));
    }

    /// <summary>Lets a hero wear the best of all there is.</summary>
    public JsonTree? militarySetAll(Player player, JsonTree request)
    {
        var (hero, news) = (Find(player, request.Id("hero_idu")), new JsonTree());
        // The places are filled one after another, and each choice sees the bag as the previous
        // change left it. Places where nothing stronger is found are missing from the news.
        var reply = Dressed(player, hero, () =>
        {
            for (var place = 1; place <= HeroGear.Places; place++)
                if (Best(player, hero, place) is { } piece)
                    news[place.ToString()] = Wear(player, hero, place, piece);
        });
        reply[Worn] = news;
        return reply;
    }

    /// <summary>
    /// An empty place is no error: TakeOff does nothing, and the reply still comes.
    /// </summary>
    public JsonTree? militaryDel(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("hero_idu"));
        var place = request.Number("position", 1, HeroGear.Places);
        return Dressed(player, hero, () => TakeOff(player, hero, place));
    }

    public JsonTree? militaryDelAll(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("hero_idu"));
        return Dressed(player, hero, () => Undress(player, hero));
    }

    /// <summary>Lets a worn piece learn from stones ("item_ids") and from others, which are melted down ("hero_equip_ids").</summary>
    public JsonTree? heroEquipUpLv(Player player, JsonTree request)
    {
        // Here the position is the whole key, such as "pos_3", not a number as in militarySet.
        var (hero, place) = (Find(player, request.Id("hero_idu")), request.Id("position"));
        var piece = hero.GetSubJsonTree($"{Worn}.{place}") ?? throw new Refusal(Refusal.BadRequest);
        var kind = Kind(piece);
        if (HeroGear.Level(kind, piece.GetInt("exp")) == HeroGear.LastLevel(kind))
            throw new Refusal(Refusal.BadRequest);
        var (stones, others) = (Fed("item_ids"), Fed("hero_equip_ids"));
        // Each stone gives its "eq_exp" times the number fed: 3 stones of 100 would give 300.
        var fed = stones.Keys.Sum(stone => stones.GetInt64(stone) * Server.Tables["item"].GetInt64(stone + ".effect.eq_exp"));
        player.Pay(stones);
        foreach (var pile in others.Keys)
        {
            var other = player.State.GetSubJsonTree($"{HeroGear.Bag}.{pile}");
            if (other is null || other.GetInt64("num") < others.GetInt64(pile))
                throw new Refusal(Refusal.NotEnough);
            // A melted piece counts for what HeroGear says its kind and experience are worth,
            // times the number taken from its pile.
            fed += others.GetInt64(pile) * HeroGear.Worth(Kind(other), other.GetInt("exp"));
            player.ChangeGear(other.GetString("id"), other.GetInt("exp"), -others.GetInt64(pile));
        }
        // Feeding nothing is refused, and the upper bound of 1073741823 keeps the cast to int
        // below from overflowing.
        if (fed is < 1 or > int.MaxValue / 2)
            throw new Refusal(Refusal.BadRequest);

        // The price depends on the experience before feeding, so it has to be paid before the
        // piece changes.
        player.Pay(JsonTree.Create("M", HeroGear.Feed(kind, piece.GetInt("exp"), (int)fed).Cost));
        var reply = Dressed(player, hero, () =>
        {
            // Experience stops at what the last level needs; anything fed beyond that is lost.
            piece["exp"] = (int)Math.Min(piece.GetInt("exp") + fed, HeroGear.ExpOf(kind, HeroGear.LastLevel(kind)));
            // The pile's name is made from id and experience, so it must be renewed after "exp" is
            // set.
            piece["unid"] = HeroGear.Pile(piece.GetString("id"), piece.GetInt("exp"));
        });
        // Cuts off the prefix, so "pos_3" is answered under "3", the same form of key that
        // militarySetAll uses.
        reply[Worn] = JsonTree.Create(place[Place.Length..], piece);
        return reply;

        // Either list may be empty, but not both, since the sum would then be below 1.
        JsonTree Fed(string name) => request.Tree(name).IsEmpty() ? new() : request.Counts(name);
    }

    /// <summary>Heroes of a veteran wear things as good as themselves, and others wait in his bag.</summary>
    void MakeGear(Player player)
    {
        foreach (var hero in player.State.GetSubJsonTreeList(Roster))
        {
            for (var place = 1; place <= HeroGear.Places; place++)
            {
                // For a hero of type 2 and quality 5, place 3 gives "GEAR23_": a spare "GEAR23_3"
                // without experience goes to the bag, and "GEAR23_5" with 450 is worn. Qualities 1
                // and 2 still get a spare ending in 1.
                var id = $"GEAR{Row(hero.GetString("id")).GetInt("hero_type")}{place}_";
                player.ChangeGear(id + Math.Max(1, hero.GetInt("quality") - 2), 0, 1);
                var (best, exp) = (id + hero.GetInt("quality"), 150 * place);
                player.ChangeGear(best, exp, 1);
                // Wear takes its piece out of the bag, which is why the better one is put there
                // first.
                Wear(player, hero, place, player.State.GetSubJsonTree($"{HeroGear.Bag}.{HeroGear.Pile(best, exp)}")!);
            }
            SetPower(hero);
        }
        player.Receive(JsonTree.Create("WHET1", 200, "WHET2", 60, "WHET3", 12));
    }

    /// <summary>Puts all that a hero wears into the bag.</summary>
    static void Undress(Player player, JsonTree hero)
    {
        for (var place = 1; place <= HeroGear.Places; place++)
            TakeOff(player, hero, place);
    }

    /// <summary>
    /// The piece returns to the pile of its own id and experience, so what it has learned is kept.
    /// </summary>
    static void TakeOff(Player player, JsonTree hero, int place)
    {
        if (hero.GetSubJsonTree($"{Worn}.{Place}{place}") is not { } piece)
            return;
        hero.Remove($"{Worn}.{Place}{place}");
        player.ChangeGear(piece.GetString("id"), piece.GetInt("exp"), 1);
    }

    /// <summary>
    /// The copy is made before the bag is changed, and its count is set to 1 because the pile may
    /// hold more. The old piece must come off before the new one is set, or it would be overwritten
    /// and lost. Callers check beforehand that the piece fits.
    /// </summary>
    static JsonTree Wear(Player player, JsonTree hero, int place, JsonTree piece)
    {
        var worn = piece.Clone();
        worn["num"] = 1;
        player.ChangeGear(piece.GetString("id"), piece.GetInt("exp"), -1);
        TakeOff(player, hero, place);
        hero.SetSubJsonTree($"{Worn}.{Place}{place}", worn);
        return worn;
    }

    /// <summary>The strongest piece of the bag for a place, if it is stronger than the worn one. Of equals the most learned.</summary>
    JsonTree? Best(Player player, JsonTree hero, int place)
    {
        // An empty place counts as strength 0, so a piece must have more than that to be chosen.
        // An equal one never replaces the worn piece, even with more experience.
        var worn = hero.GetSubJsonTree($"{Worn}.{Place}{place}");
        return player.State.GetSubJsonTreeList(HeroGear.Bag).Where(piece => Fits(hero, place, piece)
            && Strength(piece) > (worn is null ? 0 : Strength(worn)))
            .MaxBy(piece => (Strength(piece), piece.GetInt("exp")));
    }

    /// <summary>
    /// Place and hero type are read from the kind's row "0", so they hold for all of its levels.
    /// </summary>
    bool Fits(JsonTree hero, int place, JsonTree piece) =>
        Kind(piece).GetInt("0.pos") == place && Kind(piece).GetInt("0.hero_type") == Row(hero.GetString("id")).GetInt("hero_type");

    /// <summary>
    /// Experience gives the level, and the level's row gives the strength.
    /// </summary>
    int Strength(JsonTree piece) => Kind(piece).GetInt($"{HeroGear.Level(Kind(piece), piece.GetInt("exp"))}.strength");

    /// <summary>What all that a hero wears adds to his power.</summary>
    long Gear(JsonTree hero) => hero.GetSubJsonTreeList(Worn).Sum(Strength);

    /// <summary>
    /// Callers rely on the piece's id having an entry in "hero_eq"; there is no refusal here.
    /// </summary>
    JsonTree Kind(JsonTree piece) => Server.Tables["hero_eq"].GetSubJsonTree(piece.GetString("id"))!;

    /// <summary>Changes what a hero wears, and tells how strong that makes him and what lies in the bag now.</summary>
    JsonTree Dressed(Player player, JsonTree hero, Action change)
    {
        // The old power must be read before the change, and SetPower must run after it, so that
        // WithPower gets both the earlier value and the renewed hero.
        var before = hero.GetInt64("sword");
        change();
        SetPower(hero);
        return WithPower(player, hero, before, JsonTree.Create("hero_equip_new", player.State.GetSubJsonTree(HeroGear.Bag)));
    }
}
