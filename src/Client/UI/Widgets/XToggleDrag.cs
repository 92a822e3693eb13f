namespace Crownmere;

/// <summary>Turns the pages of a horizontal scroll view with two buttons. Each shows only while there is more on its side.</summary>
public sealed class XToggleDrag : Component
{
    const float Strength = 8, Tolerance = 1;

    ScrollView m_scrollView = null!;
    Button m_preBtn = null!, m_nextBtn = null!;

    /// <summary>Where the panel stands when the start and the end of the content show.</summary>
    public float leftLimit { get; private set; }

    public float rightLimit { get; private set; }

    /// <summary>Measures the content; call it again after refilling the view.</summary>
    public void Init(ScrollView scrollView, Button preBtn, Button nextBtn, float move_distance)
    {
        (m_scrollView, m_preBtn, m_nextBtn) = (scrollView, preBtn, nextBtn);
        scrollView.InvalidateBounds();
        var clip = scrollView.Panel.FinalClipRegion;
        var at = scrollView.gameObject.LocalPosition.X;
        leftLimit = at + scrollView.WayToStart.X;
        rightLimit = at + clip.X + clip.Z * 0.5f - scrollView.Bounds.Max.X;
        scrollView.MoveCallBack = scrollView.OnMomentumMove = scrollView.OnStoppedMoving = UpdateBtn;
        preBtn.SetListener(_ => MoveRelative(move_distance));
        nextBtn.SetListener(_ => MoveRelative(-move_distance));
        UpdateBtn();
    }

    public void UpdateBtn()
    {
        var at = m_scrollView.gameObject.LocalPosition.X;
        var overflows = leftLimit > rightLimit;
        m_preBtn.gameObject.SetActive(overflows && at < leftLimit - Tolerance);
        m_nextBtn.gameObject.SetActive(overflows && at > rightLimit + Tolerance);
    }

    public void MoveRelative(float move_distance)
    {
        m_scrollView.Browse();
        var at = SpringMove.GoalOf(m_scrollView.gameObject);
        // The right end may lie right of the left one when everything fits.
        at.X = Math.Max(rightLimit, Math.Min(leftLimit, at.X + move_distance));
        SpringMove.Begin(m_scrollView.gameObject, at, Strength).OnFinished = UpdateBtn;
    }
}
