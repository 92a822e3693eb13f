namespace Crownmere;

/// <summary>Fields from which the player chooses by a text, such as the soldiers that a child's skill is for.</summary>
static class ChoiceField
{
    /// <summary>Fills a field.</summary>
    /// <param name="choices">Keys and the text keys that stand for them.</param>
    /// <param name="current">The key that is chosen now; the first one stands in for a missing one.</param>
    /// <param name="chosen">Gets another key when the player chooses it.</param>
    public static void Offer(this XDropList field, IReadOnlyList<KeyValuePair<string, string>> choices, string current,
        Action<string> chosen)
    {
        var isReady = false;
        field.defaultIndex = Math.Max(0, choices.ToList().FindIndex(choice => choice.Key == current));
        field.SetInfo(choices, static choice =>
            (choice["cell"] as GameObject).GetWidget<Label>("name").SetTextKey(DataOf(choice).Value), choice =>
        {
            field.gameObject.GetWidget<Label>("value").SetTextKey(DataOf(choice).Value);
            if (isReady)
                chosen(DataOf(choice).Key);
        });
        isReady = true;
    }

    static KeyValuePair<string, string> DataOf(JsonTree choice) => (KeyValuePair<string, string>)choice["data"]!;
}
