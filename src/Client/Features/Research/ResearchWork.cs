namespace Crownmere;

/// <summary>The ways to end the institute's research before its time; all its screens and the main screen's row offer them.</summary>
static class ResearchWork
{
    public const string Done = "msg_code_431";

    /// <summary>Text of a level's effect, with its bonus as a percentage, or as it is where it counts things.</summary>
    public static string EffectText(JsonTree? level)
    {
        if (level is null)
            return Localization.Get("word_notHaveing");
        var tip = level.GetString("tips_key");
        if (level.GetSubJsonTree("buff_effect") is not { } bonus)
            return Localization.Get(tip);
        var effect = JsonTreeEx.GetId(bonus) ?? "";
        var value = bonus.GetFloat(effect);
        var counts = ConfigManager.GetConfig("tolvar_buff_type", $"{level.GetString("target_f")}_{effect}")?.GetInt("percentage") == 0;
        return Localization.Get(tip, counts ? XUtil.ToFormatString((long)value, 1) : XUtil.ToPercent(value));
    }

    /// <summary>Ends a research, or buys a level outright, with items of the bag; the player agrees to them first.</summary>
    /// <param name="seconds">What the items must cover.</param>
    public static void FinishWithItems(Component screen, int seconds, int type, string id, string idu, Action then)
    {
        var actor = GlobalManager.main_actor;
        var city = actor.GetZemCityController();
        var level = city.LevelToFinish(id);
        UIUseTrainSpeedUpItem.Confirm("UPGRADE_TECH_USE_SPEED_ITEM_" + actor.GetMainActorController().uidk,
            city.CheckBuildingItems(seconds, enItemType.RESEARCHER_SPEED_UP), "firstUseTechItem",
            new(screen, _ => city.ImmediatelyStudyTech(type, id, idu, 2, _ => Announce(then), level)));
    }

    /// <summary>Says that the research is finished, and goes on.</summary>
    public static void Announce(Action then)
    {
        UIMgr.instance.ShowMessage(Done);
        then();
    }

    /// <summary>Offers speed-up items for the running research. What brings it within the free time ends it.</summary>
    /// <param name="finished">Runs after such an end.</param>
    /// <param name="shortened">Runs when the research goes on, or is over by the items alone.</param>
    public static void SpeedUp(Component screen, string idu, Action? finished = null, Action? shortened = null)
    {
        const int kind = (int)enItemType.RESEARCHER_SPEED_UP;
        if (City.GetBuildByIdu(idu) is not { } institute)
            return;
        var id = institute.GetString("tech_id");
        var data = ZemCityController.FindInstituteTechData(id);
        Supplies.Open(kind, institute.GetInt("end_time"), WorkTime.OfResearch(institute).Total, idu,
            choice => City.AccelTechnology(choice.GetString("itemId"), choice.GetInt("use_num"), idu, kind, new(screen, reply =>
            {
                var left = Math.Max(reply.GetInt("end_time"), reply.GetInt("extra.endTime")) - Now;
                if (left > 0 && left < Lord.vip_free_time)
                    Finish();
                else
                    shortened?.Invoke();
            })), Finish);

        void Finish() => City.FreeStudyTech(data.GetInt("tech_type"), id, idu, _ => finished?.Invoke());
    }
}
