/*
 * Fills a SurveyForm from the "prize_survey" config and sends the answers through OtherController,
 * which marks the survey as answered when the reply comes. Show doesn't check whether the player
 * may still answer; the city's ShowSurvey does that before it calls.
 */
namespace Crownmere;

/// <summary>Asks the player how he likes the game, once, and thanks him with a gift.</summary>
public sealed class UIPrizeSurvery : XUI // sic
{
    const int Edge = 12;

    public UIPrizeSurvery() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("PrizeSurveryUI");

    public override void OnShow(XEvent e)
    {
        var survey = ConfigManager.GetConfig("prize_survey")!;
        // Null for the answers keeps the form open to input.
        xWidget<SurveyForm>("form").Show(survey.GetSubJsonTreeList("question_list"), survey.GetSubJsonTree("reward"), null, Submit);
        xWidget<UIGridEx>("Content").ResetPositionAndAdjustParentSize();
        // The frame takes its height from the content, so the content must be laid out first.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("Content").Height + Edge);
    }

    void Submit(List<JsonTree> answers) => GlobalManager.main_actor.GetOtherController().SubmitSurvey(answers, WhileOpen(reply =>
    {
        CloseUI();
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        UIMgr.instance.ShowMessage("survey_thanks");
    }));
}
