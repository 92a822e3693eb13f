/*
 * Works out how a gathering stands and keeps its numbers running on screen. Begun, Done, MaxNum
 * and the gatherers are read from Detail at each use, and Capacity and Speed follow from them.
 * ShowField fills in a field and ShowMine an alliance's mine; both write fixed figures first and
 * start counters only if time remains. They share the element CurCollectNum but drive it with
 * different counters, so each stops the other's before starting its own.
 */
namespace Crownmere;

/// <remarks>
/// What is left of the field, and how far those are who gather there. Their speed follows from the times that the server tells.
/// </remarks>
public sealed partial class UIWorldResourcesMine
{
    /// <summary>Those who gather in an alliance's mine take all that it has.</summary>
    bool hasChargeFull => Gatherers.Count > 0 && Gatherers.Sum(static one => one.GetInt("collectNum")) >= MaxNum;

    List<JsonTree> Gatherers => Detail.GetSubJsonTreeList("collectMember");

    int MaxNum => Detail.GetInt("maxNum");

    int Begun => Detail.GetInt("startTime");

    int Done => Detail.GetInt("endTime");

    bool IsOwnMarch => Detail.GetString("uid") == Lord.uidk;

    /// <summary>What the gatherers can carry, in units of this resource.</summary>
    float Capacity => Detail.GetInt("weight") / (float)GatherRules.Weight(Tables, resIconName);

    /// <summary>
    /// Units per second, limited by what the field holds: a capacity of 250 on a field of 200, over
    /// 100 seconds, gives 2. An end that isn't after the start gives 0, which also avoids dividing
    /// by zero.
    /// </summary>
    float Speed => Done > Begun ? Math.Min((int)Capacity, MaxNum) / (float)(Done - Begun) : 0;

    void ShowField()
    {
        var cell = Cell!;
        var left = Detail.GetInt("clearTime") - Now;
        var count = xWidget<XFloatIncrease>("ResNum");
        xLabel("Occupy").SetText(SetUnionName(cell.GetString("uN"), cell.GetString("gN"), false));
        xSubObject("ResShowInfo").GetWidget<Sprite>("ResIcon").SetSpriteName(resIconName);
        // A counter left running from an earlier fill would write over the fixed amount set below.
        count.StopIncrease();
        xLabel("ResNum").SetText(XUtil.ToFormatString(MaxNum, 1));
        xLabel("CollectSpeed").SetText(SpeedText(cell.GetInt("lv")));

        xSubObject("EndTime").SetActive(Field == ResType.MINE_SPAR && left >= 1);
        if (Field == ResType.MINE_SPAR && left >= 1)
            xWidget<XCountdown>("EndTime").StartCountdown(left, () => xSubObject("EndTime").SetActive(false), false);
        xSubObject("Container_remain_time").SetActive(Field == ResType.D && left >= 1);
        xLabel("remain_time_des").SetText(Localization.Get("remaining_time"));
        // This countdown closes the window at its end, while that of MINE_SPAR merely hides
        // itself.
        if (Field == ResType.D && left >= 1)
            xWidget<XCountdown>("remain_time").StartCountdown(left, CloseUI, false);

        ShowVillages();
        if (Now >= Done || Speed <= 0)
            return;
        // A start time ahead of Now counts as nothing gathered, not as a negative amount.
        var gathered = Speed * Math.Max(0, Now - Begun);
        count.isReduce = true;
        // Counts down from what is left now to what will be left at the end. With MaxNum 1000,
        // Capacity 250 and times from 100 to 200, Speed is 2.5; at 140 it runs from 900 to 750.
        count.StartIncrease(MaxNum - gathered, Speed, Math.Max(MaxNum - (int)Capacity, 0), CloseUI, 1);
        xWidget<XCollectResIncrease>("CurCollectNum").StopIncrease();
        xWidget<XFloatIncrease>("CurCollectNum").StartIncrease(gathered, Speed, Capacity, CloseUI, 1, is_celing_or_floor: false);
        xLabel("TotalWeight").SetText("/" + XUtil.ToFormatString((int)Capacity, 1));
    }

