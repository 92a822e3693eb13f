namespace Crownmere;

/// <remarks>What heroes wear.</remarks>
public sealed partial class HeroController
{
    const string Worn = "military", Place = "pos_";

    /// <summary>The level of a piece, by what it has learned.</summary>
    public static int GetHeroEquipLv(JsonTree e) =>
        ConfigManager.GetConfig("hero_eq", e.GetString("id")) is { } kind ? HeroGear.Level(kind, e.GetInt("exp")) : 0;

    public static int GetHeroEquipMaxLv(string equipId) => HeroGear.LastLevel(ConfigManager.GetRow("hero_eq", equipId));

    /// <summary>The piece that a hero wears in a place.</summary>
    public static JsonTree? GetHeroEquip(JsonTree? hero, int slot)
    {
        var piece = hero?.GetSubJsonTree($"{Worn}.{Place}{slot}");
        ZemItemController.SetEquipItemCfg(piece);
        return piece;
    }

    public JsonTree? GetHeroEquip(string hero_id, int slot) => GetHeroEquip(GetHeroServerDataByID(hero_id), slot);

    /// <summary>How many pieces all heroes wear.</summary>
    public int HeroEquipMilitaryNum() => ownHero.Values.OfType<JsonTree>().Sum(static hero => hero.GetSubJsonTree(Worn)?.Count ?? 0);

    /// <summary>Whether a worn piece can reach its next level with all that the bag holds, and the player can pay for that.</summary>
    /// <param name="exp">What it could learn from all that.</param>
    static bool CanHeroEquipStrengthByEquip(JsonTree? equip, long exp)
    {
        if (equip is null || ConfigManager.GetConfig("hero_eq", equip.GetString("id")) is not { } kind)
            return false;
        var growth = HeroGear.Feed(kind, equip.GetInt("exp"), 0);
        var missing = growth.Need - growth.Exp;
        return missing > 0 && exp >= missing && Lord.M >= HeroGear.Feed(kind, equip.GetInt("exp"), missing).Cost;
    }

    /// <summary>Lights the dots of places where a hero could wear something better, or where his piece can learn.</summary>
    public void CheckHeroCanEquipRed(JsonTree hero) => CheckHeroCanEquipRed(hero, SpareGear());

    void CheckHeroCanEquipRed(JsonTree hero, (Dictionary<(int Type, int Place), int> Best, long Exp) spare)
    {
        var id = hero.GetString("id");
        for (var place = 1; place <= HeroGear.Places; place++)
        {
            var worn = GetHeroEquip(hero, place);
            var best = spare.Best.GetValueOrDefault((HeroRow(id).GetInt("hero_type"), place));
            var isBetter = best > ZemItemController.GetEquipStrength(worn);
            Guide.SetHandleState($"hero.{id}.equip.{place}", isBetter);
            Guide.SetHandleState($"strength_hero.{id}.strength.{place}", !isBetter && CanHeroEquipStrengthByEquip(worn, spare.Exp));
        }
    }

    /// <summary>
    /// How strong the best unworn piece is for each type of hero and place, and what others could learn from all that nobody wants to wear.
    /// </summary>
    (Dictionary<(int Type, int Place), int> Best, long Exp) SpareGear()
    {
        var (best, needless) = (new Dictionary<(int Type, int Place), int>(), CountNeedlessGear());
        var exp = Bag.GetBagItemsByType(enItemType.EQ_EXP).Sum(static stone =>
            Bag.GetItemCount64(stone.GetString("id")) * stone.GetInt("effect.eq_exp"));
        foreach (var piece in Bag.GetHeroEquipList())
        {
            var place = PlaceOf(piece);
            best[place] = Math.Max(best.GetValueOrDefault(place), ZemItemController.GetEquipStrength(piece));
            exp += (long)needless[piece.GetString("unid")] * ZemItemController.GetEquipTotalExp(piece);
        }
        return (best, exp);
    }

