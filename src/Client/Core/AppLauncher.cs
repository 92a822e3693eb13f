namespace Crownmere;

/// <summary>Leads to another game of the publisher. On a desktop that is its page in the browser.</summary>
public static class AppLauncher
{
    public static void OpenApp(string scheme, string packageName, string appStoreUrl) => WebPages.Open(appStoreUrl);
}
