/*
 * Plays the world boss and the rebel attacks through the client's pages against a test server, and
 * checks what the pages show and which prize letters come. Server.Console starts and ends events,
 * sends waves and sets what is left of the boss, so a test can jump to the moment it needs.
 * FindBoss leaves the boss's page open, and StrikeBoss needs that page to send an army and await
 * its arrival. Where the console starts or ends an event, a request to the server follows before
 * Letters reads the mails.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The kingdom's boss and the rebels, from the main screen to the prizes.</summary>
public sealed class MonsterEventTests : GameTest
{
    public MonsterEventTests() : base(asVeteran: true, byDay: true) { }

    /// <summary>
    /// The console first brings the boss down to his last bit of strength, so that the one army
    /// sent here also strikes the last blow. One strike therefore earns three letters: for the
    /// alliance, for the last blow and for the place.
    /// </summary>
    [Fact]
    public void Everybody_strikes_the_boss_and_the_last_blow_is_paid_too()
    {
        FindBoss();
        Server.Console.Run("boss 1");
        // Counting from 1 to 4 gives four taps, which take the page from one blow to five.
        for (var blows = 1; blows < 5; blows++)
            Tap("pageBtn/right");
        StrikeBoss();

        // 11 is the id by which FindBoss picks the boss's cell, so no such cell may be left on the
        // map once he is dead.
        Assert.DoesNotContain(WorldMap.mapGridList.Values, static cell => cell.GetString("info.id") == "11");
        UIMonsterInvade.Show();
        Settle();
        Assert.Equal(Localization.Get("word_Killed"), Text("TimeTip"));
        Assert.False(Screens.FindUI("MonsterInvadeUI")!.FindDeep("KillBtn")!.Active);
        Tap("rankBtn");
        Assert.NotEqual("Your place: -", Text("myRank"));
        Tap("union");
        Assert.True(Reads("Leader: "));
        Assert.Equal(["boss_alliance", "boss_last_blow", "boss_place"], Letters("boss_"));
        // A new round must not pay the old one again: after the restart and a fresh view there are
        // still three letters.
        Server.Console.Run("events WORLD_BOSS start");
        Do(static cb => WorldBoss.ViewWorldBoss(cb));
        Assert.Equal(3, Letters("boss_").Count());
    }

    [Fact]
    public void The_boss_has_nothing_of_what_other_monsters_drop_for_an_event()
    {
        // The count is taken once with the other event over and once with it running. Each change
        // is followed by a new login and a new way to the boss, so the second count doesn't come
        // from a page left open.
        Server.Console.Run("events BITEFIGHT end");
        LogIn();
        FindBoss();
        var usual = Prizes();
        Server.Console.Run("events BITEFIGHT start");
        LogIn();
        FindBoss();
        Assert.Equal(usual, Prizes());

        // Only active boxes count, so one that the list keeps but hides doesn't change the number.
        static int Prizes() =>
            Screens.FindUI("WorldMonsterUI")!.GetWidget<XList>("Rewards").gameObject.Children.Count(static box => box.Active);
    }

    [Fact]
    public void The_boss_waits_for_an_army_also_when_a_city_settles_beside_him()
    {
        FindBoss();
        var name = Text("MonsterName");
        Tap("BookMark");
        Tap("left");
        Assert.Equal(name, Text("ResPointName"));
        Screens.CloseUI("WorldBookMarkUI");
        Tap("Hunting");
        Tap("BattleBtn");
        // The march is read while the army is still on its way, because its end position tells
        // where the city has to settle. Settling after the arrival would no longer test anything.
        var army = WorldMap.marchQueueList[0];
        SettleBeside(army.GetInt("endPosX"), army.GetInt("endPosY"));
        Arrival();
        // Damage above zero proves that the army did fight, and didn't just turn back when the
        // city appeared.
        Assert.True(Do(static cb => Ask("WorldBossAction.ranking", null, cb))!.GetInt("my_hurt") > 0);
    }

    [Fact]
    public void Who_leaves_his_allies_and_his_kingdom_takes_along_what_he_has_won_in_both()
    {
        FindBoss();
        StrikeBoss();
        Server.Console.Run("rebels call");
        for (var wave = 1; wave <= 4; wave++)
            Server.Console.Run("rebels wave");
        UIRebellionAttack.Show();
        // He quits while the rebels' page is open, and the page has to close by itself. The letter
        // for the beaten waves must still be there.
        Do(cb => Alliance.QuitUnion(cb, 0));
        Step(0.3f);
        Assert.False(Screens.IsUIActive("RebellionAttackUI"));
        Assert.Equal(["rebels_beaten"], Letters("rebels_"));
        // His new allies haven't called any.
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        UIRebellionAttack.Show();
        Settle();
        Tap("RankingsBtn");
        Tap("AllianceScore");
        // The four waves were beaten with his former allies, yet the points stay his. The sum fits
        // ten points times the number of the wave: 10 + 20 + 30 + 40 = 100.
        Assert.Equal("Your points: 100", Text("MyScore"));
        Screens.CloseUI("RankingAwardUI");
        // The note has to stand before the two events end, since the prizes are to reach him in
        // spite of it. It runs for a week, so it can't lapse during the test.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes["home"] =
            JsonTree.Create("k", 7, "x", 600, "y", 600, "until", Now + Span.Week));
        Server.Console.Run("events REBEL end");
        Server.Console.Run("events WORLD_BOSS end");
        Do(City.WallView);
        Assert.Equal(["rebels_beaten", "rebels_place", "rebels_score"], Letters("rebels_"));
        // There is no letter for a last blow here, because the boss had not been weakened before
        // the strike.
        Assert.Equal(["boss_alliance", "boss_place"], Letters("boss_"));
    }

    [Fact]
    public void Whoever_leaves_his_allies_later_changes_nothing_about_an_earlier_round()
    {
        Fight();
        var before = Earlier(RebelRules.OfLords, RebelRules.OfAlliances);
        // Without this check two empty rankings would be equal too, and the comparison below would
        // prove nothing.
        Assert.Contains(Lord.name, before);
        Do(cb => Alliance.QuitUnion(cb, 0));
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Assert.Equal(before, Earlier(RebelRules.OfLords, RebelRules.OfAlliances));
        // Nor does the end of his alliance.
        Server.Console.Run("events REBEL start");
        Fight();
        // Only the lords' ranking is compared this time, as the alliance itself is about to be
        // dissolved.
        before = Earlier(RebelRules.OfLords);
        Assert.Contains(Lord.name, before);
        Do(Alliance.DissolveUnion);
        Assert.Equal(before, Earlier(RebelRules.OfLords));

        // Plays one whole round: rebels of level 6, ten waves, the end of the event, and then a
        // request. The event must be running when it is called, which is why it is started again
        // before the second round.
        void Fight()
        {
            Server.Console.Run("rebels call 6");
            for (var wave = 1; wave <= 10; wave++)
                Server.Console.Run("rebels wave");
            Server.Console.Run("events REBEL end");
            Do(City.WallView);
        }

        // Turns the rankings into text, one line of name and score for each row, with gName
        // standing in where a row has no name. The rows keep their order, so a lord who moves up
        // or down shows as a difference just as a changed score does.
        string Earlier(params int[] types) => string.Join('\n', types.SelectMany(type =>
            Do(cb => Activities.UpdateRebellionAttackRanking(type, cb))!.GetSubJsonTreeList("rank_list.1.rank"))
            .Select(static row => $"{row.GetString("name", row.GetString("gName"))}: {row.GetInt64("score")}"));
    }

    [Fact]
    public void A_lord_whose_castle_is_too_small_for_the_event_is_paid_for_his_blows_too()
    {
        // The castle is set to level 8 before the event is ended and started again, so the new
        // round begins with the small castle. The test then goes to the boss by the coordinates in
        // the server's answer and not through the event's page, as FindBoss would.
        GrowTo(8);
        Server.Console.Run("events WORLD_BOSS end");
        Do(City.WallView);
        Server.Console.Run("events WORLD_BOSS start");
        var boss = Do(static cb => WorldBoss.ViewWorldBoss(cb))!;
        GoIntoTheWorld();
        GoTo(boss.GetInt("x"), boss.GetInt("y"));
        StrikeBoss();
        Server.Console.Run("events WORLD_BOSS end");
        Do(City.WallView);
        Assert.Contains("boss_place", Letters("boss_"));
    }

    [Fact]
    public void Whoever_is_in_a_realm_finds_the_rebels_camp_at_home()
    {
        const int Realm = 90;
        GoHome();
        Server.Console.Run("rebels call");
        // Kept before he leaves, because Lord.k changes with the move and the map must later show
        // the old value.
        var home = Lord.k;
        GoIntoTheWorld();
        WorldMap.MoveToAncient(Realm);
        StepUntil(static () => Lord.k == Realm && !Screens.IsUIActive("CloudLoadingUI"), "He doesn't go there.");
        UIRebellionAttack.Show();
        Settle();
        Tap("vectorBtn");
        StepUntil(() => WorldMap.viewK == home, "The map shows another land.");
    }

    [Fact]
    public void An_officer_calls_rebels_and_all_members_beat_them_back()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_REBEL/Icon");
        Tap("StartBtn");
        Tap("Level 6");
        Assert.Equal("word_locked", Messages[^1]);
        Tap("Level 1");
        Tap("BtnStart");
        Tap("OK");
        Assert.Equal(("Rebels of level 1", "Wave 1"), (Text("ActivityView/LblLv"), Text("AtkWave")));
        // Each turn checks the number of the wave, lets enough time pass for it to strike, and
        // refreshes the page so that the next turn finds the next number. After the tenth the page
        // says that the rebels are over.
        for (var wave = 1; wave <= 10; wave++)
        {
            Assert.Equal($"Wave {wave}", Text("AtkWave"));
            Wait(181);
            Screens.FindUI("RebellionAttackUI")!.GetComponent<UIRebellionAttack>()!.RefreshView();
            Settle();
        }
        Assert.Equal(Localization.Get("rebels_over"), Text("StartTip"));
        Tap("RankingsBtn");
        Assert.Equal("Waves you beat back: 10", Text("DefWave"));
        Tap("PersonalScoreRank");
        // Ten waves at ten points times their number: 10 × (1 + 2 + … + 10) = 550.
        Assert.Equal("Your points: 550", Text("Score"));
        Tap("HistoryRankBtn");
        Assert.True(Reads("Lords ("));
        Assert.Equal(["rebels_beaten"], Letters("rebels_"));
        const int Reports = (int)EnumEmailType.BattleEmail;
        // Game.Mails is written in full because the test class inherits a method Mails, which
        // would hide the name.
        UIRebelCombineEmail.Show(Reports, Do(static cb => Game.Mails.GetMailInfo(Reports, 1, cb))!.GetSubJsonTree("mail.rebel_mail")!);
        Settle();
        Assert.True(Reads("They were driven off"));
        Tap("Read the report");
        var report = Screens.GetUI("ReadBattleEmailUI")!;
        Assert.Equal("They were driven off", Text(report, "StateDesc"));
        // Changes the outcome in the data of the report already shown and shows it again, which
        // tests the text of a defeat without fighting a lost battle.
        report.GetComponent<XUI>()!.viewData!.SetInt("data.content_arr.win", 1);
        Screens.ShowUI("ReadBattleEmailUI", report.GetComponent<XUI>()!.viewData!);
        Settle();
        Assert.Equal("They broke through", Text(report, "StateDesc"));
        Assert.False(Reads(Localization.Get("report_lair_spent")));
        // The ten waves are over but the event still runs, so a second call must be refused.
        Do(static cb => Activities.StartRebellionAttack(1, cb));
        Assert.Equal("rebels_called", Refused[^1]);

        // How well other alliances do is their luck.
        Server.Tables["rebel_rank"].SetInt("union.4.rank_max", 100);
        Server.Console.Run("events REBEL start");
        Do(static cb => Activities.UpdateRebellionAttackView(cb));
        Assert.Equal(["rebels_alliance", "rebels_beaten", "rebels_place", "rebels_score"], Letters("rebels_"));
    }

    [Fact]
    public void Pages_know_who_has_come_or_gone_while_the_player_reads()
    {
        GoHome();
        UIRebellionAttack.Show();
        Settle();
        // The call comes while the page is open, and nothing here refreshes it: the page has to
        // learn of the first wave by itself.
        Server.Console.Run("rebels call");
        Settle();
        Assert.Equal("Wave 1", Text("AtkWave"));
        Screens.CloseUI("RebellionAttackUI");
        Step(1);

        // Others strike the boss.
        UIMonsterInvade.Show();
        Settle();
        Server.Console.Run("boss 40");
        Wait(20);
        // The console's 40 shows up as a percentage. The range leaves room for a little less, and
        // the sign is cut off because float.Parse doesn't accept it.
        Assert.InRange(float.Parse(Text("TimeLeft").TrimEnd('%')), 39, 40);
        // The boss dies while the page still offers the button. Tapping it must keep the player on
        // the page and tell him the news, not send him to a boss who is gone.
        Server.Console.Run("boss 0");
        Tap("KillBtn");
        Assert.True(Screens.IsUIActive("MonsterInvadeUI") && Reads("The kingdom is safe"));
    }

    [Fact]
    public void The_clocks_of_a_camp_go_on_when_its_page_is_shown_anew()
    {
        GoIntoTheWorld();
        Server.Console.Run("rebels call");
        UIRebellionAttack.Show();
        Settle();
        Tap("vectorBtn");
        Settle();
        var camp = WorldMap.mapGridList.Values.Single(static cell => cell.GetString("info.id") == "lair9_1");
        GoTo(camp.GetInt("x"), camp.GetInt("y"));
        Time.Rest(Span.Minute);
        Wait(Span.Minute);
        var clock = Screens.GetUI("WorldDungeonUI")!.GetWidget<XCountdown>("NextTime");
        // Read after a minute has passed, so a clock that began again from its old start would be
        // about sixty seconds off, far more than the two allowed.
        var left = clock.remainingSeconds;
        Screens.ShowAllAnew();
        Step(0.1f);
        Assert.InRange(clock.remainingSeconds, left - 2, left + 2);
    }

    [Fact]
    public void A_small_castle_calls_no_rebels()
    {
        // Level 13 is one short of the 14 that the message asks for. The page stays open after the
        // refusal.
        GrowTo(13);
        UIRebellionAttackSelectLv.Show(2, 3, null);
        Settle();
        Tap("BtnStart");
        Assert.True(Reads("Your castle must have level 14 to call rebels."));
        Tap("OK");
        Assert.True(Screens.IsUIActive("RebellionAttackSelectLvUI"));
    }

    /// <summary>
    /// Needs a running event, since it starts from the event's button. It waits until the castle
    /// shows and the clouds are gone before it looks for the cell, and Single fails if there is no
    /// boss or more than one.
    /// </summary>
    void FindBoss()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_WORLD_BOSS/Icon");
        Assert.StartsWith("Rages for", Text("TimeTip"));
        Tap("KillBtn");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        Settle();
        UIWorldMap.OpenCell(WorldMap.mapGridList.Values.Single(static cell => cell.GetString("info.id") == "11"));
        Settle();
        Assert.StartsWith("Ashmaw", Text("MonsterName"));
    }

    /// <summary>
    /// Works only with the boss's page open, as FindBoss or a GoTo to his place leaves it. It
    /// returns after the army's arrival, so the caller can check the outcome at once.
    /// </summary>
    void StrikeBoss()
    {
        Tap("Hunting");
        Tap("BattleBtn");
        Arrival();
    }

    /// <summary>The letters that the player has got about an event.</summary>
    IEnumerable<string> Letters(string about) => Mails().Values.OfType<JsonTree>()
        .Select(static mail => mail.GetString("preview1.key").Replace("_title", "")).Where(key => key.StartsWith(about)).Order();
}
