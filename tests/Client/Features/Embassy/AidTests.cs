/*
 * Plays what allies do for each other: soldiers stationed in a friend's city, carts with goods,
 * help against an attack, and goods asked for by an officer. The constructor opens the world map,
 * loads the land around the lord's city and picks an ally there. m_cell is the map's record of
 * that ally's city, while m_ally is the ally himself on the server. A test can therefore move the
 * city and leave the record behind, which is how the pages are tried with a target that has gone.
 * Arrival lets a march reach its end before the numbers are compared.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What allies do for each other: soldiers who defend a friend's city, and carts with goods.</summary>
public sealed class AidTests : GameTest
{
    const int Sent = 1000;

    readonly JsonTree m_cell;
    readonly Player m_ally;

    public AidTests() : base(asVeteran: true)
    {
        // Who wears a hallow gets no peace.
        Given(static state => state.SetSubJsonTree("lord.hallows.list", new()));
        // The map screen must be known before ShowUI can open it, so a bare one is added where the
        // layouts have none.
        if (!Layouts.Has("WorldMapUI"))
            Layouts.Add("WorldMapUI", """<screen name="WorldMapUI" class="BareScreen"/>""");
        Screens.ShowUI("WorldMapUI");
        Settle();
        Actor.GetWorldController().ReqMapGridData(Player.GetInt("lord.k"), Player.GetInt("x"), Player.GetInt("y"), true);
        Settle();
        // Takes the city with the highest level among those of the lord's own alliance, leaving
        // out his own. MaxBy gives null when there is none, so the tests need at least one ally on
        // the loaded land.
        m_cell = Actor.GetWorldController().mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.CITY
            && cell.GetString("gid") == Player.GetString("group.gid") && cell.GetString("uid") != Player.GetString("uidk"))
            .MaxBy(static cell => cell.GetInt("lv"))!;
        m_ally = Server.Players.ByKey(m_cell.GetString("uid"))!;
    }

    /// <summary>
    /// Single throws unless exactly one march is under way, so reading this also checks the count.
    /// </summary>
    static JsonTree Out => Actor.GetWorldController().marchQueueList.Single();

    [Fact]
    public void Soldiers_stand_by_an_ally_until_they_are_called_home()
    {
        var home = AtHome();
        Game.Buffs.DoRequestSetPeaceBuff(null);
        Settle();
        UIWorldSupportAlly.Show(m_cell);
        Settle();
        Tap("SupportBtn");
        Tap("SelectSoldier");
        // The label groups its digits, so "1,200" has to lose its comma before it can be parsed.
        var sent = int.Parse(Text("allSoldierCountLbl").Replace(",", ""));
        Tap("BattleBtn");
        // The tap on BattleBtn only raises a question, and the truce still holds. It ends with the
        // OK that follows.
        Assert.True(Game.Buffs.IsPeaceState());
        // Whoever helps in a war has no truce of his own.
        Tap("OK");
        Assert.False(Game.Buffs.IsPeaceState());
        Arrival();
        Assert.Equal(((int)MarchTo.MARCH_TO_STAY, home - sent), (Out.GetInt("marchTo"), AtHome()));

        UIWorldSupportAlly.Show(m_cell);
        Settle();
        Assert.StartsWith($"{sent:N0}/", Text("supportPro"));
        Actor.GetWorldController().ReqMarchBackCollet(m_cell.GetInt("k"), m_cell.GetInt("x"), m_cell.GetInt("y"), Out.GetString("marchId"));
        Settle();
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out.GetInt("marchTo"));
        Arrival();
        Assert.Equal(home, AtHome());
    }

    [Fact]
    public void Whoever_sends_soldiers_to_an_ally_who_has_moved_hears_of_it_and_helps_nobody_else()
    {
        // The place is noted before anybody moves, since the ally returns to it twice.
        var (place, other) = ((m_cell.GetInt("x"), m_cell.GetInt("y")), Join());
        UIWorldSupportAlly.Show(m_cell);
        Settle();
        Tap("SupportBtn");
        Tap("SelectSoldier");
        MoveCity(m_ally, FreeLand(9));
        Tap("BattleBtn");
        Assert.Equal(Localization.Get("msg_target_disappeared"), Messages[^1]);

        // The page from which he sends them still means the one whom it was opened for.
        MoveCity(m_ally, place);
        UIPlayerCastle.Show(m_cell);
        Settle();
        Tap("SupportBtn");
        // The ally has to leave before the other player can take the same spot. The coordinates
        // then lead to a city again, but to the wrong one, and the march must be turned down and
        // not go to whoever lives there now.
        MoveCity(m_ally, FreeLand(9));
        MoveCity(other.Player, place);
        Tap("SupportBtn");
        Tap("SelectSoldier");
        Tap("BattleBtn");
        Assert.Equal("march_taken", Messages[^1]);
        Assert.Empty(Game.WorldMap.marchQueueList);

        // So does the ally's own page, which knows where he lived.
        MoveCity(other.Player, FreeLand(7));
        MoveCity(m_ally, place);
        UIViewLordInfo.Show(m_ally.Key);
        Settle();
        Tap("viewBtn3");
        MoveCity(m_ally, FreeLand(9));
        MoveCity(other.Player, place);
        Tap("TransportResBtn");
        Assert.Equal(("msg_target_disappeared", false), (Messages[^1], Screens.IsUIActive("TransportResourcesUI")));
    }

    [Fact]
    public void A_cart_brings_goods_to_an_ally_and_the_embassy_takes_its_tax()
    {
        var (own, theirs) = (TheLord.Count("W"), m_ally.Count("W"));
        UITransportResources.Show(m_cell);
        Settle();
        // No goods have been chosen yet, so this tap only brings a message, and the stock read
        // above is still whole.
        Tap("TransportBtn");
        Assert.Contains("500", Messages[^1]);
        // What the alliance knows of carts makes them larger.
        Assert.True(int.Parse(Text("ResChange").Split('/')[1].Replace(",", ""))
            >= Row("B18", City.GetBuildLv("B18")).GetInt("effect.transport_limit") + 5000);
        Elements.Find(Screens.FindUI("TransportResourcesUI"), "W").GetWidget<XNumSelectProcessBar>("amount").SetNum(Sent);
        // The tax is read from the page before the cart leaves. The ally's gain is then checked
        // against what the player was shown.
        var tax = int.Parse(Text("TransportRate"));
        Tap("TransportBtn");
        Assert.Equal(own - Sent, TheLord.Count("W"));
        Arrival();
        // The sender pays the full 1000 as soon as the cart leaves, and the ally gets it less the
        // tax when it arrives. A tax of 100 would bring him 900.
        Assert.Equal(theirs + Sent - tax, m_ally.Count("W"));
        Arrival();
        // Keeps the tax between 1 and 500. With a tax of zero, the sum above would also hold if
        // none were taken.
        Assert.InRange(tax, 1, Sent / 2);
    }

    [Fact]
    public void Allies_come_when_the_city_is_attacked_and_the_embassy_sends_them_home()
    {
        Server.Console.Run("reinforce");
        Wait(Span.Hour);
        UISupportLegion.Show(City.GetBuildIduById(EnumBuildName.Embassy));
        Settle();
        Assert.False(Text("SupportNum").StartsWith("0/"));
        Tap("EmbassyRepatriate");
        Tap("OK");
        Assert.StartsWith("0/", Text("SupportNum"));
        Screens.CloseUI("SupportLegionUI");

        // One of them keeps a garrison.
        Game.WorldMap.ReqEmbassyHelp();
        // The answer has to be in before the next line, which hands helpFormation to the page.
        Settle();
        UIStationLegions.Show(Game.WorldMap.helpFormation);
        Settle();
        Assert.NotEqual("", Text("LordName"));
        Tap("btn_back");
        Assert.Equal("", Game.WorldMap.helpFormation.GetString("holdLord.uid"));
    }

    [Fact]
    public void Officers_ask_their_allies_for_goods_and_carts_come()
    {
        Server.Console.Run("post 8");
        Settle();
        var own = TheLord.Count("S");
        // Asks for a million more than he owns, so the page opens on a shortage.
        UIUseResourceItems.ShowUI("S", own + 1_000_000);
        Settle();
        // The second round must be refused, and the list of refusals holds just that one. The
        // first request stands, and its goods arrive within the hour.
        for (var i = 0; i < 2; i++)
        {
            Tap("ResourceAssistance");
            Tap("OK");
        }
        Assert.Equal(["aid_not_again"], Refused);
        Wait(Span.Hour);
        Assert.True(TheLord.Count("S") > own);
    }

    /// <summary>
    /// Adds up "curnum" over the kinds of soldiers in the client's record. Values in the list that
    /// aren't trees are passed over.
    /// </summary>
    static int AtHome() => Player.GetSubJsonTree("soldier_list")!.Values.OfType<JsonTree>().Sum(static kind => kind.GetInt("curnum"));
}
