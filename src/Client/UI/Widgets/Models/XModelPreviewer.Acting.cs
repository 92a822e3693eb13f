using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <remarks>What the figure does, and the light around it.</remarks>
public partial class XModelPreviewer
{
    /// <summary>The clips by the names that the game's data has for them, with their seconds.</summary>
    static readonly (string Name, Clip Clip, float Seconds)[] s_clips =
    [
        (Idle, Clip.Idle, 2), ("Run", Clip.Run, 0.8f), ("Attack", Clip.Attack, 1.2f), ("Win", Clip.Win, 2), ("Damage", Clip.Damage, 0.6f),
        ("Stun", Clip.Stun, 2), ("Death", Clip.Death, 1.5f), ("Dance", Clip.Dance, 4), ("Happy", Clip.Win, 2),
        ("Sad", Clip.Sad, 2.5f),
        // A keeper in his goal, by the sides that the shooter sees.
        ("Pu1", Clip.DiveLeft, 1.5f), ("Pu2", Clip.DiveRight, 1.5f), ("Tiao", Clip.Leap, 1.5f),
        // What the lord's dragon does in his city, and when it comes before him.
        ("qifei", Clip.Fly, 0.7f), ("feixin", Clip.Fly, 1), ("huaxiang", Clip.Glide, 4), ("jiangluo", Clip.Fly, 0.8f),
        ("jinrujiemian", Clip.Win, 2),
    ];

    /// <summary>What a figure is proud of.</summary>
    static readonly string[] charBeautifulAnimationNames = ["Attack1", "Win"];

    static readonly SKColor[] s_hues = [SKColors.White, Palette.Glow, Palette.Sky, Palette.Violet, Palette.Leaf, Palette.Crimson];

    /// <summary>Effects that run now; without an end they begin again and again.</summary>
    readonly List<(SceneEffect Effect, double Began, float Seconds, bool IsEndless)> m_effects = [];

    string m_fxID = "", m_fx_hue_id = "", m_lastRandom = "";
    double m_began;
    float m_seconds;
    int m_curDemoAnimIndex;

    /// <summary>What taps show in turn. Each new figure brings its own.</summary>
    public List<string> demoAnimList { get; set; } = [];

    /// <summary>Shows only what has a sound, as long as anything has one.</summary>
    public bool onlyPlayHaveSoundAnimation { get; set; }

    public string curAnimName { get; private set; } = "";

    /// <summary>An effect that stays with the figure, by its name in the table "fx".</summary>
    public string fxID
    {
        get => m_fxID;
        set => SetFxID(value);
    }

    /// <summary>A light on the figure, by its name in the table "fx".</summary>
    public string fx_hue_id
    {
        get => m_fx_hue_id;
        set => SetHue(value);
    }

    /// <summary>Seconds of an animation; 0 when the figure hasn't got it.</summary>
    public float GetAnimationLength(string name) => Find(name).Seconds;

    public void PlayAnimation(string anim_name)
    {
        if (m_figure is null || Find(anim_name) is not { Seconds: > 0 } found)
            return;
        (curAnimName, m_began, m_seconds) = (anim_name, Time.Now, found.Seconds);
        m_figure.Clip = found.Clip;
        if (m_ride is not null)
            m_ride.Clip = found.Clip is Clip.Run ? Clip.Run : Clip.Idle;
        PlaySound(anim_name);
    }

    /// <summary>The sound that belongs to an animation of this figure, if there is one.</summary>
    public virtual void PlaySound(string anim_name)
    {
        if (needAudio && SoundOf(anim_name) is { } clip)
            UIMgr.instance.PlaySound(clip.Name);
    }

    /// <summary>Fills an empty list with what this figure can show.</summary>
    public void SetDemoAnimList(bool includeNoSound)
    {
        if (demoAnimList.Count == 0)
            demoAnimList.AddRange(charBeautifulAnimationNames.Where(name => includeNoSound || SoundOf(name) is not null));
    }

    public void PlayFX(string fx_name, float time) => PlayFX(fx_name, time, Vector3.Zero, Vector3.One);

