using ZemPb3;

namespace Crownmere.Server;

/// <remarks>What lords tell their armies that have left.</remarks>
public sealed partial class MarchActions
{
    const string Led = "rally_led";

    /// <summary>The types of items that change a march on its way.</summary>
    const int SpeedUp = 100, RallySpeedUp = 200, Recall = 102;

    /// <summary>What armies do that go to others of their alliance.</summary>
    static readonly MARCH_TP[] s_joining =
    [
        MARCH_TP.MARCH_TP_MASS_JOIN, MARCH_TP.MARCH_TP_HELP, MARCH_TP.MARCH_TP_GUILD_BUILD, MARCH_TP.MARCH_TP_BUILD_PUBLISH,
        MARCH_TP.MARCH_TP_DEF,
    ];

    /// <summary>Calls those home who gather.</summary>
    public void REQ_MARCH_BACK_COLLECT(Player player, JsonTree message) => CallBack(player, message);

    public void REQ_MARCH_BACK_OCCUPY(Player player, JsonTree message) => CallBack(player, message);

    public void REQ_MARCH_BACK_HELP(Player player, JsonTree message) => CallBack(player, message);

    public void REQ_MARCH_BACK_GARRISON(Player player, JsonTree message) => CallBack(player, message);

    /// <summary>Shortens the rest of a march's way by an item's share. Lords may spend theirs on allies who come to help too.</summary>
    public void REQ_MARCH_QUICK(Player player, JsonTree message)
    {
        var march = Find(message.Id("mId")) is { } other && DoesAllyJoin(player, other) ? m_marches.Take(other)
            : UnderWay(player, message, MarchTo.MARCH_TO_OUT, MarchTo.MARCH_TO_BACK);
        var share = 1 - Use(player, message, march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH ? RallySpeedUp : SpeedUp)
            .GetDouble("effect.march_speed");
        // It keeps its place on the way: what lies behind it shrinks as well.
        var start = Now - (long)((Now - march.Start) * share);
        var end = Now + (long)Math.Ceiling((march.End - Now) * share);
        Begin(Server.Players.Take(march.Owner), march, march.Phase, end - Now, start);
        Rallies.Hurry(player, march);
    }

    /// <summary>Lets an army turn back where it stands.</summary>
    public void REQ_MARCH_RECALL(Player player, JsonTree message)
    {
        var march = UnderWay(player, message, MarchTo.MARCH_TO_OUT);
        if (march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH)
            throw new Refusal(Refusal.BadRequest);
        Use(player, message, Recall);
        TurnBack(player, march);
    }

    /// <summary>Lets an army carry an emoji. The first one costs nothing.</summary>
    public void REQ_MARCH_SET_EMOJI(Player player, JsonTree message)
    {
        var (march, emoji) = (Find(message.Id("marchId")), message.Id("id"));
        if (march?.Owner != player.Id || !Server.Tables["expression"].ContainsKey(emoji) || march.Emoji == emoji)
            throw new Refusal(Refusal.BadRequest);
        if (march.Emoji != "")
            player.Pay(JsonTree.Create("D", Rules.GetInt64("change_expression")));
        march = m_marches.Take(march);
        march.Emoji = emoji;
        Tell(player, march);
    }

    /// <summary>Whether an army is an ally's, on its way to a rally, a city or a building of the alliance.</summary>
    bool DoesAllyJoin(Player player, March march) => march is { Phase: MarchTo.MARCH_TO_OUT, IsBound: false }
        && s_joining.Contains(march.Kind) && Alliances.AreAllies(player, Server.Players.Find(march.Owner)!);

    /// <summary>The sender's own march, to change, if it is in one of these phases.</summary>
    March UnderWay(Player player, JsonTree message, params MarchTo[] phases)
    {
        if (Find(message.Id("mId")) is not { } march || march.Owner != player.Id || !phases.Contains(march.Phase))
            throw new Refusal(Refusal.BadRequest);
        return march.IsBound ? throw new Refusal(Led) : m_marches.Take(march);
    }

    /// <summary>Spends or buys the item that a message names, and gives its row.</summary>
    JsonTree Use(Player player, JsonTree message, int type)
    {
        var item = message.Id("itemId");
        var row = Server.Tables.Row("item", item);
        if (row.GetInt("type") != type)
            throw new Refusal(Refusal.BadRequest);
        Group<HallowActions>().PayFor(player, message, item);
        Prices.TakeOrBuy(player, item, 1);
        return row;
    }

    void CallBack(Player player, JsonTree message)
    {
        if (Find(message.Id("marchId")) is not { Phase: MarchTo.MARCH_TO_STAY, IsWaiting: false } march || march.Owner != player.Id)
            throw new Refusal(Refusal.BadRequest);
        CallBack(player, m_marches.Take(march));
    }
}
