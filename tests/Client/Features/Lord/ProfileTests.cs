/*
 * Opens the page of a neighbour and checks that his name, power and number of heroes agree with
 * the server's state.
 */
namespace Crownmere.Tests;

public sealed class ProfileTests : GameTest
{
    [Fact]
    public void Other_lords_show_their_deeds_and_heroes()
    {
        GoHome();
        Server.Console.Run("neighbours");
        var other = Server.Players.Find("540")!;
        UIViewLordInfo.Show(other.Key);
        Settle();
        Step(1);

        // Markup is stripped and just the end compared, as a tag may stand before the name.
        Assert.EndsWith(other.Name, Markup.Strip(Text("PlayerName/name")));
        Assert.True(Reads(XUtil.ToFormatString(other.State.GetInt64("lord.sword"), 1)));
        Tap("HeroBtn");
        var shown = Elements.Find<XList>(Screens.GetUI("ViewLordInfoUI"), "herolist")!.count;
        Assert.Equal(other.State.GetSubJsonTree("heroView.had")!.Count, shown);
    }
}
