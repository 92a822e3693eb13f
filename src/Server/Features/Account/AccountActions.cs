namespace Crownmere.Server;

/// <summary>The account and its settings.</summary>
[Answers("UserAction")]
public sealed class AccountActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? getUserSoldier(Player player, JsonTree request) => JsonTree.Create("soldier_list", player.State["soldier_list"]);

    public JsonTree? gameNoticeSetting(Player player, JsonTree request)
    {
        player.State.SetInt($"notice_setting.{request.Number("id")}", request.Number("setting"));
        return null;
    }

    /// <summary>Wears a flag, or none.</summary>
    public JsonTree? setCountryCode(Player player, JsonTree request)
    {
        player.State.SetString("lord.country_code", request.ContainsKey("takeoff") ? "" : request.Text("code", 8));
        return JsonTree.Create("code", player.State.GetString("lord.country_code"));
    }

    public JsonTree? changeCountryCode(Player player, JsonTree request)
    {
        player.State.SetString("lord.country_code", request.Text("code", 8));
        return null;
    }

    /// <summary>The one kingdom there is, also for those who haven't logged in.</summary>
    public JsonTree? serverInfo(JsonTree request)
    {
        var kingdom = JsonTree.Create(
            "kid", EntryActions.Kingdom, "back_id", EntryActions.Kingdom, "front_id", EntryActions.Kingdom, "cross_zone", 1, "map_id", 1,
            "start_time", Server.Realm.Born, "open", 1, "lock_reg", 0, "combine", 0, "combine_k", 0, "ancient_kid", 0);
        var roles = new List<JsonTree>();
        if (Server.Sessions.ByToken(request.GetString("access_token")) is { } player)
            roles.Add(JsonTree.Create(
                "back_id", EntryActions.Kingdom, "front_id", EntryActions.Kingdom, "bornKid", EntryActions.Kingdom, "curKid", EntryActions.Kingdom,
                "forbid", 0, "lv", player.State.GetInt("lord.lv"), "svip", 0));
        return JsonTree.Create("server", new List<JsonTree> { kingdom }, "user_server", roles, "forbid", 0);
    }
}
