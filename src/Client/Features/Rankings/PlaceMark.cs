namespace Crownmere;

/// <summary>What all rankings share.</summary>
static class PlaceMark
{
    /// <summary>The medal of the first three places.</summary>
    public static string SpriteOf(int place) => place switch { 1 => "1st", 2 => "2nd", _ => "3rd" };

    /// <summary>Opens the page of a lord in a ranking.</summary>
    public static void Visit(JsonTree info)
    {
        if (info.GetString("uid") == Lord.uidk)
            UILordInfo.Show();
        else if (!info.ContainsKey("npc_id"))
            UIViewLordInfo.Show(info.GetString("uid"));
        else
            UIMgr.instance.ShowMessage("msg_arena_computer");
    }
}
