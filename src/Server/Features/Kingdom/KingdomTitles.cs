using System.Globalization;
using ZemPb3;

namespace Crownmere.Server;

/// <summary>The titles of the kingdoms. Who has the first one is king.</summary>
public sealed class KingdomTitles(GameServer server) : ActionGroup(server)
{
    /// <summary>A king by the throne, and one by the battle for all wonders.</summary>
    const int King = 1, KingOfAll = 38;

    const string Title = "lord.titleId";

    [Command("<number>: gives everyone who is here a title of his kingdom, 1 being the king's and 0 none")]
    public string crown(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Give(player, int.Parse(arguments, CultureInfo.InvariantCulture));
        return "";
    }

    /// <summary>Gives a lord a title, or with 0 takes it.</summary>
    internal static void Give(Player lord, int id)
    {
        lord.State.SetInt(Title, id);
        lord.Push(ZemMsgNo.ACK_KINGDOM_TITLE_ID, new ACK_KINGDOM_TITLE_ID { KindomTitleId = id });
    }

    internal static bool IsKing(Player lord) => lord.State.GetInt(Title) is King or KingOfAll;
}
