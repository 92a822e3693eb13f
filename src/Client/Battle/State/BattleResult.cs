namespace Crownmere;

/// <summary>How a battle has ended for the player, as the server says.</summary>
/// <param name="Show">Shows it on the field.</param>
/// <param name="Take">Books what counts wherever he is by now. It comes first.</param>
/// <param name="Tell">Lets him know at home when he has left the field before.</param>
public sealed record BattleResult(Action Show, Action? Take = null, Action? Tell = null)
{
    /// <summary>
    /// Tells the server the end of a fight, sealed. The player sees the answer when the winners have cheered, and leaves when it is a no.
    /// No sign of waiting lies over them.
    /// </summary>
    /// <param name="isWon">By the player.</param>
    /// <param name="replay">The record of the fight.</param>
    /// <param name="about">Which fight it was.</param>
    /// <param name="read">Makes the result of the answer.</param>
    public static void Send(bool isWon, JsonTree replay, JsonTree about, Func<JsonTree, BattleResult> read)
    {
        var battle = GlobalManager.currentBattleState?.context;
        about["param2"] = Seal(isWon, replay);
        ZemBridge.instance.Request("AttackAction.attack1", about, (_, _, error, info) =>
            BattleState.AfterCheers(battle, error == HttpController.Ok ? read(info) : Refused(Localization.Get(error))),
            showLoading: false, isHandleError: true);
    }

    /// <summary>An end as the server reads it.</summary>
    internal static string Seal(bool isWon, JsonTree replay)
    {
        var result = JsonTree.Create("lordUse", new JsonTree(), "replay", replay, "winner", isWon ? 1 : 2);
        var crypt = ConfigManager.GetConfig("crypt")!;
        return XUtil.AesCipher(result.ToString(), crypt.GetString("crypt_key"), crypt.GetString("crypt_iv"));
    }

    /// <summary>A line for whoever has left, as soon as he sees his city or the map again.</summary>
    public static void TellAtHome(string text) =>
        UIShowQueueMgr.instance!.ShowEachMainWorldOpenUI("AutoHiddenMessageUI", JsonTree.Create("msg", text));

    static BattleResult Refused(string reason) =>
        new(() => UIMgr.instance.ShowOKMessageBox(reason, static () => GlobalManager.currentState!.ReturnToLastUI()),
            Tell: () => TellAtHome(reason));
}
