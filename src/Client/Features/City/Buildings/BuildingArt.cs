using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// Small pictures of building screens: soldiers and traps in frames, "MiniS1", and the signs of what a level gives, "build_fx_" and the
/// value's name.
/// </summary>
sealed class BuildingArt : IRecipes
{
    static readonly (K Glyph, Finish Finish, string[] Values)[] s_effects =
    [
        (K.SwordCross, Finish.Steel, ["strength"]),
        (K.AccountGroup, Finish.Copper, ["soldier_limit", "every_soldier_limit", "friendly_forces_limit"]),
        (K.ShieldSword, Finish.Steel, ["hero_limit"]), (K.Flag, Finish.Blood, ["array_limit", "concentrate_limit"]),
        (K.Wall, Finish.Stone, ["durability"]), (K.Bullseye, Finish.Steel, ["trap_num"]), (K.TrendingUp, Finish.Leaf, ["p_speed"]),
        (K.PackageVariantClosed, Finish.Wood, ["h_limit", "limit_storeage"]), (K.ShieldHome, Finish.Water, ["limit_res"]),
        (K.Bed, Finish.Blood, ["contain_ws_num"]), (K.Handshake, Finish.Jade, ["can_help_num"]), (K.ClockFast, Finish.Leaf, ["help_radio"]),
        (K.Carriage, Finish.Wood, ["transport_limit"]), (K.PercentOutline, Finish.Copper, ["tax_rate"]),
        (K.Flask, Finish.Magic, ["spd_technology"]),
        (K.Anvil, Finish.Steel, ["forging_time"]), (K.TimerSand, Finish.Wood, ["buff_name_10_spd_train"]),
        (K.Gavel, Finish.Wood, ["execute_time"]),
        (K.Star, Finish.Gold, ["lock"]), (K.Ghost, Finish.Water, ["soldier_soul_limit"]),
        (K.Water, Finish.Water, ["water_limit", "gather_spd"]),
        (K.Sword, Finish.Steel, ["atk_B16"]), (K.Shield, Finish.Water, ["def_B16"]), (K.Heart, Finish.Blood, ["hp"]),
        (K.Horse, Finish.Wood, ["spd_march"]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"Mini([ST]\d+)", static match => Framed(match.Groups[1].Value));
        foreach (var (glyph, finish, values) in s_effects)
        {
            foreach (var value in values)
                book.Add("build_fx_" + value, Emblem.Alone(glyph, finish));
        }
        book.Add("bg_hengdi", 540, 44, static (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Row with { Rim = Palette.Amber, RimWidth = 4 }));
        foreach (var (name, skin, size) in new[] { ("row_alarm", Skin.Row, new SKSize(540, 44)),
            ("dent_alarm", Skin.Dent, new SKSize(130, 54)) })
            book.Add(name, size.Width, size.Height, (canvas, box) =>
                Frames.Plate(canvas, box, skin with { Rim = Palette.Crimson, RimWidth = 4 }));
    }

    /// <summary>A soldier or a trap in a small frame.</summary>
    static SpriteRecipe Framed(string who) => new(76, 76, margin: 10, (canvas, box) =>
    {
        Frames.Quality(canvas, box, Palette.Iron, 0);
        SpriteBook.Find(who)!.Paint(canvas, box.Inset(box.Width * 0.07f));
    });
}
