/*
 * Shows one hero with a toggle and notes the player's changes in a tree that the caller hands over
 * through SetParentValue; nothing is stored in Guide from here.
 */
namespace Crownmere;

/// <summary>A hero with the box that lets his red dots show.</summary>
public sealed class XHeroRedItem : XUIBehaviour
{
    JsonTree m_parentValue = [];

    public string heroId { get; private set; } = "";

    public void SetParentValue(JsonTree pValue) => m_parentValue = pValue;

    public void SetHeroId(string hId)
    {
        heroId = hId;
        if (Heroes.GetHeroByID(hId) is not { } hero)
            return;
        gameObject.GetWidget<XHeroHead>("heroHead").SetHead(hero, true, true, "", false, true, true);
        gameObject.GetWidget<Label>("name").SetTextKey(hero.GetString("name"));
        var box = gameObject.GetWidget<Toggle>("check_box_bg");
        // Old listeners go before the value is set and the new one comes after, so showing the
        // stored state doesn't count as a change.
        box.OnChange.Clear();
        box.Value = Guide.GetHeroRedPointOpenState(hId);
        box.OnChange.Add(_ => m_parentValue[hId] = box.Value);
    }
}
