namespace Crownmere;

/// <summary>What the choice of several teams is opened with.</summary>
/// <param name="aTeam">The player's teams. The screen edits them.</param>
/// <param name="bTeam">Whom they meet, team by team; none when there is no opponent.</param>
/// <param name="teamCount">How many teams there are to fill.</param>
/// <param name="teamCountLimit">How many heroes fit into each.</param>
/// <param name="cb">The player is done.</param>
/// <param name="bLordData">The opponent; with him the teams can change their order.</param>
/// <param name="heroCountNotEnoughTip">Asked before a team goes that isn't full; "" for no question.</param>
/// <param name="showPropAgainst">Which kinds of heroes beat each other counts here.</param>
public sealed class UISelectTeamCxt(List<TeamInfo> aTeam, List<TeamInfo>? bTeam, int teamCount, int teamCountLimit, StdCallbackFunc cb,
    JsonTree? bLordData = null, string heroCountNotEnoughTip = "", bool showPropAgainst = false)
{
    public UISelectTeamCxt(List<List<HeroInfo>>? aHeroList, List<List<HeroInfo>>? bHeroList, int teamCount, int teamCountLimit,
        StdCallbackFunc cb, JsonTree? bLordData = null, string heroCountNotEnoughTip = "", bool showPropAgainst = false)
        : this(Teams(aHeroList), Teams(bHeroList), teamCount, teamCountLimit, cb, bLordData, heroCountNotEnoughTip, showPropAgainst)
    {
    }

    /// <summary>Text keys: on the button that ends the choice, and above the teams.</summary>
    public string buttonText { get; init; } = "word_ok";

    public string title { get; init; } = "magicGate_tips_2";

    public List<TeamInfo> aTeam { get; } = aTeam;

    public List<TeamInfo>? bTeam { get; } = bTeam;

    public int teamCount { get; } = teamCount;

    public int teamCountLimit { get; } = teamCountLimit;

    public StdCallbackFunc cb { get; } = cb;

    public JsonTree? bLordData { get; } = bLordData;

    public string heroCountNotEnoughTip { get; } = heroCountNotEnoughTip;

    public bool showPropAgainst { get; } = showPropAgainst;

    static List<TeamInfo> Teams(List<List<HeroInfo>>? heroes) => heroes?.ConvertAll(static team => new TeamInfo(team, 0)) ?? [];
}
