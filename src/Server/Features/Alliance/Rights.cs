namespace Crownmere.Server;

/// <summary>The numbers of the rights in the table that says which posts have them; the client's menu reads the same one.</summary>
static class Rights
{
    public const string Notice = "4", Declaration = "5", Language = "6", Name = "7", ShortName = "8", Badge = "9", HandOver = "11",
        Dissolve = "12",
        Flag = "14", Admit = "17", Merge = "20", Block = "22", Recruit = "23";
}
