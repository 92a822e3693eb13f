/*
 * Shows the merger screens with made-up data. An entry of Screens calls Open, which first hands a
 * tree to KingdomMerger.UpdateCombineServiceViewData and then runs the action that shows the
 * screen. The entries differ in the time left and in the partner: "" for none yet, "3" for a
 * kingdom of the list, "0" for nobody.
 */
namespace Crownmere;

/// <summary>Kingdoms that look for partners, and one that has found his.</summary>
sealed class KingdomMergerSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CombineServiceUI"] = static () => Open(UICombineService.ShowUI, 90_000, ""),
        ["CombineServiceResultUI"] = static () => Open(ShowResult, -9, "3"),
        ["CombineServiceResultUI alone"] = static () => Open(ShowResult, -9, "0"),
    };

    /// <summary>
    /// Opens the screen directly, because UICombineServiceResult.ShowUI would first send a request.
    /// </summary>
    static void ShowResult() => UIMgr.instance.ShowUI("CombineServiceResultUI");

    /// <param name="left">For how many seconds kings may choose.</param>
    static void Open(Action show, int left, string partner)
    {
        KingdomMerger.UpdateCombineServiceViewData(JsonTree.Create("is_king", 1, "is_set", 1, "kingdom_name", "Aldwin",
            "act_info", JsonTree.Create(
            "start_time", Now - 90_000, "end_time", Now + left, "show_time", Now + 180_000, "level", "A", "sword", 812_400_000L,
            "confirm", partner,
            "apply", JsonTree.Create("3", "merge", "5", "agree"), "invite", JsonTree.Create("8", "merge", "21", "agree")),
            "kingdom_list", new List<JsonTree>
        {
            Kingdom(3, "B", 640_200_000, "Leonora", "IE"), Kingdom(5, "B", 598_700_000, "Theobald", "FR"),
            Kingdom(8, "A", 910_000_000, "Ysolde", "DE"),
            Kingdom(13, "S", 1_804_000_000, "Osgar", "DE"), Kingdom(21, "B", 402_500_000, "", ""),
        }));
        // Set before the screen opens, as the result screen reads its own id in OnShow. Kingdom 2
        // isn't in the list above.
        Player.SetInt("preKid", 2, false);
        show();
    }

    /// <summary>
    /// An empty king gives a null group_info, so kingdom 21 is the row without ruler or flag.
    /// </summary>
    static JsonTree Kingdom(int kid, string grade, long power, string king, string flag) =>
        JsonTree.Create("kid", $"{kid}", "level", grade, "sword", power,
            "group_info", king == "" ? null : JsonTree.Create("cuid", $"GU_{kid}", "cu_name", king, "gSName", "OAK",
                "lang", "en", "country_code", flag));
}
