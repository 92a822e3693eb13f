namespace Crownmere;

/// <summary>The ids under which resources and time have their price in diamonds.</summary>
public static class EnumGameID
{
    public const string gold = "G", diamond = "D", wood = "W", stone = "S", iron = "I", rice = "R";
    public const string heroLv = "lv", exp = "exp", time = "T";
}
