namespace Crownmere;

/// <summary>A dancer who says herself what to do.</summary>
public sealed class UILoverGuide : LoverShow
{
    public static void Show() => UIMgr.instance.ShowUI("LoverGuideUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Guide(1);
    }

    protected override void OnDance() => Guide(0);

    protected override void OnEnd() => Guide(2);

    /// <param name="step">0 for none.</param>
    void Guide(int step)
    {
        xSubObject("guide_1").SetActive(step == 1);
        xSubObject("guide_2").SetActive(step == 2);
    }
}
