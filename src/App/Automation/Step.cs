using System.Globalization;

namespace Crownmere.App;

/// <summary>One thing that the program does by itself: a verb and what follows it.</summary>
sealed record Step(string Verb, string Rest)
{
    static readonly string[] s_verbs = ["tap", "drag", "type", "key", "wait", "wheel", "shot", "server", "lowmemory", "quit"];

    /// <summary>Which screens a tour visits.</summary>
    public string Pattern { get; init; } = "";

    /// <summary>The numbers that follow the verb, or none when anything else does.</summary>
    public float[] Numbers
    {
        get
        {
            var words = Rest.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var numbers = new float[words.Length];
            for (var i = 0; i < words.Length; i++)
                if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i])) return [];
            return numbers;
        }
    }

    /// <summary>Reads steps with semicolons between them.</summary>
    public static IEnumerable<Step> Parse(string text)
    {
        foreach (var part in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = part.Split(' ', 2, StringSplitOptions.TrimEntries);
            var step = new Step(words[0], words.ElementAtOrDefault(1) ?? "");
            var fits = step.Verb switch
            {
                "quit" or "lowmemory" => step.Rest == "",
                "drag" => step.Numbers.Length is 4 or 5,
                "wheel" => step.Numbers.Length == 1,
                "key" => Enum.TryParse<Key>(step.Rest, true, out _),
                _ => step.Rest != "",
            };
            if (!s_verbs.Contains(step.Verb) || !fits)
                throw new FormatException($"The step \"{part}\" can't be understood; --help lists them.");
            yield return step;
        }
    }

    public override string ToString() => $"{Verb} {Rest}".TrimEnd();
}
