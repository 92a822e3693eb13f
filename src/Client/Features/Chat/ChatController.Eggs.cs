namespace Crownmere;

/// <remarks>Golden eggs, which a lord gives to his allies and which each of them opens for a share.</remarks>
public sealed partial class ChatController
{
    /// <summary>The kind of card that an egg comes with, and the egg that holds diamonds.</summary>
    public const string DiamondEgg = "D_EGG";

    List<JsonTree> unclaimedGoldEggList = [];

    /// <summary>How many may open an egg.</summary>
    public static int SharesOf(string item) => ConfigManager.GetRow("gold_egg", item).GetInt("collect_limit");

    /// <summary>How many eggs of a kind a lord may open in a day.</summary>
    public static int EggsPerDay(string item) => ConfigManager.GetRow("tolvar_rule", "egg_collect_limit").GetInt(item);

    /// <summary>How many of those a lord has opened today.</summary>
    public string EggsToday(string item) => $"{Player.gold_egg_num(item)}/{EggsPerDay(item)}";

    public void GetEggInfo(string egg_id, UIEventCallback? cb) => Ask("ChatAction.getEggInfo", JsonTree.Create("egg_id", egg_id), cb);

    /// <summary>Opens an egg, and tells how it was shared. Says so when the player has had enough today or comes too late.</summary>
    public void GetGoldEgg(ChatType tp, string msg_id, JsonTree egg, Action opened)
    {
        var item = egg.GetString("item");
        if (Player.gold_egg_num(item) >= EggsPerDay(item))
            UIMgr.instance.ShowMessage("wold_Diamond_GoldenEgg_2");
        else if (Now >= egg.GetInt("deadLine"))
            UIMgr.instance.ShowMessage("wold_Diamond_GoldenEgg_3");
        else
            Ask("ChatAction.getGoldEgg", JsonTree.Create("tp", (int)tp, "msg_id", msg_id), info =>
            {
                Player.gold_egg_num(info.GetString("egg_info.item"), info.GetInt("gold_egg_num"));
                opened();
                UIGoldenEgg.Show(info.GetSubJsonTree("egg_info")!);
            });
    }

    /// <summary>The lines with eggs from which the player can still have a share.</summary>
    /// <param name="recompute">Looks anew.</param>
    public List<JsonTree> GetUnclaimedGoldEggList(bool recompute)
    {
        if (recompute)
            unclaimedGoldEggList = [.. m_chats.Values.SelectMany(static lines => lines).Where(IsUnclaimed)
                .DistinctBy(static line => CardOf(line).GetString("giftId"))];
        return unclaimedGoldEggList;
    }

    public bool HasUnclaimedGoldEgg(bool recompute) => GetUnclaimedGoldEggList(recompute).Count > 0;

    /// <summary>Whether all shares of an egg are gone, or the player has had his.</summary>
    public static bool IsEmptyEgg(JsonTree card) => card.GetInt("get") != 0 || card.GetInt("pickNum") >= SharesOf(DiamondEgg);

    static bool IsUnclaimed(JsonTree line)
    {
        if (line.GetString("json") == "")
            return false;
        var card = CardOf(line);
        return card.GetString("chatType") == ChatCard.Egg && Now < card.GetInt("deadLine") && !IsEmptyEgg(card);
    }
}
