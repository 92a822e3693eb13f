/*
 * Asks for consent to a price but takes no payment: Confirm closes the dialog and passes the state
 * of the check box to the callback, which does the rest. Show packs its arguments into viewData,
 * and OnShow picks the button for one or two currencies and fills it.
 */
namespace Crownmere;

/// <summary>Asks whether to pay a price, of one or two currencies, and perhaps one more thing with a check box.</summary>
public sealed class UIBuyItemMessageBox : XUI
{
    public UIBuyItemMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Told when the player agrees; "checkbox_value" says whether the box is ticked.</param>
    public static void Show(string icon_sprite_name, long price, string message, UIEventCallback? cb, bool show_check_box = false,
        string icon_sprite_name2 = "", long price2 = 0, string check_box_msg = "prison_55", bool check_box_value = false) =>
        UIMgr.instance.ShowUI("BuyItemMessageBox", JsonTree.Create("icon_sprite_name", icon_sprite_name, "price", price,
            "message", message, "cb", cb, "show_check_box", show_check_box, "icon_sprite_name2", icon_sprite_name2, "price2", price2,
            "check_box_msg", check_box_msg, "check_box_value", check_box_value));

    public override void OnShow(XEvent e)
    {
        // The second sprite name decides, not price2: a second price without a sprite is not
        // shown.
        var hasTwo = e.ps.GetString("icon_sprite_name2") != "";
        foreach (var name in (ReadOnlySpan<string>)["btn", "btn2"])
        {
            var button = xSubObject(name);
            // Exactly one button is visible: with one currency the comparison holds for "btn",
            // with two for "btn2".
            button.SetActive(hasTwo == (name == "btn2"));
            button.SetListener(_ => Confirm());
        }
        if (hasTwo)
        {
            ShowPrice("icon1", "Text1", "icon_sprite_name", "price");
            ShowPrice("icon2", "Text2", "icon_sprite_name2", "price2");
            // Laid out once both prices are written, because their length affects the row.
            xSubObject("btn2/cost").LayRow();
        }
        else if (IsItem(e.ps.GetString("icon_sprite_name")))
            xWidget<PriceTag>("btn").Show(e.ps.GetString("icon_sprite_name"), e.ps.GetInt64("price"));
        else
            xWidget<PriceTag>("btn").Show(e.ps.GetString("icon_sprite_name"), e.ps.GetInt64("price"), isAffordable: true);

        xWidget<Sprite>("picture").SetSpriteName(e.ps.GetString("icon_sprite_name"));
        xLabel("Message").SetText(e.ps.GetString("message"));
        xLabel("desc").SetTextKey(e.ps.GetString("check_box_msg"));
        xSubObject("checkbox_bg").SetActive(e.ps.GetBool("show_check_box"));
        // Set even when the box is hidden, so the callback then receives check_box_value
        // unchanged.
        CheckBox.Value = e.ps.GetBool("check_box_value");
    }

    Toggle CheckBox => xWidget<Toggle>("checkbox_bg");

    /// <summary>An item's picture has its id. Who asks for an event's coins has seen that there are enough.</summary>
    static bool IsItem(string icon) => ConfigManager.GetTable("item").ContainsKey(icon);

    /// <summary>
    /// The last two parameters are keys into viewData, not the sprite and price themselves.
    /// </summary>
    void ShowPrice(string icon, string text, string sprite, string price)
    {
        xWidget<Sprite>(icon).SetSpriteName(viewData!.GetString(sprite));
        xLabel(text).SetText(XUtil.ToFormatString(viewData.GetInt64(price), 1));
    }

    void Confirm()
    {
        // Closes first, so that a screen opened by the callback comes after this one has gone. The
        // callback and the box are still read afterwards.
        CloseUI();
        (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("checkbox_value", CheckBox.Value));
    }
}
