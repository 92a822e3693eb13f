/*
 * Lets a player pay leaf rakes to search heaps, gather score and open boxes with it. Deeds done
 * during play can bring rakes through Count; setAutumnTask then searches, opens or resets, and
 * answers with a View taken afterwards. Progress lies in the player's book. A reset clears the
 * marks of the heaps alone, so score, boxes and the count towards the special gift go on.
 */
namespace Crownmere.Server;

/// <summary>The treasure hunt of autumn: sixteen heaps of leaves, and something under each. Every heap is searched once.</summary>
[Answers("TaskAction")]
public sealed class AutumnActions(GameServer server) : TimedEvent(server, "AUTUMN_TREASURE")
{
    const string Open = "reward", Boxes = "box", Score = "score", Searches = "find_score";

    const int ScoreOfFind = 10;

    JsonTree Heaps => Server.Tables["autumn_treasure"];

    public override void MakeVeteran(Player player) => Calendar.Bring(Key);

    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is { } book)
            info["autumnView"] = View(player, book);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is not null)
            Finds.Give(player, Server.Tables["autumn_rake"], ItemIds.LeafRake, deed, count);
    }

    public JsonTree? getAutumnView(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <summary>Searches a heap ("find"), opens a box ("box") or rakes all heaps together again ("reset").</summary>
    public JsonTree? setAutumnTask(Player player, JsonTree request)
    {
        var (book, reply) = (TakeBook(player, isPlay: true), new JsonTree());
        reply["syncItem"] = request.Id("type") switch
        {
            "find" => Search(player, book, reply),
            "box" => OpenBox(player, book, request.Id("index")),
            "reset" => Reset(player, book),
            _ => throw new Refusal(Refusal.BadRequest),
        };
        reply["info"] = View(player, book);
        return reply;
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        // A box is left over when its score is reached and its mark isn't 1. With a score of 50,
        // an unopened box at 30 is mailed, and one at 60 isn't.
        var (boxes, left) = (Server.Tables["autumn_treasure_reward"], new JsonTree());
        foreach (var box in boxes.GetKeys().Where(box => boxes.GetInt(box + ".score") <= book.GetInt(Score)
            && Part(book, Boxes).GetInt(box) != 1))
            left.AddNumberic(boxes.GetSubJsonTree(box + ".reward")!);
        Mail.SendGoods(player, "autumn_left", left);
    }

    List<JsonTree> Search(Player player, JsonTree book, JsonTree reply)
    {
        var closed = Heaps.GetKeys().FindAll(heap => Part(book, Open).GetInt(heap) != 1);
        if (closed.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        // Paid after the check for closed heaps, so that no rake is spent when there is nothing to
        // search.
        player.Pay(JsonTree.Create(ItemIds.LeafRake, 1));
        var heap = Server.Chance.Pick(closed);
        Part(book, Open)[heap] = 1;
        book.AddInt(Score, ScoreOfFind);
        reply["find_index"] = int.Parse(heap);
        var found = Heaps.GetSubJsonTree(heap + ".reward")!.Clone();
        // If the special number were 5, the fifth find would add the gift and set the counter back
        // to 0. The gift goes into the clone, which keeps it out of the table's own row.
        if (book.AddInt(Searches, 1) >= Rules.GetInt("autumn_special_num"))
        {
            book[Searches] = 0;
            found.AddNumberic(Rules.GetSubJsonTree("autumn_special_gift")!);
        }
        return player.Receive(found);
    }

    List<JsonTree> OpenBox(Player player, JsonTree book, string box)
    {
        var row = Server.Tables.Row("autumn_treasure_reward", box);
        // EndRound looks for a mark of 1 under the same box id, so a box taken here must bear it,
        // or it would be mailed again.
        Ladder.Take(JsonTree.Create(box, row["score"]), Part(book, Boxes), box, book.GetInt64(Score));
        return player.Receive(row.GetSubJsonTree("reward"));
    }

    /// <summary>Costs nothing when all heaps were searched.</summary>
    List<JsonTree> Reset(Player player, JsonTree book)
    {
        // Search sets one mark for each heap, so the number of marks tells how many are open: with
        // none a reset is refused, with 5 of 16 it costs diamonds.
        if (Part(book, Open).Count == 0)
            throw new Refusal("autumn_untouched");
        if (Part(book, Open).Count < Heaps.Count)
            player.PayDiamonds(Rules.GetInt64("autumn_res_need"));
        book[Open] = new JsonTree();
        return [];
    }

    JsonTree View(Player player, JsonTree book) => JsonTree.Create("fn", 1, "e_t", RoundOf(player)!.End, Score, book.GetInt(Score),
        "item_num", player.Count(ItemIds.LeafRake), Searches, book.GetInt(Searches), Boxes, Part(book, Boxes).Clone(),
        Open, Part(book, Open).Clone());
}
