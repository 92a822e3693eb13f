namespace Crownmere;

/// <summary>A lover in her room. She turns under the finger, dances when she is tapped, and speaks in a bubble.</summary>
public sealed class LoverStage : XUIBehaviour
{
    const float TalkSeconds = 5;

    int m_voice, m_lines;

    /// <summary>The figure's name on its screen.</summary>
    public string figure { get; set; } = "girlModel";

    public XModelPreviewer Figure => xWidget<XModelPreviewer>(figure);

    public GameObject Bubble => xSubObject("talk");

    /// <param name="path">The figure with its dress: <see cref="LoverController.FigureOf"/>.</param>
    public void Show(string path)
    {
        (Figure.needAudio, Figure.NeedIdle) = (false, true);
        Figure.PreviewModel("preview", path, 1, "");
        Figure.demoAnimList = ["Dance"];
    }

    /// <summary>Lets her say a line for some seconds, in place of what she was saying.</summary>
    /// <param name="sound">Her voice, where it isn't named as the line is.</param>
    public void Say(string key, string? sound = null)
    {
        Bubble.SetActive(true);
        Bubble.GetWidget<Label>("line").SetText(Localization.Get(key));
        Speak(sound ?? key);
        var line = ++m_lines;
        CallLater(TalkSeconds, () =>
        {
            if (line == m_lines)
                Bubble.SetActive(false);
        });
    }

    public void Hush()
    {
        m_lines++;
        Bubble.SetActive(false);
    }

    public void Speak(string key)
    {
        Speaker.Current.Stop(m_voice);
        m_voice = UIMgr.instance.PlaySound("sound/en/" + key, OtherManager.Voice_ZhuangYuan);
    }

    /// <summary>Nobody hears her outside her room.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        Speaker.Current.Stop(m_voice);
    }
}
