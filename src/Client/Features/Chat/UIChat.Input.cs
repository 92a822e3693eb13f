namespace Crownmere;

/// <remarks>What the player writes.</remarks>
public sealed partial class UIChat
{
    /// <summary>Words that open a tool for whoever looks for a fault, and aren't sent.</summary>
    static readonly Dictionary<string, Action> s_tools = new()
    {
        ["trace46"] = static () => UIShowException.Show(""),
        ["trace47"] = static () =>
        {
            DebugInfo.showDebug = !DebugInfo.showDebug;
            DebugInfo.DumpResourceInfo();
        },
        ["netrec"] = static () =>
        {
            UIMgr.instance.CloseUI(Name);
            UIShowWebLog.Show();
        },
    };

    /// <summary>The link that came with the text in the field, if it has one.</summary>
    JsonTree? m_realInfo;

    Draft m_draft = null!;

    TextInput m_input => xWidget<TextInput>("words");

    void StartInput()
    {
        m_input.SetInputCharacterLimitByCfg("chat");
        m_input.OnSubmit.Add(Send);
        m_draft = new(m_input);
        xButton("btn").SetListener(_ => Send());
        xButton("btnGoldenEgg").SetListener(static _ => UIGoldenEggBackpack.Show(ChatController.DiamondEgg));
        xButton("btn_bq").SetListener(_ => Emoji.SetActive(!Emoji.ActiveSelf));
        PlayerEvents.SetEventListener("Send_BiaoQing", this, SendBiaoQing);
    }

    GameObject Emoji => xSubObject("ContainerBQ");

    /// <summary>A text that came with the chat goes to whichever channel the player chooses. His own words wait in theirs.</summary>
    void ShowText(string text)
    {
        m_realInfo = text == "" ? null : ChatController.GetBBCodeStruct(text);
        if (m_realInfo?.GetString("content") is { } place)
            m_draft.Begin("chat " + place, place);
        Emoji.SetActive(false);
        xSubObject("btnGoldenEgg").SetActive(Features.CheckFeatureIsUnlock("GOLD_EGG"));
    }

    void ShowDraft()
    {
        if (m_realInfo is null)
            m_draft.Begin($"chat {m_channel} {(m_channel == ChatType.Union ? Alliance.gid : "")}");
    }

    void SendBiaoQing(XEvent e)
    {
        if (e.ps.GetInt("bq_form") != (int)XBQ_VIEW.ChatUI)
            return;
        m_input.Value += e.ps.GetString("bqId");
        Touches.Selected = m_input.gameObject;
        Emoji.SetActive(false);
    }

    /// <summary>Says what stands in the field.</summary>
    void Send()
    {
        var typed = m_input.Value;
        if (ChatController.SaysNothing(typed))
            return;
        if (s_tools.TryGetValue(typed.Trim(), out var open))
        {
            open();
            return;
        }
        // What he may not say yet waits in the field.
        if (!Chat.SendChat(m_channel, ChatController.Dress(m_realInfo, typed)))
            return;
        m_input.Value = "";
        m_realInfo = null;
        ShowDraft();
        Emoji.SetActive(false);
        Touches.Selected = m_input.gameObject;
    }

    /// <summary>While the player is banned, he sees for how long.</summary>
    void UpdateUserForbidStatus()
    {
        var (left, clock) = (Chat.BanLeft, xWidget<XCountdown>("lab_forbid"));
        xSubObject("words").SetActive(left is null);
        clock.gameObject.SetActive(left is not null);
        clock.stringFormatStr = Localization.Get("forbidCD");
        if (left < 0)
        {
            clock.StopCountDown();
            clock.Label.SetText(Localization.Get("banForever"));
        }
        else if (left is { } seconds)
        {
            clock.StartCountdown(seconds, UpdateUserForbidStatus);
        }
    }
}
