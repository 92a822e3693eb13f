namespace Crownmere.Server;

/// <remarks>Surveys: whoever answers gets the gift, once.</remarks>
public sealed partial class MailActions
{
    const int LongestAnswer = 200;

    /// <summary>Answers to the three open questions, joined by commas.</summary>
    public JsonTree getSurveyItemMailReward(Player player, JsonTree request) =>
        Reward(player, request, MailKind.OpenSurvey, request.Text("item"));

    /// <summary>For each question its "id" and as "con" what was chosen or written.</summary>
    public JsonTree getSurveyQuestionMailReward(Player player, JsonTree request) =>
        Reward(player, request, MailKind.Survey, ReadAnswers(request.Tree("item")));

    /// <summary>Answers as a form sends them.</summary>
    internal static List<JsonTree> ReadAnswers(JsonTree form)
    {
        var answers = form.GetSubJsonTreeList("item")
            .ConvertAll(static answer => JsonTree.Create("id", answer.Id("id"), "con", answer.GetStringList("con")));
        return answers.Exists(static answer => answer.GetStringList("con").Exists(static text => text.Length > LongestAnswer))
            ? throw new Refusal(Refusal.BadRequest) : answers;
    }

    JsonTree Reward(Player player, JsonTree request, MailKind kind, object answers)
    {
        var mail = Take(player, request.Id("mail"));
        if (MailKinds.Of(mail) != kind || mail.GetInt("reward_fn") == 0)
            throw new Refusal(Refusal.BadRequest);
        mail["survey"] = answers;
        var goods = Claim(player, mail);
        TellCounts(player);
        return JsonTree.Create("syncItem", goods);
    }
}
