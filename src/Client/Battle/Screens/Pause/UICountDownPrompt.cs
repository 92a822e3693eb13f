/*
 * Shows the clock at full size for 1.5 seconds, then moves and shrinks it towards a target within
 * half a second and closes. Show hands the seconds and the target over as event parameters, OnShow
 * resets the prompt and starts the waiting time, and UpdateUI makes the flight when that is over.
 */
namespace Crownmere;

/// <summary>Says how much time a battle has, then flies to where that shows from now on.</summary>
public sealed class UICountDownPrompt : XUI
{
    const float ReadSeconds = 1.5f, FlySeconds = 0.5f, FlownScale = 0.3f;

    GameObject? m_flyToGo;

    public int m_seconds { get; private set; }

    GameObject Prompt => xSubObject("countDown");

    public static void Show(int seconds, GameObject? flyToGo) =>
        UIMgr.instance.ShowUI("CountDownPromptUI", JsonTree.Create("seconds", seconds, "flyToGo", flyToGo));

    public void Test() => Show(3, xSubObject("endPos"));

    public override void OnShow(XEvent e)
    {
        (m_seconds, m_flyToGo) = (e.ps.GetInt("seconds"), e.ps.GetGameObject("flyToGo"));
        (Prompt.LocalScale, Prompt.LocalPosition) = (Vector3.One, xSubObject("beginPos").LocalPosition);
        var clock = Prompt.FindComponent<XBattleTimeCountDown>()!;
        clock.before_string = Localization.Get("s_battle_count_down_prompt");
        clock.StartCountdown(XCountdown.MODE.M_S);
        var steps = gameObject.CheckAddComponent<TimeSequence>();
        steps.AddDelayedAction(ReadSeconds, null, (_, _) => UpdateUI(JsonTree.Empty));
        steps.Begin();
    }

    /// <summary>Flies away; a prompt that has nowhere to go just closes.</summary>
    public void UpdateUI(JsonTree cfg)
    {
        // Checked only now, after the wait, because the target may have gone in the meantime.
        if (m_flyToGo.Alive() is not { } target)
        {
            CloseUI();
            return;
        }
        var flight = Prompt.CheckAddComponent<UITweenSequence>();
        // The component may remain from an earlier showing, so its old tweens are dropped before
        // new ones are added.
        flight.Clear();
        // Grouped, both parts run together for 0.5 seconds; the position is the target's in the
        // world, not relative to the prompt's parent.
        flight.AddTweener(JsonTree.Create("type", "group", "value", JsonTree.Create(
            "1", JsonTree.Create("type", "position", "duration", FlySeconds, "position", target.Position, "world_space", true),
            "2", JsonTree.Create("type", "scale", "duration", FlySeconds, "scale", new Vector3(FlownScale)))));
        flight.SetOnFinished(CloseUI);
        flight.Begin();
    }
}
