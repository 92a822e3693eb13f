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
    IEnumerable<Label> SurveyTexts => !MailBody.IsSurvey(m_mail) ? [] : xWidget<XList>("SuriveyList").SelectMany(static question => // sic
        xOptions(question.gameObject).Select(static option => option.gameObject.GetWidget<Label>("content2")).Prepend(question.gameObject.GetWidget<Label>("Content")));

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
        : IsOpenSurvey ? m_mail.GetString("survey").Split(',') is var all && int.Parse(id) is var place && place < all.Length ? [all[place]] : []
        : m_mail.GetSubJsonTreeList("survey").Find(answer => answer.GetString("id") == id)?.GetStringList("con") ?? [];

    void Choose(GameObject question, GameObject chosen, bool onlyOne)
    {
        if (IsAnswered)
            return;
        foreach (var option in xOptions(question))
            if (option.gameObject == chosen || onlyOne)
                option.gameObject.GetElement("dui").SetActive(option.gameObject == chosen && !chosen.GetElement("dui").ActiveSelf);
        UpdateSubmit();
    }

    /// <summary>The three open questions want at least one word.</summary>
    void UpdateSubmit() => xButton("SubmitBtn").IsEnabled = !IsAnswered && (!IsOpenSurvey || Written.Any(static answer => answer.Length > 0));

    IEnumerable<string> Written => xWidget<XList>("SuriveyList").Select(static question => question.gameObject.GetWidget<TextInput>("InputItem").Value);

    void Submit()
    {
        if (IsOpenSurvey)
        {
            // A comma parts the answers.
            var answers = string.Join(',', Written.Select(static answer => answer.Replace(',', ';')));
            Mails.GetSurveyItemMailReward(m_mailtype, answers, mailId, OnAnswered);
            return;
        }
        Mails.GetSurveyQuestionMailReward(m_mailtype, [.. Questions.Zip(xWidget<XList>("SuriveyList"), static (question, row) => JsonTree.Create(
            "id", question.GetString("id"), "con", row.gameObject.GetElement("list").ActiveSelf
                ? xOptions(row.gameObject).Where(static option => option.gameObject.GetElement("dui").ActiveSelf).Select(static option => option.gameObject.Name).ToList()
                : [row.gameObject.GetWidget<TextInput>("InputItem").Value]))], mailId, OnAnswered);
    }

    void OnAnswered(JsonTree reply)
    {
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        UIMgr.instance.PlaySound("sound/click_finish", "Voice_Building_Task2");
        Mails.ReadMail(m_mailtype, mailId, WhileOpen(UpdateReadEmail));
    }

    static XList xOptions(GameObject question) => question.GetWidget<XList>("list");
}
