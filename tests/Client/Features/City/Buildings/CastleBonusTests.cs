/*
 * Checks peace, truces, temples and the boons of the ancient realm, as the page behind the castle
 * and the badge on the main screen show them. The lord starts as a veteran who wears a hallow,
 * which rules out peace, so tests that need peace first empty his list of hallows. Console
 * commands bring about what others do, such as attacks and reinforcements. Most checks compare
 * what the client shows with what the server refuses or records.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>What strengthens a city for a while, on the page behind its castle.</summary>
public sealed class CastleBonusTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Whoever_wears_a_hallow_gets_no_peace()
    {
        Buffs.DoRequestSetPeaceBuff(null);
        Settle();
        Assert.Equal(["msg_paix_04"], Refused);
        Assert.False(Buffs.IsPeaceState());
    }

    /// <summary>
    /// Neither the badge nor the page is reopened between the events, so both must follow the news
    /// by themselves.
    /// </summary>
    [Fact]
    public void The_number_of_boons_follows_when_his_alliance_wins_a_temple_and_when_he_leaves_it()
    {
        GoHome();
        var before = Number();
        Server.Console.Run("win 112");
        Settle();
        Assert.True(Number() > before);
        Assert.Equal(Buffs.GetCityBuffCount(), Number());
        AssertInStep();
        // So does the page that lists them.
        UICastleBuildingIncrease.Show();
        Settle();
        Assert.True(Reads("Temple of"));

        Do(static cb => Alliance.QuitUnion(cb, 0));
        Settle();
        Assert.True(Number() < before);
        Assert.False(Reads("Temple of"));
        AssertInStep();

        static int Number()
        {
            var button = Screens.GetUI(UIMain.Name)!.GetComponentsInChildren<UIFunctionButton>().Single(static one => one.m_id == "INCREASE");
            // A hidden badge counts as zero, whatever its label still holds.
            return button.xSubObject("numPoint").ActiveSelf ? int.Parse(button.xLabel("PointValue").Text) : 0;
        }
    }

    /// <summary>
    /// The player agrees to what he was shown. Allies who arrive while the question about prisoners
    /// is open change what peace would cost, so his yes no longer counts and he is asked again, now
    /// about both.
    /// </summary>
    [Fact]
    public void Peace_keeps_attackers_away_and_must_be_asked_for_anew()
    {
        Given(static state => state.SetSubJsonTree("lord.hallows.list", new()));
        GoHome();
        var boons = Buffs.GetCityBuffCount();
        UICastleBuildingIncrease.Show();
        Step(3);
        Tap("Use");
        Assert.True(Reads(Localization.Get("notice_release_prisoner")));
        // His allies come while he reads.
        Server.Console.Run("reinforce");
        Wait(Span.Hour);
        Tap(Localization.Get("s_ok"));
        Assert.False(Buffs.IsPeaceState());
        // Only the garrison is left.
        Actor.GetComponent<ZemSocketController>()!.SendMsg(ZemMsgNo.REQ_EMBASSY_REPATRIATE, JsonTree.Create("type", 1));
        Settle();
        Tap("Use");
        Assert.True(Reads(Localization.Get("notice_paix_both")));
        Tap(Localization.Get("s_ok"));
        Assert.True(Buffs.IsPeaceState());
        // Peace is itself a boon, so the badge goes up by one. The prisoners and the allies have
        // to be gone as well.
        Assert.Equal($"{boons + 1}", Text("INCREASE/numPoint/PointValue"));
        Assert.Equal(0, Truth.GetInt("jail_num"));
        UISupportLegion.Show(City.GetBuildIduById(EnumBuildName.Embassy));
        Settle();
        Assert.StartsWith("0/", Text("SupportNum"));
        Server.Console.Run("attack 60");
        // The attack is turned away and leaves no entry in the log. The same command after the
        // peace has run out leaves one, which shows that it does work.
        Assert.Empty(Truth.GetSubJsonTreeList("ArmyInfoLog.log"));

        Wait(Buffs.GetPeaceBuffTimeTotalTime() + 1);
        Assert.False(Buffs.IsPeaceState());
        // Right after one peace the next has to wait.
        Assert.True(Buffs.GetPeaceStateCdSeconds() > 0);
        Server.Console.Run("attack 60");
        Assert.Single(Truth.GetSubJsonTreeList("ArmyInfoLog.log"));
    }

    /// <summary>
    /// A truce only needs a confirmation here, while peace is ruled out entirely.
    /// </summary>
    [Fact]
    public void On_the_land_of_a_wonder_nobody_spends_a_truce_unasked_and_nobody_finds_peace()
    {
        var land = MapMgr.instance.LandOf(LandPlan.Of(Player.GetInt("mapId")));
        // Searches the map cell by cell for land of this kind and takes the first. It throws if
        // the map has none.
        var (x, y) = Enumerable.Range(0, 500).SelectMany(static x => Enumerable.Range(0, 500).Select(y => (x, y)))
            .First(cell => land.Type(cell.x, cell.y) == EnumKingdom.TITLE_WONDER_PROVINCE);
        Given(state =>
        {
            state.GetSubJsonTree("lord")!.Merge(JsonTree.Create("x", x, "y", y, "jail_num", 0));
            state.SetSubJsonTree("lord.hallows.list", new());
            state.SetInt("jail_num", 0);
            state.SetInt("bagView.item_list.TRUCE_1", 1);
        });
        GoHome();
        // Both ways of using a truce, from the bag and by buying one, must ask first. After a
        // cancel the bag still holds its one truce and no shield runs, so nothing was bought or
        // spent.
        foreach (var way in (Action[])[static () => Bag.UseIncreaseItem("TRUCE_1"), BuyOne])
        {
            way();
            Settle();
            Assert.True(Reads(Localization.Get("truce_not_here")));
            Tap(Localization.Get("s_cancel"));
            Assert.Equal((1, 0), (Bag.GetItemCount("TRUCE_1"), Buffs.GetCityShieldBuffEndTime()));
        }
        Bag.UseIncreaseItem("TRUCE_1");
        Settle();
        Tap(Localization.Get("s_ok"));
        Assert.Equal(0, Bag.GetItemCount("TRUCE_1"));

        // The first call is stopped by the client with a message, and the second goes past that
        // check to the server, which must refuse for the same reason.
        Buffs.RequestSetPeaceBuff(null);
        Buffs.DoRequestSetPeaceBuff(null);
        Settle();
        Assert.Equal((Localization.Get("peace_not_here"), "peace_not_here", false), (Messages[^1], Refused[^1], Buffs.IsPeaceState()));
        AssertInStep();

        void BuyOne()
        {
            UIBuyItems.ShowUI("TRUCE_1");
            Settle();
            Tap("use");
        }
    }

    /// <summary>
    /// A stage gives its boon only when it is completed. At the last stage, 49 of 50 gifts leave
    /// "Second" out, and the fiftieth adds it.
    /// </summary>
    [Fact]
    public void The_ancient_realm_gives_by_its_stages_and_through_temples()
    {
        void Set(string table, string rows) => ConfigManager.GetConfig(table)!.Replace(JsonTree.Parse(rows)!);
        // The rows below are built around the real last stage, so they stay right when the number
        // of stages changes.
        var last = WorldController.GetAncientRebuildMaxStage();
        Set("tolvar_increase", $$"""
            { "999": { "1": { "1": { "ancient_lv": 1, "name_key": "First" } }, "2": { "1": { "ancient_lv": {{last}}, "name_key": "Second" } } } }
            """);
        Set("ancient_unity", $$"""{ "{{last}}": { "1": { "target_num": 50 } } }""");
        Set("ancient_wonder_coordinate", """{ "7": { "type": 12, "name_key": "Temple" } }""");
        Set("temple_buff", """{ "a": { "3": { "target_f": "10", "effect_show": { "spd_train": "5%" } } } }""");
        try
        {
            // Opens the page for a given stage and number of gifts and returns name and state of
            // each row in section 999. A section that isn't there counts as an empty list.
            List<string> Shown(int stage, int gifts, params JsonTree[] temples)
            {
                Player.UpdatePropertySet(new() { ["ancientView.donateView"] = JsonTree.Create("state", stage, "value", gifts) });
                var data = JsonTree.Create("AncientKingdomBuff", temples.ToList());
                Screens.ShowUI("CastleBuildingIncreaseUI", JsonTree.Create("data", data, "index", 999));
                Settle();
                return Screens.GetUI("CastleBuildingIncreaseUI")!.FindDeep("999") is not { } section
                    ? []
                    : [.. section.GetElement("IncreaseList")
                    .Children.Select(static row =>
                        $"{row.GetWidget<Label>("Name").Text} {Markup.Strip(row.GetWidget<Label>("label_state").Text)}")];
            }

            Assert.Empty(Shown(1, 0));
            Assert.Equal(["First Not active"], Shown(last, 49));
            Assert.Equal(["First Not active", "Second Not active", "Temple Active"],
                Shown(last, 50, JsonTree.Create("wonderId", "7", "uniqueId", "1_3")));
        }
        finally
        {
            // The tables belong to the whole program and not to this test, so they are loaded anew
            // even after a failure. The screens close first, because they were built from the
            // replaced rows.
            Screens.CloseAllUI();
            foreach (var table in (string[])["tolvar_increase", "ancient_unity", "ancient_wonder_coordinate", "temple_buff"])
                ConfigManager.ReloadConfig(table);
        }
    }
}
