namespace Crownmere;

/// <summary>Shows a sprite that has writing on it in the player's language.</summary>
public sealed class UILocalizeSprite : Component
{
    public string m_key = "";

    /// <summary>Longer writing is made smaller; 0 for any length.</summary>
    public int widest;

    public string key
    {
        get => m_key;
        set
        {
            m_key = value;
            if (Started)
                OnLocalize();
        }
    }

    /// <summary>Shows the variant of a sprite without remembering it.</summary>
    public string value
    {
        set
        {
            if (value == "" || GetComponent<Sprite>() is not { } sprite)
                return;
            sprite.SetLangSprite(value);
            if (widest > 0 && sprite.Width > widest)
                (sprite.Width, sprite.Height) = (widest, sprite.Height * widest / sprite.Width);
        }
    }

    protected override void OnEnable()
    {
        if (Started)
            OnLocalize();
    }

    protected override void Start() => OnLocalize();

    public void OnLocalize()
    {
        if (m_key == "")
            GlobalManager.LogError("must set localize sprite key");
        value = m_key;
    }
}
