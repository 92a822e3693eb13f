/*
 * Shows what a skin gives at its level and at the next one, and raises it for items. OnShow takes
 * the starting level, and after each upgrade OnRaised reads the new one from Skins. Refresh
 * redraws everything from lv and the level table: Boosts and Power produce the rows of gains, and
 * ShowPrice sets up the cost and the button. It is also registered for changes of the bag's item
 * list, since the price display depends on what the player owns.
 */
namespace Crownmere;

/// <summary>Raises a skin by a level: what it gives now and then, and what that costs.</summary>
public sealed class UISkinUpgrage : XUI // sic
{
    /// <summary>
    /// Kept outside viewData, whose "lv" remains the level at opening while this one rises with
    /// each upgrade.
    /// </summary>
    int lv;

    public UISkinUpgrage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    enItemType Kind => viewData!["type"] is enItemType type ? type : enItemType.none;

    int Skin => viewData!.GetInt("cate_id");

    int Most => viewData!.GetInt("max_lv");

    /// <param name="cb">Told of every level.</param>
    public static void Show(int lv, enItemType type, int cate_id, int max_lv, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("SkinUpgrageUI", JsonTree.Create("lv", lv, "type", type, "cate_id", cate_id, "max_lv", max_lv, "cb", cb));

    public override void OnStart() => RefreshOn("bagView.item_list");

    public override void OnShow(XEvent e)
    {
        lv = e.ps.GetInt("lv");
        Refresh();
    }

    protected override void Refresh()
    {
        var isTop = lv >= Most;
        xWidget<Sprite>("picture").SetSpriteName(MarchSkinController.GetSkinIcon(Kind, Skin));
        xLabel("skinName").SetText(MarchSkinController.GetMarchSkinName(Kind, $"{Skin}"));
        // Below the top the next level is announced, at the top the present one: level 3 of 5
        // shows 4, level 5 of 5 shows 5.
        var (title, level) = isTop ? ("Rampart_52", lv) : ("castle_nextLevel", lv + 1);
        xLabel("level").SetText($"{Localization.Get(title)} {BuildingStars.Level(level)}");
        // One star for each possible level, the first lv of them lit: at 3 of 5, indexes 0 to 2
        // are on and 3 and 4 are off.
        xWidget<XList>("stars").Fill(Enumerable.Range(0, Most), (star, i) =>
            star.GetComponent<Sprite>().SetSpriteName(i < lv ? "star_on" : "star_off"));
        // The table holds groups for each skin, and each group has a row per level. Every group
        // becomes a pair of its present and next row, with no next row at the top. Groups without
        // an effect at the present level are dropped, which Boosts relies on when it reads
        // "effect" without a null check.
        var groups = (MarchSkinController.GetSkinLvCfg(Kind)?.GetSubJsonTree($"{Skin}") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Select(group => (Now: group.GetTree($"{lv}"), Next: isTop ? null : group.GetSubJsonTree($"{lv + 1}")))
            .Where(static group => group.Now.GetSubJsonTree("effect") is not null).ToList();
        xWidget<XList>("gains").Fill(
        [
            .. groups.SelectMany(static group => Boosts(group.Now, group.Next)),
            .. Power(groups, "use_strength", "itemUseAttribute"), .. Power(groups, "activation_strength", "itemAktiveAttribute"),
        ], static (row, gain) =>
        {
            row.GetWidget<Label>("when").SetText(gain.When);
            row.GetWidget<Label>("name").SetText(gain.Name);
            row.GetWidget<Label>("value").SetText(gain.Value);
        });
        // The price is the first filled "exchange" among the next rows; prices of several groups
        // are not added up. At the top there is no next row and so no price.
        ShowPrice(groups.Select(static group => group.Next?.GetSubJsonTree("exchange"))
            .FirstOrDefault(static price => price is { Count: > 0 }));
    }

    static IEnumerable<(string When, string Name, string Value)> Boosts(JsonTree now, JsonTree? next)
    {
        var effects = now.GetSubJsonTree("effect")!;
        // A row without type_num counts as one that works while worn.
        var isWorn = now.GetInt("type_num", SkinKind.WhileWorn) == SkinKind.WhileWorn;
        var when = Localization.Get(isWorn ? "itemUseAttribute" : "itemAktiveAttribute");
        foreach (var key in effects.GetKeysArray())
        {
            // The id joins target and key, so target 2 and key 14 give "2_14"; the same id picks
            // the name and the number format.
            var (boost, value) = ($"{now.GetInt("target_f")}_{key}", effects.GetFloat(key));
            // The gain is the difference, not the new value: 5 now and 8 next shows 5 and +3. It
            // is null without a next effect, and then the value stands alone. A row is skipped
            // only when value and gain are both 0.
            var gain = next?.GetSubJsonTree("effect") is { } then ? then.GetFloat(key) - value : (float?)null;
            if (value != 0 || gain is not 0)
                yield return (when,
                    Localization.Get("buff_name_" + boost),
                    Format(boost, value) + (gain is { } more ? $" {Tints.Better}+{Format(boost, more)}[-]" : ""));
        }

        static string Format(string boost, float value) => PropertyFormatMgr.FormatPropValue(boost, value, false, true);
    }

    static IEnumerable<(string When, string Name, string Value)> Power(List<(JsonTree Now, JsonTree? Next)> groups, string field,
        string text)
    {
        // Takes the first group that has this field now or gains it next. If none matches, Find
        // returns a default pair whose Now is null, and no row is produced.
        var (now, next) = groups.Find(group => group.Now.GetInt(field) != 0 || group.Next?.GetInt(field) is > 0);
        if (now is null)
            yield break;
        // Without a next level the gain is 0 and is not shown. With 100 now and 250 next, the row
        // reads 100 and +150.
        var gain = (next?.GetInt(field) ?? now.GetInt(field)) - now.GetInt(field);
        yield return (Localization.Get(text), Localization.Get("strength"),
            $"{now.GetInt(field):N0}{(gain > 0 ? $" {Tints.Better}+{gain:N0}[-]" : "")}");
    }

    void ShowPrice(JsonTree? price)
    {
        // No item means either the top level or no price in the table. Both hide price and button,
        // but only the first shows "top".
        var item = lv >= Most ? null : JsonTreeEx.GetId(price);
        xSubObject("top").SetActive(lv >= Most);
        xSubObject("price").SetActive(item is not null);
        xSubObject("BtnUpgrade").SetActive(item is not null);
        if (item is null)
            return;
        // The listeners below keep these counts, so Refresh has to run again after the bag changes
        // to give them new ones.
        var (has, need) = (Bag.GetItemCount(item), price!.GetInt(item));
        xWidget<XZemViewBox>("vb").SetItem(item, 1);
        xLabel("num").SetText(XUtil.OutOf(has, need, Tints.WorseOnDark, Tints.BetterOnDark));
        xSubObject("more").SetActive(has < need);
        xSubObject("more").SetListener(_ => UIBuyItem.Show(item, need, null, Refresh));
        xSubObject("BtnUpgrade").SetPossible(has >= need);
        xSubObject("BtnUpgrade").SetListener(_ =>
        {
            if (has >= need)
                Skins.UpgradeSkin(Kind, $"{Skin}", WhileOpen(OnRaised));
            else
                UIBuyItem.Show(item, need, null, Refresh);
        });
    }

    void OnRaised(JsonTree info)
    {
        // The level comes from the skin list and not from the reply, and stays as it was if there
        // is no list. It must be set before Refresh, which draws from it.
        lv = Skins.GetSkinList(Kind)?.GetInt($"{Skin}.lv") ?? lv;
        Refresh();
        if (lv >= Most)
            UIMgr.instance.ShowMessage("castle_tipsB3");
        (viewData!["cb"] as UIEventCallback)?.Invoke(info);
    }
}
