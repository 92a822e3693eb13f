/*
 * Follows the lord's children from birth through training and knighthood to marriage and divorce,
 * on the pages and at the server. Most tests put a child into the server's state with Bring, which
 * also logs in again, and then act through windows or Game.Lovers and read the result from Truth.
 * Other lords join as clients of their own or are neighbours whom the server plays. A child's
 * Status runs through them all: 0 is free, 1 is waiting for an answer to a proposal, 2 is married.
 * Dice are loaded where chance would blur the result.
 */
using Crownmere.Server;
using Crownmere.Tests.Server;

namespace Crownmere.Tests;

/// <summary>The lord's children are born, grow up, become knights and marry.</summary>
public sealed class ChildTests : GameTest
{
    /// <summary>
    /// The path of the children in a lord's state, where each is kept under its OffspringId.
    /// </summary>
    const string List = "ladyInfo.OffspringList";

    /// <summary>
    /// xUnit makes a new instance for each test, so all of them begin with what GrowTo(14) leaves.
    /// </summary>
    public ChildTests() => GrowTo(14);

    /// <summary>
    /// Reads the server's state afresh at each use, and throws unless there is exactly one child.
    /// Tests that add more have to keep the id or a copy beforehand.
    /// </summary>
    JsonTree Only => Truth.GetSubJsonTreeList(List).Single();

    [Fact]
    public void The_first_evening_brings_a_child_who_gets_a_name_and_learns()
    {
        GoHome();
        UILover.Show();
        Settle();
        Screens.CloseUI("SearchLoverPlotUI");
        Settle();
        Tap("RandBtn");
        Step(5);
        Assert.True(Reads("A child is born!"));
        Tap("tap");
        Tap("SearchBtn");
        Tap("GiveNameBtn");
        Type("InputeContentBg", "Al");
        // Two letters are too few for a name. The message leaves the window open, so the next name
        // goes into the same field.
        Assert.Contains("RoleName_tips1", Messages);
        Type("InputeContentBg", "Alaric");
        Assert.True(Reads("Alaric"));
        // The name that it has takes neither a card nor diamonds.
        Give("D", 1000);
        var diamonds = Truth.GetInt("user_info.score.D");
        Do(told => Game.Lovers.RequestGiveChildName(Only.GetString("OffspringId"), "Alaric", told));
        Assert.Equal(diamonds, Truth.GetInt("user_info.score.D"));
        for (var i = 0; i < 5; i++)
            Tap("OnceBtn");
        // The five lessons have brought the child to level 6 and out of the cradle, as the new
        // type shows.
        Assert.Equal(("Alaric", 6), (Only.GetString("OffspringName"), Only.GetInt("Level")));
        Assert.StartsWith("youth_", Only.GetString("OffspringType"));

        Give("TRAIN_DAN", 1);
        Tap("RestoreBtn");
        Tap("okBtn");
        Tap("OnceBtn");
        // The item makes one more lesson possible, which brings level 7. Half an hour later the
        // turns stand at five again, on the page as well.
        Wait(1800);
        Assert.Equal((7, 5), (Only.GetInt("Level"), Game.Lovers.GetChildTrainTimes(Only.GetString("OffspringId"))));
        Assert.Equal("5", Text("OnceBtn/point/Label"));
    }

    [Fact]
    public void Each_of_many_evenings_may_bring_a_child_as_long_as_a_bed_is_free()
    {
        Given(static state =>
        {
            state.SetInt("ladyInfo.CallNum", 4);
            state.SetInt("ladyInfo.BedCount", 3);
        });
        UILover.Show();
        Settle();
        Screens.CloseUI("SearchLoverPlotUI");
        Step(1);
        // With the dice fixed, each evening would bring a child. Four evenings and three free beds
        // therefore make three children, and the beds set the limit.
        Server.Chance = new LoadedDice(0);
        Tap("AllBtn");
        Assert.Equal(3, Truth.GetSubJsonTreeList(List).Count);
        Step(20);
        Assert.True(Reads("A child is born!"));
    }

