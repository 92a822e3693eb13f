namespace Crownmere;

/// <summary>Asks how the boss of the kingdom is, and who has hurt him most.</summary>
public sealed class WorldBossController : XActorBehaviour
{
    /// <param name="cb">Gets his state: "fn", "last_time", "boss_hp", and "x" and "y" while he can be found.</param>
    public void ViewWorldBoss(UIEventCallback? cb) => Ask("WorldBossAction.view", null, cb);

    /// <param name="cb">Gets "rank" and "group_rank", and "my_rank" and "my_hurt".</param>
    public void ViewWorldBossRank(UIEventCallback? cb) => Ask("WorldBossAction.ranking", null, cb);
}

public static partial class Game
{
    public static WorldBossController WorldBoss => GlobalManager.main_actor.GetComponent<WorldBossController>()!;
}
