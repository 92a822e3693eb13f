namespace Crownmere;

/// <summary>The pictures of skills, "skill_" and the skill's id: an orb for magic and healing, a coin for the rest, each with a sign.</summary>
sealed class SkillArt : IRecipes
{
    /// <summary>The signs of a hero's four skills in their order, on what is his.</summary>
    static readonly (string Hero, string Base, string[] Signs)[] s_heroes =
    [
        ("H1", "Coin_Water", ["Sword@Steel", "ShieldSword@Steel", "ShieldHalfFull@Gold", "Wall@Cream"]),
        ("H2", "Coin_Jade", ["ArrowProjectile@Cream", "BowArrow@Gold", "ArrowProjectileMultiple@Cream", "Eye@Gold"]),
        ("H3", "Orb_Magic", ["Creation@Gold", "LightningBolt@Gold", "WeatherSunny@Gold", "BookOpenPageVariant@Cream"]),
        ("H4", "Coin_Copper", ["Spear@Steel", "Horse@Cream", "FlagTriangle@Blood", "HorseVariant@Gold"]),
        ("H5", "Orb_Gold", ["WhiteBalanceSunny@Cream", "HandHeart@Blood", "Bird@Cream", "HeartPlus@Blood"]),
        ("H6", "Coin_Blood", ["KnifeMilitary@Steel", "Skull@Jade", "Ghost@Cream", "ShoePrint@Cream"]),
        ("H7", "Orb_Water", ["Snowflake@Cream", "SnowflakeVariant@Cream", "SnowflakeAlert@Cream", "HeadSnowflake@Cream"]),
        ("H9", "Coin_Leather", ["Axe@Steel", "Bullhorn@Gold", "AxeBattle@Steel", "Cactus@Leaf"]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (hero, back, signs) in s_heroes)
            for (var i = 0; i < signs.Length; i++)
                Add($"skill_{hero}_{i + 1}", $"item_{back}_{signs[i]}");
        book.AddPattern("skill_M\\d+_\\d", static _ => SpriteBook.Find("item_Coin_Stone_Paw@Blood"));

        void Add(string name, string picture) => book.AddLater(name, () => SpriteBook.Find(picture) ?? SpriteBook.Placeholder(name));
    }
}
