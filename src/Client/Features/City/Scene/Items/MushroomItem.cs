using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>The mushroom plot: a mushroom grows, the player chooses what it gives and picks it, and the plot is free again.</summary>
public sealed class MushroomItem : UpgradableItem
{
    protected override string PlotChoice => "mushroom_building";

    protected override string[] Watched => ["mushroom_select_reward_id", "mushroom_num"];

    protected override Tip? Wish =>
        isPlayUpgradeAnim || PlotLock is not null ? null
        : Mushrooms.build_lv > 0 ? new("icon_Mushroom", GetMushroomReward, IsUrgent: Mushrooms.selectRewardId != "")
        : new("icon_Mushroom", OnB0Click);

    protected override (string Sign, string Reason)? PlotLock =>
        IsEmpty && Mushrooms.mushroom_residue_num < 1 ? ("", Localization.Get("build_ day_limit")) : base.PlotLock;

    protected override IEnumerable<CityMenuData> Menu() => [UpgradeBtn()];

    protected override void OnTap()
    {
        if (isPlayUpgradeAnim)
            ShowMenuBtn();
        else
            GetMushroomReward();
    }

    /// <summary>Picks the mushroom for the reward that was chosen, or lets the player choose one first.</summary>
    void GetMushroomReward()
    {
        if (Mushrooms.selectRewardId == "")
            UIMainCity.MoveToBuildIdu(idu, () => UIMushroomBuildingInfo.Show(idu));
        else
            Mushrooms.Pick(idu);
    }
}
