namespace Crownmere;

/// <summary>Asks for a child's name, and proposes one.</summary>
static class ChildName
{
    const int Tries = 20;

    public static void Ask(string id)
    {
        var isBoy = Lovers.GetChildInfo(id)?.GetInt("Gender") == 1;
        UIStrongestUnionChangeName.Show(new("child_naming", "guild_createGuildT", _ => RandChildName(isBoy),
            (name, cb) => Lovers.RequestGiveChildName(id, name, cb))
        {
            Check = static (name, cb) => City.CheckChildName(name, cb), Title = "child_12",
            IsProposed = true, Tip = isBoy ? "child_name_boy" : "child_name_girl",
        });
    }

    static string RandChildName(bool isBoy)
    {
        var names = ConfigManager.GetTable("round_player_name");
        // A table without names for girls mustn't hold the screen up.
        for (var i = 0; i < Tries; i++)
            if (names.GetString($"{GlobalManager.random.Next(1, names.Count + 1)}.{(isBoy ? "boy" : "girl")}") is { Length: > 0 } name)
                return name;
        return "";
    }
}
