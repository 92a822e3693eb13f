namespace Crownmere;

/// <summary>A switch that folds a panel out and in and turns its arrow to match.</summary>
public sealed class XHideOrShowToggle : Component
{
    public bool isShow = true;

    public Sprite? toggleSprite;

    /// <summary>The arrow's angle in degrees.</summary>
    public int showRotation, hideRotation;

    public GameObject? toggleObject;

    public StdCallbackFunc? callback;

    protected override void Start()
    {
        gameObject.SetListener(_ => SetState(!isShow));
        if (toggleObject.Alive() is { } target && target.ActiveSelf != isShow)
            SetState(isShow);
    }

    public void SetListener(StdCallbackFunc? cb) => callback = cb;

    public void SetState(bool show)
    {
        isShow = show;
        toggleObject.Alive()?.SetActive(show);
        if (toggleSprite.Alive()?.gameObject is { } arrow)
            arrow.LocalAngles = arrow.LocalAngles with { Z = show ? showRotation : hideRotation };
        callback?.Invoke();
    }
}
