namespace Crownmere;

/// <summary>A door with a guest, a place that rests, and a hero who is about to enter.</summary>
sealed class MagicDoorSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["MagicDoorUI"] = UIMagicDoor.Show,
        ["HeroSelectUI"] = static () =>
        {
            Guest();
            UIHeroSelect.Show(JsonTree.Create(MagicDoorController.LAN_ID, "2"));
        },
        ["HeroUpgradeInMagicDoorUI"] = static () => Move(UIHeroUpgradeInMagicDoor.PutIn, Guest(), "2"),
        ["HeroUpgradeInMagicDoorUI leave"] = static () =>
        {
            var guest = MagicDoor.GetLanInfoById("1").GetString("id", "H1");
            Player.SetInt($"heroView.had.{guest}.old_lv", 3, false);
            Move(UIHeroUpgradeInMagicDoor.TakeOut, guest, "1");
        },
        ["HeroRedSetUI"] = UIHeroRedSet.Show,
    };

    /// <summary>A hero whom the door would help. All heroes of a young lord are among his best, so that one of them must do.</summary>
    static string Guest()
    {
        if (UIHeroSelect.Candidates().Count == 0)
        {
            Player.SetSubJsonTree("hero_slot_view.hero_strong_list", JsonTree.Create("H1", 1), false);
            Player.SetInt("heroView.had.H1.lv", 14, false);
        }
        return UIHeroSelect.Candidates()[0].GetString("id");
    }

    static void Move(int type, string hero, string place) =>
        UIHeroUpgradeInMagicDoor.Show(JsonTree.Create("heroId", hero, "type", type, MagicDoorController.LAN_ID, place));
}
