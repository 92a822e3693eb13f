namespace Crownmere;

/// <summary>One frame for the lord's face, with what the player has of it. Frames can run out, and then count as not owned.</summary>
/// <param name="Id">The row of "lord_head".</param>
/// <param name="View">All faces and frames, as "LordAction.avatarView" told them.</param>
sealed record HeadFrame(string Id, JsonTree Row, JsonTree View)
{
    public int Status
    {
        get => View.GetInt("avatar_box_list." + Id, LookRules.NotOwned);
        set => View.SetInt("avatar_box_list." + Id, value);
    }

    /// <summary>When it runs out; 0 for never.</summary>
    public int End => View.GetInt("avatar_box_time_list." + Id);

    public bool IsExpired => End >= 1 && End <= Now;

    public bool IsOwn => Status is LookRules.Owned or LookRules.InUse or LookRules.New && !IsExpired;

    public bool IsForGood => IsOwn && End == 0;

    /// <summary>Whether the player wears it for some days, and has what prolongs that or lets him keep it.</summary>
    public bool CanLast => Status == LookRules.InUse && End > 0 && HasItem;

    public string Name => Row.GetString("item") is { Length: > 0 } item
        ? ZemItemController.GetItemName(item) : Localization.Get(Row.GetString("name"));

    /// <summary>Whether an item that brings it is in the bag.</summary>
    public bool HasItem => Bag.GetItemCount(Row.GetString("item")) > 0
        || Row.GetSubJsonTree("item_limit") is { } limited && limited.GetKeys().Exists(key => Bag.GetItemCount(limited.GetString(key)) > 0);

    /// <summary>What the player has of a frame now.</summary>
    public static HeadFrame Of(string id) => new(id, ConfigManager.GetRow("lord_head", id), Player.GetTree("avatarView"));

    public static List<HeadFrame> All(JsonTree view) =>
    [
        .. ConfigManager.GetTable("lord_head").Where(static pair =>
            pair.Value is JsonTree row && row.GetInt("isShow") != 0
            && row.GetInt("type") is 2 or 3).Select(pair => new HeadFrame(pair.Key, (JsonTree)pair.Value!, view)),
    ];

    /// <summary>The hero who brings it, and how far he must have come; empty for none.</summary>
    public string HeroNeeds()
    {
        if (Row.GetString("hero") is not { Length: > 0 } hero)
            return "";
        var needed = ConfigManager.GetRow("pux_hero", hero);
        return Localization.Get("frame_hero", HeroController.NameOf(hero),
            HeroController.QualityToName(needed.GetInt("unlock_frame1"), true), needed.GetInt("unlock_frame2"));
    }

    /// <summary>What it gives: part "1" while it is worn, "2" as long as the player has it. Only one bonus counts.</summary>
    public (string Key, float Value)? Bonus(string part) =>
        ConfigManager.GetConfig("lord_head_effect", Id)?.GetSubJsonTree(part) is { } row
            && row.GetSubJsonTree("effect") is { } effects && effects.GetKeys() is [var key, ..]
            ? ($"buff_name_{row.GetInt("target_f")}_{key}", effects.GetFloat(key)) : null;

    public static string Text((string Key, float Value) bonus) =>
        $"{Localization.Get(bonus.Key)}: {XUtil.ToPercent(bonus.Value)}";
}
