namespace Crownmere;

/// <remarks>Wounded soldiers.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>How much faster bonuses heal soldiers.</summary>
    public static float HealingHaste => Buffs.GetTotalBuffValue("10_spd_treat");

    /// <summary>The first hospital with a cure, running or done, as a tree from its place to its record.</summary>
    public JsonTree? SelectHospital() =>
        OfKind(EnumBuildName.Hospital).FirstOrDefault(static hospital => hospital.Record.GetInt("curetime") > 0) is ({ } idu, { } record)
            ? new() { [idu] = record.Clone() }
            : null;

    public bool HospitalHurtSoldier() => SoldierList.Values.OfType<JsonTree>().Any(static soldiers => soldiers.GetInt("hurt") > 0);

    /// <summary>How many wounded soldiers all hospitals together can hold.</summary>
    public int UpdateTotalRepairNum()
    {
        var more = Buffs.GetTotalBuffValue(BuffKeys.CONTAIN_WS_S);
        return OfKind(EnumBuildName.Hospital)
            .Select(static hospital => GetBuildingCfg(EnumBuildName.Hospital, hospital.Record.GetInt("build_lv")))
            .Sum(row => Healing.Beds(row ?? JsonTree.Empty, more));
    }

    /// <summary>Seconds that the present cure takes in all.</summary>
    public int GetTotalTreatTime()
    {
        var patients = new JsonTree();
        foreach (var (id, soldiers) in SoldierList.Rows)
            if (soldiers.GetInt("cnum") is > 0 and var count)
                patients.SetInt(id, count);
        return (int)Healing.Seconds(Tables, patients, HealingHaste);
    }
}
