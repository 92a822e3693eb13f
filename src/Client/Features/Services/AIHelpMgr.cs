namespace Crownmere;

/// <summary>The publisher's help desk. On a desktop it is the page that the server's settings name.</summary>
public static class AIHelpMgr
{
    const int ReadsAnswers = 2;

    public static bool IsOffered => Page != "";

    static string Page => ResourceManager.serverConfig.GetString("help_desk_url");

    public static void ShowConversation()
    {
        // Before the log-in nobody counts its answers.
        GlobalManager.main_actor.Alive()?.GetComponent<ZemEmailController>()?.ClearServerRedState(ReadsAnswers);
        WebPages.Open(Page);
    }
}
