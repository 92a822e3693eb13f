namespace Crownmere;

/// <remarks>The buffs that the city shows: items, held wonders, the peace shield and the fever of war.</remarks>
public sealed partial class ZemBuffController
{
    const string FeverEnd = "crazy_endtime";
    const string FeverTime = "crazy_total_time";
    const string PeacePause = "peace_cd";

    public bool IsPeaceState() => GetTimeBuffValue(BuffKeys.PEACE_CONDITION) > 0;

    /// <summary>Whether the player's city stands on the land of a wonder, where no shield holds.</summary>
    public bool IsOnWondersLand => MapMgr.instance
        .LandOf(GlobalManager.SELF_IN_ANCIENT ? LandPlan.Ancient : LandPlan.Of(Player.GetInt("mapId")))
        .Type(Player.GetInt("lord.x"), Player.GetInt("lord.y")) == EnumKingdom.TITLE_WONDER_PROVINCE;

    /// <summary>Seconds to the end of the peace shield, or since then.</summary>
    public int GetPeaceStateCountDown() => SecondsTo(GetTimeBuffEndTime(BuffKeys.PEACE_CONDITION));

    /// <summary>Seconds until the peace shield may be raised again.</summary>
    public int GetPeaceStateCdSeconds() => Math.Max(0, Player.GetInt(PeacePause) - Now);

    public int GetPeaceBuffTimeTotalTime() => ConfigManager.GetTable("peace_buff").GetInt("peace_time.buff_time");

    public bool IsWarFeverState() => Player.GetInt(FeverEnd) > Now;

    public int GetWarFeverCountDown() => SecondsTo(Player.GetInt(FeverEnd));

    public int GetWarFeverTotalSceonds() => Player.GetInt(FeverTime); // sic

    /// <summary>Takes the peace shield down before the server's next reply does.</summary>
    public void RemovePeaceState() => Player.UpdatePropertySet(new()
    {
        [$"{Timed}.{BuffKeys.PEACE_CONDITION}"] = new JsonTree(),
        [PeacePause] = Now + ConfigManager.rules.GetInt(PeacePause),
    });

    public int GetCityBuffCount()
    {
        var count = mainCityBuffInfo.Values.OfType<JsonTree>().Count(buff => buff.GetInt("endTime") > Now);
        count += (IsWarFeverState() ? 1 : 0) + (IsPeaceState() ? 1 : 0);
        if (GlobalManager.SELF_IN_ANCIENT && Player.GetSubJsonTree("ancientView.donateView") is { } gifts)
            foreach (var (step, row) in ConfigManager.GetTable("ancient_unity"))
                if (int.TryParse(step, out var number) && number < gifts.GetInt("state"))
                    count += (row as JsonTree ?? JsonTree.Empty).Values.OfType<JsonTree>().Count(entry => entry.ContainsKey("effect"));
        return count + Player.GetSubJsonTreeList("mainCityBuff.AncientKingdomBuff").Sum(buff => GetEffects2(buff).Count);
    }

    /// <summary>What a held wonder or temple gives: a tree with one member for each effect.</summary>
    public List<JsonTree> GetEffects2(JsonTree data)
    {
        if (data.GetString("uniqueId").Split('_') is not [_, var id]
            || WorldController.GetWonderCfg(data.GetString("wonderId"))?.GetInt("type") is not (4 or 12)
            || WorldController.GetTempleBuff(ConfigManager.GetConfig("temple_buff"), id) is not { Count: > 0 } buff)
            return [];
        var effects = new List<JsonTree>();
        foreach (var (name, value) in buff.GetTree("effect_show"))
            effects.Add(new() { [$"{buff.GetString("target_f")}_{name}"] = value });
        return effects;
    }

    /// <summary>When the last of the city's shield items ends; 0 for none.</summary>
    public int GetCityShieldBuffEndTime() => ConfigManager.GetTable("tolvar_increase").GetTree("1.1").Values.OfType<JsonTree>()
        .Select(entry => mainCityBuffInfo.GetInt(entry.GetString("item") + ".endTime")).DefaultIfEmpty().Max();

    static int SecondsTo(int time) => time == 0 ? 0 : Math.Abs(time - Now);
}
