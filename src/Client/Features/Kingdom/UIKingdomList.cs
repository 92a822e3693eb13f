/*
 * Lists the home kingdoms that aren't hidden and hands the number of the chosen one to the
 * callback given to Show. OnShow sets the callback and the discount switch before it fills the
 * list, since ShowRow relies on both fields. Each row is named after its kingdom's number, by
 * which ScrollTo finds it after a search in UIEarthSearch.
 */
namespace Crownmere;

/// <summary>All kingdoms with their kings, and whether they take in lords from elsewhere. What a choice means the opener decides.</summary>
public sealed class UIKingdomList : XUI
{
    Action<int>? m_cb;

    bool m_isCheap;

    public UIKingdomList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Gets the number of the kingdom that was chosen.</param>
    public static void Show(Action<int>? cb) => UIMgr.instance.ShowUI("KingdomListUI", JsonTree.Create("cb", cb));

    public override void OnStart() => xButton("DetailBtn").SetListener(_ => UIEarthSearch.Show(ScrollTo));

    public override void OnShow(XEvent e)
    {
        (m_cb, m_isCheap) = (e.ps["cb"] as Action<int>, Features.CheckFeatureIsUnlock("IMGRANT_DISCOUNT"));
        var own = Servers.GetCurKid();
        var kingdoms = ServerListController.GerServerInfo().GetSubJsonTreeList("server").FindAll(
            static kingdom => ServerListController.IsHome(kingdom) && !WorldController.HideInServer(kingdom, false));
        xWidget<XList>("list").Fill(kingdoms, (row, kingdom) => ShowRow(row, kingdom, own));
    }

    public override void OnClickScreen() => CloseUI();

    void ShowRow(GameObject row, JsonTree kingdom, int own)
    {
        var (kid, card) = (kingdom.GetInt("kid"), new KingdomCard(kingdom));
        row.Name = $"{kid}";
        row.GetWidget<Label>("Kingdom").SetText(card.Name(own));
        row.GetWidget<Label>("Union")
            .SetText($"{Localization.Get("Maincity_291")} {(card.Union == "" ? Localization.Get("Maincity_292") : card.Union)}");
        row.GetWidget<Label>("King").SetText(card.King);
        row.GetWidget<Label>("State").SetText(card.Status);
        row.GetWidget<Label>("State").Color = card.StatusColor;
        var protection = row.GetElement("ProtectTime");
        // Has to come before the discount below, which depends on whether this element is active.
        card.CountProtection(protection);
        ShowSign(row, "Flag", "flag_", kingdom.GetString("gCountryCode"));
        ShowSign(row, "EmpireTitle", "empire_title_", kingdom.GetString("serverTitle"));
        var discount = kingdom.GetFloat("discount", 1);
        // The discount is a share of the price: 0.8 can show the sign, while 1, the value when
        // none is given, hides it. An active protection element hides it too.
        row.GetElement("Discount").SetActive(!protection.ActiveSelf && m_isCheap && discount < 1);
        row.GetWidget<Label>("Discount").SetText(
            $"{Localization.Get("word_function_migrant2")} {XUtil.ToDiscount(discount)}");
        // Without a callback nothing happens, and the list stays open unless the callback closes
        // it.
        row.GetElement("GoToBtn").SetListener(_ => m_cb?.Invoke(kid));
    }

    static void ShowSign(GameObject row, string name, string prefix, string sign)
    {
        row.GetElement(name).SetActive(sign != "");
        // For an empty sign the element is only hidden, so no picture is looked up by the bare
        // prefix.
        if (sign != "")
            row.GetWidget<Sprite>(name).SetSpriteName(prefix + sign);
    }

    void ScrollTo(int kid)
    {
        // A kingdom that the filter in OnShow left out has no row, so the search ends in the
        // message.
        if (Elements.Find(xWidget<XList>("list").gameObject, $"{kid}") is { } row)
            xWidget<ScrollView>("list").SetGameObjectOnView(row, instant: false);
        else
            UIMgr.instance.ShowMessage("Maincity_302");
    }
}
