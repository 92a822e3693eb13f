namespace Crownmere;

/// <summary>What selling an item brings: money, diamonds and other values, an item, or one of several.</summary>
public sealed class XItemPricePanel : XUIBehaviour
{
    const int MostBoxes = 5;

    static readonly (string Key, string Icon)[] s_values =
    [
        ("money", "Icon_coin"), ("diamond", "Icon_diamond"), ("stamina", "Icon_stamina"), ("energy", "icon_energy"),
        ("wood", "icon_wood"), ("water", "icon_water"), ("crystal", "icon_crystal"),
    ];

    /// <summary>What the sale brings: "money" or another value with its amount, and "item_list".</summary>
    public JsonTree price { get; private set; } = new();

    public void SetPrice(JsonTree item, int num = 1)
    {
        price = new();
        if (Elements.Find<XLayout>(gameObject, "CanGetPanel") is not { } panel)
            return;
        panel.Clear();
        var row = panel.AddHorizontal().SetCSSTag("item_price");
        var (valueKey, value) = ("", 0);
        foreach (var (key, icon) in s_values)
        {
            var each = item.GetInt("sale_get_" + key);
            if (each <= 0)
                continue;
            (valueKey, value) = (key, each * num);
            Add<XIconCount>(row, "Icon_value")?.SetIconCount(icon, value, " X ");
        }
        if (item.GetStringList("sale_get_item") is [var id, var text] && int.TryParse(text, out var count))
        {
            Add<XItemCount>(row, "item_count")?.SetItemCount(id, count * num);
            price["item_list"] = new List<string> { id, $"{count * num}" };
        }
        ShowChoice(row, item.GetStringList("random_box_item_list"));
        price[valueKey] = value;
        panel.Layout();
    }

    /// <summary>The list holds three texts for each item, the first being its id.</summary>
    static void ShowChoice(XLayout row, List<string> items)
    {
        if (items.Count == 0 || Add<XList>(row, "random_box_item_list") is not { } list)
            return;
        list.Resize(Math.Min(items.Count / 3, MostBoxes));
        for (var i = 0; i < list.count; i++)
            list[i].gameObject.FindComponent<XViewBox>()?.SetItem(items[3 * i]);
    }

    static T? Add<T>(XLayout row, string style) where T : class
    {
        row.AddWidget(style, out var widget);
        return widget?.gameObject.FindComponent<T>();
    }
}