    /// <summary>How many of each pile in the bag may be melted down: no hero would rather wear those than what he has.</summary>
    public Dictionary<string, int> CountNeedlessGear()
    {
        var (needless, kept) = (new Dictionary<string, int>(), new Dictionary<(int Type, int Place), int>());
        foreach (var piece in Bag.GetHeroEquipList().OrderByDescending(ZemItemController.GetEquipStrength))
        {
            var (place, count, strength) = (PlaceOf(piece), piece.GetInt("num"), ZemItemController.GetEquipStrength(piece));
            var wearers = ownHero.GetKeys().Count(id => HeroRow(id).GetInt("hero_type") == place.Type
                && ZemItemController.GetEquipStrength(GetHeroEquip(id, place.Place)) < strength);
            var wanted = Math.Clamp(wearers - kept.GetValueOrDefault(place), 0, count);
            kept[place] = kept.GetValueOrDefault(place) + wanted;
            needless[piece.GetString("unid")] = count - wanted;
        }
        return needless;
    }

    /// <summary>Which type of hero can wear a piece, and where.</summary>
    static (int Type, int Place) PlaceOf(JsonTree piece)
    {
        var kind = ConfigManager.GetRow("hero_eq", piece.GetString("id"));
        return (kind.GetInt("0.hero_type"), kind.GetInt("0.pos"));
    }

    /// <summary>Lets a hero wear a piece of the bag.</summary>
    public void SetEquip(string hero_idu, int position, JsonTree equip, UIEventCallback? cb)
    {
        var piece = equip.Clone();
        piece["num"] = 1;
        Dress("militarySet", JsonTree.Create("hero_idu", hero_idu, "position", position, "hero_equip_id", equip.GetString("unid")),
            (worn, _) => worn[Place + position] = piece, cb);
    }

    /// <summary>Lets a hero wear the best that there is for him.</summary>
    public void SetAllEquip(string hero_idu, UIEventCallback? cb) =>
        Dress("militarySetAll", JsonTree.Create("hero_idu", hero_idu), TakePieces, reply =>
        {
            UIMgr.instance.PlaySound("sound/click_Wear", OtherManager.Voice_Sound);
            cb?.Invoke(reply);
        });

    public void DelEquip(string hero_idu, int postion, UIEventCallback? cb) => // sic
        Dress("militaryDel", JsonTree.Create("hero_idu", hero_idu, "position", postion), (worn, _) => worn.Remove(Place + postion), cb);

    public void DelAllEquip(string hero_idu, UIEventCallback? cb) =>
        Dress("militaryDelAll", JsonTree.Create("hero_idu", hero_idu), static (worn, _) => worn.Clear(), cb);

    /// <summary>Lets a worn piece learn.</summary>
    /// <param name="hero_equip_idus">Piles of other pieces, with how many of each.</param>
    /// <param name="item_ids">The same of stones.</param>
    public void HeroEquipUpLv(string hero_idu, int position, JsonTree hero_equip_idus, JsonTree item_ids, UIEventCallback? cb) =>
        Dress("heroEquipUpLv", JsonTree.Create("hero_idu", hero_idu, "position", $"{Place}{position}",
            "hero_equip_ids", hero_equip_idus, "item_ids", item_ids),
            TakePieces, cb);

    /// <summary>The server names pieces by the numbers of their places.</summary>
    static void TakePieces(JsonTree worn, JsonTree reply)
    {
        foreach (var (place, piece) in reply.GetTree(Worn))
            worn[Place + place] = piece;
    }

    /// <summary>Changes what a hero wears, and shows what that makes of him.</summary>
    void Dress(string action, JsonTree request, Action<JsonTree, JsonTree> change, UIEventCallback? cb) =>
        Ask("HeroAction." + action, request, reply =>
    {
        var id = request.GetString("hero_idu");
        if (GetHeroServerDataByID(id) is not { } hero)
            return;
        var (before, worn) = (GetHeroAllEquipCp(hero), hero.GetSubJsonTree(Worn)?.Clone() ?? new());
        change(worn, reply);
        var changes = new JsonTree { [$"{Roster}.{id}.{Worn}"] = worn };
        SetHeroSwordToJsonTree(id, reply.GetInt("sword"), changes);
        Player.UpdatePropertySet(changes);
        Bag.UpdateHeroEquip(reply.GetSubJsonTree("hero_equip_new"));
        FlowPropChange(before, GetHeroAllEquipCp(GetHeroServerDataByID(id)!));
        cb?.Invoke(reply);
    });
}
