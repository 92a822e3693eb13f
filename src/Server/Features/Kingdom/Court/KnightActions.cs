/*
 * Keeps the knights' titles in a court of their own for the player's home kingdom. Changes pass
 * through TakeCourt, which lets only the leader of an alliance through; the view asks for no rank.
 */
namespace Crownmere.Server;

/// <summary>A king who leads his alliance makes knights of its members.</summary>
[Answers("GroupAction")]
public sealed class KnightActions(GameServer server) : ActionGroup(server)
{
    const string IsTooYoung = "tarotKnightsFunkNowLock", IsTooSmall = "tarotKnightsAch1";

    public JsonTree? tarotKnightsTitleView(Player player, JsonTree request)
    {
        var court = Courts.Of(MoveActions.HomeOf(player), Courts.OfKnights);
        var titles = new JsonTree();
        foreach (var title in court.Given)
        {
            // A vacant title is listed too, with an empty uidk, and gets its e_t like the others.
            titles[title] = court.HolderOf(title) is { Length: > 0 } holder ? Courts.CardOf(holder) : JsonTree.Create("uidk", "");
            titles.SetInt64(title + ".e_t", court.FreeAt(title));
        }
        return JsonTree.Create("title_list", titles);
    }

    public void settarotKnightsTitle(Player player, JsonTree request)
    {
        var court = TakeCourt(player);
        var knight = Alliances.ByKey(request.Id("fuidk"));
        // Opens a day before the protection time, counted from the kingdom's start, is over: were
        // it ten days, after nine.
        if (Now < Kingdoms.StartOf(court.K) + Rules.GetInt64("empire_protect_time") - Span.Day)
            throw new Refusal(IsTooYoung);
        if (!Alliances.AreAllies(player, knight))
            throw new Refusal(Refusal.BadRequest);
        if (CityOf(knight).Level(City.Castle) < Rules.GetInt("empire_title_castle_limit"))
            throw new Refusal(IsTooSmall);
        Courts.Give(player, court, request.Id("title_id"), knight);
    }

    public void cleanTarotKnightsTitle(Player player, JsonTree request) => Courts.Cancel(player, TakeCourt(player), request.Id("title_id"));

    /// <summary>
    /// Without an alliance the leader is null, which equals no player's id, so such a player is
    /// refused too.
    /// </summary>
    Court TakeCourt(Player player) => Alliances.Of(player)?.LeaderId == player.Id
        ? Courts.Take(MoveActions.HomeOf(player), Courts.OfKnights) : throw new Refusal(Courts.NotRuler);
}
