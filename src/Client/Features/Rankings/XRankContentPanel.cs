namespace Crownmere;

/// <summary>A row of a ranking that its screen fills by itself; only place and picture are the same everywhere.</summary>
public sealed class XRankContentPanel : XSmartBehaviour
{
    public enum IconType { Head, Flag }

    public XPlayerName XPlayerName => gameObject.GetWidget<XPlayerName>("XPlayerName");

    public Label Info2 => gameObject.GetWidget<Label>("Info2");

    public Label Info3 => gameObject.GetWidget<Label>("Info3");

    public Button DetailBtn => gameObject.GetWidget<Button>("DetailBtn");

    public Button UnionBtns => gameObject.GetWidget<Button>("UnionBtns");

    public Button btn_click => gameObject.GetWidget<Button>("btn_click");

    public void SetRankNo(int rankNo) => PlaceMark.Show(gameObject, "RankNoIcon", "RankNoLabel", rankNo, rankNo < 4, $"{rankNo}");

    /// <param name="sp_name">The hero whose face a lord wears, or an alliance's banner.</param>
    /// <param name="ver">The number of the lord's photo; 0 without one.</param>
    public void SetIcon(string sp_name, IconType type, string headBorder, string lordShow, string uidk, int ver)
    {
        if (type == IconType.Flag)
            RankEntry.ShowPicture(gameObject, sp_name);
        else
            RankEntry.ShowFace(gameObject,
                JsonTree.Create("head", sp_name, "uidk", uidk, "p_head", ver, "headBox", headBorder, "lordShow", lordShow), true);
    }
}
