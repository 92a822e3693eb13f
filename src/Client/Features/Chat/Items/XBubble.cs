namespace Crownmere;

/// <summary>
/// Words in a balloon, or an emoji in their place. Links in them can be followed, a long press offers to copy them, and the button beside
/// them shows their translation and the original in turn.
/// </summary>
public sealed class XBubble : XUIBehaviour
{
    const int Rim = 14, Margin = 9, Least = 46, Emoji = 60, Beside = 8, LongPress = 2;

    /// <summary>The balloon grows to the left, as the player's own do.</summary>
    public bool isRight;

    string m_text = "";
    IReadOnlyDictionary<string, Action<List<string>>> m_commands = new Dictionary<string, Action<List<string>>>();
    int m_pressed;

    Label Content => xLabel("content");

    /// <param name="text">With its colours and links.</param>
    /// <param name="emoji">The number of the emoji that stands for all words; "" for none.</param>
    /// <param name="balloon">The sprite behind the words.</param>
    /// <param name="commands">What the links do.</param>
    public void Show(string text, string emoji, string balloon, IReadOnlyDictionary<string, Action<List<string>>> commands)
    {
        (m_text, m_commands) = (text, commands);
        xSubObject("bqContainer").SetActive(emoji != "");
        if (emoji != "")
            xWidget<XBiaoQing>("bq").SetID(emoji, XBQ_VIEW.None);
        xWidget<Sprite>("bg").SetSpriteName(balloon);
        Content.gameObject.SetActive(emoji == "");
        Content.gameObject.SetPressListener((_, isDown) => m_pressed = isDown ? Now : m_pressed);
        Content.gameObject.SetListener(_ => OnTap(), "NULL");
        Fit(text);
    }

    /// <summary>Sets what the small buttons do; one without a task is hidden.</summary>
    public void SetButtons(Action? translate, Action? report)
    {
        foreach (var (name, action) in (ReadOnlySpan<(string, Action?)>)[("btn", translate), ("btn_report", report)])
        {
            xSubObject(name).SetActive(action is not null);
            xSubObject(name).SetListener(_ => action?.Invoke());
        }
    }

    /// <summary>Shows the translation, or the original again.</summary>
    /// <param name="plain">The words alone.</param>
    /// <param name="dress">Gives a translation its links.</param>
    public void Translate(string plain, Func<string, string> dress)
    {
        if (Content.Text != m_text)
        {
            Refit(m_text);
            return;
        }
        var asked = m_text;
        TranslateMgr.Instance.Translate(plain, reply =>
        {
            // The line may be gone by now, or another one.
            if (this.IsAlive() && asked == m_text)
                Refit(dress(reply.GetString("content")));
        });
    }

    void Refit(string text)
    {
        Fit(text);
        gameObject.GetComponentInParent<XChatItemBase>()?.OnResized();
    }

    /// <summary>Sizes the balloon, and puts the buttons beside it.</summary>
    void Fit(string text)
    {
        var content = Content;
        var balloon = xWidget<Sprite>("bg");
        var side = isRight ? -1 : 1;
        content.Text = text;
        var (width, height) = content.gameObject.ActiveSelf ? (content.Width, content.Height) : (Emoji, Emoji);
        (balloon.Width, balloon.Height) = (Math.Max(width + 2 * Rim, Least), height + 2 * Margin);
        balloon.gameObject.LocalPosition = default;
        content.gameObject.LocalPosition = new(side * Rim, -Margin, 0);
        xSubObject("bqContainer").LocalPosition = new(side * balloon.Width / 2f, -balloon.Height / 2f, 0);
        var x = balloon.Width + Beside;
        foreach (var name in (ReadOnlySpan<string>)["btn", "btn_report"])
        {
            var button = xWidget<Widget>(name);
            button.gameObject.LocalPosition = new(side * x, -(balloon.Height - button.Height) / 2f, 0);
            x += button.Width + Beside;
        }
        GetComponent<Widget>()!.Height = balloon.Height;
    }

    void OnTap()
    {
        if (Now - m_pressed < LongPress)
        {
            TextLinks.Follow(Content, m_commands);
            return;
        }
        var text = Content.Text;
        UICopyContent.Show(0, 0, _ => OtherManager.getInstance().SetSystemCopyContent(text, false), Content);
    }
}
