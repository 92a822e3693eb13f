/*
 * Builds two ready scenes and turns the figure in one of them. OnStand frames a single figure by
 * its height; TurnAt then expects that figure at index 0 and sets its heading and clip moment from
 * the clock alone. Battle places twelve figures, its own side at positive Z and the enemies at
 * negative, and then derives the effects' end points from them, so the figures must come first.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Ready scenes to look at: in the gallery, and while someone works on figures.</summary>
public static class SampleScenes
{
    /// <summary>One hero on a small stand. Turn it with <see cref="SceneFigure.Heading"/>.</summary>
    public static SceneView OnStand(FigureRow row, SKRect box)
    {
        var stand = new Scenery(Palette.Grass);
        stand.Add(Prop.Stand, 0, 0, scale: row.Body is Body.Giant or Body.Dragon ? 1.2f : 0.9f);
        // At least 2, so that a low figure doesn't pull the camera in. From about 3 * high away
        // the lens of 30 degrees sees some 1.6 * high, so a figure 2 units tall fills about 0.6 of
        // the box, the share that Detail is reckoned from.
        var high = MathF.Max(row.Height, 2);
        var scene = new SceneView
        {
            Box = box, Scenery = stand, Detail = SceneView.DetailFor(box.Height * 0.6f), Outline = 1.6f,
            Camera = new(new(0, high * 0.75f, high * 3), new(0, high * 0.45f, 0), 30),
        };
        scene.Figures.Add(new(row) { Heading = 20 });
        return scene;
    }

    /// <summary>Turns the hero on his stand to a moment in seconds: once in eight, and he breathes.</summary>
    public static void TurnAt(SceneView scene, double seconds)
    {
        // Turns 45 degrees a second: at 10 seconds 450 % 360 leaves 90, so the heading is 110. The
        // remainder is taken in double before the cast, so the turn stays smooth when the clock
        // has run for long.
        scene.Figures[0].Heading = 20 + (float)(seconds * 45 % 360);
        scene.Figures[0].Time = (float)(seconds / 2 % 1);
    }

    /// <summary>Two teams in the middle of a fight.</summary>
    public static SceneView Battle(Theme theme, SKRect box)
    {
        var scene = new SceneView
        {
            Box = box, Theme = theme, Scenery = Scenery.Arena(theme), Time = 0.3f,
            Camera = SceneCamera.Around(new(0, 0, -0.8f), -28, 42, 30),
        };
        // Heading 0 looks along +Z, so the own side gets 180 to face the enemies. The captain's
        // turn of -8 makes 172, the same angle that the slash gets below.
        SceneFigure Add(string id, bool own, float x, float z, float turn, Clip clip, float time)
        {
            var figure = new SceneFigure(FigureTable.Row(id))
            {
                Position = new(x, 0, z), Heading = (own ? 180 : 0) + turn, Clip = clip, Time = time,
                Ring = own ? SceneFigure.Own : SceneFigure.Enemy,
            };
            scene.Figures.Add(figure);
            return figure;
        }
        var captain = Add("captain", true, -0.5f, 0.9f, -8, Clip.Attack, 0.54f);
        var raider = Add("raider", true, 2.1f, 0.5f, -6, Clip.Attack, 0.34f);
        var lancer = Add("lancer", true, -3.2f, 0.7f, 4, Clip.Attack, 0.55f);
        var ranger = Add("ranger", true, 3.4f, 3.3f, 4, Clip.Attack, 0.36f);
        var sage = Add("sage", true, -2.6f, 3.9f, -14, Clip.Attack, 0.55f);
        var seraph = Add("seraph", true, 0.7f, 3.9f, 0, Clip.Win, 0.5f);
        var marrow = Add("marrow", false, -0.7f, -0.9f, 0, Clip.Damage, 0.22f);
        var wolf = Add("wolf", false, -3.3f, -1.5f, 4, Clip.Damage, 0.2f);
        var hunter = Add("hunter", false, 4.0f, -4.3f, -8, Clip.Attack, 0.36f);
        var frost = Add("frost", false, 1.1f, -4.9f, 0, Clip.Attack, 0.55f);
        var drake = Add("drake", false, -2.3f, -5.4f, 12, Clip.Attack, 0.52f);
        Add("ogre", false, 2.3f, -1.7f, -4, Clip.Attack, 0.36f);
        // Alpha 56 of 255 lays the colour on at about 22 percent.
        marrow.Flash = new(255, 204, 153, 56);

        // A height above the ground point that grows with the figure's size. It ignores the pose,
        // unlike PointOn, which needs Clip and Time to be set already.
        static Vector3 Breast(SceneFigure figure, float high = 0.9f) => figure.Position + new Vector3(0, high * figure.Size, 0);
        Vector3 cut = Breast(captain, 0.7f) + new Vector3(0, 0, -0.55f), blow = Breast(marrow) + new Vector3(0.2f, 0, 0.2f),
            bite = Breast(wolf, 0.8f) + new Vector3(0, 0, 0.5f);
        scene.Effects.AddRange(
        [
            new(Recipe.Slash, cut, cut, Dyes.Azure, 1.2f, 172, 0.45f),
            new(Recipe.Impact, blow, blow, Dyes.Orange, 0.45f, 0, 0.5f),
            new(Recipe.Impact, bite, bite, Dyes.Gold, 0.55f, 0, 0.45f),
            new(Recipe.Arrow, Breast(ranger, 1.1f), Breast(hunter), Dyes.Jade, 1, 0, 0.45f),
            new(Recipe.Beam, sage.PointOn(Bone.HandR, new(0, 0, 0.9f)), Breast(drake, 0.8f), Dyes.Indigo, 1, 0, 0.4f),
            new(Recipe.Aura, sage.Position, sage.Position, Dyes.Indigo, 1, 0, 0.5f),
            new(Recipe.Heal, raider.Position, raider.Position, Dyes.Jade, 0.9f, 0, 0.35f),
            new(Recipe.Shield, seraph.Position, seraph.Position, Dyes.Gold, 1.1f, 0, 0.5f),
            new(Recipe.Orb, frost.PointOn(Bone.HandR), Breast(lancer), Dyes.Azure, 0.7f, 0, 0.45f),
        ]);
        return scene;
    }
}
