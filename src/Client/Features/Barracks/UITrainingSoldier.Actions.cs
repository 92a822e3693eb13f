using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <remarks>Begins a training and ends it.</remarks>
public sealed partial class UITrainingSoldier
{
    /// <summary>Seconds between two batches while the player holds a button.</summary>
    const int PER_TIMES = 1;

    /// <summary>A training with items is on its way to the server; the next one waits for the answer.</summary>
    bool is_queue_in_train;

    protected override void Start(TrainSoldierType payment)
    {
        if (curNum < 1)
            Stop("Maincity_136");
        else if (payment == TrainSoldierType.Normal)
        {
            // What the player sees may be old; the server decides.
            Costs.IsEnoughOrOffer();
            Begin(payment);
        }
        else if (!City.CheckTrainSoldierResEnough(needRes, curNum))
            Stop("lack_res_camp");
        else if (payment == TrainSoldierType.UseDiamond)
            Shop.UseDiamond(Price, () => Begin(payment), DiamondFlag);
        else if (!CanHurry(SecondsFor(curNum)))
            Stop("lack_acc_camp");
        else if (!is_queue_in_train)
            City.CheckShowUseTrainSpeedUpItemTip(SecondsFor(curNum), new(this, _ => Begin(payment)));
    }

    protected override void Begin(TrainSoldierType payment)
    {
        var soldier = m_selectSoldier;
        var count = curNum;
        var isAtOnce = payment != TrainSoldierType.Normal;
        isUseDiamond = isAtOnce;
        if (isAtOnce)
            UpdateBtnEff();
        is_queue_in_train = payment == TrainSoldierType.UseTrainItem;
        City.TrainSoldierBuilding(soldier, m_build_idu, count, isAtOnce ? 0 : count * Soldier.GetInt("train_time"), payment, _ =>
        {
            is_queue_in_train = false;
            Refresh();
            // Too few items only shorten the training.
            if (Batch is not null)
            {
                UIMgr.instance.ShowMessage("msg_code_410");
                CloseUI();
                return;
            }
            Welcome("queue_complete_4", count);
            AddSoldierFlowTip(soldier, count);
            if (IsWanted && !m_isHeld)
                ArrowManager.ShowArrowAtObj(gameObject.FindDeep("Close"));
        });
    }

    protected internal override void OnRefused()
    {
        Rest();
        base.OnRefused();
    }

    protected override void Collect(int type) => City.TrainSoldierBuildingEnd(type, m_build_idu, reply =>
    {
        if (reply.ContainsKey("error"))
        {
            CloseUI();
            return;
        }
        UIMgr.instance.ShowMessage("queue_complete_4");
        Refresh();
    });

    protected override void UseItems(string item, int count) =>
        City.AccelTrainSoldier(item, count, m_build_idu, (int)enItemType.TRAIN_SPEED_UP, new(this, WhileOpen(_ => Refresh())));

    void Stop(string why)
    {
        Rest();
        UIMgr.instance.ShowMessage(why);
    }

    /// <summary>A refusal ends the row, and the next tap begins anew.</summary>
    void Rest() => (m_isHeld, is_queue_in_train) = (false, false);

    /// <summary>Who holds the button trains a batch each second, unless a question stands between.</summary>
    void RepeatWhileHeld(string name, TrainSoldierType payment)
    {
        var button = xSubObject(name);
        var hold = button.AddComponent<XHoldOnEx>();
        button.SetPressListener((_, isDown) =>
        {
            m_isHeld = isDown && (payment == TrainSoldierType.UseDiamond ? ZemShopController.IsMuted(DiamondFlag)
                : City.CheckTrainSoldierResEnough(needRes, curNum));
            hold.SetHoldOnListener(m_isHeld, PER_TIMES, PER_TIMES, new(this, _ =>
            {
                if (m_isHeld)
                    Agree(payment);
            }), null);
        });
    }
}
