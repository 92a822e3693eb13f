using System.Collections;

namespace Crownmere;

/// <summary>The way into the game of a newcomer who skips the first battle: the city without anyone in it.</summary>
public sealed class NewbieGuideState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        GlobalManager.main_actor?.Destroy();
        LoadingMgr.instance.LoadScene("zhucheng", null, OnSceneOver);
    }

    public override void ReturnToLastUI() => m_owner.StartRoutine(UserPlatformMgr.instance.StartExitGame());

    static IEnumerator OnSceneOver(string name, JsonTree ps)
    {
        GlobalManager.PlayBackGroundMusic(ConfigManager.misc.GetString("bgm_main"));
        GlobalManager.mainCamera.gameObject.CheckAddComponent<CameraController>().GotoState("Newbie", []);
        UIMgr.instance.ResetAllUI();
        yield break;
    }
}

/// <summary>The player is choosing the region to play in; listeners of its first event do the rest.</summary>
public sealed class RegionSelectState(string name, XSmartBehaviour owner) : GameState(name, owner);
