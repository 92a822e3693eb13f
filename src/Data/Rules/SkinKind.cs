namespace Crownmere;

/// <summary>A kind of skin for what others see of a lord on the map, with its names. Each skin of a kind has a number.</summary>
/// <param name="Type">The type of its items.</param>
/// <param name="Name">What its places among a player's data begin with.</param>
/// <param name="Table">The table of its items; what a skin gives stands in two more beside it.</param>
/// <param name="Pack">What the packs that sell it begin with.</param>
/// <param name="Action">The group of actions that the server has for it.</param>
/// <param name="Feature">Its door.</param>
/// <param name="OnMap">Where a player's choice for the map stands.</param>
/// <param name="Icon">The items of whole skins begin with this, and their pictures.</param>
/// <param name="Fragment">The same for the pieces from which they are made.</param>
public sealed record SkinKind(int Type, string Name, string Table, string Pack, string Action, string Feature, string OnMap, string Icon,
    string Fragment)
{
    /// <summary>Ends a skin that doesn't end. The number is a day in 2031, but means never.</summary>
    public const int ForEver = 1945413375;

    /// <summary>The skin that everybody has, and which nothing is written about.</summary>
    public const string Default = "0";

    /// <summary>Whose boosts count: of the skin that is worn, or of all.</summary>
    public const int WhileWorn = 1, WhileOwned = 2;

    /// <summary>Where a player's skins are kept.</summary>
    public const string Record = "buySkinPack";

    public static readonly SkinKind
        Castle = new(666, "castle", "skin", "skin", "CastleSkinAction", "CITY_SKIN", "castle_map_skin", "CSKIN_", "CSIT_"),
        March = new(667, "march", "march_skin", "march", "MarchSkinAction", "MARCH_SKIN", "march_map_skin", "MS_", "MSIT_"),
        Sign = new(668, "sign", "sign", "sign", "SignatureSkinAction", "SIGN_SKIN", "sign__map_skin", "SIGN_", "SIIT_"); // sic

    public static readonly IReadOnlyList<SkinKind> All = [March, Castle, Sign];

    public string Worn => Name + "_skin";

    public string Owned => Worn + "_list";

    public string Effects => Table + "_effect";

    public string Levels => Table + "_lv";

    public static SkinKind? Find(int type) => All.FirstOrDefault(kind => kind.Type == type);
}
