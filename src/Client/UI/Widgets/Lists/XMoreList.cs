namespace Crownmere;

/// <summary>A list whose elements come from several templates: 0 is the usual one, the others follow.</summary>
public sealed class XMoreList : XList
{
    public List<Template> m_elements = [];

    public new Widget? AddElement(int index)
    {
        var element = Create(Choose(index), activate: false);
        if (element is not null)
            Layout(isAdjustDepth);
        return element;
    }

    public void AddElement(int index, int count) => AddElements(Choose(index), count, activate: false);

    Template? Choose(int index) => index == 0 ? m_element : m_elements[index - 1];
}
