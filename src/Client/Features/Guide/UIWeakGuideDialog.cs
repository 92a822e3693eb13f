namespace Crownmere;

/// <summary>The steward asks the player what he would like to do next.</summary>
public sealed class UIWeakGuideDialog : XUI
{
    const int MostAnswers = 2;

    /// <summary>The hint that asks.</summary>
    string guideID = "";

    public UIWeakGuideDialog() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="info">What he says ("content"), and the answers ("button"): each with a "labelKey", and what it does in "data".</param>
    public static void Show(JsonTree info, string gid) =>
        UIMgr.instance.ShowUI("WeakGuideDialogUI", JsonTree.Create("info", info, "gid", gid));

    public override void OnShow(XEvent e)
    {
        xWidget<Widget>(XScreenModalShade.screenModalShadeName).Alpha = GuideTalk.Shade;
        guideID = e.ps.GetString("gid");
        xLabel("name").SetTextKey("hero_name_cassio");
        xLabel("content").SetTextKey(e.ps.GetString("info.content"));
        var answers = e.ps.GetSubJsonTreeList("info.button");
        for (var i = 1; i <= MostAnswers; i++)
        {
            var answer = answers.ElementAtOrDefault(i - 1);
            xSubObject($"task_{i}").SetActive(answer is not null);
            xLabel($"tf_task_{i}").SetTextKey(answer?.GetString("labelKey") ?? "");
            xButton($"task_{i}").SetListener(_ => Take(answer!.GetString("data.type"), answer.GetString("data.params")));
        }
        xSubObject("answers").LayRow(gap: 12);
    }

    void Take(string type, string gid)
    {
        CloseUI();
        if (type == "goto")
            UIMgr.instance.OnEvent(UIStrongestUnion.Name, nameof(CloseUI));
        if (type == "finish")
            WeakGuideManager.GetGuideByID(gid)?.IsDone = true;
        GuideManager.Tell("WeakGuideStepComplete", guideID);
        if (type == "goto" && WeakGuideManager.GetGuideByID(gid) is { } next)
            WeakGuideManager.excuteGuide(next);
    }
}
