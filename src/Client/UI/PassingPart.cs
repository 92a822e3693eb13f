namespace Crownmere;

/// <summary>A part that lies over its screen for a moment, such as a tip. The back key closes it before the screen.</summary>
interface IPassing
{
    void Leave();
}

/// <summary>Makes a part of a layout such a one: <c>add="PassingPart"</c>. A panel lies in front of all else in its screen.</summary>
public sealed class PassingPart : Component, IPassing
{
    /// <summary>The button that closes it, where more happens than that it vanishes.</summary>
    public GameObject? by;

    // A later panel of the page would cover it, and take its taps.
    protected override void OnEnable() => UIMgr.LiftInScreen(gameObject);

    public void Leave()
    {
        if (by.IsAlive())
            Touches.Click(by);
        else
            gameObject.SetActive(false);
    }
}
