using System.Globalization;

namespace Crownmere;

/// <summary>The pictures of items by their ids. What an item brings, a time or an amount, is written on its picture.</summary>
sealed class ItemArt : IRecipes
{
    const float Side = 56;

    /// <summary>The effects of items that are seconds.</summary>
    static readonly HashSet<string> s_times =
    [
        "time", "spd_time", "spd_build", "spd_soldier", "spd_research", "spd_treat", "spd_trap", "spd_wall_restore", "forging_time",
    ];

    /// <summary>Patterns of item ids and what they are in the kit; a number in the id may choose among several.</summary>
    static readonly (string Ids, string[] Kit)[] s_items =
    [
        ("COMMONITEM", ["item_Sack_Leather_HelpCircle@Cream"]),
        ("RR(\\d)", ["item_sack_food"]), ("RW(\\d)", ["item_sack_wood"]), ("RS(\\d)", ["item_sack_stone"]),
        ("RI(\\d)", ["item_sack_iron"]), ("RG(\\d)", ["item_sack_silver"]), ("DIA(\\d)", ["item_sack_diamond"]),
        ("SPDA(\\d)", ["item_speedup"]), ("SPDB(\\d)", ["item_speedup_building"]), ("SPDT(\\d)", ["item_speedup_training"]),
        ("SPDR(\\d)", ["item_speedup_research"]), ("SPDH(\\d)", ["item_speedup_healing"]),
        ("SPDX(\\d)", ["item_Hourglass_Copper_Bomb"]), ("SPDW(\\d)", ["item_Hourglass_Stone_Wall"]),
        ("SPDF(\\d)", ["item_Hourglass_Steel_Anvil"]),
        ("BUILD_HIRE", ["item_Scroll_Wood_AccountHardHat@Gold"]),
        ("FINDS_HEP(\\d)", ["item_Sack_Leaf_Star@Gold", "item_Chest_Leaf_Star@Gold"]),
        ("FINDS_M(\\d)", ["item_Sack_Copper_Coins@Gold", "item_Chest_Copper_Coins@Gold"]),
        ("EXP(\\d)", ["item_Tome_Leaf_Star@Gold", "item_Tome_Water_Star@Gold", "item_Tome_Magic_Star@Gold", "item_Tome_Blood_Star@Gold"]),
        ("EN(\\d)", ["item_draught_stamina", "item_Flask_Gold_Flash@Blood"]),
        ("PW(\\d)", ["item_Flask_Blood_HeartPulse", "item_Flask_Magic_HeartPulse@Blood"]),
        ("VIPS(\\d)", ["item_Coin_Copper_Crown@Gold", "item_Coin_Steel_Crown@Gold", "item_Coin_Gold_Crown@Blood"]),
        ("CN1", ["item_Scroll_Leather_Feather@Water"]), ("CN2", ["item_Scroll_Gold_Castle@Stone"]),
        ("SR1", ["item_Flask_Water_Restore@Cream"]), ("MOUNT_OATS", ["item_Sack_Leather_Barley@Gold"]),
        ("MOUNT_SEAL", ["item_Coin_Gold_Horse@Leather"]),
        ("FRAME_HEARTH", ["item_Orb_Copper_Fire@Gold"]),
        ("FRAME_CHAMPION", ["item_Orb_Gold_Trophy@Blood"]),
        ("FRAME_STAR", ["item_Orb_Water_Star@Gold"]), ("FRAME_STAR7", ["item_Orb_Steel_Star@Gold"]),
        ("TRUCE_(\\d)", ["item_treaty"]),
        ("FOOD_BOON", ["item_Orb_Gold_Barley"]), ("RESG\\d+_R", ["item_Orb_Leaf_Barley@Gold"]),
        ("WOOD_BOON", ["item_Orb_Leaf_PineTree"]), ("STONE_BOON", ["item_Orb_Stone_Wall"]),
        ("IRON_BOON", ["item_Orb_Steel_Anvil"]), ("GOLD_BOON", ["item_Orb_Copper_Coins@Gold"]),
        ("GATHER_BOON", ["item_Orb_Wood_Basket"]), ("STUDY_BOON", ["item_Orb_Magic_School"]),
        ("ATTACK_BOON", ["item_Orb_Blood_Sword@Steel"]), ("DEFENCE_BOON", ["item_Orb_Water_Shield@Steel"]),
        ("MARCH_BOON", ["item_Orb_Jade_Flag@Blood"]),
        ("MARCH_SPEED(\\d)", ["item_Boot_Leather", "item_Boot_Water"]), ("MARCH_RECALL", ["item_horn"]),
        ("AUTO_GATHER(\\d)", ["item_Scroll_Wood_Basket@Gold", "item_Scroll_Gold_Basket@Blood"]),
        ("RALLY_SPEED(\\d)", ["item_Scroll_Water_Flag@Steel", "item_Scroll_Gold_Flag@Blood"]),
        ("TRANSFER_RANDOM", ["item_Scroll_Water_WeatherWindy@Water"]), ("TRANSFER_DESIGNATED", ["item_teleport"]),
        ("TRANSFER_TERRITORY", ["item_Scroll_Jade_FlagVariant@Jade"]), ("TRANSFER_NOVICE", ["item_Scroll_Leaf_Sprout@Leaf"]),
        ("TRANSFER_TEMPLE", ["item_Scroll_Gold_Star@Gold"]), ("TRANSFER_BATTLEFIELD", ["item_Scroll_Blood_SwordCross@Steel"]),
        ("TRANSFER_IMMIGRANT", ["item_Scroll_Magic_Earth@Water"]),
        ("FIRE_SAND", ["item_Bucket_Wood"]), ("WALL_HP(\\d)", ["item_None_Stone_Wall", "item_None_Copper_Wall", "item_None_Gold_Wall"]),
        ("CHEST(\\d)", ["item_chest_wood", "item_chest_steel", "item_Chest_Water", "item_chest_royal", "item_chest_magic"]),
        ("CHEST_CHOICE", ["item_Chest_Jade"]),
        ("HERO_CHEST(\\d)", ["item_Chest_Leather_Sword@Cream", "item_Chest_Copper_Sword@Cream", "item_Chest_Steel_Sword@Cream",
            "item_Chest_Water_Sword@Cream", "item_Chest_Magic_Sword@Cream", "item_Chest_Gold_Sword@Blood"]),
        ("FLASH_KILL", ["item_Scroll_Blood_Axe@Steel"]), ("POISON", ["item_Flask_Jade_Skull@Cream"]),
        ("REBIRTH", ["item_Orb_Gold_HeartPulse@Blood"]),
        ("ESSENCE(\\d)", ["item_Flask_Leaf", "item_Flask_Water", "item_Flask_Magic", "item_Flask_Blood", "item_Flask_Gold"]),
        ("M", ["item_Coin_Copper_ShieldSword@Gold"]), ("HEP", ["item_Tome_Blood_ShieldSword@Gold"]),
        ("H_DUST", ["item_Sack_Magic_Creation@Gold"]),
        ("EXP_L", ["item_Tome_Leaf_Crown@Gold"]), ("EXP_H", ["item_Tome_Water_ShieldSword@Gold"]),
        ("BS1", ["item_Scroll_Gold_SwordCross@Steel"]),
        ("LORE(\\d)", ["item_Tome_Leather_ShieldSword@Steel", "item_Tome_Water_ShieldSword@Steel", "item_Tome_Magic_ShieldSword@Gold"]),
        ("WHET(\\d)", ["item_Ore_Stone", "item_Ore_Water", "item_Ore_Gold"]),
        ("HERO_MEDAL", ["item_Coin_Gold_ShieldSword@Steel"]), ("TRAIN_DAN", ["item_Flask_Magic_ArmFlex"]),
        ("STONE(\\d)", ["item_crystal_frost", "item_crystal_sun"]),
        ("PRISM(\\d)", ["item_Crystal_Magic", "item_Crystal_Gold"]), ("DREAM_ROOT", ["item_Sack_Jade_Sprout@Magic"]),
        ("RUNE", ["item_Orb_Stone_Hexagram@Water"]), ("GIFT_REEL", ["item_Tome_Magic_Repeat@Gold"]),
        ("GIFT_STONE", ["item_Ore_Magic"]), ("GIFT_EXCHANGE", ["item_Scroll_Gold_SwapHorizontal@Magic"]),
        ("MAT_LEATHER(\\d)", ["item_Hide_Leather", "item_Hide_Wood", "item_Hide_Copper", "item_Hide_Jade", "item_Hide_Blood"]),
        ("MAT_ORE(\\d)", ["item_Ore_Leather", "item_Ore_Copper", "item_Ore_Steel", "item_Ore_Water", "item_Ore_Gold"]),
        ("MAT_HORN(\\d)", ["item_Horn_Paper", "item_Horn_Cloth", "item_Horn_Leather", "item_Horn_Jade", "item_Horn_Blood"]),
        ("MAT_SILK(\\d)", ["item_Spool_Cloth", "item_Spool_Paper", "item_Spool_Leaf", "item_Spool_Water", "item_Spool_Magic"]),
        ("MAT_AMBER(\\d)", ["item_Drop_Wood", "item_Drop_Copper", "item_Drop_Gold", "item_Drop_Blood", "item_Drop_Magic"]),
        ("MAT_RUNE(\\d)", ["item_Shard_Stone_Hexagram", "item_Shard_Leaf_Hexagram", "item_Shard_Water_Hexagram",
            "item_Shard_Magic_Hexagram", "item_Shard_Gold_Hexagram@Blood"]),
        ("MAT_CORE(\\d)", ["item_Orb_Stone_Creation", "item_Orb_Leaf_Creation", "item_Orb_Water_Creation", "item_Orb_Magic_Creation",
            "item_Orb_Blood_Creation@Gold"]),
        ("FS5", ["item_Shard_Steel_Anvil@Gold"]), ("STAR_STONE", ["item_Crystal_Gold"]),
        ("TS", ["item_Orb_Jade_SwapHorizontal@Gold"]), ("LUCK(\\d)", ["item_Shard_Leaf_Clover@Gold", "item_Shard_Gold_Clover@Leaf"]),
        ("JADE_W", ["item_Drop_Cloth"]), ("JADE_C", ["item_Drop_Jade"]),
        ("GEM_BOX(\\d)", ["item_Sack_Water_DiamondStone@Cream", "item_Chest_Copper_DiamondStone@Cream",
            "item_Chest_Magic_DiamondStone@Cream"]),
        ("CREST(\\d)", ["item_Coin_Leaf_PineTree@Gold", "item_Coin_Steel_Paw@Blood", "item_Coin_Magic_Fire@Gold"]),
        ("THREAD", ["item_Spool_Gold"]),
        ("SHIP", ["item_letter_recruitment"]), ("CALL_SEAL", ["item_Scroll_Blood_Stamper@Blood"]),
        ("CALL_STAR", ["item_Scroll_Magic_StarFourPoints@Gold"]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (ids, kit) in s_items)
        {
            book.AddPattern(ids, match =>
            {
                var step = match.Groups[1].Success ? int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : 1;
                var picture = SpriteBook.Find(kit[Math.Clamp(step, 1, kit.Length) - 1]);
                return picture is null ? null : WithNote(picture, NoteOf(match.Value));
            });
        }
    }

