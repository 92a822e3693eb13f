namespace Crownmere.Server;

/// <summary>The titles that lords win by what they have done, of which they wear one.</summary>
[Answers("LordAction")]
public sealed class LordTitleActions(GameServer server) : ActionGroup(server)
{
    /// <summary>For those whose armies have put a king on his throne.</summary>
    internal const string Kingmaker = "10";

    const string Worn = "lord.lord_title", Times = "lord.lord_title_num", Granted = "titles", Rare = "9";

    public override void Prepare(Player player)
    {
        player.Default(Worn, "");
        player.Default(Times, 0);
    }

    public override void MakeVeteran(Player player)
    {
        foreach (var id in Server.Tables["lord_title"].Keys.Take(4))
            player.Notes.SetInt($"{Granted}.{id}", 1);
        Wear(player, "2");
    }

    /// <summary>The titles that the lord has, by their ids.</summary>
    public JsonTree? lordTitleView(Player player, JsonTree request)
    {
        var own = new JsonTree();
        foreach (var id in Server.Tables["lord_title"].Keys.Where(id => Has(player, id)))
            own[id] = 1;
        return own;
    }

    /// <summary>Wears a title, or none when the request names none.</summary>
    public JsonTree? setLordTitle(Player player, JsonTree request)
    {
        var id = request.OptionalId("title") ?? "";
        if (id != "" && !Has(player, id))
            throw new Refusal(Refusal.BadRequest);
        Wear(player, id);
        return id == "" ? new() : JsonTree.Create("title", id, "num", player.State.GetInt(Times));
    }

    [Command("[title]: everybody wins a title, such as 9, that deeds don't bring")]
    public string title(string arguments)
    {
        var id = arguments == "" ? Rare : arguments;
        if (!Server.Tables["lord_title"].ContainsKey(id))
            return $"There is no title {id}";
        foreach (var player in Server.Players.TakePresent())
            Give(player, id);
        return "";
    }

    internal static void Give(Player player, string title)
    {
        player.Notes.AddInt($"{Granted}.{title}", 1);
        if (player.State.GetString(Worn) == title)
            Wear(player, title);
    }

    static void Wear(Player player, string id)
    {
        player.State.SetString(Worn, id);
        player.State.SetInt(Times, id == "" ? 0 : Math.Max(1, player.Notes.GetInt($"{Granted}.{id}")));
    }

    /// <summary>Whether he was given it, or has done often enough what it is for.</summary>
    bool Has(Player player, string id) => player.Notes.HaveOwnValue($"{Granted}.{id}")
        || Server.Tables["lord_title"].GetSubJsonTree(id) is { } row && row.GetInt64("count") is > 0 and var needed
            && DeedNumbers.Total(player.State.GetObject($"growth_stat.{row.GetInt("deed")}")) >= needed;
}
