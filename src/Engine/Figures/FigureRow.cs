namespace Crownmere.Engine.Figures;

public enum Body { Fighter, Archer, Caster, Giant, Beast, Winged, Dragon, Object }
public enum Face { Calm, Keen, Stern, Old, Brute, Skull, Shade, Stone }
public enum Hair { None, Short, Spikes, Long, Tail, Braids, Mane, Beard }
public enum Hat { None, Helm, Plume, Horns, Hood, Wizard, Crown, Halo, Antlers, Mask, Beret, Brim }
public enum Outfit { Plate, Leather, Robe, Gown, Fur, Bare, Bones, Rock, Coat, Jerkin, Court, Doublet }
public enum Arm { None, Sword, GreatSword, Axe, Mace, Spear, Bow, Staff, Orb, Shield, Tome, Claws, Daggers }
public enum Back { None, Cape, Quiver, FeatherWings, SkinWings, Spikes, Pack }

/// <summary>The colours a row may choose; Glow is for eyes, gems and magic. Trim, leather, bone and wood are the same for all.</summary>
public readonly record struct Paint(SKColor Skin, SKColor Hair, SKColor Cloth, SKColor Accent, SKColor Metal, SKColor Glow);

/// <summary>All that makes one figure. A new hero is a new row, never new code; other clothes change only what is worn.</summary>
public sealed record FigureRow(
    string Id, Body Body, Paint Paint, Face Face = Face.Calm, Hair Hair = Hair.None, Hat Hat = Hat.None, Outfit Outfit = Outfit.Leather,
    Arm Right = Arm.None, Arm Left = Arm.None, Back Back = Back.None,
    float Height = FigureRow.StandardHeight, float Bulk = 1, float HeadSize = 1)
{
    /// <summary>All meshes are built this tall, in units; <see cref="Height"/> scales the whole figure.</summary>
    public const float StandardHeight = 1.8f;

    /// <summary>What reaches down to the feet allows short steps only.</summary>
    internal bool IsLong => Outfit is Outfit.Robe or Outfit.Gown or Outfit.Court or Outfit.Coat;
}
