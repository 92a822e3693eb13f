using System.Collections;

namespace Crownmere;

/// <summary>The game while the player is at home: loads the city and shows the screen that he saw last.</summary>
public sealed class CityState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    /// <summary>Seconds between two times at which unused things are let go.</summary>
    const int m_unloadInterval = 30;

    float m_nextUnloadTime;

    public override void Start(JsonTree cfg)
    {
        m_nextUnloadTime = Time.RealNow + m_unloadInterval;
        if (!UIMgr.instance.IsLandscape)
            UIMgr.instance.SetScreenOrientation(true);
        base.Start(cfg);
        m_startOK = false;
        LoadingMgr.instance.LoadScene("zhucheng", null, OnSceneLoadOver);
    }

    public override void OnSmartUpdateIngorePause()
    {
        base.OnSmartUpdateIngorePause();
        if (Time.RealNow <= m_nextUnloadTime)
            return;
        m_nextUnloadTime = Time.RealNow + m_unloadInterval;
        ResourceManager.UnloadUnusedResources(false, false);
    }

    public override void End()
    {
        GlobalManager.StopBackGroundMusic();
        base.End();
    }

    IEnumerator OnSceneLoadOver(string name, JsonTree ps)
    {
        UIMgr.instance.eventService.FireEvent("enter_city");
        m_startOK = true;
        GlobalManager.PlayBackGroundMusic(ConfigManager.misc.GetString("bgm_main"));
        // The campaign may have gone on since the player saw it.
        if (UIOpenRecordMgr.instance.GetFullScreenUIRecordList().LastOrDefault()?.uiName == "LevelUI")
            Doors.Open("UILevel.ShowLatest");
        else
            yield return m_owner.StartRoutine(UIOpenRecordMgr.instance.ShowLastUIAsync());
        yield return m_owner.StartRoutine(UIOpenRecordMgr.instance.ShowWaitUIAsync());
    }
}

/// <summary>The scene behind the city's screen.</summary>
sealed class CityScene : IBuiltIns
{
    public void Add() => BuiltIn.Add<Scene>("zhucheng", () => new(() => { }));
}
