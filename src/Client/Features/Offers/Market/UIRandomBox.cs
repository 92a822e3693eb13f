namespace Crownmere;

/// <summary>Chests of which one at a time is shown, first any of them. The player leafs through and buys the one he likes.</summary>
public sealed class UIRandomBox : PackWindow
{
    List<JsonTree> m_chests = [];
    int m_index;

    /// <param name="items">Rows of packs, each with its "id".</param>
    /// <param name="random_last_time">When the chests are gone.</param>
    public static void Show(List<JsonTree> items, int random_last_time) =>
        UIMgr.instance.ShowUI("RandomBoxUI", JsonTree.Create("items", items, "random_last_time", random_last_time));

    public override void OnStart()
    {
        xButton("preBtn").SetListener(_ => Turn(m_index - 1));
        xButton("nextBtn").SetListener(_ => Turn(m_index + 1));
    }

    public override void OnShow(XEvent e)
    {
        m_chests = e.ps.GetSubJsonTreeList("items");
        if (m_chests.Count == 0)
            CloseUI();
        else
            Turn(GlobalManager.random.Next(m_chests.Count));
    }

    void Turn(int index)
    {
        m_index = Math.Clamp(index, 0, m_chests.Count - 1);
        if (!ShowPack(m_chests[m_index].GetString("id"), viewData!.GetInt("random_last_time") - Now))
            return;
        xLabel("Tip").SetText(Worth);
        xLabel("page").SetText($"{m_index + 1}/{m_chests.Count}");
        xSubObject("preBtn").SetPossible(m_index > 0);
        xSubObject("nextBtn").SetPossible(m_index < m_chests.Count - 1);
        xSubObject("offer").GetComponent<PackOffer>()!.Show(Pack);
    }
}
