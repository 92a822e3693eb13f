namespace Crownmere;

/// <summary>The way of a hero with all stars to his next quality.</summary>
public static class BreachRules
{
    const int Parts = 4;

    /// <summary>What holds for a hero who is so far on his way, and the number of that part of it; nothing beyond the last.</summary>
    public static (JsonTree? Row, int Part) At(ITables tables, int quality, int points)
    {
        for (var part = 1; part <= Parts; part++)
            if (tables["hero_advance"].GetSubJsonTree($"{quality}_{part}") is { } row
                && row.GetInt("lower_limit") <= points && points <= row.GetInt("upper_limit"))
                return (row, part);
        return default;
    }
}
