namespace Crownmere;

/// <summary>Knows the kingdoms of the world: the list that the server gives at log-in, and anew whenever somebody asks.</summary>
public sealed class ServerListController : XActorBehaviour
{
    /// <summary>What an ancient realm is to a kingdom: nothing, itself, open, or still to come.</summary>
    internal const int NoRealm = 0, IsRealm = 1, RealmIsOpen = 2, RealmIsNear = 3;

    const int E_MAP_ID_EMPIRE = 4;

    static List<JsonTree> Kingdoms => GerServerInfo().GetSubJsonTreeList("server");

    static List<JsonTree> Lords => GerServerInfo().GetSubJsonTreeList("user_server");

    static List<JsonTree> Realms => GerServerInfo().GetSubJsonTreeList("ancient_list");

    /// <summary>All that is known of the kingdoms.</summary>
    public static JsonTree GerServerInfo() => Player.GetSubJsonTree("serverInfo") ?? new(); // sic

    public static JsonTree? GetServerInfo(int k) => Kingdoms.Find(kingdom => kingdom.GetInt("kid") == k);

    /// <summary>Whether one can live there for good. Some realms open for an event only.</summary>
    internal static bool IsHome(JsonTree kingdom) =>
        !WorldController.HideInServer(kingdom.GetInt("map_id")) && kingdom.GetString("event") == "";

    /// <summary>Which of the world's maps a kingdom has.</summary>
    public static int GetKingdomMapId(int k) => k > 0 ? GetServerInfo(k)?.GetInt("map_id", 1) ?? 1 : 1;

    /// <summary>Asks for the list.</summary>
    public void GetServerListView(UIEventCallback cb) => Ask("UserAction.serverInfo", new(), info =>
    {
        Player.UpdatePropertySet(new() { ["serverInfo"] = info });
        cb(info);
    });

    /// <summary>Asks what a move from one kingdom to another costs while emigrants pay less: "discount" is the part that is left.</summary>
    public static void GetImmigrantActivity(int kid, int new_kid, UIEventCallback cb) =>
        Ask("ActivityAction.immigrantActivity", JsonTree.Create("kid", kid, "new_kid", new_kid), cb);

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

    /// <summary>When the kingdom began that the player comes from, wherever his city stands now.</summary>
    public int GetSourceServerStartTime()
    {
        if (GlobalManager.SELF_IN_ANCIENT)
            return GetServerStartTime(WorldMap.GetSourceKidInAncient());
        if (CrossWar.IsJoinCrossWar())
            return GetServerStartTime(CrossWarController.GetPreKid());
        return GetServerStartTime(Player.GetInt("lord.k")) is not 0 and var start ? start : Player.GetInt("serv_start_time");
    }

    /// <summary>Whole days since a kingdom began.</summary>
    public int GetServerOpenDays(int k) => Math.Max(0, Now - GetServerStartTime(k)) / Span.Day;

    /// <summary>
    /// The player's own kingdom. Whoever stands in the empire counts where he comes from, and a kingdom that has become part of another as
    /// that one.
    /// </summary>
    public int GetCurKid()
    {
        if (Lords.FirstOrDefault() is not { } role)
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

    /// <summary>Whether a kingdom has become part of another one.</summary>
    public bool BeMerged(int kid) => GetServerInfo(kid)?.GetInt("earth_hide") is not (null or 0);

    /// <summary>The highest rank among buyers that any of the account's lords has. The player's own may have grown since he came.</summary>
    public int UserAccountMaxSVIP() =>
        Lords.Select(static lord => lord.GetInt("svip")).Append(Player.GetInt("svip_lv")).Max();

    /// <summary>Who rules the empire of the player's zone.</summary>
    public HashSet<string> GetEmperorUidk() => [.. Kingdoms
        .Where(static kingdom =>
            kingdom.GetInt("map_id") == E_MAP_ID_EMPIRE && kingdom.GetInt("cross_zone") == Player.GetInt("cross_zone"))
        .Select(static kingdom => kingdom.GetString("uid")).Where(static uid => uid != "")];

    /// <summary>Whether the player rules the empire. While it is fought for, nobody does.</summary>
    public bool IsEmperor() => GetEmperorUidk().Contains(ZemPropController.uidk)
        && !(WorldMap.GetEmpirePreTime() <= Now && Now < WorldMap.GetEmpireStartTime()) && !WorldMap.IsOpenEmpire();

    public bool CheckSelfOnEmpireServer() => GetServerInfo(GetCurKid())?.GetInt("kid_type") == GlobalManager.EmpireServer;

    /// <summary>Whether a kingdom is at war with others.</summary>
    public bool CheckIsCrossWarTime(int k) =>
        GetServerInfo(k) is { } kingdom && kingdom.GetInt("crossWarSTime") <= Now && Now <= kingdom.GetInt("crossWarETime");

    /// <summary>The ancient realms, and the area that each of their kingdoms has there.</summary>
    public JsonTree GetAncientWarList()
    {
        var realms = new JsonTree();
        foreach (var realm in Realms)
            realms[realm.GetString("kid")] = new JsonTree();
        foreach (var kingdom in Kingdoms)
            if (kingdom.GetInt("ancient_kid") > 0 && realms.GetSubJsonTree(kingdom.GetString("ancient_kid")) is { } realm)
                realm[kingdom.GetString(kingdom.GetInt("combine_k") != 0 ? "combine_k" : "kid")] = kingdom.GetInt("ancient_area");
        return realms;
    }

    public JsonTree? GetAncientWarInfo(int ancient_id) =>
        ancient_id == 0 ? null : Realms.Find(realm => realm.GetInt("kid") == ancient_id);

    /// <summary>What the ancient realms are to a kingdom: <see cref="NoRealm"/> and the others.</summary>
    public int IsAncientWarServer(int k)
    {
        if (GetAncientWarInfo(k) is not null)
            return IsRealm;
        return GetAncientWarInfo(Math.Max(0, GetServerInfo(k)?.GetInt("ancient_kid") ?? 0)) is not { } realm ? NoRealm
            : Now < realm.GetInt("start_time") ? RealmIsNear
            : realm.GetInt("start_time") < Now && Now < realm.GetInt("end_time") ? RealmIsOpen : NoRealm;
    }

    /// <summary>The kingdoms that will soon have an ancient realm.</summary>
    public List<JsonTree> GetAncientNoticeList() => Kingdoms.FindAll(static kingdom => kingdom.GetInt("ancient_kid") < 1
        && kingdom.GetSubJsonTree("ancient_notice") is { } notice && notice.GetInt("st") <= Now && Now < notice.GetInt("et"));

    /// <summary>How far the announcement of an ancient realm is for a kingdom: 0 for none, 1 in its first days, then 2.</summary>
    public int IsAncientNoticeTime(int k) =>
        Kingdoms.FindAll(kingdom => kingdom.GetInt("kid") == k)
            .ConvertAll(static kingdom => NoticeState(kingdom.GetSubJsonTree("ancient_notice")))
            .LastOrDefault(static state => state != 0);

    static int NoticeState(JsonTree? notice)
    {
        var (start, days) = (notice?.GetInt("st") ?? 0, notice?.GetFloat("day") ?? 0);
        if (start <= 0 || days <= 0 || Now <= start || Now >= notice!.GetInt("et"))
            return 0;
        // The server reckons the border in single precision too.
        return Now < (int)(start + days * Span.Day) ? 1 : 2;
    }
}

public static partial class Game
{
    public static ServerListController Servers => GlobalManager.main_actor.GetComponent<ServerListController>()!;
}