    [Fact]
    public void Whoever_buys_a_bed_still_sees_the_empty_one_that_he_looked_at()
    {
        Bring("baby_3", 1, 3, 1);
        Given(static state => state.SetInt("ladyInfo.BedCount", 2));
        Give("D", 100);
        UILoverChild.Show();
        Settle();
        // Rows count from 0: the baby lies in the first bed, the second is empty, and the third
        // row offers a bed for sale. Buying redraws the page, which must return to the empty bed.
        Tap("list/1");
        Assert.True(Reads(Localization.Get("child_bed_empty")));
        Tap("list/2");
        Tap("btn");
        Assert.Equal(3, Truth.GetInt("ladyInfo.BedCount"));
        Assert.True(Reads(Localization.Get("child_bed_empty")));
    }

    [Fact]
    public void A_grown_child_becomes_a_knight_who_serves_his_lord()
    {
        Bring("adult_3", 1, 3, 20);
        Give("SEAL", 1);
        UILoverChild.Show();
        Settle();
        Tap("KinghtBtn");
        Tap("UseItem");
        Assert.True(Reads("Robin is a Knight from today."));
        var skill = LoverController.GetChildSkill(Only)!;
        // The buff's name is put together from the skill's target and the first key of its effect.
        // A value above zero at the server shows that the knight's skill counts for the lord.
        Assert.True(Truth.GetFloat($"update_buff.{skill.GetInt("target_f")}_{skill.GetSubJsonTree("effect")!.GetKeys()[0]}") > 0);
        Tap("ui");
        Assert.True(Screens.IsUIActive("LoverChildMarriageUI"));
        Assert.Equal("Robin", Text("nameSp/Label"));
        Assert.Equal(0, Game.Bag.GetItemCount("SEAL"));
    }

    /// <summary>Armies differ, so this knight can do more than any other.</summary>
    [Fact]
    public void Fewer_soldiers_fall_when_a_knight_makes_them_tougher()
    {
        // Both battles use the same dice and the same 3000 soldiers, so the knight makes the
        // difference. His level of 20,000 is far beyond play, to make that difference plain.
        Server.Chance = new LoadedDice(0.5);
        var before = Fallen();
        Assert.InRange(Fallen(() => Bring("Knight_6", 1, 6, 20_000, "LIFE")), 0, before / 2);

        int Fallen(Action? meanwhile = null)
        {
            const int Soldiers = 3000;
            Given(static state => state.SetSubJsonTree("soldier_list.S1",
                JsonTree.Create("soldier_id", "S1", "sum", Soldiers, "curnum", Soldiers, "hurt", 0, "cnum", 0)));
            Server.Console.Run("attack 60");
            // The knight arrives when the attack is already on its way, 60 seconds before it
            // strikes.
            meanwhile?.Invoke();
            Wait(61);
            // The survivors are counted right after the battle, so that nothing that happens in
            // the following two hours can change the number.
            var left = Truth.GetInt("soldier_list.S1.curnum");
            Wait(2 * Span.Hour);
            return Soldiers - left;
        }
    }

    [Fact]
    public void A_knight_marries_somebody_who_fits_and_guests_bring_gifts()
    {
        Bring("Knight_1", 1, 1, 24);
        Give("BOUQUET", 1);
        UILoverChildMarriage.Show();
        Settle();
        Tap("ProposeListBtn");
        // The buttons 3 and 0 enter 30 as the lowest level, and the loop also confirms and closes
        // the filter.
        foreach (var step in new[] { "filterBtn", "Lv/lvBtn", "3Btn", "0Btn", "SureBtn", "FilterClose" })
            Tap(step);
        // The label holds a translated prefix before the number, so as many letters as the prefix
        // has are cut off before parsing.
        Assert.All(Screens.GetUI("LoverChildProposeListUI")!.GetWidget<XList>("list"), static row =>
            Assert.InRange(int.Parse(row.gameObject.GetWidget<Label>("lv").Text[Localization.Get("Lv_tips").Length..]), 30, 100));
        Tap("rows/0/btn");
        Tap("itemToggle/1");
        Tap("okBtn");
        Assert.True(Screens.IsUIActive("ChildWeddingUI"));
        Tap("tap");
        // MarriageShow is 0 once the wedding has been seen, so it will not be shown again.
        Assert.Equal((2, 0), (Only.GetInt("Status"), Only.GetInt("MarriageShow")));
        Assert.Equal(0, Game.Bag.GetItemCount("BOUQUET"));

        Tap("tab2");
        Tap("WeddingBtn");
        Assert.False(Reads("has blessed the couple"));
        // Guests come while he looks on.
        Wait(600);
        Step(60);
        Assert.True(Reads("has blessed the couple"));
        // The picture of the gift is kept before it is taken, since a taken gift is drawn with
        // another one.
        var full = Picture("gift1");
        Tap("reward1");
        Assert.Equal(2, Game.Bag.GetItemCount("RG1"));
        Assert.NotEqual(full, Picture("gift1"));
        Tap("Close");
        // One more hour brings enough guests for the second and third gifts.
        Wait(Span.Hour);
        UILoverChildMarriage.Show();
        Settle();
        Tap("tab2");
        Tap("WeddingBtn");
        Tap("reward2");
        Tap("reward3");
        Tap("Close");
        Tap("DivorceBtn");
        Tap("OK");
        Assert.Equal(0, Only.GetInt("Status"));
        Assert.False(Only.ContainsKey("CoupleInfo"));
        AssertInStep();

        string Picture(string gift) => Screens.GetUI("ChildWeddingBlessingUI")!.GetWidget<Sprite>(gift).SpriteName;
    }

