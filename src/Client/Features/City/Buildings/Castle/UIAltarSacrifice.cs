/*
 * Shows what the altar gives at its present level and a countdown for the blessing at work. Show
 * asks the server for the times first and opens the screen with the answer; later changes to the
 * building list, and the end of the countdown, lead through Refresh to a new request. Both ways
 * end in UpdateUI, which takes the level from the city and only the times from the server.
 */
namespace Crownmere;

/// <summary>The blessings of the altar, and how long they still last.</summary>
public sealed class UIAltarSacrifice : XUI
{
    /// <summary>Where the altar's values stand, by the names under which its levels show them.</summary>
    static readonly Dictionary<string, string> s_effects = new() { ["atk_B16"] = "atk_p", ["def_B16"] = "def_a" };

    public UIAltarSacrifice() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string build_idu) => City.AltarView(times =>
        UIMgr.instance.ShowUI("AltarSacrificeUI", JsonTree.Create("build_idu", build_idu, "data", times)));

    public override void OnStart() => RefreshOn("maincity.building_list");

    public override void OnShow(XEvent e)
    {
        xWidget<Sprite>("scene").SetSpriteName(CityBuildings.OwnViewOf("B16"));
        UpdateUI(e.ps.GetTree("data"));
    }

    protected override void Refresh() => City.AltarView(WhileOpen(UpdateUI));

    void UpdateUI(JsonTree times)
    {
        // Looked up anew each time, because the level may have risen since the screen opened. The
        // place must hold a building, or the next line fails.
        var altar = City.GetBuildByIdu(viewData!.GetString("build_idu"))!;
        var (kind, level) = (altar.GetString("build_id"), altar.GetInt("build_lv"));
        xLabel("title").SetText(BuildingStars.Title(kind, level));
        var row = ZemCityController.GetBuildingCfg(kind, level)!;
        xWidget<XList>("List").Fill(row.GetSubJsonTree("effect_show")!.GetKeysArray().Where(static key => key != "strength"),
            (element, key) =>
            {
                // The key names the text and the icon, but the value may stand under another name:
                // "atk_B16" is read from "effect.atk_p", while a key without an entry in s_effects
                // is used as it is.
                var value = row.GetFloat("effect." + s_effects.GetValueOrDefault(key, key));
                element.GetWidget<Sprite>("AddTypeIcon").SetSpriteName("build_fx_" + key);
                element.GetWidget<Label>("Desc").SetTextKey(key);
                element.GetWidget<Label>("AddNum").SetText(value > 0 ? $"+{XUtil.ToPercent(value)}" : "--");
            });

        var left = times.GetInt("endTime") - Now;
        var bar = xSubObject("ProgressBar");
        bar.SetActive(left > 0);
        xSubObject("Idle").SetActive(left <= 0);
        if (left <= 0)
            return;
        // The bar needs the whole length as well as the rest: begun 600 seconds ago and ending in
        // 3000, it has 3000 of 3600 left.
        bar.GetComponent<XProgressSlideBar>()!.StartProgress(left, times.GetInt("endTime") - times.GetInt("startTime"), false);
        xWidget<XCountdown>("Time").StartCountdown(left, Refresh);
    }
}
