/*
 * Shows the forging stone with its count against the needCount given to Show, and offers a way to
 * the world map's search. XLordEquipStrengthen opens it from its price, with the stones that the
 * planned attempts cost.
 */
namespace Crownmere;

/// <summary>How many whetstones the lord has and needs, and where there are more.</summary>
public sealed class UIDuanZaoShiBuy : XUI
{
    const int LeastCastle = 4, Nests = 5;

    public UIDuanZaoShiBuy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int needCount) => UIMgr.instance.ShowUI("DuanZaoShiBuyUI", JsonTree.Create("needCount", needCount));

    public override void OnShow(XEvent e)
    {
        var item = ZemItemController.GetItemCfg(EquipController.ForgingStone) ?? JsonTree.Empty;
        xWidget<XZemViewBox>("ItemVb").SetItem(item);
        xLabel("ItemName").SetTextKey(item.GetString("name"));
        xLabel("ItemDesc").SetTextKey(item.GetString("describe"));
        xWidget<Cost>("ItemNum").Show(EquipController.ForgingStone, e.ps.GetInt("needCount"));
        // Needs both the map feature and a castle of level 4 or more. The listener below keeps
        // this result, so a castle that grows meanwhile counts only at the next OnShow.
        var isOpen = Features.CheckFeatureIsUnlock("WORLD_MAP") && City.castleLevel >= LeastCastle;
        xSubObject("btnGoto").SetPossible(isOpen);
        xButton("btnGoto").SetListener(_ =>
        {
            if (isOpen)
                UIWorldMap.openSearchRes(Nests, 0, null);
            else
                UIMgr.instance.ShowMessage(Features.GetUnlockTip("WORLD_MAP"));
        });
    }
}
