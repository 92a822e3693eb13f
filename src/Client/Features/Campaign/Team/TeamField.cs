using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Two teams on a battlefield before they fight. A figure stands where its cell of the layout is, so it also follows a cell that a
/// finger carries.
/// </summary>
public sealed class TeamField : SpecialBox
{
    const string Arena = "jingjichang";

    /// <summary>How long a hero who has just joined shows his joy.</summary>
    const float JoySeconds = 1.65f;

    const float BreathSeconds = 2;

    /// <summary>Both sides look at each other, and a little at the player.</summary>
    const float Heading = 58;

    /// <summary>From the lower edge of a cell to the feet in it.</summary>
    const float Feet = 16;

    /// <summary>How steeply a unit of the layout is seen, however high the window: its cells keep their distances too.</summary>
    const float Slope = 0.000207f;

    readonly SceneView m_scene = new() { Outline = 1.4f };
    readonly FormationController.FormationJsontreePos[,] m_places =
        new FormationController.FormationJsontreePos[FormationController.FORMATION_LENGTH, 3];
    readonly Dictionary<GameObject, Standing> m_cells = [];

    protected override void Awake() => Make = box =>
    {
        (m_scene.Box, m_scene.Alpha) = (box, FinalAlpha);
        return m_scene;
    };

    // After the finger has moved the cells.
    protected override void LateUpdate()
    {
        m_scene.Time = Time.Now;
        m_scene.Camera = SceneCamera.Around(new(0, 0, -0.4f), 0, 34, 30, 2 * MathF.Atan(Height * Slope) * 180 / MathF.PI);
        m_scene.Figures.Clear();
        m_scene.Effects.Clear();
        // They don't breathe in step.
        var breath = Time.Now / BreathSeconds;
        foreach (var (cell, standing) in m_cells)
        {
            breath += 0.37f;
            if (cell.Active)
                Show(standing, SpotOf(cell), (float)(breath % 1));
        }
    }

    /// <summary>Shows the ground of a level, or the arena's.</summary>
    public void SetLevel(string levelID)
    {
        var theme = BattleScenes.ThemeOf(MainlineController.GetLevelCfg(levelID)?.GetString("teamBg") is { Length: > 0 } ground
            ? ground
            : Arena);
        if (m_scene.Theme == theme)
            return;
        (m_scene.Theme, m_scene.Scenery) = (theme, Scenery.Arena(theme));
    }

    /// <summary>Shows a side; heroes without a place get one.</summary>
    /// <param name="isOwn">The player's side, whose empty places show too.</param>
    /// <param name="team">Its heroes.</param>
    /// <param name="wire">Gets each cell with its hero, or none.</param>
    public void ShowSide(bool isOwn, List<HeroInfo> team, Action<GameObject, JsonTree?>? wire = null)
    {
        FormationController.Layout(team, m_places);
        ShowPlaces(isOwn, wire);
    }

    /// <summary>Shows a side of heroes who stand where their kind fights.</summary>
    public void ShowSide(bool isOwn, List<JsonTree> team, Action<GameObject, JsonTree?>? wire = null)
    {
        FormationController.Layout(team, m_places, null);
        ShowPlaces(isOwn, wire);
    }

    /// <summary>Puts a hero or monster into a cell, or empties it.</summary>
    public void ShowHero(GameObject cell, bool isOwn, JsonTree? hero, float scale = 1)
    {
        cell.SetActive(isOwn || hero is not null);
        cell.GetElement("info").SetActive(hero is not null);
        if (cell.GetComponent<XDragItem>() is { } handle)
            handle.Enabled = hero is not null;
        m_cells[cell] = new(hero is null
            ? null
            : new(ModelLook.Of(HeroController.GetHeroSkinPath(hero.GetString("res_path"), hero.GetInt("skin_id"))))
            {
                Scale = scale, Heading = isOwn ? Heading : -Heading, Ring = isOwn ? SceneFigure.Own : SceneFigure.Enemy,
            });
        if (hero is null)
            return;
        var level = isOwn ? hero.GetInt("lv") : hero.GetInt("level_show") is not 0 and var shown
            ? shown
            : hero.GetInt("level", hero.GetInt("lv"));
        cell.GetWidget<Label>("level").SetText(BuildingStars.Level(level));
        if (isOwn)
            cell.GetWidget<Sprite>("bg").SetSpriteName("hero_bottom_" + hero.GetInt("quality"));
    }

    /// <summary>Lets the hero in a cell be glad to be there, in the light of his quality.</summary>
    public void Greet(GameObject cell, int quality) =>
        m_cells[cell] = m_cells[cell] with { Light = Palette.Quality(quality), Since = Time.Now };

    /// <summary>The place of a cell in the layout, counted row by row.</summary>
    public static int NumberOf(GameObject cell) => int.Parse(cell.Name);

    void ShowPlaces(bool isOwn, Action<GameObject, JsonTree?>? wire)
    {
        foreach (var cell in gameObject.GetElement(isOwn ? "my_team" : "enemy_team").Children)
        {
            var number = NumberOf(cell);
            var hero = m_places[number / 3, number % 3].heroList.FirstOrDefault();
            ShowHero(cell, isOwn, hero);
            wire?.Invoke(cell, hero);
        }
    }

    void Show(Standing standing, Vector3 spot, float breath)
    {
        if (standing.Figure is not { } figure)
        {
            m_scene.Effects.Add(new(Recipe.Spot, spot, spot, SceneFigure.Own));
            return;
        }
        var joy = standing.Light.Alpha > 0 ? (float)(Time.Now - standing.Since) / JoySeconds : 1;
        figure.Position = spot;
        (figure.Clip, figure.Time) = joy < 1 ? (Clip.Greet, joy) : (Clip.Idle, breath);
        m_scene.Figures.Add(figure);
        if (joy < 1)
            m_scene.Effects.Add(new(Recipe.Aura, spot, spot, standing.Light, Time: joy));
    }

    /// <summary>The place on the ground that shows at the feet of a cell.</summary>
    Vector3 SpotOf(GameObject cell)
    {
        var foot = gameObject.ToLocal(cell.Position) - new Vector3(0, cell.GetComponent<Widget>()!.Height / 2f - Feet, 0);
        var box = SKRect.Create(-Width / 2f, -Height / 2f, Width, Height);
        return m_scene.Camera.RayThrough(new(foot.X, -foot.Y), box).HitGround() ?? default;
    }

    /// <summary>Who stands in a cell, if anyone. With a light he has just joined.</summary>
    readonly record struct Standing(SceneFigure? Figure, SKColor Light = default, double Since = 0);
}
