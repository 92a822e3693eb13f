namespace Crownmere;

/// <summary>A list whose elements are named after the template that they come from.</summary>
public sealed class XListForMultiPrefabs : XList
{
    public List<Template>? PrefabList;

    public Widget? AddElementByIndex(int index)
    {
        if (PrefabList?.ElementAtOrDefault(index) is not { } template || Create(template, prefix: template.Name) is not { } element)
            return null;
        Layout(isAdjustDepth);
        return element;
    }
}
