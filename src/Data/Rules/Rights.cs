namespace Crownmere;

/// <summary>The numbers of the rights in the table that says which posts of an alliance have them.</summary>
public static class Rights
{
    public const string Notice = "4", Declaration = "5", Language = "6", Name = "7", ShortName = "8", Badge = "9", HandOver = "11",
        Dissolve = "12", Leave = "13", Flag = "14", Admit = "17", Donors = "18", Merge = "20", Log = "21", Block = "22", Recruit = "23";
}
