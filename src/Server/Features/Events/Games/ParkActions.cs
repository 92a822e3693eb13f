/*
 * Leads the player round the fields of "touzi" with DiceBoard and rewards completed laps by the
 * rows of "touzi_circle", whose ids are the laps they ask for. diceWalk moves him and gives what
 * the fields bring, while diceReward hands out a lap reward on request. Left gathers the lap
 * rewards that were reached but not marked as taken. All of them work on the theme's book for this
 * part.
 */
namespace Crownmere.Server;

/// <summary>The fair of the season's theme: dice lead around it, and whoever comes round often enough is rewarded.</summary>
[Answers("ActivityAction")]
public sealed class ParkActions(GameServer server) : ActionGroup(server), IThemePart
{
    const string LastThrow = "last_time", Taken = "rewardFlag";
    const int VeteranDice = 40;

    string IThemePart.Type => ThemePart.Fair;

    public override void MakeVeteran(Player player) => player.Change("DICE", VeteranDice);

    void IThemePart.Describe(Player player, JsonTree book, JsonTree part) => part["info"] = View(book);

    JsonTree IThemePart.Left(JsonTree book)
    {
        var (left, gifts) = (new JsonTree(), Server.Tables["touzi_circle"]);
        // With 5 laps, rows 3, 5 and 10, and a mark of 1 on row 3, only the reward of row 5 is
        // left.
        foreach (var laps in gifts.GetKeys().Where(laps => int.Parse(laps) <= book.GetInt(DiceBoard.Laps) && Marks(book).GetInt(laps) != 1))
            left.AddNumberic(gifts.GetSubJsonTree(laps + ".reward")!);
        return left;
    }

    public JsonTree? diceParkView(Player player, JsonTree request) => View(Group<ThemeActions>().ViewPart(player, ThemePart.Fair));

    /// <param name="request">"type" 1 for a throw, 2 for ten.</param>
    public JsonTree? diceWalk(Player player, JsonTree request)
    {
        var (book, found) = (Group<ThemeActions>().TakePart(player, ThemePart.Fair), new JsonTree());
        var throws = request.Number("type", 1, 2) == 1 ? 1 : EventSizes.Many;
        var changes = DiceBoard.Pay(player, Server.Clock.DayOf(book.GetInt64(LastThrow)) != Server.Clock.DayOf(Now), throws);
        var dice = DiceBoard.Walk(Server.Tables["touzi"], book, throws, Server.Chance, found);
        // Ten at once leave the free throw of the day.
        if (throws == 1)
            book[LastThrow] = Now;
        return JsonTree.Create("dice", View(book), "dice_list", dice, "found", found,
            "syncItem", changes.Concat(player.Receive(found)).ToList());
    }

    public JsonTree? diceReward(Player player, JsonTree request)
    {
        var (book, id) = (Group<ThemeActions>().ViewPart(player, ThemePart.Fair), request.Id("id"));
        var row = Server.Tables.Row("touzi_circle", id);
        // The ladder made here has a single step, whose id is also its threshold: id "5" asks for
        // 5 laps.
        Ladder.Take(JsonTree.Create(id, int.Parse(id)), Marks(book), id, book.GetInt64(DiceBoard.Laps));
        return JsonTree.Create("dice", View(book), "syncItem", player.Receive(row.GetSubJsonTree("reward")));
    }

    /// <summary>
    /// Stores an empty tree in the book on first use, so that marks set on the result are kept
    /// there.
    /// </summary>
    static JsonTree Marks(JsonTree book) => (book[Taken] ??= new JsonTree()) as JsonTree ?? new();

    static JsonTree View(JsonTree book) => JsonTree.Create(LastThrow, book.GetInt64(LastThrow), DiceBoard.Laps, book.GetInt(DiceBoard.Laps),
        DiceBoard.Place, book.GetInt(DiceBoard.Place), Taken, Marks(book).Clone());
}
