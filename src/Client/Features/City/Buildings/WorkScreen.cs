using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>
/// Work on soldiers that takes time: what it costs and the buttons that begin it, or how far it is and what ends it sooner.
/// </summary>
/// <remarks>Its layout holds the parts "costs", "work_progress" and "work_buttons".</remarks>
public abstract class WorkScreen : XUI
{
    protected string m_build_idu = "";

    /// <summary>
    /// When the present work ends and how long it takes in all; none while there is none. Work that is done waits to be collected.
    /// </summary>
    protected abstract (int End, int Seconds)? Work { get; }

    /// <summary>A picture and a line that tell of it.</summary>
    protected abstract (string Icon, string Text) WorkNote { get; }

    /// <summary>The speed-up items made for it, and its name in their dialog.</summary>
    protected abstract (enItemType Items, string Effect) SpeedUps { get; }

    protected abstract ZemShopController.EUseDiamondTipFlag DiamondFlag { get; }

    /// <summary>Diamonds for the chosen work at once, or for the rest of the present one.</summary>
    protected int Price { get; private set; }

    /// <summary>The player has items that do the chosen work at once, so he needs no diamonds.</summary>
    protected virtual bool UsesItems => false;

    /// <summary>
    /// The player has items that do the rest of the present work at once. The shorter it becomes, the fewer items suffice.
    /// </summary>
    protected virtual bool ItemsEndWork => false;

    /// <summary>Seconds after which the price of the rest falls while it is shown.</summary>
    protected virtual int PriceSeconds => 10;

    protected int SecondsLeft => Math.Max(0, (Work?.End ?? 0) - Now);

    protected Costs Costs => xWidget<Costs>("ResInfo");

    /// <summary>Shows everything.</summary>
    protected abstract void Fill();

    /// <summary>The player wants to begin what he has chosen.</summary>
    protected abstract void Start(TrainSoldierType payment);

    /// <summary>Collects what is done (type 0), or finishes it first for diamonds (1).</summary>
    protected abstract void Collect(int type);

    protected abstract void UseItems(string item, int count);

    public override void OnStart()
    {
        RefreshOn("update_buff");
        xButton("TrainingBtn").SetListener(_ => Agree(TrainSoldierType.Normal));
        xButton("SpeedTrainingBtn").SetListener(_ => Agree(TrainSoldierType.UseDiamond));
        xButton("FinishBtn").SetListener(_ => Collect(0));
        xButton("DiamondTrainingBtn").SetListener(_ => Shop.UseDiamond(Price, () => Collect(1), DiamondFlag));
        xButton("ItemSpeedBtn").SetListener(_ =>
        {
            if (Work is { } work)
                Supplies.Open((int)SpeedUps.Items, work.End, work.Seconds, m_build_idu,
                    choice => UseItems(choice.GetString("itemId"), choice.GetInt("use_num")), null, SpeedUps.Effect);
        });
    }

    /// <summary>The player begins what he has chosen, for the goods that he is shown.</summary>
    protected void Agree(TrainSoldierType payment) => Agreement.To(Costs.Prices, () => Start(payment));

    /// <summary>Shows everything anew; an answer of the server may come when the screen is closed.</summary>
    protected override void Refresh()
    {
        if (IsActive())
            Fill();
    }

    /// <summary>Shows the present work, or what new work takes, when there is something to do.</summary>
    protected void ShowWork(bool canBegin)
    {
        var isWorking = Work is not null;
        Show(isWorking, "DownUpgradeInfo", "BatchBtns");
        Show(!isWorking && canBegin, "DownShowInfo", "BtnInfo");
        if (!isWorking)
            return;
        var left = SecondsLeft;
        Show(left == 0, "FinishBtn");
        Show(left > 0, "ItemSpeedBtn");
        ShowEnding();
        xWidget<Sprite>("BatchIcon").SetSpriteName(WorkNote.Icon);
        xLabel("TrainingDesc").SetText(WorkNote.Text);
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, Math.Max(1, Work!.Value.Seconds), false);
        var time = xWidget<XCountdown>("Time");
        time.StopCountDown();
        time.Label.SetText("");
        if (left > 0)
            time.StartCountdownTimer(left, XCountdown.GetModeBySeconds(left), PriceSeconds, () =>
            {
                ShowEnding();
                SetPrice("DiamondTrainingBtn", SecondsLeft, []);
                UIMgr.instance.OnEvent("UpgradeItemTipUI", "UpdateUI", Price);
            }, Refresh);
    }

    /// <summary>Shows what the chosen work takes.</summary>
    /// <param name="paysForGoods">Diamonds can also replace goods that the player lacks.</param>
    protected void ShowCosts(List<(string Id, long Amount)> costs, int seconds, bool paysForGoods)
    {
        Costs.Show(costs, () =>
        {
            if (IsActive())
                ShowCosts(costs, seconds, paysForGoods);
        });
        Show(!UsesItems, "SpeedTrainingBtn");
        Show(UsesItems, "UseItemTrainingBtn");
        xLabel("realTime").SetText(XCountdown.GetTimeString(seconds));
        var isChosen = seconds > 0 || costs.Exists(static cost => cost.Amount > 0);
        var hasAll = costs.TrueForAll(static cost => Cost.Owned(cost.Id) >= cost.Amount);
        gameObject.FindDeep("TrainingBtn").SetPossible(isChosen && hasAll);
        gameObject.FindDeep("UseItemTrainingBtn").SetPossible(isChosen && hasAll);
        gameObject.FindDeep("SpeedTrainingBtn").SetPossible(isChosen && (hasAll || paysForGoods));
        SetPrice("SpeedTrainingBtn", seconds,
            paysForGoods ? costs.Select(static cost => (cost.Id, cost.Amount - Lord.GetRes(cost.Id))) : []);
    }

    /// <summary>What ends the present work at once.</summary>
    void ShowEnding()
    {
        Show(SecondsLeft > 0 && ItemsEndWork, "UseItemTraining2Btn");
        Show(SecondsLeft > 0 && !ItemsEndWork, "DiamondTrainingBtn");
    }

    protected void Show(bool shown, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            xSubObject(name).SetActive(shown);
    }

    void SetPrice(string button, int seconds, IEnumerable<(string Id, long Amount)> missing)
    {
        Price = (int)DiamondPrices.AtOnce(Tables, seconds, missing);
        xWidget<PriceTag>(button).ShowIfAny(Price);
    }
}
