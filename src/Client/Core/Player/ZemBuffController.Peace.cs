using System.Collections;

namespace Crownmere;

/// <remarks>Raises the peace shield, and warns before steps that matter while an attack is under way.</remarks>
public sealed partial class ZemBuffController
{
    public const string DONT_REMIND_FLAG = "DONT_REMIND_FLAG";
    public const string DONT_REMIND_FLAG_FORVER = "DONT_REMIND_FLAG_FORVER"; // sic

    /// <summary>Seconds in which the server should have answered.</summary>
    const float AnswerTime = 3;

    /// <summary>Helpers, and the garrison.</summary>
    static readonly string[] s_guests = ["helpFormation.soldier", "holdFormation.soldier"];

    JsonTree? helpFormation;
    double reqHelpFormationTime;

    /// <summary>Whether the player still wants to be warned.</summary>
    public static bool IsNeedPopupTip() => PlayerPrefsManager.GetInt(DONT_REMIND_FLAG_FORVER, 0) == 0;

    public bool IsBattleWithin24Hours() =>
        Player.GetInt("attack_start_time") is not 0 and var start && Math.Abs(start - Now) < Span.Day;

    /// <summary>Raises the peace shield, if the city may have it and the player agrees to what it costs.</summary>
    public void RequestSetPeaceBuff(XCallbackFunc? cb) => StartRoutine(RequestSetPeaceBuffAsync(cb));

    /// <param name="cb">Gets the reply.</param>
    /// <param name="losses">Whom the player knows to leave with it, such as "guests": 1.</param>
    public void DoRequestSetPeaceBuff(XCallbackFunc? cb, JsonTree? losses = null) =>
        Ask("WorldwarAction.setPeaceBuff", losses ?? new(), data =>
        {
            Player.SetInt(PeacePause, data.GetInt(PeacePause), true);
            cb?.Invoke(data);
        });

    public void RequestDelPeaceBuff() => ZemBridge.instance.Request("WorldwarAction.delPeaceBuff", new());

    /// <summary>Calls back when nobody attacks, or when the player goes on all the same. What he has agreed to still holds.</summary>
    public IEnumerator CheckTip(XCallbackFunc cb) => AskWhenAttacked(Agreement.AfterQuestion(() => cb(JsonTree.Empty)));

    IEnumerator AskWhenAttacked(Action then)
    {
        JsonTree? marches = null;
        WatchTower.GetArmyInfoLog(log => marches = log);
        while (marches is null)
            yield return null;
        if (marches.GetSubJsonTreeList("log").Exists(IsAttack))
        {
            var question = this.StartCoroutine<string>(UIMgr.instance.ShowOKCancelMessageBoxAsync("WarCraze_tips2"));
            yield return question.coroutine;
            if (question.Value != "ok")
                yield break;
        }
        then();
    }

    IEnumerator RequestSetPeaceBuffAsync(XCallbackFunc? cb)
    {
        var level = ConfigManager.rules.GetInt("peace_unlock");
        if (City.GetBuildLv("B1") < level)
        {
            UIMgr.instance.ShowMessage(Localization.Get("msg_unlock_castleLv", level));
            yield break;
        }
        if (gameObject.GetHallowrController()?.Worn is not null)
        {
            UIMgr.instance.ShowMessage("msg_paix_04");
            yield break;
        }
        if (IsOnWondersLand || IsWarFeverState())
        {
            UIMgr.instance.ShowMessage(IsOnWondersLand ? "peace_not_here" : "WarCraze_tips1");
            yield break;
        }
        if (reqHelpFormationTime > 0 && Time.RealNow < reqHelpFormationTime + AnswerTime)
            yield break;

        helpFormation = null;
        gameObject.GetComponent<ZemSocketController>()?.SendMsg(ZemMsgNo.REQ_EMBASSY_HELP, new JsonTree());
        reqHelpFormationTime = Time.RealNow + AnswerTime;
        while (helpFormation is null)
            yield return EndOfFrame.Instance;
        reqHelpFormationTime = 0;
        var hasGuests = s_guests.Any(kind => helpFormation.GetSubJsonTreeList(kind).Exists(static troop => troop.GetInt("v") >= 1));

        var prison = this.StartCoroutine<ReqResult>(ZemCityController.PrisonViewAsync());
        yield return prison.coroutine;
        if (prison.Value is not { error: "ok" } view)
            yield break;
        var hasPrisoners = view.res.GetSubJsonTreeList("jailList").Count > 0;
        var losses = JsonTree.Create("guests", hasGuests ? 1 : 0, "prisoners", hasPrisoners ? 1 : 0);
        var question = !hasPrisoners ? "notice_paix_01" : hasGuests ? "notice_paix_both" : "notice_release_prisoner";
        if (hasGuests || hasPrisoners)
            UIMgr.instance.ShowOKCancelMessageBox(question, () => DoRequestSetPeaceBuff(cb, losses));
        else
            DoRequestSetPeaceBuff(cb, losses);
    }

    void OnEmbassyHelp(XEvent e) => helpFormation = e.ps;

    static bool IsAttack(JsonTree march) =>
        march.GetInt("type") == 2 && march.GetInt("offensive.tp") == 1 && march.GetInt("offensive.end_time") > Now;
}
