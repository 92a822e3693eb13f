/*
 * Gathers the walls and trees of the city into the Landscape that Draw paints afterwards. Walls
 * follow the edges of the plan, in paces; trees are strewn over patches of the map, thinned by
 * Growth and kept off roads, water and buildings by IsFree. The area given is already wider than
 * the piece to paint.
 */
using SkiaSharp;

namespace Crownmere;

/// <remarks>What stands on the land: walls, trees and rocks.</remarks>
sealed partial class CityLand
{
    const float WallPiece = 186;

    static readonly SKRect s_tree = new(-22, -48, 24, 8);

    /// <summary>Half the width of a building, and how high it rises above its foot.</summary>
    const float HouseWidth = 118, HouseHeight = 180;

    void AddWalls(Landscape scene, SKRect area)
    {
        for (var x = CityPlan.West + WallPiece / 2; x < CityPlan.East; x += WallPiece)
        {
            // Centres run from -1012 in steps of 186, so along the front just the piece at -82
            // lies within 90 of the gate at 0; leaving it out opens the passage.
            if (MathF.Abs(x) > 90) Wall(x, CityPlan.South, false);
            Wall(x, CityPlan.North, false);
        }
        for (var y = CityPlan.North + WallPiece / 2; y < CityPlan.South; y += WallPiece)
        {
            Wall(CityPlan.West, y, true);
            Wall(CityPlan.East, y, true);
        }

        void Wall(float x, float y, bool alongY)
        {
            var at = CityPlan.At(x, y);
            if (area.Contains(at)) scene.Add(at.X, at.Y, CityPlan.Scale, kit => kit.Rampart(WallPiece / CityPlan.Scale, alongY));
        }
    }

    void AddTrees(Landscape scene, SKRect area)
    {
        foreach (var (random, patch) in Ground.Patches(area, 0, 12))
            for (var i = 0; i < 12; i++)
            {
                var (x, y) = (patch.Left + (i % 3 + random.NextSingle()) * patch.Width / 3, patch.Top + (i / 3 + random.NextSingle()) * patch.Height / 4);
                // These are drawn before the test, so a rejected tree doesn't shift the random
                // numbers of the later spots in its patch.
                var (size, kind, luck) = (1 + random.NextSingle() * .5f, random.Next(5), random.NextSingle());
                if (luck > Growth(x, y) || !IsFree(x, y)) continue;
                scene.Add(x, y, size, kit => _ = kind switch
                {
                    0 => kit.Bush(0, 0), < 3 => kit.Pine(0, 0), _ => kit.Tree(0, 0, 1, Palette.Forest.Mix(Palette.Grass, .3f)),
                }, s_tree);
            }
    }

    /// <summary>How likely something grows on a spot: woods outside the walls, groves inside.</summary>
    static float Growth(float x, float y)
    {
        var at = CityPlan.Paces(new(x, y));
        // The wave runs from 0 to 1. At .5 the chance is .25 inside and .75 outside, where it can
        // pass 1.
        var wave = .5f + .25f * (MathF.Sin(x / 83 + MathF.Sin(y / 61) * 2) + MathF.Sin(y / 57 + MathF.Sin(x / 97) * 2));
        var inside = at is { X: > CityPlan.West - 30 and < CityPlan.East + 30, Y: > CityPlan.North - 30 and < CityPlan.South + 30 };
        return inside ? wave * wave : .35f + wave * .8f;
    }

    bool IsFree(float x, float y)
    {
        if (m_streets.Verge.Contains(x, y) || m_lanes.Verge.Contains(x, y) || m_mere.Shore.Contains(x, y)
            || m_streets.Verge.Contains(x, y - 14) || m_lanes.Verge.Contains(x, y - 14)) return false;
        // Blocked ground reaches 110 below a building's foot in the middle but only about 40 at
        // its sides, which keeps trees from hiding the front.
        foreach (var (_, at) in m_places)
            if (MathF.Abs(x - at.X) < HouseWidth && y > at.Y - 20 && y < at.Y + 110 - MathF.Abs(x - at.X) * .594f) return false;
        return true;
    }
}
