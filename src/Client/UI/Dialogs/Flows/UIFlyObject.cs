namespace Crownmere;

/// <summary>Lets copies of things on the screen fly to a point, one after another, and tells when the last has arrived.</summary>
public class UIFlyObject : XUI
{
    const string Screen = "FlyObjectUI";
    const float FadeSeconds = 0.1f;

    public UIFlyObject() => m_clickThrough = true;

    GameObject ui => xSubObject("ui");

    protected virtual Ease Way => Ease.Linear;

    /// <param name="targetPos">A place of the world.</param>
    /// <param name="targetScaleFactor">How large they are at the end, as a share of their size.</param>
    public static void FlyToClone(List<GameObject> goList, Vector3 targetPos, float flyTime, float flyInterval, float targetScaleFactor,
        StdCallbackFunc? cb = null) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("go_list", goList, "target_pos", targetPos,
            "target_scale_factor", targetScaleFactor, "fly_time", flyTime, "fly_interval", flyInterval, "world_space", true, "cb", cb));

    /// <summary>Lets the objects themselves fly.</summary>
    /// <param name="seqAttachGo">Keeps the time; switched off, it stops those still to come.</param>
    public static void FlyTo(GameObject seqAttachGo, List<GameObject> goList, Vector3 targetPos, float targetScaleFactor, float flyTime,
        float flyInterval, bool worldSpace, StdCallbackFunc? cb = null, Ease way = Ease.Linear)
    {
        var times = seqAttachGo.GetOrAdd<TimeSequence>();
        times.Clear();
        if (goList.Count == 0)
        {
            cb?.Invoke();
            return;
        }
        foreach (var (i, go) in goList.Index())
            times.AddDelayedAction(i * flyInterval, null, (_, _) => Depart(go, i == goList.Count - 1 ? cb : null));
        times.Begin();

        void Depart(GameObject go, StdCallbackFunc? arrived)
        {
            TweenScale.Begin(go, flyTime, go.LocalScale * targetScaleFactor).Ease = way;
            var flight = TweenPosition.Begin(go, flyTime, targetPos, worldSpace);
            flight.Ease = way;
            flight.SetOnFinished(() => TweenAlpha.Begin(go, FadeSeconds, 0).SetOnFinished(() => arrived?.Invoke()));
        }
    }

    public override void OnShow(XEvent e)
    {
        Clear();
        var copies = (e.ps["go_list"] as List<GameObject> ?? []).ConvertAll(thing => LookCopy.Make(thing, ui));
        UIMgr.AdjustDepthRecursive(ui, true);
        var target = e.ps["target_pos"] is Vector3 place ? place : default;
        FlyTo(gameObject, copies, target, e.ps.GetFloat("target_scale_factor"), e.ps.GetFloat("fly_time"), e.ps.GetFloat("fly_interval"),
            e.ps.GetBool("world_space"), () =>
            {
                Clear();
                CloseUI();
                (viewData!["cb"] as StdCallbackFunc)?.Invoke();
            }, Way);
    }

    public void Clear() => ui.DiscardChildren();
}
