/*
 * Gives item ids that are spelled as plain strings one constant each, so that code can name an
 * item without repeating its id.
 */
namespace Crownmere;

/// <summary>Items for which client and server have rules of their own, by the names that players read.</summary>
public static class ItemIds
{
    /// <summary>
    /// Compare these ids whole, not by their beginnings: "AC" also begins "ACCELERATOR", and "ARMS"
    /// begins "ARMS_MEDAL". None begins with "GEAR", so HeroGear.Is is false for each.
    /// </summary>
    public const string EventCoin = "AC", GuidesHorn = "ACCELERATOR", QuartersTicket = "ARMS", RaceMedal = "ARMS_MEDAL",
        HoneyCake = "CAKE", Die = "DICE", StarStone = "DIVINE3", CardCoin = "HERO_G", LeafRake = "LEAF_RAKE",
        CloverCoupon = "LUCKY_COUPON", CartSeal = "MINERAL_ACCELERATOR", FeastPoint = "PT1", Points = "P_SCORE", HoardCoin = "SECRET",
        LampCoin = "STAR_C", StarPoint = "STAR_V", SunCoin = "SUN", ClearanceTicket = "TICK", BoxOfPlenty = "WELFARE_FOX",
        TicketOfPlenty = "WELFARE_SCROLL", WildRose = "ROSES", KnightsSeal = "SEAL", TrainingTonic = "TRAIN_DAN", ArenaCoin = "HCOIN",
        Laurels = "ACT_SC", WarCoin = "CC", Hammer = "HAMMER", RedDiamonds = "D_R", Forgetting = "SR1", VictorsPass = "BS1",
        FriendsLetter = "SHIP", BuildersContract = "BUILD_HIRE",
        CupFootball = "JRDJ2026SJB", ToBattlefield = "TRANSFER_BATTLEFIELD", ToTerritory = "TRANSFER_TERRITORY";
}
