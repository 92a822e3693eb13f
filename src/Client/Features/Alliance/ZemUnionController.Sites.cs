namespace Crownmere;

/// <remarks>What the alliance may build, how many of it, and what its list of buildings shows.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>What a building needs: the column with the amount, and that with the text.</summary>
    static readonly (string Need, string Text)[] s_needs =
        [("need_member", "funtion_1"), ("clan_power", "funtion_2"), ("flags_num", "funtion_3"), ("need_build", "funtion_4")];

    /// <summary>The bases that are finished.</summary>
    public int GetGuildBaseNum() => GetUnionBuildingByType((int)MAP_TP.GUILD_BASE).Count(static site => !IsRaised(site));

    public int GetUnionFlagNums() => GetUnionBuildingData().GetInt("totalFlag");

    /// <summary>The flags where the lord is now: those of the ancient realm count apart.</summary>
    public int GetFlagNums() => GetUnionBuildingData().GetInt(GlobalManager.SELF_IN_ANCIENT ? "ancientFlag" : "totalFlag");

    /// <param name="onlyNormal">Leaves out those that are still being raised.</param>
    public int GetUnionFlagOrAncientFlagNums(bool onlyNormal) => Math.Max(0,
        GetFlagNums() - (onlyNormal ? GetUnionBuildingByType((int)MAP_TP.GUILD_FLAG).Count(IsRaised) : 0));

    public static int GetCanBuildUnionFlagMaxNums() =>
        BuildingCosts.MostFlags(Tables, Buffs.GetTotalBuffValue("10_flag_num"));

    /// <summary>How much less the next flag costs.</summary>
    public float GetFlagNumDiscount() => BuildingCosts.Discount(Tables, GetFlagNums());

    /// <summary>How many buildings are being raised.</summary>
    public int GetUnionBuildingNum() =>
        GetUnionBuildingData().GetSubJsonTreeList("flag").Concat(GetUnionBuildingData().GetSubJsonTreeList("resources")).Count(IsRaised);

    /// <summary>How many bases and flags need somebody to look after them.</summary>
    public int GetUnionBuildTips() => GetUnionBuildingData().GetSubJsonTreeList("flag").Count(static site =>
        site.GetEnum<FlagState>("status") is FlagState.FLAG_STATE_FIRE or FlagState.FLAG_STATE_DAMAGE or FlagState.FLAG_STATE_INVALID
        || site.GetEnum<TerritoryStatus>("isActivity") == TerritoryStatus.T_NOT_ACTIVITY && !IsRaised(site));

    /// <summary>The alliance has no base yet and may build one.</summary>
    public bool FortressOneCanBuild() => IsUnlockUnionBuilding(AllianceRules.Base, false)
        && GetUnionBuildingByType((int)MAP_TP.GUILD_BASE).Count == 0;

    /// <summary>Whether the alliance has all that a building needs.</summary>
    /// <param name="id">Its row.</param>
    /// <param name="needTip">Tells the player what is missing.</param>
    public bool IsUnlockUnionBuilding(string id, bool needTip)
    {
        if (GetUnionBuildingCfgById(id) is not { } row)
            return true;
        var missing = s_needs.Where(need => Has(need.Need) < row.GetInt64(need.Need)).ToList();
        foreach (var (need, _) in needTip ? missing : [])
            UIMgr.instance.ShowMessage(GetUnionBuildingUnlockTips(id, need));
        return missing.Count == 0 && IsForHere(row);
    }

    /// <summary>What a building needs, each with what the alliance has.</summary>
    /// <param name="id">Its row.</param>
    /// <param name="unlock_func">Only that one; "" for all.</param>
    public string GetUnionBuildingUnlockTips(string id, string unlock_func)
    {
        if (GetUnionBuildingCfgById(id) is not { } row)
            return "";
        return string.Join('\n', s_needs.Where(need => unlock_func == "" || need.Need == unlock_func)
            .Where(need => row.GetInt64(need.Need) > 0 || need.Need is "need_member" or "clan_power")
            .Select(need => Localization.Get(row.GetString(need.Text), Shown(need.Need),
                XUtil.ToFormatString(row.GetInt64(need.Need), 1))));

        string Shown(string need) =>
            $"{(Has(need) < row.GetInt64(need) ? Tints.Worse : Tints.Better)}{XUtil.ToFormatString(Has(need), 1)}[-]";
    }

    /// <summary>Whether a building could be begun: 0 no, 1 yes, 2 not beside another one of its kind.</summary>
    public int CheckUnionBuildingCanBuild(string id)
    {
        if (GetUnionBuildingCfgById(id) is not { } row || !IsUnlockUnionBuilding(id, false))
            return 0;
        var standing = GetUnionBuildingByType(row.GetInt("map_type"));
        return row.GetEnum<MAP_TP>("map_type") switch
        {
            MAP_TP.GUILD_FLAG => 1,
            MAP_TP.RES => standing.Count > 0 ? 2 : 1,
            _ => standing.Exists(site => site.GetString("buildId") == id) ? 0 : 1,
        };
    }

    /// <summary>All bases for the list: those that stand ("server_data") and those that could.</summary>
    public List<JsonTree> GetUnionBuildingBaseData(int tP) =>
        [.. GetUnionBuildingCfg(tP).Where(IsForHere).SelectMany(row => Entries(row, GetUnionBuildingByType(tP)))];

    /// <summary>All flags for the list, after the ways to raise one more and to take some down.</summary>
    public List<JsonTree> GetUnionBuildingFlagData(int tP)
    {
        var row = GetUnionBuildingCfg(tP)[0];
        List<JsonTree> ways = [JsonTree.Create("isUnlock", IsUnlockUnionBuilding(AllianceRules.Flag, false),
            "isBuildTag", CheckUnionBuildingCanBuild(AllianceRules.Flag) == 1, "cfg_data", row)];
        if (Features.CheckFeatureIsUnlock("UnionFlagDelete"))
            ways.Add(JsonTree.Create("isUnlock", true, "isDeleteTag", true, "cfg_data", row));
        return [.. ways, .. GetUnionBuildingByType(tP).OrderBy(static site => site.GetInt("status")).ThenBy(static site =>
            IsRaised(site) ? site.GetInt("hp") : 0)
            .Select(site => JsonTree.Create("server_data", site, "cfg_data", row))];
    }

    public List<JsonTree> GetUnionBuildingResCenterData() =>
        [.. GetUnionBuildingCfg((int)MAP_TP.RES).SelectMany(row => Entries(row, GetUnionBuildingByType((int)MAP_TP.RES)))];

    public List<JsonTree> GetUnionResOreData() => GetUnionBuildingByType((int)MAP_TP.GUIDE_RES).ConvertAll(static ore =>
        JsonTree.Create("server_data", ore));

    /// <summary>What stands of a kind, or the way to build it. Two alliances that have become one may have two of it.</summary>
    List<JsonTree> Entries(JsonTree row, List<JsonTree> standing)
    {
        var id = row.GetString("id");
        return standing.FindAll(site => site.GetString("buildId") == id) is { Count: > 0 } sites
            ? sites.ConvertAll(site => JsonTree.Create("cfg_data", row, "server_data", site, "builded", 1))
            : [JsonTree.Create("cfg_data", row, "isUnlock", IsUnlockUnionBuilding(id, false),
                "isBuildTag", CheckUnionBuildingCanBuild(id) == 1)];
    }

    long Has(string need) => need switch
    {
        "need_member" => Player.GetInt("group.member"),
        "clan_power" => Player.GetInt64("group.g_sword"),
        "need_build" => GetGuildBaseNum(),
        _ => GetUnionFlagNums(),
    };

    /// <summary>Some buildings stand only in the ancient realm (1), others only outside (2).</summary>
    static bool IsForHere(JsonTree row) => row.GetInt("ancient_build") switch
    {
        1 => GlobalManager.SELF_IN_ANCIENT,
        2 => !GlobalManager.SELF_IN_ANCIENT,
        _ => true,
    };

    static bool IsRaised(JsonTree site) => site.GetEnum<FlagState>("status") == FlagState.FLAG_STATE_BUILDING;
}
