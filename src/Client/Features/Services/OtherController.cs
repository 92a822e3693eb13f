namespace Crownmere;

/// <summary>What the player wishes and thinks, for the server to keep.</summary>
public sealed partial class OtherController : XActorBehaviour
{
    const string Submitted = "survey_submit";

    /// <summary>Whether the player may still answer the survey.</summary>
    public bool CheckCanSurvey => Features.CheckFeatureIsUnlock("QUESTION") && CheckAlreadySurvery();

    /// <summary>True until the survey is answered, whatever the name says.</summary>
    public bool CheckAlreadySurvery() => Player.GetInt(Submitted) == 0; // sic

    /// <summary>Chooses the language that chat is translated into. What was said in the one before goes.</summary>
    public void SetLocalDeviceLang(string lang)
    {
        // What was said in the new one may be here before the answer.
        Chat.ClearLocalChatMsg();
        Ask("ChatAction.setChatLang", JsonTree.Create("lang", lang), _ => Player.SetString("chat_l", lang, false));
    }

    public void SubmitSurvey(List<JsonTree> answers, UIEventCallback? cb) =>
        Ask("UserAction.submitSurvey", JsonTree.Create("item", JsonTree.Create("item", answers)), reply =>
        {
            Player.SetInt(Submitted, 1, true);
            cb?.Invoke(reply);
        });
}

public static partial class GameObjectComponentEx
{
    public static OtherController GetOtherController(this GameObject go) => go.GetComponent<OtherController>()!;
}
