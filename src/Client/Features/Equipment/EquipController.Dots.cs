namespace Crownmere;

/// <remarks>Red dots of the places where the lord could wear something, or something better.</remarks>
public sealed partial class EquipController
{
    /// <summary>Whether the player wants to hear of better pieces.</summary>
    public static bool WantsHints
    {
        get => PlayerPrefsManager.GetInt(Lord.uidk + BETTER_EQUIP_HINT_KEY, 0) == 0;
        set => PlayerPrefsManager.SetInt(Lord.uidk + BETTER_EQUIP_HINT_KEY, value ? 0 : 1, 0);
    }

    public void CheckLordEquipRedPoint() => CheckPlaces(s_general, GetSingleLordEquipOn, place => GetLordEquipBag(place));

    public void CheckLordAncientEquipRedPoint() =>
        CheckPlaces(s_ancient, GetSingleLordAncientEquipOn, place => GetLordAncientEquipBag(place));

    /// <summary>Whether a list has a better piece that the lord may wear now.</summary>
    public bool IsHaveBetterEquip(LordEquipData cur_on, List<LordEquipData> bag)
    {
        var isForging = GetBuildForgingData(out var made);
        return bag.Exists(piece => piece.need_lordlv <= Lord.lordLv && piece > cur_on && !(isForging && piece == made));
    }

    void CheckPlaces(Outfit outfit, Func<ELordEquipType, LordEquipData> wornAt, Func<ELordEquipType, List<LordEquipData>> storedFor)
    {
        for (var place = 1; place <= GearRules.Places; place++)
        {
            var (worn, stored) = (wornAt((ELordEquipType)place), storedFor((ELordEquipType)place));
            Guide.SetHandleState($"{outfit.Node}.can_upgrade.{place}", !worn.IsEmpty() && WantsHints && IsHaveBetterEquip(worn, stored));
            Guide.SetHandleState($"{outfit.Node}.can_equip.{place}",
                worn.IsEmpty() && stored.Exists(piece => piece.need_lordlv <= Lord.lordLv && CheckEquipCanSet(piece)));
        }
    }
}
