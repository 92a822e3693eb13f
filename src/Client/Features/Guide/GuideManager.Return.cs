namespace Crownmere;

/// <remarks>
/// Nobody gets stuck: when a player stands in the city and nothing leads him, because he closed a screen or had nothing to pay with,
/// the present part of the guide begins again, and after some tries he does without it.
/// </remarks>
public sealed partial class GuideManager
{
    const int MostTries = 3;

    int m_tries;
    bool m_wasLost;

    /// <summary>The city lies free, and no answer or motion is awaited.</summary>
    static bool IsLost => TaskController.isGuiding && UIMain.inCity && GlobalManager.currentState is { name: GlobalManager.SN_CITY }
        && UIMgr.instance is { isInputEnabled: true } screens && screens.IsUIActive("MainCityUI")
        && !screens.CheckUIOpenExceptName("CityMenuUI", 0)
        && !screens.IsUIActive(UIScreenMask.Name) && GlobalManager.requestMgr.curReq is null;

    public override void SmartUpdate()
    {
        // What is over in a moment needs no help.
        var isLost = m_wasLost && IsLost;
        m_wasLost = !isLost && IsLost;
        if (isLost)
            StartAgain();
    }

    void StartAgain()
    {
        if (++m_tries > MostTries)
            AddCloseGuide(guideMap.Values.Where(step => !IsClose(step.recordId)).MinBy(static step => step.recordNum)!.recordId);
        m_jumpBuildId = "";
        InitOpenGuide();
        TriggerGuide("EnterCity", "true");
    }
}
