namespace Crownmere;

/// <summary>Knows the kingdoms of the world: the list that the server gives at log-in, and anew whenever somebody asks.</summary>
public sealed class ServerListController : XActorBehaviour
{
    const int Empire = 4;

    List<JsonTree> Kingdoms => Player.GetSubJsonTreeList("serverInfo.server");

    /// <summary>Asks for the list.</summary>
    public void GetServerListView(UIEventCallback cb) => Ask("UserAction.serverInfo", new(), info =>
    {
        Player.UpdatePropertySet(new() { ["serverInfo"] = info });
        cb(info);
    });

    public JsonTree? GetServerInfo(int k) => Kingdoms.Find(kingdom => kingdom.GetInt("kid") == k);

    /// <summary>When a kingdom began. In a war of kingdoms, and in the ancient realm, the player's home counts.</summary>
    public int GetServerStartTime(int k)
    {
        var here = Player.GetInt("lord.k");
        var kingdom = GetServerInfo(k);
        if (kingdom is null && Player.GetInt("ancientView.ancient_kid") is > 0 and var realm && realm == here)
            kingdom = GetServerInfo(Player.GetInt("ancientView.kid"));
        if (Player.GetSubJsonTree("crossWarView") is { } war && war.GetInt("pre_kid") != here && war.GetIntList("pk_arr").Contains(here))
            kingdom = GetServerInfo(war.GetInt("pre_kid"));
        if (kingdom is null)
            GlobalManager.LogError($"error GetServerStartTime {k}");
        return kingdom?.GetInt("start_time") ?? 0;
    }

    /// <summary>Whole days since a kingdom began.</summary>
    public int GetServerOpenDays(int k) => Math.Max(0, Now - GetServerStartTime(k)) / TimeMgr.SecondsInDay;

    /// <summary>
    /// The player's own kingdom. Whoever stands in the empire counts where he comes from, and a kingdom that has become part of another as
    /// that one.
    /// </summary>
    public int GetCurKid()
    {
        if (Player.GetSubJsonTreeList("serverInfo.user_server").FirstOrDefault() is not { } role)
            return Player.GetInt("lord.k");
        var k = role.GetInt("curKid");
        var kingdom = GetServerInfo(k);
        if (kingdom is null || WorldController.HideInServer(kingdom.GetInt("map_id")))
        {
            k = role.GetInt("back_id");
            kingdom = Kingdoms.Find(home => home.GetInt("back_id") == k);
        }
        return kingdom?.GetInt("earth_hide") is { } part and not 0 ? part : k;
    }

    /// <summary>Whether a kingdom has a map of the kind that the game shows now.</summary>
    public bool ContrastServer(int kid) => GetServerInfo(kid) is { } kingdom && kingdom.GetInt("new_map") == 1 == GlobalManager.IS_NEW_MAP;

    /// <summary>Whether the player rules the empire. While it is fought for, nobody does.</summary>
    public bool IsEmperor() => !IsEmpireFoughtFor && Kingdoms.Exists(kingdom => kingdom.GetInt("map_id") == Empire
        && kingdom.GetInt("cross_zone") == Player.GetInt("cross_zone")
        && kingdom.GetString("uid") is not "" and var uid && uid == ZemPropController.uidk);

    /// <summary>The ancient realms, and the area that each of their kingdoms has there.</summary>
    public JsonTree GetAncientWarList()
    {
        var realms = new JsonTree();
        foreach (var realm in Player.GetSubJsonTreeList("serverInfo.ancient_list"))
            realms[realm.GetString("kid")] = new JsonTree();
        foreach (var kingdom in Kingdoms)
            if (realms.GetSubJsonTree(kingdom.GetString("ancient_kid")) is { } realm)
                realm[kingdom.GetString(kingdom.GetInt("combine_k") != 0 ? "combine_k" : "kid")] = kingdom.GetInt("ancient_area");
        return realms;
    }

    /// <summary>The kingdoms that will soon have an ancient realm.</summary>
    public List<JsonTree> GetAncientNoticeList() => Kingdoms.FindAll(static kingdom => kingdom.GetInt("ancient_kid") < 1
        && kingdom.GetSubJsonTree("ancient_notice") is { } notice && notice.GetInt("st") < Now && Now < notice.GetInt("et"));

    bool IsEmpireFoughtFor => Now >= Player.GetInt("empireView.pre_time") && Now < Player.GetInt("empireView.end_time");
}

public static partial class Game
{
    public static ServerListController Servers => GlobalManager.main_actor.GetComponent<ServerListController>()!;
}
