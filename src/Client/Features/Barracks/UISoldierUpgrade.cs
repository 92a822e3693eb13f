/*
 * Promotes soldiers who stand in the city into a better kind, with a barracks doing the work. Show
 * packs both soldier ids and the barracks into the event, OnShow unpacks them, and Fill derives
 * from them the price, the largest amount and the labels. Start checks the amount and the way of
 * payment, and Begin sends the request; its reply either shows the promotion as done or finds a
 * running Batch and draws the screen anew. Collect and UseItems act on such a batch.
 */
using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>Turns soldiers into better ones of their kind. The player pays what the better ones cost more.</summary>
public sealed class UISoldierUpgrade : SoldierWorkScreen
{
    const int PromotionWork = 6;

    string notUpgradeSoldierId = "", upgradeSoldierId = "";
    SelectSoldierView? soldierView;

    public UISoldierUpgrade() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected override JsonTree? Batch => City.IsSoldierUpgrading(m_build_idu, out var batch, true) ? batch : null;

    protected override (string, int) Kind => ("soldier_upgrading", PromotionWork);

    protected override (enItemType, string) SpeedUps => (enItemType.TRAIN_SPEED_UP, "soldierUpgrade");

    protected override ZemShopController.EUseDiamondTipFlag DiamondFlag => ZemShopController.EUseDiamondTipFlag.SOLDIER_UPGRADE;

    protected override bool DiamondsReplaceGoods => true;

    public static void Show(string soldierId, string upgradeSoldierId, string build_idu) => UIMgr.instance.ShowUI("SoldierUpgradeUI",
        JsonTree.Create("soldierId", soldierId, "upgradeSoldierId", upgradeSoldierId, "build_idu", build_idu));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The barracks must be known before the title and UpdateUI, since the building and Batch
        // are looked up by m_build_idu.
        m_build_idu = e.ps.GetString("build_idu");
        (notUpgradeSoldierId, upgradeSoldierId) = (e.ps.GetString("soldierId"), e.ps.GetString("upgradeSoldierId"));
        xLabel("title").SetTextKey("build_name_" + City.GetBuildByIdu(m_build_idu)!.GetString("build_id"));
        UpdateUI();
    }

    public override void OnClose(XEvent e)
    {
        // The barracks' own screen can't show a promotion.
        if (Batch is not null)
            UIMgr.instance.CloseUI("TrainingSoldierUI");
        else
            UIMgr.instance.OnEvent("TrainingSoldierUI", "RefreshSelectSoldier");
    }

    /// <summary>Shows everything anew. Others call this by its name.</summary>
    public void UpdateUI() => Refresh();

    protected override void Fill()
    {
        needRes = TrainingRules.RisePrice(
            Tables, notUpgradeSoldierId, upgradeSoldierId, ZemCityController.SavedOn(upgradeSoldierId));
        var barracks = City.GetBuildByIdu(m_build_idu)!;
        var row = ZemCityController.GetBuildingCfg(barracks.GetString("build_id"), barracks.GetInt("build_lv"))!;
        // Two limits meet here and the smaller wins: the soldiers of the old kind in the city, and
        // what the building's row allows with the buff. With 300 soldiers and a limit of 200,
        // maxNum is 200.
        maxNum = Math.Min(City.GetUpgradeSoliderCount(notUpgradeSoldierId),
            TrainingRules.Most(row, Buffs.GetTotalBuffValue(BuffKeys.TRAIN_SCALING)));

        (soldierView ??= new(xSubObject("SoldierInfo"))).UpdateView(upgradeSoldierId);
        ShowHead("NotUpgradeSoldier", notUpgradeSoldierId);
        ShowHead("UpgradeSoldier", upgradeSoldierId);
        xLabel("NotUpgradeSoldierNum").SetText(SelectSoldierView.Count(notUpgradeSoldierId));
        ShowSoldiers(upgradeSoldierId, true);
    }

    protected override int SecondsFor(int count) =>
        TrainingRules.RiseSeconds(Tables, notUpgradeSoldierId, upgradeSoldierId, count, ZemCityController.TrainingHaste);

    protected override void Start(TrainSoldierType payment)
    {
        if (curNum < 1)
        {
            UIMgr.instance.ShowMessage("Maincity_136");
            return;
        }
        // Diamonds stand in for goods too, so this way leaves before the check of goods below, and
        // Begin runs only from the shop's callback.
        if (payment == TrainSoldierType.UseDiamond)
        {
            Shop.UseDiamond(Price, () => Begin(payment), DiamondFlag);
            return;
        }
        // What the player sees may be old; the server decides.
        Costs.IsEnoughOrOffer();
        if (payment == TrainSoldierType.Normal)
            Begin(payment);
        else if (CanHurry(SecondsFor(curNum)))
            City.CheckShowUseTrainSpeedUpItemTip(SecondsFor(curNum), new(this, _ => Begin(payment)));
        else
            UIMgr.instance.ShowMessage("lack_acc_camp");
    }

    protected override void Begin(TrainSoldierType payment)
    {
        // The amount is fixed before the request goes out, because curNum can change until the
        // reply comes and the message must name the number that was sent.
        var count = curNum;
        City.UpgradeSoldier((int)payment, notUpgradeSoldierId, upgradeSoldierId, count, m_build_idu, _ =>
        {
            // Too few items only shorten the work.
            if (Batch is null)
            {
                // No batch after the reply means nothing is left to wait for, so the soldiers
                // count as promoted at once.
                ShowPromoted(count);
                return;
            }
            UIMgr.instance.ShowMessage("msg_soldier_upgrading", true);
            UpdateUI();
        });
    }

    /// <summary>
    /// The number comes from the reply and not from curNum, which says nothing about a batch begun
    /// earlier.
    /// </summary>
    protected override void Collect(int type) => City.FinishSoldierUp(m_build_idu, type, reply => ShowPromoted(reply.GetInt("num")));

    protected override void UseItems(string item, int count) =>
        City.AccelUpgradeSoldier(item, count, m_build_idu, (int)enItemType.TRAIN_SPEED_UP, new(this, WhileOpen(_ => Refresh())));

    void ShowPromoted(int count)
    {
        Welcome("msg_soldier_upgraded", count);
        // With no soldiers of the old kind left maxNum would be 0, so the screen closes; otherwise
        // it is drawn anew with what remains.
        if (City.GetUpgradeSoliderCount(notUpgradeSoldierId) < 1)
            CloseUI();
        else
            UpdateUI();
    }

    void ShowHead(string cell, string soldier)
    {
        var head = xSubObject(cell);
        head.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + soldier);
        head.GetWidget<Label>("name").SetText(ZemCityController.ToRomanNum(ConfigManager.GetConfig("soldier", soldier)!.GetInt("grade")));
    }
}
