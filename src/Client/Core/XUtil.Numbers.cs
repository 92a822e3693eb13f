using System.Globalization;

namespace Crownmere;

public static partial class XUtil
{
    const int Kilobyte = 1024;
    const int Megabyte = 1024 * 1024;

    /// <summary>Set with a language in which grouped digits read badly.</summary>
    public static bool ReadsPlainNumbers { get; set; }

    /// <summary>
    /// The number text of every screen: with type 1 its thousands are grouped, unless the language reads such groups badly.
    /// </summary>
    public static string ToFormatString(int num, int type) => ToFormatString((long)num, type);

    public static string ToFormatString(long num, int type) =>
        num.ToString(type == 1 && !ReadsPlainNumbers ? "N0" : "D", CultureInfo.CurrentCulture);

    /// <summary>How far something has come, such as "1,500/3,000".</summary>
    public static string OutOf(long done, long all) => $"{ToFormatString(done, 1)}/{ToFormatString(all, 1)}";

    /// <summary>How much there is of what is needed. Too little has a colour of its own, and enough may have another.</summary>
    public static string OutOf(long owned, long needed, string tooLittle, string enough = "")
    {
        var tint = owned < needed ? tooLittle : enough;
        return $"{tint}{ToFormatString(owned, 1)}{(tint == "" ? "" : "[-]")}/{ToFormatString(needed, 1)}";
    }

    public static string ToFormatString(float num, int type, int n) =>
        ReadsPlainNumbers || type == 1 ? ToText(num, n, ReadsPlainNumbers ? 'F' : 'N') : num.ToString("G7", CultureInfo.CurrentCulture);

    /// <summary>A share as every screen writes it, as short as it can be: "10%", "12.5%".</summary>
    public static string ToPercent(double share) => (share * 100).ToString("0.##", CultureInfo.CurrentCulture) + "%";

    /// <summary>How much cheaper something is, as every price tag writes it: 0.8 of the full price is "-20%".</summary>
    /// <param name="paid">What is still to pay of the full price.</param>
    public static string ToDiscount(double paid) => $"-{Math.Round((1 - paid) * 100)}%";

    /// <summary>A share with two decimals always, for chances below each other and for work that goes on: "2.50%".</summary>
    public static string ToFullPercent(double share) => (share * 100).ToString("0.00", CultureInfo.CurrentCulture) + "%";

    public static string FormatBytes(int bytes) => bytes switch
    {
        > Megabyte => ToText((float)bytes / Megabyte, 1, 'F') + "M",
        > Kilobyte => ToText((float)bytes / Kilobyte, 1, 'F') + "K",
        _ => bytes.ToString(CultureInfo.CurrentCulture),
    };

    public static string FormatSpeed(int bytes) => $"{bytes / Kilobyte}KB/S";

    public static int NumStringToInt(string str) => ParseNumber<int>(str, nameof(NumStringToInt));

    public static long NumStringToLong(string str) => ParseNumber<long>(str, nameof(NumStringToLong));

    /// <summary>Rounds to n decimals; halves go to the even neighbour, unlike in number texts.</summary>
    public static float RoundToN(float f, int n)
    {
        var scale = MathF.Pow(10, n);
        return (int)Math.Round((double)(scale * f)) / scale;
    }

    /// <summary>Adds up numbers without losing the small ones beside the large.</summary>
    public static float KahanSum(float[] fa)
    {
        float sum = 0, lost = 0;
        foreach (var number in fa)
        {
            var next = number - lost;
            var total = sum + next;
            lost = total - sum - next;
            sum = total;
        }
        return sum;
    }

    public static float RangeMap(float oMin, float oMax, float nMin, float nMax, float value) =>
        (nMax - nMin) / (oMax - oMin) * (MathF.Min(MathF.Max(value, oMin), oMax) - oMin) + nMin;

    /// <summary>How far a bar of several steps is filled: each target reached stands at its own place of the bar.</summary>
    public static float GetProcessByStep(IReadOnlyList<float> processBarStepValue, IReadOnlyList<float> stepTarget, float value)
    {
        if (stepTarget.Count == 0 || stepTarget.Count != processBarStepValue.Count)
            return 0;
        if (value <= stepTarget[0])
            return value / stepTarget[0] * processBarStepValue[0];

        for (var i = 1; i < stepTarget.Count; i++)
        {
            if (value <= stepTarget[i])
                return RangeMap(stepTarget[i - 1], stepTarget[i], processBarStepValue[i - 1], processBarStepValue[i], value);
        }
        return processBarStepValue[^1];
    }

    // The plain formats round halves to even; people expect 0.125 to read 0.13.
    static string ToText(float number, int decimals, char format) =>
        Math.Round((double)number, decimals, MidpointRounding.AwayFromZero).ToString($"{format}{decimals}", CultureInfo.CurrentCulture);

    static T ParseNumber<T>(string str, string caller) where T : struct, INumber<T>
    {
        const NumberStyles Style = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowThousands;
        try
        {
            return T.Parse(str, Style, CultureInfo.CurrentCulture);
        }
        catch (Exception ex) when (ex is FormatException or OverflowException or ArgumentNullException)
        {
            GlobalManager.LogError($"XUtil {caller}: {ex.Message}");
            return T.Zero;
        }
    }
}
