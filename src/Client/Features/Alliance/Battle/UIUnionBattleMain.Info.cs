/*
 * Fills the battle and raid pages of the main screen from the view of the week. UpdateBattleInfo
 * chooses between ShowBattle and ShowNoBattle, and ShowBattle goes on to the two sides and the
 * results by day. UpdateUnionRaid sets up the raid page and its button, and Attack checks the same
 * conditions again before it leads to the map. BattleSide.Split decides throughout which side is
 * the player's.
 */
namespace Crownmere;

/// <remarks>How the week goes: who meets whom, who leads today, and who has won the days before. And the raid.</remarks>
public sealed partial class UIUnionBattleMain
{
    /// <summary>The raid begins a little after midnight.</summary>
    const int RaidDelay = 5 * Span.Minute;

    void UpdateBattleInfo()
    {
        var sides = View.GetSubJsonTree("battle_data");
        // Sides alone are not enough: while the phase is Waits, the page without a battle is shown
        // even if they are there.
        var isIn = sides is not null && Phase != BattleRules.Waits;
        xSubObject("NoJoin").SetActive(!isIn);
        xSubObject("Join").SetActive(isIn);
        if (isIn)
            ShowBattle(sides!);
        else
            ShowNoBattle();
    }

    void ShowNoBattle()
    {
        var block = xSubObject("NoJoin");
        // "And" binds first: the draw is on either in the Waits phase on any day, or in the Raids
        // phase on the rest day. The countdown is then hidden, and the tip speaks of matching
        // instead of the weekend.
        var isDrawing = Phase == BattleRules.Waits || Phase == BattleRules.Raids && Day == BattleRules.RestDay;
        block.GetElement("Union").SetActive(Alliance.isJoinUnion);
        block.GetElement("FindUnion").SetActive(!Alliance.isJoinUnion);
        block.GetElement("TimeWg").SetActive(Alliance.isJoinUnion && !isDrawing);
        CountTo(block.GetWidget<XCountdown>("TimeWg/Time"), View.GetInt("times.end_time"));
        block.GetWidget<Label>("UnionName").SetText(XPlayerName.WithTag(Player.GetString("group.g_s_name"), Alliance.gname));
        block.GetWidget<Label>("Tip").SetTextKey(
            !Alliance.isJoinUnion ? "allianzBattleNoAll" : isDrawing ? "allianzBattleMatch" : "allianzBattleWeekend");
    }

    void ShowBattle(JsonTree sides)
    {
        var (block, (own, other)) = (xSubObject("Join"), BattleSide.Split(sides));
        CountTo(block.GetWidget<XCountdown>("Time"), View.GetInt("times.day_et"));
        block.GetWidget<Label>("Theme").SetTextKey($"union_battle_{Day}D");
        // The other side gets the remainder, so both always add up to 1. With 21,480 against
        // 17,930 points the share is about 0.545, shown as 55% and 45%; without points both have
        // 50%.
        var share = BattleSide.ShareOf(own.GetInt64("score"), other.GetInt64("score"));
        UpdateBattleInfoUnion(block.GetElement("UnionA"), own, share, Pivot.Left);
        UpdateBattleInfoUnion(block.GetElement("UnionB"), other, 1 - share, Pivot.Right);
        block.GetWidget<Slider>("VsProcess").Value = share;
        UpdateBattleInfoTotalInfo();
    }

    static void UpdateBattleInfoUnion(GameObject block, JsonTree alliance, float share, Pivot side)
    {
        BattleSide.ShowNames(block, alliance);
        // A side without points has no leading lord yet, so the face is left out.
        BattleSide.ShowLord(block, alliance, alliance.GetInt64("score") != 0);
        block.GetWidget<Label>("ProcessPercent").SetText($"{(int)MathF.Round(share * 100)}%");
        block.GetWidget<Label>("Score").SetInt(alliance.GetInt64("score"));
        block.GetElement("points").LayRow(side);
        block.GetWidget<Label>("LordName").SetText(Markup.Escape(alliance.GetString("name")));
    }

    void UpdateBattleInfoTotalInfo()
    {
        // The row callback adds to these two, and the label at the end reads them. That relies on
        // Fill running the callback for all rows before it returns.
        var (own, other) = (0, 0);
        xWidget<XList>("WeeklyBattleResult/SubPanel/xlist").Fill(Enumerable.Range(1, BattleRules.RaidDay), (row, day) =>
        {
            var (worth, result) = (Worth.GetInt($"{day}"), View.GetTree($"everyDay_data.{day}"));
            // A day counts as decided once its result names a head. Until then it shows neither a
            // winner nor a face and adds nothing to the score.
            var isDecided = result.ContainsKey("head");
            row.GetWidget<Label>("Day").SetText(Localization.Get("word_manyday", day));
            row.GetWidget<Label>("Desc").SetTextKey($"union_battle_{day}D");
            row.GetElement("Bg").SetActive(day % 2 == 1);
            row.GetElement("TodayActivityBg").SetActive(day == Day);
            row.GetWidget<Label>("AddScore").SetInt(worth);
            row.GetWidget<Label>("Name").SetText(isDecided ? Markup.Escape($"[{result.GetString("gSName")}]") : "");
            BattleSide.ShowLord(row, result, isDecided);
            if (isDecided)
            {
                (own, other) = result.GetString("gid") == Alliance.gid ? (own + worth, other) : (own, other + worth);
                row.GetElement("LordHeadNew").SetListener(_ => Visit(result.GetString("uidk")));
            }
            row.SetListener(_ => UIUnionBattleTheme.Show(day));
        });
        xLabel("WeeklyScore").SetText($"{own}:{other}");
    }

