/*
 * Adds rows that show an icon with a number, for currencies, resources, points, prices and whole
 * rewards. The short amount methods choose a style key, a sprite name and whether the number is
 * shortened, then end in the AddAmount that takes a text, which makes a horizontal child layout
 * and puts a styled widget in it. AddRewards walks a fixed table of keys and calls these methods
 * for what a config row holds. Adding a row does not arrange the layout around it, so a caller
 * that has added its rows runs Layout on the outermost one.
 */
namespace Crownmere;

/// <remarks>Amounts of money, resources and points: each a row of its own, with the icon of what it counts.</remarks>
public partial class XLayout
{
    /// <summary>The items of a reward follow the points and come before the goods.</summary>
    const string LastPoints = "e_medal";

    /// <summary>
    /// These are keys that AddWidget looks up in the style in force, not template names. A style
    /// can thus give the same amount another look, and a key that no style sets yields an empty
    /// row.
    /// </summary>
    const string Money = "money_count", Resource = "resouce_count"; // sic

    /// <summary>The parts of a reward in the order in which they show.</summary>
    static readonly (string Key, Action<XLayout, int> Add)[] s_rewards =
    [
        ("exp", static (at, n) => at.AddExp(n)), ("money", static (at, n) => at.AddMoney(n)),
        ("diamond", static (at, n) => at.AddDiamond(n, Money)), ("ti", static (at, n) => at.AddTi(n)),
        ("alu", static (at, n) => at.AddAlu(n)), ("oil", static (at, n) => at.AddOil(n)), ("steel", static (at, n) => at.AddSteel(n)),
        ("honor", static (at, n) => at.AddHonor(n)), ("energy", static (at, n) => at.AddEnergy(n)),
        ("stamina", static (at, n) => at.AddStamina(n)), ("e_medal", static (at, n) => at.AddEMedal(n)),
        ("union_score", static (at, n) => at.AddUnionScore(n)), ("wood", static (at, n) => at.AddWood(n)),
        ("water", static (at, n) => at.AddWater(n)), ("crystal", static (at, n) => at.AddCrystal(n)),
    ];

    public void AddMoney(int count) => AddAmount(Money, "Icon_coin", count);

    public void AddStamina(int count) => AddAmount(Money, "Icon_stamina", count);

    public void AddDiamond(int count, string style) => AddAmount(style, "Icon_diamond", count);

    public void AddTW(int count) => AddAmount(Money, "tw", count);

    public void AddHonor(int count) => AddAmount(Money, "arena_honor", count);

    public void AddWorldBossScore(int count) => AddAmount(Money, "world_boss_score", count);

    public void AddUnionBossScore(int count) => AddAmount(Money, "union_score", count);

    public void AddKingScore(int count) => AddAmount(Money, "king_score", count);

    public void AddEMedal(int count) => AddAmount(Money, "icon_adventure_medal", count);

    public void AddEnergy(int count) => AddAmount(Money, "icon_energy", count);

    public void AddExp(int count) => AddAmount(Money, "EXP", count);

    public void AddEndlessScore(int count) => AddAmount(Money, "wujinjifen_1", count);

    /// <summary>
    /// Shares its sprite with AddUnionBossScore but takes the resource style, so the two rows can
    /// look different.
    /// </summary>
    public void AddUnionScore(int count) => AddAmount(Resource, "union_score", count);

    public void AddWood(int count) => AddAmount(Resource, "icon_wood", count);

    public void AddWater(int count) => AddAmount(Resource, "icon_water", count);

    public void AddCrystal(int count) => AddAmount(Resource, "icon_crystal", count);

    /// <summary>
    /// Goes through AddRes, so the sprite becomes "res_ti" and the number is shortened, unlike
    /// wood, water and crystal, which show it in full.
    /// </summary>
    public void AddTi(int count) => AddRes("ti", count);

    public void AddAlu(int count) => AddRes("alu", count);

    public void AddOil(int count) => AddRes("oil", count);

    public void AddSteel(int count) => AddRes("steel", count);

    /// <summary>Resources are shortened: 1.2M.</summary>
    public void AddRes(string res_type, int count) => AddAmount(Resource,
        (res_type is "diamond" or "stamina" ? "Icon_" : "res_") + res_type, " X " + Amount.Text(count));

    /// <summary>A price in diamonds, red when the player has fewer; says whether there are enough.</summary>
    public bool AddDiamondNeed(int count, string style)
    {
        // Decided from the player's data before anything is drawn, so the answer holds even if the
        // style has no template and no label comes back.
        var enough = Player.GetInt("diamond") >= count;
        if (AddAmount(style, "Icon_diamond", $"{count}") is { } label && !enough)
            label.Color = Palette.Crimson;
        return enough;
    }

    /// <summary>The points and goods of a reward that a table row names.</summary>
    public void AddRewards(JsonTree? cfg)
    {
        // The table, not the config row, sets the order on screen. A null row adds nothing.
        foreach (var (key, add) in s_rewards)
        {
            // Zero is skipped, while a negative amount would still get a row.
            if (cfg?.GetInt(key) is { } count and not 0)
                add(this, count);
            // Tested apart from the amount above, so the items appear after the e_medal step even
            // when that amount is 0. The key must stay in the table, or the items would never be
            // added.
            if (key == LastPoints && cfg?.GetStringList("item_list") is { Count: > 0 } items)
                AddItemList(items, 0);
        }
    }

    public void AddMaxSkillPoints(int count)
    {
        AddHorizontal().AddTextKey("s_max_skill_points");
        AddHorizontal().AddText($" + {count}");
    }

    void AddAmount(string style, string sprite, int count) => AddAmount(style, sprite, $" X {count}");

    /// <summary>
    /// Gives back the label so that a caller can colour it, or null when no widget was made. The
    /// row exists either way.
    /// </summary>
    Label? AddAmount(string style, string sprite, string text)
    {
        // The row is arranged as the widget joins it, before the text and sprite below are set; a
        // later Layout works with the final content.
        AddHorizontal().AddWidget(style, out var amount);
        var label = amount?.gameObject.FindComponent<Label>();
        label.SetText(text);
        (amount?.gameObject.FindComponent<Sprite>()).SetSpriteName(sprite);
        return label;
    }
}
