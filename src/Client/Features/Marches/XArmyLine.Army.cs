namespace Crownmere;

/// <remarks>What the army looks like: by what it is out for, and where it goes.</remarks>
public sealed partial class XArmyLine
{
    /// <summary>The sector that ends at an angle: the direction of its pictures, and whether they are turned over.</summary>
    static readonly (float End, int Direction, bool IsMirrored)[] s_sectors =
    [
        (20, 2, false), (70, 1, false), (110, 0, false), (160, 1, true), (200, 2, true), (250, 3, true), (290, 4, false), (350, 3, false),
        (360, 2, false),
    ];

    /// <summary>Where each kind of march shows more than walking: its other sheet, the pictures there, and the first one.</summary>
    (string Sheet, int Steps, (string Sheet, int Count, int Start)? Fight) Look => Kind switch
    {
        MARCH_TP.MARCH_TP_TRANSPORT or MARCH_TP.MARCH_TP_COLLECT or MARCH_TP.MARCH_TP_MINE_MINERAL =>
            (MarchArt.Cart, MarchArt.FineSteps, null),
        MARCH_TP.MARCH_TP_SCOUT => (MarchArt.Scout, MarchArt.Steps, null),
        MARCH_TP.MARCH_TP_LORD_BACK => (MarchArt.Lord, MarchArt.FineSteps, null),
        MARCH_TP.MARCH_TP_MASS_PUBLISH => (MarchArt.Host, MarchArt.Steps, (MarchArt.Host + "Atk", 9, 0)),
        MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW =>
            (MarchArt.Hunters, MarchArt.FineSteps, (MarchArt.Hunters + "Atk", 10, 0)),
        MARCH_TP.MARCH_TP_GARRISON or MARCH_TP.MARCH_TP_OCCUPY or MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_MASS_JOIN
            or MARCH_TP.MARCH_TP_DEF
            or MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH => (Troop, MarchArt.Steps, null),
        _ => (Troop, MarchArt.Steps, (Troop, MarchArt.FightSteps, MarchArt.FirstFight)),
    };

    /// <summary>The skin that its lord has chosen for his armies, unless the player wants to see none.</summary>
    string Troop => MarchArt.Sheet(OtherManager.ShowMarchSkin ? marchInfo.GetString("marchSkin") : "");

    bool FightsAtEnd => To == MarchTo.MARCH_TO_OUT && Look.Fight is not null;

    static (float End, int Direction, bool IsMirrored) Facing(float angle) => s_sectors.First(sector => angle <= sector.End);

    void UpdateArmyAnimation(float angle)
    {
        var (_, direction, isMirrored) = Facing(angle);
        var (sheet, steps, fight) = Look;
        var army = xWidget<UIArmyLineAnimation>("army");
        xWidget<Sprite>("army").Flip = isMirrored ? Flip.Horizontally : Flip.None;
        if (FightsAtEnd && fight is var (fightSheet, count, start))
            army.PlaySpecial(marchInfo.GetInt64("endTime") - animTime, sheet, steps, direction * steps, fightSheet, count, start, OnFight);
        else
            army.PlayNormal(sheet, steps, direction * steps);
    }

    void OnFight()
    {
        if (Kind is MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW)
            UIMgr.instance.PlaySound("sound/attack_bubing_1");
    }
}
