namespace Crownmere;

/// <summary>Technologies or talents that need each other: a node for each, with lines to what it needs.</summary>
public sealed class TechTree : XUIBehaviour
{
    /// <summary>The place of the lowest row.</summary>
    float m_lowest;

    XList Nodes => xWidget<XList>("list");

    /// <param name="all">The rows of their levels, by their ids.</param>
    /// <param name="levels">Those that are reached; lines shine by them.</param>
    /// <param name="show">Shows one on its node, which has its id as name.</param>
    public void Show(JsonTree all, JsonTree? levels, int columns, Action<GameObject, string, JsonTree> show)
    {
        m_lowest = float.MaxValue;
        Nodes.Fill(all.GetKeysArray(), (node, id) =>
        {
            node.Name = id;
            show(node, id, all.GetSubJsonTree(id)!);
            m_lowest = Math.Min(m_lowest, node.LocalPosition.Y);
        });
        UITechnologyTech.LineList(all, xWidget<XList>("lineList"), levels, xWidget<XList>("pointList"), columns);
    }

    /// <summary>Marks one; none takes the mark away.</summary>
    public void Mark(string? id) => UITechnologyTech.UpdateSelectTech(Nodes, id);

    /// <summary>Brings one into sight and gives its node, if it is here.</summary>
    public GameObject? ScrollTo(string id)
    {
        if (id == "" || Nodes.gameObject.Find(id) is not { } node)
            return null;
        xWidget<ScrollView>("Panel").ScrollSmooth(0, Math.Max(0, node.LocalPosition.Y / m_lowest));
        return node;
    }
}
