namespace Crownmere;

/// <summary>One of the player's marches, as lists and dialogs speak of it: what it does, where, and how it is called home.</summary>
sealed class OwnMarch(JsonTree record)
{
    /// <summary>The pictures of each kind while it goes, comes back and stays.</summary>
    static readonly Dictionary<MARCH_TP, string[]> s_icons = new()
    {
        [MARCH_TP.MARCH_TP_OCCUPY] = ["march_1", "march_2", "march_13"], [MARCH_TP.MARCH_TP_GARRISON] = ["march_1", "march_2", "march_13"],
        [MARCH_TP.MARCH_TP_TRANSPORT] = ["march_8", "march_9", ""], [MARCH_TP.MARCH_TP_HELP] = ["march_1", "march_2", "march_12"],
        [MARCH_TP.MARCH_TP_COLLECT] = ["march_1", "march_2", "march_10"], [MARCH_TP.MARCH_TP_SCOUT] = ["march_3", "march_4", ""],
        [MARCH_TP.MARCH_TP_ATK_PLAYER] = ["march_1", "march_2", "march_13"], [MARCH_TP.MARCH_TP_DEF] = ["march_1", "march_2", "march_13"],
        [MARCH_TP.MARCH_TP_MASS_PUBLISH] = ["march_7", "march_2", "march_11"],
        [MARCH_TP.MARCH_TP_MASS_JOIN] = ["march_1", "march_2", "march_11"],
        [MARCH_TP.MARCH_TP_GUILD_BUILD] = ["march_1", "march_2", "march_11"],
        [MARCH_TP.MARCH_TP_BUILD_PUBLISH] = ["march_1", "march_2", "march_11"],
        [MARCH_TP.MARCH_TP_MONSTER] = ["march_5", "march_6", ""], [MARCH_TP.MARCH_TP_MONSTER_NEW] = ["march_5", "march_6", ""],
        [MARCH_TP.MARCH_TP_LORD_BACK] = ["march_14", "march_14", "march_14"], [MARCH_TP.MARCH_TYPE_SHELTER] = ["", "", "march_15"],
    };

    public string Id => record.GetString("marchId");

    public string MassId => record.GetString("massId");

    public MARCH_TP Kind => record.GetEnum<MARCH_TP>("marchTp");

    public MarchTo To => record.GetEnum<MarchTo>("marchTo");

    public int Start => record.GetInt("sTime");

    public int End => record.GetInt("eTime");

    public bool IsRally => Kind is MARCH_TP.MARCH_TP_MASS_PUBLISH or MARCH_TP.MARCH_TP_MASS_JOIN;

    /// <summary>It goes or comes, so that it can be made faster.</summary>
    public bool IsUnderWay => To is MarchTo.MARCH_TO_OUT or MarchTo.MARCH_TO_BACK;

    public bool CanHurry => IsUnderWay && !WorldMap.IsLed(Kind, MassId);

    /// <summary>Whether it is a rally of the player's own that hasn't left yet.</summary>
    public bool CanDisband => Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH && To == MarchTo.MARCH_TO_STAY
        && WorldMap.massDic.GetValueOrDefault(MassId)?.GetInt("publisher.isGo") == 0;

    /// <summary>Whether the player may call it home from where it is. Whoever has called a rally disbands it instead.</summary>
    public bool CanReturn => Kind != MARCH_TP.MARCH_TP_MASS_PUBLISH && !WorldMap.IsLed(Kind, MassId)
        && (To == MarchTo.MARCH_TO_OUT || To == MarchTo.MARCH_TO_STAY && Kind
            is MARCH_TP.MARCH_TP_OCCUPY or MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON or MARCH_TP.MARCH_TP_COLLECT
                or MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH or MARCH_TP.MARCH_TP_DEF
            && (Kind != MARCH_TP.MARCH_TP_HELP || TargetKind is not (MAP_TP.WONDER or MAP_TP.MAP_TP_EVENT_BUILDING)));

    public long Soldiers => record.GetSubJsonTreeList("formation.soldier").Sum(static kind => kind.GetInt64("v"));

    public string Icon => s_icons.GetValueOrDefault(Kind) is { } icons && Phase > 0 ? icons[Phase - 1] : "";

    /// <summary>What it is doing.</summary>
    public string State
    {
        get
        {
            var wonder = TargetKind == MAP_TP.WONDER
                ? WorldController.GetWonderCfg(record.GetString("mapInfoId"))?.GetString("type")
                : null;
            var isFort = TargetKind is MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG || wonder == "2"
                || TargetKind == MAP_TP.RES && Kind is MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH;
            var isAttack = Kind is >= MARCH_TP.MARCH_TP_SCOUT and <= MARCH_TP.MARCH_TP_MASS_JOIN;
            return Localization.Get(IsSupply ? "to_addarmy"
                : isFort && !isAttack ? $"march_Garrison_Fortress_{Place}"
                : wonder == "1" && !isAttack ? $"march_Garrison_EC_{Place}"
                : $"march_state_{(int)Kind}_{(int)To}");
        }
    }

