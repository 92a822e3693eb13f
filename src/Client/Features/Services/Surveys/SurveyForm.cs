namespace Crownmere;

/// <summary>Questions with a gift for whoever answers them. Afterwards it shows the answers. Its layout is the part "survey".</summary>
public sealed class SurveyForm : XUIBehaviour
{
    const string OneAnswer = "1", ManyAnswers = "2";

    bool m_isAnswered, m_needsWord;

    /// <summary>What there is to translate in the form.</summary>
    public IEnumerable<Label> Texts => Rows.SelectMany(static question => Options(question)
        .Select(static option => option.GetWidget<Label>("content2")).Prepend(question.GetWidget<Label>("Content")));

    /// <summary>The questions as they are shown.</summary>
    IEnumerable<GameObject> Rows => xWidget<XList>("SuriveyList").Select(static row => row.gameObject); // sic

    /// <param name="questions">Each with an "id", a "type" and, to choose from, an "answer" of texts by their keys.</param>
    /// <param name="reward">What the answers bring.</param>
    /// <param name="answers">What was answered to a question; null while the form is open.</param>
    /// <param name="submit">Gets for each question its "id" and as "con" what was chosen or written.</param>
    /// <param name="needsWord">The form wants at least one written word.</param>
    public void Show(List<JsonTree> questions, JsonTree? reward, Func<string, List<string>>? answers, Action<List<JsonTree>> submit,
        bool needsWord = false)
    {
        (m_isAnswered, m_needsWord) = (answers is not null, needsWord);
        xWidget<XList>("SuriveyList").Fill(questions, (row, question) =>
            ShowQuestion(row, question, answers?.Invoke(question.GetString("id")) ?? []));
        xWidget<XList>("SuriveyList").Layout(false);
        XListEx.UpdateReward(xWidget<XList>("SuriveyGiftList"), reward);
        xSubObject("SubmitBtn").SetListener(_ => submit([.. questions.Zip(Rows, static (question, row) => JsonTree.Create(
            "id", question.GetString("id"), "con", row.GetElement("list").ActiveSelf
                ? Options(row).Where(IsChosen).Select(static option => option.Name).ToList()
                : Written(row) is { Length: > 0 } words ? [words] : []))]));
        UpdateSubmit();
        GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    static IEnumerable<GameObject> Options(GameObject question) =>
        question.GetWidget<XList>("list").Select(static option => option.gameObject);

    static bool IsChosen(GameObject option) => option.GetElement("dui").ActiveSelf;

    static string Written(GameObject question) => question.GetWidget<TextInput>("InputItem").Value;

    void ShowQuestion(GameObject row, JsonTree question, List<string> answers)
    {
        var isChoice = question.GetString("type") is OneAnswer or ManyAnswers;
        row.GetWidget<Label>("Content").SetText(MailText.Word(question.GetString("question")));
        row.GetElement("InputItem").SetActive(!isChoice);
        row.GetElement("list").SetActive(isChoice);

        var input = row.GetWidget<TextInput>("InputItem");
        input.OnChange.Clear();
        (input.Value, input.IsLocked) = (isChoice ? "" : answers.FirstOrDefault() ?? "", m_isAnswered);
        input.OnChange.Add(UpdateSubmit);
        row.GetWidget<XList>("list").Fill(isChoice ? question.GetSubJsonTree("answer")?.GetKeys() ?? [] : [], (option, key) =>
        {
            option.Name = key;
            option.GetWidget<Label>("content2").SetText(MailText.Word(question.GetString("answer." + key)));
            option.GetElement("dui").SetActive(answers.Contains(key));
            option.SetListener(_ => Choose(row, option, question.GetString("type") == OneAnswer));
        });
        row.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    void Choose(GameObject question, GameObject chosen, bool onlyOne)
    {
        if (m_isAnswered)
            return;
        foreach (var option in Options(question))
            if (option == chosen || onlyOne)
                option.GetElement("dui").SetActive(option == chosen && !IsChosen(option));
        UpdateSubmit();
    }

    void UpdateSubmit() => xButton("SubmitBtn").IsEnabled =
        !m_isAnswered && (!m_needsWord || Rows.Any(static question => Written(question).Length > 0));
}
