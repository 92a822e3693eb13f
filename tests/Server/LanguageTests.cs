/*
 * Logs a player in with the language "de" and checks that chat, alliance cards, the message board,
 * the payment page and the names of his talent pages reach him in German. The first test chats
 * over an open socket: it sends a line, waits until that line comes back, and then waits for an
 * answer that the `talk` table allows. Said draws the allowed texts from the table's `lines_de`
 * lists, so the test holds whichever line a lord chooses. The second test uses only requests and
 * logs in twice, first without a language.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Lords whom the server plays speak the player's language.</summary>
public sealed class LanguageTests : ServerTest
{
    [Fact]
    public async Task Whoever_plays_in_German_reads_German_and_is_answered_in_it()
    {
        await LogIn(language: "de");
        using var socket = await PassGate();
        Server.Clock.Skip(2);
        await Do("LordAction.lordView");
        await HearOneOf(Said("kingdom"));

        // The channel, what the player says, and the occasion whose lines may answer it. The last
        // row greets in English, and the answer must still be one of the German lines.
        foreach (var (channel, said, answer) in
            new[] { (1, "Guten Morgen!", "greeting"), (3, "Danke", "thanks"), (1, "good morning", "greeting") })
        {
            await Send(socket, ZemMsgNo.REQ_CHAT, JsonTree.Create("tp", channel, "content", said));
            await HearOneOf([said]);
            Server.Clock.Skip(12);
            await Do("LordAction.lordView");
            await HearOneOf(Said(answer));
        }

        var alliances = (await Do("GroupAction.searchGroup")).GetSubJsonTreeList("group_arr");
        var alliance = alliances.Find(static card => card.GetString("gid") == "101")!;
        Assert.Equal(("Wächter am Tor", "de"), (alliance.GetString("g_name"), alliance.GetString("lang")));
        // What only members may read stands in no other column either.
        Assert.DoesNotContain(alliance.Keys, static column => column.StartsWith("inner_message") || column.EndsWith("_de"));
        var board = (await Do("GroupAction.viewGroupMessage", "gid", "101")).GetSubJsonTreeList("msg");
        Assert.All(board, message => Assert.Contains(message.GetString("msg"), Said("board")));

        using var browser = new HttpClient();
        Assert.Contains("Diese Zahlung ist vorbei", await browser.GetStringAsync(Url + "gateway.do"));

        async Task<string> Hear() => (await Receive(socket, ZemMsgNo.ACK_CHAT)).GetSubJsonTreeList("chatData")[0].GetString("content");

        async Task HearOneOf(List<string> texts)
        {
            // Chat that matches nothing is dropped, so each wait uses up the messages as far as
            // its match.
            while (!texts.Contains(await Hear()))
                continue;
        }
    }

    /// <remarks>A lord late in the game has named pages from the first day on.</remarks>
    [Fact]
    public async Task Names_that_the_server_gave_follow_the_language()
    {
        await LogIn();
        Server.InTurn(() => Server.Actions.Group<LordTalentActions>().MakeVeteran(Server.Players.Take(Player)));
        await Do("LordAction.geniusPageRename", "page_id", 2, "name", "Sunday");
        Assert.Equal("City, Sunday, ", await Pages());
        // Only the page that the player named himself keeps its name: "City" becomes "Stadt",
        // while "Sunday" stays.
        await LogIn(language: "de");
        Assert.Equal("Stadt, Sunday, ", await Pages());

        async Task<string> Pages() => string.Join(", ", (await Do("LordAction.geniusView")).GetStringList("genius_name_list"));
    }

    /// <summary>
    /// One line of the table can hold several messages, parted by " | ": "Hallo {0} | Ja" gives two
    /// texts, the first with the player's name in it.
    /// </summary>
    List<string> Said(string occasion) => [.. Server.Tables["talk"].GetStringList(occasion + ".lines_de")
        .SelectMany(line => line.Replace("{0}", Player.Name).Split(" | "))];
}
