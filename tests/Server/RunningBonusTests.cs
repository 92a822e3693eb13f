/*
 * Measures what a lord gets without a bonus, then with one for part of the time, and compares that
 * with what the share of time promises. Time moves only through Pass, and Harvest empties the
 * field, so each harvest begins the next measurement. Give and Change alter the server's tables
 * and the lord's state directly. Other tests check that gains outlast their bonus, and that an
 * absent lord's bonuses are up to date before anything touches him.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>A bonus counts while it runs, whenever it begins and ends, and whether its lord is there or not.</summary>
public sealed class RunningBonusTests : LateLordTest
{
    const float Share = 0.5f;

    /// <summary>A field is full after these seconds.</summary>
    const int Full = Span.Day / 3;

    /// <summary>When a bonus begins and ends: it runs all the time, late, early, between, and only in the last second.</summary>
    static readonly (int Start, int End)[] s_times =
        [(0, Full), (Full / 2, Full), (0, Full / 2), (Full / 4, Full / 2), (Full - 1, Full)];

    /// <summary>
    /// The first building of kind B6, the only field that Harvest empties.
    /// </summary>
    readonly string m_field;

    public RunningBonusTests() =>
        m_field = Player.State.GetTree("maincity.building_list").Rows.First(static row => row.Row.GetString("build_id") == "B6").Id;

    /// <summary>
    /// Both bonuses are added to 1, so a new one raises the yield by less than its share if others
    /// run already.
    /// </summary>
    double Yield => 1 + Player.Buff("10_R_yield", Now) + Player.Buff("10_RES_yield", Now);

    [Theory]
    [InlineData("a title")]
    [InlineData("Royal Pass")]
    [InlineData("a boon")]
    public void Fields_yield_more_for_as_long_as_a_bonus_runs(string bonus)
    {
        foreach (var (start, end) in s_times)
        {
            // Empties the field, so that the next harvest holds exactly what grows in the time
            // Full.
            Harvest();
            Pass(Full);
            var (plain, before) = (Harvest(), Yield);
            Pass(start);
            Begin(end - start);
            // The gain is relative to what ran before: with 1.25 before and 0.5 more it is 1.75 /
            // 1.25 - 1 = 0.4. The range makes sure that the bonus has really begun.
            var gain = Yield / before - 1;
            Assert.InRange(gain, 0.01, 1);
            Pass(end - start);
            // A title given this way has no end of its own, while the other two run out with the
            // clock.
            if (bonus == "a title")
                Give("10_RES_yield", 0);
            // The hour beyond Full must add nothing, as the field is full by then.
            Pass(Full - end + Span.Hour);
            // With a gain of 0.4 from a quarter to half of the time, the harvest is 1 + 0.4 / 4 =
            // 1.1 times the plain one.
            Assert.Equal(plain * (1 + gain * (end - start) / Full), Harvest(), 2.0);
        }

        void Begin(int seconds)
        {
            if (bonus == "a title")
                Give("10_RES_yield", Share);
            else if (bonus == "Royal Pass")
                Change(lord => lord.State.SetInt64("user_info.vip_time", Now + seconds));
            else
            {
                // The boon's length is set in the table before it is used, so that it ends when
                // the case wants it.
                Server.Tables["item"].SetInt("FOOD_BOON.effect.time", seconds);
                Lord.Do("BuildingAction.useMainCityBuff", "buffId", "FOOD_BOON");
            }
        }
    }

    [Fact]
    public void Days_that_are_good_for_harvests_count_for_those_who_are_away()
    {
        // Every theme gets these days, so it doesn't matter which one the event takes.
        foreach (var (_, theme) in Server.Tables["theme"].Rows.ToList())
            theme.GetTree("parts").SetSubJsonTree("30", JsonTree.Create("sort", 8, "day", 3, "days", 1,
                "buffs", JsonTree.Create("10_RES_yield", Share)));
        Server.Console.Run("events THEME_ACTIVITY start");
        var days = Lord.Do("FeedAction.themeActivity").GetTree("theme_data.30");
        Harvest();
        Pass(Full);
        var (plain, before) = (Harvest(), Yield);
        foreach (var time in new[] { days.GetInt64("start_time"), days.GetInt64("end_time") })
        {
            // Harvests four hours before the days begin or end. Twelve hours then pass, but the
            // field is full after eight, so the bonus counts for four of them, which is half.
            Pass(time - Full / 2 - Now);
            Harvest();
            Pass(Span.Day / 2);
            Assert.Equal(plain * (1 + Share / before / 2), Harvest(), 2.0);
        }
    }

    [Fact]
    public void What_has_come_back_stays_when_the_bonus_ends_with_which_it_came()
    {
        Give("10_limit_energy", 50);
        Pass(Span.Week);
        Give("10_limit_energy", 0);
        // The limit is back to the usual one, yet the 50 that came above it must still be there.
        Assert.Equal(EnergyRules.Full(Server.Tables, Player.Buff("10_limit_energy", Now) + 50), Player.State.GetInt("a_power"));

        var (plain, had) = (WaterOfSomeMinutes(), 1 + Player.Buff("10_water_recovery", Now));
        Give("10_water_recovery", 1);
        // One more on top of what he had: from 1 the water doubles, from 1.25 it grows by 1 / 1.25
        // = 0.8.
        Assert.Equal(plain * (1 + 1 / had), WaterOfSomeMinutes(), 20.0);

        long WaterOfSomeMinutes()
        {
            Change(lord => lord.State.GetSubJsonTree("churchView")!.Merge(JsonTree.Create("water", 0, "pro_time", Now)));
            Pass(10 * Span.Minute);
            // The bonus is gone before anybody asks for the water, so what came under it must have
            // been counted with it. This also clears it for the next measurement.
            Give("10_water_recovery", 0);
            return Lord.Do("ChurchAction.Info").GetInt64("water");
        }
    }

    /// <summary>In the ancient realm stages come to an end too. What helps armies in a fight is reckoned when one begins.</summary>
    [Fact]
    public void Those_who_are_away_have_what_the_clock_has_changed()
    {
        Server.Console.Run("join 90");
        Lord.Player.Gate!.End();
        // Four days in steps of two hours.
        for (var i = 0; i < 4 * 12; i++)
        {
            Pass(2 * Span.Hour);
            Server.InTurn(static () => { });
            var known = Bonuses();
            // Changes nothing but takes the lord, which would bring late bonuses up to date. The
            // list must be the same as before, so they were right without it.
            Change(static _ => { });
            Assert.Equal(known, Bonuses());
        }

        List<string> Bonuses() => Player.State.GetTree("update_buff").GetKeys()
            .FindAll(static key => key.StartsWith("10_", StringComparison.Ordinal))
            .ConvertAll(key => $"{key} {Player.Buff(key, Now):0.0000}");
    }

    [Fact]
    public void The_titles_of_an_emperor_end_with_his_reign_also_for_those_who_are_away()
    {
        var heir = new OtherLord(Server, "device-2");
        Server.Console.Run("empire end");
        Server.Console.Run("empire");
        Lord.Do("EmpireWarAction.setServerTitle", "id", 1, "kid", Lord.Player.State.GetInt("lord.k"));
        Lord.Do("GroupAction.doQuit");
        Lord.Player.Gate!.End();
        heir.Listen();
        // Read while the title still counts. The next "empire" must take 0.1 from it without the
        // lord being there.
        var yields = Lord.Player.Buff("10_RES_yield", Now);
        Server.Console.Run("empire");
        Assert.Equal(yields - 0.1, Lord.Player.Buff("10_RES_yield", Now), 1e-5);
    }

    /// <summary>Changes what a lord has of a bonus until it is changed again.</summary>
    void Give(string bonus, float share)
    {
        // Replaces the whole effect of the first level of DRILL, so a second bonus would push out
        // the first. A share of 0 takes it away.
        Server.Tables["tolvar_technology"].SetSubJsonTree("1.DRILL.1.buff_effect", JsonTree.Create(bonus, share));
        Change(static lord => lord.State.SetInt("techView.tech.DRILL", 1));
    }

    /// <summary>What is in a field. His warehouse has room for it.</summary>
    long Harvest()
    {
        // Takes all R out of the warehouse first, so that a full one can't cut the harvest.
        Change(static lord => lord.Change("R", -lord.Count("R")));
        return Lord.Do("BuildingAction.win", "build_list", $"[{m_field}]").GetInt64($"build_list_win.{m_field}.R");
    }
}
