namespace Crownmere;

/// <summary>A list of what the forge makes: a choice of qualities, the smith's progress, and a row for each kind.</summary>
public abstract class ForgeListScreen : XUI
{
    const int Qualities = 6;

    protected ForgeListScreen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected int Quality { get; private set; } = 1;

    /// <summary>What there is to choose from now.</summary>
    protected abstract List<LordEquipData> Kinds { get; }

    public override void OnStart()
    {
        for (var i = 1; i <= Qualities; i++)
        {
            var quality = i;
            xButton($"QualityToggle/{i}").SetListener(_ => ChooseQuality(quality));
        }
        RefreshOn("bagView.item_list", "lord.equip_bag", "maincity.building_list");
        foreach (var node in new[] { "B22.can_advance", "B22.can_forge", "B22.ancient_can_advance", "B22.ancient_can_forge" })
            Guide.SetEventListener(node, this, _ => NextFrameOnce(nameof(CheckRed), _ => CheckRed()));
    }

    protected abstract void CheckRed();

    protected override void Refresh()
    {
        for (var i = 1; i <= Qualities; i++)
            xSubObject($"QualityToggle/{i}/select").SetActive(i == Quality);
        xWidget<XList>("rows").Fill(Kinds, static (row, equip) => row.GetComponent<XForgeListItem>()!.SetEquip(equip));
        xSubObject("kinds").ShowFoot(xWidget<XForgeTimeProgress>("ForgeTimeProgress").UpdateTimeProgress(Refresh));
        CheckRed();
    }

    /// <summary>Shows what there is to choose from, from the top of the list.</summary>
    protected void Restart()
    {
        Refresh();
        xWidget<ScrollView>("view").Begin();
    }

    protected void ChooseQuality(int quality)
    {
        Quality = quality;
        Restart();
    }

    protected void SetQualityRed(Func<int, bool> isRed)
    {
        for (var i = 1; i <= Qualities; i++)
            xSubObject($"QualityToggle/{i}").SetGuidePoint(isRed(i));
    }
}
