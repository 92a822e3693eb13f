using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>A barracks at work: the player chooses how many soldiers to train or to promote, and how to pay.</summary>
public abstract class SoldierWorkScreen : WorkScreen
{
    const string Speaking = "arms_name_";

    /// <summary>What one soldier costs, in fractions.</summary>
    protected JsonTree needRes = new();

    protected int maxNum;

    /// <summary>The player holds a button that repeats his order; what he has chosen stays.</summary>
    protected bool m_isHeld;

    /// <summary>How many were proposed last, and of whom. Where the player has chosen otherwise since, that stays.</summary>
    (string Soldier, int Count) m_proposed;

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

    /// <summary>Whether diamonds can also replace goods that the player lacks.</summary>
    protected virtual bool DiamondsReplaceGoods => false;

    protected override bool UsesItems => City.IsShowUseTrainSpeedUpItemBtn(needRes, curNum) && CanHurry(SecondsFor(curNum));

    protected override bool ItemsEndWork => City.IsShowUseTrainSpeedUpItemBtn() && CanHurry(SecondsLeft);

    /// <summary>Whether the player's hourglasses do work at once. Too few of them can only speed it up while it goes on.</summary>
    protected static bool CanHurry(int seconds) => Supplies.SpeedUpsCover(enItemType.TRAIN_SPEED_UP, seconds);

    protected abstract void Begin(TrainSoldierType payment);

    public override void OnStart()
    {
        base.OnStart();
        // Armies come home and march away, and goods and hourglasses come too.
        RefreshOn("soldier_list", "user_info.score", "bagView.item_list");
        xButton("UseItemTrainingBtn").SetListener(_ => Agree(TrainSoldierType.UseTrainItem));
        xButton("UseItemTraining2Btn").SetListener(_ =>
        {
            if (CanHurry(SecondsLeft))
                City.CheckShowUseTrainSpeedUpItemTip(SecondsLeft,
                    new(this, _ => City.AccelUseSpeedItems(Kind.Number, 3, 2, m_build_idu, WhileOpen(_ => Refresh()))));
            else
                UIMgr.instance.ShowMessage("lack_acc_camp");
        });
    }

    public override void OnShow(XEvent e) => m_proposed = default;

    /// <summary>Shows the batch, or what a new one takes; neither for soldiers who can't be had yet.</summary>
    protected void ShowSoldiers(string soldier, bool canBegin)
    {
        ShowWork(canBegin);
        if (Batch is null && canBegin)
        {
            var isChosen = m_isHeld || m_proposed.Soldier == soldier && m_proposed.Count != curNum;
            var count = isChosen ? curNum : City.GetNumBySelfRes(needRes, maxNum);
            Amount.SetNum(maxNum, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowCosts);
            Amount.SetNum(count);
            if (!isChosen)
                m_proposed = (soldier, curNum);
        }
    }

    protected void SetAmount(int count) => Amount.SetNum(count);

    /// <summary>Says how many soldiers have come.</summary>
    protected static void Welcome(string text, int count) => UIMgr.instance.ShowMessage($"{Localization.Get(text)} +{count:N0}", true);

    void ShowCosts() => ShowCosts([.. needRes.GetKeysArray().Select(id => (id, WholePrice.Of(needRes, id, curNum)))],
        SecondsFor(curNum), DiamondsReplaceGoods);
}
