namespace Crownmere.Server;

/// <summary>An action of a player who is logged in; gives the reply's "info".</summary>
public delegate JsonTree? PlayerAction(Player player, JsonTree request);

/// <summary>An action that needs no log-in.</summary>
public delegate JsonTree? OpenAction(JsonTree request);

/// <summary>Answers a message that a player sent over the socket, or an action whose reply has no "info".</summary>
public delegate void MessageHandler(Player player, JsonTree message);

/// <summary>Names the group whose actions a class answers. Many classes may answer one group.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AnswersAttribute(string group) : Attribute
{
    public string Group { get; } = group;
}

/// <summary>
/// The server's rules for one feature. Every public method can be reached from outside and has the shape of a delegate above: it answers
/// the action "Group.method" of the group in <see cref="AnswersAttribute"/>, the socket message of its name, such as REQ_CHAT, or, with
/// <see cref="CommandAttribute"/>, a line of the console. What other features may call is internal.
/// </summary>
public abstract class ActionGroup(GameServer server)
{
    protected GameServer Server { get; } = server;

    protected long Now => Server.Clock.Now;

    protected Prices Prices => Server.Prices;

    protected City CityOf(Player player) => new(player, Server.Tables, Now);

    /// <summary>Numbers that belong to no table of their own, such as prices and limits.</summary>
    protected JsonTree Rules => Server.Tables["tolvar_rule"];

    protected Alliances Alliances => Group<Alliances>();
    protected CalendarActions Calendar => Group<CalendarActions>();
    protected Castles Castles => Group<Castles>();
    protected Courts Courts => Group<Courts>();
    protected Kingdoms Kingdoms => Group<Kingdoms>();
    protected MailActions Mail => Group<MailActions>();
    protected MarchActions Marches => Group<MarchActions>();
    protected Neighbours Neighbours => Group<Neighbours>();
    protected RallyActions Rallies => Group<RallyActions>();
    protected Wonders Wonders => Group<Wonders>();

    /// <summary>The rules of another feature. Those above are the ones that many ask.</summary>
    protected T Group<T>() where T : ActionGroup => Server.Actions.Group<T>();

    /// <summary>Tells all groups what a player has done. Whoever counts it listens in <see cref="Count"/>.</summary>
    protected void Report(Player player, Deed deed, string what = "", long count = 1)
    {
        foreach (var group in Server.Actions.Groups)
            group.Count(player, deed, what, count);
    }

    /// <summary>Gives a player what this group needs and he does not have yet, so that old saves grow with the game.</summary>
    public virtual void Prepare(Player player) { }

    /// <summary>
    /// Plans anew what waits for an entry of the agenda that has gone: it had failed, or a new version no longer knew it. Runs at each
    /// start of the server.
    /// </summary>
    public virtual void Resume() { }

    /// <summary>
    /// Gives a lord what he has of this feature after years of play, so that all of it can be seen and tried. Runs once, after
    /// <see cref="Prepare"/> and in the order of the classes' names.
    /// </summary>
    public virtual void MakeVeteran(Player player) { }

    /// <summary>Ends what the clock has finished since the player was last taken.</summary>
    public virtual void Settle(Player player) { }

    /// <summary>Adds to what the player's client learns at log-in: what follows from the clock, and is needed before it can ask.</summary>
    public virtual void Greet(Player player, JsonTree info) { }

    /// <summary>Pushes what the client expects to hear without asking, each time when the player has come through the gate.</summary>
    public virtual void Welcome(Player player) { }

    /// <summary>Hears of everything that a player does.</summary>
    /// <param name="what">The kind of thing it was done with or to, such as a soldier's id; "" when that doesn't matter.</param>
    public virtual void Count(Player player, Deed deed, string what, long count) { }

    /// <summary>Adds the permanent bonuses that the player has from this group's things.</summary>
    public virtual void AddBuffs(Player player, JsonTree buffs) { }

    /// <summary>
    /// Books what has come by the hour until now. The bonuses with which it came are about to change, and later ones add nothing to it.
    /// </summary>
    public virtual void BookGains(Player player) { }

    /// <summary>Brings in line what follows from the player's buildings and bonuses, whenever these have been added up.</summary>
    public virtual void Adjust(Player player) { }

    /// <summary>The combat power of this group's things.</summary>
    public virtual long Power(Player player) => 0;
}
