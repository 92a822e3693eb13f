/*
 * Runs the screen where wounded soldiers are picked and healed, for goods and time or at once for
 * diamonds. OnShow settles the hospital and forgets the last proposal; Fill rebuilds the view and
 * leaves in selectJson the number chosen for each soldier id. Costs, seconds and the request to
 * the server are taken from selectJson, so a changed row writes there first. By m_proposed, Fill
 * tells a proposal it may replace from the player's own choice. Hospital stores the server's
 * answer in the player's data before it calls back, so a Refresh in the callback shows the new
 * state.
 */
using TrainSoldierType = Crownmere.ZemCityController.TrainSoldierType;

namespace Crownmere;

/// <summary>Heals wounded soldiers: the player chooses how many of each kind.</summary>
public sealed class UIHospitalCureSoldier : WorkScreen
{
    /// <summary>
    /// TakesTime and AtOnce go to the server as the type of the cure, so they must agree with what
    /// TreatHurtSoldier expects.
    /// </summary>
    const int TakesTime = 0, AtOnce = 1, LeastHeight = 180;

    /// <summary>How many of each kind are chosen.</summary>
    readonly JsonTree selectJson = new();

    /// <summary>The choice that the hospital has proposed on this visit. When the rows show another, it is the player's.</summary>
    string? m_proposed;

    /// <summary>What a war leaves of the price of healing.</summary>
    float resRate = 1;

    public UIHospitalCureSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// A cure that is done but not collected still counts as work: curetime stays above zero until
    /// TreatSoldierFinish clears it. An unknown building gives null, like an idle one.
    /// </summary>
    protected override (int, int)? Work =>
        City.GetBuildByIdu(m_build_idu)?.GetInt("curetime") is > 0 and var end ? (end, City.GetTotalTreatTime()) : null;

    protected override (string, string) WorkNote => ("build_fx_hp", Localization.Get("hospital_treatmenting"));

    protected override (enItemType, string) SpeedUps => (enItemType.HOSPITAL_SPEED_UP, "");

    protected override ZemShopController.EUseDiamondTipFlag DiamondFlag => ZemShopController.EUseDiamondTipFlag.HOSPITAL_CURE_SOLDIER;

    protected override int PriceSeconds => 2;

    static IEnumerable<JsonTree> Wounded =>
        Soldiers.GetSoldierListSort().Where(static soldiers => soldiers.GetInt("hurt") > 0);

    List<SoldierChoice> Rows => [.. xWidget<XList>("list").Select(static row => row.GetComponent<SoldierChoice>()!)];

    /// <summary>Opens a hospital once the server has told how many are wounded.</summary>
    public static void Show(string build_idu) => City.GetUserSoldider(new(null, _ =>
        UIMgr.instance.ShowUI("HospitalCureSoldierUI", JsonTree.Create("build_idu", build_idu))));

    public override void OnStart()
    {
        base.OnStart();
        // Allies may shorten the cure.
        RefreshOn("soldier_list", "maincity.building_list");
        xWidget<Toggle>("dismissToggle").OnChange.Add(toggle =>
        {
            // The box also reports when it only shows what is chosen.
            if (toggle.Value != Rows.TrueForAll(static row => row.Chosen == row.All))
                Rows.ForEach(row => row.Choose(toggle.Value ? int.MaxValue : 0));
        });
    }

