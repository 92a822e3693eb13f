namespace Crownmere;

/// <summary>
/// How much the player has of a resource or item right now, with a plus that leads to more. Its layout is the part "item_value".
/// </summary>
public sealed class XItemValueAdd : XUIBehaviour
{
    const string Resources = "user_info.score", Bag = "bagView.item_list";

    string m_itemId = "", m_path = "";

    /// <summary>The plus works.</summary>
    public bool canClick { get; set; } = true;

    public Sprite? icon => gameObject.Find("icon")?.GetComponent<Sprite>();

    public Label? label_value => gameObject.Find("value")?.GetComponent<Label>();

    public override void OnStart()
    {
        base.OnStart();
        gameObject.Find("add").SetListener(_ => FetchMore());
    }

    public void setItemId(string itemId)
    {
        if (string.IsNullOrEmpty(itemId))
            return;
        if (m_path != "")
            Player.ClearPropertyChangeEventListener(m_path, this, OnChange);
        m_itemId = itemId;
        m_path = $"{(Player.GetTree(Resources).ContainsKey(itemId) ? Resources : Bag)}.{itemId}";
        icon.SetSpriteName(ZemItemController.GetItemIcon(itemId));
        Player.SetPropertyChangeEventListener(m_path, this, OnChange);
        OnChange(XEvent.Empty);
    }

    public void updateValue(long value) => label_value.SetText(XUtil.ToFormatString(value, 1));

    void OnChange(XEvent e) => updateValue(Player.GetInt64(m_path));

    void FetchMore()
    {
        if (m_itemId == "" || !canClick)
            return;
        if (m_itemId == "D")
            UIStoredValueNew.Show();
        else if (m_itemId == "HOE1")
            UIGetItem.Show("Item", m_itemId);
        else if (ConfigManager.GetConfig("item_sell", m_itemId) is null)
            UIMgr.instance.ShowMessage(Localization.Get("ask_6"), false);
        else
            UIBuyItems.ShowUI(m_itemId, pos: UIMgr.UIWorldPosToDesktopPos(icon!.gameObject.Position));
    }
}
