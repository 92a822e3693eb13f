namespace Crownmere;

/// <summary>What boxes and number fields ask of the rest of the game: mostly dialogs, opened by the names of their screens.</summary>
public static class BoxLinks
{
    const int SoulStone = 2;

    /// <summary>The name of the light round a piece of equipment, by the piece's own id; the equipment sets this when it starts.</summary>
    public static Func<string?, string?> EquipmentLight { get; set; } = static _ => null;

    /// <summary>Offers items that bring so much of a resource, by its letter; the bag sets this when it starts.</summary>
    public static Action<string, long> FetchResource { get; set; } = static (_, _) => Unbuilt.Say("resource items");

    /// <summary>Opens the store for diamonds, which sets this when it starts.</summary>
    public static Action OpenDiamondStore { get; set; } = static () => Unbuilt.Say("diamond store");

    /// <summary>Explains an item next to the finger; a piece of equipment also tells its own values.</summary>
    public static void ShowItemTip(JsonTree item, bool listHeroes = false, object? equipment = null) => ShowTip(
        item.GetInt("type") == SoulStone ? "zemStoneItem" : "zemItem", item,
        ("showCanOnEquipHeroList", listHeroes), ("equip_data", equipment));

    /// <summary>Shows a tip of one kind next to what the finger touches.</summary>
    public static void ShowTip(string type, object subject, params ReadOnlySpan<(string Key, object? Value)> more)
    {
        if (!Touches.Current.Pressed.IsAlive())
            return;
        var ps = JsonTree.Create("pos_object", Touches.Current.Pressed, "object", subject, "type", type);
        foreach (var (key, value) in more)
        {
            if (value is not null)
                ps[key] = value;
        }
        Open("TipUI", ps);
    }

    /// <summary>Lets the player type a number next to a field.</summary>
    public static void AskNumber(GameObject target, UIEventCallback callback) =>
        Open("NumInputUI", JsonTree.Create("target", target, "cb", callback));

    /// <summary>Lists items and their counts.</summary>
    public static void ShowReward(JsonTree items) =>
        Open("SpecialRewardUI", JsonTree.Create("items", JsonTree.ToID_CountArray(items), "btnTips", "", "btnTitle", ""));

    public static void Open(string screen, JsonTree ps)
    {
        if (Layouts.Has(screen))
            UIMgr.instance.ShowUI(screen, ps);
        else
            Unbuilt.Say(screen);
    }
}
