namespace Crownmere;

/// <summary>
/// Tells the player that something will come later. Each call marks a place where work waits, and counts as a miss: until then the
/// table of features should keep players away.
/// </summary>
public static class Unbuilt
{
    public static void Say(string what)
    {
        Misses.Note("way to", what);
        UIMgr.instance.ShowMessage("word_funnOpen");
    }
}
