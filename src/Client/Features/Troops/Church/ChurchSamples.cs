/*
 * Opens the church's screens with made-up soldier groups, each under a name in Screens. Nothing
 * happens until an entry is invoked; those that need the groups in the player's data write them
 * there first, replacing the list that was there.
 */
namespace Crownmere;

/// <summary>A church after a hard week.</summary>
sealed class ChurchSamples : ISamples
{
    const int Hour = 60 * 60;

    public Dictionary<string, Action> Screens => new()
    {
        ["ChurchRevivalSoldierUI"] = static () => Open(""),
        ["ChurchRevivalSoldierUI emergency"] = static () => Open("revive"),
        ["ChurchRevivalSoldierFilterUI"] = static () => UIChurchRevivalSoldierFilter.Show(new(null, static _ => { })),
        ["ChurchSoldierDiamonTipUI"] = static () => UIChurchSoldierDiamonTip.Show(2000, 1850, 420, static _ => { }),
        ["ChurchSoldierLightDiamonTipUI"] = static () => UIChurchSoldierLightDiamonTip.Show(
            [.. Groups.Values.OfType<JsonTree>().Select(static group => JsonTree.Create("id", group["id"], "num", ChurchRules.Lit(group.GetInt64("num"), .3f)))], static _ => { }),
        ["DisbandSoldierUI"] = static () =>
        {
            // Show gets just a key and a number, so the group "S13-1" with its 260 soldiers is put
            // into the player's data beforehand.
            Player.SetSubJsonTree("icuSoliderView.icu_list", Groups, false);
            UIDisbandSoldier.Show("S13-1", 260, null);
        },
        ["DeleteSoldierUI souls"] = static () => UIDeleteSoldier.Show("S12", 400, null, 2),
    };

    /// <summary>
    /// Built on every read, so the ages stay the same whenever a sample is opened: "S13-1" is
    /// always 20 hours, or 72000 seconds, old.
    /// </summary>
    static JsonTree Groups => JsonTree.Create(
        "S13-1", JsonTree.Create("id", "S13", "num", 260, "t", Now - 20 * Hour), "S19-2", JsonTree.Create("id", "S19", "num", 85, "t", Now - 14 * Hour),
        "S22-3", JsonTree.Create("id", "S22", "num", 1200, "t", Now - 6 * Hour), "S26-4", JsonTree.Create("id", "S26", "num", 40, "t", Now - Hour),
        "S30-5", JsonTree.Create("id", "S30", "num", 310, "t", Now - Hour));

    static void Open(string type)
    {
        // The list must stand before the screen opens, since the parameters carry only the
        // building and the type.
        Player.SetSubJsonTree("icuSoliderView.icu_list", Groups, false);
        UIMgr.instance.ShowUI("ChurchRevivalSoldierUI", JsonTree.Create("build_idu", BuildingSamples.PlaceOf(ChurchRules.Church), "type", type));
    }
}