    public override void OnShow(XEvent e)
    {
        // Soldiers lie in one hospital at a time.
        m_build_idu = City.SelectHospital()?.GetKeysArray()[0] ?? e.ps.GetString("build_idu");
        xLabel("title").SetTextKey("build_name_" + EnumBuildName.Hospital);
        m_proposed = null;
        Refresh();
        // This looks at the button after Refresh, as an arrow is wanted only where the button is
        // active. The waiting task is dropped either way, so it can't point here on a later visit.
        if (TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.CURE_SOLDIER }
            && gameObject.FindDeep("TrainingBtn") is { Active: true } button)
            ArrowManager.ShowArrowAtObj(button);
        TaskManager.instance.waitTask = null;
        GuideActionManager.ForceAddClickRect("TreatBtn", gameObject.GetElement("TrainingBtn"));
        GuideActionManager.AddClickRect("Close", gameObject.GetElement("Close"));
        GuideManager.Tell("EnterView", nameof(UIHospitalCureSoldier));
    }

    /// <summary>Counts the wounded anew. Others call this by its name.</summary>
    public void UpdateList() => Refresh();

    protected override void Fill()
    {
        var (wounded, isHealing) = (Wounded.ToList(), Work is not null);
        // This sets resRate, which GoodsFor needs for the proposal below and for the costs at the
        // end.
        UpdateResHint();
        // Compares texts before selectJson is cleared. If {a: 5} was proposed and the player made
        // it 3, the texts differ and the 3 is kept; if it is still 5, a new proposal may follow
        // the goods now owned.
        var isProposed = m_proposed is null || m_proposed == $"{selectJson}";
        var some = isProposed ? Propose(wounded) : SoldierChoice.ChosenInPart(Rows);
        // The box chooses everybody or nobody, so it comes before the rows.
        xWidget<Toggle>("dismissToggle").Value = some is null;
        // Comes after the box, whose listener can change the old rows and so write into
        // selectJson. Clearing also drops kinds that have no wounded left; ShowRow then enters the
        // present ones.
        selectJson.Clear();
        Show(wounded.Count == 0, "Tip");
        Show(!isHealing && wounded.Count > 0, "dismissToggle");
        xWidget<XList>("list").Fill(wounded, (row, soldiers) => ShowRow(row, soldiers, some, isHealing));
        // Must follow the rows, which fill selectJson. During a cure it holds the numbers under
        // treatment, which are no choice, so null makes the first Fill after the cure propose
        // afresh.
        m_proposed = isHealing ? null : isProposed ? $"{selectJson}" : m_proposed;
        Show(wounded.Count > 0, "line");
        foreach (var part in (ReadOnlySpan<string>)["page", "MidInfo"])
            xSubObject(part).ShowFoot(wounded.Count > 0);
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
        xLabel("totalInjury")
            .SetText(Localization.Get("hospital_totalInjury")
                + XUtil.OutOf(wounded.Sum(static soldiers => soldiers.GetInt("hurt")), City.UpdateTotalRepairNum()));
        ShowWork(wounded.Count > 0);
        UpdateConsume();
    }

    /// <summary>
    /// The best, as far as the goods suffice. Null for everybody: so he also sees what it takes when they suffice for nobody.
    /// </summary>
    JsonTree? Propose(List<JsonTree> wounded)
    {
        var all = wounded.ConvertAll(static soldiers => (Id: soldiers.GetString("soldier_id"), Count: soldiers.GetInt64("hurt")));
        var some = SoldierChoice.Within(all, chosen => GoodsFor(chosen).TrueForAll(static good => Cost.Owned(good.Id) >= good.Amount));
        // With 10 wounded of one kind, 4 affordable gives a tree with 4, while 10 or 0 gives null,
        // which ShowRow reads as everybody. The pattern 0L matches a long only, so a zero stored
        // as an int would not count as nobody.
        return all.TrueForAll(kind => some.GetInt64(kind.Id) == kind.Count) || some.Values.All(static count => count is 0L) ? null : some;
    }

    protected override void Start(TrainSoldierType payment)
    {
        // The answer concerns these, whatever the player chooses meanwhile.
        var chosen = selectJson.Clone();
        // Kinds with nobody chosen stay in the tree with 0, so it isn't enough to ask whether it
        // is empty.
        if (chosen.GetKeysArray().All(id => chosen.GetInt(id) == 0))
            UIMgr.instance.ShowMessage("hospital_selectWounded");
        else if (payment == TrainSoldierType.UseDiamond)
            Shop.UseDiamond(Price, () => Hospital.TreatHurtSoldier(AtOnce, m_build_idu, chosen, _ => Welcome()), DiamondFlag);
        else if (Costs.IsEnoughOrOffer())
            Hospital.TreatHurtSoldier(TakesTime, m_build_idu, chosen, _ =>
            {
                // TreatHurtSoldier has already stored the end time and the numbers under
                // treatment, so Work is no longer null here.
                Refresh();
                UIMgr.instance.ShowMessage("hospital_treatmenting");
                UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList");
            });
    }

    protected override void Collect(int type) => Hospital.TreatSoldierFinish(type, m_build_idu, new(this, reply =>
    {
        // An "error" comes when the server says that the cure needs longer; its new end is stored
        // by then. On other failures TreatSoldierFinish doesn't call back, and the screen stays as
        // it is.
        if (reply.ContainsKey("error"))
            CloseUI();
        else
            Welcome();
    }));

    protected override void UseItems(string item, int count) =>
        Hospital.AccelTreatSoldier(item, count, m_build_idu, (int)enItemType.HOSPITAL_SPEED_UP, new(this, WhileOpen(_ => Refresh())));

    void Welcome()
    {
        UIMgr.instance.ShowMessage("hospital_treatmentC");
        Refresh();
    }

    void ShowRow(GameObject row, JsonTree soldiers, JsonTree? some, bool isHealing)
    {
        var id = soldiers.GetString("soldier_id");
        var hurt = soldiers.GetInt("hurt");
        var choice = row.GetComponent<SoldierChoice>()!;
        // A kept choice can't exceed those still wounded: 8 chosen with 5 left becomes 5. A kind
        // missing from the choice counts as 0.
        selectJson[id] = isHealing ? soldiers.GetInt("cnum") : some is null ? hurt : Math.Min(hurt, some.GetInt(id));
        choice.Show(id, hurt, selectJson.GetInt(id), () =>
        {
            // Updates just the entry and the costs, and leaves m_proposed alone, so that the next
            // Fill sees the difference.
            selectJson[id] = choice.Chosen;
            UpdateConsume();
        }, () => UIDeleteSoldier.Show(id, hurt, null), isHealing);
    }

    /// <summary>Tells how much less healing costs, and for how long.</summary>
    void UpdateResHint()
    {
        resRate = WarRules.CureRate(Tables, Player.__GetJsonTree(), Now, GlobalManager.is_lord_in_empire_map, out var end);
        Show(resRate < 1, "HintInfo");
        if (resRate >= 1)
            return;
        var hint = xWidget<XCountdown>("HintInfo");
        hint.before_string = Localization.Get("heldenNeed", XUtil.ToDiscount(resRate)) + " ";
        hint.StartCountdown((int)(end - Now), XCountdown.MODE.D_H_M_S, Refresh, false);
    }

    void UpdateConsume()
    {
        // During a cure selectJson holds the soldiers under treatment, who must not be priced
        // again. It is empty when nobody is wounded.
        if (Work is not null || selectJson.IsEmpty())
            return;
        var seconds = Healing.Seconds(Tables, selectJson, ZemCityController.HealingHaste);
        ShowCosts(GoodsFor(selectJson), (int)seconds, paysForGoods: true);
    }

    List<(string Id, long Amount)> GoodsFor(JsonTree patients)
    {
        // Propose tests its choices with this same price, so what it finds affordable agrees with
        // the costs shown.
        var goods = Healing.Price(Tables, patients, resRate, Buffs.GetTotalBuffValue(BuffKeys.CUER_CR));
        return goods.GetKeys().ConvertAll(id => (id, goods.GetInt64(id)));
    }
}
