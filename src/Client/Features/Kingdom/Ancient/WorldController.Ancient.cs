namespace Crownmere;

/// <remarks>
/// The ancient realm: a kingdom of its own that players of all others may move to for a season. "ancientView" in the player's data tells
/// about it.
/// </remarks>
public sealed partial class WorldController
{
    /// <summary>How the player takes part in the realm.</summary>
    public enum CAAS { NO_JOIN, IN_KINGDOM, IN_ANCIENT }

    const string SeasonsPath = "ancientView.history_time_list";

    /// <summary>The seasons that are remembered.</summary>
    const int LatestSeasons = 5;

    public JsonTree? GetAncientData() => Player.GetSubJsonTree("ancientView");

    /// <summary>0 while there is none.</summary>
    public int GetAncientKingdomId() => Player.GetInt("ancientView.ancient_kid");

    public int GetAncientStartTime() => Player.GetInt("ancientView.start_time");

    public int GetAncientEndTime() => Player.GetInt("ancientView.end_time");

    public int GetAncientTaskStartTime() => Player.GetInt("ancientView.honorView.start_time");

    public int GetAncientTaskEndTime() => Player.GetInt("ancientView.honorView.end_time");

    public int GetAncientRankStartTime() => Player.GetInt("ancientView.rank_start_time");

    public int GetAncientRankEndTime() => Player.GetInt("ancientView.rank_end_time");

    /// <summary>When the last of the great events ends; 0 without any.</summary>
    public int GetAncientBigEventEndTime()
    {
        var last = ConfigManager.GetTable("ancient_task").Values.OfType<JsonTree>().MaxBy(static row => row.GetInt("sort"));
        return GetAncientStartTime() is > 0 and var start && last is not null
            ? start + last.GetInt("open_time") + last.GetInt("duration")
            : 0;
    }

    /// <summary>The part of the realm that belongs to the player's kingdom.</summary>
    public int GetAncientAreaNo() => Player.GetInt("ancientView.ancient_area_no");

    /// <summary>The colour that the player's alliance has chosen for its land there; 0 for none.</summary>
    public int GetAncientUnifiedColorId() => Player.GetInt("ancientView.colorId");

    /// <summary>The kingdoms that take part, each with the number of its area.</summary>
    public JsonTree? GetAncientKingdomKids()
    {
        var kingdoms = Player.GetSubJsonTree("ancientView.kids");
        if (kingdoms is null)
            GlobalManager.LogError("error GetAncientKingdomKids");
        return kingdoms;
    }

    /// <summary>The kingdom that the player comes from.</summary>
    public int GetSourceKidInAncient() => Player.GetInt("ancientView.kid");

    /// <summary>The kingdom that the player belongs to, wherever his city stands in a season.</summary>
    public int GetHomeKid() => GlobalManager.SELF_IN_ANCIENT ? GetSourceKidInAncient()
        : CrossWarController.GetPreKid() is > 0 and var home ? home : Lord.k;

    public bool IsInAncientKingdom() => GetAncientKingdomId() is > 0 and var realm && realm == Lord.k;

    public bool IsOpenAncient() => GetAncientKingdomId() > 0 && GetAncientStartTime() <= Now && Now < GetAncientEndTime();

    public bool IsAncientPreparationPeriod() => GetAncientKingdomId() > 0 && Now < GetAncientStartTime();

    /// <summary>Whether the next season is announced, and none goes on.</summary>
    public bool IsAncientNoticeTime() => Player.GetInt("ancient_trailer") == 1
        && (GetAncientStartTime() < 1 || !IsOpenAncient() && !IsAncientPreparationPeriod());

    public CAAS GetCurAncientActivityState() =>
        Player.GetInt("ancientView.ancient_cur_pos.k") is not 0 and var k && k == Lord.k ? CAAS.IN_ANCIENT : CAAS.NO_JOIN;

