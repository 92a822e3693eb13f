/*
 * Lists what the forge makes for one special line at a time, by quality. Show lets the player in
 * only when the Blacksmith is unlocked and built, and OnShow then picks the line and starts at
 * quality 1. Refresh fills the list of lines before the base class fills the rows. A tap on a line
 * sets m_type and restarts with the same quality.
 */
namespace Crownmere;

/// <summary>What the forge makes of the special lines: for hunters, builders and others.</summary>
public sealed class UIForgeAllSpecialEquip : ForgeListScreen
{
    int m_type;

    protected override List<LordEquipData> Kinds =>
        [.. Gear.GetAllLordEquipInCfg((EquipController.ELordEquipKind)m_type, equip => equip.Quality == Quality).Values];

    /// <param name="type">The line to begin with; 0 for the first.</param>
    public static void Show(int type)
    {
        if (!Features.CheckFeatureIsUnlock(EnumBuildName.Blacksmith))
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(EnumBuildName.Blacksmith));
        else if (City.GetBuildIduById(EnumBuildName.Blacksmith) == "")
            UIMgr.instance.ShowMessage("msg_forging_tips1");
        else
            UIMgr.instance.ShowUI("ForgeAllSpecialEquipUI", JsonTree.Create("type", type));
    }

    public override void OnShow(XEvent e)
    {
        var lines = Gear.ShowInB22SpecialKinds;
        // A type that is not among the lines gives the first one. With no lines at all m_type
        // becomes 0, IndexOf gives -1 and the scrolling below is skipped.
        m_type = lines.Contains(e.ps.GetInt("type")) ? e.ps.GetInt("type") : lines.FirstOrDefault();
        ChooseQuality(1);
        // Must follow ChooseQuality, whose Refresh has just filled the list that is indexed here.
        if (lines.IndexOf(m_type) is >= 0 and var place)
            xWidget<ScrollView>("lines").SetGameObjectOnView(xWidget<XList>("spacilList")[place].gameObject, instant: true); // sic
    }

    protected override void Refresh()
    {
        xWidget<XList>("spacilList").Fill(Gear.ShowInB22SpecialKinds, (row, line) => // sic
        {
            row.GetElement("select").SetActive(line == m_type);
            row.GetWidget<Label>("name").SetTextKey(EquipController.KindRow((EquipController.ELordEquipKind)line).GetString("key"));
            row.GetWidget<Sprite>("bg").SetSpriteName(EquipController.KindRow((EquipController.ELordEquipKind)line).GetString("bg"));
            row.SetListener(_ =>
            {
                m_type = line;
                Restart();
            });
        });
        // Comes last because it ends in CheckRed, which pairs the rows filled above with their
        // lines by position.
        base.Refresh();
    }

    protected override void CheckRed()
    {
        foreach (var (row, line) in xWidget<XList>("spacilList").Zip(Gear.ShowInB22SpecialKinds)) // sic
            row.gameObject.SetGuidePoint(Guide.IsNeedHandle($"B22.can_advance.ktq.{line}")
                || Guide.IsNeedHandle($"B22.can_forge.kt.{line}"));
        // Advance nodes are kept per place here, so a quality is lit as soon as one place has
        // something: for quality 3 these are the nodes ending in 1.2, 2.2 and so on up to
        // GearRules.Places.
        SetQualityRed(quality => quality == 1 && Guide.IsNeedHandle($"B22.can_forge.kt.{m_type}")
            || Enumerable.Range(1, GearRules.Places)
                .Any(place => Guide.IsNeedHandle($"B22.can_advance.ktq.{m_type}.{place}.{quality - 1}")));
    }
}