    /// <summary>What the player's gatherers bring home, or his soldiers would who are there now, and what the villages add.</summary>
    void ShowVillages()
    {
        var load = IsOwnMarch ? Capacity : Soldiers.MostLoad() / GatherRules.Weight(Tables, resIconName);
        // A field held by somebody else promises 0. Otherwise the smaller of load and field
        // counts, 300 against 200 giving 200; with no load at all the whole field is reckoned.
        var amount = !IsOwnMarch && Cell!.GetString("uid") != "" ? 0 : load > 0 ? (int)Math.Min(load, MaxNum) : MaxNum;
        var thanks = GatherRules.Thanks(Tables, resIconName, amount, City.castleLevel);
        xSubObject("Villages").SetActive(thanks > 0);
        xLabel("Villages").SetText(Localization.Get("field_villages", Amount.Text(amount), Amount.Text(thanks)));
    }

    string SpeedText(int level)
    {
        // The empty text also tells FitWindow that there is no speed to show.
        if (Field != ResType.MINE_SPAR)
            return IsOwnMarch && Speed > 0
                ? $"{Localization.Get("spd_collect")}: {XUtil.ToFormatString((int)(Speed * Span.Hour), 1)}/H" : "";
        var speed = (int)Speed;
        if (!IsOwnMarch)
        {
            speed = SparRow(level)?.GetInt("spd_collect") ?? 0;
            // Math.Round takes halves to the even number: a speed of 10 with 0.25 learned gains 2,
            // not 3, and gives 12. A level without a row stays at 0.
            speed += (int)Math.Round(speed * WorldController.LearnedInMines(MineSkill.Digging));
        }
        return $"{Localization.Get("spd_collect")}: {speed}/s";
    }

    void ShowMine()
    {
        var detail = Detail;
        var left = Detail.GetInt("clearTime") - Now;
        var rest = xWidget<XCollectResIncrease>("label_value");
        xWidget<Sprite>("flagIcon").SetSpriteName(detail.GetString("gImg"));
        var isActive = detail.GetEnum<TerritoryStatus>("isActivity") == TerritoryStatus.T_ACTIVITY;
        xLabel("label_state").SetText(isActive ? $"{Localization.Get("word_gatheredNum")}{detail.GetInt("memberNum")}"
            : Localization.Get("ask_36", Localization.Get("word_invalid")));
        xLabel("union_name").SetText(
            SetUnionName(detail.GetString("gname"), detail.GetString("gSName"), Cell!.GetString("info.buildId") != ""));
        xLabel("kingdom").SetText($"{Localization.Get("Maincity_290")}: {k}");

        // The two states are joined inside the pattern, so the time and the alliance must fit for
        // both.
        var isLeaving = left > 0 && MapRelations.IsOwn(detail.GetString("createGid"))
            && detail.GetEnum<FlagState>("status") is FlagState.FLAG_STATE_CAN_COLLECT or FlagState.FLAG_STATE_COLLECTING;
        xSubObject("des").SetActive(isLeaving);
        xSubObject("desCountDown").SetActive(isLeaving);
        if (isLeaving)
        {
            xLabel("des").SetTextKey("clanBuild_tips_3");
            xWidget<XCountdown>("desCountDown").before_string = Localization.Get("word_DisappearingTime");
            xWidget<XCountdown>("desCountDown").StartCountdown(left, CloseUI);
        }

        rest.StopIncrease();
        xLabel("label_value").SetText(hasChargeFull && Now >= Done ? Localization.Get("msg_charge_max") : XUtil.ToFormatString(MaxNum, 1));
        // With nobody gathering, or all of it taken and the end passed, the fixed figure stays.
        if (Gatherers.Count == 0 || hasChargeFull && Now >= Done)
            return;
        rest.isReduce = true;
        rest.StartIncrease(JsonTree.Create("curNum", MaxNum, "collectMember", Gatherers), null);
        if (Now >= Done)
            return;
        xWidget<XFloatIncrease>("CurCollectNum").StopIncrease();
        xLabel("TotalWeight").SetText("/" + XUtil.ToFormatString((int)Capacity, 1));
        // Wrapped as a list of one, the form in which this kind of counter takes its gatherers.
        // Its end closes the window, while the counter of the rest is given no callback.
        xWidget<XCollectResIncrease>("CurCollectNum").StartIncrease(JsonTree.Create("collectMember", new List<JsonTree>
        {
            JsonTree.Create("collectStartTime", Begun, "collectEndTime", Done, "collectNum", detail.GetInt("collectNum")),
        }), CloseUI);
    }
}
