namespace Crownmere.Server;

/// <remarks>Rebels who came to the city.</remarks>
public sealed partial class ArmyReports
{
    /// <summary>Tells a lord how his city has fared against a wave of rebels.</summary>
    /// <param name="city">Who defended it.</param>
    /// <param name="isWon">They were beaten back.</param>
    /// <param name="camp">Where they came from.</param>
    internal void TellRebels(FightSide city, bool isWon, (int K, int X, int Y) camp, Host rebels, int wave)
    {
        var place = Castles.Place(city.Lord);
        var soldiers = SoldiersOf(rebels);
        var defenders = Together(city);
        var leader = Position(camp);
        leader.Merge(JsonTree.Create("id", "lair9_1", "index", wave));
        var (ours, theirs) = (Total(defenders, city.Broken, city.Lords.Count()), Total(soldiers, rebels.Broken));
        var content = JsonTree.Create("win", isWon ? Defender : Attacker, "side", Defender, "reward", new JsonTree(),
            "map_type", (int)MAP_TP.BOSS,
            $"{Attacker}", JsonTree.Create("lord", leader, "total", theirs,
                "soldier_info", new List<JsonTree> { JsonTree.Create("kill", Losses(defenders), "soldier", soldiers) }),
            $"{Defender}", Describe(city, Losses(soldiers), true));
        var mail = Letter(ReportKind.Rebels, Place("mail_function_52", place), MailActions.Line("darkArmyReport"), content);
        mail.Merge(JsonTree.Create("row", "rebel_mail", "win", isWon ? 1 : 0, "side", Defender, "pos", Text(place),
            "pk", JsonTree.Create($"{Attacker}", theirs.Clone(), $"{Defender}", ours.Clone())));
        Mail.Send(city.Lord, mail);
    }

    /// <summary>Those who are no lord's soldiers: how many of each kind there were, and how many have fallen.</summary>
    internal static JsonTree SoldiersOf(Host pack)
    {
        var soldiers = new JsonTree();
        foreach (var id in pack.Soldiers.GetKeys())
            soldiers[id] = JsonTree.Create("sum", pack.Soldiers[id], "hurt", 0, "dead", pack.Fallen.GetInt64(id));
        return soldiers;
    }
}
