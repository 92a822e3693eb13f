namespace Crownmere.Server;

/// <summary>
/// Each kingdom looks for a partner with whom it could become one: those of grade A invite, those of grade B apply, and the kings answer.
/// In the end it shows who has found whom; the kingdoms themselves stay as they are.
/// </summary>
[Answers("WorldwarAction")]
public sealed class KingdomMergers(GameServer server) : ActionGroup(server)
{
    const string Event = "COMBINE_SERVER", Book = "merger", Waits = "merge", Agreed = "agree";

    /// <summary>The grade of kingdoms that are so strong that they need no partner.</summary>
    const string Alone = "S";

    const string NotKing = "wold_Combined_Servers1", IsOver = "msg_event_end";

    /// <summary>So long a king of the server thinks about a letter.</summary>
    const int Thinking = 15 * Span.Minute;

    JsonTree Table => Server.Tables["kingdom"];

    /// <summary>The round that goes on, or whose result is shown.</summary>
    Round? Fair => Calendar.RoundOf(Event) is { } round && round.Start <= Now ? round : null;

    public override void MakeVeteran(Player player) => Calendar.Bring(Event);

    public override void Greet(Player player, JsonTree info) =>
        (info["kingdom_merge_act"], info["preKid"]) = (Describe(player), MoveActions.HomeOf(player));

    public JsonTree? kingdomServerMerge(Player player, JsonTree request)
    {
        var home = MoveActions.HomeOf(player);
        return JsonTree.Create("act_info", Describe(player), "is_king", Courts.IsKing(player) ? 1 : 0,
            "is_set", Takes(home) && Now < Fair?.End ? 1 : 0,
            "kingdom_name", Courts.KingOf(home)?.Name ?? "", "kingdom_list", Fair is null ? [] : Others(home).ConvertAll(Show));
    }

    /// <summary>A king asks another one ("merge"), takes that back or his word ("cancel"), or answers ("agree", "refuse").</summary>
    public JsonTree? setKingdomServerMerge(Player player, JsonTree request)
    {
        var home = MoveActions.HomeOf(player);
        var other = request.Number("target_kid");
        var type = request.Id("type");
        if (!Courts.IsKing(player))
            throw new Refusal(NotKing);
        if (Fair is not { } fair || Now >= fair.End)
            throw new Refusal(IsOver);
        if (!Takes(home) || GradeOf(home) == Alone || !Others(home).Contains(other))
            throw new Refusal(Refusal.BadRequest);
        var book = TakeBook(home, fair);
        var asked = book.GetSubJsonTree(Sent(home))!;
        var heard = book.GetSubJsonTree(Received(home))!;
        var key = $"{other}";
        switch (type)
        {
            case Waits when !asked.ContainsKey(key):
                asked[key] = Waits;
                // Whoever is asked at the last minute thinks faster.
                Server.Agenda.Add(Math.Min(Now + Thinking, fair.End - 1), Answer,
                    JsonTree.Create("k", home, "other", other, "round", fair.Number));
                break;
            case "cancel" when asked.ContainsKey(key):
                asked.Remove(key);
                break;
            case "cancel" when heard.GetString(key) == Agreed:
                heard[key] = Waits;
                break;
            case Agreed when heard.GetString(key) == Waits:
                heard[key] = Agreed;
                break;
            case "refuse" when heard.GetString(key) == Waits:
                heard.Remove(key);
                break;
            default:
                throw new Refusal(Refusal.BadRequest);
        }
        return JsonTree.Create("act_info", Describe(player));
    }

