/*
 * Offers named actions that open the globe screens with made-up data. Nothing runs until an action
 * is invoked, and where a screen needs prepared state, that is set before it is shown. Records
 * come from the kingdom's number and the clock.
 */
namespace Crownmere;

/// <summary>A world of many kingdoms, old and new.</summary>
sealed class GlobeSamples : ISamples
{
    /// <summary>
    /// The blank name, met by kingdoms 4 and 12, makes KingdomCard fall back to a localized text.
    /// </summary>
    static readonly string[] s_kings = ["Theobald", "Ingrid", "Caradoc", "Mirelle", "", "Osgar", "Ysolde", "Ferrin"];

    static readonly string[] s_alliances =
        ["WOG|Watchers of the Gate", "LAN|The Lanternfolk", "", "OAK|Order of the Oak", "STR|Stormriders"];

    public Dictionary<string, Action> Screens => new()
    {
        ["EarthWorldUI"] = static () => UIEarthWorld.Show(),
        ["EarthWorldUI many"] = static () => UIMgr.instance.ShowUI("EarthWorldUI",
            JsonTree.Create("earth_server", 20, "server", Enumerable.Range(2, 52).Select(Kingdom).ToList())),
        ["EarthWorldUI war"] = static () =>
        {
            CrossWarSamples.Bring(-Span.Hour);
            UIEarthWorld.Show();
        },
        ["EarthSearchUI"] = static () => UIEarthSearch.Show(static _ => { }),
        ["EarthEntryUI"] = static () => UIEarthEntry.Show(Kingdom(3)),
        ["EmperorSelectKingdomUI"] = static () =>
        {
            Player.SetObject("empireView", JsonTree.Create("kids", new List<int> { 2, 3, 4, 5, 8, 13 }), false);
            UIEmperorSelectKingdom.Show();
        },
    };

    static JsonTree Kingdom(int kid)
    {
        // Kingdom 7 meets the blank entry: Split still yields one empty string, so both index 0
        // and ^1 work.
        var alliance = s_alliances[kid % s_alliances.Length].Split('|');
        // Zero would fail in the division. Kingdom 53 began 169811 seconds ago, within the label's
        // limit of 172800; 52, at 173076, is past it.
        return JsonTree.Create("kid", kid, "id", "100", "map_id", 1, "new_map", 1, "cross_zone", 1 + kid / 30, "kid_type", 1 + kid % 4,
            "name", s_kings[kid % s_kings.Length], "gSName", alliance[0], "gFName", alliance[^1],
            "gImg", alliance[0] == "" ? "" : $"BAN{1 + kid % 6}", "start_time", Now - 9_000_000 / kid,
            "proEndTime", Now + Span.Day * (kid % 3), "gCountryCode", kid % 3 == 0 ? "IE" : "");
    }
}
