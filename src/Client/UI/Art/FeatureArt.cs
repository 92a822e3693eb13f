/*
 * Turns two tables into name patterns for the sprite book. Add walks through s_features and
 * registers one pattern for each glyph, with its ids as alternatives; when a name fits,
 * Emblem.OnButton pins the glyph on the button of the group's colour, in the state that the name
 * ends with. The entries of s_bottomBar go through Emblem.Alone instead and get neither button nor
 * state. Add itself looks up no button, so a colour is first put to use when a name matches.
 */
using Material.Icons;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// The icons of the game's features, "btn_" and the feature's id: a glyph on a button whose colour says what to expect. Those of
/// the bottom bar have no button of their own, since the bar brings it.
/// </summary>
sealed class FeatureArt : IRecipes
{
    /// <summary>
    /// The colour is what follows "button_" in a button's name, and Emblem.OnButton takes that
    /// button for granted, so a new group needs a colour that the kit has. An id belongs in one
    /// group only, since a second pattern for the same name would compete with the first. Glyphs
    /// may come again: K.Crown is "ROYAL_PRIVILEGE" on amber and "LORD" on teal, and K.Medal is on
    /// teal twice. The ids go into a regular expression as they are, so a character with a meaning
    /// there would have to be escaped.
    /// </summary>
    static readonly (string Color, (K Glyph, string[] Ids)[] Features)[] s_features =
    [
        // War and contests.
        ("crimson",
        [
            (K.Horse, ["MARCH", "MINE_MARCH"]), (K.SwordFight, ["AVENGER"]), (K.BoxingGlove, ["HERO_FIGHTER"]), (K.Pickaxe, ["MINE_WAR"]),
            (K.FlagTriangle, ["UNION_BATTLE"]), (K.ShieldCrown, ["UB_WAR_GODDESS"]), (K.SwordCross, ["CROSS_TIME"]),
            (K.Skull, ["MONSTER"]), (K.ChessRook, ["CROSS_EMPIRE"]), (K.Stadium, ["ARENA"]), (K.StadiumVariant, ["CROSS_ARENA"]),
            (K.Pillar, ["ANCIENT_ARENA"]),
            (K.Fire, ["FANATICAL"]), (K.AlarmLight, ["EMERGENCY"]), (K.LightningBolt, ["MINE_ACTIVE_SKILL"]), (K.Gate, ["FUBEN"]),
            (K.ArmFlex, ["STRENGTH_RANK"]), (K.AxeBattle, ["ARMS_RACE"]), (K.ArrowProjectile, ["INDIAN_ARROWHEADS"]),
        ]),
        // Building, the map and the account.
        ("sky",
        [
            (K.AccountHardHat, ["BUILD_HIRE"]), (K.AccountKey, ["ACCOUNT_NUMBERS", "ACCOUNT_NUMBERS1"]), (K.Magnify, ["SEARCH"]),
            (K.MapSearch, ["MAP"]),
            (K.Earth, ["WORLD_MAP", "WORLD_ENTRANCE"]), (K.MapMarkerMultiple, ["SVCH"]), (K.HomeCity, ["BACK"]),
            (K.SailBoat, ["MIGRATION"]), (K.DoorOpen, ["OPEN_DAY"]),
            (K.CallMerge, ["COMBINE_SERVER"]), (K.BookOpenPageVariant, ["MINE_GUIDE"]), (K.Home, ["MINE_CITY"]), (K.Lock, ["MINE_LOCK"]),
            (K.MapMarker, ["MINE_FREE_MIGRATE"]), (K.EmailLock, ["MAIL_BD"]), (K.EmailSync, ["SWITCH_EMAIL"]),
            (K.LinkVariant, ["VIP_BINDING"]),
            (K.Headset, ["SERVICE"]), (K.EmailEdit, ["CONTACT"]), (K.Wifi, ["TEST"]), (K.FileSign, ["AGREEMENT"]),
            (K.HelpCircle, ["QUESTION"]), (K.Castle, ["CITY_RANK"]), (K.Anvil, ["FORGING"]), (K.HammerWrench, ["EQ_UP", "REFINE"]),
            (K.FlagRemove, ["UnionFlagDelete"]), (K.SwapVerticalBold, ["REPLACE"]),
        ]),
        // Magic, riddles and old things.
        ("violet",
        [
            (K.Storefront, ["MYSTERY_SHOP", "MESTERYSTORE"]), (K.Gavel, ["MYSTERY_BIDDING"]), (K.DoorClosed, ["MAGIC_GATE"]),
            (K.Telescope, ["STARGAZING"]), (K.Stamper, ["SEAL"]), (K.ChessBishop, ["HALLOWS"]), (K.Creation, ["HERO_AWK"]),
            (K.Pillar, ["ANCIENT", "ANCIENT2", "ANCIENT_NOTICE"]), (K.PotSteam, ["BAKING", "ANCIENT_BAKING"]),
            (K.AutoFix, ["MINE_COMMON_SKILL"]),
            (K.Rhombus, ["GEM"]), (K.Eye, ["EXPLORE"]), (K.BookHeart, ["TALENT"]), (K.LinkVariant, ["FETTERS"]),
            (K.Diamond, ["MINERAL_HIGHT"]),
        ]),
        // What is bought, won or given.
        ("amber",
        [
            (K.DiamondStone, ["PAYMENT", "DIAMOND", "D_1"]), (K.HandCoin, ["PAYMENT_WELFARE"]), (K.Gift, ["GIFT"]),
            (K.TreasureChest, ["H3"]),
            (K.PackageVariantClosed, ["H7"]), (K.Tag, ["KINGDOM_SALE"]), (K.Flash, ["FLASH_SALE"]),
            (K.Sprout, ["GROWTH_FUND", "GROWTH_FUND2"]),
            (K.PiggyBank, ["FUNDS"]), (K.Sale, ["DWM"]), (K.Shopping, ["VARIETY"]), (K.Crown, ["ROYAL_PRIVILEGE"]),
            (K.CardAccountDetailsStar, ["vipPass"]), (K.HandHeart, ["PAYMENT FEEDBACK"]), (K.TicketConfirmation, ["BATTLE_PASS"]),
            (K.TicketAccount, ["HERO_PASS", "NEW_HERO_PASS"]), (K.TicketPercent, ["IMGRANT_DISCOUNT"]), (K.PodiumGold, ["payment_rank"]),
            (K.SwapHorizontalBold, ["SCORE_SHOP", "SCORE_SHOP2"]), (K.ArchiveArrowDown, ["DECOMPOSE_SHOP"]), (K.Egg, ["GOLD_EGG"]),
            (K.Clover, ["LUCK_DRAW"]), (K.Dice5, ["DICE"]), (K.TreasureChest, ["RANDOM_CHEST"]),
            (K.GiftOpen, ["GIFT_CHANGE", "GIFT_CHOOSE"]),
        ]),
        // Days, tasks and company.
        ("teal",
        [
            (K.CalendarStar, ["ACTIVITY_CALENDAR", "ACTIVITY"]), (K.ScriptText, ["RENWU", "RENWU2"]), (K.CalendarCheck, ["SIGNIN_DAILY"]),
            (K.PartyPopper, ["CELEBRATION"]), (K.HandWave, ["RETURN"]), (K.Compass, ["PIONEER1", "PIONEER2", "ANCIENT_PIONEER"]),
            (K.Handshake, ["JOINT_OPS1", "JOINT_OPS2"]), (K.Carriage, ["CARRY", "ANCIENT_CARRY"]), (K.Bugle, ["WEEK_CALL"]),
            (K.Shovel, ["WEEK_WABAO"]), (K.Vote, ["VOTE_TIME"]), (K.ShieldStar, ["INCREASE"]), (K.CalendarWeek, ["SEVENDAY", "SEVENDAY2"]),
            (K.CalendarMultipleCheck, ["TOTALLOGIN"]), (K.AccountMultiple, ["FRIEND"]), (K.Medal, ["ACHIEVEMENT"]),
            (K.AccountPlus, ["INVITE"]),
            (K.Chat, ["ANCIENT_CHAT"]),
            (K.Crown, ["LORD"]), (K.Podium, ["LORD_RANK"]), (K.Medal, ["TITLE"]), (K.ShieldCross, ["LORD_SUIT", "RANK_EQUIP"]),
            (K.LockOpenVariant, ["TXK_UNLOCK"]),
        ]),
        // Feasts, clothes and hearts.
        ("tile",
        [
            (K.DramaMasks, ["THEME_ACTIVITY", "ThemeA"]), (K.Firework, ["FESTIVAL_ACTIVITY"]), (K.GiftOpen, ["FES_DAILY"]),
            (K.EggEaster, ["Easter"]),
            (K.FlowerTulip, ["GLAMOUR"]), (K.LeafMaple, ["AUTUMN_TREASURE"]), (K.HumanFemaleDance, ["DANCE"]), (K.Hanger, ["SKIN"]),
            (K.Castle, ["CITY_SKIN"]), (K.HorseVariant, ["MARCH_SKIN"]), (K.SignText, ["SIGN_SKIN"]), (K.TshirtCrew, ["HERO_SKIN"]),
            (K.HeartMultiple, ["GIRL_GIFT_CHOOSE", "GIRL_PREVIEW"]),
        ]),
        // Healing and gathering.
        ("leaf",
        [
            (K.HeartPulse, ["WAR_HOSPITAL"]), (K.HeartPlus, ["RESTORE", "MINE_HERO_RESURRECT"]), (K.Binoculars, ["MINE_PATROL_SEARCH"]),
            (K.Basket, ["QuickCollect"]),
        ]),
    ];

