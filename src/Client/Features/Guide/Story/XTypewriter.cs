namespace Crownmere;

/// <summary>Lets the text of a label appear letter by letter, with the sound of a quill.</summary>
public sealed class XTypewriter : XUIBehaviour
{
    const string Hidden = "[00000000]", Sound = "sound/ui_typewriter";

    /// <summary>Letters a second, and from one sound to the next.</summary>
    const int Speed = 38, Beat = 4;

    string m_text = "";
    float m_shown;
    Action? m_onOver;

    /// <summary>It writes on without a sound.</summary>
    public bool IsSilent { get; set; }

    Label Label => GetComponent<Label>()!;

    public void Write(string text, Action onOver)
    {
        (m_text, m_shown, m_onOver, IsSilent) = (text, 0, onOver, false);
        Show(0);
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_onOver is not { } onOver)
            return;
        var before = (int)m_shown;
        m_shown += Speed * Time.UnscaledDelta;
        var now = Math.Min((int)m_shown, m_text.Length);
        if (!IsSilent && now / Beat > before / Beat)
            UIMgr.instance.PlaySound(Sound, OtherManager.Voice_Building_Task);
        Show(now);
        if (now < m_text.Length)
            return;
        m_onOver = null;
        onOver();
    }

    /// <summary>The rest is there but can't be seen, so that no word jumps to the next line.</summary>
    void Show(int letters) => Label.Text = m_text[..letters] + Hidden + m_text[letters..] + "[-]";
}
