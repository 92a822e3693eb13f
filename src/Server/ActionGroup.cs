namespace Crownmere.Server;

/// <summary>An action of a player who is logged in; gives the reply's "info", or nothing when there is none.</summary>
public delegate JsonTree? PlayerAction(Player player, JsonTree request);

/// <summary>An action that needs no log-in.</summary>
public delegate JsonTree? OpenAction(JsonTree request);

/// <summary>Answers a message that a player sent over the socket.</summary>
public delegate void MessageHandler(Player player, JsonTree message);

/// <summary>
/// A group of actions, such as BuildingAction. Its public methods are found by their names: those shaped like the delegates above
/// answer the action "Group.method" or, named like REQ_CHAT, the socket message of that name.
/// </summary>
public abstract class ActionGroup(GameServer server)
{
    protected GameServer Server { get; } = server;

    protected long Now => Server.Clock.Now;

    /// <summary>Gives a player what this group needs and he does not have yet. Runs at every log-in, so that old saves grow with the game.</summary>
    public virtual void Prepare(Player player) { }

    /// <summary>Ends what the clock has finished since the player was last touched.</summary>
    public virtual void Settle(Player player) { }

    /// <summary>Adds the permanent bonuses that the player has from this group's things.</summary>
    public virtual void AddBuffs(Player player, JsonTree buffs) { }

    /// <summary>The combat power of this group's things.</summary>
    public virtual long Power(Player player) => 0;
}
