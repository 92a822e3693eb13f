namespace Crownmere;

/// <remarks>What the army looks like: by what it is out for, and where it goes.</remarks>
public sealed partial class XArmyLine
{
    const float EmojiHeight = 75;

    /// <summary>
    /// The directions of the pictures, and how far to the right the emoji of a cart, of hunters and of others floats, so that it covers
    /// nobody who leads.
    /// </summary>
    static readonly Sector[] s_sectors =
    [
        new(20, 2, false, -35, -20, -10), new(70, 1, false, -35, 26, -10), new(110, 0, false, 0, 0, 0), new(160, 1, true, 30, -20, 0),
        new(200, 2, true, 30, -20, 7), new(250, 3, true, 0, -20, 0), new(290, 4, false, 0, 0, 0), new(350, 3, false, -11, 15, 0),
        new(360, 2, false, -35, -20, -10),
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

    static Sector Facing(float angle) => s_sectors.First(sector => angle <= sector.End);

    void UpdateArmyAnimation(float angle)
    {
        var (_, direction, isMirrored, ofCart, ofHunters, ofOthers) = Facing(angle);
        xSubObject("ContainerEmoji").LocalPosition = new(Kind switch
        {
            MARCH_TP.MARCH_TP_TRANSPORT or MARCH_TP.MARCH_TP_COLLECT => ofCart,
            MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW => ofHunters,
            _ => ofOthers,
        }, EmojiHeight, 0);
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

    /// <summary>The part of a circle that ends at an angle. Pictures that look to the left are those to the right, turned over.</summary>
    readonly record struct Sector(float End, int Direction, bool IsMirrored, int OfCart, int OfHunters, int OfOthers);
}
