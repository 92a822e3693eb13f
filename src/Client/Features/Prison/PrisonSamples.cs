/*
 * Opens each prison window by name with invented captives, or with the player's own prison
 * building. The entries go through the same Show methods as the game does, so the windows' buttons
 * and requests work as usual.
 */
namespace Crownmere;

/// <summary>The prison, its captives, and the player's own lord in somebody else's.</summary>
sealed class PrisonSamples : ISamples
{
    /// <summary>
    /// Built anew at each read, so the times follow the clock: 20000 of 60000 seconds have passed,
    /// a third of the term.
    /// </summary>
    static JsonTree Captive =>
        JsonTree.Create("uid", $"GU_{Lord.k}_523", "name", "Hrodwyn", "gSName", "OAK", "lv", 14, "head", "H4", "p_head", 0,
            "state", 2, "sTime", Now - 20000, "eTime", Now + 40000, "ransom", 500, "k", Lord.k, "x", 212, "y", 348);

    public Dictionary<string, Action> Screens => new()
    {
        ["PrisonUI"] = static () => UIPrison.Show(City.GetBuildIduById(EnumBuildName.Prison)),
        ["PrisonUI small"] = static () =>
        {
            var idu = City.GetBuildIduById(EnumBuildName.Prison);
            // One level below PaysFrom makes UIPrison show "prison_15" in place of the bonus. The
            // lowered level stays in the local record after the window closes.
            Player.SetInt($"maincity.building_list.{idu}.build_lv", PrisonRules.PaysFrom - 1, true);
            UIPrison.Show(idu);
        },
        ["JailDetailInfoUI"] = static () => UIJailDetailInfo.Show(Captive),
        ["JailListUI"] = static () =>
            UIJailList.Show([JsonTree.Create("k", "Hrodwyn", "v", 500), JsonTree.Create("k", "Aldith", "v", 12000)]),
        ["PrisonInfoUI"] = static () => UIPrisonInfo.Show(JsonTree.Create("jail", Captive, "lv", 9)),
        ["RansomUI"] = static () => UIRansom.Show("ransom", null),
        ["RansomUI reward"] = static () => UIRansom.Show("reward", null),
    };
}
