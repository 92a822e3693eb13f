/*
 * Shows the realms and the player's cities, both taken from one server answer. Show fetches that
 * answer, adds the account id and opens the dialog with it; OnShow picks the region of the current
 * realm, and Refresh redraws tabs and lists from m_region and m_showsAllCities. Listeners change
 * those two fields and call Refresh again. A tap on a row ends in Enter, directly for a city or
 * through Choose for a realm, and Enter either refuses or hands the realm to SwitchServer, which
 * restarts the log-in.
 */
namespace Crownmere;

/// <summary>All realms of a region: the player goes on in one where he has a city, or founds one in another.</summary>
public sealed class UISelectServer : XUI
{
    const string Name = "SelectServerUI";

    const int MostCities = 10, NewSeconds = 2 * Span.Day;

    const int FirstCity = 66, CityHeight = 58;

    /// <summary>
    /// The "cross_zone" of the tab on view. OnShow sets it from the current realm, a tap on a tab
    /// changes it, and Refresh filters both lists by it.
    /// </summary>
    int m_region;
    bool m_showsAllCities;

    public UISelectServer() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Needs the "info" tree that Show passes in, so the dialog can't be opened by its name alone.
    /// </summary>
    JsonTree Info => viewData!.GetSubJsonTree("info")!;

    List<JsonTree> Servers => Info.GetSubJsonTreeList("server");

    List<JsonTree> Cities => Info.GetSubJsonTreeList("user_server");

    /// <summary>"" before the player is in.</summary>
    string Here => Cities.FirstOrDefault()?.GetString("back_id") ?? "";

    /// <param name="uid">The account, as far as it is known before the log-in.</param>
    public static void Show(string uid) => GetServerListView(info =>
    {
        // Stored in the answer itself, so that OnShow can still show an account id while there is
        // no main_actor to take it from.
        info["uid"] = uid;
        UIMgr.instance.ShowUI(Name, JsonTree.Create("info", info));
    });

    public static void GetServerListView(UIEventCallback cb) => Ask("UserAction.serverInfo", null, cb);

    /// <summary>Logs the same account in elsewhere.</summary>
    public static void SwitchServer(string world)
    {
        UIMgr.instance.CloseUI(Name);
        UIMgr.instance.CloseUI("DeleteAccountPromptUI");
        GlobalManager.GotoState("UserPlatformLogin", JsonTree.Create("world", world, "switch_server", true), restartSame: true);
    }

    public override void OnStart()
    {
        xButton("more").SetListener(_ =>
        {
            m_showsAllCities = !m_showsAllCities;
            Refresh();
        });
    }

    public override void OnShow(XEvent e)
    {
        // Falls back to region 0 when no realm matches Here, as when the player has no city yet.
        m_region = Servers.Find(server => server.GetString("back_id") == Here)?.GetInt("cross_zone") ?? 0;
        m_showsAllCities = false;
        var uid = GlobalManager.main_actor is null ? Info.GetString("uid") : Lord.uid;
        xLabel("uid").SetText(uid == "" ? "" : Localization.Get("account_id", uid));
        xWidget<XDate>("Server_time").StartDateTimeIncrease(GlobalManager.serverLocalTime, null, null,
            Localization.Get("server_time") + ": {0}", "HH:mm:ss", 1);
        Refresh();
    }

    protected override void Refresh()
    {
        // Only regions with at least one realm that passes IsHome get a tab, each once and in
        // ascending order.
        var regions = Servers.Where(ServerListController.IsHome).Select(static server => server.GetInt("cross_zone")).Distinct().Order();
        xWidget<XList>("Container_Btn").Fill(regions, (tab, region) =>
        {
            tab.GetElement("select").SetActive(region == m_region);
            tab.GetElement("off").SetActive(region != m_region);
            foreach (var label in (string[])["on", "off"])
                tab.GetWidget<Label>(label).SetText($"{Localization.Get("battlefield_title")}{region}");
            tab.SetListener(_ =>
            {
                (m_region, m_showsAllCities) = (region, false);
                // Both lists go back to their beginning, since the old scroll position belonged to
                // another region's rows.
                foreach (var list in (ReadOnlySpan<string>)["UserServerList", "ServerList"])
                    xWidget<ScrollView>(list).Begin();
                Refresh();
            });
        });
        var servers = Servers.FindAll(server => server.GetInt("cross_zone") == m_region && ServerListController.IsHome(server));
        // Keeps the cities whose realm is in the filtered list, so a city in another region counts
        // neither for "more" nor for "nothing".
        var cities = Cities.FindAll(city => servers.Exists(server => server.GetString("back_id") == city.GetString("back_id")));
        xSubObject("more").SetActive(cities.Count > MostCities);
        xLabel("more/Label").SetTextKey(m_showsAllCities ? "server_less" : "server_more");
        xSubObject("nothing").SetActive(cities.Count == 0);
        MakeRoom(cities.Count);
        // With 12 cities the first 10 are shown until "more" is pressed, then all 12.
        xWidget<XList>("UserServerList").Fill(cities.Take(m_showsAllCities ? cities.Count : MostCities), ShowCity);
        xWidget<XList>("ServerList").Fill(servers, ShowServer);
    }

