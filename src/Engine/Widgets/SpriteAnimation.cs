/*
 * Steps the Sprite on its own game object through the pictures of SpriteBook that share a prefix.
 * Update adds up unscaled time, turns it into a picture number and hands that to ShowFrame, which
 * writes the name to the sprite. The sorted names are looked up once and kept until the prefix
 * changes.
 */
namespace Crownmere.Engine;

/// <summary>Plays all sprites whose names begin alike, in the order of their names.</summary>
public class SpriteAnimation : Component
{
    string m_prefix = "";
    string[]? m_names;
    double m_time;

    public int FrameRate { get; set; } = 30;

    public string NamePrefix
    {
        get => m_prefix;
        set
        {
            if (!Change(ref m_prefix, value)) return;
            m_names = null;
            ResetToBeginning();
        }
    }

    public bool Loop { get; set; } = true;

    public bool IsPlaying { get; set; } = true;

    public int FrameCount => Names.Length;

    string[] Names => m_names ??= [.. SpriteBook.Names(m_prefix).Order(StringComparer.Ordinal)];

    protected internal override void Update()
    {
        if (!IsPlaying || Names.Length == 0 || FrameRate <= 0) return;
        m_time += Time.UnscaledDelta;
        // With 10 names at 30 a second, 0.5 seconds gives 15: a loop shows number 5, otherwise it
        // stops on 9.
        var index = (int)(m_time * FrameRate);
        if (index >= Names.Length && !Loop)
        {
            IsPlaying = false;
            index = Names.Length - 1;
        }
        ShowFrame(index % Names.Length);
    }

    public void ResetToBeginning()
    {
        m_time = 0;
        IsPlaying = true;
        ShowFrame(0);
    }

    /// <summary>Shows a picture by its number, from 0.</summary>
    protected void ShowFrame(int index)
    {
        if (index >= Names.Length || gameObject?.GetComponent<Sprite>() is not { } sprite) return;
        sprite.SpriteName = Names[index];
    }
}
