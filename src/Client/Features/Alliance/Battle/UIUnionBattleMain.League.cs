/*
 * Draws the league page of the battle screen and works out how an alliance fared in a given week.
 * UpdateUnionLmBattle leads: it sets the heading from the battle view, fills the ranking from the
 * league view with UpdateRank for each row, and ends with the tips on going up and down. A league
 * view that hasn't come counts as an empty tree. GetWinResult turns a week into one of four codes,
 * which UpdateWinResult draws.
 */
namespace Crownmere;

/// <remarks>The league: its tier, how its alliances stand, and who goes up or down.</remarks>
public sealed partial class UIUnionBattleMain
{
    /// <summary>What a week can be for an alliance, beside lost (0) and won.</summary>
    const int Ahead = -2, Undecided = -1;

    /// <summary>The tiers from the lowest, by their badges and their names.</summary>
    static readonly string[] groupSpriteNames = ["baiyin", "huangjin", "baijin"], groupNames = ["baiyin", "huangjin", "zuanshi"];

    /// <summary>How many go up from each tier and down, by the names of the rules.</summary>
    static readonly (string? Up, string? Down)[] s_moves =
        [("league_match_silver_up", null), ("league_match_gold_up", "league_match_gold_down"), (null, "league_match_diamond_up")];

    /// <summary>
    /// Counts from 1 and stays within the arrays: a value of 0 gives 1, and 5 gives 3. The tier's
    /// own entry is at index Tier - 1.
    /// </summary>
    static int Tier => Math.Clamp(View.GetInt("union_dan"), 1, groupNames.Length);

    void UpdateUnionLmBattle()
    {
        xWidget<Sprite>("GroupIcon").SetSpriteName(groupSpriteNames[Tier - 1]);
        xLabel("GroupName").SetTextKey("allianzeBattle" + groupNames[Tier - 1]);
        xLabel("SubTitle").SetText(Localization.Get("allianzeBattlefrequency", View.GetInt("times.league_round")));
        for (var week = 1; week <= BattleRules.Weeks; week++)
            Page(UnionLmBattle).GetWidget<Label>($"Week{week}").SetText(Localization.Get("ub_week", week));
        var alliances = (Alliance.leagueView ?? JsonTree.Empty).GetSubJsonTreeList("union_list")
            .OrderBy(static alliance => alliance.GetInt("rank"));
        xWidget<XList>("RankPanel/SubPanel/xlist").Fill(alliances, UpdateRank);
        UpdateGroupTip();
    }

    static void UpdateRank(GameObject row, JsonTree alliance)
    {
        var rank = alliance.GetInt("rank");
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", rank, rank < 4, $"{rank}");
        row.GetWidget<Sprite>("UnionFlag").SetSpriteName(alliance.GetString("g_img"));
        row.GetWidget<Label>("Name").SetText(BattleSide.TagOf(alliance));
        // Escaped because labels read markup such as [-], which a name could contain.
        row.GetWidget<Label>("UnionName").SetText(Markup.Escape(alliance.GetString("gName")));
        for (var week = 1; week <= BattleRules.Weeks; week++)
            UpdateWinResult(row, week, alliance.GetString("gid"));
        UpdateArrow(row, alliance.GetInt("up"));
    }

    static void UpdateWinResult(GameObject row, int week, string gid)
    {
        var result = GetWinResult(gid, week);
        var icon = row.GetWidget<Sprite>($"Week{week}Icon");
        // Icon and word exclude each other: an undecided or coming week has the icon and an empty
        // text, a decided one only the coloured word.
        icon.gameObject.SetActive(result is Ahead or Undecided);
        icon.SetSpriteNameAndAdjust(result == Ahead ? "image_xiuxi" : "icon_zhengduozhuangtai");
        row.GetWidget<Label>($"Week{week}Result").SetText(result is Ahead or Undecided ? ""
            : result == 0 ? $"{Tints.Quiet}{Localization.Get("ub_week_lost")}[-]" : $"{Tints.Better}{Localization.Get("ub_week_won")}[-]");
    }

    /// <summary>1 for a week that an alliance has won, 0 for a lost one; -1 while it isn't decided, -2 when it is still to come.</summary>
    public static int GetWinResult(string gid, int week)
    {
        // Checked before the matches, so a later week counts as to come even if its pairing is
        // already listed.
        if (View.GetInt("times.league_week") < week)
            return Ahead;
        var match = (Alliance.leagueView ?? JsonTree.Empty).GetSubJsonTreeList($"week_pk_list.{week}")
            .Find(match => match.ContainsKey(gid));
        // No match with this gid and a match without a win entry both give -1.
        return match?.GetInt(gid + ".win", Undecided) ?? Undecided;
    }

    static void UpdateArrow(GameObject row, int up)
    {
        row.GetElement("Arrow").SetActive(up != 0);
        row.GetWidget<Sprite>("Arrow").SetSpriteName(up == 1 ? "image_bingzhongshengjijiantou" : "image_hongsejiantou");
    }

    void UpdateGroupTip()
    {
        var (grid, (up, down)) = (xWidget<UIGridEx>("UpDownTip"), s_moves[Tier - 1]);
        // Tier is the index of the next tier and Tier - 2 that of the one below: tier 2 reads 2
        // and 0. At either end the rule is null, so Show never reads the index outside the array.
        Show("UpTip", up, "allianzeBattlesheng", Tier);
        Show("DownTip", down, "allianzeBattlejiang", Tier - 2);
        grid.Reposition();

        void Show(string tip, string? rule, string text, int tier)
        {
            xSubObject(tip).SetActive(rule is not null);
            if (rule is not null)
                xLabel(tip + "/Tip").SetText(Localization.Get(text, ConfigManager.rules.GetInt(rule))
                    + Localization.Get("allianzeBattle" + groupNames[tier]));
        }
    }
}
