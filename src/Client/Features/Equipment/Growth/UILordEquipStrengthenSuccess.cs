/*
 * Compares what a piece adds at two levels, and shows this as a screen after a successful
 * strengthening. ShowEffects is shared: XLordEquipStrengthen uses it to preview the next level,
 * while OnShow here compares the level before with the present one. The piece must therefore
 * already carry its new level when Show is called.
 */
namespace Crownmere;

/// <summary>A piece has become stronger: what it adds now.</summary>
public sealed class UILordEquipStrengthenSuccess : XUI
{
    const string Gems = "gem";

    public UILordEquipStrengthenSuccess() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="lastLv">How strong it was before.</param>
    public static void Show(LordEquipData equip_data, int lastLv) =>
        UIMgr.instance.ShowUI("LordEquipStrengthenSuccessUI", JsonTree.Create("equip_data", equip_data, "last_lv", lastLv));

    /// <summary>A row for each thing that a piece adds, and one for what its strength adds to its gems.</summary>
    public static void ShowEffects(XList list, LordEquipData piece, int lv, int nextLv)
    {
        // The rows follow the keys of the higher level, so an effect that first appears there gets
        // a row too. If a piece went from 5 to 7, each row sets level 5 against level 7. At the
        // highest level the preview passes the same level twice.
        var (now, next) = (Effects(piece, lv), Effects(piece, nextLv));
        list.Fill(next.Keys, (row, key) =>
        {
            var isGems = key == Gems;
            row.GetComponent<Change>()!.Show(Localization.Get(isGems ? "extraGemBuff" : "buff_name_" + key), now.GetFloat(key),
                next.GetFloat(key), value =>
                    isGems ? XUtil.ToPercent(value) : PropertyFormatMgr.FormatPropValue(key, (float)value));
            row.GetElement("btn_detail").LeadTo(isGems ? static () => UITip.ShowTextTip(Localization.Get("eqiStrGemDesc")) : null);
        });
    }

    public override void OnStart() => xButton("btn_ok").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        var piece = (LordEquipData)e.ps["equip_data"]!;
        xLabel("label_des").SetText(Localization.Get("equipmentUpDesc6", piece.eq_lv));
        xWidget<XZemViewBox>("eq_1").SetItem(piece.ItemCfg);
        xLabel("label_lv_cur").SetText(BuildingStars.Level(piece.eq_lv));
        ShowEffects(xWidget<XList>("list"), piece, e.ps.GetInt("last_lv"), piece.eq_lv);
    }

    static JsonTree Effects(LordEquipData piece, int level)
    {
        var effects = ZemItemController.GetLordEquipProp(ConfigManager.GetConfig("tolvar_eq_effect", piece.Id), level);
        // The gem bonus joins the effects under a key of its own, and only when it is above zero,
        // so levels without it get no gem row. ShowEffects knows the row by this key and gives it
        // another name, format and tip.
        if (ConfigManager.GetConfig("lord_eq_str", $"{level}")?.GetFloat("gem_add") is > 0 and var gems)
            effects[Gems] = gems;
        return effects;
    }
}