    /// <summary>Leaves room for the outline, since boxes cut their icons off at the edges.</summary>
    static SpriteRecipe WithNote(SpriteRecipe picture, string note) => new(Side, Side, (canvas, box) =>
    {
        var unit = box.Width / Side;
        picture.Paint(canvas, box.Inset(3 * unit));
        if (note != "")
            canvas.Write(new(note, Voice.Sans, 14 * unit, Palette.Glow) { Outline = 3.5f * unit },
                Brush.Box(box.Left + unit, box.Top, box.Width, 16 * unit), 0);
    });

    /// <summary>What is written on an item's picture.</summary>
    public static string NoteOf(string id)
    {
        foreach (var (key, value) in ConfigManager.GetConfig("item", id)?.GetSubJsonTree("effect") ?? [])
        {
            // Shares such as +20% are below 1 and told by the item's text.
            if (!key.StartsWith("10_", StringComparison.Ordinal) && value is not null
                && Convert.ToDouble(value, CultureInfo.InvariantCulture) is >= 1 and var amount)
                return s_times.Contains(key) ? Duration((int)amount) : Short((int)amount);
        }
        return "";
    }

    static string Duration(int seconds) => seconds switch
    {
        < 60 => $"{seconds}s",
        < 3600 => $"{seconds / 60}m",
        _ => $"{seconds / 3600}h",
    };

    static string Short(int amount) => amount switch
    {
        < 1000 => $"{amount}",
        < 1_000_000 => (amount / 1000m).ToString("0.#", CultureInfo.InvariantCulture) + "K",
        _ => (amount / 1_000_000m).ToString("0.#", CultureInfo.InvariantCulture) + "M",
    };
}
