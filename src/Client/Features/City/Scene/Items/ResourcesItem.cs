using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>A place outside the inner city: a field or a mine with its workers, a hospital or a marching tent.</summary>
public sealed class ResourcesItem : HarvestItem
{
    /// <summary>What the producing kinds bring, and the pictures of their workers.</summary>
    static readonly Dictionary<string, (string Good, string Worker)> s_producers = new()
    {
        [EnumBuildName.Wood_plant] = ("W", "wood_worker_"), [EnumBuildName.Stone_plant] = ("S", "stone_worker_"),
        [EnumBuildName.Iron_plant] = ("I", "iron_worker_"), [EnumBuildName.Farmland] = ("R", "farmer_worker_"),
    };

    /// <summary>What stood on a free place before raiders came; null when none are there.</summary>
    string? m_ruin;

    Action? m_onRuinTap;

    protected override string Picture => IsEmpty && m_ruin is not null ? m_ruin : base.Picture;

    protected override string? Fire => IsEmpty && m_ruin is not null ? Flames + "_res" : base.Fire;

    protected override string? CollectRes => s_producers.GetValueOrDefault(m_build_id).Good;

    protected override int BubbleAfter => 240;

    bool IsHospital => m_build_id == EnumBuildName.Hospital;

    protected override string[] Watched => ["soldier_list"];

    protected override Tip? Wish => IsHospital ? Cure : base.Wish;

    protected override Work? OwnWork => IsHospital && CureEnd > Now
        ? new(CureEnd, City.GetTotalTreatTime(), "png_cure", Refresh)
        : null;

    protected override IEnumerable<CityMenuData> Menu() => IsHospital
        ? [.. base.Menu(), new(Localization.Get("hospital_treatment"), "btn_zhiliao", ShowCure, CityMenuData.TYPE_CURE_SOLDIER)]
        : base.Menu();

    /// <summary>When the city's cure ends, whichever hospital it was begun in; 0 when there is none.</summary>
    static int CureEnd => City.SelectHospital()?.Values.OfType<JsonTree>().FirstOrDefault()?.GetInt("curetime") ?? 0;

    /// <summary>Asks the player to cure his wounded, or to fetch those who are well again.</summary>
    Tip? Cure
    {
        get
        {
            if (CureEnd > Now)
                return null;
            if (CureEnd > 0)
                return new("icon_shengmingli", FetchCured);
            var wounded = City.SoldierList.Values.OfType<JsonTree>().Sum(static soldiers => soldiers.GetInt("hurt"));
            return wounded > 0 ? new("png_cure", ShowCure, wounded >= City.UpdateTotalRepairNum()) : null;
        }
    }

    /// <summary>Lets a farm or a mine burn on a free place, or, without one, fall down.</summary>
    /// <param name="onTap">What a tap on the ruin does.</param>
    public void Raid(string? picture, Action? onTap = null)
    {
        if (m_ruin is not null && picture is null && IsEmpty)
            ShowEffect("SuccessUpgradeAnim", "ui/collapse", 2);
        (m_ruin, m_onRuinTap) = (picture, onTap);
        Refresh();
    }

    protected override void OnTap()
    {
        if (IsEmpty)
            m_onRuinTap?.Invoke();
        else
            base.OnTap();
    }

    protected override void Build()
    {
        base.Build();
        ShowEffect("HospitalAnim", OwnWork is not null ? "ui/yiyuanzhiliao" : null);
        ShowWorkers();
    }

    void ShowWorkers()
    {
        var worker = gameObject.GetElement("worker");
        var isSeen = s_producers.TryGetValue(m_build_id, out var kind) && !isPlayUpgradeAnim;
        worker.SetActive(isSeen);
        if (isSeen)
            worker.GetComponent<BuildingSpriteAnimation>()!.StartAnim(kind.Worker, 1, CityFolk.Toil, true, true);
    }

    void ShowCure() => UIHospitalCureSoldier.Show(idu);

    /// <summary>Sends the healed home. A second tap can come before the bubble has gone; then nobody is left to fetch.</summary>
    void FetchCured()
    {
        if (City.SelectHospital()?.GetKeysArray() is not [var hospital, ..])
            return;
        Hospital.TreatSoldierFinish(0, hospital, new(this, static info =>
        {
            if (!info.ContainsKey("error"))
                UIMgr.instance.ShowMessage("hospital_treatmentC");
        }));
    }
}
