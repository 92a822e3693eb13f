namespace Crownmere;

/// <summary>Tells the player that something isn't there yet. Each call marks a place where work waits.</summary>
public static class Unbuilt
{
    public static void Say(string what) => UIMgr.instance.ShowMessage($"Not built yet: {what}");
}
