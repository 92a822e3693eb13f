namespace Crownmere.Server;

/// <summary>
/// Boxes for tasks. With tickets the player makes them more precious before he takes them, and what he leaves comes by mail.
/// </summary>
[Answers("FeedAction")]
public sealed class BenefitsActions(GameServer server) : TaskEvent(server, "WELFARE_BOX", "welfare_task", "benefits_left")
{
    const string Boxes = "box_num", Level = "box_lv", Steps = "box_lv_num";

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        player.Change(ItemIds.TicketOfPlenty, 6);
    }

    public JsonTree? benefitsBoxView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    /// <summary>Uses a ticket. A few of them raise the boxes by a level.</summary>
    public JsonTree? benefitsBoxLevel(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        if (LevelOf(book) >= EventSizes.BenefitsLevels)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(ItemIds.TicketOfPlenty, 1));
        if (book.AddInt(Steps, 1) >= TicketsFor(book))
            (book[Level], book[Steps]) = (LevelOf(book) + 1, 0);
        return ViewOf(player, book);
    }

    /// <summary>Puts the boxes into the bag, as precious as they are now.</summary>
    public JsonTree? getBenefitsBox(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var count = book.GetInt(Boxes);
        if (count <= 0)
            throw new Refusal(Refusal.BadRequest);
        book[Boxes] = 0;
        return JsonTree.Create(Boxes, 0, "syncItem", new List<JsonTree> { player.Change(ItemIds.BoxOfPlenty + LevelOf(book), count) });
    }

    public JsonTree? getBenefitsEvent(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var changes = player.Receive(PutBoxesAside(book, Take(book, request.Id("index"))));
        var view = ViewOf(player, book);
        view["syncItem"] = changes;
        return view;
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        var left = PutBoxesAside(book, TakeAll(book));
        if (book.GetInt(Boxes) is > 0 and var count)
            left[ItemIds.BoxOfPlenty + LevelOf(book)] = count;
        // Tickets that weren't enough for another level are as good as new.
        if (book.GetInt(Steps) is > 0 and var tickets)
            left.AddInt(ItemIds.TicketOfPlenty, tickets);
        Mail.SendGoods(player, "benefits_left", left);
    }

    /// <summary>Boxes wait in the event until they are taken; all else goes into the bag.</summary>
    static JsonTree PutBoxesAside(JsonTree book, JsonTree reward)
    {
        var rest = reward.Clone();
        book.AddInt(Boxes, rest.GetInt(ItemIds.BoxOfPlenty));
        rest.Remove(ItemIds.BoxOfPlenty);
        return rest;
    }

    static int LevelOf(JsonTree book) => book.GetInt(Level, 1);

    static int TicketsFor(JsonTree book) => 2 * LevelOf(book);

    JsonTree ViewOf(Player player, JsonTree book)
    {
        var (round, done) = (RoundOf(player)!, new JsonTree());
        foreach (var id in Tasks.GetKeys())
            done[Tasks.GetString(id + ".type")] = ProgressOf(book, id);
        return JsonTree.Create(Level, LevelOf(book), Boxes, book.GetInt(Boxes), "ticket_num", player.Count(ItemIds.TicketOfPlenty),
            "next_box_lv_num", $"{TicketsFor(book) - book.GetInt(Steps)}", Steps, book.GetInt(Steps), "end_time", round.End,
            "show_time", round.Gone,
            "reward_time", round.Gone, "list", done, "get_list", Part(book, Taken).Clone());
    }
}