    /// <summary>Whom or what it goes to, and where that is.</summary>
    public string Target
    {
        get
        {
            var (x, y) = (record.GetInt("endPosX"), record.GetInt("endPosY"));
            if (Kind == MARCH_TP.MARCH_TYPE_SHELTER)
                return Localization.Get("mail_function_150");
            if (Kind == MARCH_TP.MARCH_TP_LORD_BACK)
                (x, y) = (record.GetInt("startPosX"), record.GetInt("startPosY"));
            var place = Localization.Get("clan_function_103", TargetName, x, y);
            return Localization.Get(To == MarchTo.MARCH_TO_BACK ? "backToCastle" : "march_function_2", place);
        }
    }

    /// <summary>1 to 3: goes, comes back, stays.</summary>
    int Phase => To switch { MarchTo.MARCH_TO_OUT => 1, MarchTo.MARCH_TO_BACK => 2, MarchTo.MARCH_TO_STAY => 3, _ => 0 };

    /// <summary>Garrisons count otherwise: they go, stay, and come back.</summary>
    int Place => Phase switch { 2 => 3, 3 => 2, _ => 1 };

    MAP_TP TargetKind => record.GetEnum<MAP_TP>("mapTp");

    /// <summary>It joins other troops of the player's that stay there.</summary>
    bool IsSupply => To == MarchTo.MARCH_TO_OUT && WorldMap.marchQueueList.Exists(other =>
        other.GetString("marchId") != Id && other.GetEnum<MarchTo>("marchTo") == MarchTo.MARCH_TO_STAY
        && (other.GetInt("endPosX"), other.GetInt("endPosY")) == (record.GetInt("endPosX"), record.GetInt("endPosY"))
        && (Kind, other.GetEnum<MARCH_TP>("marchTp")) is (MARCH_TP.MARCH_TP_HELP, MARCH_TP.MARCH_TP_HELP)
            or (MARCH_TP.MARCH_TP_GUILD_BUILD, MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH));

    string TargetName
    {
        get
        {
            var (id, name) = (record.GetString("mapInfoId"), record.GetString("dstName"));
            if (Kind == MARCH_TP.MARCH_TP_LORD_BACK)
                return Markup.Escape(Lord.lordName);
            if (Kind is MARCH_TP.MARCH_TP_COLLECT or MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW
                || TargetKind is MAP_TP.BOSS or MAP_TP.WONDER or MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG)
                return CellNames.Of(JsonTree.Create("tp", (int)TargetKind, "lv", record.GetInt("lv"),
                    "info", JsonTree.Create("id", id, "type", id, "npcId", id)),
                    JsonTree.Create("mapFlagDetail", JsonTree.Create("buildId", record.GetString("buildId"))));
            return name != "" ? Markup.Escape(name) : Localization.Get(To == MarchTo.MARCH_TO_STAY ? "transport_function_7" : "map_type_0");
        }
    }

    /// <summary>Calls it home: at once where it stays, on its way for an item.</summary>
    public void Return()
    {
        if (To == MarchTo.MARCH_TO_OUT)
        {
            Recall(Id, Kind, MassId);
            return;
        }
        Action<int, int, int, string> call = Kind switch
        {
            MARCH_TP.MARCH_TP_OCCUPY => WorldMap.ReqMarchBackOccupy,
            MARCH_TP.MARCH_TP_HELP => WorldMap.ReqMarchBackHelp,
            MARCH_TP.MARCH_TP_GARRISON => WorldMap.ReqMarchBackGarrison,
            MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH or MARCH_TP.MARCH_TP_DEF =>
                static (k, x, y, _) => WorldMap.REQ_GROUP_BUILD_BACK(k, x, y),
            _ => WorldMap.ReqMarchBackCollet,
        };
        call(record.GetInt("kid"), record.GetInt("endPosX"), record.GetInt("endPosY"), Id);
    }

    /// <summary>Calls an army back on its way. Whoever marches to a rally needs no item for that.</summary>
    public static void Recall(string id, MARCH_TP kind, string massId)
    {
        if (kind == MARCH_TP.MARCH_TP_MASS_JOIN)
            WorldMap.ReqMassRepatriate(massId, Lord.uidk);
        else
            UIMarchUseItem.Show(id);
    }

    /// <summary>Shows the target on the map.</summary>
    public void ShowTarget() => UIWorldMap.ShowAndMove(record.GetInt("endPosX"), record.GetInt("endPosY"), k: record.GetInt("kid"));

    /// <summary>Shows the army itself on the map, wherever it is by now.</summary>
    public void Find()
    {
        var path = record.GetSubJsonTreeList("posPath").ConvertAll(static cell => (cell.GetInt("x"), cell.GetInt("y")));
        if (!IsUnderWay || path.Count < 2)
        {
            ShowTarget();
            return;
        }
        var share = Math.Clamp((Now - Start) / (double)Math.Max(1, End - Start), 0, 1);
        var (x, y) = MarchRules.Part(path, To == MarchTo.MARCH_TO_OUT ? share : 1 - share)[^1];
        UIWorldMap.ShowAndMove(x, y, isShowArrowToPos: false, k: record.GetInt("kid"));
    }
}
