/*
 * Lets the player pick a number of like pieces and hands it to the caller's callback when the
 * "use" button is clicked. OnShow reads piece and limits from the event, while the button takes
 * the callback from viewData at the click.
 */
namespace Crownmere;

/// <summary>Asks how many pieces of one kind of gear shall enhance another. Their level shows too.</summary>
public sealed class UISelectEquipToEnhance : XUI
{
    public UISelectEquipToEnhance() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="cb">Gets the number as "count".</param>
    public static void Show(JsonTree equip, int select, int count, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("SelectEquipToEnhanceUI", JsonTree.Create("equip", equip, "select", select, "count", count, "cb", cb));

    public override void OnStart()
    {
        xButton("use").SetListener(_ =>
        {
            CloseUI();
            viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Create("count", Number.curNum));
        });
    }

    public override void OnShow(XEvent e)
    {
        var (equip, count) = (e.ps.GetSubJsonTree("equip")!, e.ps.GetInt("count"));
        ZemItemController.SetEquipItemCfg(equip);
        xWidget<XZemViewBox>("vb").SetItem(equip);
        var level = BuildingStars.Level(HeroController.GetHeroEquipLv(equip));
        xLabel("itemName").SetText($"{Localization.Get(equip.GetString("name"))}  {level}");
        xLabel("num").SetInt(ZemItemController.GetEquipTotalExp(equip));
        Number.SetNum(count, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum);
        // Clamp throws when its upper bound is below the lower, so count must be at least 1. With
        // a count of 5, a select of 0 becomes 1 and 9 becomes 5.
        Number.SetNum(Math.Clamp(e.ps.GetInt("select"), 1, count));
    }
}
