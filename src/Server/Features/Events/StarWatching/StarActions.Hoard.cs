namespace Crownmere.Server;

/// <remarks>The hoard: nine chests of different worth, and the store for the sun coins that are in them.</remarks>
public sealed partial class StarActions
{
    const string Opened = "open_box_num";
    const string Emptied = "get_secret_box", Worth = "box_quality", Renewed = "free_reset_num";

    static readonly Chests s_hoardChests = new("get_store_secret", Opened, "star_secret_num", "num");
    static readonly Shelf s_sunShelf = new("get_store_sky", "store_sky", ItemIds.SunCoin, "sun_num");

    List<JsonTree> Finds => [.. Server.Tables["store_secret"].Values.OfType<JsonTree>()];

    /// <summary>Opens one chest, or all that are still closed.</summary>
    public JsonTree? openStoreSecretBox(Player player, JsonTree request)
    {
        var (book, index) = (TakeBook(player, isPlay: true), request.Id("index"));
        var open = Part(book, Emptied);
        var worth = WorthOf(book);
        var rewards = new JsonTree();
        var closed = worth.GetKeys().FindAll(id => open.GetInt(id) == 0 && (index == StarGifts.AllChests || index == id));
        if (closed.Count == 0)
            throw new Refusal("stars_all_open");
        player.Pay(JsonTree.Create(ItemIds.HoardCoin, Rules.GetInt64("secret_shop_coin")), closed.Count);
        foreach (var id in closed)
        {
            open[id] = 1;
            var finds = Finds.FindAll(find => find.GetInt("grade") == worth.GetInt(id));
            rewards.AddNumberic(Lots.Draw(finds, Server.Chance).GetSubJsonTree("reward")!);
        }
        book.AddInt(Opened, closed.Count);
        var changes = player.Receive(rewards);
        var view = HoardOf(player, book);
        view["syncItem"] = changes;
        return view;
    }

    /// <summary>Puts up nine new chests. After all nine, and a few times a day, that costs nothing.</summary>
    public JsonTree? resetStoreSecretBox(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var today = Part(book, Today);
        if (Part(book, Emptied).Count < StarGifts.Chests)
        {
            if (today.GetInt(Renewed) < Rules.GetInt("secret_shop_free"))
                today.AddInt(Renewed, 1);
            else
                player.Pay(Rules.GetSubJsonTree("secret_shop_reset"));
        }
        book.Remove(Emptied);
        book.Remove(Worth);
        return HoardOf(player, book);
    }

    /// <summary>Takes a reward for the number of chests that were opened.</summary>
    public JsonTree? getStoreSecretReward(Player player, JsonTree request) => Open(player, s_hoardChests, request.Id("index"));

    /// <summary>Trades sun coins.</summary>
    public JsonTree? getStoreSkyReward(Player player, JsonTree request) => Trade(player, s_sunShelf, request.Id("index"), 1);

    JsonTree HoardOf(Player player, JsonTree book) => JsonTree.Create(
        "secret_num", player.Count(ItemIds.HoardCoin), "sun_num", player.Count(ItemIds.SunCoin),
        Opened, book.GetInt(Opened), Renewed, Part(book, Today).GetInt(Renewed), Emptied, Part(book, Emptied), Worth, WorthOf(book),
        s_hoardChests.Taken, Part(book, s_hoardChests.Taken), s_sunShelf.Bought, Part(book, s_sunShelf.Bought));

    /// <summary>How precious each chest of the set is.</summary>
    JsonTree WorthOf(JsonTree book)
    {
        var worth = Part(book, Worth);
        for (var place = worth.Count + 1; place <= StarGifts.Chests; place++)
            worth[$"{place}"] = Lots.Draw(Finds, Server.Chance).GetInt("grade");
        return worth;
    }
}
