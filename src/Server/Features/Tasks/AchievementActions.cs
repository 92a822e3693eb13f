namespace Crownmere.Server;

/// <summary>The lord's achievements: each has levels, and what a level brings comes by mail as soon as it is reached.</summary>
[Answers("LordAction")]
public sealed class AchievementActions(GameServer server) : ActionGroup(server)
{
    const string Reached = "achievements", Deeds = "achievement_deeds";

    JsonTree Kinds => Server.Tables["lord_achievement"];

    /// <summary>What he did long ago has been rewarded long ago.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var (number, id) in Kinds.Keys.Index())
        {
            var levels = Kinds.GetSubJsonTree(id)!;
            var level = levels.Count - number % levels.Count;
            player.Notes.SetInt($"{Reached}.{id}", level);
            player.Notes.SetInt64($"{Deeds}.{id}", levels.GetInt64($"{level}.params.num") * 5 / 4);
        }
    }

    /// <summary>The level of each achievement and how far the next one is.</summary>
    public JsonTree? lordAchievementView(Player player, JsonTree request)
    {
        var view = new JsonTree();
        foreach (var id in Kinds.Keys)
            view[id] = JsonTree.Create("lv", player.Notes.GetInt($"{Reached}.{id}"), "cur", Done(player, id));
        return view;
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (Kinds.Keys.FirstOrDefault(id => Kinds.GetInt(id + ".1.deed") == (int)deed) is not { } id)
            return;
        player.Notes.AddInt64($"{Deeds}.{id}", count);
        while (Kinds.GetSubJsonTree($"{id}.{player.Notes.GetInt($"{Reached}.{id}") + 1}") is { } next
            && Done(player, id) >= next.GetInt64("params.num"))
        {
            var level = player.Notes.AddInt($"{Reached}.{id}", 1);
            Mail.Send(player, JsonTree.Create("preview1", MailActions.Line("achievement_title"),
                "preview2", MailActions.Line($"achievement_name_{id}_{level}"), "content", MailActions.Line("achievement"),
                "reward", next.GetSubJsonTree("reward")!.Clone()));
        }
    }

    long Done(Player player, string id) => player.Notes.GetInt64($"{Deeds}.{id}");
}
