/*
 * Checks what lords wear: titles, mounts, suits, photos and frames. A test writes wealth or deeds
 * into the server's state, opens the screen and taps, and then compares Truth, the state on the
 * server, with Player, the client's copy of it. The balances are chosen so that one step succeeds
 * and the next just fails, or so that the rest shows the price.
 */
using Crownmere.Server;
using SkiaSharp;

namespace Crownmere.Tests;

/// <summary>Titles, frames and other things that lords deck themselves with.</summary>
public sealed class LookTests : GameTest
{
    [Fact]
    public void Deeds_win_titles_that_others_read()
    {
        // The 39 is one short of what title 1 needs, so setting it is refused, while title 3 is
        // already won and can be worn.
        Given(static state =>
            state.SetSubJsonTree("growth_stat", JsonTree.Create("6", JsonTree.Create("S1", 3000L, "S2", 2000L), "5", 39L)));
        GoHome();
        Tap("LordIcon");
        Tap("btn_lordTitle");
        Tap("TitleList/1");
        Tap("SetBtn");
        Assert.Contains("title_not_won", Messages);
        Tap("TitleList/3");
        Tap("SetBtn");
        Assert.Equal(("3", "3"), (Truth.GetString("lord.lord_title"), Player.GetString("lord.lord_title")));
        for (var times = 1; times <= 2; times++)
        {
            Server.Console.Run("title 3");
            Settle();
            Assert.Equal(times, Player.GetInt("lord.lord_title_num"));
        }
        // Title 3 is still selected and worn, so the same button now takes it off, on the server
        // and on the client.
        Tap("SetBtn");
        Assert.Equal(("", ""), (Truth.GetString("lord.lord_title"), Player.GetString("lord.lord_title")));
    }

    /// <summary>An army wins the last battle that it needs.</summary>
    [Fact]
    public void A_title_that_is_won_while_the_player_looks_at_it_can_be_worn()
    {
        Given(static state => state.SetSubJsonTree("growth_stat", JsonTree.Create("6", JsonTree.Create("S1", 5000L), "5", 39L)));
        GoHome();
        Tap("LordIcon");
        Tap("btn_lordTitle");
        // The count rises from 39 to 40 behind an open screen. Nobody opens it again, so the deed
        // told next has to bring its list up to date.
        Change(static state => state.SetInt64("growth_stat.5", 40));
        Tell<FarDeeds>(Deed.Kill, 1);
        Step(2);
        Settle();
        Tap("TitleList/1");
        Tap("SetBtn");
        Assert.Equal("1", Truth.GetString("lord.lord_title"));
    }

    [Fact]
    public void Mounts_grow_and_are_traded_for_and_the_lord_rides_one()
    {
        Given(static state =>
        {
            // Two upgrades use 20 of the 25 oats, and the 5 that are left are too few for a third.
            // The 19 seals are one short of the 20 that an exchange needs, so the mark for it can
            // appear only after one more has been taken from the treasury.
            state.SetInt("bagView.item_list.MOUNT_OATS", 25);
            state.SetInt("bagView.item_list.MOUNT_SEAL", 19);
        });
        GoHome();
        UIMount.Show();
        Settle();
        Step(1);
        Tap("upgradeBtn");
        Tap("upgradeBtn");
        Assert.Equal((2, "N2", 5L), (Truth.GetInt("Rideview.grade"), Player.GetString("Rideview.on"), TheLord.Count("MOUNT_OATS")));
        Tap("upgradeBtn");
        Assert.Contains("msg_code_202", Messages);
        Tap("Toggle/special");
        Tap("add");
        Tap("In the treasury");
        Tap("use");
        Tap("buttons/btn");
        Assert.Equal("20/20", Text("ownLbl"));
        Assert.True(Actor.GetGuideController().IsNeedHandle("lord.mount.special"));
        Tap("exchangeBtn");
        Assert.Equal(("mount/drake", false),
            (ZemMountController.mountResPath, Actor.GetGuideController().IsNeedHandle("lord.mount.special")));
        // The mount is being ridden, so this tap gets the lord off it, and both the path and the
        // server's entry become empty.
        Tap("btn");
        Assert.Equal(("", ""), (ZemMountController.mountResPath, Truth.GetString("Rideview.on")));
        // The next tap on the same place must not trade for another one.
        Give("MOUNT_SEAL", 50);
        Tap("S2");
        Tap("exchangeBtn");
        Assert.Equal(Localization.Get("mount_name_S2"), Text("mountName"));
    }

    [Fact]
    public void Suits_are_bought_whole_and_open_others()
    {
        Given(static state => state.SetInt("user_info.score.D", 1000));
        GoHome();
        UISkin.Show();
        Step(1);
        // Suit 4 is not even listed until suit 2 is owned, so its absence here gives the later
        // check its meaning.
        Assert.Null(Screens.FindUI("SkinUI")!.GetElement("list").Find("4"));
        Tap("list/2");
        Tap("btn");
        // The suit costs 900 of the 1000 diamonds. The 100 that remain do not pay for suit 3,
        // hence the one refusal at the end.
        Assert.Equal((100, 1), (Truth.GetInt("user_info.score.D"), Truth.GetInt("lord.dressOn.F202")));
        Assert.NotNull(Screens.FindUI("SkinUI")!.GetElement("list").Find("4"));
        Tap("list/3");
        Tap("btn");
        Assert.Single(Refused);
    }

