namespace Crownmere;

/// <summary>What a lord can learn in the mine war, by the number that the table gives it.</summary>
public enum MineSkill { Healing = 2, Soldiers, March, Experience, Crystals, Revival, Digging, Minerals, Smelting }

/// <summary>What it does for him.</summary>
public static class MineSkills
{
    /// <param name="learned">His skills, with the time since when he has each.</param>
    public static bool Knows(JsonTree? learned, string skill) => learned?.GetInt64(skill + ".add_time") > 0;

    /// <summary>What his skills of a kind come to.</summary>
    public static double Effect(ITables tables, JsonTree? learned, MineSkill kind) => tables["mine_war_skill"].Rows
        .Where(skill => skill.Row.GetEnum<MineSkill>("type") == kind && Knows(learned, skill.Id))
        .Sum(static skill => skill.Row.GetDouble("effect"));
}
