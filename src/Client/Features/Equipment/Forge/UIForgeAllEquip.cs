/*
 * Lists forgeable pieces for the chosen place and quality, narrowed to one effect if the player
 * wishes. Offered asks Gear for place and quality, Kinds filters and sorts the result, and the
 * base class fills its rows from Kinds. A new tab, quality, effect or sort setting ends in
 * Restart. The effect outlasts a change of place or quality, until OnShow clears it.
 */
namespace Crownmere;

/// <summary>All that the forge makes, by place and quality; the player can look for one effect only.</summary>
public sealed class UIForgeAllEquip : ForgeListScreen
{
    string m_effect = "";

    protected override List<LordEquipData> Kinds
    {
        get
        {
            var kinds = Offered.FindAll(equip => m_effect == "" || equip.Effect.ContainsKey(m_effect));
            // Sorted, the pieces up to the lord's level come first, highest on top, then those
            // above it, lowest on top. At level 20, pieces of 10, 30, 20 and 25 are listed as 20,
            // 10, 25, 30.
            return !xWidget<Toggle>("sortSelectBtn").Value ? kinds
                : [.. kinds.Where(static equip => equip.Lv <= Lord.lordLv).OrderByDescending(static equip => equip.Lv),
                .. kinds.Where(static equip => equip.Lv > Lord.lordLv).OrderBy(static equip => equip.Lv)];
        }
    }

    UIToggleEx Places => xWidget<UIToggleEx>("Category");

    /// <summary>
    /// The tabs are named by the number of their place. One must be current before this is read,
    /// hence the SetTab in OnStart.
    /// </summary>
    int Place => int.Parse(Places.currentTab!.gameObject.Name);

    /// <summary>Everything for the chosen place and quality.</summary>
    List<LordEquipData> Offered => [.. Gear.GetAllLordEquipInCfg(EquipController.ELordEquipKind.All, equip =>
        equip.Site == Place && equip.Quality == Quality
        && equip.EquipKind is not (EquipController.ELordEquipKind.None or EquipController.ELordEquipKind.HolyEquip)).Values];

    public static void Show() => UIMgr.instance.ShowUI("ForgeAllEquipUI", JsonTree.Empty);

    public override void OnStart()
    {
        base.OnStart();
        Places.SetTab($"{(int)ELordEquipType.WEAPON}", false);
        Places.SetListener(Restart);
        xButton("input").SetListener(_ => ShowSelectWindow());
        xWidget<Toggle>("sortSelectBtn").Value = true;
        xWidget<Toggle>("sortSelectBtn").OnChange.Add(_ => Restart());
    }

    public override void OnShow(XEvent e)
    {
        Gear.CheckAllEquipCanAdvance();
        SetEffectSelect("");
    }

    protected override void CheckRed()
    {
        for (var i = 1; i <= GearRules.Places; i++)
            xSubObject($"Category/{i}").SetGuidePoint(Guide.IsNeedHandle($"B22.can_advance.tq.{i}")
                || Guide.IsNeedHandle($"B22.can_forge.t.{i}"));
        // Quality 1 is made new, a higher one out of the quality below: the dot for quality 3 asks
        // for the advance node that ends in 2.
        SetQualityRed(quality => Guide.IsNeedHandle(quality == 1 ? $"B22.can_forge.t.{Place}"
            : $"B22.can_advance.tq.{Place}.{quality - 1}"));
    }

    /// <summary>
    /// Takes the effects from Offered, not Kinds, so a filter already set doesn't shorten the
    /// choice.
    /// </summary>
    void ShowSelectWindow() => UIEffectSelectWin.Show([.. Offered.SelectMany(static equip => equip.Effect.Keys).Distinct()], m_effect,
        answer => SetEffectSelect(answer.GetString("select")));

    /// <param name="effect">Empty for all.</param>
    void SetEffectSelect(string effect)
    {
        m_effect = effect;
        xLabel("input/title").SetText(Localization.Get(effect == "" ? "forgingHouse_filter" : "buff_name_" + effect));
        Restart();
    }
}
