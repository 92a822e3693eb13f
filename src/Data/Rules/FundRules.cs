namespace Crownmere;

/// <summary>What diamonds earn that are lent for a while, by rows of the table "founds".</summary>
public static class FundRules
{
    /// <summary>What comes on top, in hundredths.</summary>
    public static int Percent(JsonTree fund) => (int)(Rate(fund) * 100);

    /// <summary>What comes back in the end.</summary>
    public static long Payout(JsonTree fund, long principal) => principal + (long)(principal * Rate(fund));

    // A decimal number has no error that could cost a diamond.
    static decimal Rate(JsonTree fund) => (decimal)fund.GetFloat("rate");
}
