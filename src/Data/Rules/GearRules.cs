namespace Crownmere;

/// <summary>What the lord's equipment does for him, and what another outfit does for an army that goes in it.</summary>
public static class GearRules
{
    /// <summary>How many pieces a lord wears, and how many stars a suit can have.</summary>
    public const int Places = 6, MostStars = 5;

    /// <summary>Pieces above this grade get stars instead of becoming better ones.</summary>
    public const int LastPlainGrade = 5;

    /// <summary>The two sets that a lord wears, by the "type" of their pieces.</summary>
    public const int General = 2, Ancient = 3;

    /// <summary>Where his record has his ordinary set, what he doesn't wear of both, and the outfits that he has saved.</summary>
    public const string Worn = "lord.equip_on", Stored = "lord.equip_bag", Outfits = "lord.preset";

    const string Bag = "bagView.item_list";

    /// <summary>How many outfits a lord may keep ready. A castle with stars allows as many as the highest one without.</summary>
    public static int MostOutfits(ITables tables, int castle)
    {
        var rows = tables["castle_funtion"]; // sic
        return rows.GetInt($"{Math.Min(castle, rows.Keys.Select(int.Parse).DefaultIfEmpty().Max())}.eq_change");
    }

    /// <summary>What strength and stars make of a piece.</summary>
    public static float Strength(ITables tables, JsonTree piece) => 1 + tables["lord_eq_str"].GetFloat($"{piece.GetInt("lv")}.add")
        + (piece.GetInt("slv") is > 0 and var stars ? tables["ancient_eq_star"].GetFloat($"{stars}.add") : 0);

    /// <summary>Adds what a piece does, without its gems.</summary>
    public static void AddPiece(ITables tables, JsonTree piece, JsonTree bonuses)
    {
        bonuses.AddNumberic(Effects.Sum(tables["tolvar_eq_effect"].GetSubJsonTree(piece.GetString("id")), Strength(tables, piece)));
        foreach (var refined in piece.GetSubJsonTreeList("inct.b"))
            bonuses.AddNumberic(JsonTree.Create(refined.GetString("id"), refined.GetFloat("val")));
    }

    /// <summary>
    /// Adds what the gems in a piece do. Its strength and many good gems together make each of them better.
    /// </summary>
    public static void AddGems(ITables tables, JsonTree piece, JsonTree bonuses)
    {
        var gems = GemsIn(piece);
        var light = 1 + tables["lord_eq_str"].GetFloat($"{piece.GetInt("lv")}.gem_add")
            + (GemRules.Light(tables, gems)?.GetFloat("fullgem_plus") ?? 0);
        foreach (var gem in gems)
            bonuses.AddNumberic(Effects.Sum(tables["tolvar_gem"].GetSubJsonTree(gem), light));
    }

    public static List<string> GemsIn(JsonTree piece) => [.. piece.GetTree("gem").Values.OfType<string>().Where(static gem => gem != "")];

    /// <summary>Whether the smith works on a piece. It lies in the bag already, but can't be worn.</summary>
    /// <param name="player">All that is known of the player.</param>
    public static bool IsAtSmith(JsonTree player, string idu, long now) => player.GetTree("maincity.building_list").Rows
        .Any(building => building.Row.GetString("eq_f_idu") == idu && building.Row.GetInt64("eq_f_t") > now);

    /// <summary>What an army gains or loses that goes in a saved outfit, and not in what its lord wears.</summary>
    /// <param name="player">All that is known of the player. What he no longer has or the smith works on, the outfit lacks.</param>
    /// <param name="outfit">Its number; 0 for what he wears.</param>
    public static JsonTree Change(ITables tables, JsonTree player, int outfit, long now)
    {
        var (before, after) = (new JsonTree(), new JsonTree());
        // What he wears now may be more than he has saved.
        if (outfit < 1 || outfit == player.GetInt("lord.quickEquipId"))
            return after;
        var (worn, spent) = (player.GetSubJsonTreeList(Worn), new JsonTree());
        foreach (var piece in worn)
            Add(tables, piece, before);
        foreach (var (_, kept) in player.GetTree($"{Outfits}.{outfit}").Rows)
        {
            var idu = kept.GetString("eq_idu");
            var owned = worn.Find(piece => piece.GetString("eq_idu") == idu) ?? player.GetSubJsonTree($"{Stored}.{idu}");
            if (owned?.Clone() is not { } piece || IsAtSmith(player, idu, now))
                continue;
            var gems = new JsonTree();
            foreach (var (socket, gem) in GemRules.Fit(tables, piece, kept))
                if (spent.AddInt(gem, 1) <= Owned(player, gem))
                    gems[$"{socket}"] = gem;
            piece["gem"] = gems;
            Add(tables, piece, after);
        }
        foreach (var key in before.GetKeys())
            after[key] = after.GetDouble(key) - before.GetDouble(key);
        return after;
    }

    static void Add(ITables tables, JsonTree piece, JsonTree bonuses)
    {
        AddPiece(tables, piece, bonuses);
        AddGems(tables, piece, bonuses);
    }

    /// <summary>How many of a gem a player has, in his bag and in all pieces.</summary>
    static long Owned(JsonTree player, string gem) => player.GetInt64($"{Bag}.{gem}")
        + player.GetSubJsonTreeList(Worn).Concat(player.GetSubJsonTreeList(Stored)).Sum(piece => GemsIn(piece).Count(one => one == gem));
}