    /// <summary>Three partners can do the same already. One more rests, or takes the place of a weaker one.</summary>
    [Theory]
    [InlineData(90)]
    [InlineData(10)]
    public void A_wedding_says_what_power_it_really_brings(int weakest)
    {
        var friend = Join();
        var theirs = Bring(friend.Player, 2);
        friend.Do("OffspringAction.WholePropose", "OffspringId", theirs, "itemType", "D", "type", 0);
        Bring("Knight_1", 1, 1, 24);
        Give("D", 500);
        // The id is read now, because Only fails as soon as BringCouples has added three more
        // children.
        var mine = Only.GetString("OffspringId");
        BringCouples(Only, weakest, 91, 92);
        var power = Truth.GetInt64("lord.sword");
        Game.Lovers.RequestMarriage(mine, theirs, "D");
        Settle();
        Server.InTurn(() => Server.Players.Take(TheLord));
        // The new partner has level 24. Beside 90, 91 and 92 she is the fourth and adds nothing,
        // but beside 10, 91 and 92 she takes the place of the first, and the power grows.
        Assert.Equal(weakest < 24, Truth.GetInt64("lord.sword") > power);
        // The window must name the real difference, which is +0 when the new partner rests.
        Assert.Equal($"Power: +{Truth.GetInt64("lord.sword") - power}", Text("powerLab"));
    }

    [Fact]
    public void Who_answers_a_proposal_to_all_can_do_what_others_cannot_yet()
    {
        Bring("Knight_1", 1, 1, 24);
        Give("D", 500);
        var mine = Only.GetString("OffspringId");
        var best = Do(then => Game.Lovers.RequestWholeMarriageView(mine, 1, 0, MarriageState.OfAllLords, "", "", then))!
            .GetSubJsonTreeList("MarriageList")[0];
        // Three partners with the skill of the first candidate fill the places for that skill, so
        // another of the same kind would bring nothing.
        BringCouples(best, 98, 99, 100);
        Game.Lovers.RequestWholePropose(mine, "D", MarriageState.ToAllLords);
        Settle();
        Wait(200);
        // Without this check an unanswered proposal would pass the next one, as no partner has no
        // skill either.
        Assert.NotEqual("", Truth.GetString($"{List}.{mine}.CoupleInfo.o_s"));
        Assert.NotEqual(LoverController.GetBuffName(LoverController.GetChildSkill(best)),
            LoverController.GetBuffName(LoverController.GetChildSkill(Truth.GetSubJsonTree($"{List}.{mine}.CoupleInfo")!)));
    }

