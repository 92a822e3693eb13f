using System.Collections;

namespace Crownmere;

/// <summary>Tells the player for a moment that his round of the mine war has begun.</summary>
public sealed class UIMiningAreaMessageBox : XUI
{
    const string Screen = "MiningAreaMessageBox";

    const float Breath = .1f, Flight = .7f, Fade = .2f, Rest = 2;

    Action? m_cb;
    Routine? m_animation;

    /// <param name="cb">Runs when the player goes along.</param>
    public static void Show(Action cb) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("cb", cb));

    /// <summary>Tells of the beginning once the player sees his city.</summary>
    public static void ShowInQueue(Action cb) => UIShowQueueMgr.instance!.ShowMainOpenUI(Screen, JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        xButton("OkBtn").SetListener(_ =>
        {
            m_cb?.Invoke();
            CloseUI();
        });
        RefreshOn(ActivityController.MineWar);
    }

    public override void OnShow(XEvent e)
    {
        if (ActivityController.HasJoinedMineWar)
        {
            // He went by himself while this waited for its turn.
            CloseUI();
            return;
        }
        m_cb = e.ps.GetObject("cb") as Action;
        m_animation?.Stop();
        m_animation = StartRoutine(BeginAni());
    }

    /// <summary>He has gone there without it.</summary>
    protected override void Refresh()
    {
        if (ActivityController.HasJoinedMineWar)
            CloseUI();
    }

    IEnumerator BeginAni()
    {
        foreach (var part in (string[])["Tips", "fx_kuangjing", "fx_kuangjing_hit"])
            xSubObject(part).SetActive(false);
        yield return new WaitSeconds(Breath);
        var crystal = xSubObject("fx_kuangjing");
        crystal.SetActive(true);
        crystal.LocalScale = Vector3.Zero;
        TweenScale.Begin(crystal, Flight, Vector3.One);
        yield return new WaitSeconds(Flight);
        xSubObject("Tips").SetActive(true);
        xSubObject("fx_kuangjing_hit").SetActive(true);
        xSubObject("Tips").GetComponent<Widget>()!.Alpha = 0;
        TweenAlpha.Begin(xSubObject("Tips"), Fade, 1);
        yield return new WaitSeconds(Rest);
        CloseUI();
    }
}
