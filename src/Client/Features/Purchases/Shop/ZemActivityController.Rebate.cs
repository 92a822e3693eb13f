namespace Crownmere;

/// <remarks>Thanks for the diamonds that a player buys in a month.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Rebate = "getMonthAccumulatedView";

    public void GetMonthAccumulatedView(UIEventCallback? cb) =>
        ActivityController.AskFor(Rebate, "ActivityAction.getMonthAccumulatedView", null, cb);

    /// <summary>Takes all that is reached.</summary>
    public void GetMonthAccumulatedReward(UIEventCallback? cb) => Ask("ActivityAction.getMonthAccumulatedReward", null, info =>
    {
        Player.UpdatePropertySet(new() { [Rebate] = info.GetSubJsonTree("actInfo") });
        cb?.Invoke(info);
    });

    /// <summary>Whether the player gets anything this month.</summary>
    public static bool CheckStoredValueFeedbackUnlock() => Player.GetSubJsonTree(Rebate) is { Count: > 0 };

    /// <summary>The player has bought diamonds.</summary>
    public void UpdateStoredValueFeedbackProgress(int diamond)
    {
        if (!PropController.IsTold && Features.CheckFeatureIsUnlock("PAYMENT FEEDBACK") && Player.GetInt(Rebate + ".s_t") <= Now
            && Now <= Player.GetInt(Rebate + ".e_t"))
            Player.UpdatePropertySet(new() { [Rebate + ".act_money"] = Player.GetInt(Rebate + ".act_money") + diamond });
    }
}
