namespace Crownmere;

/// <summary>
/// How much the player has of a resource or item right now, with a plus that leads to more. Its layout is the part "item_value".
/// </summary>
public sealed class XItemValueAdd : XUIBehaviour
{
    const string Resources = "user_info.score", Bag = "bagView.item_list";

    string m_path = "";

    /// <summary>The plus works.</summary>
    public bool canClick { get; set; } = true;

    public Sprite? icon => gameObject.Find("icon")?.GetComponent<Sprite>();

    public Label? label_value => gameObject.Find("value")?.GetComponent<Label>();

    public void setItemId(string itemId)
    {
        if (string.IsNullOrEmpty(itemId))
            return;
        if (m_path != "")
            Player.ClearPropertyChangeEventListener(m_path, this, OnChange);
        m_path = $"{(Player.GetTree(Resources).ContainsKey(itemId) ? Resources : Bag)}.{itemId}";
        icon.SetSpriteName(ZemItemController.GetItemIcon(itemId));
        gameObject.Find("add").LeadTo(WayToMore(itemId) is { } open ? () => Fetch(open) : null);
        Player.SetPropertyChangeEventListener(m_path, this, OnChange);
        OnChange(XEvent.Empty);
    }

    public void updateValue(long value) => label_value.SetText(XUtil.ToFormatString(value, 1));

    void OnChange(XEvent e) => updateValue(Player.GetInt64(m_path));

    void Fetch(Action open)
    {
        if (canClick)
            open();
    }

    /// <summary>Null for what can only be found or won.</summary>
    Action? WayToMore(string itemId) => itemId switch
    {
        "D" => static () => UIStoredValueNew.Show(),
        "HOE1" => () => UIGetItem.Show("Item", itemId),
        _ when ConfigManager.GetConfig("item_sell", itemId) is null => null,
        _ => () => UIBuyItems.ShowUI(itemId, pos: UIMgr.UIWorldPosToDesktopPos(icon!.gameObject.Position)),
    };
}
