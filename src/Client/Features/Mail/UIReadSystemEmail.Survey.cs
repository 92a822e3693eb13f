namespace Crownmere;

/// <remarks>Surveys: a form in place of the gift, which whoever answers gets. Afterwards it shows the answers.</remarks>
public sealed partial class UIReadSystemEmail
{
    /// <summary>Three open questions; the other kind has questions of every sort.</summary>
    const int OpenSurvey = 1002;
    const string OneAnswer = "1", ManyAnswers = "2";

    bool IsOpenSurvey => m_mail.GetInt("tp") == OpenSurvey;

    bool IsAnswered => m_mail.GetInt("reward_fn") != 1;

    /// <summary>What there is to translate in the form.</summary>
    IEnumerable<Label> SurveyTexts => !MailBody.IsSurvey(m_mail) ? [] : Rows.SelectMany(static question => xOptions(question)
        .Select(static option => option.GetWidget<Label>("content2")).Prepend(question.GetWidget<Label>("Content")));

    /// <summary>The questions as they are shown.</summary>
    IEnumerable<GameObject> Rows => xWidget<XList>("SuriveyList").Select(static row => row.gameObject); // sic

    /// <summary>Both kinds as questions with an "id", a "type" and, to choose from, an "answer" of texts by their keys.</summary>
    List<JsonTree> Questions => IsOpenSurvey
        ? [.. m_mail.GetStringList("arr_con").Select(static (question, i) => JsonTree.Create("id", $"{i}", "question", question))]
        : m_mail.GetSubJsonTreeList("question_list");

    void ShowSurvey()
    {
        var isSurvey = MailBody.IsSurvey(m_mail);
        xSubObject("SurveyInfo").SetActive(isSurvey);
        if (!isSurvey)
            return;
        xWidget<XList>("SuriveyList").Fill(Questions, ShowQuestion);
        xWidget<XList>("SuriveyList").Layout(false);
        XListEx.UpdateReward(xWidget<XList>("SuriveyGiftList"), m_mail.GetSubJsonTree("reward"));
        xSubObject("SubmitBtn").SetListener(_ => Submit());
        UpdateSubmit();
        xWidget<UIGridEx>("SurveyInfo").ResetPositionAndAdjustParentSize();
    }

    void ShowQuestion(GameObject row, JsonTree question)
    {
        var (answers, isChoice) = (Answers(question.GetString("id")), question.GetString("type") is OneAnswer or ManyAnswers);
        row.GetWidget<Label>("Content").SetText(MailText.Word(question.GetString("question")));
        row.GetElement("InputItem").SetActive(!isChoice);
        row.GetElement("list").SetActive(isChoice);

        var input = row.GetWidget<TextInput>("InputItem");
        input.OnChange.Clear();
        (input.Value, input.IsLocked) = (isChoice ? "" : answers.FirstOrDefault() ?? "", IsAnswered);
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

    /// <summary>What the player has answered before.</summary>
    List<string> Answers(string id) => !IsAnswered ? []
        : IsOpenSurvey ? [.. m_mail.GetString("survey").Split(',').Where((_, place) => $"{place}" == id)]
        : m_mail.GetSubJsonTreeList("survey").Find(answer => answer.GetString("id") == id)?.GetStringList("con") ?? [];

    void Choose(GameObject question, GameObject chosen, bool onlyOne)
    {
        if (IsAnswered)
            return;
        foreach (var option in xOptions(question))
            if (option == chosen || onlyOne)
                option.GetElement("dui").SetActive(option == chosen && !IsChosen(option));
        UpdateSubmit();
    }

    /// <summary>The three open questions want at least one word.</summary>
    void UpdateSubmit() =>
        xButton("SubmitBtn").IsEnabled = !IsAnswered && (!IsOpenSurvey || Rows.Any(static question => Written(question).Length > 0));

    void Submit()
    {
        if (IsOpenSurvey)
        {
            // A comma parts the answers.
            var answers = string.Join(',', Rows.Select(static question => Written(question).Replace(',', ';')));
            Mails.GetSurveyItemMailReward(m_mailtype, answers, mailId, OnAnswered);
            return;
        }
        Mails.GetSurveyQuestionMailReward(m_mailtype, [.. Questions.Zip(Rows, static (question, row) => JsonTree.Create(
            "id", question.GetString("id"), "con", row.GetElement("list").ActiveSelf
                ? xOptions(row).Where(IsChosen).Select(static option => option.Name).ToList() : [Written(row)]))], mailId, OnAnswered);
    }

    void OnAnswered(JsonTree reply)
    {
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        UIMgr.instance.PlaySound("sound/click_finish", "Voice_Building_Task2");
        Mails.ReadMail(m_mailtype, mailId, WhileOpen(UpdateReadEmail));
    }

    static IEnumerable<GameObject> xOptions(GameObject question) =>
        question.GetWidget<XList>("list").Select(static option => option.gameObject);

    static bool IsChosen(GameObject option) => option.GetElement("dui").ActiveSelf;

    static string Written(GameObject question) => question.GetWidget<TextInput>("InputItem").Value;
}
