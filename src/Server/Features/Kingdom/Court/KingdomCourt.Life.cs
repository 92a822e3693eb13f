namespace Crownmere.Server;

/// <remarks>Kings whom the server plays speak when they are crowned and then once a week, and grant a boon a few days later.</remarks>
public sealed partial class KingdomCourt : ILife
{
    /// <summary>So long after his word a king grants a boon.</summary>
    const int Generous = 3 * Span.Day;

    /// <summary>When the king has spoken last, and when he has granted something.</summary>
    const string Spoken = "spoken", Granted = "granted";

    int ILife.Pause(Player player) => Server.Chance.Next(15 * Span.Minute, 30 * Span.Minute);

    void ILife.Act(Player player)
    {
        var k = MoveActions.HomeOf(player);
        // Whoever has only just come to the land isn't bothered with it.
        if (player.Notes.GetInt64("created") + Span.Day > Now || !Group<Lives>().IsFirst(player, other => MoveActions.HomeOf(other) == k)
            || Courts.KingOf(k) is not { HasAccount: false } king)
            return;
        var (notes, spoken) = (Kingdoms.Take(k).Notes, Kingdoms.Of(k).Notes.GetInt64($"{Word}.{Spoken}"));
        if (spoken + Span.Week <= Now)
        {
            if (spoken > 0 || WordOf(k) == "")
                Greet(k);
            Say(k, WordOf(k), 0);
            Proclaim(king, k, WordOf(k));
        }
        else if (spoken + Generous <= Now && notes.GetInt64(Granted) < spoken)
        {
            notes[Granted] = Now;
            var boons = Server.Tables["tolvar_kingdom_buff"].GetKeys();
            Begin(king, k, Server.Chance.Pick(boons));
        }
    }

    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    /// <summary>A new king has something to say. He says it as soon as somebody is here to hear it.</summary>
    internal void Greet(int k)
    {
        Say(k, Group<ChatLife>().Choose(Kingdoms.Take(k).Notes, "king", Group<Languages>().OfWorld), 0);
        Kingdoms.Take(k).Notes.GetSubJsonTree(Word)!.Remove(Spoken);
    }
}
