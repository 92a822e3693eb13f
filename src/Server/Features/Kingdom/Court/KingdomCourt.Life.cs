namespace Crownmere.Server;

/// <remarks>Kings whom the server plays speak when they are crowned and then once a week, and grant a boon a few days later.</remarks>
public sealed partial class KingdomCourt : ILife
{
    const int Minute = 60, Day = 24 * 60 * Minute, Week = 7 * Day;

    /// <summary>So long after his word a king grants a boon.</summary>
    const int Generous = 3 * Day;

    /// <summary>When the king has spoken last, and when he has granted something.</summary>
    const string Spoken = "spoken", Granted = "granted";

    int ILife.Pause(Player player) => Server.Chance.Next(15 * Minute, 30 * Minute);

    void ILife.Act(Player player)
    {
        var k = MoveActions.HomeOf(player);
        if (!Group<Lives>().IsFirst(player, other => MoveActions.HomeOf(other) == k) || Courts.KingOf(k) is not { HasAccount: false } king)
            return;
        var (notes, spoken) = (Kingdoms.Take(k).Notes, Kingdoms.Of(k).Notes.GetInt64($"{Word}.{Spoken}"));
        if (spoken + Week <= Now)
        {
            Proclaim(king, k, Speak(k));
        }
        else if (spoken + Generous <= Now && notes.GetInt64(Granted) < spoken)
        {
            notes[Granted] = Now;
            var boons = Server.Tables["tolvar_kingdom_buff"].GetKeys();
            Begin(king, k, boons[Server.Chance.Next(boons.Count)]);
        }
    }

    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    /// <summary>A new king has something to say. Whoever has only just come to the land isn't bothered with it.</summary>
    internal void Greet(int k, Player king)
    {
        var word = Speak(k);
        if (Server.Players.All.Any(lord => lord.HasAccount && MoveActions.HomeOf(lord) == k && lord.Notes.GetInt64("created") + Day <= Now))
            Proclaim(king, k, word);
    }

    string Speak(int k)
    {
        var word = Group<ChatLife>().Choose(Kingdoms.Take(k).Notes, "king", Group<Languages>().OfWorld);
        Say(k, word, 0);
        return word;
    }
}
