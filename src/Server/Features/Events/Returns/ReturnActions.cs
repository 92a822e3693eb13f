/*
 * Starts and shows a welcome that is kept as one tree in the player's notes. Greet measures the
 * absence, lets Begin write a new tree, counts the day and sends what ViewOf returns. Deeds and
 * purchases change that same tree while it runs, and the pack rules read from it what may be sold
 * and how much more a pack holds.
 */
namespace Crownmere.Server;

/// <summary>Who comes back after a long time is welcomed for some days, with gifts, tasks and packs of his own.</summary>
[Answers("ActivityAction")]
public sealed partial class ReturnActions(GameServer server) : ActionGroup(server), ISellPacks, IKeepsRewards
{
    const string Return = "return", Family = "return_gift", View = "playerReturnTask";
    const int LeastDays = 10, LongDays = 30, VeteransDays = 20;

    public override void Greet(Player player, JsonTree info)
    {
        // Without "seen" the default is Now, which makes 0 days and so no welcome.
        var days = (Now - player.Notes.GetInt64("seen", Now)) / Span.Day;
        if (days >= LeastDays)
            Begin(player, days);
        if (days >= LongDays && Group<Accounts>().YoungerFor(player) is > 0 and var k)
            info["player_return_back"] = Group<Invitations>().To(k);
        // Must follow Begin: a fresh tree has login_days 0, and this call makes the day of the
        // return the first.
        CountDay(player);
        if (ViewOf(player) is { } view)
            info[View] = view;
    }

    /// <summary>He has come back two days ago.</summary>
    public override void MakeVeteran(Player player)
    {
        Begin(player, VeteransDays);
        var view = ViewOf(player)!;
        foreach (var time in (string[])["s_t", "e_t", "m_t"])
            view.AddInt64(time, -2 * Span.Day);
        view[LoginDays] = 2;
        // "unlock" is still 1 here, so these deeds reach just the tasks of day 1.
        foreach (var deed in (ReadOnlySpan<(Deed, int)>)[(Deed.MonsterKind, 12), (Deed.Train, 800), (Deed.Draw, 7)])
            CountTasks(player, deed.Item1, deed.Item2);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        CountTasks(player, deed, DeedNumbers.Times(deed, count));
        if (deed == Deed.Purchase && ViewOf(player)?.GetSubJsonTree("payment") is { } packs && packs.ContainsKey(what))
        {
            packs.AddInt(what, 1);
            player.Tell(View, JsonTree.Create("payment", packs));
        }
    }

    public JsonTree? playerReturnTaskView(Player player, JsonTree request) => ViewOf(player) ?? throw new Refusal("msg_event_end");

    [Command("<days>: everyone here has been away for so long")]
    public void away(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Begin(player, long.Parse(arguments));
    }

    /// <summary>
    /// A listed pack starts at 0 and is on sale until its count rises. The default 1 refuses a pack
    /// that isn't listed, and without a running welcome null != 0 refuses too.
    /// </summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") == Family && ViewOf(player)?.GetInt("payment." + pack, 1) != 0 ? "pack_not_on_sale" : null;

    /// <summary>What a pack holds for this player. A card's things come day by day.</summary>
    internal JsonTree ItemsOf(Player player, JsonTree row)
    {
        if (row.GetString("type") == CardActions.Family)
            return new();
        // The loop below adds to each amount, so it must work on a clone and not on the table's
        // row.
        var items = row.GetSubJsonTree("item")?.Clone() ?? new();
        var factor = ReturnGifts.Factor(row, Rules, player.Notes.GetInt(Return + ".loss_day"));
        foreach (var item in items.GetKeys())
            items.AddInt64(item, ReturnGifts.More(items.GetInt64(item), factor));
        return items;
    }

    void Begin(Player player, long days)
    {
        var (packs, end) = (new JsonTree(), Now + Rules.GetInt64("return_gift_days") * Span.Day);
        foreach (var pack in Rules.GetStringList("return_gift_sort1").Union(Rules.GetStringList("return_gift_sort2")))
            packs[pack] = 0;
        // Replaces an earlier welcome whole, with its marks. "spent_before" is the base for
        // CountSpent: 500 now and 800 later make 300 spent.
        player.Notes[Return] = JsonTree.Create("s_t", Now, "e_t", end, "m_t", end, "loss_day", days, "payment", packs,
            LoginDays, 0, Unlocked, 1, Score, 0, Boxes, new JsonTree(), Tasks, new JsonTree(), SpentBefore, player.DiamondsSpent);
    }

    JsonTree? ViewOf(Player player) => player.Notes.GetSubJsonTree(Return) is { } view && Now <= view.GetInt64("e_t") ? view : null;
}
