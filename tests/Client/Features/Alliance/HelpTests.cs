/*
 * Ties help from allies to the one piece of work it was asked for, be it a build on a field or a
 * study at the institute. The tests set a building's level through Given, start work through City,
 * and then let help reach the client, by request or by a notice pushed from the server. Both kinds
 * of work run side by side, so that help booked to the wrong one would show.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Allies shorten the work in a city.</summary>
public sealed class HelpTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Key of a slot in maincity.building_list. A farm stands there, as the message in the last
    /// test shows.
    /// </summary>
    const string Field = "61";

    [Fact]
    public void Allies_are_asked_for_each_work_anew_and_change_no_other()
    {
        Given(static state => state.SetInt($"maincity.building_list.{Field}.build_lv", 10));
        var institute = City.GetBuildIduById(EnumBuildName.Institute);
        // The first study stays under way while the field is upgraded, so both have a request for
        // help open at once.
        var first = Study();
        Do(then => City.AccelTechnology("SPDA1", 3, institute, (int)enItemType.RESEARCHER_SPEED_UP, new(null, then)));
        Do(then => City.UpgradeBuilding(City.GetBuildByIdu(Field)!.GetString("build_id"), Field, then));
        Do(then => City.HelpBuildingRequest(Field, "1", then));
        AssertInStep();

        // Ends the first study so that the institute is free. The second request then carries the
        // same institute and type "2" as the first, yet has to count as a new one.
        Do(then => City.ImmediatelyStudyTech(int.Parse(first.Type), first.Id, institute, 1, then));
        Study();
        AssertInStep();

        (string Type, string Id) Study()
        {
            var (type, id) = ConfigManager.GetTable("tolvar_technology").Rows
                .SelectMany(static type => type.Row.GetKeysArray().Select(id => (type.Id, id)))
                .First(static tech => City.CheckTechCanUpgrade(tech.Item1, tech.id));
            Do(then => City.StudyTech(int.Parse(type), id, institute, then));
            Do(then => City.HelpBuildingRequest(institute, "2", then));
            return (type, id);
        }
    }

    [Fact]
    public void News_of_help_with_work_that_is_over_shortens_no_other()
    {
        Given(static state => state.SetInt($"maincity.building_list.{Field}.build_lv", 10));
        var institute = City.GetBuildIduById(EnumBuildName.Institute);
        var (type, id) = ConfigManager.GetTable("tolvar_technology").Rows
            .SelectMany(static type => type.Row.GetKeysArray().Select(id => (type.Id, id)))
            .First(static tech => City.CheckTechCanUpgrade(tech.Item1, tech.id));
        Do(then => City.StudyTech(int.Parse(type), id, institute, then));
        Do(then => City.UpgradeBuilding(City.GetBuildByIdu(Field)!.GetString("build_id"), Field, then));
        // Both notices name work other than what is running: the field already has level 10, and
        // its build leads to 11. An end_time one second ahead would finish the running work almost
        // at once if the client took it over.
        Server.InTurn(() =>
        {
            foreach (var help in new[]
            {
                JsonTree.Create("type", 1, "idu", Field, "b_lv", 10), JsonTree.Create("type", 2, "idu", institute, "t_id", id, "t_lv", 1),
            })
            {
                help["end_time"] = Now + 1;
                TheLord.Push(ZemMsgNo.ACK_SYS_NOTICE_HELP, JsonTree.Create("msg", JsonTree.Create("info", help).ToString()));
            }
        });
    }

    [Fact]
    public void A_build_is_told_to_be_done_once_however_many_allies_are_heard_of_late()
    {
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Field}.build_lv", 22);
            state.SetInt("user_info.vip_lv", 1);
        });
        GoHome();
        Do(static then => City.UpgradeBuilding(City.GetBuildByIdu(Field)!.GetString("build_id"), Field, then));
        Do(static then => City.HelpBuildingRequest(Field, "1", then));
        // The build goes from 22 to 23. Within this day several allies help, but the message of
        // its end may come just once.
        Wait(Span.Day);
        Assert.Single(Messages, "Farm has reached level 23.");
        Assert.True(Messages.Count(static text => text.Contains("helped you")) > 1);
    }
}
