/*
 * Plays a number of bursts at random moments and spots within the widget. The first Play creates
 * the sprites, and later calls use them again with new times and places. SmartUpdate then walks
 * through the sorted times, one step per Tick, and starts the bursts as they fall due; once all
 * have started, Over stops the updates and hides the sprites after the afterglow.
 */
namespace Crownmere;

/// <summary>Lets fireworks burst at random places and times inside its frame: <c>HideAllAnimation(); Play();</c></summary>
public sealed class XFireworks : XUIBehaviour
{
    const string Piece = "firework";
    const int Front = 999;
    const float Tick = 0.1f, Afterglow = 5;

    /// <summary>The sprites of each kind of burst begin with one of these words.</summary>
    public string m_kinds = "firework_gold firework_rose firework_sky firework_leaf";

    /// <summary>So many go up within so many seconds, in so many pictures a second.</summary>
    public float m_time = 2;
    public int m_count = 10, m_framerate = 24;

    /// <summary>
    /// Filled once, by the first Play that has something to do. Later changes to the count, kinds
    /// or frame rate do not reach the sprites already made.
    /// </summary>
    readonly List<UISpriteAnimationEx> m_uiSpriteAnimations = [];

    /// <summary>When each begins.</summary>
    List<(float Time, UISpriteAnimationEx SpAni)> m_xfDataList = [];

    int m_cur_play_index;
    float m_cur_play_time;

    public override void OnStart() => HideAllAnimation();

    public override void SmartUpdate()
    {
        if (m_cur_play_index >= m_xfDataList.Count)
        {
            Over();
            return;
        }
        var (time, burst) = m_xfDataList[m_cur_play_index];
        // At most one burst starts per step, so three that are all due at 0.4 start at about 0.4,
        // 0.5 and 0.6.
        if (time <= m_cur_play_time)
        {
            burst.gameObject.SetActive(true);
            burst.Play();
            m_cur_play_index++;
        }
        m_cur_play_time += Tick;
    }

    public void HideAllAnimation() => m_uiSpriteAnimations.ForEach(static burst => burst.gameObject.SetActive(false));

    public void Play()
    {
        if (m_time <= 0 || m_count <= 0)
            return;
        if (m_uiSpriteAnimations.Count == 0)
            Create();
        var (chance, area) = (GlobalManager.random, GetComponent<Widget>()!);
        var (x, y) = (area.Width / 2, area.Height / 2);
        // Sorted, because SmartUpdate looks only at the next entry and a late one in front would
        // hold up the rest. The rounding to one decimal matches Tick.
        var times = m_uiSpriteAnimations.Select(_ => MathF.Round(chance.NextSingle() * m_time, 1)).Order();
        m_xfDataList = [.. times.Zip(m_uiSpriteAnimations)];
        // Places are offsets from the middle, up to half the width and height to either side.
        foreach (var burst in m_uiSpriteAnimations)
            burst.gameObject.LocalPosition = new(chance.Next(-x, x), chance.Next(-y, y), 0);
        (m_cur_play_index, m_cur_play_time, m_waitInterval) = (0, 0, Tick);
        StartSmartUpdate();
    }

    void Create()
    {
        var kinds = m_kinds.Split(' ');
        for (var i = 0; i < m_count; i++)
        {
            var burst = XStyleMgr.AddWidget<UISpriteAnimationEx>(gameObject, Piece)!;
            burst.gameObject.SetActive(false);
            burst.GetComponent<Sprite>()!.Depth = Front;
            // The kind is drawn when the sprite is made and stays with it through later plays.
            burst.NamePrefix = GlobalManager.random.Pick(kinds);
            burst.Loop = false;
            burst.FrameRate = m_framerate;
            m_uiSpriteAnimations.Add(burst);
        }
    }

    /// <summary>The last ones fade before all are put away.</summary>
    void Over()
    {
        StopSmartUpdate();
        DelayCall(Afterglow, _ =>
        {
            // If Play has been called again during the afterglow, updates are running and the new
            // bursts must not be hidden.
            if (IsActive && !UseSmartUpdate)
                HideAllAnimation();
        });
    }
}