    /// <summary>The list of all realms begins below the player's cities, of which three show at once.</summary>
    void MakeRoom(int cities)
    {
        var own = xWidget<Widget>("own");
        var all = xWidget<Widget>("all");
        // None or one city gives -(66 + 58) = -124, two give -182, three or more give -240. The
        // lower limit of 1 keeps one row's height free even when there is no city.
        var end = -(FirstCity + Math.Clamp(cities, 1, 3) * CityHeight);
        (own.BottomAnchor.Absolute, all.TopAnchor.Absolute) = (end, end);
        // Has to come after the new offsets are set, so that the boxes inside both parts are laid
        // out by them.
        foreach (var part in own.gameObject.GetComponentsInChildren<Box>().Concat(all.gameObject.GetComponentsInChildren<Box>()))
            part.UpdateAnchors();
    }

    void ShowCity(GameObject row, JsonTree city)
    {
        var (id, isBanned) = (city.GetString("back_id"), city.GetInt("forbid") == 1);
        Show(row, Describe(city), isNew: false, isHere: id == Here, isOpen: !isBanned);
        // A banned city still answers a tap, with the reason; the city where the player already is
        // does nothing.
        row.SetListener(_ =>
        {
            if (isBanned)
                UIMgr.instance.ShowMessage("Maincity_315");
            else if (id != Here)
                Enter(id);
        });
    }

    void ShowServer(GameObject row, JsonTree server)
    {
        var id = server.GetString("back_id");
        var city = Cities.Find(city => city.GetString("back_id") == id);
        // A realm is closed to the player if the answer lists it under "forbid", or if a banned
        // city of his now stands there, even one that is listed under another realm.
        var isForbidden = Info.GetStringList("forbid").Contains(id)
            || Cities.Exists(one => one.GetInt("forbid") == 1 && one.GetString("curKid") == id);
        var name = Localization.Get("account_realm", server.GetString("front_id"));
        // An existing city's description takes precedence over the plain realm name. The tag for
        // new realms needs a start within the last two days and one of the first two places in the
        // unfiltered list: a realm begun yesterday gets it at index 1, but not at index 2.
        Show(row, city is not null ? Describe(city) : isForbidden ? $"{name} {Localization.Get("Maincity_315")}" : name,
            server.GetInt("start_time") > Now - NewSeconds && Servers.IndexOf(server) < 2, id == Here, !isForbidden);
        row.SetListener(_ =>
        {
            if (!isForbidden && id != Here)
                Choose(server, city is not null);
        });
    }

    static void Show(GameObject row, string text, bool isNew, bool isHere, bool isOpen)
    {
        row.GetWidget<Label>("Info").SetText(text);
        row.GetElement("Tag").SetActive(isNew);
        row.GetElement("here").SetActive(isHere);
        row.SetPossible(isOpen);
    }

    /// <summary>
    /// Where the player has a city he just goes on; elsewhere he is asked whether he wants to begin anew, unless it is closed.
    /// </summary>
    void Choose(JsonTree server, bool hasCity)
    {
        var id = server.GetString("back_id");
        // A realm that MayEnter refuses goes to Enter as well, which shows the refusal, so nobody
        // is asked about founding a city there. Otherwise MayFound decides by the highest "svip"
        // among the cities; the appended 0 keeps Max from throwing when there are none.
        if (hasCity || !MayEnter(id))
            Enter(id);
        else if (!MoveRules.MayFound(Tables, server, Cities.Select(static city => city.GetInt("svip")).Append(0).Max()))
            UIMgr.instance.ShowMessage("creat_keine_role");
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("create_role_tips1", server.GetString("front_id")), () => Enter(id));
    }

    void Enter(string id)
    {
        if (MayEnter(id))
            SwitchServer(id);
        else
            UIMgr.instance.ShowMessage("msg_ban_testServ");
    }

    /// <summary>
    /// Only realms marked ForTests are held back, and only from those who aren't admins; before
    /// log-in there is no main_actor, so nobody counts as one. An id that isn't in the list passes.
    /// </summary>
    bool MayEnter(string id) => Servers.Find(server => server.GetString("back_id") == id)?.GetInt("open") != MoveRules.ForTests
        || GlobalManager.main_actor?.GetPropController().isAdmin() == true;

    /// <summary>The realm, the lord's level, and where his city stands when it has moved away.</summary>
    string Describe(JsonTree city)
    {
        // Both ids go through Whole first, so a merger alone doesn't look like a move: born in 5,
        // now in 9, with 5 combined into 9, gives 9 twice and no mark. Without that merger the
        // text gets "#9 ". Whole follows one merger, not a chain of them.
        var (born, now) = (Whole(city.GetString("bornKid")), Whole(city.GetString("curKid")));
        var moved = born == now ? "" : $"#{now} ";
        return city.GetInt("forbid") == 1 ? $"{city.GetString("front_id")} {moved}{Localization.Get("Maincity_315")}"
            : Localization.Get("serverlist_select_tips8", city.GetString("front_id"),
                $"{moved}{Localization.Get("word_rankOfLord2")}{city.GetString("lv")}");
    }

    /// <summary>The realm of which another one has become a part, or else that one itself.</summary>
    string Whole(string id) =>
        Servers.Find(server => server.GetString("kid") == id)?.GetInt("combine_k") is > 0 and var whole ? $"{whole}" : id;
}
