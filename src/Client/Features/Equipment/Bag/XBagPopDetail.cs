namespace Crownmere;

/// <summary>
/// Details of one thing of a list, in a box beside it. A tap anywhere else and a moved list close it, and so does a second tap on the
/// same thing.
/// </summary>
public sealed class XBagPopDetail : XUIBehaviour, IPassing
{
    const int Gap = 10;

    ScrollView? m_scrollView;
    bool m_not_show;

    protected override void OnEnable()
    {
        base.OnEnable();
        Touches.Clicked += OnClickAnything;
    }

    protected override void OnDisable()
    {
        Touches.Clicked -= OnClickAnything;
        base.OnDisable();
    }

    public void Init(ScrollView? scrollView)
    {
        m_scrollView = scrollView;
        CloseEquipDetail();
    }

    /// <param name="target">The box opens below it; null leaves the box where its layout has it.</param>
    /// <param name="cb">Fills the box, whose height then decides its place.</param>
    public void PopEquipDetail(GameObject? target, Action? cb)
    {
        if (m_not_show)
        {
            m_not_show = false;
            return;
        }
        gameObject.SetActive(true);
        cb?.Invoke();
        if (target is null)
            return;
        var (box, arrow) = (xWidget<Widget>("Container"), xSubObject("TopArrow"));
        var half = (target.GetComponent<Widget>()?.Height ?? 0) / 2;
        MakeRoom(target, half, box.Height + 2 * Gap);
        var middle = (int)UIMgr.UIWorldPosToDesktopPos(target.Position).Y;
        box.gameObject.LocalPosition = box.gameObject.LocalPosition with { Y = middle - half - Gap };
        arrow.Position = arrow.Position with { X = target.Position.X };
        arrow.LocalPosition = arrow.LocalPosition with { Y = middle - half - Gap / 2 };
    }

    public void CloseEquipDetail()
    {
        if (gameObject.Active && m_scrollView.IsAlive())
        {
            m_scrollView.MoveCallBack = null;
            m_scrollView.RestrictWithinBounds(true);
        }
        gameObject.SetActive(false);
    }

    public void Leave() => CloseEquipDetail();

    /// <summary>Moves the list until the box fits beside the target and the target is in full sight.</summary>
    void MakeRoom(GameObject target, int half, int below)
    {
        if (!m_scrollView.IsAlive())
            return;
        m_scrollView.MoveCallBack = null;
        var view = m_scrollView.Panel.FinalClipRegion;
        var place = m_scrollView.gameObject.ToLocal(target.Position).Y;
        var wanted = Math.Min(Math.Max(place, view.Y - view.W / 2 + half + below), view.Y + view.W / 2 - half);
        if (wanted != place)
            m_scrollView.MoveRelative(new(0, wanted - place, 0));
        m_scrollView.MoveCallBack = CloseEquipDetail;
    }

    /// <summary>Comes before the handler of what was tapped, which would open the box again.</summary>
    void OnClickAnything(GameObject go)
    {
        if (go.GetComponentInParent<Panel>()?.gameObject == gameObject)
            return;
        m_not_show = go == XZemViewBox.s_current?.gameObject;
        CloseEquipDetail();
    }
}
