using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>A barracks at work: the player chooses how many soldiers to train or to promote, and how to pay.</summary>
public abstract class SoldierWorkScreen : WorkScreen
{
    const string Speaking = "arms_name_";

    /// <summary>What one soldier costs, in fractions.</summary>
    protected JsonTree needRes = new();

    protected int maxNum;

    bool m_isHeld;

    protected int curNum => Amount.curNum;

    /// <summary>The soldiers in work; they stay until they are collected.</summary>
    protected abstract JsonTree? Batch { get; }

    /// <summary>The text key of what happens to them, and the number of that in requests.</summary>
    protected abstract (string Text, int Number) Kind { get; }

    protected override (int, int)? Work => Batch is { } batch ? (batch.GetInt("time"), batch.GetInt("total_time")) : null;

    protected override (string, string) WorkNote => ("Mini" + Batch!.GetString("soldier_id"), $"{Localization.Get(Kind.Text)}: "
        + $"{Localization.Get(Speaking + Batch.GetString("soldier_id"))} x{XUtil.ToFormatString(Batch.GetInt("num"), 1)}");

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <summary>Seconds for a number of soldiers, with all bonuses.</summary>
    protected abstract int SecondsFor(int count);

    protected abstract void Begin(TrainSoldierType payment);

    public override void OnStart()
    {
        base.OnStart();
        xButton("UseItemTrainingBtn").SetListener(_ => Start(TrainSoldierType.UseTrainItem));
        xButton("UseItemTraining2Btn").SetListener(_ => City.CheckShowUseTrainSpeedUpItemTip(SecondsLeft,
            new(this, _ => City.AccelUseSpeedItems(Kind.Number, 3, 2, m_build_idu, _ => Refresh()))));
        RepeatWhileHeld("SpeedTrainingBtn", TrainSoldierType.UseDiamond);
        RepeatWhileHeld("UseItemTrainingBtn", TrainSoldierType.UseTrainItem);
    }

    /// <summary>Shows the batch, or what a new one takes; neither for soldiers who can't be had yet.</summary>
    protected void ShowSoldiers(bool canBegin)
    {
        ShowWork(canBegin);
        if (Batch is not null)
        {
            var useItems = SecondsLeft > 0 && City.IsShowUseTrainSpeedUpItemBtn() && ItemsCover(SecondsLeft);
            Show(useItems, "UseItemTraining2Btn");
            Show(SecondsLeft > 0 && !useItems, "DiamondTrainingBtn");
        }
        else if (canBegin)
        {
            var chosen = m_isHeld ? curNum : City.GetNumBySelfRes(needRes, maxNum);
            Amount.SetNum(maxNum, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowCosts);
            Amount.SetNum(chosen);
        }
    }

    protected override void Start(TrainSoldierType payment)
    {
        if (curNum < 1)
            UIMgr.instance.ShowMessage("Maincity_136");
        else if (payment == TrainSoldierType.Normal)
        {
            if (Costs.IsEnoughOrOffer())
                Begin(payment);
        }
        else if (!City.CheckTrainSoldierResEnough(needRes, curNum))
        {
            m_isHeld = false;
            UIMgr.instance.ShowMessage("lack_res_camp");
        }
        else if (payment == TrainSoldierType.UseDiamond)
            Shop.UseDiamond(Price, () => Begin(payment), DiamondFlag);
        else
            City.CheckShowUseTrainSpeedUpItemTip(SecondsFor(curNum), new(this, _ => Begin(payment)));
    }

    protected void SetAmount(int count) => Amount.SetNum(count);

    /// <summary>Says how many soldiers have come.</summary>
    protected static void Welcome(string text, int count) => UIMgr.instance.ShowMessage($"{Localization.Get(text)} +{count}", true);

    void ShowCosts()
    {
        List<(string, long)> costs = [.. needRes.GetKeysArray().Select(id => (id, (long)MathF.Round(needRes.GetFloat(id) * curNum)))];
        ShowCosts(costs, SecondsFor(curNum), paysForGoods: false);
        var useItems = City.IsShowUseTrainSpeedUpItemBtn(needRes, curNum) && ItemsCover(SecondsFor(curNum));
        Show(useItems, "UseItemTrainingBtn");
        Show(!useItems, "SpeedTrainingBtn");
    }

    /// <summary>The buttons for items promise that the soldiers come at once.</summary>
    static bool ItemsCover(int seconds) => Supplies.SpeedUpsCover(enItemType.TRAIN_SPEED_UP, seconds);

    /// <summary>Who holds the button trains a batch each second, unless a question stands between.</summary>
    void RepeatWhileHeld(string name, TrainSoldierType payment)
    {
        var button = xSubObject(name);
        var hold = button.AddComponent<XHoldOnEx>();
        button.SetPressListener((_, isDown) =>
        {
            m_isHeld = isDown && (payment != TrainSoldierType.UseDiamond || ZemShopController.IsMuted(DiamondFlag));
            hold.SetHoldOnListener(m_isHeld, 1, 1, new(this, _ => Start(payment)), null);
        });
    }
}
