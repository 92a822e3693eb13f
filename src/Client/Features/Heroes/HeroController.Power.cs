namespace Crownmere;

/// <remarks>What a hero's values come to, and how strong that makes him.</remarks>
public sealed partial class HeroController
{
    /// <summary>Which type of hero has the better of which.</summary>
    public static IReadOnlyDictionary<int, int> sHeroTypeStrongAgainst { get; } = new Dictionary<int, int> { [1] = 3, [3] = 2, [2] = 1 };

    public static string GetHeroSkinPath(string res_path, int skin_id) => skin_id < 1 ? res_path : $"{res_path}_{skin_id}";

    /// <summary>A hero's record with his values at his level, stars and quality ("n_cp") and what his gear adds.</summary>
    public static JsonTree GetHeroProp(JsonTree heroBaseInfo) => throw new NotImplementedException();

    /// <summary>The power of a hero or a monster.</summary>
    public static int GetHeroSword(JsonTree hero) => throw new NotImplementedException();
}