    /// <summary>Shows an effect around the figure for some seconds, or with 0 until the preview ends.</summary>
    public void PlayFX(string fx_name, float time, Vector3 offset, Vector3 scale)
    {
        var effect = new SceneEffect(RecipeOf(fx_name), offset, offset, Palette.Glow, scale.X);
        // Who trains a hero many levels at once would see nothing but white.
        m_effects.RemoveAll(running => !running.IsEndless && running.Effect == effect);
        m_effects.Add((effect, Time.Now, time > 0 ? time : 2, time <= 0));
    }

    public void SetFxID(string fxID)
    {
        if (m_fxID != "")
            m_effects.RemoveAll(static running => running.IsEndless);
        m_fxID = fxID;
        if (fxID != "")
            PlayFX(fxID, 0);
    }

    public void SetHue(string fxID)
    {
        m_fx_hue_id = fxID;
        if (m_figure is not null)
            m_figure.Tint = fxID == "" ? SKColors.White : SKColors.White.Mix(s_hues[fxID[^1] % s_hues.Length], 0.45f);
    }

    /// <summary>Shows the figure as a shadow only.</summary>
    public void SetShadow(bool isShadow)
    {
        if (m_figure is not null)
            m_figure.Tint = isShadow ? SKColors.Black : SKColors.White;
    }

    /// <summary>Lights the figure in a colour drawn by lot.</summary>
    public void SetHueFx() => SetHue($"FXXT{GlobalManager.GetRandomRangeInt(0, 5) + 1}");

    void Begin()
    {
        m_curDemoAnimIndex = 0;
        demoAnimList.Clear();
        SetDemoAnimList(!onlyPlayHaveSoundAnimation);
        SetDemoAnimList(true);
        var first = prefixAnimName;
        if (randomPreAnim)
        {
            var others = demoAnimList.Count == 1 ? demoAnimList : demoAnimList.FindAll(name => name != m_lastRandom);
            first = m_lastRandom = GlobalManager.random.Pick(others);
        }
        PlayAnimation(GetAnimationLength(first) > 0 ? first : Idle);
    }

    void PlayOn()
    {
        var share = (Time.Now - m_began) / m_seconds;
        if (share >= 1 && NeedIdle && curAnimName != Idle)
        {
            PlayAnimation(Idle);
            animFinishCb?.Invoke();
            share = 0;
        }
        var rests = SceneView.BreathStep > 0 && m_figure!.Clip == Clip.Idle;
        if (rests)
            share = Held(share * m_seconds) / m_seconds;
        m_figure!.Time = (float)(m_figure.Clip is Clip.Idle or Clip.Run or Clip.Stun or Clip.Win or Clip.Fly or Clip.Glide
            ? share % 1
            : Math.Min(share, 1));
        if (m_ride is not null)
            m_ride.Time = (float)((rests ? Held(Time.Now) : Time.Now) / 2 % 1);

        static double Held(double seconds) => Math.Floor(seconds / SceneView.BreathStep) * SceneView.BreathStep;
    }

    void ShowEffects()
    {
        m_effects.RemoveAll(static running => !running.IsEndless && Time.Now - running.Began >= running.Seconds);
        m_scene.Effects.Clear();
        if (Glory)
            AddGlory();
        foreach (var (effect, began, seconds, _) in m_effects)
            m_scene.Effects.Add(effect with { Time = (float)((Time.Now - began) / seconds % 1) });
    }

    AudioClip? SoundOf(string anim_name) => ResourceManager.Load<AudioClip>($"{m_request.Path}_s_{anim_name.ToLowerInvariant()}");

    static (string Name, Clip Clip, float Seconds) Find(string name) =>
        Array.Find(s_clips, clip => name.StartsWith(clip.Name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The effect whose name is a part of the resource's, such as "BuffUp"; others are a glow around the feet.</summary>
    static Recipe RecipeOf(string fx_name) => Enum.GetValues<Recipe>()
        .Where(recipe => fx_name.Contains(recipe.ToString(), StringComparison.OrdinalIgnoreCase)).DefaultIfEmpty(Recipe.Aura).First();
}