    [Fact]
    public void A_photo_is_cut_sent_and_seen_by_others()
    {
        Given(static state => state.SetInt("user_info.vip_lv", 3));
        // Twice as wide as high, so there is something to cut away.
        using var surface = SKSurface.Create(new SKImageInfo(1000, 500));
        surface.Canvas.Clear(SKColors.Green);
        using var file = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        // Takes the place of the player's choice, so the gallery button gets this picture without
        // a dialog.
        PhotoMgr.Choose = () => Task.FromResult<byte[]?>(file.ToArray());
        GoHome();
        Tap("LordIcon");
        Tap("ChangeName");
        Tap("ChangeLordHead");
        Tap("galleryBtn");
        Tap("okBtn");
        // The connection is cut while the photo is ready. The failed sending must keep the photo,
        // since the same button sends it once the way is open again.
        IsCut = true;
        Tap("okBtn");
        Assert.Equal("service_notice_1", Messages[^1]);
        IsCut = false;
        Step(2);
        Expect("no way there");
        Tap("okBtn");
        Assert.Equal((1, 1), (Truth.GetInt("lord.p_head"), Player.GetInt("lord.p_head")));
        // Goes directly to the server with valid Base64 that holds no picture. The server has to
        // read the bytes itself and cannot count on the client having cut them.
        Assert.Equal("photo_unreadable", JsonTree.Parse(Server.Answer("LordAction.uploadAvatar", TheLord,
            JsonTree.Create("avatar", Convert.ToBase64String("<script>"u8))))!.GetString("msg"));
    }

    [Fact]
    public void Frames_are_bought_or_come_with_items_and_run_out()
    {
        Given(static state =>
        {
            state.SetInt("user_info.score.D", 500);
            state.SetInt("bagView.item_list.FRAME_STAR7", 2);
        });
        GoHome();
        UILordHeadChangeBorder.Show();
        Settle();
        Step(1);
        Tap("xlist/12");
        Tap("btn_buy");
        Tap("buttons/btn");
        Tap("btn_use");
        // Frame 12 costs 300 of the 500 diamonds. It is bought and has no days, which is why it
        // can come back after frame 15.
        Assert.Equal(("12", 200), (Truth.GetString("lord.headBox"), Truth.GetInt("user_info.score.D")));
        var worn = Truth.GetFloat("update_buff.10_R_yield");
        Assert.Equal(0.07f, worn, 0.0005f);

        Tap("xlist/15");
        Tap("btn_use");
        Tap("UseBtn");
        Assert.Equal("15", Player.GetString("lord.headBox"));
        // While he wears it he can prolong it.
        Tap("btn_use");
        Tap("UseBtn");
        Tap("OK");
        Assert.True(Screens.GetUI("LordHeadChangeBorderUI")!.GetElement("btn_using").Active);
        AssertInStep();
        // Two items of seven days make 14. After 8 days the frame is still worn, so the second
        // item has prolonged it, and after 15 it has run out.
        Wait(8 * Span.Day);
        Assert.Equal("15", Truth.GetString("lord.headBox"));
        Wait(7 * Span.Day);
        // Runs among the server's own work and has it take up the lord, whose expired frame must
        // be gone afterwards.
        Server.InTurn(() => Server.Players.Take(TheLord));
        Settle();
        // The one that he has bought is back.
        Assert.Equal(("12", "12"), (Truth.GetString("lord.headBox"), Player.GetString("lord.headBox")));
        Assert.True(Game.Bag.CheckLimitItemUnlock("FRAME_STAR"));
    }

    [Fact]
    public void A_frame_for_good_needs_no_days_and_no_second_item_which_is_worth_diamonds_then()
    {
        Given(static state => state.SetInt("user_info.score.D", 200));
        // The order matters: the first FRAME_STAR brings the frame for good, so the second one and
        // the item with days are surplus. Together they are worth 200 diamonds, which makes 400
        // with the 200 given.
        foreach (var (item, count) in (ReadOnlySpan<(string, int)>)[("FRAME_STAR", 2), ("FRAME_STAR7", 1)])
        {
            Give(item, count);
            Do(cb => Game.Bag.UseItems(item, count, info => cb(info)));
        }
        Assert.Equal((0, 0, 400), (Game.Bag.GetItemCount("FRAME_STAR"), Game.Bag.GetItemCount("FRAME_STAR7"), Game.Lord.diamond));
    }

    [Fact]
    public void A_new_frame_is_marked_until_the_player_has_looked_at_it()
    {
        // Level 4 brings frame 14 without a purchase, so it is there as new at the first look.
        Given(static state => state.SetInt("user_info.vip_lv", 4));
        GoHome();
        Assert.True(IsMarked("14"));
        Tap("xlist/14");
        Assert.False(IsMarked("14"));
        // The mark must stay away in a new session too, so the look has to be remembered beyond
        // the screen.
        LogIn();
        GoHome();
        Assert.False(IsMarked("14"));

        // Opens the screen anew for each question, so the mark is computed afresh.
        bool IsMarked(string frame)
        {
            UILordHeadChangeBorder.Show();
            Settle();
            Step(1);
            return Screens.FindUI("LordHeadChangeBorderUI")!.GetElement($"xlist/{frame}/point").Active;
        }
    }

    [Fact]
    public void A_hero_who_has_risen_further_still_brings_his_frame()
    {
        Given(static state => state.SetSubJsonTree("heroView.had.H4", JsonTree.Create("id", "H4", "quality", 4, "star", 1, "lv", 1)));
        // The list of frames is worked out when this view is asked for, so the request has to come
        // before the look at Truth.
        Server.Answer("LordAction.avatarView", TheLord, new());
        Assert.Contains("16", Truth.GetTree("avatarView.avatar_box_list").GetKeys());
    }
}
