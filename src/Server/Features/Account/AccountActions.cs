/*
 * Answers requests about a player's settings, which are written straight into his saved state, and
 * lists the kingdoms. The list needs no log-in: the token is looked up for a player, and without
 * one the list is made for nobody.
 */
namespace Crownmere.Server;

/// <summary>The account and its settings.</summary>
[Answers("UserAction")]
public sealed class AccountActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? getUserSoldier(Player player, JsonTree request) => JsonTree.Create("soldier_list", player.State["soldier_list"]);

    /// <summary>
    /// Each notice has its own entry, so setting one leaves the others alone.
    /// </summary>
    public void gameNoticeSetting(Player player, JsonTree request) =>
        player.State.SetInt($"notice_setting.{request.Number("id")}", request.Number("setting"));

    /// <summary>Wears a flag, or none.</summary>
    public JsonTree? setCountryCode(Player player, JsonTree request)
    {
        // The mere presence of "takeoff" clears the flag, whatever its value; "code" isn't read
        // then.
        player.State.SetString("lord.country_code", request.ContainsKey("takeoff") ? "" : request.Text("code", 8));
        return JsonTree.Create("code", player.State.GetString("lord.country_code"));
    }

    public void changeCountryCode(Player player, JsonTree request) => player.State.SetString("lord.country_code", request.Text("code", 8));

    /// <summary>The kingdoms, also for those who haven't logged in.</summary>
    public JsonTree? serverInfo(JsonTree request) =>
        Kingdoms.List(Server.Sessions.ByToken(request.GetString("access_token"))?.Player);
}
