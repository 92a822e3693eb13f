namespace Crownmere.Tests;

public sealed class SoldierScreenTests : GameTest
{
    const string Barracks = "41", Hospital = "63";

    [Fact]
    public void Soldiers_are_trained_and_collected()
    {
        Given(state => Build(state, Barracks, "B7", 5));
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        var screen = Screens.GetUI("TrainingSoldierUI")!;
        // The best soldier that this barracks knows is chosen, and as many as the player can pay for.
        Assert.Equal("Swordsmen", Text(screen, "Name"));
        Tap(screen, "S1");
        Assert.Equal("150/155", Text(screen, "num"));

        Press(screen, "TrainingBtn");
        // The player could pay for 150 of the 155, so training takes the last of R.
        Assert.Equal(0, City.SelfRes.GetInt("R"));
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Assert.Equal("In training: Militia x150", Text(screen, "TrainingDesc"));
        // "time" is the moment when training ends, not its length, so the present time is taken
        // off.
        Wait(City.GetBuildingTrainData(Barracks)!.GetInt("time") - Now);
        UITrainingSoldier.Show(Barracks);
        Press(screen, "FinishBtn");
        // The city had 20 of S1 before, and the 150 trained ones make 170.
        Assert.Equal(170, City.GetSoldierCurNum("S1"));
        Assert.True(screen.FindDeep("BtnInfo")!.Active);
    }

    [Fact]
    public void Soldiers_in_the_city_become_better_ones()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("user_info.score.D", 9000);
        });
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Tap(Screens.GetUI("TrainingSoldierUI")!, "S1");
        Tap(Screens.GetUI("TrainingSoldierUI")!, "upgrade_btn");
        Step(0.3f);
        Press(Screens.GetUI("SoldierUpgradeUI")!, "SpeedTrainingBtn");
        Press(Screens.GetUI("BuyItemMessageBox")!, "btn");
        // All 20 of S1 turn into S6 at once, since the speed-up was paid for in the message box.
        Assert.Equal((0, 20), (City.GetSoldierCurNum("S1"), City.GetSoldierCurNum("S6")));
        Assert.False(Screens.IsUIActive("SoldierUpgradeUI"));
    }

    [Fact]
    public void The_wounded_are_healed()
    {
        Given(state =>
        {
            Build(state, Hospital, "B17", 1);
            // The sum of 50 is 20 fit and 30 hurt; after the cure all 50 are fit.
            state.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 50, "hurt", 30, "curnum", 20, "cnum", 0));
        });
        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        var screen = Screens.GetUI("HospitalCureSoldierUI")!;
        Assert.Equal("Wounded: 30/60", Text(screen, "totalInjury"));
        Press(screen, "TrainingBtn");
        Wait(City.GetBuildByIdu(Hospital)!.GetInt("curetime") - Now);
        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        Press(screen, "FinishBtn");
        Assert.Equal((50, "Wounded: 0/60"), (City.GetSoldierCurNum("S1"), Text(screen, "totalInjury")));
        Assert.True(screen.FindDeep("Tip")!.Active);
    }

    static void Build(JsonTree state, string place, string kind, int level) => state.SetSubJsonTree("maincity.building_list." + place,
        JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", level, "start_time", 0));

    /// <summary>
    /// Do runs frames until no request is open, so what follows a press sees the server's answer; a
    /// bare Tap doesn't wait.
    /// </summary>
    void Press(GameObject screen, string name) => Do(_ => Tap(screen, name));
}
