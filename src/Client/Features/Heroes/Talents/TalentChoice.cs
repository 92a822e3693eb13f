namespace Crownmere;

/// <summary>When a place's tries are spent for the day, diamonds buy a talent of the player's choice, a few times.</summary>
static class TalentChoice
{
    public static void Offer(TalentController owner, string hero, string slot)
    {
        var (most, price) = (owner.MostChoices, owner.ChoicePrice);
        if (!Features.CheckFeatureIsUnlock(owner.ChoiceFeature))
            UIMgr.instance.ShowMessage(owner.Texts + "ResetLimit");
        else if (owner.GetHeroChooseTimes(hero, slot) >= most)
            UIMgr.instance.ShowMessage(Localization.Get(owner.Texts + "MaxChoose", most));
        else
            Shop.Confirm([("D", price)], Localization.Get(owner.Texts + "ResetLimit1", price), "", () =>
            {
                // While he thought about it a new day may have brought him tries.
                if (owner.GetHeroTalentRefreshTime(hero, slot) < owner.MaxHeroSlotRefreshTimesDaily())
                    UIMgr.instance.ShowMessage(Localization.Get(owner.Texts + "Reset", owner.GetAllHeroRefreshTimes(),
                        TalentController.MaxAllHeroRefreshTimesDaily()));
                else if (Shop.CheckDiamondEnough(price, true))
                    TalentSelection.Show(owner, hero, slot);
            });
    }
}
