using ZemPb3;

namespace Crownmere.Server;

/// <remarks>Scouts see who stands there, and what there is to take.</remarks>
public sealed partial class AttackActions
{
    /// <summary>Allies hear of one such visit in so many seconds.</summary>
    const int BetweenComplaints = Span.Hour;

    const string Complained = "complained";

    void Scout(Player owner, Player target, MapCellData cell)
    {
        Group<ArmyReports>().TellScout(owner, target, cell, IsCity(cell) ? AtHome(target) : Marches.Find(cell.MarchId)!.Soldiers);
        Announce(owner, target, cell, "notice_scout");
    }

    /// <summary>A lord and his allies hear who has come to his city. They can ask to hear no more of it.</summary>
    /// <param name="what">The text for an army or a scout.</param>
    void Announce(Player owner, Player target, MapCellData cell, string what)
    {
        if (!IsCity(cell))
            return;
        NoticeActions.Publish(Server.Players.Present.Where(player => player == target), NoticeKind.Harassed,
            "str", owner.Name, "lang_key", what);
        if (target.Notes.GetInt64(Complained) + BetweenComplaints > Now)
            return;
        target.Notes[Complained] = Now;
        NoticeActions.Publish(Server.Players.Present.Where(player => player != target && Alliances.AreAllies(player, target)),
            NoticeKind.AllyHarassed, "str", owner.Name, "lang_key", what, "build_kxy", $"{cell.K}_{cell.X}_{cell.Y}", "str", target.Name);
    }
}
