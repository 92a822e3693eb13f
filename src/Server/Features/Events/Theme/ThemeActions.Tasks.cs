/*
 * Adds a player's deeds to one running number per theme part and pays each step whose condition
 * that number reaches, once. Taken steps are marked for the round, but gifts only in the book's
 * tree for the day, which is replaced daily. EndRound adds what LeftTasks finds to the parting
 * mail.
 */
namespace Crownmere.Server;

/// <remarks>Each of these parts asks for more and more of one deed, and rewards every step once.</remarks>
public sealed partial class ThemeActions
{
    const string Tasks = "task", Counted = "num", Taken = "taken";

    public override void Settle(Player player)
    {
        // The base opens a new round's book and empties an ended day first, so that the visit
        // counts for the new day.
        base.Settle(player);
        CountDay(player);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is not { } book)
            return;
        var parts = Server.Tables["theme_part"];
        foreach (var type in NamesOf(book).Where(type => parts.GetInt(type + ".deed") == (int)deed))
            player.Tell($"{View}.theme_data.{type}", JsonTree.Create(Counted, Part(book, type).AddInt64(Counted, count)));
    }

    public JsonTree? getThemeReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var type = request.Id("type");
        var id = request.Id("index");
        // Rows without a condition aren't steps. Gifts can be had only during play, other steps
        // also while only prizes wait.
        if (!NamesOf(book).Contains(type) || PartOf(book, type).GetSubJsonTree($"{Tasks}.{id}") is not { } task
            || !task.ContainsKey("condition")
            || IsGift(task) && PlayOf(player) is null)
            throw new Refusal(Refusal.BadRequest);
        Ladder.Take(JsonTree.Create(id, task["condition"]), MarksOf(book, type, task), id, Part(book, type).GetInt64(Counted));
        return JsonTree.Create("syncItem", player.Receive(task.GetSubJsonTree("reward")));
    }

    /// <summary>The gifts of the day are there again, also for somebody who stays past midnight.</summary>
    protected override void EndDay(Player player, JsonTree book, long end)
    {
        // The day's tree is replaced only after this, so its marks still name the gifts that were
        // taken.
        foreach (var type in NamesOf(book))
            foreach (var id in Part(book, Today).GetSubJsonTree($"{type}.{Taken}")?.GetKeys() ?? [])
                player.Tell($"{View}.theme_data.{type}.{Tasks}.{id}", JsonTree.Create("fn", 0));
    }

    /// <summary>What asks for nothing is a gift of the day.</summary>
    static bool IsGift(JsonTree task) => task.GetInt64("condition") == 0;

    static JsonTree MarksOf(JsonTree book, string type, JsonTree task) => Part(Part(IsGift(task) ? Part(book, Today) : book, type), Taken);

    /// <summary>What was reached and not taken.</summary>
    JsonTree LeftTasks(JsonTree book)
    {
        // With 7 counted, a step at 5 is paid and one at 10 isn't; gifts, at 0, are left out.
        // Nothing gets marked here, as the book is removed after EndRound.
        var left = new JsonTree();
        foreach (var type in NamesOf(book).Where(book.ContainsKey))
            foreach (var (id, task) in (PartOf(book, type).GetSubJsonTree(Tasks) ?? new()).Rows)
                if (task.GetInt64("condition") is > 0 and var need && need <= Part(book, type).GetInt64(Counted)
                    && MarksOf(book, type, task).GetInt(id) != 1)
                    left.AddNumberic(task.GetSubJsonTree("reward")!);
        return left;
    }
}
