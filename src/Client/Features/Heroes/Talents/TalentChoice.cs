namespace Crownmere;

/// <summary>When a place's tries are spent for the day, diamonds buy a talent of the player's choice, a few times.</summary>
static class TalentChoice
{
    public static int Most => ConfigManager.GetConfig("tolvar_rule")?.GetInt("choose_time") ?? 0;

    static int Price => ConfigManager.GetConfig("tolvar_rule")?.GetInt("choose_consum") ?? 0; // sic

    public static void Offer(string hero, string slot)
    {
        if (!Features.CheckFeatureIsUnlock("GIFT_CHOOSE"))
            UIMgr.instance.ShowMessage("heroTaResetLimit");
        else if (HeroTalentController.GetHeroChooseTimes(hero, slot) >= Most)
            UIMgr.instance.ShowMessage(Localization.Get("heroTaMaxChoose", Most));
        else
            UIBuyItemMessageBox.Show("D", Price, Localization.Get("heroTaResetLimit1", Price), _ =>
            {
                if (Shop.CheckDiamondEnough(Price, true))
                    UIHeroTalentSelect.Show(hero, slot);
            });
    }
}
