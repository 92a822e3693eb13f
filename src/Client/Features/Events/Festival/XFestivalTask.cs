namespace Crownmere;

/// <summary>Where treats are found during the festival, and how many were found today.</summary>
public sealed class XFestivalTask() : FestivalPanel("FestivalTask")
{
    static readonly Dictionary<int, TASK_SUB_TYPE> s_ways = new()
    {
        [2] = TASK_SUB_TYPE.TRAINING_SOLIDER, [3] = TASK_SUB_TYPE.RESOURCE_MINING, [4] = TASK_SUB_TYPE.Type_Monster,
    };

    public override void OnStart()
    {
        base.OnStart();
        Player.SetPropertyChangeEventListener(FestivalActivityController.View + ".festival_task", this, _ => ShowFound());
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        xWidget<XZemViewBox>("ItemVb").SetItem(FestivalActivityController.Treat, 0);
        ShowFound();
        xWidget<XList>("TreasureHuntList").Fill(ConfigManager.GetTable("festival_task").Values.OfType<JsonTree>(),
            (cell, way) =>
        {
            cell.GetWidget<Label>("taskDesc").SetTextKey(way.GetString("task_key"));
            cell.GetWidget<Label>("taskProgress").SetText(Localization.Get(way.GetString("task_desc"), way.GetInt("num")));
            cell.GetWidget<Sprite>("vb").SetSpriteName(way.GetString("task_pic"));
            cell.GetWidget<Button>("TakeBtn").SetListener(_ => JumpLuckyBasket(way.GetInt("type")));
        });
    }

    void ShowFound() => xLabel("LblItemNum").SetText(Localization.Get("wold_Easter_li6",
        FestivalActivityController.Data("festival_task").GetInt("max_egg"), FestivalActivityController.Data("times").GetInt("count_egg")));

    void JumpLuckyBasket(int type)
    {
        Leave();
        if (s_ways.TryGetValue(type, out var way))
            TaskManager.instance.JumpDailyTask(way);
        else if (Features.CheckFeatureIsUnlock("DIAMOND"))
            UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.Shop);
        else
            Features.ShowUnlockTip("DIAMOND", false);
    }
}
