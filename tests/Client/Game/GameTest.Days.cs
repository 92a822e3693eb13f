using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <remarks>What players do day by day, a word for each.</remarks>
public abstract partial class GameTest
{
    /// <summary>The player has built his castle so high. He enters again.</summary>
    protected void GrowTo(int castle) => Given(state => state.SetInt("maincity.building_list.1.build_lv", castle));

    /// <summary>Lets one feature hear of something that the player has done, and nobody else.</summary>
    protected void Tell<T>(Deed deed, int count, string what = "") where T : ActionGroup
    {
        Server.InTurn(() => Server.Actions.Group<T>().Count(Server.Players.Take(TheLord), deed, what, count));
        Settle();
    }

    /// <summary>The player has paid for a pack. That raises his VIP level too, which a window tells.</summary>
    protected void Buy(string pack)
    {
        Assert.Equal("", Server.Console.Run("pack " + pack));
        Settle();
        Step(1);
        Screens.CloseUI("VIPLevelUpUI");
        Step(1);
    }

    /// <summary>The same by taps: on the price and at the checkout.</summary>
    protected void Pay(string price = "Buy")
    {
        Tap(price);
        Tap("Pay");
        Screens.CloseUI("VIPLevelUpUI");
        Step(3);
        Settle();
    }

    /// <summary>The player's mails of a kind, by their ids.</summary>
    protected JsonTree Mails(EnumEmailType kind = EnumEmailType.SystemEmail) =>
        Do(cb => Ask("MailAction.getMailInfo", JsonTree.Create("type", (int)kind), cb))!.GetTree("mail");

    /// <summary>What a letter has brought, by its text.</summary>
    protected JsonTree Letter(string text)
    {
        var mail = Mails().Rows.Last(mail => mail.Row.GetString("preview1.key") == text + "_title").Id;
        return Do(cb => Ask("MailAction.readMail", JsonTree.Create("mail", mail), cb))!.GetTree("reward");
    }

    /// <summary>The latest that an army of his has reported.</summary>
    protected JsonTree Report() =>
        Mails(EnumEmailType.BattleEmail).Values.OfType<JsonTree>().MaxBy(static report => report.GetInt("date"))!;

    /// <summary>Looks at a cell of the world map and taps what stands there.</summary>
    protected void GoTo(int x, int y)
    {
        UIWorldMap.ShowAndMove(x, y);
        Settle();
        UIWorldMap.OpenCell(WorldMap.GetMapGridData(Player.GetInt("k"), x, y));
        Settle();
    }

    protected void GoTo(string wonder)
    {
        var place = WorldController.GetWonderCfg(wonder)!.GetTree("pos");
        GoTo(place.GetInt("x"), place.GetInt("y"));
    }

    /// <summary>Taps what lets an army march, and sends all soldiers who may.</summary>
    protected void SendArmy(string button, bool withHeroes = false)
    {
        Tap(button);
        BeginWar();
        if (withHeroes)
        {
            Tap("SelectHero");
            Tap("SureBtn");
        }
        Tap("SelectSoldier");
        Tap("BattleBtn");
        // An attack ends the lord's own peace.
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
    }

    /// <summary>Whoever begins a war is asked first.</summary>
    protected void BeginWar()
    {
        if (Screens.IsUIActive("WarFeverUI"))
            Tap("btn_confirm");
    }

    /// <summary>Waits until the first army that is out has reached its goal, has done what it came for, or is at home.</summary>
    /// <param name="after">So many seconds later.</param>
    protected void Arrival(int after = 1) => Wait(WorldMap.marchQueueList[0].GetInt("eTime") - Now + after);

    /// <summary>Another lord moves his city next to a cell.</summary>
    protected void SettleBeside(int x, int y)
    {
        var lord = Join().Player;
        Settle();
        MoveCity(lord, MapCells.Ring(x, y, 1).First(static near => IsFree(Player.GetInt("k"), near)));
    }

    /// <summary>Another lord moves his city to a cell.</summary>
    protected void MoveCity(Player lord, (int X, int Y) place)
    {
        const string Wind = "TRANSFER_DESIGNATED";
        Server.InTurn(() =>
        {
            Server.Players.Take(lord).Change(Wind, 1);
            Server.Hear("REQ_MOVE_CITY_FIXED_POS", lord, JsonTree.Create("x", place.X, "y", place.Y, "itemId", Wind));
        });
        Settle();
    }

    /// <summary>
    /// Open land on which nothing stands, so many steps from the player's city or from the same place of another kingdom.
    /// </summary>
    protected static (int X, int Y) FreeLand(int steps, int? k = null) => MapCells.Ring(Player.GetInt("x"), Player.GetInt("y"), steps)
        .First(cell => IsFree(k ?? Player.GetInt("k"), cell));

    protected static bool IsFree(int k, (int X, int Y) cell) => WorldMap.GetMapGridData(k, cell.X, cell.Y) is null
        && MapMgr.instance.GetTileProperty(cell.X, cell.Y, "type") == EnumKingdom.TITLE_normal;
}
