namespace Crownmere;

/// <summary>Hands in the eggs that the player has found, one or all.</summary>
public sealed class UIEasterCelebrationMessageBox : XUI
{
    JsonTree m_data = JsonTree.Empty;
    UIEventCallback? m_cb;

    public UIEasterCelebrationMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">What is known of the feast.</param>
    /// <param name="cb">Hears what has changed.</param>
    public static void Show(JsonTree data, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("EasterCelebrationMessageBox", JsonTree.Create("data", data, "cb", cb));

    public override void OnStart()
    {
        base.OnStart();
        OnAlliesDeeds(() => Activities.GetEasterInfo(WhileOpen(Take)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_data, m_cb) = (e.ps.GetTree("data"), e.ps["cb"] as UIEventCallback);
        UpdateUI();
    }

    public void UpdateUI()
    {
        UIEasterCelebration.ShowLevel(this, m_data.GetInt("group_score"));
        var eggs = Bag.GetItemCount(UIEasterCelebration.Egg);
        xWidget<XZemViewBox>("vb").SetItem(UIEasterCelebration.Egg, eggs);
        foreach (var (button, count) in (ReadOnlySpan<(string, int)>)[("btn1", 1), ("btn2", eggs)])
        {
            xLabel(button + "/Text/count").SetText(XUtil.ToFormatString(count, 1));
            xSubObject(button + "/Text").LayRow(gap: 6);
            xButton(button).SetListener(_ => CookCake(count));
        }
    }

    void CookCake(int num)
    {
        if (num < 1 || Bag.GetItemCount(UIEasterCelebration.Egg) < num)
        {
            UIMgr.instance.ShowMessage("no_enough_item");
            return;
        }
        Activities.EasterDonate(num, WhileOpen(reply => Take(reply.GetTree("view"))));
    }

    void Take(JsonTree view)
    {
        m_data = view;
        UpdateUI();
        m_cb?.Invoke(m_data);
    }
}
