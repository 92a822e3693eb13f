namespace Crownmere;

/// <summary>An offer to this player alone. Most have a hero who speaks for them, and one pack after the other.</summary>
public sealed class UIFirstStored : PackWindow
{
    /// <summary>Each kind of offer with its place in the player's data, its title, and its hero.</summary>
    static readonly Dictionary<string, (string Id, string End, string Done, string Title, string Hero)> s_kinds = new()
    {
        ["GIFT"] = ("quick_id", "quick_last_time", "quick_fn", "word_slogen_SpeedBuild", "H13"),
        ["H3"] = ("ice_id", "ice_last_time", "ice_fn", "word_slogen_DailyPack", "H3"),
        ["H7"] = ("h7_id", "h7_last_time", "h7_fn", "word_slogen_Novice", "H7"),
        ["7"] = ("pop_data.7.id", "pop_data.7.last_time", "pop_data.7.fn", "word_slogen_DailyPack", ""),
    };

    static JsonTree Offers => Player.GetTree("payment_first");

    protected override bool TellsWorth => true;

    /// <param name="type">"GIFT", "H3", "H7", or "7" for what pops up on some days.</param>
    public static void Show(string type)
    {
        if (IsOpen(type))
            UIMgr.instance.ShowUI("FirstStoredUI", JsonTree.Create("type", type));
    }

    public static void ShowInQueue(string type)
    {
        if (IsOpen(type))
            UIShowQueueMgr.instance!.ShowUI("FirstStoredUI", JsonTree.Create("type", type));
    }

    public override void OnShow(XEvent e)
    {
        var kind = s_kinds[e.ps.GetString("type")];
        xLabel("label_title").SetTextKey(kind.Title);
        if (!ShowPack(Offers.GetString(kind.Id), Offers.GetInt(kind.End) - Now))
            return;
        if (kind.Hero != "")
            Page.ShowHero(kind.Hero);
        xSubObject("offer").GetComponent<PackOffer>()!.Show(Pack, popUp: false);
    }

    static bool IsOpen(string type) => s_kinds.TryGetValue(type, out var kind) && Offers.GetInt(kind.Done) == 0;
}
