namespace Crownmere;

/// <summary>An item in a box with " X 5" beside it. Its layout is the part "item_count".</summary>
public sealed class XItemCount : XUIBehaviour
{
    XViewBox? Box => gameObject.Find("vb")?.GetComponent<XViewBox>();

    Label? Value => gameObject.Find("value")?.GetComponent<Label>();

    public void SetItemCount(string itemID, int count)
    {
        if (ConfigManager.GetConfig("item", itemID) is null)
        {
            GlobalManager.LogError("cannot found the item config, itemID:" + itemID);
            return;
        }
        Box?.SetItem(itemID, count);
        SetCount(count);
    }

    public void SetCount(int count) => Value.SetText($" X {count}");

    public void Clear()
    {
        Box?.Clear();
        Value.SetText("");
    }
}

/// <summary>How many of an item the player has and needs, red when there are too few.</summary>
public sealed class XItemNeed : XUIBehaviour
{
    public string item_id { get; set; } = "";

    public int need_count
    {
        get;
        set
        {
            field = value;
            if (!GlobalManager.main_actor.IsAlive())
                return;
            var own = Items.GetItemCount(item_id);
            if (Elements.Find<Label>(gameObject, "value") is { } label)
                (label.Text, label.Color) = ($"({XUtil.OutOf(own, value)})", own < value ? Palette.Crimson.Tone(0.3f) : Color.White);
            Elements.Find<XViewBox>(gameObject, "vb")?.SetItem(item_id);
        }
    }

    public override void OnStart() => RefreshOn("bagView.item_list");

    protected override void Refresh() => need_count = need_count;
}