    /// <summary>He leaves the list while the player reads the question, as when his wedding comes, and another one takes his place.</summary>
    [Theory]
    [InlineData("tab1", 1, "CancelBtn", "OK", "ProposeCancel")]
    [InlineData("tab1", 0, "RestoreBtn", "okBtn", "RecoverNum")]
    [InlineData("tab2", 2, "DivorceBtn", "OK", "divorce")]
    public void It_happens_to_the_knight_about_whom_the_player_was_asked(string tab, int status, string button, string ok, string action)
    {
        Bring("Knight_1", 1, 1, 24);
        Give("TRAIN_DAN", 1);
        Given(state =>
        {
            var children = state.GetTree(List);
            var first = children.Values.OfType<JsonTree>().Single();
            (first["Status"], first["proposeTime"]) = (status, Now + Span.Day);
            (first["TrainNum"], first["TrainCD"]) = (0, Now);
            var other = first.Clone();
            // The assignment inside the braces gives the copy its new id and uses it as the key in
            // one go. An id that ends in _1 becomes one that ends in _12.
            children[$"{other["OffspringId"] = first.GetString("OffspringId") + "2"}"] = other;
        });
        UILoverChildMarriage.Show();
        Settle();
        Tap(tab);
        Tap(button);
        var asked = Truth.GetTree(List).GetKeys()[0];
        SetsByHand(List);
        // The new status takes him off the open list: a married one becomes free, and one who is
        // free or waiting becomes married. The other knight moves up to his row, so an answer that
        // went by the row would hit the wrong one.
        Player.SetInt($"{List}.{asked}.Status", status == 2 ? 0 : 2, true);
        Settle();
        Step(1);
        Tap(ok);
        Assert.Equal(asked, Asked("OffspringAction." + action, "OffspringId"));
    }

    [Fact]
    public void A_proposal_to_all_is_answered_although_the_lord_is_away_and_he_sees_the_wedding_later()
    {
        Bring("Knight_1", 2, 2, 21);
        Give("D", 100);
        UILoverChildMarriage.Show();
        Settle();
        Tap("ProposeBtn");
        Tap("OKBtn");
        Tap("okBtn");
        Assert.True(Reads("Waiting for an answer"));
        // All windows are closed before the time passes, so the wedding takes place while nobody
        // looks. The page has to show it after the next login.
        Screens.ResetAllUI();
        Wait(200);
        LogIn();
        UILoverChildMarriage.Show();
        Settle();
        Assert.True(Screens.IsUIActive("ChildWeddingUI"));
    }

    [Fact]
    public void Who_proposes_to_all_as_a_friend_does_sees_the_wedding_at_once()
    {
        Bring("Knight_1", 1, 1, 24);
        Give("D", 100);
        var friend = Join();
        // The friend's child is of the other sex and already waits for anybody, so the player's
        // own proposal to all meets hers and is answered without delay.
        friend.Do("OffspringAction.WholePropose", "OffspringId", Bring(friend.Player, 2), "itemType", "D", "type", 0);
        UILoverChildMarriage.Show();
        Settle();
        Tap("ProposeBtn");
        Tap("OKBtn");
        Tap("okBtn");
        Assert.True(Screens.IsUIActive("ChildWeddingUI"));
    }

    [Fact]
    public void Offers_of_other_lords_are_taken_or_refused()
    {
        Bring("Knight_1", 1, 1, 24);
        Give("BOUQUET", 1);
        Server.Console.Run("offer");
        Server.Console.Run("offer");
        UILoverChildMarriage.Show();
        Settle();
        Assert.Equal(2, Game.Mails.GetMailRedNumByType(MAIL_RED_TYPE.MARRIAGE_OFFER));
        Tap("tab4");
        Tap("Close");
        // Closing the window behind the fourth tab leads back to the first one, so that the page
        // does not stay on a tab without content.
        Assert.Equal("tab1", Screens.GetUI("LoverChildMarriageUI")!.GetWidget<UIToggleEx>("tab").currentTab?.gameObject.Name);
        Tap("tab3");
        Tap("rows/0/CancelBtn");
        // Refusing the first offer moves the second up to row 0, which is why the same row is
        // tapped again.
        Tap("rows/0/OkBtn");
        Tap("itemToggle/1");
        Tap("proposeBtn");
        Assert.Equal(2, Only.GetInt("Status"));
        Assert.Equal(0, Game.Mails.GetMailRedNumByType(MAIL_RED_TYPE.MARRIAGE_OFFER));
    }

