namespace Crownmere.Engine.Figures;

/// <summary>What a part is made of. Meshes know slots only, so other colours are just another <see cref="SkinSheet"/>.</summary>
enum Slot { Skin, Hair, Cloth, Accent, Leather, Metal, Trim, Dark, Bone, Glow, Wood, Lining, Fur, Stone, Shadow, Leaf }

static class Slots
{
    public static (byte Shine, byte Light) Surface(this Slot slot) => slot switch
    {
        Slot.Metal => (255, 22),
        Slot.Trim => (230, 0),
        Slot.Glow => (0, 255),
        Slot.Hair => (50, 0),
        Slot.Leather => (40, 0),
        _ => (0, 0),
    };

    /// <summary>The inner side of a sheet of cloth.</summary>
    public static Slot Inside(this Slot slot) => slot == Slot.Cloth ? Slot.Lining : slot;
}
