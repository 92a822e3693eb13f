namespace Crownmere;

/// <summary>A card of the pairs, face up with its reward or face down.</summary>
public sealed class UIBumpCard : XUIBehaviour
{
    const float Seconds = 0.25f, Edge = 0.05f;

    /// <param name="reward">None for a card that lies face down.</param>
    public void Show(JsonTree? reward)
    {
        xSubObject("back").SetActive(reward is null);
        xSubObject("face").SetActive(reward is not null);
        xSubObject("waits").SetActive(false);
        if (reward is not null)
            xWidget<XZemViewBox>("vb").SetItem(reward.GetKeys()[0], reward.GetInt64(reward.GetKeys()[0]));
    }

    /// <summary>Its partner isn't found yet.</summary>
    public void Wait() => xSubObject("waits").SetActive(true);

    public void Turn()
    {
        var face = xSubObject("face");
        face.LocalScale = new(Edge, 1, 1);
        TweenScale.Begin(face, Seconds, Vector3.One);
    }
}
