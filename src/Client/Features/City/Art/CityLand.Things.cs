/*
 * Fills a scene with what rises from the land. Walls, scenery and crops are added when their foot
 * lies in the given area, which Draw has widened so that neighbouring pieces share what crosses
 * their border. Trees start as random candidates, are thinned by Growth and then turned away by
 * IsFree, which reads the water, paving and Things that the constructor has set up.
 */
using SkiaSharp;

namespace Crownmere;

/// <remarks>What stands on the land: walls, crops, trees and rocks.</remarks>
sealed partial class CityLand
{
    /// <summary>Half the width of a building.</summary>
    const float HouseWidth = 118 * CityPlan.Pace;

    static readonly SKRect s_tree = new(-22, -48, 24, 8);

    static readonly SKColor[] s_crops = [Palette.Straw, Palette.Leaf, Palette.Straw.Mix(Palette.Leaf, .45f),
        Palette.Leaf.Mix(Palette.Teal, .3f)];

    /// <summary>How much of a wall goes into the towers at its ends.</summary>
    const float InTowers = 48;

    static void AddWalls(Landscape scene, SKRect area)
    {
        foreach (var (towers, y) in new[] { (CityPlan.Back, CityPlan.North), (CityPlan.Front, CityPlan.South) })
            Add([.. towers.Select(x => (x, y))], alongY: false);
        foreach (var x in new[] { CityPlan.West, CityPlan.East })
            Add([.. CityPlan.Sides.Select(y => (x, y))], alongY: true);

        void Add((float X, float Y)[] towers, bool alongY)
        {
            // Only (0, 0) in the front row equals default. The 0 in Back comes with y = -2160 and
            // so still gets its tower.
            foreach (var tower in towers)
                if (tower != default) // The gate is a building.
                    Place(tower, 2, kit => kit.WallTower());
            // Neighbours differ in one coordinate and the lists ascend, so the sum of both
            // differences is their distance: towers 360 paces apart give (360 - 48) / 1.55, about
            // 201 kit units.
            foreach (var (one, next) in towers.Zip(towers.Skip(1)))
                Place(((one.X + next.X) / 2, (one.Y + next.Y) / 2), 0,
                    kit => kit.Rampart((next.X - one.X + next.Y - one.Y - InTowers) / CityPlan.KitPaces, alongY));
        }

        void Place((float X, float Y) spot, float nearer, Action<Kit> build)
        {
            var at = CityPlan.At(spot.X, spot.Y);
            if (area.Contains(at))
                scene.Add(at.X, at.Y + nearer, CityPlan.Scale, build);
        }
    }

    void AddScenery(Landscape scene, SKRect area)
    {
        foreach (var thing in Things)
        {
            var at = CityPlan.At(thing.X, thing.Y);
            if (area.Contains(at))
                scene.Add(at.X, at.Y, CityPlan.Scale, thing.Build);
        }
    }

    /// <summary>A strip of crops to the right of most fields, as far as the next yard.</summary>
    void AddCrops(Landscape scene, SKRect area)
    {
        foreach (var (place, at) in m_places)
        {
            if (place < FirstField || !HasCrop(place)) continue;
            var (x, y) = (at.X + 94 * CityPlan.Pace, at.Y + 56 * CityPlan.Pace);
            if (area.Contains(x, y)) scene.Add(x, y, CityPlan.Scale, kit => kit.Field(0, 0, 44, 92, s_crops[place % s_crops.Length]));
        }
    }

    /// <summary>
    /// Of the places from 61 to 79, all but 62, 67, 72 and 77 bear crops. AddCrops and IsFree both
    /// ask here, so trees avoid just the strips that are drawn.
    /// </summary>
    static bool HasCrop(int place) => place % 5 != 2 && place < 80;

