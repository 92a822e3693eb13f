namespace Crownmere;

/// <summary>
/// A wonder, a temple or a check point on the world map. Forts of the ancient realm can be rebuilt, and their holder colours the land.
/// </summary>
public sealed class UIWonderCastle : UIWonderCell
{
    const string NoColor = "111111";

    /// <summary>A fort's last stage of rebuilding.</summary>
    const int LastStage = 3;

    static readonly (string Column, string Text)[] s_honor =
        [("honor_kingdom", "kingdom_ph"), ("honor_union", "alliance_ph"), ("honor_personal", "honor_point_ancient")];

    JsonTree? Gifts => data.GetSubJsonTree("donateView");

    bool IsOfRealm => Type is >= WonderType.TypeAncientCamp and <= WonderType.TypeAncientCity;

    /// <param name="data">The map's record of the cell.</param>
    public static void Show(JsonTree? data)
    {
        if (data is null || IsHidden(data))
            return;
        Open("WonderCastleUI", data);
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("btnSelect").SetListener(_ =>
        {
            if (IsRebuilt(needTip: true))
                UIAncientSelectColor.Show(k, x, y, Gifts, Wonder);
        });
    }

    protected override void ShowMore()
    {
        var isFort = Type == WonderType.TypeAncientFort;
        var isRebuilding = isFort && Wonder.GetInt("gKid") == WorldMap.GetSourceKidInAncient() && Gifts?.GetInt("state") > 0
            && !IsRebuilt(false);
        xSubObject("ContainerRebuildingInfo").SetActive(isRebuilding);
        xSubObject("ContainerSelectColorInfo").SetActive(isFort);
        xSubObject("ContainerHonorValueInfo").SetActive(IsOfRealm && !isRebuilding);
        if (isRebuilding)
            UpdateDonateInfo(Gifts!);
        if (isFort)
            UpdateColor();
        ShowHonor();
        UpdateFirstOccupyRewards();
    }

    protected override void IfAllowed(MARCH_TP march, Action<JsonTree> go)
    {
        if (!WorldMap.CheckCanMarchTemple(x, y, march, true, Id))
            return;
        if (march != MARCH_TP.MARCH_TP_SCOUT && !WorldMap.CheckCanMarch(x, y))
            CloseUI();
        else
            UIWarFever.Check(x, y, () => IfUnshielded(() => Leave(go)));
    }

    /// <summary>Whether the player may choose a colour: he holds the fort, and it stands again.</summary>
    bool IsRebuilt(bool needTip)
    {
        if (Wonder.GetString("uid") != Lord.uidk)
            return No("chose_color_tips3");
        if (Gifts is not { } gifts)
            return false;
        var stage = gifts.GetInt("state");
        return stage > LastStage || stage == LastStage
            && (Now > gifts.GetInt("stateEndTime") || gifts.GetDouble("value") >= TargetOf(stage))
            || No("chose_color_tips2");

        bool No(string why)
        {
            if (needTip)
                UIMgr.instance.ShowMessage(why);
            return false;
        }
    }

    static int TargetOf(int stage) => ConfigManager.GetTable("ancient_unity").GetInt($"{stage}.1.target_num");

    void UpdateDonateInfo(JsonTree gifts)
    {
        var (stage, value) = (gifts.GetInt("state"), gifts.GetDouble("value"));
        xLabel("label_rebuilding_des").SetTextKey($"p{stage}_name");
        xWidget<Slider>("Progress").Value = (float)(value / Math.Max(1, TargetOf(stage)));
        xLabel("CurValue").SetText(XUtil.ToFormatString((long)value, 1));
        xLabel("MaxValue").SetText($"/{XUtil.ToFormatString(TargetOf(stage), 1)}");
    }

    /// <summary>The colour of the kingdom whose island this is. Forts on the land between them show that of their holders.</summary>
    void UpdateColor()
    {
        var island = MapMgr.instance.GetIslandId(x, y);
        var kingdoms = WorldMap.GetAncientKingdomKids() ?? JsonTree.Empty;
        var kingdom = kingdoms.GetKeys().Find(id => kingdoms.GetInt(id) == island) ?? Wonder.GetString("gKid");
        var chosen = data.GetSubJsonTreeList("territoryColor").Find(color => color.GetString("v") == kingdom)?.GetString("k") ?? "";
        var code = ConfigManager.GetConfig("ancient_honor_colour", chosen)?.GetString("colour") is { Length: > 0 } known ? known : NoColor;
        xLabel("ColorText").SetTextKey(code == NoColor ? "choice_color_territory" : "color_territory_chosen");
        xWidget<Sprite>("Color").Color = XColorTable.BBCodeToColor(code);
    }

    void ShowHonor()
    {
        var row = WorldController.GetWonderCfg(Id) ?? JsonTree.Empty;
        foreach (var (i, (column, text)) in s_honor.Index())
        {
            var value = row.GetInt(column);
            xSubObject($"label_des_{i + 1}").SetActive(value > 0);
            xLabel($"label_des_{i + 1}").SetText($"{Localization.Get(text)}: {Tints.Better}+{XUtil.ToFormatString(value, 1)}[-]");
        }
        xSubObject("ContainerHonorValueInfo").LayRow(gap: 8);
    }

    void UpdateFirstOccupyRewards()
    {
        var (reward, title, rule) = WonderRewards.Of(Id, Wonder.GetInt("showReward"));
        xSubObject("firstOccupyRewards").SetActive(reward.Count > 0);
        xLabel("title").SetTextKey(title);
        XListEx.UpdateReward(xWidget<XList>("RewardList"), reward);
        xButton("firstRewardBtn").SetListener(_ => UIRule.Show(0, Localization.Get(rule), "word_ruleDescription"));
    }
}

/// <summary>What the lords who come out of a contest get.</summary>
static class WonderRewards
{
    /// <param name="wonder">The wonder.</param>
    /// <param name="isNew">1 as long as nobody has won it.</param>
    /// <returns>The goods, and the text keys of their title and of the rule behind them.</returns>
    public static (JsonTree Goods, string Title, string Rule) Of(string wonder, int isNew)
    {
        var (column, title, rule) = isNew == 1 ? ("first_reward", "reward_first_occupy", "reward_condition")
            : ("own_reward", "mail_title_occupy", "occupy_reward");
        return (WorldController.GetWonderCfg(wonder)?.GetSubJsonTree(column) ?? JsonTree.Empty, title, rule);
    }
}
