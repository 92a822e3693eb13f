namespace Crownmere;

/// <summary>How materials of the forge are made of each other: four of a kind make one of the next.</summary>
public static class ForgeMaterials
{
    public const int Ratio = 4;

    /// <summary>What is used up for some of a material: all there is of the one below it, then of the next lower, and so on.</summary>
    /// <param name="owned">How many there are of a material.</param>
    /// <param name="isMissing">Whether even all of them are too few.</param>
    public static JsonTree Used(ITables tables, Func<string, long> owned, string id, long count, out bool isMissing)
    {
        var used = new JsonTree();
        for (var below = Below(id); below != ""; below = Below(below))
        {
            count *= Ratio;
            var taken = Math.Min(count, owned(below));
            used[below] = taken;
            count -= taken;
            if (count == 0)
                break;
        }
        isMissing = count > 0 || used.IsEmpty();
        return used;

        string Below(string material) => tables["lord_eq_material"].GetString(material + ".pre_eq_id");
    }
}
