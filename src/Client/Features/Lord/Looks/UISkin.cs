/*
 * Sells and puts on whole suits of clothes. UpdateList does the full round: GetSkinSuits works out
 * which suits the lord has and which are listed, the rows are filled while the effects of his own
 * suits are added up, and UpdateUI then draws what hangs on the chosen suit. Choosing a row, or
 * putting a suit on, needs just UpdateUI, since neither changes what he has. A purchase goes
 * through UpdateList again, as it can open further suits and adds to the total.
 */
namespace Crownmere;

/// <summary>The lord's wardrobe: whole suits, what each gives, and what those that he has give together.</summary>
public sealed class UISkin : XUI
{
    const int None = -1;

    JsonTree ownEffect = new();
    HashSet<int> ownSuits = [];

    /// <summary>The pieces of each suit, in the order of the table.</summary>
    Dictionary<int, List<string>> skinDic = [];

    /// <summary>Stays while the screen is closed.</summary>
    int m_selectSuidId = None;

    public UISkin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Pieces => ConfigManager.GetTable("tolvar_fashion_FB");

    /// <summary>
    /// Empty while nothing is chosen, or when the chosen suit is no longer listed. Price is then 0,
    /// FigureOf gives an empty path and the button cannot be used.
    /// </summary>
    List<string> Selected => skinDic.GetValueOrDefault(m_selectSuidId) ?? [];

    bool IsOwn => ownSuits.Contains(m_selectSuidId);

    int Price => Selected.Sum(static id => Pieces.GetInt(id + ".price"));

    public static void Show() => UIMgr.instance.ShowUI("SkinUI");

    public override void OnStart()
    {
        RefreshOn("user_info.score.D");
        // The total is read at the press, not now: UpdateList puts a new tree in the field each
        // time, so a copy taken here would go stale.
        xSubObject("tip").SetListener(_ => UITip.ShowEffectTip(Localization.Get("word_fashionSummary"), ownEffect));
        xButton("add").SetListener(static _ => UIStoredValueNew.Show());
        xButton("btn").SetListener(_ =>
        {
            if (IsOwn)
                Lord.SetFashion(Selected, UpdateUI);
            else if (Selected.Count > 0)
                Lord.BuyFashion(Selected, UpdateList);
        });
    }

    public override void OnShow(XEvent e)
    {
        UpdateList();
    }

    protected override void Refresh() => UpdateList();

    /// <summary>Finds the suits that are made for the lord. Some are only sold to those who have another one.</summary>
    void GetSkinSuits()
    {
        var pieces = Pieces;
        var own = Player.GetSubJsonTreeList("lord.dress").SelectMany(static kind => kind.GetKeysArray());
        // The piece he wears tells which lord_id he has, and suits for another lord_id are left
        // out of the list.
        var type = pieces.GetString(Player.GetString("lord.fashion") + ".lord_id");
        // One piece is enough for its suit to count as his, and several pieces of a suit fall
        // together in the set. It must be filled before skinDic, because IsForSale looks into it.
        ownSuits = [.. own.Where(pieces.ContainsKey).Select(id => pieces.GetInt(id + ".suit_id"))];
        // Grouping keeps the table's order within a suit, and FigureOf relies on that when it
        // takes the last piece.
        skinDic = pieces.GetKeysArray().Where(IsForSale)
            .GroupBy(id => pieces.GetInt(id + ".suit_id")).ToDictionary(static suit => suit.Key, static suit => suit.ToList());

        // An unlock of 0 asks for nothing; another number is the suit that he must have first.
        bool IsForSale(string id)
        {
            var row = pieces.GetTree(id);
            var needed = row.GetInt("unlock");
            return row.GetBool("buy") && row.GetString("lord_id") == type && (needed == 0 || ownSuits.Contains(needed));
        }
    }

    /// <summary>The figure that wears all of a suit; the last piece names it.</summary>
    static string FigureOf(List<string> suit) => suit.Count > 0 ? Pieces.GetString(suit[^1] + ".res_path") : "";

    /// <summary>What the pieces give, and what they give together. Pieces are known by the number in their ids.</summary>
    static JsonTree GetFashionEffect(int suitId, List<string> ids)
    {
        var sum = Effects.Sum(ConfigManager.GetConfig("tolvar_fashion_suit_effect_FB", $"{suitId}"));
        // The effect table's keys lack the leading letter and zeros: "X0107" is looked up as
        // "107".
        foreach (var id in ids)
            sum.AddNumberic(Effects.Sum(ConfigManager.GetConfig("tolvar_fashion_effect_FB", id[1..].TrimStart('0'))));
        return sum;
    }

    void UpdateList()
    {
        GetSkinSuits();
        // Starts from nothing, or each refresh would count his suits once more.
        ownEffect = new();
        // Picks the first suit just once; later refreshes keep the player's choice.
        if (m_selectSuidId == None && skinDic.Count > 0)
            m_selectSuidId = skinDic.Keys.First();
        xWidget<XList>("list").Fill(skinDic, (row, suit) =>
        {
            var isOwn = ownSuits.Contains(suit.Key);
            var gives = GetFashionEffect(suit.Key, suit.Value);
            if (isOwn)
                ownEffect.AddNumberic(gives);
            // UpdateUI finds the chosen row by this name, so both must write the suit's number
            // alike.
            row.Name = $"{suit.Key}";
            row.GetWidget<Label>("skinName")
                .SetText(Localization.Get(ConfigManager.GetRow("tolvar_fashion_suit_effect_FB", $"{suit.Key}")
                    .GetString("1.name"))
                + (isOwn ? $" {Tints.Better}({Localization.Get("word_alreadyBuy")})[-]" : ""));
            // The portrait is named after the last part of the figure's path: "a/b/knight" gives
            // "portrait_knight".
            row.GetWidget<Sprite>("look").SetSpriteName("portrait_" + FigureOf(suit.Value).Split('/')[^1]);
            row.GetWidget<XList>("effects").Fill(gives.GetKeysArray(), (line, key) =>
            {
                line.GetWidget<Label>("propName").SetTextKey("buff_name_" + key);
                line.GetWidget<Label>("propValue").SetText((isOwn ? Tints.Better : "") + "+"
                    + PropertyFormatMgr.FormatPropValue(key, gives.GetFloat(key)));
            });
            row.SetListener(_ =>
            {
                m_selectSuidId = suit.Key;
                UpdateUI();
            });
        });
        UpdateUI();
    }

    void UpdateUI()
    {
        foreach (var row in xWidget<XList>("list"))
            row.gameObject.GetElement("select").SetActive(row.gameObject.Name == $"{m_selectSuidId}");
        xWidget<XModelPreviewer>("model").PreviewModel(FigureOf(Selected), 1);
        xButton("btn").SetTextKey(IsOwn ? "suit_put_on" : "word_buy");
        xButton("btn").SetButtonSpriteName(IsOwn ? "button_teal" : "button_amber");
        xSubObject("btn").SetPossible(Selected.Count > 0);
        xSubObject("cost").SetActive(!IsOwn);
        xSubObject("foot").LayRow(gap: 12);
        var diamonds = Lord.diamond;
        // Having exactly the price is enough: 500 of 500 takes the better tint, 499 the worse.
        xLabel("needLbl")
            .SetText((diamonds < Price ? Tints.WorseOnDark : Tints.BetterOnDark)
                + $"{XUtil.ToFormatString(diamonds, 1)} / {XUtil.ToFormatString(Price, 1)}");
    }
}
