/*
 * Shows one couple per tap or Escape, and after the last one sends the ids of the whole list to
 * Lovers and closes.
 */
namespace Crownmere;

/// <summary>Shows the children who have married, one couple after the other.</summary>
public sealed class UIChildWedding : XUI
{
    List<JsonTree> weddingList = [];
    int index;

    public static void Show(List<JsonTree> list) => UIMgr.instance.ShowUI("ChildWeddingUI", JsonTree.Create("weddingList", list));

    public override void OnStart() => xSubObject("tap").SetListener(_ => OnClickScreen());

    public override void OnShow(XEvent e)
    {
        (weddingList, index) = (e.ps.GetSubJsonTreeList("weddingList"), 0);
        ShowNext();
    }

    public override void OnClickScreen()
    {
        if (index < weddingList.Count)
        {
            ShowNext();
            return;
        }
        Lovers.RequestCleanMarriageShow(string.Join(',', weddingList.Select(static child => child.GetString("OffspringId"))));
        CloseUI();
    }

    public override void OnEscape() => OnClickScreen();

    void ShowNext()
    {
        // The index moves on after showing, so it counts the couples shown: with two, OnShow makes
        // it 1, the first tap 2, and the second tap closes.
        if (weddingList.ElementAtOrDefault(index++) is { } child)
            WeddingCouple.Show(this, child, Lord.lordName);
    }
}
