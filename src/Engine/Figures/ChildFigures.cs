using System.Text.RegularExpressions;
using static Crownmere.Engine.Figures.Dyes;
using static Crownmere.Engine.Palette;

namespace Crownmere.Engine.Figures;

/// <summary>
/// The lord's children, who take after their mothers: "baby2_g3" is a bright little girl of the third lover, "knight4_b1" a son of the
/// first one with the fourth title.
/// </summary>
static partial class ChildFigures
{
    /// <summary>What they wear, by their gifts or by their titles.</summary>
    static readonly (SKColor Cloth, SKColor Accent)[] s_clothes =
        [(Leaf, Snow), (Teal, Straw), (Azure, Snow), (Royal, Gold), (Orange, Snow), (Crimson, Gold)];

    /// <summary>What each title adds to a knight's armour.</summary>
    static readonly (Hat Hat, Arm Left, SKColor Metal)[] s_titles =
    [
        (Hat.None, Arm.None, Steel), (Hat.None, Arm.Shield, Steel), (Hat.Halo, Arm.Shield, Steel), (Hat.Halo, Arm.Shield, Slate),
        (Hat.Plume, Arm.Shield, Gold), (Hat.Crown, Arm.Shield, Gold),
    ];

    /// <summary>Null for a name that is no child's.</summary>
    public static FigureRow? Find(string name)
    {
        if (Name().Match(name) is not { Success: true } match)
            return null;
        var grade = int.Parse(match.Groups[2].ValueSpan);
        var isGirl = match.Groups[3].ValueSpan is "g";
        var (cloth, accent) = s_clothes[grade - 1];
        var mother = LoverFigures.PaintOf(int.Parse(match.Groups[4].ValueSpan));
        var paint = mother with { Cloth = cloth, Accent = accent };
        var (grown, title) = (isGirl ? Hair.Long : Hair.Short, s_titles[grade - 1]);
        return match.Groups[1].Value switch
        {
            "baby" => new(name, Body.Fighter, paint, Face.Calm, isGirl ? Hair.Long : Hair.Short, Hat.None, Outfit.Robe,
                Height: 0.85f, Bulk: 0.95f, HeadSize: 1.6f),
            "youth" => new(name, Body.Fighter, paint, Face.Calm, isGirl ? Hair.Braids : Hair.Spikes, Hat.None,
                isGirl ? Outfit.Gown : Outfit.Leather, Height: 1.25f, Bulk: 0.85f, HeadSize: 1.3f),
            "adult" => new(name, Body.Fighter, paint, Face.Calm, grown, Hat.None, isGirl ? Outfit.Gown : Outfit.Leather,
                Back: Back.Cape, Bulk: isGirl ? 0.8f : 0.95f, HeadSize: 1.08f),
            _ => new(name, Body.Fighter, paint with { Metal = title.Metal }, Face.Calm, grown, title.Hat,
                isGirl ? Outfit.Gown : Outfit.Plate, Arm.Sword, title.Left, Back.Cape, Bulk: isGirl ? 0.85f : 1),
        };
    }

    [GeneratedRegex("^(baby|youth|adult|knight)([1-6])_([bg])([0-9]{1,3})$")]
    private static partial Regex Name();
}
