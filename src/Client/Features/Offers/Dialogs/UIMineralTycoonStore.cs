/*
 * Lists the packs of one family, each with an icon, its amount and its own buy button. The packs
 * are collected in OnStart and drawn in OnShow, where each cell's PackOffer takes over by pack id.
 */
namespace Crownmere;

/// <summary>Packs that make the mine carts run faster.</summary>
public sealed class UIMineralTycoonStore : XUI
{
    const string Family = "MINERAL_ACCELERATOR";
    const int Icons = 5;

    List<JsonTree> m_packs = [];

    public UIMineralTycoonStore() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("MineralTycoonStoreUI");

    public override void OnStart() => m_packs = ZemShopController.GetAllConfigByType(Family);

    public override void OnShow(XEvent e)
    {
        var place = 0;
        xWidget<XList>("List").Fill(m_packs, (cell, pack) =>
        {
            // Icons are numbered from 1 to 5 in list order; a sixth pack and those after it repeat
            // icon 5.
            place = Math.Min(place + 1, Icons);
            cell.GetWidget<Sprite>("Icon").SetSpriteName($"icon_kuangchejiasulibao{place}");
            cell.GetWidget<Label>("Num").SetText(Localization.Get("minerCarSix", pack.GetInt("item." + Family)));
            cell.GetComponent<PackOffer>()!.Show(pack.GetString("id"));
        });
    }
}
