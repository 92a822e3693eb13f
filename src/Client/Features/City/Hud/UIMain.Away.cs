namespace Crownmere;

/// <remarks>While the player's city stands in another kingdom for a war, a banner says how much longer and leads home.</remarks>
public sealed partial class UIMain
{
    /// <summary>How far the left side gives way to a banner.</summary>
    const int BannerRoom = 46;

    void UpdateAway()
    {
        var warLeft = CrossWarController.GetBackTime() - Now;
        var isAway = ShowAway("crossWarInfo", CrossWar.IsJoinCrossWar() && warLeft > 0, warLeft, CrossWar.RequestMoveOutCrossWarKingdom)
            | ShowAway("unionBattleInfo", Alliance.IsMyCastleMoveInUnionBattleOtherCountry(),
                Player.GetInt("UnionBattle.times.day_et") - Now, LeaveBattle);
        var room = isAway ? BannerRoom : 0;
        Hang("queue", -189 - room, -191 - room);
        Hang("LeftBox", -294 - room, -366 - room);
    }

    bool ShowAway(string name, bool isAway, int seconds, Action goHome)
    {
        var banner = xSubObject(name);
        banner.SetActive(isAway);
        if (!isAway)
            return false;
        var time = banner.GetWidget<XCountdown>("countdown");
        if (seconds >= 1)
            time.StartCountdown(seconds, XCountdown.MODE.H_M_S, () => MarkStale(Shown.Banners));
        else
            time.StopCountDown();
        banner.Find("btn").SetListener(_ => goHome());
        return true;
    }

    /// <summary>Goes back to where the city stood, and shows it there.</summary>
    static void LeaveBattle()
    {
        var home = Player.GetSubJsonTree("UnionBattle.pre_pos")!;
        Alliance.MoveOutOtherCountry(home.GetInt("k"), home.GetInt("x"), home.GetInt("y"), static () =>
            UIWorldMap.ShowAndMove(Player.GetInt("x"), Player.GetInt("y"), k: Lord.k));
    }
}
