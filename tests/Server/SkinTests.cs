/*
 * Asks for boxes in threes and then one by one, with a skin of hero H9 as the choice, and checks
 * that the skin is given once and that refused requests use up no box.
 */
namespace Crownmere.Tests.Server;

public sealed class SkinTests : LateLordTest
{
    [Fact]
    public void Clothes_that_are_needed_once_come_once()
    {
        // He has dressed no hero but the first ones.
        var clothes = Server.Tables["hero_skin"].GetSubJsonTree("H9")!.GetKeys();
        var choice = Server.Tables["f_lottery_list"].GetSubJsonTree("hero_skins")!.Rows
            .First(row => clothes.Contains(row.Row.GetSubJsonTree("item")!.GetKeys()[0]));
        // Adds or takes whatever leaves him exactly three boxes, so the 2 at the end means that
        // one request of the three was paid for.
        Change(static lord => lord.Change("HSKINBOX_1", 3 - lord.Count("HSKINBOX_1")));
        Assert.Equal(["word_ThemeA_duihuan", "ok", "msg_code_609"], new[] { 3, 1, 1 }.Select(count => // sic
            Lord.Ask("ItemAction.openbag", "item_id", "HSKINBOX_1", "item_num", count, "item_index", choice.Id).GetString("msg")));
        Assert.Equal(2, Player.Count("HSKINBOX_1"));
    }
}
