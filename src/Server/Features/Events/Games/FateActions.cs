/*
 * Throws three dice for the player and gives the reward of the "fate_dice" row that FateDice.Read
 * names for them. The theme's book for this part keeps the time and the dice of the last throw,
 * which both limit the next throw and feed the view.
 */
namespace Crownmere.Server;

/// <summary>The dice of fate, a part of the season's theme: three dice, thrown once a day.</summary>
[Answers("ActivityAction")]
public sealed class FateActions(GameServer server) : ActionGroup(server), IThemePart
{
    const string Last = "last_time", Dice = "dice";

    string IThemePart.Type => ThemePart.Fate;

    void IThemePart.Describe(Player player, JsonTree book, JsonTree part) => part["info"] = View(book);

    public JsonTree? fateDiceView(Player player, JsonTree request) => View(Group<ThemeActions>().ViewPart(player, ThemePart.Fate));

    public JsonTree? fateDiceThrow(Player player, JsonTree request)
    {
        var book = Group<ThemeActions>().TakePart(player, ThemePart.Fate);
        // Days are compared, not hours passed, so a throw just before the day changes allows
        // another just after.
        if (Server.Clock.DayOf(book.GetInt64(Last)) == Server.Clock.DayOf(Now))
            throw new Refusal("fate_tomorrow");
        List<int> dice = [.. Enumerable.Range(0, 3).Select(_ => Server.Chance.Next(6) + 1)];
        (book[Last], book[Dice]) = (Now, dice);
        var view = View(book);
        view["syncItem"] = player.Receive(Server.Tables["fate_dice"].GetSubJsonTree(FateDice.Read(dice) + ".reward"));
        return view;
    }

    static JsonTree View(JsonTree book) => JsonTree.Create(Last, book.GetInt64(Last), Dice, book[Dice] ?? new List<int>());
}
