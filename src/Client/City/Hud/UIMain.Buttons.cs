namespace Crownmere;

/// <remarks>The buttons of the features, in groups around the edges. The table of features says which one stands where.</remarks>
public sealed partial class UIMain
{
    const int TopMost = 4, RightMost = 6, RightFolded = 2;

    bool m_openFunList = true;

    /// <summary>What finds no place in the row at the top stands in the left column.</summary>
    List<string> topOverflowList = [];

    /// <summary>What the fold of the right column hides.</summary>
    List<string> m_btnOpenList = [];

    public void UpdateFunctionButton()
    {
        UpdateTopButton();
        UpdateLeftButton();
        UpdateRightTopButton();
        UpdateRightButton();
        xMainUIButtom.UpdateBottomButton(m_uiState, 0);
    }

    void UpdateTopButton()
    {
        var ids = Group(UIdir.UP);
        topOverflowList = [.. ids.Skip(TopMost)];
        Fill("topList", ids.Take(TopMost), "image_fangkuang");
    }

    void UpdateLeftButton() => Fill("leftList", Group(UIdir.LEFT).Concat(topOverflowList), "image_fangkuang");

    void UpdateRightTopButton() => Fill("topRightList", Group(UIdir.RIGHT_TOP), "image_fangkuang");

    void UpdateRightButton()
    {
        var ids = Group(UIdir.RIGHT);
        var shown = Math.Min(ids.Count, m_openFunList ? RightMost : RightFolded);
        m_btnOpenList = ids[shown..];
        Fill("rightList", ids.Take(shown), inWorld ? "img_yuan2" : "image_fangkuang");
    }

    List<string> Group(UIdir side) => m_featureCtrl.getCfgByType(m_uiState, (int)side, true);

    void Fill(string list, IEnumerable<string> ids, string? ground) => xWidget<XList>(list).Fill(ids, (element, id) =>
    {
        var button = element.GetComponent<UIFunctionButton>()!;
        button.SetButton(id);
        button.SetBg(ground);
    });
}
