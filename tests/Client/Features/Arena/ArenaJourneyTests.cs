using Crownmere.Tests.Client;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A newcomer fights his way up in the arena, without pictures.</summary>
public sealed class ArenaJourneyTests : RoadTest
{
    const string View = "ArenaNewUI";

    [Fact]
    public void Whoever_wins_takes_the_place_and_can_see_the_fight_again()
    {
        GoToCity();
        UIMgr.instance.ShowUI(View, JsonTree.Create("anera_type", 1));
        RunUntilOpen(View);
        RunUntil(static () => Label("label_my_rank") != "");
        var place = int.Parse(Label("label_my_rank"));
        Assert.Equal("5", Label("label_fight_times"));

        Press(View, Localization.Get("arena_attack"));
        RunUntilOpen("DupTeamUI");
        Run(30);
        Press("DupTeamUI", Localization.Get("s_start_combat"));
        RunUntil(static () => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"));
        Assert.True(UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        GlobalManager.currentState!.ReturnToLastUI();
        RunUntil(IsHome);
        UIMgr.instance.ShowUI(View, JsonTree.Create("anera_type", 1));
        RunUntilOpen("ArenaHighestRankUI");
        Assert.True(int.Parse(Label("label_my_rank")) < place);
        Assert.Equal("4", Label("label_fight_times"));

        UIArenaReport.Show(1);
        RunUntilOpen("ArenaReportUI");
        RunUntil(static () => UIMgr.instance.GetUI("ArenaReportUI").GetWidget<XList>("list").count > 0);
        var again = UIMgr.instance.GetUI("ArenaReportUI").GetElement("playback");
        Listener.Get(again).Click!(again);
        RunUntilOpen("LevelCombatSuccessUI");
        Assert.Empty(Errors);

        static string Label(string name) => UIMgr.instance.GetUI(View).GetWidget<Label>(name).Text;
    }
}
