namespace Crownmere.Server;

/// <summary>
/// The wishing star. While it shines packs bring splinters of it, these open chests with wishes, and each wish takes a prize off a board.
/// </summary>
[Answers("TaskAction")]
public sealed class LuckyStarActions(GameServer server) : TaskEvent(server, "STAR", "lucky_star_change", "lucky_star_left")
{
    const string Wish = "WISH_STAR", Wishes = "flower", Splinters = "star", Boxes = "boxes", Won = "reward";
    const int VeteranWishes = 25, VeteranSplinters = 130;

    static readonly int[] s_choices = [1, 5, 10];

    JsonTree Board => Server.Tables["lucky_star"];

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        Settle(player);
        if (BookOf(player) is { } book)
            (book[Wishes], book[Splinters]) = (VeteranWishes, VeteranSplinters);
    }

    /// <summary>Everybody begins with a first wish.</summary>
    protected override void BeginRound(Player player, JsonTree book) => book[Wishes] = Rules.GetInt("lucky_star");

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || PlayOf(player) is not { } book)
            return;
        book.AddInt64(Splinters, Server.Tables["payment_pc_h5"].GetInt64($"{what}.reward_special.{Splinters}"));
        player.Tell($"activityCalendar.data.{Key}.activity_data", JsonTree.Create(Splinters, book.GetInt(Splinters)));
    }

    public JsonTree? luckStarView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    /// <summary>Takes prizes off the board; the light of the client stops on the rarest of them.</summary>
    public JsonTree? luckStarLottery(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var times = request.Number("num", 1);
        var price = times * Rules.GetInt("lucky_star");
        if (!s_choices.Contains(times))
            throw new Refusal(Refusal.BadRequest);
        if (book.GetInt(Wishes) < price)
            throw new Refusal("noWishStar");
        var (drawn, prizes) = Draw(book, times);
        book.AddInt(Wishes, -price);
        var changes = player.Receive(prizes);
        var view = ViewOf(player, book);
        view["id"] = int.Parse(drawn.MinBy(id => Board.GetDouble(id + ".odds"))!);
        view["syncItem"] = changes;
        return view;
    }

    public JsonTree? openLuckStarBox(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var reward = Take(book, request.Id("id")).Clone();
        book.AddInt(Wishes, reward.GetInt(Wish));
        reward.Remove(Wish);
        var changes = player.Receive(reward);
        var view = ViewOf(player, book);
        view["syncItem"] = changes;
        return view;
    }

    protected internal override void DescribeEntry(Player player, JsonTree entry)
    {
        if (BookOf(player) is { } book)
            entry["activity_data"] = JsonTree.Create(Splinters, book.GetInt(Splinters), Boxes, Part(book, Taken).Clone());
    }

    /// <summary>Wishes are of no use when the star has gone, so the last ones come true by themselves.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var left = TakeAll(book);
        var wishes = book.GetInt(Wishes) + left.GetInt(Wish);
        left.Remove(Wish);
        left.AddNumberic(Draw(book, wishes / Rules.GetInt("lucky_star")).Prizes);
        Mail.SendGoods(player, "lucky_star_left", left);
    }

    /// <summary>Takes prizes off the board. A new one comes when it is empty.</summary>
    /// <returns>The places of the prizes, and all that they are.</returns>
    (List<string> Drawn, JsonTree Prizes) Draw(JsonTree book, int times)
    {
        var (drawn, prizes) = (new List<string>(), new JsonTree());
        while (drawn.Count < times)
        {
            var won = Part(book, Won);
            var left = Left();
            var rows = left.ConvertAll(id => Board.GetSubJsonTree(id)!);
            var prize = Lots.Draw(rows, Server.Chance);
            drawn.Add(left[rows.IndexOf(prize)]);
            won.AddInt(drawn[^1], 1);
            prizes.AddNumberic(prize.GetSubJsonTree("reward")!);
            if (Left().Count == 0)
                book.Remove(Won);

            List<string> Left() => Board.GetKeys().FindAll(id => won.GetInt(id) < Board.GetInt(id + ".num"));
        }
        return (drawn, prizes);
    }

    protected override long ProgressOf(JsonTree book, string id) => book.GetInt64(Splinters);

    JsonTree ViewOf(Player player, JsonTree book) => JsonTree.Create(Wishes, book.GetInt(Wishes), Splinters, book.GetInt(Splinters),
        "set", JsonTree.Create("end_time", RoundOf(player)!.End), Boxes, Part(book, Taken).Clone(), Won, Part(book, Won).Clone());
}
