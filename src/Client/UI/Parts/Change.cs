namespace Crownmere;

/// <summary>A value as it is now and as it will be. Better is green, worse is red, and what stays keeps its ink.</summary>
public sealed class Change : XUIBehaviour
{
    /// <param name="format">Writes both values.</param>
    /// <param name="lessIsBetter">For times, prices and the like.</param>
    public void Show(string name, double before, double after, Func<double, string> format, bool lessIsBetter = false) =>
        Show(name, format(before), format(after), lessIsBetter ? before.CompareTo(after) : after.CompareTo(before));

    /// <param name="before">Empty when there is nothing to compare with.</param>
    /// <param name="gain">Above 0 when the second is better, below 0 when it is worse.</param>
    public void Show(string name, string before, string after, int gain)
    {
        gameObject.GetWidget<Label>("name").SetText(name);
        gameObject.GetWidget<Label>("before").SetText(before);
        // A difference that isn't shown is none.
        gameObject.GetWidget<Label>("after").SetText(Judge(after, before == after ? 0 : gain));
        gameObject.Find("arrow")?.SetActive(before != "");
    }

    /// <summary>Colours a text on a page by what it means for the player.</summary>
    public static string Judge(string text, int gain) =>
        gain == 0 || text == "" ? text : $"{(gain > 0 ? Tints.Better : Tints.Worse)}{text}[-]";
}
