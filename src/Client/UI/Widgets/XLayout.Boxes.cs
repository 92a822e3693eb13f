/*
 * Shows heroes, items and skills in boxes, lists of items, and the costs of an action. Single
 * boxes go through AddBox, which makes a row and lets a callback fill the box, while lists join
 * this layout directly and are filled after they are added. The methods whose names end in Need or
 * NeedList also compare the cost with what the player holds and return the result; they take
 * nothing from the player.
 */
namespace Crownmere;

/// <remarks>Items, heroes and skills in boxes, and what something costs.</remarks>
public partial class XLayout
{
    /// <summary>
    /// The order of display. Each key is used both to read the config and to build the sprite name,
    /// so a new entry needs a sprite under that name.
    /// </summary>
    static readonly string[] s_resourceRewards = ["diamond", "stamina", "money", "steel", "oil", "alu", "ti"];

    public void AddHero(JsonTree hero, string? title = null, JsonTree? battleSkill = null) =>
        AddBox(box => box.SetHero(hero, title, battleSkill));

    public void AddHeroIcon(int heroID) => AddBox(box => box.SetHeroIcon(heroID));

    public void AddItem(string itemID) => AddBox(box => box.SetItem(itemID));

    public void AddSkill(JsonTree skill) => AddBox(box => box.SetSkill(skill));

    public void AddSkillIcon(string skillID) => AddBox(box => box.SetSkillIcon(skillID));

    /// <summary>
    /// The list joins this layout without a row of its own. It is null when the style has no
    /// template or the widget carries no XViewboxList, and callers must allow for that.
    /// </summary>
    public XLayout AddViewboxList(string widget_style, out XViewboxList? list)
    {
        AddWidget(widget_style, out var widget);
        list = widget?.GetComponent<XViewboxList>();
        return this;
    }

    public XLayout AddGetViewboxList(string widget_style, out XGetViewBoxList? list)
    {
        AddWidget(widget_style, out var widget);
        list = widget?.GetComponent<XGetViewBoxList>();
        return this;
    }

    /// <summary>Items with their counts, given as ids and counts in turn.</summary>
    public void AddItemList(IReadOnlyList<string> item_list, int columns) => AddItemList(item_list, "viewbox_list_style", columns);

    public void AddItemList(IReadOnlyList<string> item_list, string widget_style, int columns)
    {
        AddViewboxList(widget_style, out var list);
        list?.SetItemList(JsonTree.ToID_CountArray(item_list), true, columns);
        // AddWidget arranged the layout while the list was still unfilled, so it is arranged once
        // more with the items in.
        Layout();
    }

    public void AddEnchantList(IReadOnlyList<string> item_list, int columns) => AddItemList(item_list, "viewbox_list_100", columns);

    public void AddGetItemList(IReadOnlyList<string> item_list)
    {
        AddGetViewboxList("get_viewbox_list_style", out var list);
        list?.SetItemList(JsonTree.ToID_CountArray(item_list));
        Layout();
    }

    /// <summary>The resources of a reward as one table.</summary>
    public void AddResourceRewards(JsonTree? cfg, int columns)
    {
        // Leaves before the widget is made, so an absent or empty reward takes no space. A reward
        // whose amounts are all 0 still gets the table, with no entries.
        if (cfg is null || cfg.IsEmpty())
            return;
        AddWidget("resource_list", out var widget);
        if (widget?.GetComponent<XList>() is not { } list)
            return;
        list.m_columns = columns;
        list.Fill(s_resourceRewards.Where(key => cfg.GetInt(key) != 0), (element, key) =>
        {
            var isPlain = key is "diamond" or "stamina";
            element.FindComponent<Sprite>().SetSpriteName((isPlain ? "Icon_" : "res_") + key);
            // Diamonds and stamina are written in full and the rest shortened, whereas AddRes
            // shortens them all.
            element.FindComponent<Label>().SetText(
                " X " + (isPlain ? $"{cfg.GetInt(key)}" : Amount.Text(cfg.GetInt(key))));
        });
        Layout();
    }

    /// <summary>A price in coins; says whether the player has enough.</summary>
    public bool AddMoneyNeed(int count, string style)
    {
        AddHorizontal().AddWidget(style, out var amount);
        // The price goes to an XMoneyNeed on the widget rather than to a label here. The returned
        // answer is worked out separately and does not need the widget.
        amount?.gameObject.CheckAddComponent<XMoneyNeed>().SetMoneyCount(count);
        (amount?.gameObject.FindComponent<Sprite>()).SetSpriteName("Icon_coin");
        return Player.GetInt("money") >= count;
    }

    public bool AddItemNeedList(IReadOnlyList<string> item_list) => AddItemNeedList(JsonTree.ToID_CountArray(item_list));

    /// <summary>The items that something costs; says whether the player has them all.</summary>
    public bool AddItemNeedList(IReadOnlyList<ID_Count> ids)
    {
        // All the items share one row. With nothing to pay, the row stays empty and the answer is
        // true.
        var (row, enough) = (AddHorizontal(), true);
        foreach (var (id, count) in ids.Where(static item => item.count > 0))
        {
            row.AddWidget("item_need_style", out var widget);
            if (widget?.gameObject.FindComponent<XItemNeed>() is { } need)
                (need.item_id, need.need_count) = (id, count);
            // Does not stop at the first shortage, so every item is still shown. Needing 3 and 5
            // while holding 4 and 2 gives true, then false, and the result is false.
            enough &= Items.GetItemCount(id) >= count;
        }
        return enough;
    }

    /// <summary>
    /// Heroes, items and skills all use the one style key "viewbox_hero". The callback is skipped
    /// when no box could be made, which leaves an empty row.
    /// </summary>
    void AddBox(Action<XViewBox> show)
    {
        AddHorizontal().AddWidget("viewbox_hero", out var widget);
        if (widget?.GetComponent<XViewBox>() is { } box)
            show(box);
    }
}
