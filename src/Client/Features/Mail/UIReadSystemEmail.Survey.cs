namespace Crownmere;

/// <remarks>Surveys: a form in place of the gift, which whoever answers gets.</remarks>
public sealed partial class UIReadSystemEmail
{
    SurveyForm Survey => xWidget<SurveyForm>("SurveyInfo");

    /// <summary>Three open questions; the other kind has questions of every sort.</summary>
    bool IsOpenSurvey => MailKinds.Of(m_mail) == MailKind.OpenSurvey;

    /// <summary>Both kinds as questions that the form knows.</summary>
    List<JsonTree> Questions => IsOpenSurvey
        ? [.. m_mail.GetStringList("arr_con").Select(static (question, i) => JsonTree.Create("id", $"{i}", "question", question))]
        : m_mail.GetSubJsonTreeList("question_list");

    void ShowSurvey()
    {
        var isSurvey = MailKinds.IsSurvey(m_mail);
        Survey.gameObject.SetActive(isSurvey);
        if (isSurvey)
            Survey.Show(Questions, m_mail.GetSubJsonTree("reward"), m_mail.GetInt("reward_fn") == 1 ? null : Answers, Submit, IsOpenSurvey);
    }

    /// <summary>What the player has answered before.</summary>
    List<string> Answers(string id) => IsOpenSurvey
        ? [.. m_mail.GetString("survey").Split(',').Where((_, place) => $"{place}" == id)]
        : m_mail.GetSubJsonTreeList("survey").Find(answer => answer.GetString("id") == id)?.GetStringList("con") ?? [];

    void Submit(List<JsonTree> answers)
    {
        if (IsOpenSurvey)
            // A comma parts the answers.
            Mails.GetSurveyItemMailReward(m_mailtype, string.Join(',', answers.Select(static answer =>
                answer.GetStringList("con").FirstOrDefault("").Replace(',', ';'))), mailId, OnAnswered);
        else
            Mails.GetSurveyQuestionMailReward(m_mailtype, answers, mailId, OnAnswered);
    }

    void OnAnswered(JsonTree reply)
    {
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        PlayTaken();
        Mails.ReadMail(m_mailtype, mailId, WhileOpen(UpdateReadEmail));
    }
}
