namespace Crownmere;

/// <summary>What the player can do with his account.</summary>
public sealed partial class AccountController : XActorBehaviour
{
    /// <summary>The outside accounts that lead back to a lost one.</summary>
    static readonly string[] s_ways = ["GP", "FB", "GC", "AS", "PH"];

    /// <summary>Whether the player would find his account again on another device.</summary>
    public bool CheckAccountState()
    {
        return Array.Exists(s_ways, way => Player.GetString("binding_data.binding_data." + way) != "")
            || Activities.IsBindEmail();
    }
}

public static partial class Game
{
    public static AccountController Account => GlobalManager.main_actor.GetAccountController();
}

public static partial class GameObjectComponentEx
{
    public static AccountController GetAccountController(this GameObject go) => go.GetComponent<AccountController>()!;
}
