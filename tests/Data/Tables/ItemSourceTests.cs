using System.Collections;
using Crownmere.Server;

namespace Crownmere.Tests.Data;

/// <summary>Whatever lies in a bag, a price or a window can be had somewhere.</summary>
public sealed class ItemSourceTests
{
    /// <summary>Items that stand for points, looks and the like, which nobody carries.</summary>
    const int NotInBag = 99;

    static readonly GameTables s_tables = new(ContentFolder.Locate("tables"), message => Assert.Fail(message));

    /// <summary>Tables whose rows are themselves what is sold, made or found.</summary>
    static readonly string[] s_wares = ["item_sell", "item_compose", "lord_eq_advance", "lord_eq_material", "hero_mr", "heros_exchang",
        "tolvar_gem", "tolvar_crystal", "jungle_lottery", "nightfall_find", "skin", "march_skin", "sign"];

    /// <summary>Tables that only tell of rewards: the calendar's cards, hints, samples of mail and the rows themselves.</summary>
    static readonly string[] s_hints = ["f_activity_reward", "item_getway", "mail", "search"];

    /// <summary>The columns, beside all kinds of rewards, that give something.</summary>
    static readonly string[] s_gifts = ["item", "items", "item_id", "finds", "box", "random_box_item_list", "sell_item", "gift", "yield",
        "extra"];

    static readonly string[] s_prices = ["need", "cost", "consume", "show", "sort"];

    /// <summary>What no table gives, and why.</summary>
    static readonly Dictionary<string, string> s_others = new()
    {
        ["ARMS LEAF_RAKE WELFARE_FOX1 WELFARE_FOX2 WELFARE_FOX3 WELFARE_FOX4 WELFARE_FOX5"] = "their events give them for what players do",
        ["MP SS"] = "what is left of things that are taken apart",
        ["MINE_EXP"] = "the mine war counts it itself",
        ["GIRL_STONE GIRL_EXCHANGE"] = "only a window names them that nothing opens",
    };

    /// <summary>Experience that comes with a deed. As goods it would lie in the bag, unseen and of no use.</summary>
    static readonly string[] s_pictures = ["EXP_L", "EXP_H"];

    [Fact]
    public void Every_item_can_be_had_and_no_mere_picture_of_one()
    {
        var names = Directory.GetFileSystemEntries(ContentFolder.Locate("tables")).Select(Path.GetFileNameWithoutExtension)
            .Distinct().Where(static name => name != "README").Except(s_hints);
        var had = names.SelectMany(static name => s_wares.Contains(name) ? s_tables[name!].GetKeys()
                : name == "item" ? s_tables[name].Rows.SelectMany(static item => item.Row.GetStringList("random_box_item_list"))
                : Gifts(s_tables[name!], isGift: name == "tolvar_boat2"))
            .Concat(s_others.Keys.SelectMany(static ids => ids.Split(' '))).ToHashSet();
        var lost = s_tables["item"].Rows.Where(item => item.Row.GetInt("pack") != NotInBag && !had.Contains(item.Id))
            .Select(static item => item.Id);
        Assert.Equal("", string.Join(' ', lost));
        Assert.Empty(had.Intersect(s_pictures));
    }

    /// <summary>All names below the columns that give something.</summary>
    /// <param name="isGift">Whether these are below one already.</param>
    static IEnumerable<string> Gifts(object? value, bool isGift) => value switch
    {
        JsonTree tree => tree.GetKeys().SelectMany(key =>
            Array.Exists(s_prices, price => key.Contains(price, StringComparison.Ordinal)) ? []
                : Gifts(tree.GetObject(key), isGift || s_gifts.Contains(key) || key.Contains("reward", StringComparison.Ordinal))
                    .Concat(isGift ? [key] : [])),
        string text when isGift => [text],
        IList list => list.Cast<object?>().SelectMany(part => Gifts(part, isGift)),
        _ => [],
    };
}