    [Fact]
    public void Offers_call_the_lord_as_long_as_they_stand_whatever_page_he_looks_at()
    {
        Bring("Knight_1", 1, 1, 24);
        UILoverChildMarriage.Show();
        Settle();
        Offer();
        Assert.True(IsCalled());
        Tap("tab3");
        Offer();
        Assert.Equal(2, Rows());
        // Offers end after a day. The point on the tab and the open list both have to notice it
        // without being opened again.
        Wait(Span.Day);
        Assert.Equal((false, 0), (IsCalled(), Rows()));

        void Offer()
        {
            // The command answers with an empty text when it has worked, so a failed offer shows
            // here and not in a later count.
            Assert.Equal("", Server.Console.Run("offer"));
            Settle();
        }

        static bool IsCalled() => Screens.GetUI("LoverChildMarriageUI")!.GetElement("tab3/point").ActiveSelf;

        static int Rows() => Screens.GetUI("LoverChildMarriageListUI")!.GetWidget<XList>("list").count;
    }

    [Fact]
    public void The_list_of_knights_begins_at_its_top_when_the_player_looks_for_others()
    {
        Bring("Knight_1", 1, 1, 24);
        var only = Only;
        Given(state =>
        {
            for (var i = 2; i <= 20; i++)
            {
                var knight = only.Clone();
                var id = only.GetString("OffspringId") + i;
                knight["OffspringId"] = id;
                state.SetSubJsonTree($"{List}.{id}", knight);
            }
        });
        UILoverChildStat.Show();
        Settle();
        var page = Screens.GetUI("LoverChildStatUI")!;
        var view = page.GetWidget<ScrollView>("NormalStatList");
        var top = view.Panel.ClipOffset.Y;
        Assert.Equal(20, page.GetWidget<XList>("NormalStatList").count);
        view.ScrollBy(Key.End);
        // This makes sure that the list has really moved. Otherwise the last check would hold even
        // if the filter left the list where it was.
        Assert.NotEqual(top, view.Panel.ClipOffset.Y, 1f);
        Tap("GenderBtn");
        Tap(page.GetWidget<XDropList>("GenderBtn").dropList![1].gameObject);
        Settle();
        Assert.Equal(top, view.Panel.ClipOffset.Y, 1f);
    }

    [Fact]
    public void Offers_stay_under_the_finger_when_one_more_comes()
    {
        Bring("Knight_1", 1, 1, 24);
        var (later, sooner) = (Join(), Join("device-3"));
        Propose(sooner);
        UILoverChildMarriageList.Show();
        Settle();
        Step(1);
        var first = First();
        // A second between the two offers gives them a clear order.
        Wait(1);
        Propose(later);
        Step(1);
        // The same lord has to stand at the same height, so that a tap meant for him does not
        // reach another offer.
        Assert.Equal(first, First());

        void Propose(OtherLord lord)
        {
            lord.Do("OffspringAction.Propose", "OffspringId", Bring(lord.Player, 2), "fuidk", TheLord.Key, "itemType", "D");
            Settle();
        }

        static (string, float) First()
        {
            var row = Screens.GetUI("LoverChildMarriageListUI")!.GetElement("list").GetElement("0");
            return (Text(row, "lordName"), MathF.Round(Desktop.ToWindow(row.Position).Y));
        }
    }

    /// <summary>
    /// A few minutes after the player has come somebody proposes to all, and marries when nobody here answers. The next ones who marry some
    /// days later are others, and after some weeks all of them are free again.
    /// </summary>
    [Fact]
    public void The_player_is_a_guest_when_children_of_others_marry()
    {
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.Remove("courted"));
        WakeNeighbours();
        WatchUntil(() => Children(1).Count > 0);
        UIChat.Show("");
        Settle();
        Assert.True(Reads(Children(1).Single().GetString("OffspringName")));
        Screens.CloseUI(UIChat.Name);
        // Nobody here answers within these 200 seconds, so a neighbour does, and both children of
        // the couple have status 2.
        Wait(200);
        var couple = Ids(Children(2));
        Assert.Equal(2, couple.Count);
        LoverController.RequestWeddingView(couple[0]);
        Settle();
        Tap("BlessingBtn");
        Assert.Equal("Blessed", Text("BlessingBtn/Label"));
        Assert.True(Screens.IsUIActive("TaskRewardUI"));
        AssertInStep();
        Wait(4 * Span.Day);
        WatchUntil(() => Children(2).Count == 4);
        Wait(3 * Span.Week);
        WatchUntil(() => Children(2).Count == 2);