    /// <summary>
    /// The player's own face leads to his own page, since the other screen is for viewing somebody
    /// else.
    /// </summary>
    static void Visit(string uidk)
    {
        if (uidk == Lord.uidk)
            UILordMainInfoView.Show("Attr");
        else
            UIViewLordInfo.Show(uidk);
    }

    void UpdateUnionRaid()
    {
        var (block, (own, other)) = (Page(UnionRaid), BattleSide.Split(View.GetTree("battle_data")));
        var isOn = Phase == BattleRules.Raids && Day == BattleRules.RaidDay;
        block.GetWidget<Label>("StateTip").SetTextKey(isOn ? "in_progress" : "allianzBattleWillOpen");
        // On the raid day this counts to the end of the week. Before it, the next midnight already
        // covers one day, hence the 1 taken off: with the raid on day 6, day 3 waits for that
        // midnight plus two days and five minutes.
        CountTo(block.GetWidget<XCountdown>("Time"), Day == BattleRules.RaidDay ? View.GetInt("times.end_time")
            : TimeMgr.instance.GetNextDayStartTimeStamp() + (BattleRules.RaidDay - 1 - Day) * Span.Day + RaidDelay);
        BattleSide.ShowNames(block.GetElement("UnionA"), own);
        BattleSide.ShowNames(block.GetElement("UnionB"), other);
        block.GetWidget<Label>("CoordinateInfo").SetText(
            $"{Tints.Strong}{Markup.Escape($"#{other.GetInt("pos.k")}[{other.GetString("gSName")}]")}[-]");
        var button = xButton("Attack");
        button.IsEnabled = isOn;
        button.SetTextKey(HasMoved && IsAbroad(own) ? "word_return" : "attack");
        // The button is enabled throughout the raid but marked as possible only for those who can
        // take part: not for one who is abroad without having moved for the battle, nor for one
        // who joined today.
        xSubObject("Attack").SetPossible(isOn && !(IsAbroad(own) && !HasMoved || HasJustJoined));
    }

    /// <summary>The player's city is where it went for the battle.</summary>
    static bool HasMoved => View.GetSubJsonTree("pre_pos") is not null;

    /// <summary>
    /// Matters on the raid day alone: no server day has passed since the player joined.
    /// </summary>
    static bool HasJustJoined => Day == BattleRules.RaidDay && TimeMgr.instance.GetPassedServerDays(Now, Alliance.JoinUnionTime) == 0;

    /// <summary>
    /// Abroad means outside the kingdom of the player's own alliance, wherever the enemy may be.
    /// </summary>
    static bool IsAbroad(JsonTree own) => Lord.k != own.GetInt("gKid");

    void Attack()
    {
        var (own, other) = BattleSide.Split(View.GetTree("battle_data"));
        var (k, x, y) = (other.GetInt("pos.k"), other.GetInt("pos.x"), other.GetInt("pos.y"));
        var isFar = own.GetInt("gKid") != other.GetInt("gKid");
        // The first reason that applies is the one shown: joined today, then war fever, then being
        // abroad unmoved while the enemy is in another kingdom. Nothing is closed or moved before
        // this check is passed.
        var refusal = HasJustJoined ? "allianzeBattlelianm" : Buffs.IsWarFeverState() ? "allianzeBattle_incraze"
            : isFar && IsAbroad(own) && !HasMoved ? "allianzeBattle_yiming" : null;
        if (refusal is not null)
        {
            UIMgr.instance.ShowMessage(refusal);
            return;
        }
        CloseUI();
        // Whoever gets here has moved for the battle, since the unmoved were refused above. The
        // map opens in the callback, so it reads the lord's position only after the move.
        if (isFar && IsAbroad(own))
        {
            Alliance.MoveOutOtherCountry(k, x, y, static () => UIWorldMap.ShowAndMove(Lord.x, Lord.y, k: Lord.k));
            return;
        }
        UIWorldMap.ShowAndMove(x, y, k: k);
        // Written on each attack that opens the map here, so one within the same kingdom clears
        // what an earlier one abroad has set.
        UIWorldMap.isViewUnionBattleOtherCountry = isFar;
    }
}
