/*
 * Opens the screens of the church with made-up data, each under a name of its own. An action first
 * writes into Player what its screen is to show, then opens it, and nothing is written before the
 * action is called. Groups supplies the wounded both for the church itself and for the windows
 * about disbanding and the holy light.
 */
namespace Crownmere;

/// <summary>A church after a hard week.</summary>
sealed class ChurchSamples : ISamples
{
    /// <summary>
    /// The light's sample takes a third of each group in whole numbers: 260 gives 86, and 85 gives
    /// 28.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["ChurchRevivalSoldierUI"] = static () => Open(""),
        ["ChurchRevivalSoldierUI emergency"] = static () => Open("revive"),
        ["ChurchRevivalSoldierFilterUI"] = static () => UIChurchRevivalSoldierFilter.Show(new(null, static _ => { })),
        ["ChurchSoldierDiamonTipUI"] = static () => UIChurchSoldierDiamonTip.Show(2000, 1850, 420, static _ => { }),
        ["ChurchSoldierLightDiamonTipUI"] = static () => UIChurchSoldierLightDiamonTip.Show(
            [.. Groups.Values.OfType<JsonTree>().Select(static one => JsonTree.Create("id", one["id"], "num", one.GetInt("num") / 3))],
            static _ => { }),
        ["DisbandSoldierUI"] = static () =>
        {
            // The list has to be in place before the window opens, for S13-1 is a key that Groups
            // makes.
            Player.SetSubJsonTree("icuSoliderView.icu_list", Groups, false);
            UIDisbandSoldier.Show("S13-1", null);
        },
        ["DeleteSoldierUI souls"] = static () =>
        {
            Player.SetInt("churchView.soul_list.S12", 400, false);
            UIDeleteSoldier.Show("S12", 400, null, 2);
        },
    };

    static JsonTree Groups
    {
        // Builds a new tree at each reading, with times counted back from Now. S13 came 20 hours
        // ago and so stands first where the longest wait leads, while S26 and S30 both came an
        // hour ago and are told apart by grade and type.
        get
        {
            var groups = new JsonTree();
            foreach (var (id, count, hours) in new[] { ("S13", 260, 20), ("S19", 85, 14), ("S22", 1200, 6), ("S26", 40, 1),
                ("S30", 310, 1) })
                groups[id + "-1"] = JsonTree.Create("id", id, "num", count, "t", Now - hours * Span.Hour);
            return groups;
        }
    }

    /// <summary>
    /// Puts the church at level 10 and fills its wounded, water and souls before showing the
    /// screen. The type is handed on as it is: empty for the plain sample, "revive" for the
    /// emergency.
    /// </summary>
    static void Open(string type)
    {
        var church = BuildingSamples.PlaceOf(EnumBuildName.Church);
        Player.SetInt($"maincity.building_list.{church}.build_lv", 10, false);
        Player.SetSubJsonTree("icuSoliderView.icu_list", Groups, false);
        Player.SetSubJsonTree("churchView", JsonTree.Create("water", 9400, "pro_time", Now, "discount", 0.8f,
            "discount_etime", Now + Span.Hour,
            "soul_list", JsonTree.Create("S28", 640, "S24", 380, "S16", 900, "S12", 75, "S7", 1500, "S3", 210)), false);
        UIMgr.instance.ShowUI("ChurchRevivalSoldierUI",
            JsonTree.Create("build_idu", church, "type", type, "known", JsonTree.Create("diamond_max_limit", 2000, "diamond_used", 600)));
    }
}
