using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>
/// Torn pictures, a part of the season's theme. Found scraps unlock a picture once the one before it is whole; the quicker it is put
/// together, the more stars it brings.
/// </summary>
[Answers("ActivityAction")]
public sealed class PictureActions(GameServer server) : ActionGroup(server), IThemePart
{
    const string Scrap = "PUZZLE", States = "g_r", Since = "l_t", Last = "last_id";

    /// <summary>The parts of a picture's state: whether it is unlocked, how often it was begun, its stars, and the best time.</summary>
    const string Unlocked = "l", Begun = "c", Stars = "s", Best = "t";

    const string Key = "t_date2", Start = "t_date";
    const int KeyLength = 8, GraceSeconds = 5, VeteranScraps = 30;

    string IThemePart.Type => ThemePart.Pictures;

    JsonTree Pictures => Server.Tables["theme_puzzle"];

    /// <summary>With these the client seals its answers.</summary>
    public override void Prepare(Player player)
    {
        foreach (var name in (ReadOnlySpan<string>)[Key, Start])
            if (player.State.GetString(name).Length != KeyLength)
                player.State[name] = RandomNumberGenerator.GetHexString(KeyLength, lowercase: true);
    }

    public override void MakeVeteran(Player player) => player.Change(Scrap, VeteranScraps);

    void IThemePart.Describe(Player player, JsonTree book, JsonTree part) =>
        (part["task"], part["info"]) = (Pictures.Clone(), Info(player, book));

    public JsonTree? puzzleUnlock(Player player, JsonTree request)
    {
        var (book, id) = (Group<ThemeActions>().TakePart(player, ThemePart.Pictures), request.Id("id"));
        var row = Server.Tables.Row("theme_puzzle", id);
        var before = Pictures.GetKeys().TakeWhile(other => other != id).LastOrDefault();
        if (before is not null && StateOf(book, before).GetInt(Stars) == 0)
            return JsonTree.Create("key", "puzzle_before", "pre_id", before);
        if (player.Count(Scrap) < row.GetInt("need"))
            throw new Refusal(Refusal.NotEnough);
        var changes = new List<JsonTree> { player.Change(Scrap, -row.GetInt("need")) };
        StateOf(book, id)[Unlocked] = 1;
        var info = Info(player, book);
        info["syncItem"] = changes;
        return info;
    }

    /// <summary>Begins to put a picture together: a few times for nothing, then for diamonds.</summary>
    public JsonTree? puzzlePlay(Player player, JsonTree request)
    {
        var (book, id) = (Group<ThemeActions>().TakePart(player, ThemePart.Pictures), request.Id("id"));
        var row = Server.Tables.Row("theme_puzzle", id);
        var state = StateOf(book, id);
        if (state.GetInt(Unlocked) != 1)
            throw new Refusal(Refusal.BadRequest);
        if (state.GetInt(Begun) >= row.GetInt("free"))
            player.PayDiamonds(row.GetInt64("price"));
        state.AddInt(Begun, 1);
        (book[Since], book[Last]) = (Now, id);
        return Info(player, book);
    }

    /// <summary>A picture that was begun can be ended while only prizes wait, too.</summary>
    public JsonTree? puzzleVerify(Player player, JsonTree request)
    {
        var book = Group<ThemeActions>().ViewPart(player, ThemePart.Pictures);
        var id = request.Id("id");
        var (row, state, seconds) = (Server.Tables.Row("theme_puzzle", id), StateOf(book, id), Now - book.GetInt64(Since));
        if (book.GetString(Last) != id || seconds > row.GetInt("star.1.max") + GraceSeconds)
            throw new Refusal("puzzle_late");
        if (!IsWhole(player, request.Text("list")))
            throw new Refusal("puzzle_wrong");
        var (stars, found) = (row.GetSubJsonTree("star")!, new JsonTree());
        var reached = stars.GetKeys().FindAll(star => seconds <= stars.GetInt(star + ".max") + (star == "1" ? GraceSeconds : 0)).Count;
        for (var star = state.GetInt(Stars) + 1; star <= reached; star++)
            found.AddNumberic(stars.GetSubJsonTree($"{star}.reward")!);
        state[Stars] = Math.Max(reached, state.GetInt(Stars));
        state[Best] = state.GetInt(Best) is > 0 and var best ? Math.Min(best, seconds) : Math.Max(1, seconds);
        book[Last] = "";
        var info = Info(player, book);
        (info["stars"], info["seconds"], info["syncItem"]) = (reached, seconds, player.Receive(found));
        return info;
    }

    /// <summary>Who was quickest with a picture.</summary>
    internal JsonTree Rank(Player player, string id)
    {
        var limit = Server.Tables.Row("theme_puzzle", id).GetInt64("star.1.max");
        var season = Group<ThemeActions>().Season(player);
        var luck = season.Number * 10 + int.Parse(id);
        var lords = Group<Contest>().Lords.Where(lord => !lord.HasAccount || TimeOf(lord, id) > 0);
        // The less time a lord took, the higher he stands.
        var ranking = Group<Contest>().Rank(lords, lord =>
            lord.HasAccount ? limit - TimeOf(lord, id) : Contest.ScoreOf(lord, limit * 3 / 4, luck, 1));
        ranking.RemoveAll(static row => row.GetInt64("score") <= 0);
        ranking.ForEach(row => row["score"] = limit - row.GetInt64("score"));
        return Contest.Reply(ranking, row => row.GetString("uid") == player.Key);
    }

    /// <summary>The pieces in the order in which they lie, and the time, sealed with the player's key.</summary>
    static bool IsWhole(Player player, string answer)
    {
        try
        {
            using var des = DES.Create();
            des.Key = Encoding.UTF8.GetBytes(player.State.GetString(Key));
            var text = des.DecryptCbc(Convert.FromBase64String(answer), Encoding.UTF8.GetBytes(player.State.GetString(Start)));
            var whole = string.Concat(Enumerable.Range(1, EventSizes.PicturePieces).Select(static piece => $"{piece},"));
            return Encoding.UTF8.GetString(text).StartsWith(whole, StringComparison.Ordinal);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return false;
        }
    }

    long TimeOf(Player lord, string id) => lord.Notes.GetInt64($"events.THEME_ACTIVITY.{ThemePart.Pictures}.{States}.{id}.{Best}");

    /// <summary>Pictures that take no scraps are unlocked from the start.</summary>
    JsonTree StateOf(JsonTree book, string id)
    {
        var states = (book[States] ??= new JsonTree()) as JsonTree ?? new();
        var isOpen = Pictures.GetInt(id + ".need") == 0;
        return (states[id] ??= JsonTree.Create(Unlocked, isOpen ? 1 : 0, Begun, 0, Stars, 0)) as JsonTree ?? new();
    }

    JsonTree Info(Player player, JsonTree book)
    {
        var states = new JsonTree();
        foreach (var id in Pictures.GetKeys())
            states[id] = StateOf(book, id).Clone();
        return JsonTree.Create("n", player.Count(Scrap), States, states, Since, book.GetInt64(Since), Last, book.GetString(Last));
    }
}

/// <summary>The ranking of the torn pictures.</summary>
[Answers("RankingAction")]
public sealed class PictureRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? PuzzleRankView(Player player, JsonTree request) => Group<PictureActions>().Rank(player, request.Id("p_id"));
}
