/*
 * Fills one card of a list with a lover's picture, name and state. Show switches between two
 * faces: a won lover has her numbers and the talent lock, another is a dark shape with WayTo's
 * hint and, where her row allows it, a bar of tokens from ShowTokens. UILover fills its list with
 * these cards, and UILoverLock uses WayTo for its own text.
 */
namespace Crownmere;

/// <summary>A lover among others: how close she is, or what it takes to win her.</summary>
public sealed class LoverCard : XUIBehaviour
{
    /// <summary>
    /// Must match the pattern and the colours in LoverArt, which knows lover_wall_1 to
    /// lover_wall_5.
    /// </summary>
    const int Walls = 5;

    /// <summary>Who is still to come is a shadow.</summary>
    static readonly Color s_shadow = Palette.Ink;

    /// <summary>What may bring a lover, and how the player reads it.</summary>
    static readonly (string Column, string Text)[] s_ways =
        [("city_lv", "castle_castlelv"), ("vip_lv", "VIP_unlocked_lv"), ("cross_war", "get_reward_tw")];

    public void Show(string id)
    {
        var row = LoverController.GetRow(id);
        var record = Lovers.GetGirlInfo(id);
        var isWon = Lovers.IsMarried(id);
        // UILover.CheckRed reads the id back from this name.
        gameObject.Name = id;
        // Goes round the walls from 1: sort 1 gives 1, 5 gives 5, and 6 gives 1 again.
        xWidget<Sprite>("bg").SetSpriteName($"lover_wall_{(row.GetInt("sort") + Walls - 1) % Walls + 1}");
        xWidget<Sprite>("icon").SetSpriteName("bust_" + Lovers.FigureOf(id));
        xWidget<Sprite>("bg").SetGrey(!isWon);
        xWidget<Sprite>("icon").Color = isWon ? Color.White : s_shadow;
        xLabel("npcName").SetText(Lovers.NameOf(id));
        xSubObject("infoBox").SetActive(isWon);
        xSubObject("talentLock").SetActive(isWon);
        xSubObject("point").SetActive(isWon && Lovers.HasRed(id));
        xSubObject("unlock").SetActive(!isWon);
        var hasTokens = !isWon && row.GetBool("favorability_show");
        xSubObject("favour").SetActive(hasTokens);
        if (isWon)
        {
            xLabel("infoBox/d2/Label").SetText($"{Localization.Get("lover_12")}: {XUtil.ToFormatString(record!.GetInt("D2"), 1)}");
            xLabel("infoBox/d3/Label").SetText($"{Localization.Get("lover_13")}: {XUtil.ToFormatString(record.GetInt("D3"), 1)}");
            var needed = row.GetInt("intimacy_lock");
            var isOpen = record.GetInt("D2") >= needed;
            xWidget<Sprite>("talentLock").SetSpriteName(isOpen ? "icon_jiesuo" : "icon_suo");
            xSubObject("talentLock").SetTip(() =>
                UITip.ShowTextTip(isOpen ? Localization.Get("lover_talents_open") : Localization.Get("lover_talents_from", needed)));
        }
        else
            xLabel("unlock/Label").SetText(WayTo(id, row));
        if (hasTokens)
            ShowTokens(row);
        gameObject.SetListener(_ =>
        {
            // Asked again at the press, since she may have been won after the card was filled.
            if (Lovers.IsMarried(id))
                UILoverDetails.Show(id);
            else
                UILoverLock.Show(id);
        });
    }

    /// <summary>What it takes to win her, in a few words.</summary>
    public static string WayTo(string id, JsonTree row)
    {
        // The order of s_ways decides: with city_lv 5 and vip_lv 3 the castle level is named.
        foreach (var (column, text) in s_ways)
            if (row.GetInt(column) is >= 1 and var needed)
                return Localization.Get(text, needed);
        // Her pack goes before her tokens; with neither the text is empty.
        return row.GetInt("payment_id") >= 1 ? Localization.Get("payGiftPack", Lovers.NameOf(id))
            : row.GetBool("favorability_show") ? Localization.Get("lover_tokens") : "";
    }

    void ShowTokens(JsonTree row)
    {
        var owned = Bag.GetItemCount(row.GetString("h_favorability"));
        var need = row.GetInt("need_favorability");
        // Without a need the bar is full, which also avoids dividing by zero.
        xWidget<Slider>("favour").Value = need > 0 ? Math.Min(1, owned / (float)need) : 1;
        xLabel("favour/Label").SetText(XUtil.OutOf(owned, need));
    }
}
