/*
 * Checks that windows follow the lord's membership: those for members close when he loses his
 * alliance, and the list for lords without one closes when he is admitted. It also checks what he
 * reads when his alliance ends, and that a list keeps its place under his finger as others join.
 * The lord starts as a veteran who has an alliance, so tests that need another one, or none, make
 * him quit first.
 */
namespace Crownmere.Tests;

/// <summary>Screens that are for members of an alliance, or for lords without one.</summary>
public sealed class MembershipTests() : GameTest(asVeteran: true)
{
    /// <summary>In the names of its windows.</summary>
    static readonly string[] s_words = ["Union", "Guild", "Impeach", "AllianceActivity", "SupportAlly", "TransportResources"];

    /// <summary>They show any alliance, or serve other features too.</summary>
    static readonly HashSet<string> s_forEverybody =
    [
        "OthersStrongestUnionUI", "StrongestUnionChangeNameUI", "StrongestUnionDissolveUI", "UnionBuildingInfoUI",
        "StrongestUnionNationalFlagUI", "StrongestUnionWriteEmailUI", "SetTitleForUnionMemberUI", "ReadUnionMergeEmailUI",
    ];

    static ZemUnionController Alliance => Actor.GetUnionController();

    /// <summary>
    /// Walks through the sample windows whose names hold one of s_words, takes the alliance away
    /// while each is open, and collects those that stay.
    /// </summary>
    [Fact]
    public void Who_is_dismissed_sees_none_of_his_alliances_windows_any_more()
    {
        GoHome();
        var (seen, left) = (0, new List<string>());
        foreach (var sample in Samples.Names.Where(static name => Array.Exists(s_words, name.Contains)))
        {
            var screen = Samples.ScreenOf(sample);
            if (s_forEverybody.Contains(screen) || screen.StartsWith("UnionBattle"))
                continue;
            Samples.Open(sample);
            // What stands on the map opens when the map has moved there.
            Step(1.5f);
            Settle();
            // Skips a sample whose window didn't open or has no XUI, and windows meant for lone
            // lords, which have no reason to close here.
            if (Screens.GetUI(screen)?.GetComponent<XUI>() is not { audience: not XUI.AUDIENCE.LONE_LORDS })
                continue;
            seen++;
            // Clears the alliance on the client alone. The server still counts him as a member, so
            // GetMyUnionInfo can bring it back for the next sample.
            Alliance.RemoveGroupData();
            Step(0.3f);
            if (Screens.IsUIActive(screen))
                left.Add(sample);
            // A window that wrongly stayed must not stand in the way of the next sample.
            Screens.CloseUI(screen);
            Do(Alliance.GetMyUnionInfo);
        }
        // Without this the test would also pass if hardly a window had opened.
        Assert.True(seen > 10, $"Only {seen} windows have opened.");
        Assert.Empty(left);
    }

    [Fact]
    public void Whose_alliance_ends_reads_that_he_hasnt_left_it_himself()
    {
        var friend = Join();
        friend.Ask("GroupAction.doQuit");
        friend.Do("GroupAction.create", "name", "Two Friends", "shortName", "TWO", "img", "BAN1", "lang", "en");
        Do(cb => Alliance.QuitUnion(cb, 0));
        // The gid is read from the friend's new alliance, which he then dissolves with this lord
        // still in it.
        Do(cb => Alliance.JoinUnion(friend.Do("GroupAction.myGroup").GetString("group.gid"), cb));
        friend.Do("GroupAction.doDismiss");
        Settle();
        Assert.Equal("Two Friends no longer exists.", Messages[^1]);
    }

    /// <summary>The leader is about to tap one of them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_moves_from_under_the_finger_when_one_more_comes(bool areMembers)
    {
        Do(cb => Alliance.QuitUnion(cb, 0));
        Do(static cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        // With approval switched on, those who come wait in the list of requests; without it they
        // become members at once.
        if (!areMembers)
            Do(static cb => Alliance.JoinUnionRequestRatify(1, cb));
        var first = Come("device-2", 1);
        if (areMembers)
            UIStrongestUnionMember.Show("manager", Alliance.gid);
        else
            UIStrongestUnionRequest.Show();
        Settle();
        if (areMembers)
            Tap("Member");
        // Lets the list come to rest before the place of the first name is measured.
        Step(2);
        var place = Place();
        // A stronger member stands above a weaker one, but only when the list is opened anew.
        var second = Come("device-3", 9);
        Step(1);
        Assert.True(Reads(second));
        // The newcomer has castle level 9 against 1 and would be sorted above the first. The first
        // may move by no more than 1.
        Assert.Equal(place, Place(), 1f);

        // Finds the first lord by his name on a label, not by his index, so a row put in above him
        // shows as a change of Y.
        float Place() => Desktop.ToWindow(Screens.GetUI(areMembers ? "StrongestUnionMemberUI" : "StrongestUnionRequestUI")!
            .GetComponentsInChildren<Label>()
            .First(label => label.Text.Contains(first)).gameObject.Position).Y;

        string Come(string device, int castle)
        {
            var lord = Join(device);
            // The castle is set before he joins, so the alliance already sees his strength when he
            // comes.
            Server.InTurn(() => Server.Players.Take(lord.Player).State.SetInt("maincity.building_list.1.build_lv", castle));
            lord.Ask("GroupAction.doQuit");
            lord.Do("GroupAction.join", "gid", Alliance.gid);
            Settle();
            return lord.Player.Name;
        }
    }

    [Fact]
    public void Who_is_admitted_needs_no_list_of_alliances()
    {
        GoHome();
        Do(cb => Alliance.QuitUnion(cb, 0));
        UIStrongestUnionList.Show();
        Settle();
        // Proves that the list was open, so that its absence after joining means it has closed.
        Assert.True(Screens.IsUIActive("StrongestUnionListUI"));
        Do(cb => Alliance.JoinUnion("101", cb));
        Step(0.3f);
        Assert.False(Screens.IsUIActive("StrongestUnionListUI"));
    }
}
