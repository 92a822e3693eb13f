namespace Crownmere;

/// <summary>An item's icon with a number; a tap tells its name and what it is for.</summary>
public sealed class XItem : XUIBehaviour
{
    /// <summary>The item, "id" and "num".</summary>
    public JsonTree? data
    {
        get;
        set
        {
            field = value;
            var name = Row?.GetString("iconName");
            if (!string.IsNullOrEmpty(name))
                icon?.SetTextureBySpriteName(name);
            labelNums.SetInt(value?.GetInt("num") ?? 0);
        }
    }

    /// <summary>Takes the place of the item's own tip.</summary>
    public string stringTip { get; set; } = "";

    public XSpriteTexture? icon => gameObject.GetWidget<XSpriteTexture>("icon");

    public Label? labelNums => gameObject.GetWidget<Label>("labelNums");

    JsonTree? Row => ConfigManager.GetConfig("item", data?.GetString("id") ?? "");

    public override void OnStart()
    {
        Elements.Find(gameObject, "iconBg/icon").SetTip(() =>
        {
            if (stringTip != "")
                UITip.ShowTextTip(stringTip);
            else if (Row is { } row)
                UITip.ShowTextTip($"{Localization.Get(row.GetString("name"))}\n{Localization.Get(row.GetString("describe"))}");
        });
    }

    public void setText(string txt) => labelNums.SetText(txt);

    public void setTip(string tip) => stringTip = tip;
}

/// <summary>A sprite that shows an item by its id.</summary>
public sealed class XItemIcon : XUIBehaviour
{
    public void SetItemId(string id)
    {
        if (ConfigManager.GetConfig("item", id) is { } row)
            GetComponent<Sprite>().SetSpriteName(row.GetString("iconName"));
        else
            GlobalManager.LogError(string.IsNullOrEmpty(id) ? "XItemIcon SetItemId is null " : "XItemIcon SetItemId cfg is null " + id);
    }
}

/// <summary>A sprite that shows an item by its id, with a number beside it.</summary>
public sealed class XItemNums : XUIBehaviour
{
    public void SetItem(string id, int count)
    {
        if (ConfigManager.GetConfig("item", id) is null)
        {
            GlobalManager.LogError(string.IsNullOrEmpty(id) ? "XItemNums SetItemId is null " : "XItemNums SetItemId cfg is null " + id);
            return;
        }
        gameObject.Find("item_icon")?.GetComponent<XItemIcon>()?.SetItemId(id);
        gameObject.Find("num")?.GetComponent<Label>().SetInt(count);
    }
}
