namespace Crownmere;

/// <summary>
/// The pictures of skills, "skill_" and the skill's id: an orb for magic and healing, a coin for the rest, each with a sign.
/// </summary>
sealed class SkillArt : IRecipes
{
    /// <summary>The signs of a hero's five skills in their order, on what is his.</summary>
    static readonly (string Hero, string Base, string[] Signs)[] s_heroes =
    [
        ("H1", "Coin_Water", ["Sword@Steel", "ShieldSword@Steel", "ShieldHalfFull@Gold", "Wall@Cream", "Medal@Gold"]),
        ("H2", "Coin_Jade", ["ArrowProjectile@Cream", "BowArrow@Gold", "ArrowProjectileMultiple@Cream", "Eye@Gold", "ArrowTopRight@Cream"]),
        ("H3", "Orb_Magic", ["Creation@Gold", "LightningBolt@Gold", "WeatherSunny@Gold", "BookOpenPageVariant@Cream", "Hexagram@Gold"]),
        ("H4", "Coin_Copper", ["Spear@Steel", "Horse@Cream", "FlagTriangle@Blood", "HorseVariant@Gold", "Horseshoe@Gold"]),
        ("H5", "Orb_Gold", ["WhiteBalanceSunny@Cream", "HandHeart@Blood", "Bird@Cream", "HeartPlus@Blood", "LampOutline@Cream"]),
        ("H6", "Coin_Blood", ["KnifeMilitary@Steel", "Skull@Jade", "Ghost@Cream", "ShoePrint@Cream", "GhostOutline@Cream"]),
        ("H7", "Orb_Water", ["Snowflake@Cream", "SnowflakeVariant@Cream", "SnowflakeAlert@Cream", "HeadSnowflake@Cream", "Mirror@Cream"]),
        ("H9", "Coin_Leather", ["Axe@Steel", "Bullhorn@Gold", "AxeBattle@Steel", "Cactus@Leaf", "Water@Blood"]),
        ("H8", "Coin_Leaf", ["Sword@Steel", "ShieldAccount@Steel", "FlagVariant@Blood", "TshirtCrew@Cream", "Clover@Leaf"]),
        ("H10", "Coin_Wood", ["BowArrow@Cream", "Lasso@Cream", "Clover@Leaf", "PineTree@Leaf", "Target@Blood"]),
        ("H11", "Orb_Leaf", ["Candle@Cream", "Bandage@Cream", "Church@Gold", "HandsPray@Cream", "AccountHeart@Blood"]),
        ("H12", "Coin_Gold", ["Fencing@Steel", "ArrowRightBold@Steel", "Numeric4Circle@Blood", "Repeat@Cream", "ShoePrint@Cream"]),
        ("H13", "Orb_Jade", ["Leaf@Leaf", "Sprout@Cream", "Paw@Cream", "Tree@Leaf", "ShieldHalfFull@Wood"]),
        ("H14", "Coin_Copper", ["BoxingGlove@Blood", "HandFrontRight@Cream", "TimerSand@Gold", "Meditation@Cream", "HeartPlus@Blood"]),
        ("H15", "Coin_Blood", ["Axe@Steel", "Paw@Cream", "AxeBattle@Steel", "Water@Blood", "EmoticonAngry@Cream"]),
        ("H16", "Coin_Steel", ["Spear@Steel", "Gate@Wood", "ShieldSword@Gold", "Wall@Stone", "ShieldRefresh@Cream"]),
        ("H17", "Coin_Water", ["Feather@Cream", "EyeCircle@Gold", "Bird@Cream", "Eye@Gold", "ArrowProjectileMultiple@Cream"]),
        ("H18", "Orb_Gold", ["Creation@Cream", "VolumeOff@Cream", "AccountArrowRight@Cream", "EyeCircle@Cream", "BookOpen@Cream"]),
        ("H19", "Coin_Stone", ["Sickle@Steel", "Ghost@Cream", "SkullCrossbones@Cream", "TimerSand@Blood", "GraveStone@Cream"]),
        ("H20", "Orb_Leaf", ["Flask@Jade", "Bomb@Steel", "FlaskRoundBottom@Blood", "Biohazard@Gold", "FlaskPlus@Jade"]),
        ("H21", "Coin_Gold", ["Sword@Steel", "Bullhorn@Cream", "Crown@Gold", "FlagVariant@Blood", "Eye@Blood"]),
        ("H22", "Orb_Blood", ["AccountVoice@Cream", "Spider@Cream", "SleepOff@Cream", "HeartBroken@Cream", "Fire@Magic"]),
        ("H23", "Coin_Water", ["Spear@Steel", "ArrowDownBold@Cream", "LightningBolt@Gold", "WeatherWindy@Cream", "Feather@Cream"]),
        ("H24", "Coin_Copper", ["Hammer@Steel", "Anvil@Steel", "Fire@Blood", "ShieldStar@Gold", "ShieldHalfFull@Steel"]),
        ("H25", "Coin_Magic", ["ShoePrint@Cream", "ShoeBallet@Cream", "KnifeMilitary@Steel", "WeatherWindy@Cream", "HandClap@Gold"]),
        ("H26", "Coin_Leather", ["Bone@Cream", "Target@Blood", "Paw@Blood", "HatFedora@Cream", "CrosshairsGps@Cream"]),
        ("H27", "Orb_Water", ["WeatherWindy@Cream", "WeatherLightning@Gold", "WeatherHurricane@Cream", "Flash@Gold", "FlashCircle@Gold"]),
        ("H28", "Orb_Gold", ["Mace@Steel", "HandHeart@Blood", "WhiteBalanceSunny@Cream", "Church@Cream", "ScaleBalance@Cream"]),
        ("H29", "Coin_Blood", ["Pirate@Cream", "HandCoin@Gold", "Anchor@Steel", "DiceMultiple@Cream", "EyeOff@Cream"]),
        ("H30", "Coin_Blood", ["Sword@Steel", "Fire@Gold", "Fireplace@Gold", "Water@Blood", "Snake@Gold"]),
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
