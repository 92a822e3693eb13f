namespace Crownmere.Tests;

/// <summary>A poor line takes time, and nothing else.</summary>
public sealed class PoorLineTests() : GameTest(asVeteran: true)
{
    const string Barracks = "41";

    public static TheoryData<string> Deeds => [.. s_deeds.Keys];

    static readonly Dictionary<string, Action> s_deeds = new()
    {
        ["BuildingAction.finishTrain"] = static () => City.TrainSoldierBuildingEnd(0, Barracks, null),
        ["LordAction.equipSuccinct"] = static () => Game.Gear.EquipSuccinct(
            Game.Gear.GetSingleLordAncientEquipOn(ELordEquipType.ARMOR).Idu!, "", EquipController.EquipTypeEnum.Ancient, static (_, _) => { }),
        ["ItemAction.useAllItem"] = static () => Game.Bag.UseItems("RW1", 1, null),
    };

    [Theory]
    [MemberData(nameof(Deeds))]
    public void What_the_server_has_done_the_game_learns_however_long_that_takes(string deed)
    {
        Do(cb => City.TrainSoldierBuilding("S1", Barracks, 1, 100, ZemCityController.TrainSoldierType.Normal, cb));
        Wait(Span.Hour);
        Log.Clear();
        Server.Console.Run("lost 4");
        s_deeds[deed]();
        Game.Ask("LordAction.lordView");
        StepUntil(static () => Screens.IsUIActive("CommonTipUI"), "The player isn't told.");
        Tap("BtnOk");
        Assert.False(Screens.IsUIActive("CommonTipUI"));
        AssertInStep();
        Assert.Single(Log, line => line.StartsWith($"{deed}: ok"));
    }
}
