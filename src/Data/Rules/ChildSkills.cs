namespace Crownmere;

/// <summary>What children do for their lords, and whose partners do so too.</summary>
/// <param name="table">The table "child_skill_effect".</param>
public sealed class ChildSkills(JsonTree table)
{
    /// <summary>The skill of a child, or of anybody else's; null when there is none.</summary>
    public JsonTree? Of(JsonTree child) => Of(child.GetString("o_p"), child.GetString("o_s"), child.GetString("Qual"));

    public JsonTree? Of(string pool, string skill, string gift) => table.GetSubJsonTree($"{pool}.{skill}.{gift}");

    /// <summary>What it gives at the child's level, as a fraction.</summary>
    public float ValueOf(JsonTree child) => Of(child) is { } skill && skill.GetSubJsonTree("effect") is { Count: > 0 } effect
        ? effect.GetFloat(effect.GetKeys()[0]) + skill.GetFloat("point_add") * (child.GetInt("Level") - 1) : 0;

    public long PowerOf(JsonTree child) => Of(child) is { } skill
        ? skill.GetInt64("strength") + skill.GetInt64("strength_add") * (child.GetInt("Level") - 1) : 0;

    /// <summary>Of partners who can do the same, only the best few count. Among equals the first in the list is the better one.</summary>
    public bool DoesPartnerCount(IReadOnlyList<JsonTree>? children, JsonTree child, int limit)
    {
        if (children is null || children.Count <= limit)
            return true;
        if (PartnerOf(child) is not { } partner)
            return false;
        var name = NameOf(partner);
        var value = ValueOf(partner);
        var isPast = false;
        foreach (var other in children)
        {
            if (other == child)
                isPast = true;
            else if (PartnerOf(other) is { } rival && NameOf(rival) == name)
            {
                var theirs = ValueOf(rival);
                if (theirs > value || theirs == value && !isPast)
                    limit--;
                if (limit < 1)
                    return false;
            }
        }
        return true;
    }

    /// <summary>Whom a child has married; null for nobody.</summary>
    public static JsonTree? PartnerOf(JsonTree child) => child.GetSubJsonTree("CoupleInfo") is { Count: > 0 } partner ? partner : null;

    string NameOf(JsonTree child) => Of(child)?.GetString("skill_name") ?? "";
}
