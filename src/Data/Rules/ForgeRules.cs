namespace Crownmere;

/// <summary>How long the smith works on a piece.</summary>
public static class ForgeRules
{
    /// <param name="seconds">What the piece's row says.</param>
    /// <param name="forge">The row of the forge's level; a higher one is quicker.</param>
    /// <param name="faster">The bonus that shortens it.</param>
    public static int Seconds(int seconds, JsonTree forge, float faster) =>
        (int)(seconds / (1 + faster + forge.GetFloat("effect.forging_time")));
}
