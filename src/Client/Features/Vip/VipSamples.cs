/*
 * Lists screens by name with an action that opens each on fixed sample values, such as a rise from
 * level 4 to 5. A word after the screen's name tells apart two samples of the same screen.
 */
namespace Crownmere;

/// <summary>The VIP page and what belongs to it.</summary>
sealed class VipSamples : ISamples
{
    public string[] OnlyHere => ["BuyVIPItemUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["VIPUI"] = UIVIP.Show,
        ["VIPLevelUpUI"] = static () => UIVIPLevelUp.Show(4, 5),
        ["BuyVIPItemUI"] = static () => UIBuyVIPItem.Show("VIPPoint"),
        ["BuyVIPItemUI time"] = static () => UIBuyVIPItem.Show("VIPActive"),
        ["BindVipPhoneUI"] = UIVipBindPhone.Show,
        ["SelectCountryUI"] = static () => UISelectCountry.Show(null),
        ["LoginShowVipUI"] = UILoginShowVip.Show,
    };
}
