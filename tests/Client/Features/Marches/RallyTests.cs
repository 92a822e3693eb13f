/*
 * Checks rallies, for which the leader's army waits at his city while allies come to it, and which
 * then goes to its goal as one. The player either calls one himself through CallAgainstLair, or
 * console commands make others call one that he can join, defend against or be thrown out of.
 * Rally reads the single entry in the client's list of rallies, and Out the player's first march;
 * both must be read anew after each order or wait. Gathering ends at the leader's endTime, so many
 * tests wait for that moment and then check that the march has gone from staying to setting out.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Allies who attack together what is too strong for each of them.</summary>
public sealed class RallyTests : GameTest
{
    /// <summary>
    /// Starts with a veteran, who already has allies and an army for a rally. The map must be
    /// loaded before a test begins, as lairs and cities are picked from its cells.
    /// </summary>
    public RallyTests() : base(asVeteran: true)
    {
        if (!Layouts.Has("WorldMapUI"))
            Layouts.Add("WorldMapUI", """<screen name="WorldMapUI" class="BareScreen"/>""");
        Look();
    }

    static WorldController World => Actor.GetWorldController();

    /// <summary>
    /// Throws unless there is exactly one rally. A test that calls a second one must take what it
    /// needs from the first beforehand.
    /// </summary>
    static JsonTree Rally => World.massDic.Values.Single();

    /// <summary>
    /// The first march if there are several, and null if there is none.
    /// </summary>
    static JsonTree? Out => World.marchQueueList.FirstOrDefault();

    /// <summary>
    /// Adds up all kinds of soldiers who are at home and fit. Those on the march or wounded don't
    /// count, so after a fight the number may be lower although nobody has died.
    /// </summary>
    static int AtHome => Player.GetSubJsonTree("soldier_list")!.Values.OfType<JsonTree>().Sum(static kind => kind.GetInt("curnum"));

    void Look()
    {
        Screens.ShowUI("WorldMapUI");
        Settle();
        World.ReqMapGridData(Player.GetInt("lord.k"), Player.GetInt("x"), Player.GetInt("y"), true);
        Settle();
    }

    [Fact]
    public void Allies_come_to_a_rally_and_share_what_the_lair_guards()
    {
        // All three are taken before the rally, to compare the reward, the soldiers at home and
        // the soldiers of all lords afterwards.
        var cores = TheLord.Count("MAT_CORE1");
        var home = AtHome;
        var sums = Soldiers();
        var told = CallAgainstLair();
        Assert.Equal(((int)MarchTo.MARCH_TO_STAY, 0), (Out!.GetInt("marchTo"), Rally.GetInt("publisher.isGo")));
        // A lair against which a rally runs is marked on the map. A second rally there needs a
        // question first, and Cancel leaves the first one as it is.
        UIWorldDungeon.Show(World.mapGridList.Values.Single(static cell => cell.GetInt("info.beingMass") > 0));
        Settle();
        Tap("Rally");
        Assert.True(Reads("Others already rally against this lair."));
        Tap("Cancel");
        Screens.CloseUI("WorldDungeonUI");
        Wait(100);
        var helpers = Rally.GetSubJsonTreeList("participant").Count;
        Assert.InRange(helpers, 1, 4);
        UIRallyShow.Show(Out!.GetString("massId"));
        Settle();
        // The leader sends the first helper home, so one less must be on the list at once and
        // still when the rally leaves.
        Tap($"{Rally.GetString("participant.0.uid")}/state/buttons/Withdraw");
        Assert.Equal(helpers - 1, Rally.GetSubJsonTreeList("participant").Count);

        // The end of the gathering counts as an arrival. The leader's army goes from staying to
        // marching, and his count of led rallies rises to 1.
        Arrival();
        Assert.Equal(((int)MarchTo.MARCH_TO_OUT, 1), (Out!.GetInt("marchTo"), Rally.GetInt("publisher.isGo")));
        Assert.Equal(1, Truth.GetInt("growth_stat.62"));
        // Its leader makes all of them as fast as he was told.
        Assert.Equal(told, XCountdown.GetTimeString(XCountdown.MODE.H_M_S, Out!.GetInt("eTime") - Out!.GetInt("sTime")));
        // It leaves on time, and all who wanted to come are there. Nobody is on his way to the leader's city any more.
        Assert.Equal(helpers - 1, Rally.GetSubJsonTreeList("participant").Count);
        // A moment for the watchtower to notice that the helpers have arrived and no longer come
        // towards the city.
        Wait(2);
        Assert.DoesNotContain((int)WatchTowerController.WatchTowerType.MASS,
            WatchTowerController.Coming.Select(static march => march.GetInt("type")));
        Arrival(2);
        Assert.Empty(World.massDic);
        Assert.False(Screens.IsUIActive("RallyShowUI"));
        Arrival();
        Assert.True(TheLord.Count("MAT_CORE1") > cores);
        // Some may be wounded, so fewer can be fit than before, but at least half must be.
        Assert.InRange(AtHome, home / 2, home);

        UIReadBattleEmail.Show(Report().GetString("id"), 6);
        Settle();
        Assert.Equal(("Victory", "Your share of what the lair guarded."), (Text("StateDesc"), Text("reward_des")));
        // All who were there read of each other.
        Assert.Equal(helpers, Do(cb => Game.Mails.ReadMail(6, Report().GetString("id"), cb))!
            .GetSubJsonTreeList("content_arr.1.soldier_info").Count);
        Screens.CloseUI("ReadBattleEmailUI");
        // Lairs only wound. Later on strangers may besiege an ally, and there lords lose soldiers for good.
        Assert.Equal(sums, Soldiers());
        Wait(1000);
        AssertInStep();
        // One had waited for the alchemist before.
        Assert.Equal(2, City.GetAlchemyData().Count);

        // Adds up the whole stock of every lord, wounded and marching soldiers included. It falls
        // only if soldiers are lost for good.
        long Soldiers() =>
            Server.Players.All.Sum(static lord => lord.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("sum")));
    }

    /// <summary>
    /// First the player leads and disbands his rally, then he joins an ally's and leaves it.
    /// Neither rally has set out with him, so neither may be counted for him, and all his soldiers
    /// must be home in the end.
    /// </summary>
    [Fact]
    public void A_leader_sends_all_home_and_joins_an_allys_rally()
    {
        var home = AtHome;
        CallAgainstLair();
        Wait(60);
        UIMarchInfo.ShowUI();
        Settle();
        Tap("Disband");
        // While the rally gathers, the leader's soldiers are still in the city, so they are free
        // at once and no march home is left.
        Assert.Equal((home, 0, "rally_function_19"), (AtHome, World.massDic.Count, Messages[^1]));
        Assert.Null(Out);
        Assert.Equal(0, Truth.GetInt("growth_stat.62"));

        Server.Console.Run("muster");
        Wait(1);
        UIRallyShow.Show(Rally.GetString("massId"));
        Settle();
        Tap("Join the rally");
        Tap("SelectSoldier");
        // Meanwhile others take a part of the room.
        Wait(60);
        Tap("BattleBtn");
        Wait(1);
        Assert.Contains(TheLord.Key, Rally.GetSubJsonTreeList("participant").Select(static member => member.GetString("uid")));
        Tap("Go home");
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        Arrival();
        Assert.Equal((home, 0), (AtHome, Truth.GetInt("growth_stat.61")));
    }

    /// <summary>
    /// The building is lowered to level 1 so that the leader's own army fills the rally. The last
    /// tap in CallAgainstLair then opens a question, and no army leaves before it is answered.
    /// </summary>
    [Fact]
    public void A_leader_is_asked_before_he_takes_so_many_soldiers_that_nobody_can_join_him()
    {
        Given(static state => state.GetSubJsonTreeList("maincity.building_list")
            .Find(static building => building.GetString("build_id") == "B27")!.SetInt("build_lv", 1));
        Look();
        CallAgainstLair();
        Assert.Null(Out);
        Tap("Cancel");
        // Cancel must leave the army window open with its choice, so that the same button can ask
        // once more.
        Assert.True(Screens.IsUIActive("SelectArmyToMarchUI"));
        Tap("BattleBtn");
        Tap("OK");
        Assert.NotNull(Out);
    }

    /// <summary>
    /// The city moves while the allies still gather. The march that begins afterwards must start
    /// from the new place.
    /// </summary>
    [Fact]
    public void A_rally_sets_out_from_where_its_leaders_city_has_moved()
    {
        CallAgainstLair();
        Server.Console.Run("move 60 150");
        Arrival();
        Assert.Equal((Player.GetInt("x"), Player.GetInt("y")), (Out!.GetInt("startPosX"), Out!.GetInt("startPosY")));
    }

    /// <summary>
    /// The player is in the rally with its window open when he loses his allies. Both the list and
    /// the window must be empty of it a moment later.
    /// </summary>
    [Fact]
    public void Who_is_thrown_out_sees_no_more_of_the_rally_that_he_had_joined()
    {
        Server.Console.Run("muster");
        Wait(1);
        UIRallyShow.Show(Rally.GetString("massId"));
        Settle();
        Tap("Join the rally");
        Tap("SelectSoldier");
        Tap("BattleBtn");
        Wait(1);
        Assert.True(Screens.IsUIActive("RallyShowUI"));
        Server.Console.Run("expel");
        Wait(1);
        Assert.Equal((0, false), (World.massDic.Count, Screens.IsUIActive("RallyShowUI")));
    }

    [Fact]
    public void A_rally_stays_under_the_finger_when_one_more_is_called()
    {
        Server.Console.Run("muster");
        Wait(1);
        // Taken while there is one rally. The row in the window bears this id, and Rally would
        // throw after the second muster.
        var first = Rally.GetString("massId");
        UIStrongestUnionWarInfo.ShowOwn();
        Settle();
        Step(2);
        var place = Place();
        Server.Console.Run("muster");
        Wait(1);
        Step(1);
        Assert.Equal((2, place), (World.massDic.Count, Place()));

        // The height of the first rally's row in the window, rounded so that tiny differences in
        // the layout don't count. A new rally must not push the row away while somebody is about
        // to tap it.
        float Place() => MathF.Round(Desktop.ToWindow(Screens.GetUI("StrongestUnionWarInfoUI")!.GetElement(first).Position).Y);
    }

    [Fact]
    public void Allies_see_no_more_of_the_rally_of_a_leader_who_has_left_them()
    {
        CallAgainstLair();
        // Not before, since his city may take the place of a lair.
        var friend = Join();
        // The newest list that the friend received holds the one rally. After the leader has left,
        // a newer and empty one must have reached him without his asking.
        Assert.Single(friend.Hear(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW)[^1].GetSubJsonTreeList("massList"));
        Do(cb => Actor.GetUnionController().QuitUnion(cb, 0));
        Assert.Empty(friend.Hear(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW)[^1].GetSubJsonTreeList("massList"));
    }

    /// <summary>
    /// The player sets out 5 seconds before the rally is due to leave and is still on his way when
    /// that time has passed. The rally must wait for him instead of leaving without him.
    /// </summary>
    [Fact]
    public void An_ally_waits_for_a_player_who_is_late()
    {
        Server.Console.Run("muster");
        Wait(1);
        var end = Rally.GetInt("publisher.endTime");
        Wait(end - Now - 5);
        UIRallyShow.Show(Rally.GetString("massId"));
        Settle();
        SendArmy("Join the rally");
        Wait(10);
        // Makes sure that the time of leaving is really over; otherwise the march outwards below
        // would prove nothing.
        Assert.True(Now > end);
        Assert.Equal((int)MarchTo.MARCH_TO_OUT, Out!.GetInt("marchTo"));

        // Then all go to the lair together, and the player's list of armies says so.
        Arrival(3);
        // Before, the player's march led to his ally. Now it leads to the lair, and the kind of
        // its goal must have changed as well.
        Assert.Equal(((int)MarchTo.MARCH_TO_OUT, (int)MAP_TP.BOSS), (Out!.GetInt("marchTo"), Out!.GetInt("mapTp")));
        Assert.Equal(1, Truth.GetInt("growth_stat.61"));

        // His ally is proud of their victory and shows the report.
        Arrival(2);
        // Common lines of chat have no card, so they are passed over before the card is read. The
        // report is then opened from the card alone, as any ally would do it.
        var card = Game.Chat.GetChatList(ChatType.Union).Find(static line =>
            line.GetString("json") != "" && ChatController.CardOf(line).GetString("chatType") == ChatCard.Report)!;
        UIReadBattleEmail.ShowChatInfo(card.GetString("uid"), ChatController.CardOf(card).GetString("battle_id"));
        Settle();
        Assert.Equal("Victory", Text("StateDesc"));
    }

    /// <summary>
    /// The player is under a truce when he wants to help. The truce must hold while he is being
    /// asked and end only when he agrees.
    /// </summary>
    [Fact]
    public void The_player_stands_by_an_ally_against_whom_strangers_rally()
    {
        // Who wears a hallow gets no peace.
        Given(static state => state.SetSubJsonTree("lord.hallows.list", new()));
        Game.Buffs.DoRequestSetPeaceBuff(null);
        Settle();
        Server.Console.Run("besiege");
        Wait(1);
        // Kept because the rally is looked up by its id later, also when it may no longer be
        // there.
        var id = Rally.GetString("massId");
        UIRallyShow.Show(id);
        Settle();
        Assert.True(Reads(Localization.Get("rally_alone")), "An empty list says nothing.");
        Tap("btn");
        Tap("SelectSoldier");
        Tap("BattleBtn");
        Assert.True(Game.Buffs.IsPeaceState());
        Tap("OK");
        Assert.False(Game.Buffs.IsPeaceState());
        Arrival();
        Assert.Equal([TheLord.Key], Helpers());
        Assert.Equal((int)MarchTo.MARCH_TO_STAY, Out!.GetInt("marchTo"));
        Tap("Go home");
        Wait(1);
        Assert.Empty(Helpers());
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        // After an hour the rally has to be over and gone from the list, with or without the
        // player's help.
        Wait(Span.Hour);
        Assert.False(World.massDic.ContainsKey(id));
        AssertInStep();

        List<string> Helpers() => World.massDic[id].GetSubJsonTreeList("participant").ConvertAll(static member => member.GetString("uid"));
    }

    /// <summary>
    /// The city under threat is moved to free land, and the rally against it must be given up at
    /// once.
    /// </summary>
    [Fact]
    public void A_rally_threatens_nobody_who_has_moved_away()
    {
        Server.Console.Run("besiege");
        Wait(1);
        MoveCity(Server.Players.ByKey(Rally.GetString("beAttack.uid"))!, FreeLand(6));
        Assert.Empty(World.massDic);
    }

    /// <summary>
    /// A guest helps to defend the city, so that both sides consist of several armies. Afterwards
    /// the soldiers of every lord must still add up.
    /// </summary>
    [Fact]
    public void A_rally_takes_a_city_that_allies_defend_and_no_soldier_is_lost_or_doubled()
    {
        // Takes the first foreign union with at least two cities in sight. Its highest city
        // becomes the goal, and the second one sends the guest who helps to defend it.
        var cities = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.CITY && cell.GetString("gid") != ""
            && cell.GetString("gid") != Player.GetString("group.gid")).GroupBy(static cell => cell.GetString("gid"))
            .First(static allies => allies.Count() > 1)
            .OrderByDescending(static cell => cell.GetInt("lv")).ToList();
        var (city, guest) = (cities[0], Server.Players.ByKey(cities[1].GetString("uid"))!);
        var (k, x, y) = (city.GetInt("k"), city.GetInt("x"), city.GetInt("y"));
        var soldier = guest.State.GetSubJsonTreeList("soldier_list").Find(static kind => kind.GetInt("curnum") > 0)!
            .GetString("soldier_id");
        Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", guest, JsonTree.Create("k", k, "x", x, "y", y, "tp", (int)MARCH_TP.MARCH_TP_HELP,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", soldier, "v", 10) }))));
        // Time for the guest to reach the city before the rally is called.
        Wait(600);

        UIPlayerCastle.Show(city);
        Settle();
        Tap("MassAttachBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        BeginWar();
        SendArmy("OK");
        Arrival();
        Arrival(2);
        Assert.Equal(2, World.GetMapGridData(k, x, y)!.GetInt("info.attack"));
        // The report tells both sides army by army; the first record of several defenders is their sum.
        var fight = Do(cb => Game.Mails.ReadMail(6, Report().GetString("id"), cb))!.GetSubJsonTree("content_arr")!;
        var armies = fight.GetSubJsonTreeList("2.soldier_info").ConvertAll(static army =>
            army.GetSubJsonTree("soldier")!.Values.OfType<JsonTree>().Sum(static kind => kind.GetInt64("sum")));
        Assert.Equal((3, guest.Name), (armies.Count, fight.GetString("2.soldier_info.2.name")));
        // Record 0 is the sum, 1 the owner of the city and 2 the guest. So the first must equal
        // the other two together, and also the total given for the side.
        Assert.Equal((armies[0], fight.GetInt64("2.total.soldier_num")), (armies[1] + armies[2], armies[0]));
        Wait(50_000);
        // The rule for each kind of soldier of each lord: the whole stock is those at home, the
        // wounded and those on the march. The long wait before it lets all armies finish what they
        // are doing.
        foreach (var kind in Server.Players.All.SelectMany(static lord => lord.State.GetSubJsonTreeList("soldier_list")))
            Assert.Equal(kind.GetInt64("sum"), kind.GetInt64("curnum") + kind.GetInt64("hurt") + kind.GetInt64("march"));
    }

    /// <summary>
    /// Once switched on, an army joins an ally's rally without any tap. It must keep the load with
    /// which it set out, and no army may go after the player has switched it off.
    /// </summary>
    [Fact]
    public void Soldiers_join_the_rallies_of_allies_by_themselves_as_long_as_the_player_wishes()
    {
        UIMassAutoJoinSet.Show();
        Settle();
        Tap("mass_5");
        Assert.Contains("atleastOneSet", Messages[^1]);
        Tap("mass_6");
        Assert.Contains("word_funnOpen", Messages[^1]);
        Tap("btnOpen");
        Assert.Equal("1", Text("label_now_rank"));
        UseTalents(2);
        Server.Console.Run("muster");
        Wait(5);
        Assert.Equal(((int)MARCH_TP.MARCH_TP_MASS_JOIN, 1), (Out!.GetInt("marchTp"), World.massDic.Count));
        // They keep the talents that they set out with.
        var load = Out.GetInt("weight");
        // The player changes his talents while his army waits in the rally. The load was noted
        // before, and must be the same when the rally leaves.
        UseTalents(1);
        Wait(Rally.GetInt("publisher.endTime") - Now + 1);
        Assert.Equal(((int)MarchTo.MARCH_TO_OUT, load), (Out!.GetInt("marchTo"), Out.GetInt("weight")));
        // Its leader alone can hurry it now, or call it back.
        UIMarchInfo.ShowUI();
        Settle();
        Assert.NotEqual("", Text("MarchStateLabel"));
        Assert.False(Reads("Faster") || Reads("Call back"));
        Screens.CloseUI("MarchInfoUI");

        Tap("btnClose");
        // Long enough for the first rally to be over and its soldiers home. They could go again,
        // so that nobody leaves now is due to the switch.
        Wait(7200);
        Server.Console.Run("muster");
        Wait(5);
        Assert.Null(Out);
        AssertInStep();

        void UseTalents(int page) => Do(cb => Game.Ask("LordAction.geniusPageSwitch", JsonTree.Create("page_id", page), cb));
    }

    [Fact]
    public void A_leader_hurries_those_who_come_to_him_and_then_all_together()
    {
        CallAgainstLair();
        UIRallyShow.Show(Out!.GetString("massId"));
        var late = Late();
        var (boots, left) = (TheLord.Count("MARCH_SPEED1"), late.GetInt("endTime") - Now);
        Tap($"{late.GetString("uid")}/state/buttons/SpeedUp");
        // The name may follow a tag in brackets, so the part after the last bracket is compared.
        // Without a bracket this is the whole text.
        Assert.Equal(late.GetString("name"), Text("label_target").Split(']')[^1]);
        Tap("UseBtn");
        // Read again, because the entry found before may still show the old time. It is looked up
        // by uid, as the order of the list may have changed.
        late = Rally.GetSubJsonTreeList("participant").Find(member => member.GetString("uid") == late.GetString("uid"))!;
        Assert.Equal(boots - 1, TheLord.Count("MARCH_SPEED1"));
        // The item takes off a part of the rest: of 40 seconds, between 20 and 32 may be left.
        Assert.InRange(late.GetInt("endTime") - Now, left / 2, left * 4 / 5);
        Screens.CloseUI("SpeedMarchUI");

        Arrival();
        // Halfway along, an army that falls back to its start or jumps ahead can be seen. At the
        // very beginning there would be nothing to fall back from.
        Wait((Out!.GetInt("eTime") - Now) / 2);
        var end = Out!.GetInt("eTime");
        var before = Places();
        UISpeedMarch.Show(Out!.GetString("marchId"));
        Settle();
        Tap("UseBtn");
        Assert.True(Out!.GetInt("eTime") < end);
        Assert.True(before.Count > 1);
        // Nobody leaps back to where they began, nor ahead. A short way has few seconds, and one of them counts much.
        Assert.All(Places().Zip(before), static place => Assert.InRange(place.First - place.Second, -0.1, 0.2));
        AssertInStep();

        // How far each army of the rally has come.
        static List<double> Places() => World.marchInfoList.Values.OfType<JsonTree>()
            .Where(static march => march.GetString("massId") == Out!.GetString("massId"))
            .Select(static army => (Now - army.GetInt("startTime")) / (double)(army.GetInt("endTime") - army.GetInt("startTime"))).ToList();
    }

    /// <summary>
    /// The window for hurrying an ally must close when he turns back, even though the server thinks
    /// that the player is looking at a distant part of the world and sends him no marches from
    /// there.
    /// </summary>
    [Fact]
    public void Whoever_would_hurry_an_ally_sees_him_turn_back_also_if_he_does_not_look_at_his_way()
    {
        CallAgainstLair();
        var (uid, march) = (Late().GetString("uid"), Late().GetString("marchId"));
        // The map last showed him another kingdom.
        Server.InTurn(() => Server.Hear("REQ_MAP_GRID_LIST", TheLord, JsonTree.Create("k", 3, "x", 100, "y", 100)));
        UIRallyShow.Show(Out!.GetString("massId"));
        Settle();
        Tap($"{uid}/state/buttons/SpeedUp");
        Assert.True(Screens.IsUIActive("SpeedMarchUI"));
        Server.InTurn(() =>
        {
            // The ally is given the item and calls his own army back, by the server's usual order
            // and not through the player's windows.
            var ally = Server.Players.Take(Server.Players.All.First(lord => lord.Key == uid));
            ally.Change("MARCH_RECALL", 1);
            Server.Hear("REQ_MARCH_RECALL", ally, JsonTree.Create("mId", march, "itemId", "MARCH_RECALL"));
        });
        Wait(1);
        Assert.False(Screens.IsUIActive("SpeedMarchUI"));
    }

    /// <summary>Waits until an ally is on his way who will still be so for a while.</summary>
    JsonTree Late()
    {
        // Tries up to 30 times, 3 seconds apart, as allies decide by themselves when to come. More
        // than 10 seconds must be left of the way, so that it isn't over before the test has used
        // it.
        for (var i = 0; i < 30; i++)
        {
            if (Rally.GetSubJsonTreeList("participant").Find(static member => member.GetInt("endTime") > Now + 10) is { } late)
                return late;
            Wait(3);
        }
        throw new InvalidOperationException("Nobody is on his way.");
    }

    /// <returns>How long the way will take.</returns>
    string CallAgainstLair()
    {
        // A way of few seconds can't be hurried.
        var lair = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.BOSS).OrderBy(static cell => Steps(cell) < 10)
            .ThenBy(Steps).First();
        // Ways of at least 10 steps sort first, because false comes before true, and among them
        // the nearest wins. Of lairs at 4, 12 and 30 steps it is the one at 12; a shorter way is
        // taken only if there is no other.
        UIWorldDungeon.Show(lair);
        Settle();
        Tap("Rally");
        Tap("OK");
        Tap("SelectSoldier");
        // Read before the army is sent, as the window may close with the next tap. If that tap
        // opens a question instead, the method still returns and the army stays at home until it
        // is answered.
        var told = Text("needTimeLbl");
        Tap("BattleBtn");
        Wait(1);
        return told;

        static int Steps(JsonTree cell) =>
            Math.Abs(cell.GetInt("x") - Player.GetInt("x")) + Math.Abs(cell.GetInt("y") - Player.GetInt("y"));
    }
}
