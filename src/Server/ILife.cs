namespace Crownmere.Server;

/// <summary>
/// What neighbours do again and again while a player is there to see it. A group lives by implementing this; <see cref="Lives"/> plans
/// its deeds.
/// </summary>
public interface ILife
{
    /// <summary>Seconds until the next deed.</summary>
    int Pause(Player player);

    /// <summary>One deed, if there is reason for one now. What it throws costs this deed and no other.</summary>
    void Act(Player player);

    /// <summary>He is back: what he would find, at a cost that doesn't grow with his absence.</summary>
    /// <param name="since">When he was here last; 0 when he never was.</param>
    void CatchUp(Player player, long since) { }
}
