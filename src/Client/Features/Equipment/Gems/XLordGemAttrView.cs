/*
 * Draws one socket in one of three states: locked, open and empty, or filled. SetGemView first
 * settles which gem to show, switches the parts of the layout by that, and fills in only the parts
 * that the state needs. The returned value speaks of the lock alone, so an empty open socket gives
 * true as well.
 */
namespace Crownmere;

/// <summary>One socket of a piece: what opens it, or which gem sits in it and what that does.</summary>
public sealed class XLordGemAttrView : XUIBehaviour
{
    /// <param name="gem_id">Another gem than the piece has there.</param>
    /// <returns>Whether the socket is open.</returns>
    public bool SetGemView(LordEquipData equip, int pos, string gem_id = "")
    {
        var isOpen = EquipController.CheckEquipGemIsUnlock(equip, pos);
        // A locked socket counts as empty whatever it is given; otherwise gem_id goes before the
        // gem that the piece holds there.
        var gem = !isOpen ? "" : gem_id != "" ? gem_id : equip.GemData.GetString($"{pos}");
        xSubObject("gem_lock").SetActive(!isOpen);
        xSubObject("LockTip").SetActive(!isOpen);
        xSubObject("gem_add").SetActive(isOpen && gem == "");
        foreach (var part in (ReadOnlySpan<string>)["gem_bg", "gem_sp", "AttrLine"])
            xSubObject(part).SetActive(gem != "");
        if (!isOpen)
            xLabel("LockTip").SetText(EquipController.GetEquipUnlockDes(pos, true, false));
        if (gem == "")
            return isOpen;
        var item = ZemItemController.GetItemCfg(gem) ?? JsonTree.Empty;
        xWidget<Sprite>("gem_sp").SetSpriteName(item.GetString("iconName"));
        // Keeps the index within the table and off its entry 0: with 7 backgrounds, quality 0
        // takes entry 1 and quality 9 takes entry 6.
        var quality = Math.Clamp(item.GetInt("quality"), 1, ItemBox.s_itemQualityBg.Length - 1);
        xWidget<Sprite>("gem_bg").SetSpriteName(ItemBox.s_itemQualityBg[quality]);
        var more = ConfigManager.GetRow("lord_eq_str", $"{equip.eq_lv}").GetFloat("gem_add");
        var effects = GemController.GetGemEffect(gem);
        xWidget<XList>("AttrLine").Fill(effects.Keys, (line, key) =>
        {
            // The bonus from the piece's level stands beside the gem's own value and isn't summed
            // into it: with gem_add 0.2 and a value of 0.1, the added part is 0.02 as a
            // percentage.
            var value = effects.GetFloat(key);
            var added = more > 0 ? $" {Tints.Better}+{XUtil.ToPercent(more * value)}[-]" : "";
            line.GetComponent<Label>().SetText(
                $"{Localization.Get("buff_name_" + key)} {PropertyFormatMgr.FormatPropValue(key, value)}{added}");
        });
        return true;
    }
}