    /// <summary>Settles whether the player looks at the realm, and whether his castle stands there.</summary>
    public void UpdateAncientState()
    {
        var (realm, player) = (GetAncientKingdomId(), gameObject.GetZemPropController());
        GlobalManager.IS_ANCIENT = realm > 0 && realm == player.k;
        GlobalManager.SELF_IN_ANCIENT = realm > 0 && realm == player.k_lord;
        UpdateAncientRed();
    }

    /// <summary>Notes a season that has begun, and keeps the latest ones, numbered from 1 on.</summary>
    void InitAncientHistoryTimeListData()
    {
        if (GetAncientData() is not { } realm)
            return;
        var seasons = realm.GetTree("history_time_list").Values.OfType<JsonTree>().ToList();
        if (IsNow(realm) && !seasons.Exists(IsNow))
            seasons.Add(JsonTree.Create("start_time", GetAncientStartTime(), "end_time", GetAncientEndTime()));
        var list = new JsonTree();
        foreach (var season in seasons.OrderBy(static season => (season.GetInt("start_time"), season.GetInt("end_time")))
            .TakeLast(LatestSeasons))
            list[$"{list.Count + 1}"] = season;
        // Without an event, which would lead here again.
        CallOnTheFrameEnd(_ => Player.SetSubJsonTree(SeasonsPath, list, false));

        static bool IsNow(JsonTree season) => season.GetInt("start_time") <= Now && Now < season.GetInt("end_time");
    }

    /// <summary>A city on land of its own alliance can't be attacked in the realm.</summary>
    /// <param name="data">The city's cell, with its details.</param>
    /// <param name="showTip">Tells the player so.</param>
    /// <returns>True when the attack is forbidden.</returns>
    public bool CanAttackPlayer(JsonTree data, bool showTip) // sic
    {
        var isSafe = GlobalManager.IS_ANCIENT && CheckGirdIsTerritoryExcludeInactivity(
            data.GetInt("k"), data.GetInt("x"), data.GetInt("y"), data.GetString("mapCityDetail.gid"));
        if (isSafe && showTip)
            UIMgr.instance.ShowMessage("attack_forbid_ancient");
        return isSafe;
    }

    /// <summary>Until when only one kingdom may cross a bridge of the realm.</summary>
    public int GetBridgeSemiOpenStateEndTime(string wonderId, int semiEndTime) => semiEndTime > 0 ? semiEndTime
        : GetAncientCfg(wonderId) is { } row ? GetAncientEndTime() - row.GetInt("semi_open") : 0;

    /// <summary>1 while a bridge is open for the player's kingdom only, 2 while it is for another one, else 0.</summary>
    public int BridgeSemiState(string wonderId, int semiEndTime)
    {
        if (!GlobalManager.IS_ANCIENT || GetAncientCfg(wonderId) is not { } row || !IsCheckPoint(row))
            return 0;
        var area = row.GetInt("belong_birth_area");
        if (area < 1 || Now > GetBridgeSemiOpenStateEndTime(wonderId, semiEndTime) || GetAncientKingdomKids() is not { } kingdoms)
            return 0;
        var owner = kingdoms.GetKeys().Find(k => kingdoms.GetInt(k) == area);
        return !int.TryParse(owner, out var kingdom) || kingdom < 1 ? 0 : kingdom == GetSourceKidInAncient() ? 1 : 2;
    }

    public static JsonTree? GetAncientCfg(string wonder_id) => ConfigManager.GetConfig("ancient_wonder_coordinate", wonder_id);

    /// <summary>Gives the land of the player's alliance one colour, for all who see it.</summary>
    /// <param name="k">The wonder whose holder may choose.</param>
    /// <param name="x">The wonder.</param>
    /// <param name="y">The wonder.</param>
    /// <param name="colorId">A row of "ancient_honor_colour".</param>
    /// <param name="cb">Gets the reply.</param>
    public void SetTerritoryColor(int k, int x, int y, string colorId, UIEventCallback? cb) =>
        Ask("AncientAction.setTerritoryColor", JsonTree.Create("k", k, "x", x, "y", y, "id", colorId), info =>
        {
            Player.SetString("ancientView.colorId", colorId, false);
            cb?.Invoke(info);
        });
}
