namespace Crownmere;

/// <remarks>The refuge, in which soldiers and the lord hide, and the bonuses that items give the whole city.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>Bonuses on fields, which a daily task asks for.</summary>
    static readonly HashSet<string> s_fieldBonuses = ["RESG3_R", "RESG6_R", "RESG9_R", "RESG12_R", "RESG15_R"];

    /// <param name="time_id">Which of the four times, 1 to 4.</param>
    /// <param name="formation">Who hides.</param>
    public void SoldierSetRefuge(int time_id, JsonTree formation, UIEventCallback? cb) =>
        Ask("BuildingAction.shelter", JsonTree.Create("formation", formation, "time_id", time_id), info =>
        {
            RefreshRefuge();
            cb?.Invoke(info);
        });

    public void ShelterGoHome(UIEventCallback? cb) => Ask("BuildingAction.shelterGoHome", null, info =>
    {
        // A lord who is captive or dead was not among them.
        if (Lord.state == LordState.LORD_STATE_SHELTER)
            Set("lord.lordState", (int)LordState.LORD_STATE_NORMAL);
        RefreshRefuge();
        cb?.Invoke(info);
    });

    /// <summary>Fetches who hides, and the city's bonuses.</summary>
    public void MainCityIncreaseView(UIEventCallback? cb) => Ask("BuildingAction.mainCityView", null, info =>
    {
        Player.UpdatePropertySet(new()
        {
            ["shelter_data"] = info.GetSubJsonTree("soldierCave"),
            ["mainCityBuff.buff_info"] = info.GetSubJsonTree("buff_info"),
            ["mainCityBuff.AncientKingdomBuff"] = info.GetSubJsonTreeList("AncientKingdomBuff") is { Count: > 0 } buffs ? buffs : null,
            ["crazy_endtime"] = info.GetInt("crazy_endtime"),
            ["crazy_total_time"] = info.GetInt("crazy_total_time"),
        });
        cb?.Invoke(info);
    });

    /// <summary>Fetches the figures of the army.</summary>
    public void MainCityBattleView(UIEventCallback? cb) => Ask("BuildingAction.mainCityBattleView", null, cb);

    /// <param name="buffId">The item that gives the bonus.</param>
    public void UseMainCityBuff(string buffId, UIEventCallback? cb)
    {
        var request = JsonTree.Create("buffId", buffId);
        var hallow = Bag.PayWithHallow(buffId, request);
        Ask("BuildingAction.useMainCityBuff", request, info =>
        {
            Bag.RestHallow(hallow);
            gameObject.GetZemPropController().UpdateBuffInfo(info.GetSubJsonTree("buff_info"));
            cb?.Invoke(info);
            if (s_fieldBonuses.Contains(buffId))
                Tasks.Count(Deed.Bless, 1);
        });
    }

    void RefreshRefuge() => MainCityIncreaseView(static _ => UIMgr.instance.OnEvent("RefugeBuildingInfoUI", "UpdateUI"));
}