        void WatchUntil(Func<bool> happened)
        {
            // He looks often, before others have talked the news out of sight.
            for (var looks = 0; !happened(); looks++)
            {
                // The limit lets the test fail with a message when nothing happens, where it would
                // otherwise run for ever.
                Assert.True(looks < 120, "Nobody marries.");
                Watch(10);
            }
        }

        List<JsonTree> Children(int status) => [.. Server.Players.All.SelectMany(static lord => lord.State.GetSubJsonTreeList(List))
            .Where(child => child.GetInt("Status") == status)];

        static List<string> Ids(List<JsonTree> children) => children.ConvertAll(static child => child.GetString("OffspringId"));
    }

    /// <summary>He withdraws it, nobody answers, or a lord of the server has nobody who fits.</summary>
    [Fact]
    public void A_proposal_without_a_wedding_costs_nothing()
    {
        Bring("Knight_1", 1, 1, 24);
        Give("D", 100);
        var (friend, child, diamonds) = (Join().Player, Only.GetString("OffspringId"), TheLord.Count("D"));
        Bring(friend, 2);
        Propose(friend);
        // The 80 diamonds are taken with the proposal and come back at once when it is withdrawn.
        Assert.Equal(diamonds - 80, TheLord.Count("D"));
        Game.Lovers.RequestProposeCancel(child);
        Settle();
        Assert.Equal(diamonds, TheLord.Count("D"));

        Propose(friend);
        Assert.False(Game.Lovers.KnightRed(0));
        AssertInStep();
        Wait(Span.Day + 60);
        // After a day without an answer the child is free again, but the diamonds are still away.
        // They come with a mail, and the reward has to be fetched from it.
        Assert.Equal((0, diamonds - 80), (Only.GetInt("Status"), TheLord.Count("D")));
        var mail = Mails().Rows.First(static mail => $"{mail.Row}".Contains("mail_child_unanswered")).Id;
        Do(cb => Game.Ask("MailAction.getMailReward", JsonTree.Create("mail", mail), cb));
        Assert.Equal(diamonds, TheLord.Count("D"));

        // The loop asks one neighbour after another until one refuses for want of a fitting child.
        // ToList fixes the row of lords beforehand, as time passes on the server between the
        // rounds.
        foreach (var lord in Server.Players.All.Where(static lord => !lord.HasAccount).ToList())
        {
            Propose(lord);
            if (Refused.Count > 0)
                break;
            Wait(200);
            Assert.Equal(2, Only.GetInt("Status"));
            // The child has the same id as before, so this puts a free knight in the place of the
            // married one, and child remains valid for the next round.
            Bring("Knight_1", 1, 1, 24);
        }
        Assert.Equal("marriage_nobody_there", Assert.Single(Refused));

        void Propose(Player lord)
        {
            Game.Lovers.RequestPropose(child, lord.Key, "D");
            Settle();
        }
    }

    /// <summary>Two lords want the same one; the slower pays nothing, and blesses the couple.</summary>
    [Fact]
    public void Whoever_comes_too_late_pays_nothing_and_may_bless_the_couple()
    {
        Bring("Knight_1", 1, 1, 24);
        Give("D", 500);
        var (friend, rival) = (Join(), Join("device-3"));
        var (hers, his) = (Bring(friend.Player, 2), Bring(rival.Player, 1));
        friend.Do("OffspringAction.WholePropose", "OffspringId", hers, "itemType", "D", "type", 0);
        Do(then => Game.Lovers.RequestMarriage(Only.GetString("OffspringId"), hers, "D"));
        // Both sides have to know of the wedding: the friend's child names the player's as its
        // partner.
        Assert.Equal(Only.GetString("OffspringId"), friend.Player.State.GetString($"{List}.{hers}.CoupleInfo.OffspringId"));

        var diamonds = rival.Player.Count("D");
        // Ask hands back the refusal so that its text can be read, while Do is used here for what
        // has to succeed.
        var refusal = rival.Ask("OffspringAction.Marriage", "myOffspringId", his, "fOffspringId", hers, "itemType", "D");
        Assert.Equal("marriage_too_late", refusal.GetString("msg"));
        Assert.Equal(diamonds, rival.Player.Count("D"));
        Assert.Equal(1, rival.Do("OffspringAction.blessing", "OffspringId", hers).GetInt("blessingStatus"));
        // A guest blesses a couple once. The second try is refused, and the value below stays at
        // the 5 that one blessing brings.
        Assert.NotEqual("ok", rival.Ask("OffspringAction.blessing", "OffspringId", hers).GetString("msg"));
        var wedding = Do(then => Game.Ask("OffspringAction.weddingView", JsonTree.Create("OffspringId", hers), then))!;
        Assert.Equal(5, wedding.GetInt("blessingVal"));
        AssertInStep();

        // What the guests bring they bring once in a child's life. Nobody can look at the first wedding any more once the two have parted.
        Wait(2 * Span.Day);
        friend.Do("OffspringAction.getBlessingReward", "OffspringId", hers, "id", 1);
        friend.Do("OffspringAction.divorce", "OffspringId", hers);
        // What neither of the parents has taken by then comes by mail.
        Assert.Contains("mail_child_gifts", friend.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.SystemEmail).ToString());
        Assert.Contains("mail_child_gifts", Mails().ToString());
        friend.Do("OffspringAction.WholePropose", "OffspringId", hers, "itemType", "D", "type", 0);
        rival.Do("OffspringAction.Marriage", "myOffspringId", his, "fOffspringId", hers, "itemType", "D");
        // One wedding is left, and it is the second one, so the divorce has removed the record of
        // the first.
        Assert.Contains(his, Assert.Single(new Records<Wedding>(Server, "wedding").All).Id);
        Wait(Span.Hour);
        // An hour has passed at the new wedding too, but this mother has had the first gift
        // already and does not get it again.
        Assert.NotEqual("ok", friend.Ask("OffspringAction.getBlessingReward", "OffspringId", hers, "id", 1).GetString("msg"));
    }

    /// <summary>Gives the player a child, and enters again.</summary>
    void Bring(string stage, int gender, int gift, int level, string skill = "ATK")
    {
        // Add uses the same id for a lord each time, so a second call replaces the child. The
        // client learns of it through the login that follows.
        Server.InTurn(() => Add(Server.Players.Take(TheLord), stage, gender, gift, level, skill));
        LogIn();
    }

    /// <summary>The player has other knights, whose partners can do what somebody can, each at its level.</summary>
    void BringCouples(JsonTree like, params int[] levels)
    {
        var only = Only.Clone();
        Given(state =>
        {
            foreach (var level in levels)
            {
                // Each round needs copies of its own, or all knights would share one tree and end
                // up with the last level. The level is also added to the id, which keeps the ids
                // apart, so the levels in one call must differ.
                var (knight, partner) = (only.Clone(), like.Clone());
                (knight["OffspringId"], knight["Status"], partner["Level"]) = (only.GetString("OffspringId") + level, 2, level);
                knight["CoupleInfo"] = partner;
                state.SetSubJsonTree($"{List}.{knight["OffspringId"]}", knight);
            }
        });
    }

    /// <summary>
    /// Gives another lord a knight of level 24 and 500 diamonds for the proposals, and returns the
    /// child's id. The player's client is not logged in again, since his own state stays as it is.
    /// </summary>
    string Bring(Player lord, int gender)
    {
        var id = "";
        // The id is set inside the server's turn, so the turn has to be over before it is
        // returned.
        Server.InTurn(() =>
        {
            var taken = Server.Players.Take(lord);
            taken.Change("D", 500);
            id = Add(taken, "Knight_1", gender, 1, 24);
        });
        return id;
    }

    static string Add(Player lord, string stage, int gender, int gift, int level, string skill = "ATK")
    {
        var id = lord.Key + "_1";
        // The child is free and has five lessons left. TitleStatus follows from the stage:
        // Knight_1 gives 1, while adult_3 gives 0 and can still be knighted. The capital letter
        // counts.
        lord.State.SetSubJsonTree($"{List}.{id}", JsonTree.Create("OffspringId", id, "OffspringName", "Robin", "OffspringType", stage,
            "MumId", "MM1", "Gender", gender, "Level", level, "Exp", 0, "Qual", gift, "o_p", "ARMY1", "o_s", skill, "model", "b1",
            "TitleStatus", stage.StartsWith("Knight") ? 1 : 0, "Status", 0, "TrainNum", 5));
        return id;
    }
}
