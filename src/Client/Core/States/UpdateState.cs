using System.Collections;

namespace Crownmere;

/// <summary>
/// The first state: brings settings, tables and texts up to date, shows what the servers have to say and goes on to the
/// log-in. The player comes back here when he was away for long.
/// </summary>
public sealed class UpdateState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public static float progress => ResourceManager.progress;

    public static string update_desc => ResourceManager.loading_desc;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        m_owner.StartRoutine(StartServer(false));
    }

    public IEnumerator StartServer(bool retry)
    {
        var start = m_owner.StartCoroutine<string>(ResourceManager.instance.Startup(retry));
        yield return start.coroutine;
        var result = start.Value ?? start.Error ?? "";
        if (result == "ok")
            CheckCoreUpdate(CheckNotice);
        else if (ResourceManager.m_loading_error is { Length: > 0 } problem)
        {
            GlobalManager.Log(problem);
            OnLoadError(Localization.Get("s_network_exception_try_again"));
        }
        else if (result != "NotReachable")
            OnNetworkError(JsonTree.Create("error", result), null);
    }

    /// <summary>Goes on when this program is new enough, or when the player may and wants to stay with it.</summary>
    public static void CheckCoreUpdate(Action continueCb)
    {
        var status = ResourceManager.statusCfg;
        if (VersionNo.StringToInt(status.GetString("version")) <= VersionNo.core_version)
            continueCb();
        else if (status.GetBool("force_update", true))
            UIMgr.instance.ShowOKMessageBox(Localization.Get("s_force_core_update_prompt"), Fetch);
        else
            UIMgr.instance.ShowOKCancleCustomMessageBox(Localization.Get("s_core_update_prompt"), continueCb, Fetch,
                Localization.Get("Maincity_43"), ["word_EG", "word_toUpdate"], ["button_menu", "button_teal"]);

        void Fetch() => WebPages.Open(status.GetString("url"));
    }

    public static void CheckNotice()
    {
        var status = ResourceManager.statusCfg.GetString("status", "ok");
        var notice = ResourceManager.notice;
        if (status != "ok")
            UINotice.Show(JsonTree.Create("title", notice.GetString("title"), "content", notice.GetString("content"), "status", status));
        else if (notice.Count == 0)
            GlobalManager.GotoState(GlobalManager.SN_PLATFORM_LOGIN, new());
        else
            UINotice.Show(notice);
    }

    public void OnLoadError(string err_msg) =>
        UIMgr.instance.ShowMessageBox(err_msg, MessageBoxMode.CUSTOM, ["s_retry", "word_out"], answer =>
        {
            if (answer.GetInt("btnIndex") == 1)
                m_owner.StartRoutine(StartServer(true));
            else
                GlobalManager.CloseProgram();
        });
}
