namespace Crownmere;

/// <summary>
/// Says beside a field, while the player types, whether he can have the name. The server is asked when he pauses; a new letter calls
/// the question off. The line's layout is the part "name_check".
/// </summary>
sealed class NameCheck(XUI screen, string line)
{
    const float Pause = 0.5f;

    Action? m_question;

    /// <param name="ask">How the server is asked; its answer is the "code".</param>
    /// <param name="mayBeShort">Names that may be short are judged by the server alone.</param>
    public void Ask(TextInput field, Action<string, UIEventCallback> ask, bool mayBeShort = false)
    {
        m_question = null;
        var isEmpty = field.Value == "";
        screen.xSubObject(line).SetActive(!isEmpty);
        if (isEmpty)
            return;
        if (field.Value.Length < NameRules.Shortest && !mayBeShort)
        {
            Show(NameRules.Bad, "clan_function_79");
            return;
        }
        Action question = () => ask(field.Value, reply => Show(reply.GetInt("code"), mayBeShort ? "short_name_bad" : "clan_function_79"));
        m_question = question;
        screen.CallLater(Pause, () =>
        {
            if (question == m_question && screen.IsActive())
                question();
        });
    }

    /// <summary>Asks once more about the same name, which somebody else may have taken by now.</summary>
    public void AskAgain() => m_question?.Invoke();

    public void Hide()
    {
        m_question = null;
        screen.xSubObject(line).SetActive(false);
    }

    /// <param name="rule">The text key of what a name must be like.</param>
    void Show(int code, string rule)
    {
        var at = screen.xSubObject(line);
        at.GetWidget<Label>("Label").SetText(code switch
        {
            NameRules.Bad => Localization.Get(rule),
            NameRules.Taken => Localization.Get("clan_function_80"),
            _ => "",
        });
        at.GetElement("true").SetActive(code == NameRules.Free);
    }
}