    /// <summary>
    /// Unlike the ids above, the first field is a piece of pattern: "HEROS?|MINE_HERO" takes in
    /// "btn_HERO", "btn_HEROS" and "btn_MINE_HERO", and "(?:MINE_)?MAIL" both "btn_MAIL" and
    /// "btn_MINE_MAIL".
    /// </summary>
    static readonly (string Ids, K Glyph, Finish Finish)[] s_bottomBar =
    [
        ("HEROS?|MINE_HERO", K.ShieldSword, Finish.Steel), ("BARRIERALL", K.SwordCross, Finish.Steel),
        ("(?:MINE_)?PACK", K.TreasureChest, Finish.Gold),
        ("(?:MINE_)?MAIL", K.Email, Finish.Cream), ("UNION", K.Flag, Finish.Blood), ("MORE", K.DotsHorizontalCircle, Finish.Cream),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The loop variables are new in each round, so every lambda keeps its own glyph and
        // colour.
        foreach (var (color, features) in s_features)
        {
            // The ids sit in a group that does not capture, which makes the state group 1. For
            // K.Horse, "btn_MARCH_pressed" gives "_pressed" and so the button
            // "button_crimson_pressed", while plain "btn_MARCH" leaves the group empty and gives
            // "button_crimson".
            foreach (var (glyph, ids) in features)
                book.AddPattern($"btn_(?:{string.Join('|', ids)}){Emblem.States}", match =>
                    Emblem.OnButton(glyph, color, match.Groups[1].Value));
        }
        // The brackets are needed because a field may hold a "|": without them "btn_" would belong
        // to the first alternative only. No states are added, so the match is not read, and the
        // size is 48 where an icon on a button has 60.
        foreach (var (ids, glyph, finish) in s_bottomBar)
            book.AddPattern($"btn_(?:{ids})", _ => Emblem.Alone(glyph, finish, 48));
    }
}