    /// <summary>A king of the server has thought about it.</summary>
    internal void Answer(JsonTree about)
    {
        var (home, other) = (about.GetInt("k"), about.GetString("other"));
        if (Fair is not { } fair || fair.Number != about.GetInt("round") || Now >= fair.End)
            return;
        var asked = TakeBook(home, fair).GetSubJsonTree(Sent(home))!;
        if (asked.GetString(other) != Waits)
            return;
        if (GradeOf(about.GetInt("other")) == Alone || (about.GetInt("other") + fair.Number) % 3 == 0)
        {
            asked.Remove(other);
            if (Courts.KingOf(home) is { } king)
                Mail.Send(Server.Players.Take(king), "kingdom_refuses", null, other);
        }
        else
            asked[other] = Agreed;
        foreach (var player in Server.Players.Present.Where(player => MoveActions.HomeOf(player) == home))
            player.Tell($"kingdom_merge_act.{Sent(home)}", JsonTree.Create(other, asked.GetString(other)));
    }

    JsonTree Describe(Player player)
    {
        var home = MoveActions.HomeOf(player);
        if (Fair is not { } fair)
            return JsonTree.Create("show_time", 0);
        var book = Kingdoms.Of(home).State.GetSubJsonTree(Book) is { } known && known.GetInt("round") == fair.Number
            ? known
            : NewBook(home, fair);
        var partner = Now < fair.End ? "" : Partner(book);
        return JsonTree.Create("start_time", fair.Start, "end_time", fair.End, "show_time", fair.Gone,
            "have_match", partner is not ("" or "0"),
            "level", GradeOf(home), "sword", PowerOf(home), "apply", book.GetSubJsonTree("apply")!.Clone(),
            "invite", book.GetSubJsonTree("invite")!.Clone(), "confirm", partner);
    }

    /// <summary>The strongest of those with whom both sides agree; "0" for nobody.</summary>
    string Partner(JsonTree book) => new[] { "apply", "invite" }.SelectMany(side => book.GetSubJsonTree(side)!)
        .Where(static entry => entry.Value is Agreed).Select(static entry => entry.Key)
        .MaxBy(k => PowerOf(int.Parse(k))) ?? "0";

    JsonTree TakeBook(int k, Round fair)
    {
        var state = Kingdoms.Take(k).State;
        if (state.GetSubJsonTree(Book) is { } known && known.GetInt("round") == fair.Number)
            return known;
        state.SetSubJsonTree(Book, NewBook(k, fair));
        return state.GetSubJsonTree(Book)!;
    }

    /// <summary>Others have asked already when the fair begins.</summary>
    JsonTree NewBook(int k, Round fair)
    {
        var heard = new JsonTree();
        foreach (var other in Others(k).Where(other => GradeOf(other) == (GradeOf(k) == "A" ? "B" : "A")).Take(2))
            heard[$"{other}"] = Waits;
        return JsonTree.Create("round", fair.Number, Sent(k), new JsonTree(), Received(k), heard);
    }

    string Sent(int k) => GradeOf(k) == "A" ? "invite" : "apply";

    string Received(int k) => GradeOf(k) == "A" ? "apply" : "invite";

    string GradeOf(int k) => Table.GetString($"{k}.grade");

    bool Takes(int k) => GradeOf(k) != "";

    List<int> Others(int home) => [.. Kingdoms.Numbers.Where(k => k != home && Takes(k))];

    /// <summary>Far kingdoms have more lords than are known here.</summary>
    long PowerOf(int k) => Neighbours.In(k).Sum(id => Server.Players.Find(id)?.State.GetInt64("lord.sword") ?? 0)
        + (k % 7 + 3) * 41_300_000L;

    JsonTree Show(int k)
    {
        var row = JsonTree.Create("kid", $"{k}", "level", GradeOf(k), "sword", PowerOf(k));
        if ((Courts.KingOf(k) ?? (Table.GetString($"{k}.king") is { Length: > 0 } id
            ? Neighbours.Get(id)
            : null)) is { } king)
            row["group_info"] = JsonTree.Create("cuid", king.Key, "cu_name", king.Name,
                "gSName", Alliances.Of(king)?.State.GetString("g_s_name") ?? Table.GetString($"{k}.gSName"), "lang", "en",
                "country_code", Table.GetString($"{k}.gCountryCode"));
        return row;
    }
}
