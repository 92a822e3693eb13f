/*
 * Raises the star level of one piece and previews what the next star adds. Show binds the piece,
 * and UpdateUI draws it again after the bag changes or a request is answered. A click checks
 * CanUpStar and goes through the daily question to Try, while holding the button calls Try
 * repeatedly once that question is silenced. Stars and Levels are read anew at each use, so the
 * panel keeps no star count of its own.
 */
namespace Crownmere;

/// <summary>Gives an ancient piece its next star.</summary>
public sealed class XStarEquip : XUIBehaviour
{
    /// <summary>
    /// HoldSeconds also times the star animation, which is hidden again after twice its length, one
    /// second.
    /// </summary>
    const float HoldSeconds = 0.5f, RepeatSeconds = 0.3f;

    LordEquipData m_equip;
    EquipController.EquipTypeEnum m_equipType;

    int Stars => m_equip.EquipJt?.GetInt("slv") ?? 0;

    /// <summary>Remembers that the player needs no question today.</summary>
    string Silenced => $"{Lord.uidk}.{m_equipType}.star";

    JsonTree Levels => EquipController.GetEquipStarCfg(m_equipType) ?? JsonTree.Empty;

    public void Show(LordEquipData equip, EquipController.EquipTypeEnum equipType)
    {
        (m_equip, m_equipType) = (equip, equipType);
        xButton("btnStar").SetListener(_ => Click());
        // Who wants no questions may hold the button down.
        var hold = xSubObject("btnStar").GetOrAdd<XHoldOnEx>();
        // The setting is read at each press, so silencing the question counts from the next press
        // on. Letting go passes false and ends the repetition.
        xSubObject("btnStar").SetPressListener((_, isDown) => hold.SetHoldOnListener(isDown && PlayerPrefsManager.GetInt(Silenced, 0) != 0,
            HoldSeconds, RepeatSeconds, new(this, _ => Try()), null));
        Player.SetPropertyChangeEventListenerNextFrameOnce("bagView.item_list", "stars", this, _ => UpdateUI());
        UpdateUI();
    }

    /// <param name="tip">Why not.</param>
    public bool CanUpStar(out string tip)
    {
        // A missing row for the next star means that the piece is at its maximum, which gives a
        // different tip from a price that the bag can't pay.
        var price = Levels.GetSubJsonTree($"{Stars + 1}.need");
        tip = price is null ? "building_num"
            : Bag.HasAll(price) ? "" : "no_enough_item";
        return tip == "";
    }

    void UpdateUI()
    {
        if (m_equip.IsEmpty())
            return;
        var (stars, isMax) = (Stars, !Levels.ContainsKey($"{Stars + 1}"));
        xWidget<XZemViewBox>("starVb").SetLordEquipItem(m_equip);
        xLabel("nameLbl").SetText(m_equip.LocalizationNameWithLv);
        xLabel("typeLbl").SetText(m_equip.LocalizationTypeName);
        // One row is the state without stars: a table with rows 0 to 5 has six rows and allows
        // five stars.
        xWidget<XStarLevel>("curStarGrid").SetMaxStarLevel(Levels.Count - 1);
        xWidget<XStarLevel>("curStarGrid").SetStarLevel(stars);
        // At the maximum both values are the same, so the preview shows no gain.
        var (now, next) = (Add(stars), Add(isMax ? stars : stars + 1));
        xWidget<XList>("buffList").Fill(m_equip.BaseEffect, (row, effect) =>
        {
            // The bonus is a share of the base value: 200 with an "add" of 0.1 shows as 220, and
            // with 0.15 for the next star as 230.
            var value = m_equip.BaseEffect.GetFloat(effect.Key);
            row.GetComponent<Change>()!.Show(Localization.Get("buff_name_" + effect.Key), value * (1 + now), value * (1 + next),
                shown => PropertyFormatMgr.FormatPropValue(effect.Key, (float)shown));
        });
        xSubObject("maxStar").SetActive(isMax);
        xSubObject("ResStar").SetActive(!isMax);
        if (Levels.GetSubJsonTree($"{stars + 1}.need") is { Count: > 0 } price)
            xWidget<Cost>("ResStar").Show(price.Keys.First(), price.GetInt64(price.Keys.First()));
        xSubObject("btnStar").SetPossible(CanUpStar(out _));
    }

    float Add(int stars) => Levels.GetFloat($"{stars}.add");

    void Click()
    {
        if (!CanUpStar(out var tip))
            UIMgr.instance.ShowMessage(tip);
        else
            UIMgr.instance.AskDaily(Silenced, Localization.Get("temperingRule2"), () => Try());
    }

    void Try()
    {
        // Checked again here because a held button skips Click, and the bag may have changed while
        // the question was open.
        if (CanUpStar(out var tip))
            Gear.EquipStarUp(m_equip.Idu!, m_equipType, _ =>
            {
                // The answer can arrive after the panel is closed or hidden, when there is nothing
                // to redraw.
                if (gameObject.Alive()?.Active != true)
                    return;
                xSubObject("upStarAnim").SetActive(true);
                CallLater(HoldSeconds * 2, () => xSubObject("upStarAnim").SetActive(false));
                UpdateUI();
            });
        else
            UIMgr.instance.ShowMessage(tip);
    }
}