    void AddTrees(Landscape scene, SKRect area)
    {
        foreach (var (random, patch) in Ground.Patches(area, 0, 12))
            for (var i = 0; i < 12; i++)
            {
                var x = patch.Left + (i % 3 + random.NextSingle()) * patch.Width / 3;
                var y = patch.Top + (i / 3 + random.NextSingle()) * patch.Height / 4;
                var size = .9f + random.NextSingle() * .4f;
                var kind = random.Next(12);
                var luck = random.NextSingle();
                var growth = Growth(x, y);
                // All random draws come before this test, so a rejected candidate does not shift
                // the numbers of those after it.
                if (luck > growth || !IsFree(x, y)) continue;
                // A 2 makes a rock only where growth is below .6; in denser woods it falls through
                // to the pines.
                scene.Add(x, y, size, kit => _ = kind switch
                {
                    0 => kit.Bush(0, 0, 1, Palette.Crimson),
                    1 => kit.Bush(0, 0),
                    2 when growth < .6f => kit.Rock(0, 0, .7f),
                    < 6 => kit.Pine(0, 0),
                    < 9 => kit.Tree(0, 0, 1, Palette.Forest.Mix(Palette.Grass, .3f)),
                    < 11 => kit.Tree(0, 0, 1, Palette.Forest.Mix(Palette.Leaf, .5f)),
                    _ => kit.Tree(0, 0, 1, Palette.Forest.Mix(Palette.Straw, .45f)),
                }, s_tree);
            }
    }

    /// <summary>How likely something grows on a spot: woods outside the walls, groves inside.</summary>
    static float Growth(float x, float y)
    {
        var at = CityPlan.Paces(new(x, y));
        var wave = .5f + .25f * (MathF.Sin(x / 83 + MathF.Sin(y / 61) * 2) + MathF.Sin(y / 57 + MathF.Sin(x / 97) * 2));
        var outside = Math.Max(Math.Max(CityPlan.West - at.X, at.X - CityPlan.East),
            Math.Max(CityPlan.North - at.Y, at.Y - CityPlan.South));
        // A strip from 34 paces inside the walls to 50 outside stays clear, and up to 130 little
        // grows. With wave = .5 the chance is .25 inside and .7 in the woods.
        return outside < -34 ? wave * wave : outside < 50 ? 0 : outside < 130 ? .15f : .3f + wave * .8f;
    }

    /// <summary>Houses and gardens may reach to the edge of a street, but not into the water.</summary>
    bool IsFree(CityScenery.Thing thing) => thing.IsAfloat || !thing.Ground.Any(IsWater);

    bool IsFree(float x, float y)
    {
        if (s_tree.Move(x, y).IntersectsWith(new(s_bridge.To.X, s_bridge.From.Y, s_bridge.From.X, s_bridge.To.Y))) return false;
        if (IsWater(new(x, y)) || IsWater(new(x, y - 18))) return false;
        foreach (var paving in new[] { m_streets.Verge, m_lanes.Verge })
            if (paving.Contains(x, y) || paving.Contains(x, y - 14)) return false;
        foreach (var (place, at) in m_places)
        {
            var (dx, dy) = (MathF.Abs(x - at.X), y - at.Y);
            // The blocked shape narrows downwards: it ends about 90 units below the place at dx =
            // 0, but 36 at dx = 90.
            if (dx < HouseWidth && dy > -16 && dy < HouseWidth * .93f - dx * .594f) return false;
            // A diamond around the crop strip. Its centre, 77 to the right, is the 94 paces of
            // AddCrops times Pace, so the two must change together.
            if (place >= FirstField && HasCrop(place) && MathF.Abs(x - at.X - 77) / 57 + MathF.Abs(dy - 54) / 51 < 1) return false;
        }
        // Room is measured in paces along the plan's axes, hence the conversion. A Room of 0
        // blocks nothing.
        var spot = CityPlan.Paces(new(x, y));
        return !Things.Any(thing => MathF.Max(MathF.Abs(thing.X - spot.X), MathF.Abs(thing.Y - spot.Y)) < thing.Room);
    }
}
