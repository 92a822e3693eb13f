/*
 * Draws the castle, the gate and the watchtower as chains of Kit calls, which Build picks from.
 * Nothing sorts by depth, so the order of calls decides what covers what: parts with a small x + y
 * come first, those nearest the viewer last. Heights are stacked by hand, so a part's z is the z
 * plus height of what it stands on, and a change below must be carried upwards. Growth goes
 * through When with the look, and the same look is needed in the shadow and the paint pass, or
 * shadows and parts differ.
 */
using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

/// <remarks>The castle, the gate and the watchtower.</remarks>
public static partial class Buildings
{
    static void Castle(Kit kit, SKColor livery, int look)
    {
        var roof = Slates.In(livery.Mix(Palette.Slate, .25f));
        kit.Box(0, 0, 0, 164, 164, 7, Grey);
        // The corner towers are spread over the method by depth: this one is behind the walls and
        // the keep, the one at (62, 62) comes after the gatehouse.
        Corner(-62, -62);
        // The base is 7 high and the walls 34, hence crenels at 41; the keep is 66 high, so its
        // gable starts at 73.
        kit.Box(-6, -62, 7, 92, 12, 34, Masonry).Crenels(-6, -62, 41, 92, 12).Box(-62, -6, 7, 12, 92, 34, Masonry)
            .Crenels(-62, -6, 41, 12, 92)
            .Tower(-30, -34, 7, 20, 124, Masonry, crown: true, windows: 3).Cone(-30, -34, 133, 21, 50, roof)
            .Flag(-30, -34, 182, 30, Palette.Amber)
            .Box(-8, -8, 7, 76, 66, 66, Masonry, wall =>
            {
                wall.Windows(4, 18, 8, 16);
                wall.Banner(38, 6, 20, 40, livery, MaterialIconKind.Crown);
            }, wall => wall.Windows(3, 18, 8, 16))
            .Gable(-8, -8, 73, 76, 66, 44, roof, Masonry)
            .When(look >= 2, k => k.Tower(30, -30, 7, 15, 98, Masonry, windows: 2).Cone(30, -30, 107, 17, 40, roof))
            .When(look >= 4, k => k.Tower(-40, 22, 7, 12, 84, Masonry, windows: 2).Cone(-40, 22, 92, 14, 34, roof));
        Corner(62, -62);
        kit.Box(62, 0, 7, 12, 100, 34, Masonry, null, wall => wall.Windows(4, 15, 4, 11)).Crenels(62, 0, 41, 12, 100);
        Corner(-62, 62);
        kit.Box(0, 62, 7, 104, 12, 34, Masonry).Crenels(0, 62, 41, 104, 12)
            .Box(0, 68, 7, 42, 18, 48, Masonry, wall =>
            {
                wall.Gate(21, 24, 31);
                // Measured on a sheet 42 wide, 5 and 37 leave the same margin on both sides of the
                // gate.
                if (look >= 3) foreach (var x in new[] { 5, 37 }) wall.Banner(x, 8, 8, 22, livery);
            }).Crenels(0, 68, 55, 42, 18)
            .When(look >= 5, k => k.Lamp(-30, 82).Lamp(30, 82));
        Corner(62, 62);
        kit.When(look >= 3, k => k.Flag(-62, 62, 108, 22, livery).Flag(62, 62, 112, 22, livery));

        void Corner(float x, float y)
        {
            kit.Tower(x, y, 7, 18, 60, Masonry);
            // The tower ends at 7 + 60 = 67; the cone starts 2 higher and its tip is at 109, which
            // the flags at 108 and 112 count on.
            if (look >= 1) kit.Cone(x, y, 69, 20, 40, roof);
        }
    }

    static void Gate(Kit kit, SKColor livery, int look)
    {
        Side(-34);
        kit.Box(0, 0, 0, 46, 22, 40, Masonry, wall =>
        {
            wall.Gate(23, 24, 28);
            foreach (var x in new[] { 5, 41 }) wall.Banner(x, 4, 9, 18, livery);
        }).Crenels(0, 0, 40, 46, 22)
            .When(look >= 2, k => k.Box(0, 0, 40, 40, 18, 12, Masonry, wall => wall.Windows(3, 7, 5, 7)).Gable(0, 0, 52, 40, 18, 14,
                Slates.In(livery), Masonry));
        Side(34);

        // A flag starts just below the cone's tip (58 + 30 = 88, so 86) or, at looks 1 to 3, just
        // above the bare tower top at 52.
        void Side(float x) => kit.Tower(x, 0, 0, 17, 52, Masonry)
            .When(look >= 4, k => k.Cone(x, 0, 58, 18, 30, Slates.In(livery.Mix(Palette.Slate, .25f))))
            .When(look >= 1, k => k.Flag(x, 0, look >= 4 ? 86 : 54, 26, livery));
    }

    static void Watchtower(Kit kit, int look) => kit
        .When(look >= 3, k => k.Tower(-24, -18, 0, 11, 40, Masonry).Cone(-24, -18, 42, 13, 20, Slates))
        .Tower(0, 0, 0, 18, 74, Masonry, windows: 2)
        .Box(0, 0, 78, 20, 20, 14, Planks, wall => wall.Window(10, 7, 7, 8), wall => wall.Window(10, 7, 7, 8))
        .Hip(0, 0, 92, 22, 22, 22, Slates, 5).Flag(0, 0, 112, 24, Palette.Sky)
        .When(look >= 1, k => k.Box(24, 6, 0, 22, 24, 16, Frame, wall => wall.Door(11, 9, 13), wall => wall.Window(12, 8, 6, 7))
            .Gable(24, 6, 16, 22, 24, 13, Slates, Frame, alongY: true))
        .When(look >= 2, k => k.Pin(-12, 34, 0, MaterialIconKind.Bell, 17, Finish.Gold))
        .When(look < 1, k => k.Rock(24, 10, .7f)).Bush(-18, 26, .8f).Front(look, Palette.Sky);
}
