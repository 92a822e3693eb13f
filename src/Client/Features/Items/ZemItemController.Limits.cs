namespace Crownmere;

/// <remarks>Heads, skins and other things that a player needs only once.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>Whether an item still brings something new; a head or a skin that is owned for good doesn't.</summary>
    public bool CheckLimitItemUnlock(string itemId)
    {
        var type = TypeOf(itemId);
        return type switch
        {
            enItemType.LORD_HEAD_FRAME => !GetLordHeadPerpetualId(itemId, out var head)
                || GetItemCount(itemId) < 1 && !HeadFrame.Of(head).IsForGood,
            enItemType.HeroSkin => !Heroes.CheckHaveHeroSkinByByHeroSkinId(itemId),
            _ => !IsSkinItem(type, itemId, out var days) || days > 0
                || GetItemCount(itemId) < 1 && !Skins.ActivatedPerpetualSkin(type, itemId),
        };
    }

    /// <summary>How many of an item one exchange may take.</summary>
    /// <param name="tip">Says why there is a limit.</param>
    public static int GetItemMaxExchangeCount(string itemId, out string? tip)
    {
        tip = null;
        var type = TypeOf(itemId);
        if (ConfigManager.GetConfig("tolvar_rule", "item_exchange_once") is not { } limits || IsSkinItem(type, itemId, out _))
            return int.MaxValue;
        if (SkinKind.Find((int)type) is not null)
            tip = Localization.Get("word_ThemeA_duihuan");
        var limit = limits.GetInt(type switch
        {
            enItemType.LORD_HEAD_FRAME => "FRAME",
            enItemType.CastleSkin => "CSIT",
            enItemType.MarchSkin => "MSIT",
            enItemType.HeroSkin => "HSKIN",
            _ => "",
        });
        return limit > 0 ? limit : int.MaxValue;
    }

    /// <summary>The head that an item grants for good.</summary>
    public static bool GetLordHeadPerpetualId(string itemId, out string head) =>
        (head = MainActorController.FindHead(row => row.GetString("item") == itemId)) != "";

    /// <summary>The head that an item grants, be it for a time.</summary>
    public static bool GetLordHeadId(string itemId, out string head) => (head = MainActorController.GetLordHeadBoxIdByItemId(itemId)) != "";

    public static JsonTree? GetLordHeadCfg(string itemId, out string head) =>
        GetLordHeadId(itemId, out head) ? ConfigManager.GetConfig("lord_head", head) : null;

    /// <summary>Whether a thing is one of the resources that packs hold.</summary>
    public static bool ComesInPacks(string id) => ResName_Type(id) is >= enItemType.GOLD_RES and <= enItemType.RICE_RES;

    /// <summary>How much of a resource all its packs in the bag hold.</summary>
    public long GetResAllPackNum(enItemType type)
    {
        if (type is < enItemType.GOLD_RES or > enItemType.RICE_RES)
        {
            GlobalManager.LogError("error GetResAllPackNum " + type);
            return 0;
        }
        return ItemsByType[type].Sum(item => GetItemCount64(item.GetString("id")) * item.GetInt64($"effect.{ResType_Name(type)}"));
    }
}
