/*
 * Paints the pictures of the mine war's guide and the one of the great smeltery from a table of
 * scenes. Add enters a recipe for each row in the sprite book, and the recipe calls Paint when its
 * picture is drawn. Paint gathers the row's things and the growth of the land in a Landscape, then
 * draws ground, landscape and light in that order. Positions are in a space 540 wide and as high
 * as the row says, which is scaled to the box at the end.
 */
using Material.Icons;
using SkiaSharp;
using Thing = (float X, float Y, float Scale, System.Action<Crownmere.Engine.Kit> Build);

namespace Crownmere;

/// <summary>The scenes of the mine war's guide, and the great smeltery with what lies around it.</summary>
sealed class MineGuideArt : IRecipes
{
    const float Width = 540;

    /// <summary>
    /// Each thing stands at X and Y, counted from the top left corner of the scene, so X 270 is the
    /// middle. The name is the key under which Add enters the picture, so it must be unique and
    /// match what the screens ask for.
    /// </summary>
    static readonly (string Name, float Height, Land Land, SKColor Light, Thing[] Things)[] s_scenes =
    [
        ("bj_zhinan1", 400, Land.Grass, Palette.Glow,
        [
            (270, 190, .95f, static kit => kit.Build(BuildingKind.Castle)),
            (420, 330, 2.4f, static kit => kit.Sign(0, 0, MaterialIconKind.Pickaxe)),
            (120, 320, 2, static kit => kit.Cart(0, 0, Palette.Teal).Horse(34, 0, Palette.Wood, Palette.Teal)),
        ]),
        ("bj_zhinan2", 400, Land.Mountain, Palette.Sky,
        [
            (270, 210, 2.1f, static kit => MineArt.Mine(kit, 2)), (130, 320, 2.3f, static kit => Squad(kit, Palette.Teal)),
            (410, 330, 2.2f, static kit => kit.Cart(0, 0, MineArt.Spar)),
        ]),
        ("bj_zhinan3", 400, Land.Mountain, Palette.Violet,
        [
            (270, 230, 2.4f, static kit => MineArt.Mine(kit, 4).Light(0, 0, 30, 90, Palette.Glow.Fade(.6f))),
            (110, 330, 2, static kit => kit.Crystal(0, 0, 8, 1, MineArt.Spar)),
            (190, 350, 2, static kit => kit.Crystal(0, 0, 16, .8f, MineArt.Spar)),
            (370, 345, 2, static kit => kit.Crystal(0, 0, 12, .9f, MineArt.Spar)),
            (450, 320, 2, static kit => kit.Crystal(0, 0, 5, 1.1f, MineArt.Spar)),
        ]),
        ("bj_zhinan4", 400, Land.Forest, Palette.Crimson,
        [
            (370, 220, 2.8f, static kit => Squad(kit, Palette.Crimson).Flag(26, -20, 0, 40, Palette.Crimson)),
            (170, 300, 2.8f, static kit => Squad(kit, Palette.Teal).Flag(-26, -20, 0, 40, Palette.Teal)),
        ]),
        ("bj_zhinan5", 400, Land.Grass, Palette.Violet,
        [
            (270, 215, 1.7f, static kit => kit.Build(BuildingKind.Institute)),
            (120, 330, 2.2f, static kit => kit.Pin(0, 0, 16, MaterialIconKind.Horse, 30, Finish.Leather)),
            (270, 350, 2.2f, static kit => kit.Pin(0, 0, 16, MaterialIconKind.Pickaxe, 30, Finish.Steel)),
            (420, 330, 2.2f, static kit => kit.Pin(0, 0, 16, MaterialIconKind.ShieldAccount, 30, Finish.Gold)),
        ]),
        ("bj_zhinan6", 400, Land.Desert, Palette.Amber,
        [
            (270, 220, 2.2f, static kit => kit.Flag(-44, 44, 0, 44, Palette.Teal).Build(BuildingKind.Forge)),
            (110, 330, 2.1f, static kit => Squad(kit, Palette.Teal)), (430, 330, 2.1f, static kit => Squad(kit, Palette.Crimson)),
        ]),
        ("bj_zhinan7", 400, Land.Snow, Palette.Leaf,
        [
            (180, 230, 1.9f, static kit => kit.Build(BuildingKind.Tent)),
            (370, 240, 1.6f, static kit => kit.Build(BuildingKind.Hospital)),
            (270, 350, 2.2f, static kit => kit.Pin(0, 0, 14, MaterialIconKind.HeartPlus, 34, Finish.Blood)),
        ]),
        ("bj_zhinan8", 400, Land.Grass, Palette.Glow,
        [
            (270, 205, 1.9f, static kit => kit.Build(BuildingKind.Treasury)),
            (150, 330, 2.3f, static kit => kit.Pin(0, 0, 14, MaterialIconKind.Trophy, 34, Finish.Gold)),
            (390, 330, 2.3f, static kit => kit.Pin(0, 0, 14, MaterialIconKind.TreasureChest, 34, Finish.Gold)),
        ]),
        ("mine_smeltery", 210, Land.Desert, Palette.Amber,
        [
            (270, 125, 1.45f, static kit => kit.Build(BuildingKind.Forge)), (110, 150, 1.3f, static kit => MineArt.Mine(kit, 3)),
            (432, 156, 1.5f, static kit => kit.Cart(0, 0, MineArt.Spar)),
        ]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The loop's variables are new in every pass, so each recipe keeps the values of its own
        // row, though it paints only later.
        foreach (var (name, height, land, light, things) in s_scenes)
            book.Add(name, new SpriteRecipe(Width, height, margin: 0,
                (canvas, box) => Paint(canvas, box, height, land, light, things)));
    }

    static Kit Squad(Kit kit, SKColor color)
    {
        // The shade comes before the soldiers, so that they stand on it. The kit is handed back so
        // that a scene can go on adding to it, such as a flag.
        kit.Shade(0, 0, 30);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-18, -10), (4, -16), (-8, 8), (16, 6)])
            kit.Prop(x, y, 0, canvas => Creatures.Soldier(canvas, color));
        return kit;
    }

    static void Paint(SKCanvas canvas, SKRect box, float height, Land land, SKColor light, Thing[] things)
    {
        // Measured in the scene's own units and not in those of the box, because the canvas is
        // scaled before anything is drawn on it.
        var area = Brush.Box(0, 0, Width, height);
        var scene = new Landscape();
        foreach (var (x, y, scale, build) in things)
            scene.Add(x, y, scale, build);
        // Only the upper strip is dressed, which keeps the ground around the main things clear:
        // tiles above 96 in a scene 400 high, above 50.4 in the one of 210. LandAt changes the
        // land at a fifth of the height, here 80, so the strip reaches a little past that border.
        foreach (var (_, _, tile) in Terrain.Tiles(area))
            if (tile.Y < height * .24f)
                Terrain.Dress(scene, tile, LandAt(tile));
        Frames.Scene(canvas, box, () =>
        {
            // Moving comes before scaling, or the box's offset would be scaled too. A box 270 wide
            // gives a factor of .5 for both directions, so it must have the proportions of the
            // scene for the height to fit.
            canvas.Translate(box.Left, box.Top);
            canvas.Scale(box.Width / Width);
            // Uses the same LandAt as the dressing above, so that what grows on a tile fits its
            // ground. A mountain scene has mountains in the top fifth and grass below; a grass
            // scene has forest at the top; desert and snow are the same all over.
            Terrain.Draw(canvas, area, LandAt);
            scene.Draw(canvas);
            // Drawn last, so that the light falls on the things as well as on the ground.
            canvas.Glow(Width / 2, 0, height, light.Fade(.3f));
        });

        // Mountains and woods stand behind what the picture is about.
        Land LandAt(SKPoint at) => (at.Y < height * .2f, land) switch
        {
            (true, Land.Grass) => Land.Forest,
            (false, Land.Mountain or Land.Forest) => Land.Grass,
            _ => land,
        };
    }
}
