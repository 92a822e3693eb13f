namespace Crownmere.Server;

/// <summary>What a player has bought in a store since its goods came. New goods, new book.</summary>
public static class StoreBook
{
    internal const string SoldOut = "msg_Soldout_Daily", NoRenewal = "msg_code_323";

    const string Books = "stores", End = "end";

    /// <param name="end">When the goods of this moment go.</param>
    /// <param name="stock">Fills the shelves when they are new.</param>
    public static JsonTree Open(Player player, string store, long end, Action<JsonTree>? stock = null)
    {
        var path = $"{Books}.{store}";
        if (player.Notes.GetInt64($"{path}.{End}") != end)
        {
            player.Notes.SetSubJsonTree(path, JsonTree.Create(End, end, "bought", new JsonTree()));
            stock?.Invoke(player.Notes.GetSubJsonTree(path)!);
        }
        return player.Notes.GetSubJsonTree(path)!;
    }

    public static int Bought(this JsonTree book, string good) => book.GetInt("bought." + good);

    /// <summary>Writes a purchase down; refuses one that goes beyond the limit.</summary>
    public static void Buy(this JsonTree book, string good, int count, int limit, string refusal = SoldOut)
    {
        if (count > limit - book.Bought(good))
            throw new Refusal(refusal);
        book.AddInt("bought." + good, count);
    }

    /// <summary>Draws different goods, in the order of their table.</summary>
    public static List<string> Draw(JsonTree table, int count, Random chance) =>
        [.. table.GetKeys().OrderBy(_ => chance.Next()).Take(count).OrderBy(table.GetKeys().IndexOf)];
}
