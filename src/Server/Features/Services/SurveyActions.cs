namespace Crownmere.Server;

/// <summary>The survey in the menu: whoever answers gets the gift of the table "prize_survey", once.</summary>
[Answers("UserAction")]
public sealed class SurveyActions(GameServer server) : ActionGroup(server)
{
    const string Submitted = "survey_submit";

    public override void Prepare(Player player) => player.Default(Submitted, 0);

    public JsonTree submitSurvey(Player player, JsonTree request)
    {
        if (player.State.GetInt(Submitted) != 0)
            throw new Refusal(Refusal.BadRequest);
        player.Notes["survey"] = MailActions.ReadAnswers(request.Tree("item"));
        player.State.SetInt(Submitted, 1);
        return JsonTree.Create("syncItem", player.Receive(Server.Tables["prize_survey"].GetSubJsonTree("reward")));
    }
}
