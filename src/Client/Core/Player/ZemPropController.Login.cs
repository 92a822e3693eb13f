namespace Crownmere;

/// <remarks>What a log-in brings beside the player's data itself.</remarks>
public sealed partial class ZemPropController
{
    /// <summary>Offers whose times the server tells in seconds from now.</summary>
    static readonly string[] s_offerTimes = ["quick_last_time", "ice_last_time", "h7_last_time"];

    /// <summary>Takes over the rest of a log-in's data. A fault in it is reported and keeps nobody out of the game.</summary>
    public void InitLoginProperty(JsonTree info)
    {
        var step = 0;
        try
        {
            foreach (var take in (Action<JsonTree>[])[TakeEnergy, TakeOffers, TakeMap, TakeCampaign, AskForPurchases, WaitForResearch])
            {
                step++;
                take(info);
            }
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(new InvalidOperationException("step is" + step, ex));
        }
    }

    void TakeEnergy(JsonTree info)
    {
        TimeMgr.instance.LoginTime = Now;
        var energy = info.GetInt("a_power");
        Player.UpdatePropertySet(new()
        {
            ["a_power"] = energy,
            ["last_energy"] = energy,
            ["last_energy_time"] = info.GetInt64("a_power_t"),
            ["svip_lv"] = info.GetInt("svip_lv"),
        });
    }

    static void TakeOffers(JsonTree info)
    {
        if (info.GetSubJsonTree("payment_first") is not { } offers)
            return;
        var popUps = offers.GetTree("pop_data");
        foreach (var time in s_offerTimes.Concat(popUps.GetKeysArray().Select(key => $"pop_data.{key}.last_time")))
            offers.SetInt64(time, offers.GetInt64(time) + Now);
    }

    void TakeMap(JsonTree info)
    {
        GlobalManager.MAP_ID = info.GetInt("mapId", 1);
        (MapMgr.map_x, MapMgr.map_y) = (info.GetInt("map_x_offset"), info.GetInt("map_y_offset"));
        if (info.GetSubJsonTree("wonderListView") is { } wonders)
            WorldMap.SetWonderInfo(wonders);
    }

    void TakeCampaign(JsonTree info)
    {
        if (info.GetSubJsonTree("dungeonView") is not { } campaign)
            return;
        Campaign.s_cur_chapter = campaign.GetString("chapter");
        GuideManager.instance.InitGuide();
        if (Campaign.isFirstLogin())
            FunnelManager.SvipLogin(info.GetInt("svip_lv"));
    }

    /// <summary>Lets the shop hand over what was paid and never came.</summary>
    static void AskForPurchases(JsonTree info)
    {
        if (UserPlatformMgr.instance.currentPayAdapter is { } shop)
            shop.ReplacementOrder("");
        else
            GlobalManager.LogError("error currentPayAdapter is null ZemPayController");
    }

    void WaitForResearch(JsonTree info) => Buffs?.UpdateUnionTechBuff();
}
