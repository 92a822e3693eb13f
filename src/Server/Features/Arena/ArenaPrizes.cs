using static Crownmere.Server.ArenaLadders;

namespace Crownmere.Server;

/// <summary>What places in the arenas bring, day by day.</summary>
[Answers("ArenaAction")]
public sealed class ArenaPrizes(GameServer server) : ActionGroup(server)
{
    ArenaLadders Ladders => Group<ArenaLadders>();

    public JsonTree? getRankReward(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        var last = Ladders.BookOf(player, kind).GetInt("last_rank");
        if (player.State.GetInt(Name(kind) + "_reward_fn") != RewardState.Ready
            || PrizeFor(last) is not { } prize)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt(Name(kind) + "_reward_fn", RewardState.Taken);
        return JsonTree.Create("syncItem", player.Receive(prize));
    }

    /// <summary>Pays the place for each day that has ended. A prize that nobody has fetched by the next one comes by mail.</summary>
    internal void EndDays(Player player, int kind, JsonTree book)
    {
        var (prize, place, unpaid) = (Name(kind) + "_reward_fn", Ladders.RankOf(kind, player.Id), new JsonTree());
        var (waits, last, isPlayed) = (player.State.GetInt(prize) == RewardState.Ready, book.GetInt("last_rank"), false);
        var end = Server.Agenda.NextTime(book.GetInt64("day_end"), Span.Day);
        for (; end <= Now; end += Span.Day)
            if (Ladders.WasOpen(kind, end))
            {
                LeaveUnpaid();
                (waits, last, isPlayed) = (true, place, true);
            }
        book["day_end"] = end;
        // Nobody comes in any more to fetch the last one.
        if (!Ladders.IsOpen(kind))
        {
            LeaveUnpaid();
            waits = false;
        }
        if (!unpaid.IsEmpty())
            Mail.Send(player, "arena", kind == ArenaRules.Ancient ? MailKind.AncientArenaPlace : MailKind.ArenaPlace,
                JsonTree.Create("reward", unpaid), $"{last}");
        player.State.SetInt(prize, waits ? RewardState.Ready : RewardState.Taken);
        if (!isPlayed)
            return;
        book["last_rank"] = last;
        // Free ones are used first, so what is left of those he has bought stays his.
        var bought = Math.Min(player.State.GetInt(Name(kind) + "_attack_num"), book.GetInt("bought") + book.GetInt("buy_num"));
        (book["bought"], book["buy_num"]) = (bought, 0);
        player.State.SetInt(Name(kind) + "_attack_num", ArenaActions.Attempts + bought);

        void LeaveUnpaid()
        {
            if (waits && PrizeFor(last) is { } due)
                unpaid.AddNumberic(due);
        }
    }

    /// <summary>What a place brings; nothing for one that nobody has.</summary>
    JsonTree? PrizeFor(int place)
    {
        if (Steps.RowAt(Server.Tables["cross_arena_ranking_reward"], place, "start_rank", "end_rank") is not { } row)
            return null;
        var prize = row.GetSubJsonTree("reward")!.Clone();
        prize.AddNumberic(row.GetSubJsonTree("res")!);
        return prize;
    }
}
