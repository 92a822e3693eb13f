/*
 * Derives all it shows from one batch in the building's record, either training or upgrading.
 * Without a batch the bubble asks for recruits, a running one gives the work and the drill, and a
 * finished one gives the bubble that fetches the soldiers. The tap on that bubble ends the batch
 * at the server, whose reply goes to Welcome.
 */
using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>A barracks: asks for recruits, drills them, and calls when they are ready.</summary>
public sealed class SceneBarrackItem : UpgradableItem
{
    /// <summary>The soldier on the bubbles of each kind of barracks, and the pictures of its drill.</summary>
    static readonly Dictionary<string, (string Icon, string Drill)> s_soldiers = new()
    {
        [EnumBuildName.Camp_infantry] = ("image_bubing", "infantry_atk_"),
        [EnumBuildName.Camp_archer] = ("image_gongbing", "archery_atk_"),
        [EnumBuildName.Camp_cavalry] = ("image_qibing", "cavalry_atk_"),
        [EnumBuildName.Camp_magic] = ("image_mofabing", "mage_atk_"),
    };

    protected override string PlotChoice => "outward_barracks_building";

    /// <summary>
    /// The end second itself counts as finished. With a batch time of 500, OwnWork holds at 499,
    /// and at 500 it is null and the bubble appears, so the two never overlap.
    /// </summary>
    protected override Tip? Wish =>
        isPlayUpgradeAnim || !s_soldiers.TryGetValue(m_build_id, out var soldier) ? null
        : Batch is not { } batch ? new(soldier.Icon, AskForRecruits)
        : batch.GetInt("time") <= Now ? new("image_dui", FetchSoldiers)
        : null;

    protected override Work? OwnWork => Batch is { } batch && batch.GetInt("time") > Now
        ? new(batch.GetInt("time"), batch.GetInt("total_time"), s_soldiers.GetValueOrDefault(m_build_id).Icon, Refresh)
        : null;

    /// <summary>The soldiers who are trained here, or made better.</summary>
    JsonTree? Batch => m_data?.GetSubJsonTree("train") ?? m_data?.GetSubJsonTree("upgrade");

    protected override IEnumerable<CityMenuData> Menu() =>
        [.. base.Menu(), new(Localization.Get("word_training"), "btn_xunlian", Train, CityMenuData.TYPE_TRAIN_SOLDIER)];

    /// <summary>
    /// The drill is seen only while a batch runs and no upgrade animation plays; a kind without an
    /// entry gets no frames started.
    /// </summary>
    protected override void Build()
    {
        base.Build();
        var drill = gameObject.GetElement("Training1");
        drill.SetActive(!isPlayUpgradeAnim && OwnWork is not null);
        if (drill.ActiveSelf && s_soldiers.TryGetValue(m_build_id, out var soldier))
            foreach (var one in drill.GetComponentsInChildren<BuildingSpriteAnimation>())
                one.StartAnim(soldier.Drill, 1, CityFolk.Drill, true, true);
    }

    void Train() => UITrainingSoldier.Show(idu);

    /// <summary>
    /// When the guide has handled the tap, the training screen stays shut. The menu button calls
    /// Train directly and skips this check.
    /// </summary>
    void AskForRecruits()
    {
        if (!HandleClickWhenGuiding())
            Train();
    }

    /// <summary>
    /// Batch does not tell which kind it holds, so the key is looked up again to choose the
    /// matching server call. Training goes first, as in Batch, and without a batch nothing is sent.
    /// </summary>
    void FetchSoldiers()
    {
        if (m_data?.ContainsKey("train") == true)
            City.TrainSoldierBuildingEnd(0, idu, Welcome);
        else if (Batch is not null)
            City.FinishSoldierUp(idu, 0, Welcome);
    }

    /// <summary>The server may say that they need longer.</summary>
    static void Welcome(JsonTree reply)
    {
        if (!reply.ContainsKey("error"))
            UIMgr.instance.ShowMessage("queue_complete_4");
    }
}
