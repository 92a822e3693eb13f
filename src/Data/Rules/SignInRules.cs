namespace Crownmere;

/// <summary>Days that the player has missed can be signed in later, each for a higher price.</summary>
public static class SignInRules
{
    /// <summary>Whose gift the player takes: that of today, of a day that he has missed, or of a number of days.</summary>
    public const int Today = 1, Missed = 2, Target = 3;

    /// <summary>The price of the next one in diamonds.</summary>
    /// <param name="late">How many were signed in so.</param>
    public static int Price(ITables tables, int late) =>
        tables["tolvar_rule"].GetInt("signin_need1") + tables["tolvar_rule"].GetInt("signin_need2") * late;
}
