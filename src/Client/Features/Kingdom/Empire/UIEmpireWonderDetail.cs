namespace Crownmere;

/// <summary>
/// All about the capital of the empire or one of its fortresses. From the capital ways lead to the emperors, their titles and the stores.
/// </summary>
public sealed class UIEmpireWonderDetail : WonderPage
{
    const int LeastContent = 120;

    /// <summary>The first kingdom of an empire beyond the first one.</summary>
    const int LastOfFirst = 999;

    bool IsCapital => Type == WonderType.EmpireCapital;

    string empire_id => $"{Math.Max(1, curKid - LastOfFirst)}";

    /// <summary>Asks the server for all about a place of the empire, and shows it.</summary>
    public static void Show(int k, int wonderId) => WorldController.GetWonderView(k, wonderId, info =>
        UIMgr.instance.ShowUI("EmpireWonderDetailUI", JsonTree.Create("wonderId", wonderId, "data", info, "curKid", k)));

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(_ => UIWonderRule.Show(Id, IsCapital ? m_data.GetSubJsonTree("temple_list") : null));
        xButton("BtnStore").SetListener(static _ => UIEmpireStore.Show());
        xButton("BtnScore").SetListener(static _ => UIEmpireScoreReward.Show());
        xButton("BtnRank").SetListener(_ =>
        {
            if (IsCapital)
                UIEmpireRankMain.Show(empire_id);
            else
                UIEmpireRank.Show(empire_id, Id);
        });
        xButton("BtnGlory").SetListener(_ => UIEmpireReward.Show(empire_id));
        xButton("BtnTitle").SetListener(static _ => UIEmpireTitle.Show(""));
        xButton("BtnAdmire").SetListener(_ => UIEmpireAdmire.Show(empire_id));
        xButton("BtnRecord").SetListener(_ => UIEmperorRecord.Show(empire_id));
    }

    /// <summary>Marks the rewards for points when one waits.</summary>
    public void UpdateScorePoint(bool showPoint)
    {
        if (xSubObject("BtnScore").Active)
            xSubObject("BtnScore/Point").SetActive(showPoint);
    }

    protected override void UpdateUI()
    {
        ShowStage();
        UpdateOwner();
        foreach (var way in (ReadOnlySpan<string>)["CapitalBtns", "BtnStore", "BtnScore"])
            xSubObject(way).SetActive(IsCapital);
        xSubObject("area").ShowFoot(IsCapital);
        xButton("BtnRank").SetTextKey(IsCapital ? "bfRank2" : "bergRank");
        xSubObject("ways").LayRow();
        xSubObject("BtnScore/Point").SetActive(false);
        if (IsCapital)
            ZemActivityController.EmpireStageRewardView(null);

        var points = Row.GetFloat("score") * Span.Minute;
        xSubObject("points").SetActive(points >= 1);
        xLabel("CapturePoints").SetText(Localization.Get("Reward_Per_Min", points));
        xWidget<XWonderEffects>("Effects").Show(Id, Type, m_data);
        xWidget<UIGridEx>("content").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("ContainerInfo"), xWidget<Widget>("content").Height, LeastContent);
    }

    /// <summary>Whoever holds the capital is emperor in times of peace.</summary>
    void UpdateOwner()
    {
        if (m_data.GetString("name") is { Length: > 0 } name)
            ShowHolder(Localization.Get(IsCapital && !IsContested ? "emperorGloryTitel" : "holycity_8") + Markup.Escape(name),
                AllianceText, HolderHero, HolderSkin);
        else
            ShowHolder(Localization.Get("Maincity_167"), Localization.Get("word_notHaveing"), "", 0);
    }
}
