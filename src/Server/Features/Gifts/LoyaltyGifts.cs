namespace Crownmere.Server;

/// <summary>
/// Gifts for coming back in the first days, and for the levels of a lord. The list of gifts has them, and hands them over.
/// </summary>
public sealed class LoyaltyGifts(GameServer server) : ActionGroup(server)
{
    const string Days = "login_gifts", Levels = "level_gifts";

    JsonTree DayGifts => Server.Tables["d_reward_login"];

    JsonTree LevelGifts => Server.Tables["d_reward_level"];

    /// <summary>He has had all but the last ones.</summary>
    public override void MakeVeteran(Player player)
    {
        player.Notes.SetInt(Days + ".id", DayGifts.Count);
        foreach (var id in LevelGifts.GetKeys()[..^2])
            player.Notes.SetInt($"{Levels}.{id}", VisitGifts.Had);
    }

    /// <summary>Adds to what the client knows of gifts.</summary>
    internal void Describe(Player player, JsonTree view)
    {
        var last = player.Notes.GetInt(Days + ".id");
        var left = Left(player);
        var days = new JsonTree();
        var levels = new JsonTree();
        foreach (var day in DayGifts.Keys)
            days[day] = JsonTree.Create("get", day == $"{last + 1}" && left == 0 ? VisitGifts.Ready : 0);
        foreach (var id in LevelGifts.Keys)
            levels[id] = JsonTree.Create("get", player.Notes.GetInt($"{Levels}.{id}"), "condition", LevelGifts.GetInt(id + ".condition"));
        view["seven_day"] = JsonTree.Create("id", last, "next_time", left, "list", days);
        view["lgu_award"] = JsonTree.Create("list", levels);
    }

    /// <summary>Hands over the next gift of a kind.</summary>
    internal JsonTree Take(Player player, int kind)
    {
        var id = kind == VisitGifts.Login ? $"{player.Notes.GetInt(Days + ".id") + 1}" : LevelGifts.GetKeys().Find(gift =>
            player.Notes.GetInt($"{Levels}.{gift}") != VisitGifts.Had
            && LevelGifts.GetInt(gift + ".condition") <= player.State.GetInt("lord.lv"));
        if (id is null || (kind == VisitGifts.Login ? DayGifts : LevelGifts).GetSubJsonTree(id) is not { } gift
            || kind == VisitGifts.Login && Left(player) > 0)
            throw new Refusal(Refusal.BadRequest);
        if (kind == VisitGifts.Login)
            player.Notes[Days] = JsonTree.Create("id", id, "next", Server.Clock.NextMidnight);
        else
            player.Notes.SetInt($"{Levels}.{id}", VisitGifts.Had);
        player.Receive(gift.GetSubJsonTree("reward"));
        return JsonTree.Create("id", id, "next_time", Left(player), "item_list", gift["reward"]);
    }

    long Left(Player player) => Math.Max(0, player.Notes.GetInt64(Days + ".next") - Now);
}
