using System.Collections;

namespace Crownmere;

/// <summary>
/// The game while the player is at home: loads the city and shows the screen that he saw last. Behind it, his hang-up team
/// fights the monsters of his latest level, wave after wave, as long as a screen shows that.
/// </summary>
public sealed partial class CityState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    /// <summary>Seconds between two times at which unused things are let go.</summary>
    const int m_unloadInterval = 30;

    MainlineController m_mainlineCtrl = null!;
    double m_nextUnloadTime;
    bool m_isPageOpen;

    public override bool isNeedRecord => false;

    /// <summary>The page to which the player comes back is there, too: what he has asked for meanwhile opens over it.</summary>
    public override bool isStartOK => m_startOK && m_isPageOpen;

    public override void Start(JsonTree cfg)
    {
        GlobalManager.Log("1 m_startOK false");
        m_startOK = m_isPageOpen = false;
        m_mainlineCtrl = Campaign;
        levelCfg = null;
        m_nextWaveTime = 0;
        m_isTeamComing = false;
        m_nextUnloadTime = Time.RealNow + m_unloadInterval;
        if (!UIMgr.instance.IsLandscape)
            UIMgr.instance.SetScreenOrientation(true);
        if (m_mainlineCtrl.IsTeamKnown)
            MoveIn(cfg);
        else
            m_mainlineCtrl.ViewFormation(0, _ => MoveIn(cfg), true);
    }

    public override void OnSmartUpdateIngorePause()
    {
        if (Time.RealNow <= m_nextUnloadTime)
            return;
        m_nextUnloadTime = Time.RealNow + m_unloadInterval;
        ResourceManager.UnloadUnusedResources(false, false);
    }

    public override void End()
    {
        SceneCamera.GotoState("Idle");
        base.End();
    }

    void MoveIn(JsonTree cfg)
    {
        // The player may have been sent back to the log-in while the server answered, and may even have come in anew.
        if (GlobalManager.currentState != this || m_statePs != cfg)
            return;
        cfg.SetBool("team_empty", m_mainlineCtrl.teamCacheForGuaji.Count == 0);
        base.Start(cfg);
        m_startOK = false;
        levelCfg = ConfigManager.GetConfig("barrier", m_mainlineCtrl.GetLatestLevel());
        LoadingMgr.instance.LoadScene("zhucheng", HasBattle ? this : null, OnSceneLoadOver);
    }

    IEnumerator OnSceneLoadOver(string name, JsonTree ps)
    {
        if (GlobalManager.currentState != this)
            yield break;
        SceneAllReady();
        m_startOK = true;
        SceneCamera.GotoState("City", JsonTree.Create("reset", m_statePs?.GetBool("reset", true) ?? true));
        GlobalManager.PlayBackGroundMusic(ConfigManager.misc.GetString("bgm_main"));
        yield return m_owner.StartRoutine(UIOpenRecordMgr.instance.ShowLastUIAsync());
        if (GlobalManager.currentState == this)
            yield return m_owner.StartRoutine(UIOpenRecordMgr.instance.ShowWaitUIAsync());
        if (GlobalManager.currentState != this)
            yield break;
        m_isPageOpen = true;
        m_mainlineCtrl.PreloadLevelResources();
    }
}

/// <summary>The scene behind the city's screen: the field of the hang-up battle.</summary>
sealed class CityScene : IBuiltIns
{
    public void Add() => BuiltIn.Add<Scene>("zhucheng", static () => new(static () => BattleScenes.BuildField()));
}
