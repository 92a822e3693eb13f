namespace Crownmere;

/// <summary>A door with a guest, a place that rests, and a hero who is about to enter.</summary>
sealed class MagicDoorSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["MagicDoorUI"] = UIMagicDoor.Show,
        ["HeroSelectUI"] = static () => UIHeroSelect.Show(JsonTree.Create(MagicDoorController.LAN_ID, "2")),
        ["HeroUpgradeInMagicDoorUI"] = static () => Move(UIHeroUpgradeInMagicDoor.PutIn, UIHeroSelect.Candidates()[0].GetString("id"), "2"),
        ["HeroUpgradeInMagicDoorUI leave"] = static () =>
            Move(UIHeroUpgradeInMagicDoor.TakeOut, MagicDoor.GetLanInfoById("1").GetString("id", "H1"), "1"),
        ["HeroRedSetUI"] = UIHeroRedSet.Show,
    };

    static void Move(int type, string hero, string place) =>
        UIHeroUpgradeInMagicDoor.Show(JsonTree.Create("heroId", hero, "type", type, MagicDoorController.LAN_ID, place));
}
