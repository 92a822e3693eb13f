/*
 * Offers the badges that are keys of the price table and sells the chosen one for diamonds. OnShow
 * drops an earlier choice, draws at once from what Alliance holds and again when the reply to
 * GetMyUnionInfo comes. Clicks on rows and both draws end in Choose, which sets iconId and redraws
 * the preview, the price and the button.
 */
namespace Crownmere;

/// <summary>Gives the alliance another banner, for diamonds.</summary>
public sealed class UIChangeStrongestUnionIcon : XUI
{
    string iconId = "", selfIconId = "";

    public UIChangeStrongestUnionIcon() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Prices => ConfigManager.GetTable("union").GetTree("flag_price");

    public static void Show() => UIMgr.instance.ShowUI("ChangeStrongestUnionIconUI");

    public override void OnStart() => xButton("SelectIconBtn").SetListener(_ => Buy(iconId));

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("list").Fill(Prices.GetKeys(), (row, badge) =>
        {
            row.Name = badge;
            row.GetWidget<Sprite>("badge").SetSpriteName(badge);
            row.SetListener(_ => Choose(badge));
        });
        iconId = selfIconId;
        Refresh();
        Alliance.GetMyUnionInfo(WhileOpen(_ => Refresh()));
    }

    /// <summary>Another officer may change the banner too. What the player has chosen himself stays chosen.</summary>
    protected override void Refresh()
    {
        var badge = Alliance.gImg;
        // Compared before selfIconId is overwritten: equal ids mean that nothing else was chosen.
        // With both at "a" and a new badge "b" the choice follows to "b"; an iconId of "c" stays.
        var chosen = iconId == selfIconId ? badge : iconId;
        selfIconId = badge;
        Choose(chosen);
    }

    /// <summary>
    /// The badge comes as an argument, so another choice during the purchase doesn't change what is
    /// set.
    /// </summary>
    void Buy(string badge) => Shop.UseDiamond(Prices.GetInt(badge), () => Alliance.SetGroupImg(badge, WhileOpen(_ => CloseUI())),
        ZemShopController.EUseDiamondTipFlag.CHANGE_UNION_FLAG_ICON);

    void Choose(string badge)
    {
        var isOwn = badge == selfIconId;
        iconId = badge;
        xWidget<Sprite>("SelectIcon").SetSpriteName(badge);
        xSubObject("PriceInfo").SetActive(!isOwn);
        xSubObject("buttons").LayRow(gap: 16);
        xLabel("Price").SetText(Prices.GetInt(badge).ToString());
        xButton("SelectIconBtn").SetTextKey(isOwn ? "word_using" : "word_modify");
        xButton("SelectIconBtn").IsEnabled = !isOwn;
        foreach (var row in xWidget<XList>("list"))
            row.gameObject.GetElement("selectedicon").SetActive(row.gameObject.Name == badge);
    }
}
